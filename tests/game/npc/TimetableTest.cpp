/*
 * Tests how a person's day is turned into jobs and which job is current. A table of small days
 * checks the choice by hour, state and way of stepping. Another test lets a person who sits on the
 * right chair pass over the walk and the sitting down. The last one builds a day from a set of
 * routines and checks that general places are replaced by those of the class and the home.
 */
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "game/Centre.h"
#include "npc/CharacterAI.h"
#include "npc/points/AI_MovePointManager.h"
#include "npc/school/ChairManager.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"

namespace {

class Timetable : public CentreTest {
protected:
    Timetable() { mind.m_CharacterStatus = person.Add<CharacterStatus>(); }

    Object& person = game.world.Add("Somebody");
    CharacterAI& mind = person.Add<CharacterAI>();
    CharacterAI_Time& time = person.Add<CharacterAI_Time>();
};

// Each kind but Usual changes one flag of an entry, so that a case in the table shows just the
// flag that it is about.
enum Kind { Usual, Done, HoldsWindow, MustBeDone, PassedOver, Way };

// Hours are whole, from the first to the second. CompliteNext is the flag with the reversed sense:
// it is true for each kind except HoldsWindow, which keeps an entry current until its window is
// over.
NextMove Entry(int from, int to, Kind kind = Usual) {
    NextMove move;
    move.BeginTimes.Hour = from;
    move.EndTimes.Hour = to;
    move.Complited = kind == Done;
    move.CompliteNext = kind != HoldsWindow;
    move.DontSkip = kind == MustBeDone;
    move.Skip = kind == PassedOver;
    move.Patrol = kind == Way;
    return move;
}

// The end of a window depends on the kind. At 09:00 a usual entry from 8 to 9 is still current and
// is left at 09:01, whereas one that holds its window gives way at 09:00 already. An entry that
// must be done stays even at 09:30, unless the step is a skipping one.
TEST_F(Timetable, EachStepFindsTheJobOfTheHour) {
    enum Step { Usually, Skipping, Again };
    const struct {
        const char* what;
        std::vector<NextMove> day;
        // The entry that is current before the step; -1 stands for none yet.
        int now;
        const char* clock;
        // Skipping and Again become the two arguments of Next. Usually sets neither.
        Step step;
        // The index expected after the step. It may equal the one before, as when the only entry
        // is done and there is nothing to change to.
        int then;
    } cases[] = {
        {"the first that fits", {Entry(6, 7), Entry(8, 9), Entry(8, 9)}, -1, "08:30", Usually, 1},
        {"not those passed over", {Entry(8, 9, PassedOver), Entry(8, 9)}, -1, "08:30", Usually, 1},
        {"goes on", {Entry(8, 9), Entry(8, 9)}, 0, "08:30", Usually, 0},
        {"its end is still its own", {Entry(8, 9), Entry(9, 10)}, 0, "09:00", Usually, 0},
        {"too late", {Entry(8, 9), Entry(9, 10)}, 0, "09:01", Usually, 1},
        {"done", {Entry(8, 9, Done), Entry(8, 9)}, 0, "08:30", Usually, 1},
        {"done, and nothing else to do", {Entry(8, 9, Done)}, 0, "08:30", Usually, 0},
        {"holds its window", {Entry(8, 9, HoldsWindow), Entry(8, 9)}, 0, "08:59", Usually, 0},
        {"and no longer", {Entry(8, 9, HoldsWindow), Entry(9, 10)}, 0, "09:00", Usually, 1},
        {"has to be done", {Entry(8, 9, MustBeDone), Entry(9, 10)}, 0, "09:30", Usually, 0},
        {"unless all is skipped", {Entry(8, 9, MustBeDone), Entry(9, 10)}, 0, "09:30", Skipping, 1},
        {"is left in its time", {Entry(8, 9), Entry(8, 9)}, 0, "08:30", Skipping, 1},
        {"again from the last way", {Entry(8, 9, Way), Entry(8, 9, Done)}, 1, "08:30", Again, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        game.JumpTo(std::string("Mon ") + each.clock);
        time.SetNextMove(each.day);
        // Set after the day has been handed over, so that the step starts from the entry of the
        // case.
        time.NowState = each.now;
        time.Next(each.step == Skipping, each.step == Again);
        EXPECT_EQ(time.NowState, each.then);
    }
}

TEST_F(Timetable, WhoSitsOnTheirChairAlreadyStaysThereForTheLesson) {
    auto& chairs = game.world.Add("Chairs").Add<ChairManager>();
    auto &own = game.world.Add("Chair").Add<SitObject>(),
         &other = game.world.Add("Bench").Add<SitObject>();
    // The classroom has this one chair. The bench is in no list, so sitting on it does not count
    // as being in one's place.
    chairs.Chairs[Room::Classroom] = {own};
    mind.m_CharacterStatus->ID = 1;
    mind.m_Sit = person.Add<Sit>();
    mind.m_Sit->isSat = true;
    NextMove way = Entry(8, 9, Way), sit = Entry(8, 9), work = Entry(8, 9);
    way.title = "Lesson way Classroom";
    way.MoveMode = MoveMode::Goto;
    way.PatrolPoint = {game.world.Add("Door")};
    sit.title = "Lesson Sit Classroom";
    sit.MoveMode = MoveMode::GotoSeatAuto;
    game.JumpTo("Mon 08:30");
    // On the own chair the step goes past the way and the sitting down to entry 2. On the bench it
    // begins with the way, entry 0, although isSat is true in both rounds.
    for (const auto& [seat, entry] : {std::pair{&own, 2}, {&other, 0}}) {
        mind.m_Sit->m_SitObject = *seat;
        time.SetNextMove({way, sit, work});
        time.Next(false, false);
        EXPECT_EQ(time.NowState, entry);
    }
}

TEST_F(Timetable, ALessonIsGivenAtTheLecternOfItsClass) {
    auto& points = game.world.Add("Lecterns").Add<AI_MovePointManager>();
    Object &left = game.world.Add("left in 2-1"), &anyLeft = game.world.Add("KyodanL"),
           &home = game.world.Add("Home"), &anyHome = game.world.Add("@home");
    // The indices 2 and 1 are those of class 2-1.
    points.KyodanPosL[2].trm[1] = left;
    person.Get<CharacterStatus>()->HomePoint = home;
    NextMove way, lesson, evening;
    // The class stands only in this entry and in the name of its routine. The lesson after it
    // names none, so its lectern has to be found from what came before.
    way.title = "Goto_2_1";
    lesson.title = "Begin_Teach maths";
    lesson.PatrolPoint = {anyLeft};
    evening.PatrolPoint = {anyHome};
    const auto make = [](const char* name, const NextMove& move) {
        return std::make_shared<CharacterAI_Set::Routine>(CharacterAI_Set::Routine{name, {move}});
    };
    // Four spans, the third without a routine. The day is cut off there, hence two entries and no
    // evening. The moves have no times of their own; 8:40 comes from the span.
    auto& set = game.world.Add("Sensei_Sugaku").Add<CharacterAI_Set>();
    set.AItime = {{{8, 30}, {8, 40}, make("Goto_2_1", way)},
                  {{8, 40}, {9, 30}, make("Teach", lesson)},
                  {{9, 30}, {9, 30}, nullptr}, // here the day ends
                  {{18, 0}, {24, 0}, make("Home", evening)}};
    const auto day = set.GetNextMove(*person.Get<CharacterStatus>());
    ASSERT_EQ(day.size(), 2u);
    EXPECT_EQ(day[1].PatrolPoint[0], Ref<Object>(left));
    EXPECT_EQ(day[1].BeginTimes, (Times{8, 40}));

    // Without the empty span the evening is reached as entry 2, and its general home is replaced
    // by the person's own HomePoint.
    set.AItime.erase(set.AItime.begin() + 2);
    EXPECT_EQ(set.GetNextMove(*person.Get<CharacterStatus>())[2].PatrolPoint[0], Ref<Object>(home));
}

} // namespace

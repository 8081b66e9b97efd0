/*
 * Checks what teachers say in their lessons, by preparing a teacher for a timetable entry and
 * reading the lines that fall due as the clock moves on. One test goes through five days of each
 * subject and wants a full hour without repeats, the other compares the greetings of morning and
 * afternoon.
 */
#include "npc/teaching/Lessons.h"

#include "core/clock/TownClock.h"
#include "game/Centre.h"
#include "npc/CharacterAI.h"
#include "npc/timetable/NextMove.h"

#include <set>

namespace {

class LessonsTest : public CentreTest {
protected:
    LessonsTest() { game.world.Add("Lessons").Add<Lessons>(); }
    // What the teacher of an hour says, in its order.
    std::vector<std::string> LinesOf(const NextMove& entry) {
        Lessons::Prepare(teacher, entry, {entry});
        std::vector<std::string> said;
        int last = -1;
        for (double now = At(9); now < At(10); now += 15) {
            game.clock.Seconds = now;
            const int due = teacher.object->Get<Lesson>()->LineDue(teacher.chatstr.size());
            EXPECT_TRUE(due == last || due == last + 1) << "none is left out";
            if (due != last) said.push_back(teacher.chatstr[size_t(due)]);
            last = due;
        }
        return said;
    }

    CharacterAI& teacher = game.world.Add("Teacher").Add<CharacterAI>();
};

TEST_F(LessonsTest, ALessonLastsItsHourAndEachDayHasAnother) {
    for (const char* subject : {"Kokugo", "Kokugo2", "Eigo", "Sugaku", "Rika", "PC", "Bijutsu",
                                "Ongaku", "Marathon", "Ballet", "Basket"}) {
        NextMove hour{.BeginTimes = {9, 0}, .EndTimes = {10, 0}};
        hour.Chatstrs = {std::string(subject) + ".more"};
        std::set<std::string> week;
        size_t lines = 0;
        for (int day = 0; day < 5; ++day) {
            System().clock->SetDay(day);
            const std::vector<std::string> said = LinesOf(hour);
            EXPECT_EQ(said, teacher.chatstr) << "from its beginning to its end";
            EXPECT_GE(said.size(), 10u);
            lines += said.size();
            week.insert(said.begin(), said.end());
        }
        // The set drops repeats while the sum counts them, so the two agree only if no line came
        // twice within the five days. Five days of 12 lines, for instance, would need 60 different
        // ones.
        EXPECT_EQ(week.size(), lines) << subject;
    }
}

TEST_F(LessonsTest, TeachersGreetByTheHour) {
    System().clock->SetDay(3);
    for (const auto& [hour, greeting] : {std::pair{9, "Good morning"}, {14, "Good afternoon"}}) {
        NextMove lesson{.BeginTimes = {hour, 0}, .EndTimes = {hour, 50}};
        lesson.Chatstrs = {"Eigo.begin"};
        Lessons::Prepare(teacher, lesson, {lesson});
        ASSERT_EQ(teacher.chatstr.size(), 2u);
        EXPECT_TRUE(teacher.chatstr[0].starts_with(greeting)) << teacher.chatstr[0];
    }
}

} // namespace

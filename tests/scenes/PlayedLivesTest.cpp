#include "TownLife.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "props/Props.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

enum { kBoy, kGirl, kSon, kDaughter };

constexpr Vec3 kPaddock{188, 0, 38};

class PlayedLivesTest : public TownLifeTest {
protected:
    PlayedLivesTest() : TownLifeTest(true) {}

    Object& One(int index) { return *System().ChangeCharacter[size_t(index)]; }
    bool IsInClass() { // the boy, with the others of 2-1
        const Object& classmate = *StudentManager::Instance()->Classes[2].pupils[0].object;
        const Object& boy = One(kBoy);
        return boy.IsActive() && boy.Get<Sit>()->isSat &&
               Distance(boy.Position(), classmate.Position()) < 12;
    }
    void Play(int index) {
        System().ChangeSelectCharacter(index, true);
        Frames(30);
    }
};

TEST_F(PlayedLivesTest, WhomNobodyPlaysGoesToSchoolAndToBed) {
    game.JumpTo("Mon 10:00");
    Frames(300);
    EXPECT_TRUE(IsInClass());
    EXPECT_TRUE(One(kSon).IsActive());
    game.JumpTo("Mon 23:30");
    Frames(150);
    for (const int index : {kBoy, kSon, kDaughter}) EXPECT_FALSE(One(index).IsActive()) << index;

    for (const int index : {kDaughter, kSon, kBoy}) {
        Play(index);
        EXPECT_TRUE(One(index).Get<Sleep>()->m_Active) << index;
    }
    const Vec3 bed = One(kBoy).Position();
    Walk(5);
    EXPECT_TRUE(One(kBoy).IsActive());
    EXPECT_GT(Distance(bed, One(kBoy).Position()), 2);
    game.JumpTo("Tue 10:00");
    Frames(150);
    EXPECT_FALSE(IsInClass()) << "the player has him";
    Play(kGirl);
    EXPECT_LT(Distance(bed, One(kBoy).Position()), 30) << "he walks";
    for (int wait = 0; wait < 200 && !IsInClass(); ++wait) Frames(30);
    EXPECT_TRUE(IsInClass());
}

TEST_F(PlayedLivesTest, SportsClothesAreForTheLessonAndForWhomNobodyPlays) {
    struct Case {
        int played, runs;
        const char *lesson, *later, *clothes;
    };
    const auto wornBy = [&](int index) { return One(index).Get<Looks>()->Worn; };
    for (const auto& [played, runs, lesson, later, clothes] :
         {Case{kBoy, kGirl, "Mon 10:50", "Mon 15:30", "GymCloth"},
          Case{kGirl, kBoy, "Mon 13:20", "Mon 15:30", "Jaji"}}) {
        SCOPED_TRACE(lesson);
        Play(played);
        const std::string own = wornBy(runs), players = wornBy(played);
        game.JumpTo(lesson);
        Frames(300);
        EXPECT_TRUE(Wears(One(runs), clothes)) << wornBy(runs);
        EXPECT_EQ(wornBy(played), players);
        game.JumpTo(later);
        Frames(300);
        EXPECT_EQ(wornBy(runs), own);
    }
}

TEST_F(PlayedLivesTest, WhoeverIsLeftGoesOnWithWhatTheyDid) {
    game.JumpTo("Mon 18:10");
    for (int who = 0; who < 5; ++who) {
        Play(who);
        const auto leave = [&](const char* what, Aboard& doing) {
            SCOPED_TRACE(std::string(what) + " of " + std::to_string(who));
            doing.StartAbility();
            for (int i = 0; i < 240 && !doing.SatOnFlag; ++i) Frames(1);
            Frames(90); // up into the saddle
            EXPECT_TRUE(doing.SatOnFlag);
            Play((who + 1) % 5);
            Frames(120);
            EXPECT_TRUE(doing.m_Active) << "left";
            Play(who);
            EXPECT_TRUE(doing.m_Active) << "the player is back";
            doing.StopAbility(true);
            Frames(30);
        };
        Put(kPaddock, 0);
        const Ref<Object> bed =
            AddProp(game.world.Add("Guests"), "Obj/BedSingleA", kPaddock + Vec3{0, 0, 3}, 0);
        Player().Get<Sleep>()->SetSleepObject(bed->GetBelow<SleepObject>());
        leave("Sleep", *Player().Get<Sleep>());
        auto& horse = *game.world.FindFirst<RideableObject>();
        Put(horse.object->ToWorld({-1.1f, 0, 0.2f}), 0);
        Player().Get<Ride>()->SetRideableObject(&horse);
        leave("Ride", *Player().Get<Ride>());
        Player().Get<Sit>()->SetSitObject(&Seat("class_1_2.6"));
        leave("Sit", *Player().Get<Sit>());
    }
}

TEST_F(PlayedLivesTest, WhoeverIsLeftInClassStaysUntilTheNextLesson) {
    struct Case {
        int left, next, seconds;
        const char* moment;
    };
    for (const auto& [left, next, seconds, moment] :
         {Case{kBoy, kGirl, 60, "Mon 10:45"}, Case{kGirl, kBoy, 24, "Mon 12:30"}}) {
        game.JumpTo(moment);
        Play(left);
        TakeSeat(*One(left).Get<CharacterStatus>()->MySeat);
        Frames(60);
        const SitObject* seat = One(left).Get<Sit>()->m_SitObject.Get();
        Play(next);
        for (int second = 0; second < seconds; ++second) {
            Frames(30);
            ASSERT_TRUE(One(left).Get<Sit>()->m_Active) << game.clock.Text();
            ASSERT_EQ(One(left).Get<Sit>()->m_SitObject.Get(), seat) << game.clock.Text();
        }
    }
}

} // namespace

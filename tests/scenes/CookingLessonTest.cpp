// Anglerfish in the home-economics room.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "engine/input/Input.h"
#include "events/cooking/AnkouAI.h"
#include "events/cooking/KateikaManager.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "props/shops/Meals.h"
#include "scenes/Town.h"

namespace {

// Fixture for the lessons at 8:40 and 13:10: it moves the clock and the player, then reads the
// state of the fish, the pupils and the table. Where the player stands matters as much as the
// hour, since the fish and the meal go differently with the player at kDoor than at kStreet.
class CookingLessonTest : public TownTest {
protected:
    // The two places lie about 168 units apart, so a player at kStreet is well out of the room.
    static constexpr Vec3 kDoor{22.5f, 4.15f, 96.9f}, kStreet{82, 0, -60};

    // As whoever skips to the next lesson does.
    void GoToLesson(Vec3 at = kDoor, double hour = At(8, 40)) {
        // JumpBy takes a difference, so the wanted hour is turned into an offset in seconds: from
        // 9:34 to 13:10 it is 12960. The 90 frames afterwards let the scene catch up with both the
        // new time and the new place.
        System().clock->JumpBy(hour - System().clock->GameTime());
        Put(at, 180);
        Frames(90);
    }
    // Lets the time run instead of jumping, so whatever happens on the way does happen. It may
    // overshoot by up to 15 frames and returns at once if the hour has passed.
    void WaitUntil(double hour) {
        while (System().clock->GameTime() < hour) Frames(15);
    }
    // The player does.
    AnkouAI& PutOnFish() {
        // The last fish is given the player as its target, and the player is put beside and a
        // little below it. The loop ends as soon as the fish is on the head, or after 200 frames.
        // Only the target is checked here, so a test that depends on the fish being worn has to
        // assert the mode itself.
        auto& fish = *kitchen.Ankous.back()->Get<AnkouAI>();
        fish.Take(*System().m_Character);
        Put(fish.object->Position() + Vec3{-1.2f, -0.6f, 0}, 90);
        for (int i = 0; i < 200 && fish.isMode != AnkouAI::Mode::EatHead; ++i) Frames(1);
        EXPECT_EQ(fish.Target, System().m_Character);
        return fish;
    }
    int Alive() const {
        return int(std::ranges::count_if(kitchen.Ankous, [](const Ref<Object>& fish) {
            return fish->Get<Health>()->IsAlive();
        }));
    }
    // Counts by mode and not by health, so it is independent of Alive().
    int Hats() const {
        return int(std::ranges::count_if(kitchen.Ankous, [](const Ref<Object>& fish) {
            return fish->Get<AnkouAI>()->isMode == AnkouAI::Mode::EatHead;
        }));
    }
    // A pupil counts as eating when in this room with something in WillDestroyObj.
    int Eaters() const {
        return int(std::ranges::count_if(StudentManager::Instance()->Pupils(), [](Object* pupil) {
            const auto& mind = *pupil->Get<CharacterAI>();
            return mind.isRoom == Room::Kateika && !mind.WillDestroyObj.empty();
        }));
    }
    // The first entry of KnifeFork stands for the whole table.
    bool IsTableLaid() const { return kitchen.KnifeFork.front()->IsOwnActive(); }
    static bool HasTrophy() {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_Ankou);
    }

    // Bound while the fixture is being constructed, so the town must already be there when the
    // TownTest constructor is done.
    KateikaManager& kitchen = *KateikaManager::Instance();
};

TEST_F(CookingLessonTest, FishLeapAtHeadsUntilTheyAreBeaten) {
    EXPECT_EQ(Alive(), 0) << "before the lesson";
    GoToLesson();
    EXPECT_EQ(Alive(), int(kitchen.Ankous.size()));
    Frames(300);
    PutOnFish();
    EXPECT_GE(Hats(), 3) << "the cook, somebody of the class, and the player";
    for (const Ref<Object>& fish : kitchen.Ankous) {
        // Checked before each blow, so the last round shows that one fish left alive is enough to
        // withhold the trophy.
        EXPECT_FALSE(HasTrophy());
        fish->Get<Health>()->Damage({.amount = 100, .attacker = System().m_Character.Get()});
        Frames(5);
    }
    EXPECT_TRUE(HasTrophy() && kitchen.AnkouClearFlag);
    Frames(60);
    // Up().y is -1 for a fish lying exactly upside down; -0.9 allows a tilt of about 25 degrees.
    for (const Ref<Object>& fish : kitchen.Ankous) EXPECT_LT(fish->Up().y, -0.9f) << "belly up";
}

TEST_F(CookingLessonTest, WhoComesLateMeetsTheFishToo) {
    for (const double hour : {At(8, 42), At(13, 35)}) {
        GoToLesson(kDoor, hour);
        EXPECT_EQ(Alive(), int(kitchen.Ankous.size())) << hour / 3600;
    }
    GoToLesson(kDoor, At(13, 45));
    EXPECT_EQ(Alive(), 0) << "the class eats";
}

TEST_F(CookingLessonTest, ClassEatsInTimeThoughNobodyHelps) {
    // With the player in the street the class gets rid of the fish by mealtime, and that earns no
    // trophy.
    GoToLesson(kStreet);
    EXPECT_GT(Alive(), 0);
    WaitUntil(At(9, 16));
    EXPECT_EQ(Alive(), 0);
    EXPECT_FALSE(HasTrophy());
    EXPECT_GE(Eaters(), 8);
    EXPECT_FALSE(IsTableLaid());
}

TEST_F(CookingLessonTest, TheClassWaitsForWhoeverIsStillAfterTheFish) {
    GoToLesson();
    // Unlike in the test before, the player stays at the door, and the fish outlast both hours
    // with the table still laid.
    for (const double hour : {At(9, 16), At(9, 34)}) { // mealtime, and after the lesson
        WaitUntil(hour);
        EXPECT_GT(Alive(), 0);
        EXPECT_TRUE(IsTableLaid());
    }
    // No attacker is named here, and the trophy is still expected.
    for (const Ref<Object>& fish : kitchen.Ankous) fish->Get<Health>()->Damage({.amount = 100});
    Frames(5);
    EXPECT_TRUE(HasTrophy());
    GoToLesson(kDoor, At(13, 10));
    WaitUntil(At(13, 42));
    EXPECT_TRUE(IsTableLaid());
    // Leaving the room is what changes the outcome: four minutes later the fish are beaten and the
    // class eats.
    Put(kStreet, 0);
    WaitUntil(At(13, 46));
    EXPECT_EQ(Alive(), 0) << "the player has left it to others";
    EXPECT_FALSE(IsTableLaid()) << "they eat";
}

TEST_F(CookingLessonTest, WhoComesLateEatsWithTheClass) {
    GoToLesson(kStreet);
    WaitUntil(At(9, 19));
    auto& seat = *game.world.Find("Seats")->Child("kateika.15")->GetBelow<SitObject>();
    Put(seat.object->Position(), -90);
    auto& sit = *System().m_Character->Get<Sit>();
    // The seat has to be set before the ability starts, as StartAbility is given none.
    sit.SetSitObject(&seat);
    sit.StartAbility();
    Frames(90);
    ASSERT_TRUE(sit.isSat);
    // The second round finds a meal again after the two presses of the first, so one helping is
    // not the last.
    for (int helping = 0; helping < 2; ++helping) {
        EXPECT_TRUE(HasMeal(*System().m_CharacterStatus)) << helping;
        Press("Action");
        Press("Action");
        Frames(60);
    }
    System().clock->NextTime();
    Frames(60);
    EXPECT_FALSE(HasMeal(*System().m_CharacterStatus)) << "the table has been cleared";
}

TEST_F(CookingLessonTest, NobodyWearsAFishLongerThanTheLesson) {
    GoToLesson();
    Frames(300);
    ASSERT_GT(Hats(), 0);
    System().clock->NextTime();
    Frames(30);
    // Neither count can be negative, so a sum of zero means that both are zero.
    EXPECT_EQ(Hats() + Alive(), 0);
    System().clock->JumpBy(At(13, 10) - System().clock->GameTime());
    Frames(90);
    EXPECT_GT(Alive(), 0) << "the next class has its own";
}

TEST_F(CookingLessonTest, WhoeverGoesAwayWithAFishComesBackWithABody) {
    GoToLesson();
    Frames(300);
    const auto isOnCook = [](const Ref<Object>& fish) { // the class sits
        const auto& its = *fish->Get<AnkouAI>();
        // The mode is tested first, so Target is followed only for a fish that sits on a head.
        return its.isMode == AnkouAI::Mode::EatHead && !its.Target->Get<Sit>()->m_Active;
    };
    const auto hat = std::ranges::find_if(kitchen.Ankous, isOnCook);
    ASSERT_NE(hat, kitchen.Ankous.end());
    Object& wearer = *(*hat)->Get<AnkouAI>()->Target;
    // Makes sure that there is a hold to lose; otherwise the last check would prove nothing.
    ASSERT_TRUE(HeldBody::IsHeld(wearer, Hold::Shape));
    wearer.SetActive(false);
    Frames(3);
    for (const Ref<Object>& fish : kitchen.Ankous) fish->SetActive(false); // none leaps again
    wearer.SetActive(true);
    Frames(3);
    EXPECT_FALSE(HeldBody::IsHeld(wearer, Hold::Shape));
}

TEST_F(CookingLessonTest, WhoeverWearsAFishKnocksItOff) {
    GoToLesson();
    const Object& player = *System().m_Character;
    const AnkouAI& fish = PutOnFish();
    EXPECT_GT(fish.object->Position().y, player.Position().y + 1);
    for (int blow = 0; blow < 4 && fish.Target; ++blow) {
        Press("Fire");
        Frames(40);
    }
    EXPECT_TRUE(fish.isDie);
    EXPECT_NE(fish.isMode, AnkouAI::Mode::EatHead);
}

TEST_F(CookingLessonTest, WhoeverHelpsReachesAFishOnAHead) {
    GoToLesson();
    Frames(300);
    const auto hat =
        std::ranges::find(kitchen.Ankous, AnkouAI::Mode::EatHead,
                          [](const auto& fish) { return fish->template Get<AnkouAI>()->isMode; });
    ASSERT_NE(hat, kitchen.Ankous.end());
    auto& helper = *game.world.Find("MobGirl_20", Among::All)->Get<CharacterAI>();
    // The helper is first bound to the player and sent to a spot one unit ahead, and only then set
    // on the fish.
    DefendStart(helper, *System().m_Character, true);
    helper.MoveWithNavMesh(System().m_Character->ToWorld({0, 0, 1}));
    AttackStart(helper, **hat);
    Frames(30 * 10);
    EXPECT_FALSE((*hat)->Get<Health>()->IsAlive());
}

TEST_F(CookingLessonTest, NobodyTakesAFishHome) {
    GoToLesson();
    const AnkouAI& fish = PutOnFish();
    ASSERT_EQ(fish.isMode, AnkouAI::Mode::EatHead);
    Put(kStreet, 0);
    EXPECT_NE(fish.isMode, AnkouAI::Mode::EatHead);
    // The street is some 168 units from the door, so a limit of 15 clearly tells a fish left
    // behind from one carried along.
    EXPECT_LT(Distance(fish.object->Position(), kDoor), 15);
}

} // namespace

/*
 * Drives the town's five switchable characters through a simulated week and checks what becomes of
 * whoever the player is not controlling. A test sets the clock, takes over somebody, starts
 * something with them, hands control to another and then reads positions, abilities and following.
 * Two fixtures share the work: the first offers switching and a test for being in class, the
 * second builds on it with companions, carrying and a description of an ordinary morning. Nothing
 * moves unless frames are run, so each switch or clock jump needs frames after it before its
 * results can be read.
 */
#include "TownLife.h"
#include "actions/Carry.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "actions/water/Swim.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "editor/poses/Posing.h"
#include "kit/models/Opening.h"
#include "npc/following/Following.h"
#include "npc/homes/Threshold.h"
#include "npc/school/ChairManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

// These values index ChangeCharacter directly, so their order has to match that array. One test
// also walks the whole range as 0 to 4, so a new entry means changing its 5 as well.
enum { kBoy, kGirl, kSon, kDaughter, kCat };

constexpr Vec3 kPaddock{188, 0, 38};

class PlayedLivesTest : public TownLifeTest {
protected:
    PlayedLivesTest() : TownLifeTest(true) {}

    // Dereferences the entry without a check, so the index has to be one of the enum's values.
    Object& One(int index) { return *System().ChangeCharacter[size_t(index)]; }
    // The first pupil of Classes[2] stands for the room: being seated is not enough, the boy has
    // to sit within 12 of that pupil. A seat elsewhere in town therefore does not count.
    bool IsInClass() { // the boy, with the others of 2-1
        const Object& classmate = *StudentManager::Instance()->Classes[2].pupils[0].object;
        const Object& boy = One(kBoy);
        return boy.IsActive() && boy.Get<Sit>()->isSat &&
               Distance(boy.Position(), classmate.Position()) < 12;
    }
    // The 30 frames let the switch take hold. The timed loops below count 30 frames as a second,
    // so every change of character costs a second of town time.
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
    // Playing the cat leaves all four of the others to their own timetables for the night.
    Play(kCat);
    game.JumpTo("Mon 23:30");
    Frames(300);
    const std::pair<int, const char*> rooms[] = {{kSon, "home_c_boys"},
                                                 {kDaughter, "home_c_girls"},
                                                 {kGirl, "home_b_girl"},
                                                 {kBoy, "home_a_boku"}};
    // At night those asleep at home are inactive objects; they are looked at in bed only once
    // somebody plays them, in the next loop.
    for (const auto& [index, room] : rooms) EXPECT_FALSE(One(index).IsActive()) << room;

    // Taking over a sleeper has to bring them back already lying in their own room. The ability is
    // asserted rather than expected because the line after it dereferences the bed.
    for (const auto& [index, room] : rooms) {
        Play(index);
        const auto& sleep = *One(index).Get<Sleep>();
        ASSERT_TRUE(sleep.m_Active) << room;
        EXPECT_TRUE(sleep.m_SleepObject->object->Parent()->name.starts_with(room)) << room;
    }
    // The boy is last in the list of rooms, so he is the one being played when the loop ends.
    // Reordering that list would make Walk move somebody else.
    const Vec3 bed = One(kBoy).Position();
    Walk(5);
    EXPECT_TRUE(One(kBoy).IsActive());
    EXPECT_GT(Distance(bed, One(kBoy).Position()), 2);
    game.JumpTo("Tue 10:00");
    Frames(150);
    EXPECT_FALSE(IsInClass()) << "the player has him";
    Play(kGirl);
    // Checked right after the switch: still being within 30 of his bed shows that he was not put
    // straight into his seat.
    EXPECT_LT(Distance(bed, One(kBoy).Position()), 30) << "he walks";
    // Gives him up to 200 times 30 frames, 6000 in all, to get there, and stops as soon as he
    // sits.
    for (int wait = 0; wait < 200 && !IsInClass(); ++wait) Frames(30);
    EXPECT_TRUE(IsInClass());
}

TEST_F(PlayedLivesTest, WhoeverComesHomeInSightGoesInByTheFrontDoor) {
    game.JumpTo("Mon 22:10");
    Play(kCat);
    for (const auto& [index, building] :
         {std::pair{kBoy, "home_a"}, {kGirl, "home_b"}, {kSon, "home_c"}}) {
        SCOPED_TRACE(building);
        Object& who = One(index);
        const Object& home = *who.Get<CharacterStatus>()->HomePoint;
        const auto doors = game.world.FindAll<Opening>(Among::All);
        // For the boy the id is "Door home_a front 0". The result of find is dereferenced twice,
        // from iterator to list element to the Opening, so each building listed needs a door with
        // exactly this id.
        const Opening& door =
            **std::ranges::find(doors, "Door " + std::string(building) + " front 0", &Opening::Id);
        who.SetActive(true);
        auto& mind = *who.Get<CharacterAI>();
        // The walker starts 3 in front of the home point and the player stands 6 in front of it,
        // turned by 180 degrees to face the house. The arrival thus happens before the player's
        // eyes.
        mind.MoveWithNavMesh(home.ToWorld({1, 0, 3}));
        Put(home.ToWorld({0, 0, 6}), home.Angles().y + 180);
        mind.ChangeMoveMode(MoveMode::GotoHome);
        mind.nextActionMode = ActionMode::SleepDiss;
        bool wasOpen = false;
        // The door has to be watched in every frame, since it may have closed again by the time
        // the walker is gone. The limit is 600 frames, or 20 seconds.
        for (int i = 0; i < 30 * 20 && who.IsActive(); ++i)
            Frames(1), wasOpen |= door.Share() > 0.5f;
        EXPECT_FALSE(who.IsActive());
        EXPECT_TRUE(wasOpen);
        // The position can still be read after the object is switched off, and shows where they
        // vanished: inside the hall, not on the doorstep.
        EXPECT_TRUE(IsIn(std::string(building) + "_hall", who.Position()));
    }
}

TEST_F(PlayedLivesTest, WhoeverSetsOutInTheMorningIsSeenInTheDoorway) {
    const Object& who = One(kSon);
    const Object& looks = *who.Get<CharacterAI>()->Mesh;
    game.JumpTo("Mon 16:00");
    Play(kGirl);
    // The paddock is far enough from the son for his mesh to be switched off. That is asserted
    // first, as otherwise the last line of the test would prove nothing.
    Put(kPaddock, 0);
    Frames(60);
    ASSERT_FALSE(looks.IsActive()) << "the player is far";
    game.JumpTo("Mon 22:10");
    Frames(30);
    game.JumpTo("Tue 06:57");
    const Object& home = *who.Get<CharacterStatus>()->HomePoint;
    Put(home.ToWorld({0, 0, 6}), home.Angles().y + 180);
    // The component is looked up anew on each call and may be missing, so the pointer is tested
    // before it is asked whether it is enabled.
    const auto isOnWay = [&] {
        const auto* threshold = who.Get<Threshold>();
        return who.IsActive() && threshold && threshold->IsEnabled();
    };
    // Stops at the very first frame on the threshold, so the mesh is checked at that moment and
    // not some steps later. The limit is 2700 frames.
    for (int i = 0; i < 30 * 90 && !isOnWay(); ++i) Frames(1);
    ASSERT_TRUE(isOnWay());
    EXPECT_TRUE(looks.IsActive());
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
        // Both outfits are noted before the lesson. Afterwards the one left alone must have
        // changed into sports clothes and back, while the played one must not have changed at all.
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

// Each of the five sleeps, rides and sits in turn, is left for the next character and then taken
// back. The ability has to stay active through both switches.
TEST_F(PlayedLivesTest, WhoeverIsLeftGoesOnWithWhatTheyDid) {
    game.JumpTo("Mon 18:10");
    for (int who = 0; who < 5; ++who) {
        Play(who);
        // Takes the type that Sleep, Ride and Sit can all be passed as, so one routine serves the
        // three. The target has to be set before the call, because StartAbility comes first.
        const auto leave = [&](const char* what, Aboard& doing) {
            SCOPED_TRACE(std::string(what) + " of " + std::to_string(who));
            doing.StartAbility();
            for (int i = 0; i < 240 && !doing.SatOnFlag; ++i) Frames(1);
            Frames(90); // up into the saddle
            EXPECT_TRUE(doing.SatOnFlag);
            // The modulo wraps round, so the cat, number 4, hands over to the boy, number 0.
            Play((who + 1) % 5);
            Frames(120);
            EXPECT_TRUE(doing.m_Active) << "left";
            Play(who);
            EXPECT_TRUE(doing.m_Active) << "the player is back";
            // Ends the ability so that the next one starts from a standing character.
            doing.StopAbility(true);
            Frames(30);
        };
        Put(kPaddock, 0);
        const Ref<Object> bed =
            AddProp(game.world.Add("Guests"), "Obj/BedSingleA", kPaddock + Vec3{0, 0, 3}, 0);
        Player().Get<Sleep>()->SetSleepObject(bed->GetBelow<SleepObject>());
        leave("Sleep", *Player().Get<Sleep>());
        auto& horse = *game.world.FindFirst<RideableObject>();
        // The offset is in the horse's own coordinates, which puts the rider at its side whichever
        // way it is facing.
        Put(horse.object->ToWorld({-1.1f, 0, 0.2f}), 0);
        Player().Get<Ride>()->SetRideableObject(&horse);
        leave("Ride", *Player().Get<Ride>());
        Player().Get<Sit>()->SetSitObject(&Seat("class_1_2.6"));
        leave("Sit", *Player().Get<Sit>());
    }
}

// The girl and a classmate first follow the boy. Once the girl is played, neither the boy she went
// along with nor her fellow follower may be immune to her.
TEST_F(PlayedLivesTest, WhoeverWentAlongCanStrikeTheOthersOnceTheyArePlayed) {
    SettingManager::Instance()->FriendlyFire = true;
    Play(kBoy);
    Object& girl = One(kGirl);
    Object& classmate = *StudentManager::Instance()->Classes[2].pupils[0].object;
    for (Object* each : {&girl, &classmate})
        DefendStart(*each->Get<CharacterAI>(), One(kBoy), true);
    Play(kGirl);
    for (Object* each : {&One(kBoy), &classmate}) {
        auto& health = *each->Get<Health>();
        // The damage is applied directly with the girl as attacker, so this tests whether Health
        // accepts it, not whether a blow lands.
        health.Damage({.amount = 1, .position = each->Position(), .attacker = &girl});
        EXPECT_LT(health.m_CurrentHealth, health.m_MaxHealth) << each->name;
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
        // The seat itself is remembered, so getting up and sitting down on another chair between
        // two checks fails too.
        const SitObject* seat = One(left).Get<Sit>()->m_SitObject.Get();
        Play(next);
        // Looks once per 30 frames, so the boy is checked 60 times and the girl 24 times, and a
        // failure names the town's time.
        for (int second = 0; second < seconds; ++second) {
            Frames(30);
            ASSERT_TRUE(One(left).Get<Sit>()->m_Active) << game.clock.Text();
            ASSERT_EQ(One(left).Get<Sit>()->m_SitObject.Get(), seat) << game.clock.Text();
        }
    }
}

TEST_F(PlayedLivesTest, WhoeverSitsInClassDoesNotWalkOnWhenAMinuteIsSkipped) {
    Play(kCat); // while she is on her way to school
    game.JumpTo("Mon 09:00");
    Frames(60);
    const Vec3 seat = One(kGirl).Position();
    // Moves the clock on by single minutes with one frame after each, which leaves next to no time
    // to walk back if she had been sent off.
    for (int minute = 0; minute < 3; ++minute) System().clock->TimePlus(), Frames(1);
    EXPECT_TRUE(One(kGirl).Get<Sit>()->m_Active);
    EXPECT_LT(Distance(seat, One(kGirl).Position()), 1);
}

// Whatever the player was doing: the next morning it is as if they had never done it.
class LeftAloneTest : public PlayedLivesTest {
protected:
    static constexpr Vec3 kPark{82, 0, 34}, kAtSea{20, -1.5f, -300};

    // Finds people who are inactive as well and wakes them, then sets them diagonally beside the
    // player, about 1.1 away. The player has to be in place before this is called.
    Object& Friend(const char* name) {
        Object& who = *game.world.Find(name, Among::All);
        who.SetActive(true);
        who.Get<CharacterController>()->SetPosition(Player().ToWorld({0.8f, 0, 0.8f}));
        return who;
    }
    // What is carried and which animation to use are set before the ability starts. The player is
    // the one who carries.
    void Lift(Object& whom) {
        auto& carry = *Player().Get<Carry>();
        carry.m_CarryObject = whom;
        carry.AnimeNum = Carry::kInArms;
        carry.StartAbility();
        EXPECT_TRUE(carry.m_Active);
    }
    void TakeAlong(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            CharacterAI& mind = *Friend(name).Get<CharacterAI>();
            DefendStart(mind, Player(), true);
            EXPECT_TRUE(IsFollowing(mind)) << name;
        }
    }
    // The scale is compared as well as the flags, so a change of size that stopped halfway is
    // noticed: with an OriginalSize of 1, a scale of 1.02 fails.
    static bool IsOfOwnSize(const CharacterStatus& who) {
        return !who.isBig && !who.isSmall &&
               std::abs(who.object->WorldScale().y - who.OriginalSize) < 0.01f;
    }
    // Covers three ties: following somebody, carrying somebody, and hanging below another
    // character in the object tree, as when carried. The search upwards begins at the parent, so
    // their own status is not what is found.
    static bool IsAlone(const CharacterAI& who) {
        const Object* above = who.object->Parent();
        const auto* carry = who.object->Get<Carry>();
        return !who.DefendCharacter && !(carry && carry->m_Active) &&
               !(above && above->GetAbove<CharacterStatus>(Among::All));
    }
    // Hides the fixture's IsInClass() without arguments. This one accepts a seat in any room the
    // ChairManager knows, while that one is about the boy and his class.
    static bool IsInClass(const CharacterAI& who) {
        const bool sits = who.m_Sit && who.m_Sit->isSat && who.m_Sit->m_SitObject;
        return sits && ChairManager::Instance()->RoomOf(*who.m_Sit->m_SitObject) != Room::None;
    }
    // Describes an ordinary Tuesday at ten. Whoever is being played is passed over, so the
    // character under test has to be left before this is called.
    void ExpectUsualMorning() {
        for (const CharacterAI* who : game.world.FindAll<CharacterAI>(Among::All)) {
            if (!who->m_CharacterStatus || who->IsPlayed()) continue;
            EXPECT_TRUE(IsOfOwnSize(*who->m_CharacterStatus)) << who->object->name;
            EXPECT_TRUE(IsAlone(*who)) << who->object->name;
        }
        for (const char* clerk : {"MobGirl_Conveni_148", "MobMan_Pan_147"}) {
            const Object& who = *game.world.Find(clerk);
            const Object& post = *who.Get<CharacterStatus>()->DefaultPoint;
            EXPECT_LT(Distance(who.Position(), post.Position()), 8) << clerk;
        }
        EXPECT_GT(Distance(One(kDaughter).Position(), kPark), 90) << "plays elsewhere";
        const auto* swim = One(kGirl).Get<Swim>(); // none before the first time in water
        EXPECT_FALSE(swim && swim->m_Active) << "on dry land";
        for (const Object* pupil : {&One(kGirl), game.world.Find("MobGirl_20", Among::All)})
            EXPECT_TRUE(IsInClass(*pupil->Get<CharacterAI>())) << pupil->name;
    }
    // Does not call Play: the girl has to be the played character already, because the growth goes
    // through the system's current status while the check is on hers.
    const CharacterStatus& GrowInThePark(const char* time) {
        const CharacterStatus& girl = *One(kGirl).Get<CharacterStatus>();
        game.JumpTo(time);
        Put(kPark, 0);
        System().m_CharacterStatus->ChangeSizeBig(false);
        Frames(90);
        EXPECT_TRUE(girl.isBig);
        return girl;
    }
};

TEST_F(LeftAloneTest, NothingThatThePlayerBeganIsLeftTheNextMorning) {
    CharacterStatus& girl = *One(kGirl).Get<CharacterStatus>();
    // "giant" lets the growth run for 90 frames, while "grows" waits 5 and, with the 20 that
    // follow every entry, is left after 25, probing a change that may still be under way.
    const struct {
        const char* what;
        std::function<void()> begin;
    } doings[] = {
        {"giant", [&] { girl.ChangeSizeBig(false), Frames(90); }},
        {"grows", [&] { girl.ChangeSizeBig(false), Frames(5); }},
        {"small", [&] { girl.ChangeSizeSmall(), Frames(60); }},
        {"carries a pupil", [&] { Lift(Friend("MobGirl_20")); }},
        {"carries a clerk", [&] { Lift(Friend("MobGirl_Conveni_148")); }},
        {"giant with a friend in her arms",
         [&] {
             // She lifts the friend first and grows afterwards, so the friend is in her arms while
             // the size changes.
             Lift(Friend("MobGirl_20"));
             girl.ChangeSizeBig(false), Frames(90);
         }},
        {"has company",
         [&] {
             // Includes both clerks whose posts are checked the next morning, so following her
             // must not keep them from work.
             TakeAlong({"MobGirl_20", "MobGirl_Conveni_148", "MobMan_Pan_147", "MobMan_Kocho_125",
                        "MobMan_Keikan_135", "GirlChild1_FBX(Player"});
         }},
        {"has told them to wait",
         [&] {
             TakeAlong({"MobGirl_20", "MobMan_Pan_147"});
             for (const char* name : {"MobGirl_20", "MobMan_Pan_147"})
                 game.world.Find(name)->Get<CharacterAI>()->Wait();
         }},
        {"leads by the hand",
         [&] { HoldHandsIKManager::Instance()->SetHoldHands(One(kGirl), Friend("MobGirl_20")); }},
        {"poses with a child",
         [&] {
             for (Object* who : {&Player(), &Friend("GirlChild1_FBX(Player")})
                 Posing::Of(*who).Take("byebye");
         }},
        {"poses with a friend in her arms",
         [&] {
             Lift(Friend("MobGirl_20"));
             Posing::Of(Player()).Take("banzai");
             EXPECT_TRUE(Player().Get<Carry>()->m_Active);
         }},
        {"flies", [&] { Press("JetPack"), Frames(60); }},
        {"drives", [&] { GetIn(Car("SUV")), GiveGas(30); }},
        {"sits", [&] { TakeSeat(Seat("class_1_2.6")), Frames(60); }},
        {"swims", [&] { Put(kAtSea, 0), Frames(60); }},
    };
    // Moves the clock by the time remaining until that hour. After the first round it is Tuesday,
    // so "Mon 17:30" then lies in the following week.
    const auto skipTo = [this](const char* hour) {
        System().clock->JumpBy(*game.clock.Until(hour));
    };
    for (const auto& [what, begin] : doings) {
        SCOPED_TRACE(what);
        Play(kGirl);
        // The round before ended with her sitting in class, so she has to get up before she can
        // begin anything new.
        Player().Get<Sit>()->StopAbility(true);
        skipTo("Mon 17:30");
        // Has to come before begin, since friends are placed relative to where the player stands.
        Put(kPark, 0);
        begin();
        Frames(20);
        // This is the moment she is left. The 60 frames let her carry on alone for a while before
        // the night is skipped.
        Play(kBoy);
        Frames(60);
        skipTo("Tue 10:00");
        Frames(30 * 10);
        ExpectUsualMorning();
    }
}

// Whoever is bowled over strikes back, and whoever is hurt runs home instead of to school.
TEST_F(LeftAloneTest, WhoeverIsLeftAsAGiantBowlsNobodyOver) {
    game.JumpTo("Mon 07:40");
    Play(kGirl);
    Put(kPark, 0);
    Player().Get<CharacterStatus>()->ChangeSizeBig(false);
    Frames(90);
    // The first round has the girl still played as a giant and the pupil must fall; in the second
    // the boy is played and another pupil must stay on their feet.
    for (const auto& [isLeft, name] : {std::pair(false, "MobGirl_20"), {true, "MobBoy_17"}}) {
        if (isLeft) Play(kBoy);
        // Moves whoever is played. In the first round that is the giant herself, which is why the
        // next line sets her back in the park.
        Put(kPark + Vec3{6, 0, 0}, -90);
        One(kGirl).Get<CharacterController>()->SetPosition(kPark);
        Object& pupil = Friend(name);
        pupil.Get<CharacterController>()->SetPosition(kPark + Vec3{0.2f, 0, 0});
        Frames(10);
        // Not equal means opposite here: isLeft false requires a ragdoll, isLeft true forbids one.
        EXPECT_NE(pupil.Get<RagdollGenerater>()->isRagDoll, isLeft);
    }
}

TEST_F(LeftAloneTest, WhoeverGoesAlongDoesSoAgainAfterBeingPlayed) {
    const std::pair<const char*, std::function<void()>> doings[] = {
        {"sits", [&] { TakeSeat(Seat("class_1_2.6")); }},
        {"lies",
         [&] {
             const Vec3 place = Player().Position() + Vec3{0, 0, 3};
             const Ref<Object> bed = AddProp(game.world.Add("Guests"), "Obj/BedSingleA", place, 0);
             Player().Get<Sleep>()->SetSleepObject(bed->GetBelow<SleepObject>());
             Player().Get<Sleep>()->StartAbility();
         }},
        {"rides",
         [&] {
             Put(kPaddock, 0);
             auto& horse = *game.world.FindFirst<RideableObject>();
             Put(horse.object->ToWorld({-1.1f, 0, 0.2f}), 0);
             Player().Get<Ride>()->SetRideableObject(&horse);
             Player().Get<Ride>()->StartAbility();
         }},
    };
    game.JumpTo("Mon 18:10");
    // The daughter follows the girl, is then played and gets busy with something, and is left
    // again. She has to drop it by herself and catch up.
    for (const auto& [what, begin] : doings) {
        SCOPED_TRACE(what);
        Play(kGirl);
        Put(kPark, 0);
        TakeAlong({One(kDaughter).name.c_str()});
        Play(kDaughter);
        begin();
        // Occupied hands serve as the common sign that sitting, lying or riding has begun,
        // whichever of them it is.
        for (int i = 0; i < 240 && HasFreeHands(Player()); ++i) Frames(1);
        Frames(90); // up into the saddle
        ASSERT_FALSE(HasFreeHands(Player()));
        Play(kGirl);
        Frames(30 * 10);
        EXPECT_TRUE(HasFreeHands(One(kDaughter)));
        EXPECT_LT(Distance(One(kDaughter).Position(), Player().Position()), 6);
    }
}

TEST_F(LeftAloneTest, OnlyWhoeverWasLeftWaitsAsLongAsThePlayerWantsThat) {
    // A reference to the setting itself, so the assignments below switch it for the running game.
    bool& goOn = SettingManager::Instance()->ChangeCharaAION;
    CharacterAI &boy = *One(kBoy).Get<CharacterAI>(), &girl = *One(kGirl).Get<CharacterAI>();
    Play(kCat);
    goOn = false;
    game.JumpTo("Mon 06:25");
    for (int i = 0; i < 3000 && !(boy.object->IsActive() && boy.Patrol); ++i) Frames(1);
    Frames(60);
    ASSERT_TRUE(boy.Patrol) << "on his way to school";
    // Playing the boy and leaving him at once turns him into somebody who was left, in the middle
    // of his way to school.
    Play(kBoy);
    Play(kCat);
    const Vec3 left = boy.object->Position();
    Frames(30 * 10);
    EXPECT_LT(Distance(boy.object->Position(), left), 1);
    game.JumpTo("Mon 10:00");
    Frames(30 * 10);
    EXPECT_LT(Distance(boy.object->Position(), left), 1);
    // The girl was not taken over while the setting was off, and she is in class: the setting
    // holds back the one who was left, not the whole town.
    EXPECT_TRUE(IsInClass(girl));
    goOn = true;
    Frames(60);
    game.JumpTo("Mon 11:00");
    Frames(30 * 10);
    EXPECT_TRUE(IsInClass(boy));
}

// The cat butler has no timetable, nor have the giant and the gang; the officer's is the same round
// all afternoon.
TEST_F(LeftAloneTest, SkippedHoursTakeEverybodyHomeWhateverTheirDay) {
    constexpr Vec3 kFarm{700, 14.4f, 598};
    const std::initializer_list<const char*> others = {"MobMan_Keikan_135", "MobMan_Netaro",
                                                       "Yakuza2_FBX"};
    const Object& post = *One(kCat).Get<CharacterStatus>()->DefaultPoint;
    const auto sayGoodbye = [&](const char* name) {
        DefendEnd(*game.world.Find(name)->Get<CharacterAI>());
    };
    // An entry without a third value uses the default hour, so the first three are checked at
    // 18:30 and the last at 22:10.
    const struct {
        const char* what;
        std::function<void()> leave;
        const char* later = "Mon 18:30";
    } ways[] = {
        {"on foot", [&] { Play(kGirl); }},
        {"on a seat", [&] { TakeSeat(Seat("class_1_2.6")), Frames(60), Play(kGirl); }},
        {"after a goodbye",
         [&] {
             // The cat and three others follow the girl to the farm and are dismissed there, so
             // they have to find their way back from a place where none of them was led home.
             Play(kGirl);
             Put(kFarm, 0);
             TakeAlong({One(kCat).name.c_str()});
             TakeAlong(others);
             sayGoodbye(One(kCat).name.c_str());
             for (const char* name : others) sayGoodbye(name);
             Frames(300);
         }},
        {"with a friend whom nobody plays any more",
         [&] {
             // Here nobody says goodbye: they still follow the girl when she too is left.
             Play(kGirl);
             Put(kFarm, 0);
             TakeAlong({One(kCat).name.c_str()});
             TakeAlong(others);
             Play(kBoy);
         },
         "Mon 22:10"}, // when her bed calls her
    };
    for (const auto& [what, leave, later] : ways) {
        SCOPED_TRACE(what);
        System().clock->JumpBy(*game.clock.Until("Mon 15:30"));
        Play(kCat);
        Put(kFarm, 0);
        leave();
        Frames(60);
        System().clock->JumpBy(*game.clock.Until(later));
        Frames(30 * 10);
        // The cat has to be within 12 of her post, while the others are allowed 60. They are
        // checked in every round, also in those where they were not taken along.
        EXPECT_LT(Distance(One(kCat).Position(), post.Position()), 12);
        for (const char* name : others) {
            const Object& who = *game.world.Find(name);
            const Object& its = *who.Get<CharacterStatus>()->DefaultPoint;
            EXPECT_LT(Distance(who.Position(), its.Position()), 60) << name;
        }
    }
}

TEST_F(LeftAloneTest, WhoeverOnlyStrollsIsHomeAfterAnHourToo) {
    constexpr Vec3 kRoof{116, 12, -94};
    const Object& post = *One(kCat).Get<CharacterStatus>()->DefaultPoint;
    const struct {
        const char* what;
        std::function<void()> stay;
    } ways[] = {
        {"in the cafe", [&] { TakeSeat(Seat("cafe_in.1")), Frames(60); }},
        {"on its roof", [&] { Put(kRoof, 0), Frames(300); }},
    };
    for (const auto& [what, stay] : ways) {
        SCOPED_TRACE(what);
        Play(kCat);
        stay();
        Play(kGirl);
        Put(kPark, 0);
        // Height is compared separately, since a place on a roof above the post could lie within
        // 12 of it.
        const auto isBack = [&] {
            const Vec3 at = One(kCat).Position();
            return !One(kCat).Get<Sit>()->m_Active && std::abs(at.y - post.Position().y) < 1 &&
                   Distance(at, post.Position()) < 12;
        };
        // No clock jump here: after 1800 frames she must still be away, and within another 240
        // seconds at most she must be back.
        Frames(30 * 60);
        EXPECT_FALSE(isBack());
        for (int second = 0; second < 240 && !isBack(); ++second) Frames(30);
        EXPECT_TRUE(isBack());
    }
}

TEST_F(LeftAloneTest, AGiantIsSeenFromAfarAndShrinksUnlessThePlayerComesBack) {
    // For 30 minutes this runs 30 frames and then 150 more, 180 in all.
    const auto wait = [this](int minutes) { // of the clock, without a jump
        for (int i = 0; i < minutes; ++i) System().clock->TimePlus(), Frames(1);
        Frames(30 * 5);
    };
    const CharacterStatus& girl = GrowInThePark("Sat 15:00");
    Play(kBoy);
    Put(kPark - Vec3{0, 0, 80}, 0);
    wait(30);
    EXPECT_TRUE(girl.isBig);
    EXPECT_TRUE(girl.object->Child("Mesh")->IsActive());
    Play(kGirl);
    // A morning passes in this jump, but the girl is being played, so she keeps her size. Left
    // again, she has to stay big through the 300 minutes, which end on the same Sunday, and shrink
    // by Monday.
    System().clock->JumpBy(*game.clock.Until("Sun 08:00"));
    Frames(30);
    EXPECT_TRUE(girl.isBig) << "she is played again";
    Play(kBoy);
    wait(300);
    EXPECT_TRUE(girl.isBig) << "until the next morning";
    System().clock->JumpBy(*game.clock.Until("Mon 06:00"));
    Frames(30 * 5);
    EXPECT_TRUE(IsOfOwnSize(girl));
}

TEST_F(LeftAloneTest, AGiantFitsIntoTheClassroomAlsoDuringTheLastLesson) {
    // Unlike on the free Saturday, no night has to pass: left during school hours, she is back to
    // her own size about seven seconds later.
    const CharacterStatus& girl = GrowInThePark("Mon 14:20");
    Play(kBoy);
    Frames(30 * 6);
    EXPECT_TRUE(IsOfOwnSize(girl));
}

TEST_F(LeftAloneTest, OnAFreeDaySheGoesOnWithHerFriendsUntilTheNight) {
    game.JumpTo("Sun 11:00");
    const CharacterAI& friendOfHers =
        *game.world.Find("MobGirl_20", Among::All)->Get<CharacterAI>();
    const Object& inArms = *game.world.Find("MobGirl_01", Among::All);
    Play(kGirl);
    Put(kPark, 0);
    TakeAlong({"MobGirl_20"});
    Lift(Friend("MobGirl_01"));
    Play(kBoy);
    // The second jump continues from the first. At 18:00 both the follower and the friend in her
    // arms must still be with her, at 22:30 neither.
    for (const auto& [hour, goesOn] : {std::pair{"Sun 18:00", true}, {"Sun 22:30", false}}) {
        System().clock->JumpBy(*game.clock.Until(hour));
        Frames(60);
        EXPECT_EQ(IsFollowing(friendOfHers), goesOn) << hour;
        EXPECT_EQ(One(kGirl).Get<Carry>()->m_CarryObject == &inArms, goesOn) << hour;
    }
}

TEST_F(LeftAloneTest, OfTwoWhoFollowEachOtherOneGoesHerOwnWay) {
    game.JumpTo("Sun 11:00");
    const CharacterAI &girl = *One(kGirl).Get<CharacterAI>(),
                      &child = *One(kDaughter).Get<CharacterAI>();
    // After both rounds each has the other to follow, the daughter the girl and the girl the
    // daughter.
    for (const auto& [leader, follower] : {std::pair{kGirl, &child}, {kDaughter, &girl}}) {
        Play(leader);
        Put(kPark, 0);
        TakeAlong({follower->object->name.c_str()});
    }
    Play(kGirl);
    EXPECT_TRUE(IsFollowing(child)) << "with whoever is played";
    Play(kBoy);
    // Exactly one of them may still be following. Which one is left open; if both did, they would
    // wait for each other, and if neither did, the company would have been lost.
    EXPECT_NE(IsFollowing(child), IsFollowing(girl));
}

} // namespace

// Where people sleep, beside whom, and until when.
#include "npc/homes/Bedrooms.h"
#include "TownLife.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/OwnSize.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/Posing.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "npc/following/Following.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"

#include <set>

namespace {

// Positions in ChangeCharacter, used by One and Play; the order has to match that list.
enum { kBoy, kGirl, kSon, kDaughter, kCat };

constexpr Vec3 kBeach{-20, -1.2f, -255};

class BedroomsTest : public TownLifeTest {
protected:
    BedroomsTest() : TownLifeTest(true) {}

    Object& One(int index) { return *System().ChangeCharacter[size_t(index)]; }
    // Hands control to another character. Whoever was played before is left to their own mind from
    // then on, which many tests here rely on.
    void Play(int index) {
        System().ChangeSelectCharacter(index, true);
        Frames(5);
    }
    // Bed names are a room, a dot and a number, such as "home_a_boku.0".
    SleepObject& Bed(const char* name) {
        return *game.world.Find("Beds")->Child(name)->GetBelow<SleepObject>();
    }
    void GoToBed(SleepObject& bed) {
        // The player is put at the bed first, as being laid in does not begin with a walk there.
        Put(bed.object->Position() + Vec3{0, 0.2f, 0}, 0);
        Player().Get<Sleep>()->BeLaidIn(bed);
    }
    // Makes somebody the player's companion whatever the hour. Being on the way home and the entry
    // among those to be woken are cleared before DefendStart, or the evening's plans would compete
    // with following.
    void TakeAlong(Object& who) {
        CharacterAI& mind = *who.Get<CharacterAI>();
        who.SetActive(true);
        mind.isSleepDiss = false;
        StudentManager::Instance()->RemoveWakeUpObj(mind);
        DefendStart(mind, Player(), true);
        who.Get<CharacterController>()->SetPosition(Player().ToWorld({0.8f, 0, 0}));
    }
    static bool Lies(const Object& who) { return who.Get<Sleep>()->m_Active; }
    // Counts both those already leaving and those whose next action is to leave, but nobody who
    // still follows someone.
    static bool IsOnWayHome(const Object& who) {
        const CharacterAI& mind = *who.Get<CharacterAI>();
        return !IsFollowing(mind) &&
               (mind.isSleepDiss || mind.nextActionMode == ActionMode::SleepDiss);
    }
    // Moves the town's own clock forward to the moment, where game.JumpTo sets the scene directly.
    // The text must name a valid moment, as the result of Until is used unchecked.
    void SkipTo(const char* moment) { System().clock->JumpBy(*game.clock.Until(moment)); }
};

TEST_F(BedroomsTest, NoGirlSpendsTheNightInABoysRoomNorHeInHers) {
    game.JumpTo("Mon 20:30");
    std::set<std::string> rooms;
    for (const auto& furniture : game.world.Find("Beds")->Children()) {
        const std::string& name = furniture->name;
        // Only the first bed of a room is tried: "hotel_up.0" and "hotel_up.1" both give
        // "hotel_up", and the second insert fails.
        if (!rooms.insert(name.substr(0, name.find('.'))).second) continue;
        for (const auto& [host, guest] : {std::pair{kGirl, kBoy}, {kBoy, kGirl}}) {
            SCOPED_TRACE(name + (host == kGirl ? ", hers" : ", his"));
            Play(host);
            GoToBed(Bed(name.c_str()));
            TakeAlong(One(guest));
            Frames(30 * 7);
            EXPECT_TRUE(Lies(Player()));
            const bool isHome = name.starts_with("home");
            // In a home the guest finds a bed in some other room; anywhere else there is none to
            // be had, and they leave for their own home.
            EXPECT_EQ(Lies(One(guest)), isHome) << "there, everybody finds a bed";
            EXPECT_EQ(IsOnWayHome(One(guest)), !isHome);
            EXPECT_FALSE(isHome && AreInOneRoom(Player().Position(), One(guest).Position()));
            // Company and sleep are both ended, so that the next pair starts without ties from
            // this one.
            DefendEnd(*One(guest).Get<CharacterAI>());
            Player().Get<Sleep>()->StopAbility(true);
        }
    }
    EXPECT_GT(rooms.size(), 10u);
}

TEST_F(BedroomsTest, WhatTheStudioHasToldThemKeepsNobodyBesideABed) {
    game.JumpTo("Mon 20:30");
    for (const auto& [host, guest] : {std::pair{kGirl, kBoy}, {kBoy, kGirl}})
        for (const bool poses : {true, false}) {
            SCOPED_TRACE(poses ? "poses" : "stands still");
            Play(host);
            const SleepObject& bed = Bed("home_a_boku.0");
            Put(bed.object->ToWorld({1.2f, 0, 0}), 0);
            TakeAlong(One(guest));
            for (short& liking : One(guest).Get<CharacterStatus>()->Likability) liking = 40;
            // The guest is given either a pose or the order to stand still before the player goes
            // to bed. Neither may hold them in the room once night rules apply.
            Press("PoseMode");
            if (poses)
                Posing::Of(One(guest)).Take("arm_cross_boy");
            else
                FriendsNearby::Instance()->SetAI_ONOFF(false);
            Click("close");
            GoToBed(Bed("home_a_boku.0"));
            Frames(30 * 12);
            EXPECT_FALSE(AreInOneRoom(Player().Position(), One(guest).Position()));
            EXPECT_FALSE(IsPosing(One(guest)));
            DefendEnd(*One(guest).Get<CharacterAI>());
            Player().Get<Sleep>()->StopAbility(true);
        }
}

TEST_F(BedroomsTest, WhoeverIsPlayedPosesAtNightThoughTheirHostSleeps) {
    game.JumpTo("Mon 22:30");
    Play(kBoy);
    TakeAlong(One(kGirl));
    GoToBed(Bed("home_a_boku.0"));
    Frames(30 * 5);
    // The girl came as a companion and is now played herself, yet still belongs to the sleeping
    // boy. The two assertions below make sure of that situation before posing is tried.
    Play(kGirl);
    Player().Get<Sleep>()->StopAbility(true);
    Frames(30);
    ASSERT_EQ(Player().Get<CharacterAI>()->DefendCharacter, &One(kBoy));
    ASSERT_TRUE(SleepsTonight(One(kBoy)));
    Press("PoseMode");
    Posing::Of(Player()).Take("banzai");
    Frames(30);
    EXPECT_TRUE(IsPosing(Player()));
}

TEST_F(BedroomsTest, ByDayEverybodyLiesBesideEverybodyUntilItIsNight) {
    Object& mats = game.world.Add("Mats");
    for (const float x : {0.f, 1.5f}) AddProp(mats, "Obj/Obj_Futon2", kBeach + Vec3{x, 0, 0}, 0);
    SleepObject& mat = *mats.GetBelow<SleepObject>();
    // The same is tried on mats laid out on the beach and on a proper bed, so the rule cannot hang
    // on the kind of bed or on a room.
    for (SleepObject* bed : {&mat, &Bed("hoken.0")}) {
        game.JumpTo("Sun 13:00");
        Play(kGirl);
        GoToBed(*bed);
        TakeAlong(One(kBoy));
        Frames(30 * 6);
        EXPECT_TRUE(Lies(One(kBoy)));
        while (game.clock.Seconds < At(21)) System().clock->NextTime(), Frames(30);
        // Nine in the evening has just passed, hour by hour, and the boy who lay there by day must
        // now be leaving.
        Frames(30 * 6);
        EXPECT_TRUE(IsOnWayHome(One(kBoy)));
    }
}

TEST_F(BedroomsTest, WhoeverIsLeftInBedSleepsThereUntilMorning) {
    // The cases cover evenings and a start after midnight, and time that runs on as well as time
    // skipped by the hour.
    const struct {
        int who;
        const char *bed, *from;
        bool skips; // hour by hour
    } kCases[] = {{kGirl, "home_b_girl.0", "Mon 22:00", false},
                  {kBoy, "hotel_up.1", "Tue 20:30", false},
                  {kBoy, "hotel_up.1", "Wed 20:30", true},
                  {kSon, "home_c_boys.0", "Thu 18:00", true},
                  {kCat, "home_c_girls.2", "Sat 01:00", true}};
    for (const auto& [who, bedName, from, skips] : kCases) {
        SCOPED_TRACE(from);
        SkipTo(from);
        Play(who);
        SleepObject& bed = Bed(bedName);
        GoToBed(bed);
        // Somebody other than the sleeper has to be played, or nobody would have been left in bed.
        Play(who == kGirl ? kDaughter : kGirl);
        // Lets time pass by one step and then runs frames, so that the sleeper can react to it.
        // Skipping takes more frames, as more changes at once. The flag is copied by name because
        // it comes from a structured binding, which not every compiler lets a lambda capture
        // directly.
        const auto pass = [&, skips = skips] {
            skips ? System().clock->NextTime() : System().clock->TimePlus();
            Frames(skips ? 30 : 3);
        };
        // Seconds starts again at midnight, so the night is two ranges: 22:00 passes as later than
        // 12:00, 01:00 as earlier than 5:58, and the loop ends at 5:58 in the morning.
        for (; game.clock.Seconds > At(12) || game.clock.Seconds < At(5, 58); pass()) {
            ASSERT_TRUE(Lies(One(who))) << game.clock.Text();
            ASSERT_LT(Distance(One(who).Position(), bed.object->Position()), 1);
        }
        while (game.clock.Seconds < At(7, 29)) pass();
        Frames(30 * 15);
        EXPECT_FALSE(Lies(One(who)));
        const CharacterStatus& status = *One(who).Get<CharacterStatus>();
        EXPECT_LT(Distance(One(who).Position(), status.HomePoint->Position()), 250) << "as usual";
        // From about half past seven forward to ten, when whoever has a ClassRoom above 0 must be
        // sitting and whoever has none must not.
        System().clock->JumpBy(At(10) - game.clock.Seconds);
        Frames(30 * 10);
        EXPECT_EQ(One(who).Get<Sit>()->isSat, status.ClassRoom > 0) << "in class";
    }
}

TEST_F(BedroomsTest, WhoeverIsWokenByThePlayerLiesInBedAtAnyHourOfTheNight) {
    const std::pair<int, const char*> kRooms[] = {
        {kBoy, "home_a_boku"}, {kGirl, "home_b_girl"}, {kSon, "home_c_boys"}};
    for (const auto& [evening, hour] : {std::pair{"Mon 20:00", "Mon 23:30"},
                                        {"Tue 20:00", "Wed 04:30"},
                                        {"Wed 20:00", "Thu 05:55"}}) {
        // The cat is played while the evening passes, so that the three to be woken have gone to
        // bed by themselves.
        Play(kCat);
        SkipTo(evening);
        SkipTo(hour);
        for (const auto& [who, room] : kRooms) {
            SCOPED_TRACE(std::string(hour) + ", " + room);
            Play(who);
            // Play has run only five frames, too few for lying down in the ordinary way, so they
            // must have been in bed already.
            ASSERT_TRUE(Lies(Player()));
            EXPECT_FALSE(Player().Get<Animator>()->IsInTransition()) << "nobody sees them lie down";
            const SleepObject& bed = *Player().Get<Sleep>()->m_SleepObject;
            EXPECT_TRUE(bed.object->Parent()->name.starts_with(room));
        }
    }
}

TEST_F(BedroomsTest, TheViewIsAtOnceWithWhoeverIsWokenByThePlayer) {
    Play(kCat);
    SkipTo("Mon 23:30");
    Play(kBoy);
    ASSERT_TRUE(Lies(Player()));
    const Object& eye = *System().cameras->m_CameraController->object;
    // Taken right after the switch. If the camera were still gliding over from the cat, it would
    // be more than 0.1 away after 30 frames.
    const Vec3 from = eye.Position();
    Frames(30);
    EXPECT_LT(Distance(eye.Position(), from), 0.1f);
}

TEST_F(BedroomsTest, WhoeverIsLeftKnockedOutGoesHomeOnceTheyAreUp) {
    for (const char* hour : {"Mon 21:30", "Wed 00:30"}) {
        SCOPED_TRACE(hour);
        Play(kCat);
        SkipTo(hour);
        Play(kGirl);
        // The girl would be in bed at this hour, so she is got up before she is put in the street.
        Player().Get<Sleep>()->StopAbility(true);
        Put({82, 0, 34}, 0);
        Player().Get<Health>()->InstantDeath();
        Frames(60);
        // Control passes on while she is still down; getting up and going home is then left to her
        // own mind.
        Play(kCat);
        Frames(30 * 12);
        EXPECT_TRUE(IsOnWayHome(One(kGirl)));
    }
}

TEST_F(BedroomsTest, WhoeverIsLeftOnABenchDoesNotSitThereAllNight) {
    const auto& bench = *game.world.Find("bench.-8,33.0")->GetBelow<SitObject>();
    for (const char* hour : {"Mon 22:30", "Tue 23:30", "Thu 01:00"}) {
        SCOPED_TRACE(hour);
        Play(kCat);
        SkipTo(hour);
        Play(kGirl);
        Player().Get<Sleep>()->StopAbility(true);
        SitDownOn(bench);
        Play(kCat);
        // Only the evening case passes through here, from 22:30 until 23:00 is reached. 23:30 is
        // too late already, and 01:00 is not after 12:00, so both go straight on.
        while (game.clock.Seconds > At(12) && game.clock.Seconds < At(23))
            System().clock->NextTime();
        Frames(30 * 5);
        EXPECT_FALSE(One(kGirl).Get<Sit>()->m_Active);
        EXPECT_TRUE(IsOnWayHome(One(kGirl)));
    }
}

TEST_F(BedroomsTest, NoGiantGoesInThroughTheFrontDoorNorLiesInBed) {
    // An empty second moment means that her way home is watched frame by frame; otherwise the
    // clock skips ahead and only the outcome counts.
    for (const auto& [from, until] : {std::pair{"Mon 21:20", ""}, {"Tue 20:00", "Tue 23:00"}}) {
        SCOPED_TRACE(from);
        Object& girl = One(kGirl);
        SkipTo(from);
        Play(kGirl);
        GetUp(girl);
        const Object& home = *girl.Get<CharacterStatus>()->HomePoint;
        Put(home.ToWorld({0, 0, 12}), 0);
        girl.Get<CharacterStatus>()->ChangeSizeBig(false);
        Frames(30 * 4);
        ASSERT_TRUE(HasGrown(girl));
        Play(kCat);
        Put(home.ToWorld({4, 0, 9}), home.Angles().y + 180);
        if (*until) SkipTo(until);
        // Watches for at most 5400 frames and stops as soon as she is switched off. She may enter
        // the hall, but not while she is still grown.
        for (int i = 0; !*until && i < 30 * 60 * 3 && girl.IsActive(); ++i) {
            Frames(1);
            // The point tested is a metre above her feet, well inside the hall and not on the edge
            // of its floor.
            ASSERT_FALSE(HasGrown(girl) && IsIn("home_b_hall", girl.Position() + Vec3{0, 1, 0}));
        }
        Play(kGirl);
        EXPECT_TRUE(Lies(girl));
        EXPECT_FALSE(HasGrown(girl));
    }
}

// He has a single one.
TEST_F(BedroomsTest, WhoseBedIsTakenSleepsInTheLivingRoom) {
    Play(kGirl);
    SkipTo("Mon 23:30");
    // The girl takes the boy's only bed before he is played, so he has to have found another place
    // when control comes to him.
    GoToBed(Bed("home_a_boku.0"));
    Play(kBoy);
    ASSERT_TRUE(Lies(Player()));
    EXPECT_TRUE(IsIn("home_a_living", Player().Position()));
    Frames(30 * 10);
    // His being played must not turn her out of the bed either.
    EXPECT_TRUE(Lies(One(kGirl)));
}

TEST_F(BedroomsTest, GuestsSleepOnWhenSomebodyElseIsPlayed) {
    Object& guest = *game.world.Find("MobGirl_20", Among::All);
    Play(kGirl);
    SkipTo("Mon 22:30");
    GoToBed(Bed("home_b_girl.0"));
    TakeAlong(guest);
    Frames(30 * 5);
    ASSERT_TRUE(Lies(guest));
    Play(kDaughter);
    // Two hours in small steps, from about 22:30 past midnight, while a third character is played.
    for (int minute = 0; minute < 120; ++minute) System().clock->TimePlus(), Frames(6);
    EXPECT_TRUE(Lies(guest) && Lies(One(kGirl)));
    // Reaches ten on Tuesday from either side of midnight. At 23:00 on Monday that is 34 - 23 = 11
    // hours; at 0:30 on Tuesday, with Day no longer 0, it is 34 - 0.5 - 24 = 9.5.
    System().clock->JumpBy(At(24 + 10) - game.clock.Seconds - (game.clock.Day ? At(24) : 0));
    Frames(30 * 12);
    // Following ends with the night, or the guest would trail after the girl instead of going to
    // class.
    EXPECT_FALSE(IsFollowing(*guest.Get<CharacterAI>()));
    EXPECT_TRUE(guest.Get<Sit>()->isSat && One(kGirl).Get<Sit>()->isSat) << "in class";
}

TEST_F(BedroomsTest, WhoeverWasLeftInBedGoesWhenAPlayerOfTheOtherSexLiesDownBesideAtNight) {
    for (const auto& [evening, goesOn] : {std::pair("Mon 22:30", false), {"Tue 22:30", true}}) {
        SCOPED_TRACE(evening);
        SettingManager::Instance()->ChangeCharaAION = goesOn;
        Play(kGirl);
        SkipTo(evening);
        GoToBed(Bed("hotel_up.0"));
        Play(kBoy);
        // Another bed in the same room as hers, which is what drives her out.
        GoToBed(Bed("hotel_up.1"));
        Frames(30 * 8);
        EXPECT_TRUE(Lies(Player()));
        EXPECT_FALSE(Lies(One(kGirl)));
        // She gets up in both cases, but sets off for home only when ChangeCharaAION is on.
        EXPECT_EQ(IsOnWayHome(One(kGirl)), goesOn);
    }
}

} // namespace

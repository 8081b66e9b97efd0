/*
 * Checks what people wear: that changing clothes keeps the person and their things, who may change
 * where, and what they go back to afterwards. The first fixture builds one pupil without a town.
 * The second plays the changing rooms by their buttons, where lockers open a list while pool and
 * bath change the player at once. The third adds classmates and the passing of time, and compares
 * Worn before and after pools, lessons, nights and loading. Worn is empty for whoever wears their
 * uniform, and CanResetCloth tells whether there is something to go back to.
 */
#include "TownLife.h"
#include "actions/Carry.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/Tailor.h"
#include "core/clock/TownClock.h"
#include "core/controls/ActionPrompts.h"
#include "editor/looks/LookEditor.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/following/Following.h"
#include "persistence/saves/SavedGame.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

namespace {

// Members are built in the order in which they are declared: the content needs the game, the pupil
// needs both, and the last two refer into the pupil. The wardrobe is added last, in the
// constructor's body.
struct Clothes : testing::Test {
    Clothes() { AddWardrobe(game.world.Add("System"), content.figures); }

    Game game;
    Content content{game};
    Object& pupil = AddCharacter(game.world.Add("School"), content.cast.At(1).objectName, {});
    CharacterAI& mind = *pupil.Get<CharacterAI>();
    Animator& body = *pupil.Get<Animator>();
};

TEST_F(Clothes, ThePersonInThemStaysTheSame) {
    // The bag is marked by a Kaban component and the umbrella by nothing, so the test covers both
    // known things and whatever else hangs on a bone.
    const Ref<Object> bag = body.Bone(HumanBone::RightShoulder)->AddChild("bag", {0.1f, 0, 0});
    const Ref<Object> umbrella = body.Bone(HumanBone::RightHand)->AddChild("umbrella");
    bag->Add<Kaban>();
    // Points at the pupil itself, to show that the object is still the same one after the change.
    mind.Agent_Target = pupil;
    const std::string name = pupil.name;
    const auto uniform = body.Body->Mesh();

    ASSERT_TRUE(mind.ChangeCloth(Cloth::Gym, false));
    game.Advance(0.02f);
    // The mesh has to differ, or the checks below would pass without any change of clothes.
    EXPECT_NE(body.Body->Mesh(), uniform);
    EXPECT_EQ(pupil.name, name);
    EXPECT_EQ(mind.Agent_Target, &pupil);
    EXPECT_EQ(bag->Parent(), body.Bone(HumanBone::RightShoulder));
    ASSERT_TRUE(umbrella);
    EXPECT_EQ(umbrella->Parent(), body.Bone(HumanBone::RightHand));
    EXPECT_TRUE(pupil.Get<CharacterStatus>()->HasShape(ShapeKey::MouthSmile));
    EXPECT_TRUE(pupil.GetBelow<IsRendered>());

    EXPECT_FALSE(mind.ChangeCloth(Cloth::Gym, false)) << "wears them already";
    EXPECT_TRUE(mind.ResetCloth(false));
    // The first reset took the gym clothes off, so the second finds nothing to do and says so.
    EXPECT_FALSE(mind.ResetCloth(false));
}

TEST_F(Clothes, ThatDoNotExistLeaveTheBodyAsItWas) {
    const auto uniform = body.Body->Mesh();
    EXPECT_FALSE(mind.ChangeCloth(Cloth::empty1, false));
    EXPECT_EQ(body.Body->Mesh(), uniform);
    // A change that failed must not count as one, or a later reset would have something to undo.
    EXPECT_FALSE(mind.CanResetCloth());
}

TEST_F(Clothes, MakeNoHumanOfTheCatButler) {
    constexpr int kCatButler = 144;
    Object& cat =
        AddCharacter(game.world.Add("Guests"), content.cast.At(kCatButler).objectName, {});
    EXPECT_FALSE(Ref(cat.Get<CharacterAI>())->ChangeCloth(Cloth::Santa, false));
    // Refusing is not enough: the outfit on show must still be his own.
    EXPECT_EQ(cat.Get<Looks>()->Shown.outfit, cat.Get<Looks>()->Own.outfit);
}

TEST_F(Clothes, AreChangedOutOfSightToo) {
    mind.CharaView(false);
    ASSERT_TRUE(mind.ChangeCloth(Cloth::Gym, false));
    // The new clothes bring a body with them, which must be as hidden as the old one until
    // CharaView shows it.
    EXPECT_FALSE(body.Body->object->IsActive());
    mind.CharaView(true);
    EXPECT_TRUE(body.Body->object->IsActive());
}

TEST_F(Clothes, OfThePoolAreNobodysOwnInOldSaves) {
    SavedGame old(0);
    // Two people are saved, the second in swimwear. On reading, the first keeps the yukata and the
    // second comes back as -1.
    CharacterBaseManager::SaveClothes(old, {int(Cloth::Yukata), int(Cloth::Swim)});
    EXPECT_EQ(CharacterBaseManager::ClothesIn(old), (std::vector{int(Cloth::Yukata), -1}));
}

// The changing rooms of the town.
class ChangingRooms : public TownTest {
protected:
    static constexpr Vec3 kBoysLockers{129, 0.8f, 90};
    static constexpr Vec3 kLockers{138.6f, 0.8f, 90}, kPool{69, 2, 152}, kBath{-36, 0.3f, -8.5f};
};

TEST_F(ChangingRooms, WhoeverIsCarriedInStaysInThePlayersArmsAndBothKeepTheirThings) {
    constexpr int kSantaHat = 103;
    Object& girl = *System().m_Character;
    Object& mate = *game.world.Find("MobGirl_20", Among::All);
    mate.SetActive(true);
    mate.Get<CharacterStatus>()->Likability[size_t(System().m_CharacterStatus->ID)] = 40;
    // Has to be set before SetItemObj, for it decides that the hat goes on the head.
    PlacedProps::Instance()->itemParentType = ItemParentType::Head;
    const Ref<Object> hat = PlacedProps::Instance()->SetItemObj(girl, kSantaHat);
    GiveSchoolBag(*mate.Get<CharacterAI>());
    // Held as Ref and tested before each use, so a bag that was lost in the change fails the check
    // instead of being dereferenced.
    const Ref<Object> bags[] = {girl.Get<CharacterAI>()->KabanTrm,
                                mate.Get<CharacterAI>()->KabanTrm};
    Put(kLockers, 180);
    mate.Get<CharacterController>()->SetPosition(girl.ToWorld({0, 0, 1.2f}));
    Frames(20);
    Press("Talk");
    Click("talk.Carry");
    Frames(30);
    Press("Action");
    for (const char* clothes : {"Gym", "clothes.reset"}) {
        Click(clothes);
        Click("close");
        Frames(30);
        EXPECT_TRUE(girl.Get<Carry>()->m_Active);
        EXPECT_LT(Distance(mate.Position(), girl.Position()), 1.5f) << clothes;
        // The mate hangs in the player's arms, so being below the player would not tell the two
        // bags apart. The player's bag must also not be below the mate.
        EXPECT_TRUE(bags[0] && bags[0]->IsBelow(girl) && !bags[0]->IsBelow(mate)) << clothes;
        EXPECT_TRUE(bags[1] && bags[1]->IsBelow(mate)) << clothes;
        EXPECT_TRUE(hat && hat->IsBelow(*girl.Get<CharacterStatus>()->Headtrm)) << clothes;
        EXPECT_TRUE(girl.Get<Looks>()->Shown.isHatOff) << "its own hat would show below";
        Press("Action");
    }
    // Hides the player's own bag only. The mate's is carried along by the same body and must stay
    // visible. Among::All finds the renderer even when it does not show.
    LookEditor::Show(girl, LookEditor::Thing::Bag, false);
    for (const Ref<Object>& bag : bags)
        EXPECT_EQ(bag->GetBelow<MeshRenderer>(Among::All)->IsEnabled(), bag == bags[1]);
}

TEST_F(ChangingRooms, TheSchoolBagWaitsWithTheUniformUnlessOneTakesItAlong) {
    const Object& girl = *System().m_Character;
    const Object& bag = *girl.Get<CharacterAI>()->KabanTrm;
    Put(kLockers, 180);
    // Lays the bag down in the room, so that the first change into gym clothes happens without it.
    Press("Put");
    Frames(30);
    EXPECT_FALSE(bag.IsBelow(girl));
    Put(kLockers + Vec3{0, 0, 1}, 180);
    Press("Action");
    Click("Gym");
    Click("close");
    // Steps up to the bag, where the same button picks it up instead of opening the list.
    Put(kLockers - Vec3{0, 0, 0.5f}, 180);
    Press("Action");
    EXPECT_TRUE(bag.IsBelow(girl) && bag.IsActive());
    // Taken along once, the bag is back to the usual rule: out of sight with gym clothes, and
    // there again with the uniform.
    for (const char* clothes : {"clothes.reset", "Gym", "clothes.reset"}) {
        Frames(30);
        Press("Action");
        Click(clothes);
        // The string_view makes this a comparison of the text and not of two pointers.
        EXPECT_EQ(bag.IsActive(), clothes != std::string_view("Gym"));
        Click("close");
    }
}

TEST_F(ChangingRooms, AreForThoseWhomTheSignNames) {
    for (const int who : {0, 1}) {
        System().ChangeSelectCharacter(who, true);
        for (const Vec3 room : {kBoysLockers, kLockers, kPool, kBath}) {
            Put(room, 180);
            Press("Action");
            // The first character is kept out of one locker room and the second out of the other.
            // Pool and bath are open to both.
            const bool isOthers = room == (who == 0 ? kLockers : kBoysLockers);
            const bool isList = room == kLockers || room == kBoysLockers;
            EXPECT_EQ(CanClick("Gym"), isList && !isOthers) << who << " at " << room.x;
            EXPECT_EQ(Distance(System().cPos, room) > 8, isOthers) << "is shown out";
            if (CanClick("close")) Click("close");
            const auto& mind = *System().m_Character->Get<CharacterAI>();
            // At the pool and in the bath the button has changed them already, so there is
            // something to reset. In the locker rooms it has only opened the list or shown them
            // out.
            EXPECT_EQ(mind.CanResetCloth(), !isList) << who << " at " << room.x;
            Frames(30);
            if (!isList) Press("Action"); // into their own again
        }
    }
}

TEST_F(ChangingRooms, NobodyWhoIsLeftInSwimwearSitsInClassInIt) {
    constexpr struct {
        double leaves, lesson;
    } kDays[] = {{At(12, 35), At(13, 15)}, {At(16), At(24 + 8, 45)}};
    // JumpBy takes a span, so the present time is subtracted from the hour wanted. The second
    // lesson is at 24 + 8 hours, which is 08:45 on the next day.
    for (const auto& [leaves, lesson] : kDays) {
        SCOPED_TRACE(lesson);
        System().clock->JumpBy(leaves - game.clock.Seconds);
        System().ChangeSelectCharacter(1, true);
        Put(kPool, 180);
        Press("Action");
        const auto& girl = *System().m_Character->Get<CharacterAI>();
        ASSERT_TRUE(girl.isClothChanged);
        // Playing somebody else is what leaves her behind in swimwear; nobody changes her back by
        // hand.
        System().ChangeSelectCharacter(0, true);
        Frames(30);
        System().clock->JumpBy(lesson - game.clock.Seconds);
        Frames(120);
        EXPECT_FALSE(girl.isClothChanged);
    }
}

TEST_F(ChangingRooms, ASecondPressAtOnceChangesNothing) {
    const auto& mind = *System().m_Character->Get<CharacterAI>();
    Put(kPool, 180);
    Press("Action");
    ASSERT_TRUE(mind.CanResetCloth());
    // For a moment after the change nothing is offered, so a second press cannot undo the first.
    // After 30 frames the button works again.
    EXPECT_EQ(System().prompts->Label(), "");
    Press("Action");
    EXPECT_TRUE(mind.CanResetCloth());
    Frames(30);
    Press("Action");
    EXPECT_FALSE(mind.CanResetCloth());
}

TEST_F(ChangingRooms, HaveNothingButChildrensClothesForAChild) {
    Press("Setting");
    Click("character3");
    for (const Vec3 room : {kLockers, kPool, kBath}) {
        Put(room, 180);
        Press("Action");
        // Even pool and bath show the child a list here, whereas the others are changed there at
        // once.
        EXPECT_FALSE(CanClick("Yukata"));
        Click("ChildFormal");
        EXPECT_TRUE(Wears(*System().m_Character, "Dress"));
        Click("close");
    }
}

// Pools, baths, lessons and costumes come to an end, and people return to what they wore.
class WhatOneReturnsTo : public TownLifeTest {
protected:
    static constexpr Vec3 kPool{69, 2, 152}, kBath{-36, 0.3f, -8.5f}, kStreet{82, 0, -57},
        kFarOff{-33, 0.12f, 18.6f};
    // Indices into ChangeCharacter, used by One and Play.
    enum { kBoy, kGirl };

    WhatOneReturnsTo() : TownLifeTest(true) {}

    static CharacterAI& One(int index) {
        return *System().ChangeCharacter[size_t(index)]->Get<CharacterAI>();
    }
    static CharacterAI& Classmate(size_t seat) { // of the girl
        return *StudentManager::Instance()->Classes[0].pupils[seat].object->Get<CharacterAI>();
    }
    void Play(int index) {
        System().ChangeSelectCharacter(index, true);
        Frames(30);
    }
    void ChangeAt(Vec3 room) {
        Put(room, 180);
        Press("Action");
        Frames(30);
    }
    // Makes somebody follow the player and brings them up close. They stay until DefendEnd, which
    // the tests call themselves when they want to part.
    void ComeAlong(CharacterAI& who) {
        who.object->SetActive(true);
        DefendStart(who, Player(), true);
        ComeBehind(who);
        Frames(30);
    }
};

TEST_F(WhatOneReturnsTo, IsWhatWasPickedHoweverOneLeavesPoolAndBath) {
    const auto again = [&] { Press("Action"); };
    const auto playAnother = [&] { Play(kBoy), Put(kStreet, 0), Frames(30 * 15); };
    // The beach keeps the swimwear on, and only the second stop, at the shops, brings back the
    // costume.
    const auto travelsFromTheBeach = [&] {
        const auto goTo = [&](const char* place) {
            Press("Setting"), Click("menu.travel"), Click(place);
        };
        goTo("place.beach");
        EXPECT_EQ(One(kGirl).Worn(), Cloth::Swim);
        goTo("place.shops");
    };
    const auto sleepsThere = [&] { game.JumpTo("Tue 07:30"), Frames(30 * 4); };
    // Each row gives the room, what it dresses her in and one way to leave it. The row that plays
    // somebody else has to be the last, since ChangeAt changes whoever is being played and the
    // rows before it need the girl.
    const struct {
        const char* what;
        Vec3 room;
        Cloth clothes;
        std::function<void()> leaves;
    } cases[] = {{"the pool's room again", kPool, Cloth::Swim, again},
                 {"the bath's room again", kBath, Cloth::Yukata, again},
                 {"a journey, first to the beach", kPool, Cloth::Swim, travelsFromTheBeach},
                 {"a night", kPool, Cloth::Swim, sleepsThere},
                 {"save and load", kPool, Cloth::Swim, [&] { SaveAndLoad(); }},
                 {"somebody else is played", kPool, Cloth::Swim, playAnother}};
    game.JumpTo("Mon 16:30");
    for (const auto& [what, room, clothes, leaves] : cases) {
        SCOPED_TRACE(what);
        // The costume is put on anew in each round, so a round does not depend on how the one
        // before it ended.
        One(kGirl).ChangeCloth(Cloth::NinjaKunoichi, false);
        ChangeAt(room);
        EXPECT_EQ(One(kGirl).Worn(), clothes);
        leaves();
        EXPECT_EQ(One(kGirl).Worn(), Cloth::NinjaKunoichi);
    }
}

TEST_F(WhatOneReturnsTo, WaitsUntilOneIsOutOfTheWater) {
    constexpr Vec3 kDeep{88, 2, 158};
    game.JumpTo("Mon 16:30");
    Play(kGirl);
    ChangeAt(kPool);
    // In the deep water the night may pass, but the uniform has to wait. Going home takes her out
    // of the water, and only then is Worn empty.
    Put(kDeep, 0);
    Frames(30 * 2);
    game.JumpTo("Tue 07:30");
    Frames(30 * 4);
    EXPECT_EQ(One(kGirl).Worn(), Cloth::Swim) << "swims in the uniform";
    Press("Setting");
    Click("menu.home");
    EXPECT_EQ(One(kGirl).Worn(), std::nullopt);
}

TEST_F(WhatOneReturnsTo, AfterTheBathIsATuxedoForTheBoyAndTheirOwnForClassmates) {
    game.JumpTo("Mon 16:30");
    CharacterAI &boy = One(kBoy), &mate = Classmate(1);
    boy.ChangeCloth(Cloth::Tuxedo, false);
    Put(kBath, 0);
    for (CharacterAI* each : {&boy, &mate}) ComeAlong(*each);
    // Both walk into the bath by themselves, as followers do, without a press of the button. The
    // boy had a costume to return to and the classmate had none, so they end differently.
    for (CharacterAI* each : {&boy, &mate}) each->MoveWithNavMesh(kBath);
    Frames(60);
    EXPECT_EQ(boy.Worn(), Cloth::Yukata);
    EXPECT_EQ(mate.Worn(), Cloth::Yukata);
    Put(kStreet, 0);
    Frames(30 * 8);
    EXPECT_EQ(boy.Worn(), Cloth::Tuxedo);
    EXPECT_EQ(mate.Worn(), std::nullopt);
}

TEST_F(WhatOneReturnsTo, LeavesFriendsInCostumeAloneWhoPassTheBathHouse) {
    // In front of the house, 5.9 short of the bath along z: near enough to pass by, but not
    // inside.
    constexpr Vec3 kPavement{-36, 0, -2.6f};
    game.JumpTo("Mon 16:30");
    Put(kPavement + Vec3{5, 0, 0}, 90);
    CharacterAI& mate = Classmate(1);
    ComeAlong(mate);
    mate.ChangeCloth(Cloth::Santa, false);
    mate.MoveWithNavMesh(kPavement);
    Frames(30);
    EXPECT_EQ(mate.Worn(), Cloth::Santa);
}

TEST_F(WhatOneReturnsTo, StaysOnWhoeverIsNotPlayedThroughNightsAndLoading) {
    // The first jump leads into a lesson, the second across a night into another, and neither may
    // touch what he wears.
    for (const auto& [cloth, lesson] :
         {std::pair{Cloth::Ballet, "Mon 10:00"}, {Cloth::Yukata, "Tue 10:00"}}) {
        One(kBoy).ChangeCloth(cloth, false);
        game.JumpTo(lesson);
        Frames(30 * 4);
        EXPECT_EQ(One(kBoy).Worn(), cloth);
    }
    SaveAndLoad();
    Frames(30 * 4);
    EXPECT_EQ(One(kBoy).Worn(), Cloth::Yukata);
}

TEST_F(WhatOneReturnsTo, OutlastsAGoodbyeButNoLessonNorSkippedHoursNorANight) {
    // Each row starts in costume beside the player. With no second time only the goodbye happens,
    // which in the afternoon leaves the costume on, but at 09:45 is followed by a lesson.
    constexpr struct {
        const char *from, *until; // none: nothing more happens
        std::optional<Cloth> worn;
    } kCases[] = {{"Mon 16:30", nullptr, Cloth::Santa},
                  {"Mon 16:30", "Mon 17:40", {}},
                  {"Mon 16:30", "Mon 23:30", {}},
                  {"Mon 09:45", nullptr, {}}};
    for (const auto& [from, until, worn] : kCases) {
        SCOPED_TRACE(std::string(from) + " " + (until ? until : ""));
        game.JumpTo(from);
        Put(kStreet, 0);
        CharacterAI& mate = Classmate(1);
        ComeAlong(mate);
        mate.ChangeCloth(Cloth::Santa, false);
        Frames(30 * 4);
        // As long as they follow the player the costume stays in each case, so whatever ends it
        // comes after DefendEnd.
        EXPECT_EQ(mate.Worn(), Cloth::Santa);
        DefendEnd(mate);
        Put(kFarOff, 0);
        if (until) game.JumpTo(until);
        Frames(30 * 12);
        EXPECT_EQ(mate.Worn(), worn);
    }
}

// The player follows them to the lockers, and looks away there.
TEST_F(WhatOneReturnsTo, IsNoBlazerInSportsHoweverOneWasDisturbedBefore) {
    game.JumpTo("Mon 10:20");
    Frames(30 * 4);
    CharacterAI& mate = Classmate(1);
    // Keeps the player two steps behind her and returns whether she is being seen. The change has
    // to be watched, because the test is about what happens once the player looks away.
    const auto follow = [&] {
        Put(mate.object->ToWorld({0, 0, -2}), mate.object->Angles().y);
        return mate.m_IsRendered->_isRendered;
    };
    ASSERT_TRUE(follow());
    // Stops her on the way and lets her go on, before she has changed.
    Interrupt(mate, MoveMode::Stop);
    GoOn(mate);
    // Bounded at 200 rounds, so a pupil who never changes fails the assertion below instead of
    // keeping the test running.
    for (int i = 0; i < 200 && mate.Worn() != Cloth::Gym; ++i) follow();
    ASSERT_EQ(mate.Worn(), Cloth::Gym);
    Put(kStreet, 0);
    for (int i = 0; i < 10; ++i) {
        Frames(30);
        EXPECT_EQ(mate.Worn(), Cloth::Gym) << i;
    }
}

TEST_F(WhatOneReturnsTo, OnSundaysIsNoUniform) {
    game.JumpTo("Sun 12:00");
    Frames(30 * 4);
    CharacterAI& mate = Classmate(1);
    const auto usual = mate.Worn();
    // On a Sunday something other than the uniform is worn, yet it counts as her own: there is
    // nothing to reset. After the costume, reset leads back to it.
    EXPECT_TRUE(usual && !mate.CanResetCloth());
    mate.ChangeCloth(Cloth::Santa, false);
    EXPECT_TRUE(mate.ResetCloth(false));
    EXPECT_EQ(mate.Worn(), usual);
}

TEST_F(WhatOneReturnsTo, OnSundaysIsNoUniformEitherAfterANightWithThePlayer) {
    game.JumpTo("Sat 18:30");
    Put(kStreet, 0);
    CharacterAI& mate = Classmate(1);
    ComeAlong(mate);
    game.JumpTo("Sun 10:40");
    Frames(30);
    DefendEnd(mate);
    Put(kFarOff, 0);
    Frames(30 * 12);
    // Dressed for Sunday she has nothing to go back to. Had the uniform returned as her usual
    // clothes, or Saturday's stayed as a change, this would not hold for both.
    EXPECT_FALSE(mate.CanResetCloth());
}

TEST_F(WhatOneReturnsTo, OnMondaysIsTheUniformUnlessThePlayerHasPickedSomethingElse) {
    game.JumpTo("Sun 18:30");
    Put(kStreet, 0);
    CharacterAI &mate = Classmate(1), &other = Classmate(2);
    ComeAlong(mate);
    ComeAlong(other);
    const auto ofSunday = mate.Worn(), picked = other.Worn();
    ASSERT_TRUE(ofSunday && picked);
    game.JumpTo("Mon 07:35");
    Frames(30);
    ASSERT_EQ(mate.Worn(), ofSunday) << "slept at the player's";
    // Puts on a costume and then the same clothes as before. They look unchanged but are now the
    // player's choice, and that keeps them on into Monday while the first classmate returns to the
    // uniform.
    other.ChangeCloth(Cloth::Santa, false);
    other.ChangeCloth(*picked, false);
    DefendEnd(mate);
    DefendEnd(other);
    Put(kFarOff, 0);
    Frames(30 * 12);
    EXPECT_TRUE(mate.WearsUniform());
    EXPECT_EQ(other.Worn(), picked);
}

TEST_F(WhatOneReturnsTo, IsWhatTheNewDayWantsForWhoeverHasSleptAtThePlayers) {
    auto& bed = *game.world.Find("home_b_girl.0")->GetBelow<SleepObject>();
    for (const auto& [evening, isUniform] : {std::pair{"Sat 21:30", false}, {"Sun 21:30", true}}) {
        SCOPED_TRACE(evening);
        game.JumpTo(evening);
        Put(bed.object->ToWorld({1.2f, 0, 0}), 0);
        CharacterAI& mate = Classmate(1);
        ComeAlong(mate);
        // In the evening the opposite must hold, which proves that the night brought the change:
        // Saturday's uniform gives way on Sunday, and Sunday's clothes on Monday.
        ASSERT_NE(mate.WearsUniform(), isUniform);
        Player().Get<Sleep>()->BeLaidIn(bed);
        // The classmate goes to bed after the player, so the test waits for that, in up to 30
        // steps of 30 frames.
        for (int i = 0; i < 30 && !mate.m_Sleep->SatOnFlag; ++i) Frames(30);
        // Ten hours on from 21:30 it is 07:30 of the next day, and both are still in bed. She is
        // dressed for it once the player has risen.
        System().clock->JumpBy(At(10));
        Frames(5);
        ASSERT_TRUE(mate.DefendHuman && mate.m_Sleep->SatOnFlag);
        Player().Get<Sleep>()->StopAbility();
        Frames(30);
        EXPECT_EQ(mate.WearsUniform(), isUniform);
    }
}

TEST_F(WhatOneReturnsTo, IsWhatTheNewDayWantsForWhoeverStaysUpWithThePlayerToo) {
    game.JumpTo("Sun 21:30");
    Put(game.world.Find("home_b_girl.0")->GetBelow<SleepObject>()->object->ToWorld({1.2f, 0, 0}),
        0);
    CharacterAI& mate = Classmate(1);
    ComeAlong(mate);
    // The same ten hours without any sleep. No frame passes before the check, so the change has to
    // happen within the jump itself, while she still follows the player.
    System().clock->JumpBy(At(10));
    EXPECT_TRUE(mate.DefendHuman && mate.WearsUniform());
}

} // namespace

// What the player can do at tables and desks of the town.
#include "actions/Carry.h"
#include "actions/DanceTrigger.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/ChatEvent.h"
#include "core/messages/Bubbles.h"
#include "engine/animation/Animator.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/school/StudentManager.h"
#include "scenes/Town.h"

#include <map>

namespace {

class PastimesTest : public TownTest {
protected:
    // Seats whoever is played, whatever they sat on before: the old sitting is stopped first, and
    // the seat must be set before the new one starts. The ASSERT ends only this helper, not the
    // test that calls it.
    void TakeSeat(SitObject& seat) {
        Put(seat.object->Position(), 0);
        auto& sit = *System().m_Character->Get<Sit>();
        sit.StopAbility();
        sit.SetSitObject(&seat);
        sit.StartAbility();
        Frames(60);
        ASSERT_TRUE(sit.isSat);
    }
};

TEST_F(PastimesTest, BreakfastLiesInFrontOfWhoSitsDownToIt) {
    // Held as Ref and not as plain pointers, because an eaten meal is destroyed and the last
    // expectation asks the Ref whether it is still there.
    std::vector<Ref<EatTrigger>> meals;
    for (EatTrigger* meal : game.world.FindAll<EatTrigger>()) meals.emplace_back(meal);
    ASSERT_FALSE(meals.empty());
    for (const Ref<EatTrigger>& meal : meals) {
        SitObject& seat = *meal->object->GetAbove<SitObject>();
        // Measured in the seat's own space, where z points ahead: the meal must lie more than 0.2
        // in front of the sitter, yet within 0.9 on the level.
        const Vec3 at = seat.object->ToLocal(meal->object->Position());
        EXPECT_GT(at.z, 0.2f) << meal->object->name;
        EXPECT_LT(Length(Level(at)), 0.9f) << meal->object->name;
    }
    const Object& chair = *meals[0]->object->GetAbove<SitObject>()->object;
    // Starts 0.9 behind the chair, so that the player first has to get to it. Only this makes the
    // next expectation, that nothing is eaten yet, mean something.
    Put(chair.ToWorld({0, -0.45f, -0.9f}), chair.Angles().y);
    Press("Action");
    EXPECT_FALSE(meals[0]->Ate) << "on the way to the chair";
    Frames(90);
    EXPECT_TRUE(meals[0]->Ate && System().m_Character->Get<Sit>()->isSat);
    Press("Action");
    EXPECT_FALSE(meals[0]) << "is eaten";
}

TEST_F(PastimesTest, WhatAPupilTakesOutIsGoneAfterwards) {
    TakeSeat(*game.world.Find("Seats")->Child("class_1_1.7")->GetBelow<SitObject>());
    const auto& mind = *System().m_Character->Get<CharacterAI>();
    Press("Action");
    EXPECT_EQ(mind.WillDestroyObj.size(), 2u) << "a pencil and a notebook";
    // Kept apart from the list, since an empty list alone would not show that the object itself
    // has gone.
    const Ref<Object> pencil = mind.WillDestroyObj.back();
    Press("Action");
    EXPECT_TRUE(mind.WillDestroyObj.empty());
    EXPECT_FALSE(pencil);
}

TEST_F(PastimesTest, WhoIsLeftAtThePianoStopsPlayingAndGoesToTheNextLesson) {
    game.JumpTo("Mon 08:26");
    const Object& piano = *game.world.Find("Seats")->Child("piano");
    TakeSeat(*piano.GetBelow<SitObject>());
    // Taken before the switch, because m_Character names somebody else afterwards while the test
    // goes on watching the one who was left.
    const Ref<Object> pianist = System().m_Character;
    const auto& action = *pianist->Get<GenericAction>();
    Press("Action");
    EXPECT_TRUE(action.m_Active);
    Press("Setting");
    Click("character0");
    Frames(5);
    EXPECT_NE(System().m_Character, pianist);
    EXPECT_FALSE(action.m_Active);
    Live(40, 0.1f);
    EXPECT_GT(Distance(pianist->Position(), piano.Position()), 5);
}

TEST_F(PastimesTest, BasketballPlayersHaveRoom) {
    game.JumpTo("Mon 13:15");
    Frames(600);
    std::vector<Vec3> players;
    for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
        if (mind->AItitle == "Basket play") players.push_back(mind->object->Position());
    EXPECT_GE(players.size(), 10u);
    // With k below i each pair is compared once and nobody with themselves; ten players make 45
    // pairs.
    for (size_t i = 0; i < players.size(); ++i)
        for (size_t k = 0; k < i; ++k)
            EXPECT_GT(Distance(players[i], players[k]), 0.5f) << "they pass each other";
}

TEST_F(PastimesTest, TheBalletClassGoesRoundOnTiptoe) {
    game.JumpTo("Mon 12:00");
    std::vector<Object*> dancers;
    for (CharacterAI* mind : game.world.FindAll<CharacterAI>())
        if (mind->AItitle == "Ballet dance") dancers.push_back(mind->object.Get());
    ASSERT_GT(dancers.size(), 5u);
    Put(dancers[0]->Position() + Vec3{0, 0, 4}, 180);
    auto* nobody = System().m_Character->Get<Carry>();
    // The interruption comes before the positions are taken, so the second dancer has 150 frames
    // to rejoin and is then held to the same demands as the rest.
    Interrupt(*dancers[1]->Get<CharacterAI>(), MoveMode::Stop, nobody); // and goes on at once
    Frames(150);
    std::vector<Vec3> from;
    for (const Object* each : dancers) from.push_back(each->Position());
    Frames(60);
    for (size_t i = 0; i < dancers.size(); ++i) {
        EXPECT_EQ(dancers[i]->Get<Animator>()->State(), "DanceRotate") << dancers[i]->name;
        EXPECT_GT(Distance(dancers[i]->Position(), from[i]), 0.3f) << dancers[i]->name;
    }
}

TEST_F(PastimesTest, TheJanitorHasANapInTheInfirmaryAfterLunch) {
    const Object& janitor = *game.world.Find("MobMan_Yomuin_109");
    // A reference, so that sleeps and the last expectation read the greeting as it is at that
    // moment and not a copy from before lunch.
    const std::string& greeting = janitor.Get<ChatEvent>()->str_Aisatu;
    // Both must hold: the body lies down and the greeting has changed with it.
    const auto sleeps = [&] { return janitor.Get<Sleep>()->SatOnFlag && greeting == "zzz..."; };
    game.JumpTo("Mon 12:55");
    Put({27, 0.8f, 93}, -135);
    EXPECT_FALSE(sleeps());
    game.JumpTo("Mon 13:15");
    Frames(30 * 6);
    EXPECT_TRUE(sleeps());
    EXPECT_LT(Distance(janitor.Position(), {21.2f, 1.3f, 89.4f}), 1.5f);
    // The player is moved next to the bed before the bubbles are searched.
    Put({22.5f, 0.8f, 91.5f}, -135);
    Frames(30);
    EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [](const ChatHP_UI& bubble) {
        return !bubble.IsFree() && bubble.ChatText == "Zzz...";
    }));
    game.JumpTo("Mon 13:59");
    Frames(30 * 20);
    EXPECT_FALSE(janitor.Get<Sleep>()->m_Active);
    EXPECT_NE(greeting, "zzz...");
}

TEST_F(PastimesTest, EverybodyHasAPlaceOfTheirOwnInTheClub) {
    std::map<std::string, int> taken;
    for (const CharacterStatus* pupil : game.world.FindAll<CharacterStatus>(Among::All)) {
        // A negative classroom marks somebody who is no pupil, and they are passed over.
        if (StudentManager::GetClassroomFromID(pupil->ID) < 0) continue;
        for (const NextMove& move : StudentManager::Instance()->GetAI_Club(*pupil)) {
            for (const Ref<Object>& point : move.PatrolPoint) EXPECT_TRUE(point) << move.title;
            const bool isOwn = move.title == "Kyudo line" || move.title == "BaseBall play";
            // The key joins the place with the hour it begins, so two pupils may share a place at
            // different times but not at the same one. Only the two activities named above are
            // counted this way; for all others it is enough that their points exist.
            if (isOwn) ++taken[move.PatrolPoint[0]->name + TextOf(move.BeginTimes.Getfloat())];
        }
    }
    EXPECT_GT(taken.size(), 30u);
    for (const auto& [place, members] : taken) EXPECT_EQ(members, 1) << place;
}

// A pupil who comes by in the evening dances, and walks on when the floor needs a rest.
TEST_F(PastimesTest, TheParksDanceFloorIsOpenInTheEvening) {
    const Vec3 floor = game.world.Find("Points")->Child("DanceTrigger")->Position();
    Object& pupil = *StudentManager::Instance()->Pupils()[2]; // is in town until the evening
    // One visit: the player stands 9 away facing the floor for 90 frames, then the pupil is set
    // upon it and has 30 frames to begin. True if the pupil dances by the end.
    const auto comes = [&] {
        Put(floor + Vec3{0, 0, 9}, 180);
        Frames(90);
        pupil.Get<CharacterController>()->SetPosition(floor);
        Frames(30);
        return pupil.Get<Dancer>() != nullptr;
    };
    game.JumpTo("Mon 12:00");
    EXPECT_FALSE(comes());
    // Takes the pupil off the floor before it opens, so that the trigger is found still waiting.
    pupil.Get<CharacterController>()->SetPosition(floor + Vec3{0, 0, 20});
    game.JumpTo("Mon 21:50");
    Frames(60);
    ASSERT_TRUE(DanceTrigger::Instance()) << "waits for somebody";
    game.JumpTo("Mon 23:00");
    EXPECT_FALSE(comes()) << "closed again";
    game.JumpTo("Tue 17:50");
    EXPECT_TRUE(comes());
    // Together with the 30 frames in comes this makes 900, after which the dance must be over.
    Frames(30 * 29);
    EXPECT_FALSE(pupil.Get<Dancer>());
    // The same visit as the one that worked before, but right after the dance: now the floor has
    // to refuse.
    EXPECT_FALSE(comes()) << "again, at once";
}

TEST_F(PastimesTest, AHenDancesToTheEndAsWell) {
    const Vec3 floor = game.world.Find("Points")->Child("DanceTrigger")->Position();
    Put(floor + Vec3{0, 0, 9}, 180);
    game.JumpTo("Tue 17:50");
    Frames(60);
    // A Ref, so that the last line can tell that the trigger itself has gone once the dance is
    // over.
    const Ref<DanceTrigger> open = DanceTrigger::Instance();
    ASSERT_TRUE(open);
    Object& hen = AddCharacter(game.world.Add("Hens"), "Scene/Chicken", floor);
    Frames(30);
    ASSERT_TRUE(hen.Get<Dancer>());
    // The hen must play the trigger's own motion, not some other state in its place.
    EXPECT_EQ(hen.Get<Animator>()->State(), open->motion) << "no stand-in";
    Frames(30 * 29);
    EXPECT_FALSE(hen.Get<Dancer>());
    EXPECT_FALSE(open);
}

} // namespace

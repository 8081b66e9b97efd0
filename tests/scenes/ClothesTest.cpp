#include "Town.h"
#include "actions/Carry.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/Tailor.h"
#include "core/clock/TownClock.h"
#include "core/controls/ActionPrompts.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

namespace {

struct Clothes : testing::Test {
    Clothes() { AddWardrobe(game.world.Add("System"), content.figures); }

    Game game;
    Content content{game};
    Object& pupil = AddCharacter(game.world.Add("School"), content.cast.At(1).objectName, {});
    CharacterAI& mind = *pupil.Get<CharacterAI>();
    Animator& body = *pupil.Get<Animator>();
};

TEST_F(Clothes, ThePersonInThemStaysTheSame) {
    const Ref<Object> bag = body.Bone(HumanBone::RightShoulder)->AddChild("bag", {0.1f, 0, 0});
    const Ref<Object> umbrella = body.Bone(HumanBone::RightHand)->AddChild("umbrella");
    bag->Add<Kaban>();
    mind.Agent_Target = pupil;
    const std::string name = pupil.name;
    const auto uniform = body.Body->Mesh();

    ASSERT_TRUE(mind.ChangeCloth(Cloth::Gym, false));
    game.Advance(0.02f);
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
    EXPECT_FALSE(mind.ResetCloth(false));
}

TEST_F(Clothes, ThatDoNotExistLeaveTheBodyAsItWas) {
    const auto uniform = body.Body->Mesh();
    EXPECT_FALSE(mind.ChangeCloth(Cloth::empty1, false));
    EXPECT_EQ(body.Body->Mesh(), uniform);
    EXPECT_FALSE(mind.CanResetCloth());
}

TEST_F(Clothes, MakeNoHumanOfTheCatButler) {
    constexpr int kCatButler = 144;
    Object& cat =
        AddCharacter(game.world.Add("Guests"), content.cast.At(kCatButler).objectName, {});
    EXPECT_FALSE(Ref(cat.Get<CharacterAI>())->ChangeCloth(Cloth::Santa, false));
    EXPECT_EQ(cat.Get<Looks>()->Shown.outfit, cat.Get<Looks>()->Own.outfit);
}

TEST_F(Clothes, AreChangedOutOfSightToo) {
    mind.CharaView(false);
    ASSERT_TRUE(mind.ChangeCloth(Cloth::Gym, false));
    EXPECT_FALSE(body.Body->object->IsActive());
    mind.CharaView(true);
    EXPECT_TRUE(body.Body->object->IsActive());
}

// The changing rooms of the town.
class ChangingRooms : public TownTest {
protected:
    static constexpr Vec3 kBoysLockers{129, 0.8f, 90};
    static constexpr Vec3 kLockers{138.6f, 0.8f, 90}, kPool{69, 2, 152}, kBath{-36, 0.3f, -8.5f};
};

TEST_F(ChangingRooms, WhoeverIsCarriedInStaysInThePlayersArms) {
    const Object& girl = *System().m_Character;
    Object& child = *System().ChangeCharacter[3];
    child.Get<CharacterStatus>()->Likability[size_t(System().m_CharacterStatus->ID)] = 40;
    Put(kLockers, 180);
    child.Get<CharacterController>()->SetPosition(girl.ToWorld({0, 0, 1.2f}));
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
        EXPECT_LT(Distance(child.Position(), girl.Position()), 1.5f) << clothes;
        Press("Action");
    }
}

TEST_F(ChangingRooms, TheSchoolBagWaitsWithTheUniformUnlessOneTakesItAlong) {
    const Object& girl = *System().m_Character;
    const Object& bag = *girl.Get<CharacterAI>()->KabanTrm;
    Put(kLockers, 180);
    Press("Put");
    Frames(30);
    EXPECT_FALSE(bag.IsBelow(girl));
    Put(kLockers + Vec3{0, 0, 1}, 180);
    Press("Action");
    Click("Gym");
    Click("close");
    Put(kLockers - Vec3{0, 0, 0.5f}, 180);
    Press("Action");
    EXPECT_TRUE(bag.IsBelow(girl) && bag.IsActive());
    for (const char* clothes : {"clothes.reset", "Gym", "clothes.reset"}) {
        Frames(30);
        Press("Action");
        Click(clothes);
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
            const bool isOthers = room == (who == 0 ? kLockers : kBoysLockers);
            const bool isList = room == kLockers || room == kBoysLockers;
            EXPECT_EQ(CanClick("Gym"), isList && !isOthers) << who << " at " << room.x;
            EXPECT_EQ(Distance(System().cPos, room) > 8, isOthers) << "is shown out";
            if (CanClick("close")) Click("close");
            const auto& mind = *System().m_Character->Get<CharacterAI>();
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
    for (const auto& [leaves, lesson] : kDays) {
        SCOPED_TRACE(lesson);
        System().clock->JumpBy(leaves - game.clock.Seconds);
        System().ChangeSelectCharacter(1, true);
        Put(kPool, 180);
        Press("Action");
        const auto& girl = *System().m_Character->Get<CharacterAI>();
        ASSERT_TRUE(girl.isClothChanged);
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
        EXPECT_FALSE(CanClick("Yukata"));
        Click("ChildFormal");
        EXPECT_TRUE(Wears(*System().m_Character, "Dress"));
        Click("close");
    }
}

} // namespace

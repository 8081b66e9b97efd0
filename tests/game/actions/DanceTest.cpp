// A dance floor, and who comes onto it.
#include "Girl.h"
#include "actions/DanceTrigger.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/messages/Messages.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/Centre.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/figures/Gait.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

class DanceTest : public CentreTest {
protected:
    DanceTest() {
        // The top of this box is at height 0. The dance floor's trigger fills heights from -0.5 to
        // 2.5 and z from 2 to 8, so a guest added at z -5 starts outside it.
        game.world.Add("Ground", {0, -1, 0}).Add<BoxCollider>().Size = {50, 2, 50};
        Object& ground = game.world.Add("Floor", {0, 1, 5});
        ground.Add<BoxCollider>([](BoxCollider& box) {
            box.Size = {6, 3, 6};
            box.SetTrigger(true);
        });
        floor = ground.Add<DanceTrigger>();
    }
    CharacterAI& AddGuest() {
        Object& guest = game.world.Copy(Girl(), {.position = Vec3{0, 0, -5}});
        guest.SetActive(false);
        guest.Add<Gait>();
        guest.Add<AnimatorMonitor>();
        guest.Add<CharacterStatus>();
        guest.Add<GenericAnime>();
        guest.Add<Sit>();
        guest.Add<RigidbodyCharacterController>();
        guest.SetActive(true);
        // The AI comes last, when the body is switched on and has the parts its tests reach
        // through it, such as m_Sit and m_GenericAnime.
        return guest.Add<CharacterAI>();
    }
    void Enter(Object& who) {
        // Sets the guest down in the middle of the floor without a walk; the frames after it let
        // the trigger notice.
        who.Get<CharacterController>()->SetPosition({0, 0, 5});
        Frames(5);
    }

    // The trigger disappears during the tests. A Ref then turns false, where a plain reference
    // would dangle.
    Ref<DanceTrigger> floor;
};

TEST_F(DanceTest, EverybodyDancesUntilTheFirstHasFinished) {
    CharacterAI &first = AddGuest(), &second = AddGuest();
    first.isActionMode = ActionMode::PC01;
    Enter(*first.object);
    EXPECT_TRUE(floor->Started);
    EXPECT_FALSE(system.messages->Notice().empty());
    EXPECT_TRUE(IsInterrupted(first));
    Frames(30 * 10);
    Enter(*second.object);
    EXPECT_EQ(second.m_GenericAnime->GetBaseState(), floor->motion);
    // By now the first has been on the floor for 850 frames and the second for 545. The first
    // one's end takes the trigger away, but the second keeps dancing to the end of a turn of its
    // own, which is over after 845.
    Frames(30 * 18);
    EXPECT_FALSE(floor) << "the first one is through";
    EXPECT_FALSE(IsInterrupted(first));
    EXPECT_FALSE(first.m_GenericAnime->m_Active);
    EXPECT_TRUE(IsInterrupted(second)) << "dances on";
    Frames(30 * 10);
    EXPECT_FALSE(IsInterrupted(second));
}

TEST_F(DanceTest, WhatIsThrownOntoTheEmptyFloorStartsOneSong) {
    const auto addBall = [&](Vec3 at) {
        Object& ball = game.world.Add("Ball", at);
        ball.Add<SphereCollider>().Radius = 0.2f;
        ball.Add<RigidBody>();
    };
    // With a radius of 0.2 this ball already rests on the ground. The next one starts at height 4,
    // above the trigger's upper edge at 2.5, and so falls into it from outside.
    addBall({0, 0.2f, 5});
    Frames(5);
    EXPECT_FALSE(floor->Started) << "it has only lain there";
    addBall({0, 4, 5});
    Frames(30);
    EXPECT_TRUE(floor->Started);
    EXPECT_FALSE(system.messages->Notice().empty());
    // The song lasts more than 630 frames after the throw and is over by 930, though no dancer
    // keeps it going.
    Frames(30 * 20);
    EXPECT_TRUE(floor);
    Frames(30 * 10);
    EXPECT_FALSE(floor) << "nobody has come";
}

TEST_F(DanceTest, NobodyDancesOnWhereNobodyLooks) {
    CharacterAI& guest = AddGuest();
    Enter(*guest.object);
    EXPECT_TRUE(IsInterrupted(guest));
    guest.VisibleAlways = true; // does not look itself how far it is
    guest.CharaView(false);
    // Three frames are far less than a dance takes, so it is the lost view that ends it, for the
    // guest and the floor alike.
    Frames(3);
    EXPECT_FALSE(floor) << "nor does the music play on";
    EXPECT_FALSE(IsInterrupted(guest));
    EXPECT_FALSE(guest.m_GenericAnime->m_Active);
}

TEST_F(DanceTest, WhoSatSitsAgainAfterwards) {
    CharacterAI& guest = AddGuest();
    // The chair stands in the middle of the floor, so the guest can go back to it without leaving.
    auto& chair = game.world.Add("Chair", {0, 0.4f, 5}).Add<SitObject>();
    chair.SitPosition = chair.object;
    guest.m_Sit->SetSitObject(&chair);
    guest.m_Sit->StartAbility();
    Enter(*guest.object);
    EXPECT_TRUE(IsInterrupted(guest));
    EXPECT_FALSE(guest.m_Sit->m_Active);
    // Long enough for one whole dance, which takes at most 850 frames, and for sitting down again.
    Frames(30 * 29);
    EXPECT_FALSE(IsInterrupted(guest));
    EXPECT_TRUE(guest.m_Sit->m_Active);
}

} // namespace

/*
 * Checks how several components can hold one body at once. Each Take belongs to the component
 * passed with it, and LetGo ends the hold of that component alone. What was switched off returns
 * when the last hold on it ends, and then to the state it had before. The same calls also let a
 * body pass through one chosen thing.
 */
#include "kit/characters/HeldBody.h"

#include "OpenField.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Fall.h"

namespace {

// Has no behaviour, as it only stands for somebody who holds. Two of them on one body are two
// separate holds.
struct Holder : ComponentOf<Holder> {};

class HeldBodyTest : public OpenField {
protected:
    Ref<Object> body = game.world.Add("Somebody");
};

TEST_F(HeldBodyTest, HoldsAddUpAndTheLastOneLetsTheBodyStand) {
    body->Add<Fall>();
    auto& controller = body->Add<CharacterController>();
    Holder &seat = body->Add<Holder>(), &carrier = body->Add<Holder>();
    auto& agent = body->Add<NavAgent>();
    // Off before any hold, so the end of the last hold must not switch it on.
    agent.SetEnabled(false);
    Object& chair = game.world.Add("Chair", {1, 0, 0});
    auto* rigid = body->Get<RigidBody>();

    HeldBody::Take(*body, seat, {.off = Hold::Weight | Hold::Shape, .parent = &chair});
    // Shape is now held twice, so it has to outlive the seat's LetGo.
    HeldBody::Take(*body, carrier, {.off = Hold::Physics | Hold::Shape | Hold::Navigation});
    // Tilts the seated body along with the chair, which gives the upright check at the end
    // something to prove.
    chair.SetAngles({30, 90, 0});
    EXPECT_EQ(body->Parent(), &chair);
    EXPECT_TRUE(rigid->IsKinematic());
    HeldBody::LetGo(*body, seat);
    EXPECT_FALSE(controller.m_CapsuleCollider->IsEnabled()) << "the carrier still holds it";
    EXPECT_TRUE(rigid->IsKinematic());
    HeldBody::LetGo(*body, carrier);
    EXPECT_TRUE(controller.m_CapsuleCollider->IsEnabled());
    EXPECT_FALSE(agent.IsEnabled()) << "it was off before";
    EXPECT_FALSE(rigid->IsKinematic());
    EXPECT_TRUE(rigid->HasGravity());
    EXPECT_EQ(rigid->Constraints(), Freeze::Rotation);
    EXPECT_EQ(body->Parent(), nullptr);
    EXPECT_NEAR(body->Up().y, 1, 1e-4f) << "stands upright";
}

TEST_F(HeldBodyTest, WhoeverIsLetThroughAThingMeetsItAgainAfterwards) {
    // Fills z from 1.4 to 1.6 and is wide enough to stand in the way of both walkers.
    Object& wall = AddBox("Wall", {0, 1, 1.5f}, {10, 2, 0.2f});
    const Ref<Object> friendly = game.world.Add("Friend", {2, 0, 0});
    for (const Ref<Object>& each : {body, friendly}) {
        each->Add<CharacterController>();
        HeldBody::Take(*each, *each->Get<CharacterController>(), {.through = &wall});
    }
    auto& controller = *body->Get<CharacterController>();
    controller.Move(0, 1, {});
    Live(1.2f);
    EXPECT_GT(body->Position().z, 2.2f);
    HeldBody::LetGo(*body, controller);
    // Walks back from behind the wall and must now stop at its far face, z = 1.6.
    controller.Move(0, -1, {});
    friendly->Get<CharacterController>()->Move(0, 1, {});
    Live(1.5f);
    EXPECT_GT(body->Position().z, 1.6f);
    EXPECT_GT(friendly->Position().z, 2.2f) << "is still let through";
}

TEST_F(HeldBodyTest, OfTwoWhoPassThroughEachOtherOneStillDoesWhenTheOtherIsLetGo) {
    Object& friendly = game.world.Add("Friend", {0, 0, 1.5f});
    auto& its = friendly.Add<CharacterController>();
    auto& own = body->Add<CharacterController>();
    Live(0.1f);
    HeldBody::Take(friendly, its, {.through = body.Get()});
    HeldBody::Take(*body, own, {.through = &friendly});
    // The pair is let through from both sides. The friend's hold still stands, and it must be
    // enough for the body to walk past without pushing the friend away.
    HeldBody::LetGo(*body, own);
    own.Move(0, 1, {});
    Live(1.2f);
    EXPECT_GT(body->Position().z, 2.2f);
    EXPECT_NEAR(friendly.Position().z, 1.5f, 0.05f);
}

} // namespace

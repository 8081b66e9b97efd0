// People get into cars and out of them, and things go from hand to hand.
#include "Yard.h"

namespace {

class Riding : public Yard {
protected:
    // Frames of 1/60 second are not tied to the length of a physics step as those of Steps are, so
    // places are also checked between steps.
    void Frames(int count) {
        while (count--) game.Advance(1 / 60.f);
    }
};

TEST_F(Riding, PassengersGoWithTheCarAndGetOutOfIt) {
    RigidBody& car = AddCrate("car", {0, 0.5f, 0}, {2, 1, 4});
    // With neither drag nor friction, only the passenger could slow the car down.
    car.SetDrag(0, 0);
    car.object->Get<Collider>()->SetFriction(0);
    Object& seat = car.object->AddChild("seat", {0.4f, 0.2f, 0});
    Object& figure = game.world.Add("figure", {2, 1, 0});
    figure.Add<CapsuleCollider>().Radius = 0.3f;
    RigidBody& body = figure.Add<RigidBody>();
    body.SetConstraints(Freeze::Rotation);
    Frames(20);

    // The seat lies inside the car's box, so the body must stop colliding before it is put there.
    body.SetDetectCollisions(false);
    body.SetKinematic(true);
    figure.SetParent(&seat, Keep::Local);
    figure.SetLocalPose({}, {});
    car.SetVelocity({0, 0, 10});
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        ASSERT_LT(Distance(figure.Position(), seat.Position()), 1e-4f) << i;
    }
    EXPECT_NEAR(car.Velocity().z, 10, 0.1f) << "it does not weigh on the car";

    figure.SetParent(nullptr);
    // The car reaches 1 to the side and the figure 0.3, which leaves 0.7 between them. The figure
    // is moved there before it collides again.
    const Vec3 door = car.Position() + Vec3{2, 0.5f, 0};
    figure.SetPosition(door);
    body.SetKinematic(false);
    body.SetDetectCollisions(true);
    Frames(30);
    // Had it kept the car's speed of 10, it would be 5 away after half a second.
    ExpectNear(figure.Position(), door, 0.1f);
}

TEST_F(Riding, ThingsAreTakenInHandAndDropped) {
    Object& hand = game.world.Add("hand", {0, 1.5f, 0});
    RigidBody& ball = AddCrate("ball", {0, 0.5f, 0}, {0.2f});
    Frames(30);
    ball.SetKinematic(true);
    ball.object->SetParent(&hand, Keep::Local);
    ball.object->SetLocalPose({0, -0.1f, 0}, {});
    for (int i = 1; i <= 40; ++i) {
        hand.SetPosition({float(i) * 0.05f, 1.5f, 0});
        Frames(1);
        ExpectNear(ball.object->Position(), {float(i) * 0.05f, 1.4f, 0}, 1e-4f);
        // The ray ends at height 1.4, the ball's middle, so it hits only if the collider has moved
        // along with the hand.
        EXPECT_TRUE(game.physics.Raycast({float(i) * 0.05f, 3, 0}, {0, -1, 0}, 1.6f));
    }
    ball.object->SetParent(nullptr);
    ball.SetKinematic(false);
    Frames(1);
    ExpectNear(ball.object->Position(), {2, 1.4f, 0}, 0.02f);
    Frames(60);
    ExpectNear(ball.object->Position(), {2, 0.1f, 0}, 0.1f);
}

TEST_F(Riding, WhoeverIsPutAwayComesBackWhereItsPlaceIsNow) {
    Object& group = game.world.Add("group");
    RigidBody& crate = AddCrate("crate", {0, 0.5f, 0});
    crate.object->SetParent(&group);
    crate.SetVelocity({3, 0, 0});
    Frames(5);
    const Vec3 place = crate.object->Position();
    group.SetActive(false);
    Frames(10);
    group.SetPosition({0, 0, 10});
    Frames(10);
    group.SetActive(true);
    Frames(10);
    // The tolerance also shows that the old speed is gone: at 3 it would slide half a metre in
    // these ten frames.
    ExpectNear(crate.object->Position(), place + Vec3{0, 0, 10}, 0.02f);
}

} // namespace

/*
 * Gives the ball a new velocity at each touch of the ground, whatever it had before: 5 metres from
 * home it heads back at 3 metres a second.
 */
#include "world/movers/BouncingBall.h"

#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"

void BouncingBall::Enabled() {
    object->SetPosition(home_);
    object->Get<RigidBody>()->SetVelocity({});
}

void BouncingBall::CollisionStay(const Collision& collision) {
    // Anything steeper than 60 degrees is a wall and gives no hop.
    if (collision.normal.y < 0.5f) return;
    RigidBody& body = *object->Get<RigidBody>();
    body.SetVelocity(Level(home_ - body.Position()) * 0.6f + Vec3{0, Hop, 0});
}

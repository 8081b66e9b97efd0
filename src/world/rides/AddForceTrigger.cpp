/*
 * Lets through what has a body and a wanted tag, then changes a person's velocity directly or
 * pushes a thing with a force. Motion and sound follow only when something has been thrown.
 */
#include "world/rides/AddForceTrigger.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/physics/RigidBody.h"
#include "world/rides/Rider.h"

#include <algorithm>

void AddForceTrigger::TriggerEnter(Collider& other) {
    RigidBody* body = other.Body();
    const bool isMeant = std::ranges::find(Tags, other.object->tag) != Tags.end();
    if (!isMeant || !body || other.IsTrigger()) return;
    if (auto* rider = RiderOf(other)) {
        // The speed that a kilogram gains in one step: with steps of 0.02 s a Force of 200 adds 4
        // m/s, and a person who already rises faster than 2.4 is left alone.
        const Vec3 throwing = Force * Game::Instance().time.StepSeconds;
        // The arm of a catapult swings up through whoever it has just thrown.
        if (rider->Velocity().y > throwing.y * 0.6f) return;
        rider->SetVelocity(rider->Velocity() + throwing);
        rider->Leap(throwing.y);
    } else {
        body->AddForce(Force);
    }
    if (Machine) Machine->Play(Motion);
    Game::Instance().audio.PlayAt("itemg_pop1", object->Position(), 0.6f);
}

/*
 * Reports to the OodamaManager game who or what gets into a goal, and brings back a ball that
 * leaves the field. Such a ball turns trigger, waits in Oodama for kAway seconds, and reappears
 * solid and at rest at the next return point.
 */
#include "events/field/BigBallTriggers.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/field/OodamaManager.h"

namespace {

constexpr float kAway = 1; // seconds

} // namespace

void SoccerGoalTrigger::TriggerEnter(Collider& other) {
    auto* game = OodamaManager::Instance();
    const bool counts = other.object->tag == kBigBall || (game && game->HasPlayer(*other.object));
    if (game && counts && !other.IsTrigger()) game->Goal(int(goal));
}

void OodamaLoop::TriggerEnter(Collider& other) {
    // A ball that is a trigger is already waiting, so it is not queued twice.
    if (other.object->tag != kBigBall || other.IsTrigger()) return;
    other.SetTrigger(true);
    Oodama.emplace_back(other);
    After(kAway, &OodamaLoop::ReturnInvoke);
}

void OodamaLoop::ReturnInvoke() {
    if (Oodama.empty()) return;
    const Ref<Collider> ball = Oodama.back();
    Oodama.pop_back();
    if (!ball) return;
    ball->SetTrigger(false);
    ball->object->SetPosition(ReturnTrm[cnt]->Position());
    cnt = (cnt + 1) % ReturnTrm.size();
    if (RigidBody* body = ball->Body()) body->SetVelocity({});
}

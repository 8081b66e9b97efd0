/*
 * Puts whoever enters at the start of the slide, without friction and with a small push forward,
 * then watches over the way down in a routine. It runs until the rider vanishes or is no longer
 * marked as Suberi.
 */
#include "world/rides/SuberidaiTrigger.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "engine/Game.h"
#include "world/rides/Rider.h"

namespace {

constexpr const char* kState = "action_suberidai";
constexpr float kPushOff = 1.2f; // metres a second
constexpr float kFoot = 2;       // metres below the start, where the ground brakes
constexpr float kBrake = 0.12f;  // seconds

} // namespace

void SuberidaiTrigger::TriggerEnter(Collider& other) {
    auto* rider = RiderOf(other);
    // Who is sliding already does not get a second routine by touching the trigger again.
    if (rider && !rider->Suberi) Start(Slide(rider));
}

// The routine outlives the call that starts it, so it holds its own Ref and asks in each round
// whether the rider still exists.
Routine SuberidaiTrigger::Slide(Ref<RigidbodyCharacterController> rider) {
    const Ref<GenericAnime> anime = rider->object->Get<GenericAnime>();
    rider->StopMovement();
    if (IsHumanoid(*rider->object))
        rider->TryStartGenericAnime(kState, kState, false, false, false, false);
    rider->SetPosition(StartTrm->Position());
    rider->SetRotation(StartTrm->Rotation());
    rider->SetPhysicMaterialFrictionless();
    rider->SetVelocity(StartTrm->Forward() * kPushOff);
    if (anime) anime->Suberi = true;
    while (rider && rider->Suberi) {
        // Being grounded is not enough, as the slide may count as ground too. With the start at a
        // height of 5 m, braking begins below 3 m.
        if (rider->m_Grounded && rider->object->Position().y < StartTrm->Position().y - kFoot)
            rider->SetVelocity(rider->Velocity() *
                               (1 - Covered(Game::Instance().time.Delta, kBrake)));
        co_await NextFrame();
    }
    // Another motion that has begun meanwhile is left running.
    if (anime && anime->GetBaseState() == kState) anime->StopGenericAnime();
}

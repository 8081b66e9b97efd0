#include "kit/characters/NavMeshAgentBridge.h"

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ElbowRoom.h"
#include "kit/characters/abilities/SpeedChange.h"

namespace {

constexpr float kAsideSeconds = 0.12f;
constexpr float kSlowest = 0.08f; // of the stick: with less one stands, and never arrives

} // namespace

void NavMeshAgentBridge::Created() {
    if (auto* agent = object->Get<NavAgent>()) agent->MovesObject = agent->TurnsObject = false;
}

// Who has to be faster than at a run sprints.
float NavMeshAgentBridge::FullSpeed(const CharacterController& controller, float wanted) {
    const float run = controller.m_GroundSpeed.z;
    auto* sprint = wanted > run || isSprinting_ ? object->Get<SpeedChange>() : nullptr;
    if (!sprint) return run;
    if (isSprinting_ != (wanted > run)) {
        isSprinting_ = wanted > run;
        isSprinting_ ? sprint->StartAbility() : sprint->StopAbility();
    }
    return run * (isSprinting_ ? sprint->m_SpeedMultiplier : 1);
}

void NavMeshAgentBridge::StepAside(Vec3 velocity) {
    WalkOn(seconds_ > 0 ? aside_ : velocity); // does not change its mind
}

void NavMeshAgentBridge::WalkOn(Vec3 velocity) {
    aside_ = velocity;
    seconds_ = kAsideSeconds;
}

// The mesh lets it through a crowd, but its body needs room, too.
void NavMeshAgentBridge::Squeeze(bool on) {
    if (std::exchange(squeezes_, on) == on) return;
    auto* room = object->Get<ElbowRoom>();
    (room ? *room : object->Add<ElbowRoom>()).SetEnabled(on);
}

void NavMeshAgentBridge::Step() {
    const auto* agent = object->Get<NavAgent>();
    auto* controller = object->Get<CharacterController>();
    if (!controller || controller->IsMovingToTarget()) return;
    Squeeze(agent && agent->Squeezes());
    Vec3 way = agent && agent->IsRunning() ? agent->DesiredVelocity() : Vec3{};
    // What goes against it waits. Whoever squeezes past others doesn't, or all would for good.
    if (seconds_ > 0 && !squeezes_) {
        const Vec3 aside = Normalize(aside_);
        way += aside_ - aside * std::min(Dot(way, aside), 0.f);
    }
    seconds_ -= Game::Instance().time.StepSeconds;
    const float speed = Length(Level(way));
    if (speed < 0.05f) {
        FullSpeed(*controller, 0);
        return controller->Move(0, 0, controller->m_LookRotation);
    }
    const float stick = std::max(speed / FullSpeed(*controller, speed), kSlowest);
    controller->Move(0, stick, Facing(Level(way)));
}

void NavMeshAgentBridge::Disabled() {
    Squeeze(false);
    if (auto* sprint = object->Get<SpeedChange>(); sprint && std::exchange(isSprinting_, false))
        sprint->StopAbility();
    if (auto* controller = object->Get<CharacterController>())
        controller->Move(0, 0, controller->m_LookRotation);
}

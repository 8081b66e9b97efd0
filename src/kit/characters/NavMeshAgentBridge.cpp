#include "kit/characters/NavMeshAgentBridge.h"

#include "engine/navigation/NavAgent.h"
#include "kit/characters/CharacterController.h"

namespace {

constexpr float kSlowest = 0.08f; // of the stick: with less one stands, and never arrives

} // namespace

void NavMeshAgentBridge::Created() {
    if (auto* agent = object->Get<NavAgent>()) agent->MovesObject = agent->TurnsObject = false;
}

void NavMeshAgentBridge::Step() {
    const auto* agent = object->Get<NavAgent>();
    auto* controller = object->Get<CharacterController>();
    if (!controller || controller->IsMovingToTarget()) return;
    const Vec3 way = agent && agent->IsRunning() ? agent->DesiredVelocity() : Vec3{};
    const float speed = std::hypot(way.x, way.z);
    if (speed < 0.05f) return controller->Move(0, 0, controller->m_LookRotation);
    const float stick = std::max(speed / controller->m_GroundSpeed.z, kSlowest);
    controller->Move(0, stick, Facing({way.x, 0, way.z}));
}

void NavMeshAgentBridge::Disabled() {
    if (auto* controller = object->Get<CharacterController>())
        controller->Move(0, 0, controller->m_LookRotation);
}

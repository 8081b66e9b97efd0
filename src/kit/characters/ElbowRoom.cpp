#include "kit/characters/ElbowRoom.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/NavMeshAgentBridge.h"

namespace {

constexpr float kSlow = 0.6f;                  // metres a second: nobody minds
constexpr float kWide = 0.4f, kHigh = 1;       // metres
constexpr float kClose = 0.4f, kAhead = 0.35f; // metres, and seconds beyond them
constexpr float kHaste = 2.2f;                 // metres a second, to the side

} // namespace

void ElbowRoom::Step() {
    const auto* controller = object->Get<CharacterController>();
    if (!controller || !controller->m_Moving) return;
    const Vec3 velocity = Level(controller->Velocity());
    const float speed = Length(velocity);
    if (speed < kSlow) return;
    const Vec3 ahead = velocity / speed, right = Cross({0, 1, 0}, ahead);
    for (const RayHit& hit : Game::Instance().physics.SphereCastAll(
             object->Position() + Vec3{0, kHigh, 0}, kWide, ahead, kClose + kAhead * speed,
             {.mask = Layer::Bit(Layer::Player), .ignore = object.Get()})) {
        auto* other = hit.collider->object->GetAbove<NavMeshAgentBridge>();
        if (!other) continue;
        const float side = Dot(other->object->Position() - object->Position(), right);
        other->StepAside(right * (side < 0 ? -kHaste : kHaste));
    }
}

/*
 * Remembers where its object last stood and, once that is a ragdoll, looks for ground ahead of the
 * hips; where there is none, the body is turned back.
 */
#include "events/kit/HoldsGround.h"

#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

constexpr float kAhead = 0.25f; // seconds
constexpr float kEdge = 2.5f;   // metres down
constexpr float kBounces = 2;   // metres a second

} // namespace

void HoldsGround::Step() {
    auto* body = object->Get<RagdollGenerater>();
    if (!body || !body->isRagDoll) {
        stood_ = object->Position();
        return;
    }
    const auto* hips = body->GetHipTrm()->Get<RigidBody>();
    if (!hips || body->isRagDollDestroy) return;
    const Vec3 at = hips->Position(), next = at + Level(hips->Velocity()) * kAhead;
    // The ray grows with the height above the old place: 3 m up it reaches 5.5 m down.
    const float deep = std::max(at.y - stood_.y, 0.f) + kEdge;
    if (Game::Instance().physics.Raycast(next, {0, -1, 0}, deep, {.mask = Layer::kGround})) return;
    if (at.y < stood_.y - kEdge) body->MoveHips(stood_);
    const Vec3 back = Level(stood_ - at);
    // Beyond a metre the push is 2 m/s; nearer it fades, to 1 m/s at half a metre.
    const Vec3 way = back / std::max(Length(back), 1.f) * kBounces;
    for (const Ref<RigidBody>& part : body->m_Rigidbodies)
        if (part) part->SetVelocity({way.x, part->Velocity().y, way.z});
}

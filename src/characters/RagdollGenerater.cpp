#include "characters/RagdollGenerater.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"

namespace {

constexpr float kFarBelow = 1; // metres that the hips are below the feet when the ground was lost

} // namespace

void RagdollGenerater::Created() {
    m_Animator = object->Get<Animator>();
    if (RagdollCopy && RagdollSet(RagdollCopy.Get())) PoseArmDown();
    Initialized = true;
}

bool RagdollGenerater::RagdollSet(Object* obj) {
    if (!obj || !m_Animator) return false;
    RagdollCopy = obj;
    m_Animator->SetEnabled(true);
    const bool hadHips = bool(Hip_T);
    const bool isWhole = Find(*m_Animator, obj->Get<Animator>());
    if (!hadHips && Hip_T) HipPos = Hip_T->LocalPosition();
    return isWhole;
}

void RagdollGenerater::RagdollSetFromType() {
    const auto* manager = RagdollManager::Instance();
    if (RagdollCopy || ragdollType == RagdollManager::RagdollType::None || !manager) return;
    RagdollSet(manager->GetRagdollObj(ragdollType));
}

void RagdollGenerater::RagdollCopyObjDissapear() {
    if (RagdollCopy) RagdollCopy->SetActive(false);
}

void RagdollGenerater::RagdollOnStart(float ftime) {
    After(ftime, &RagdollGenerater::RagdollONInvoke);
}

void RagdollGenerater::AddExplosionForceRigidbodies(float Impact, Vec3 Pos, float Radius,
                                                    float upmod) {
    for (const Ref<RigidBody>& body : m_Rigidbodies)
        if (body) body->AddExplosion(Impact, Pos, Radius, upmod);
    if (auto* own = object->Get<RigidBody>()) own->AddExplosion(Impact, Pos, Radius, upmod);
}

void RagdollGenerater::ResetVelocity() {
    for (const Ref<RigidBody>& body : m_Rigidbodies) {
        if (!body) return;
        body->SetVelocity({});
        body->SetAngularVelocity({});
    }
}

void RagdollGenerater::HipReset() {
    if (Hip_T) Hip_T->SetLocalPosition(HipPos);
}

void RagdollGenerater::ResetTransform() {
    if (Hip_T) object->SetPosition(Hip_T->Position());
}

void RagdollGenerater::HipTrmTo0() {
    if (!isRagDoll) HipTrmNavmeshInvoke();
}

void RagdollGenerater::HipTrmNavmeshInvoke() {
    if (Hip_T && object->Position().y > Hip_T->Position().y + kFarBelow) HipReset();
}

// Numbers that are none would spread over the whole body.
void RagdollGenerater::IsNAN_and_IsInfinityReset() {
    for (const Ref<Object>& bone : {HandR_T, LegR_T, FootL_T, FootR_T}) {
        if (!bone) continue;
        const Vec3 at = bone->LocalPosition();
        if (!std::isfinite(at.x + at.y + at.z)) bone->SetLocalPosition({});
    }
}

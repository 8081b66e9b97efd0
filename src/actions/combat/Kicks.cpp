/*
 * Gives a character an invisible leg that notices what a kick touches, and passes that on to the
 * CharacterStatus, which holds the state of the kick. The collider starts switched off and is
 * handed to the status as KickColliderR. When a kicking animation ends, KickAttackStartEnd tells
 * the same status.
 */
#include "actions/combat/Kicks.h"

#include "characters/CharacterStatus.h"
#include "engine/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"

namespace {

constexpr Vec3 kHip{0, 0.88f, 0.45f}; // of an adult: between there and the stretched foot
constexpr float kLeg = 0.9f, kFoot = 0.16f;
constexpr std::string_view kKicks[] = {"kick", "Attack Combo"};

} // namespace

void KickAttackHitCollider::AddTo(CharacterStatus& status) {
    Object& leg = status.object->AddChild("Kick", kHip);
    // The capsule comes before the KickAttackHitCollider, whose Created looks for it on the same
    // object.
    leg.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
        capsule.Axis = 2;
        capsule.Height = kLeg;
        capsule.Radius = kFoot;
        capsule.SetTrigger(true);
        capsule.SetEnabled(false);
    });
    leg.Add<KickAttackHitCollider>();
}

void KickAttackHitCollider::Created() {
    m_CharacterStatus = object->GetAbove<CharacterStatus>();
    auto* capsule = object->Get<CapsuleCollider>();
    if (m_CharacterStatus && capsule) m_CharacterStatus->KickColliderR = capsule;
    if (!m_CharacterStatus) LogWarning("Nobody kicks with " + object->name);
}

void KickAttackHitCollider::TriggerEnter(Collider& other) {
    auto* own = object->Get<Collider>();
    if (!m_CharacterStatus || !m_CharacterStatus->isKickAttack || other.IsTrigger()) return;
    if (other.object->IsBelow(*m_CharacterStatus->object)) return;
    // CharacterMelee lets a kick hit only once this is set, so it comes before the report.
    m_CharacterStatus->isKickHit = true;
    m_CharacterStatus->Kick({.own = *own,
                             .other = other,
                             .point = other.ClosestPoint(object->ToWorld({0, 0, kLeg / 2})),
                             .normal = -object->Forward()});
}

const std::vector<NamedCall> KickAttackStartEnd::kCalls = {
    {"StateEnded", &KickAttackStartEnd::StateEnded}};

void KickAttackStartEnd::StateEnded(const std::string& state) {
    // The whole name has to match; other states end without touching the kick.
    if (std::ranges::find(kKicks, state) == std::end(kKicks)) return;
    if (auto* status = object->Get<CharacterStatus>()) status->OnKickAttackEnd();
    LogInfo("KickAttackExit");
}

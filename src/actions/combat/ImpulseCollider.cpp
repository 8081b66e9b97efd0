#include "actions/combat/ImpulseCollider.h"

#include "actions/Unplayed.h"
#include "actions/combat/Sparks.h"
#include "actions/combat/Tumble.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Health.h"
#include "npc/fights/Bystanders.h"

namespace {

constexpr float kHeavy = 100;     // kilograms
constexpr float kOutOfTheWay = 6; // metres a second
constexpr float kBelow = 1.2f;    // metres from the middle, of a giant say
constexpr float kRange = 100;     // metres: as strong everywhere near
constexpr struct {
    float force, below; // newtons of one step, metres
} kLight{500, 100}, kStrong{200000, 10000};

} // namespace

void ImpulseCollider::Created() {
    if (AttackerNull) return;
    const auto* wielder = isWeapon ? object->GetAbove<CharacterStatus>() : nullptr;
    Originalobj = wielder ? wielder->object : object;
}

void ImpulseCollider::CollisionEnter(const Collision& collision) {
    Object& hit = collision.body ? *collision.body->object : *collision.other.object;
    if (hit.IsBelow(*object)) return; // or rides it
    // Not the body: a segway is one with its rider.
    if (auto* who = collision.other.object->GetAbove<CharacterStatus>())
        Bump(*who, collision.point);
    else if (collision.body && !collision.body->IsScenery())
        Throw(*collision.body, collision.point);
}

// Whom the player has left as a giant watches her step: what she does to others, nobody wants, and
// who is hurt goes home instead of to school.
void ImpulseCollider::Bump(CharacterStatus& who, Vec3 point) {
    if (object->Get<Unplayed>()) return;
    auto* health = who.object->Get<Health>();
    auto* ragdoll = who.object->Get<RagdollGenerater>();
    const bool isGiant = who.object->LocalScale().y >= who.OriginalSize + 1;
    if (isGiant || !ragdoll || (health && health->m_Invincible) || IsSpared(*who.object)) return;
    const Vec3 from = object->Position();
    if (ragdoll->isRagDoll) {
        if (HitEffect) ShowBlow(ragdoll->GetHipTrm()->Position(), SoundName);
        ragdoll->ResetVelocity();
    } else {
        ShowBlow(point, SoundName);
        if (health && DamageNum > 0)
            health->Damage(
                {.amount = float(DamageNum), .position = from, .attacker = Originalobj.Get()});
        ragdoll->RagdollON(RagdollTime);
        if (ragdoll->isRagDoll) Tumble::Show(*ragdoll);
    }
    ragdoll->AddExplosionForceRigidbodies(kLight.force, from, kRange, kLight.below);
    // A ride comes back, and a giant stands there, before anybody is on their feet.
    const Vec3 away = Level(ragdoll->GetHipTrm()->Position() - from);
    if (!AttackerNull && Length(away) > kBelow) return;
    ragdoll->Throw(Normalize(away + Vec3{0, 0.01f, 0}) * kOutOfTheWay);
}

void ImpulseCollider::Throw(RigidBody& thing, Vec3 point) {
    const bool isHeavy = thing.Mass() > kHeavy;
    if (!isHeavy && thing.object->name.find("Dummy") != std::string::npos) return;
    thing.SetGravity(true);
    thing.SetKinematic(false);
    const auto& push = isHeavy ? kStrong : kLight;
    thing.AddExplosion(push.force, object->Position(), kRange, push.below);
    if (isHeavy || HitEffect) ShowBlow(point, SoundName);
}

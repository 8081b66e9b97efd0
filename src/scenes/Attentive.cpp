/*
 * Turns the head to somebody near, looking anew every 0.4 seconds. Notice asks SomebodyNear and
 * passes the head found to LookAtIK, or switches that off when there is nobody.
 */
#include "scenes/Attentive.h"

#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/ik/LookAtIK.h"

namespace {

constexpr float kNotices = 3;   // metres
constexpr float kGlance = 0.4f; // seconds

} // namespace

// The player is more interesting than others.
CharacterStatus* Attentive::SomebodyNear() const {
    CharacterStatus* nearest = nullptr;
    float least = kNotices;
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             object->Position(), kNotices,
             {.mask = Layer::Bit(Layer::Player), .ignore = object.Get()})) {
        auto* other = body->object->GetAbove<CharacterStatus>();
        if (!other || !other->Headtrm) continue;
        const Vec3 way = object->ToLocal(other->object->Position());
        // The player counts as 0 away, so nobody can be nearer, though one behind (z not above 0)
        // is still passed over.
        const float far = other->object->tag == "Player" ? 0 : Length(way);
        if (way.z > 0 && far < least) least = far, nearest = other;
    }
    return nearest;
}

void Attentive::Notice() {
    // Set before the early return, or one moment of being unable to act would end the looking for
    // good.
    After(kGlance, &Attentive::Notice);
    auto* look = object->Get<LookAtIK>();
    if (!look || !Ability::CanAct(*object)) return;
    CharacterStatus* other = SomebodyNear();
    if (other) look->Target = other->Headtrm;
    look->SetEnabled(other);
}

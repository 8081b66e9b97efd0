/*
 * Gathers whoever is knocked out near somebody into one list, from the ragdoll colliders around
 * them and from the player's arms, then stands them all up if asked and returns how many there
 * were.
 */
#include "actions/SearchRagdoll.h"

#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"

#include <algorithm>

namespace {

// Nearness is measured to the player. Null without a player or a Carry, at the radius or beyond,
// or when nobody limp is carried.
CharacterRespawner* CarriedTo(const Object& trm, float radius) {
    const auto* system = SystemManager::Instance();
    const Object* player = system ? system->m_Character.Get() : nullptr;
    const auto* carry = player ? player->Get<Carry>() : nullptr;
    const bool isNear = carry && Distance(player->Position(), trm.Position()) < radius;
    return isNear && carry->IsSomebodyLimp() ? carry->m_CarryObject->Get<CharacterRespawner>()
                                             : nullptr;
}

} // namespace

int SearchRagdoll(const Object& trm, bool RespawnFlag, float radius) {
    const Query lying{.mask = Layer::Bit(Layer::Ragdoll), .ignore = &trm};
    const Vec3 middle = trm.Position() + Vec3{0, 1, 0};
    std::vector<CharacterRespawner*> fallen;
    for (const Collider* part : Game::Instance().physics.OverlapSphere(middle, radius, lying)) {
        auto* one = part->object->GetAbove<CharacterRespawner>();
        const auto* health = one ? one->object->Get<Health>() : nullptr;
        // Several colliders of one body can lead up to the same respawner, so it is listed only
        // once here.
        if (health && health->m_CurrentHealth <= 0 && !std::ranges::count(fallen, one))
            fallen.push_back(one);
    }
    if (auto* carried = CarriedTo(trm, radius)) fallen.push_back(carried);
    if (RespawnFlag)
        for (CharacterRespawner* one : fallen) one->SpawnThere();
    return int(fallen.size());
}

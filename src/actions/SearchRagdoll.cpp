#include "actions/SearchRagdoll.h"

#include "actions/CharacterRespawner.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"

#include <algorithm>

int SearchRagdoll(const Object& trm, bool RespawnFlag, float radius) {
    const Query lying{.mask = Layer::Bit(Layer::Ragdoll), .ignore = &trm};
    const Vec3 middle = trm.Position() + Vec3{0, 1, 0};
    std::vector<CharacterRespawner*> fallen;
    for (const Collider* part : Game::Instance().physics.OverlapSphere(middle, radius, lying)) {
        auto* one = part->object->GetAbove<CharacterRespawner>();
        const auto* health = one ? one->object->Get<Health>() : nullptr;
        if (health && health->m_CurrentHealth <= 0 && !std::ranges::count(fallen, one))
            fallen.push_back(one);
    }
    if (RespawnFlag)
        for (CharacterRespawner* one : fallen) one->SpawnThere();
    return int(fallen.size());
}

#include "world/rides/WarpTrigger.h"

#include "actions/PlayersAbility.h"
#include "kit/characters/CharacterController.h"

void WarpTrigger::TriggerEnter(Collider& other) {
    auto* player = PlayersAbility<CharacterController>(other);
    if (player) player->SetPosition((trm ? trm->Position() : Pos) + Vec3{0, 1, 0});
}

#include "world/rides/WarpTrigger.h"

#include "kit/characters/CharacterController.h"

void WarpTrigger::Entered(Object& player) {
    player.Get<CharacterController>()->SetPosition((trm ? trm->Position() : Pos) + Vec3{0, 1, 0});
}

#include "world/rides/WarpTrigger.h"

#include "kit/characters/CharacterController.h"

// On horseback the horse goes, and takes its rider along.
void WarpTrigger::Entered(Object& player) {
    const Object* seat = player.Parent();
    auto* horse = seat ? seat->GetAbove<CharacterController>() : nullptr;
    auto& feet = horse ? *horse : *Ref(player.Get<CharacterController>());
    feet.SetPosition((trm ? trm->Position() : Pos) + Vec3{0, 1, 0});
}

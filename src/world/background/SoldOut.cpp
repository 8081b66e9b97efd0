#include "world/background/SoldOut.h"

#include "conversation/Nameless.h"
#include "core/SystemManager.h"
#include "core/places/Walls.h"
#include "kit/services/Volumes.h"

namespace {

constexpr Vec3 kFloor{18, 3, 8}; // metres, of the widest shop
constexpr Vec3 kHead{0, 1.4f, 0};
constexpr float kAcrossShop = 12;

} // namespace

void SoldOut::AddTo(Nameless& keeper) {
    AddZone(*keeper.object, "Floor", {0, kFloor.y / 2, kFloor.z / 2}, kFloor)
        .Add<SoldOut>()
        .Keeper = keeper;
}

// The street and the shop next door are behind walls.
void SoldOut::Stays(Object& player) {
    const bool sits = System().isCharacterSat();
    if (isTold_ && (sits_ || !sits)) return;
    if (IsWallBetween(player.Position() + kHead, Keeper->object->Position() + kHead)) return;
    isTold_ = true;
    sits_ = sits;
    Keeper->Answer(kAcrossShop);
}

// Where people change: the player in changing rooms, guests of the public bath on their way in, and
// everybody is a child in the kindergarten, where nobody fights.
#include "characters/SizeTriggers.h"
#include "characters/clothes/ChangeClothMobTrigger.h"
#include "characters/clothes/ChangeClothTrigger.h"
#include "characters/clothes/ReservedRoom.h"
#include "engine/objects/Object.h"
#include "npc/fights/PeacefulPlace.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

const struct {
    const char* name;
    std::optional<Cloth> offer; // none: the list
} kRooms[] = {
    {"ChangeCloth_Boys", {}},
    {"ChangeCloth_Girls", {}},
    {"ChangeCloth_Pool", Cloth::Swim},
    {"ChangeCloth_Bath", Cloth::Yukata},
};

} // namespace

void FitChangingRooms(const TownSite& site) {
    for (const auto& [name, offer] : kRooms) {
        auto& spot = site.Volume(name).Add<ChangeClothTrigger>();
        spot.Offer = offer;
        spot.ChildOK = true;
    }
    for (const RoomForSome& its : kRoomsForSome) {
        auto& room = site.Volume(its.name).Add<ReservedRoom>();
        room.Room = its;
        room.Door = site.Point(its.name);
    }
    site.Volume("ChangeCloth_Sento").Add<ChangeClothMobTrigger>().ClothType = Cloth::Yukata;
    site.Volume("ResetCloth_Sento").Add<ChangeClothMobTrigger>().ResetCloth = true;
    site.Volume("Kindergarten").Add<PeacefulPlace>();
    site.Volume("ChangeBody_Kinder").Add<ChangeBodyTrigger>();
}

// Where people change: the player in changing rooms, guests of the public bath on their way in, and
// everybody is a child in the kindergarten.
#include "characters/SizeTriggers.h"
#include "characters/clothes/ChangeClothMobTrigger.h"
#include "characters/clothes/ChangeClothTrigger.h"
#include "engine/objects/Object.h"
#include "kit/services/Volumes.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

// Without their benches: there the action button is for sitting down.
const struct {
    const char* name;
    Bounds room;
    std::optional<Cloth> offer; // none: the list
} kRooms[] = {
    {"ChangeCloth_Boys", {{124.8f, 0.8f, 88.2f}, {133.8f, 3, 93.4f}}, {}},
    {"ChangeCloth_Girls", {{134.2f, 0.8f, 88.2f}, {143, 3, 93.4f}}, {}},
    {"ChangeCloth_Pool", {{66.8f, 1.9f, 150.2f}, {71.5f, 4, 155.7f}}, Cloth::Swim},
    {"ChangeCloth_Bath", {{-46, 0.3f, -9.8f}, {-25.5f, 3, -6.6f}}, Cloth::Yukata},
};

} // namespace

void FitChangingRooms(const TownSite& site) {
    for (const auto& [name, room, offer] : kRooms) {
        auto& spot = AddVolume(site.volumes, name, room).Add<ChangeClothTrigger>();
        spot.Offer = offer;
        spot.ChildOK = true;
    }
    constexpr Bounds kHall{{-46, 0.3f, -9.8f}, {-25.5f, 3, -5.5f}};
    constexpr Bounds kPlayroom{{130.25f, 0, -95.7f}, {151.75f, 3.6f, -84.25f}};
    constexpr Bounds kBeforeTheDoor{{-38, 0, -3.8f}, {-34, 3, -1.5f}};
    AddVolume(site.volumes, "ChangeCloth_Sento", kHall).Add<ChangeClothMobTrigger>().ClothType =
        Cloth::Yukata;
    AddVolume(site.volumes, "ResetCloth_Sento", kBeforeTheDoor)
        .Add<ChangeClothMobTrigger>()
        .ResetCloth = true;
    AddVolume(site.volumes, "ChangeBody_Kinder", kPlayroom).Add<ChangeBodyTrigger>().Room =
        kPlayroom;
}

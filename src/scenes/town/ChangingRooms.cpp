// Where people change on their way: guests of the public bath wear a yukata inside, and everybody
// is a child in the kindergarten.
#include "characters/SizeTriggers.h"
#include "characters/clothes/ChangeClothMobTrigger.h"
#include "engine/objects/Object.h"
#include "scenes/Volumes.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitChangingRooms(const TownSite& site) {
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

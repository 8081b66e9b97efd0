// Something that can be owned, bought, eaten or given away. One record may lie in several lists.
#pragma once

#include "props/PropType.h"

#include <string>

struct ItemSub {
    // Saves keep the numbers, so new ones go to the end.
    // clang-format off
    enum class Type {
        Money, None, Recovery, Treasures, Eat, Drink, Key, HairAcce, RocketBullet, PistolBullet,
        AssaultRifleBullet, SniperRifleBullet, ShotGunBullet, Medicine, LandMine, RollingPlate,
        Kaban, DanceMist, Charm, SmallMist, BigFaceMist, FireWorks, Bouquet, CalmdownMist
    };
    // clang-format on

    std::string Name; // the key of its text, and what tells it from others
    int Amount = 0;   // rounds of ammunition
    int Recovery = 0; // health that it gives back
    Type type = Type::None;
    int value = 100;                   // its price, and how well it feeds
    PropType objType = PropType::None; // that shows it
    std::string object;                // of the catalogue: shops go by words in it

    bool operator==(const ItemSub&) const = default;
};

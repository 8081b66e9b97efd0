// Everything that the studio puts into hands, onto heads and tables, and into the world, by number.
// Stores keep the numbers.
#pragma once

#include "props/PropType.h"

#include <vector>

// clang-format off
enum class ItemParentType { // where an item goes
    Head, Neck, ShoulderL, ShoulderR, ArmL, ArmR, WristL, WristR, UpperBody, Hip, LegL, LegR,
    AnkleL, AnkleR, Table, None, Props
};
enum class PropsType { // the player looks through one kind of props at a time
    Other, Funiture, Cooking, Food, Effect, PrimitiveObj, Garden, Building, All, Hide
};
// clang-format on

struct ItemNumber {
    int number;
    PropType type;
    ItemParentType at; // None: in the hand that the player has chosen
    PropsType kind = PropsType::Other;
    const char* pose = ""; // of whoever gets it
    bool isHeldUp = false; // also after that pose, or it would hang through them
};

const ItemNumber* FindItemNumber(int number);                  // none: that number makes nothing
std::vector<int> NumbersAt(ItemParentType at, PropsType kind); // to choose from

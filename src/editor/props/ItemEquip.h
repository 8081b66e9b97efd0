// What the studio has given to somebody or placed in the world. Searches for the first find all.
#pragma once

#include "engine/objects/Object.h"

class ItemEquipPosemode : public ComponentOf<ItemEquipPosemode> {
public:
    Vec3 OriginalSize{1}; // its local scale as it came
    Ref<Object> whose;
};

class ItemEquipHead : public ComponentOf<ItemEquipHead, ItemEquipPosemode> {};
class ItemEquipHandL : public ComponentOf<ItemEquipHandL, ItemEquipPosemode> {};
class ItemEquipHandR : public ComponentOf<ItemEquipHandR, ItemEquipPosemode> {};
class ItemEquipTable : public ComponentOf<ItemEquipTable, ItemEquipPosemode> {};

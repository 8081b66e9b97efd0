// Labels on parts of a character, by which the game finds them: object.GetBelow<Kaban>().
#pragma once

#include "engine/objects/Object.h"

// What is put on the face.
class SweatScript : public ComponentOf<SweatScript> {};
class TearsScript : public ComponentOf<TearsScript> {};
class BlushFace : public ComponentOf<BlushFace> {};
class ShadowFaceScript : public ComponentOf<ShadowFaceScript> {};

// What is worn and carried.
class ItemEquipHandR : public ComponentOf<ItemEquipHandR> {}; // put there by a clip
class ItemEquipHead : public ComponentOf<ItemEquipHead> {};
class Kaban : public ComponentOf<Kaban> {}; // a bag

// Labels on parts of a character, by which the game finds them: OwnPart<Kaban>(girl).
#pragma once

#include "engine/objects/Object.h"

// What is put on the face.
class SweatScript : public ComponentOf<SweatScript> {};
class TearsScript : public ComponentOf<TearsScript> {};
class BlushFace : public ComponentOf<BlushFace> {};
class ShadowFaceScript : public ComponentOf<ShadowFaceScript> {};
class SootyFace : public ComponentOf<SootyFace> {};

class Kaban : public ComponentOf<Kaban> {}; // a bag

// What a clip puts there, and takes away again. The studio has its own of these names.
namespace clips {
class ItemEquipHandR : public ComponentOf<ItemEquipHandR> {};
class ItemEquipHead : public ComponentOf<ItemEquipHead> {};
} // namespace clips

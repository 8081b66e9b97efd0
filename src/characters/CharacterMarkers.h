// Labels on parts of a character, by which the game finds them: object.GetBelow<Kaban>().
#pragma once

#include "engine/objects/Object.h"

#include <cstdint>

// What is put on the face.
class SweatScript : public ComponentOf<SweatScript> {};
class TearsScript : public ComponentOf<TearsScript> {};
class BlushFace : public ComponentOf<BlushFace> {};
class ShadowFaceScript : public ComponentOf<ShadowFaceScript> {};

// What is worn and carried.
class ItemEquipHandR : public ComponentOf<ItemEquipHandR> {}; // put there by a clip
class ItemEquipHead : public ComponentOf<ItemEquipHead> {};
class Kaban : public ComponentOf<Kaban> {};               // a bag
class BoushiScript : public ComponentOf<BoushiScript> {}; // a hat
class GlassesScript : public ComponentOf<GlassesScript> {};
class MaskScript : public ComponentOf<MaskScript> {};
class MajoHoukiScript : public ComponentOf<MajoHoukiScript> {}; // a witch's broom
class SkillScript : public ComponentOf<SkillScript> {};         // shows while a skill is used
class HairAcceScript : public ComponentOf<HairAcceScript> {
public:
    int16_t HairAcceNum = 0;
};
class HairScript : public ComponentOf<HairScript> {
public:
    int16_t Num = 0;
};

// The head of somebody whose animator has none.
class HeadTrm : public ComponentOf<HeadTrm> {
public:
    Ref<Object> trm;
};

class TextFindScript : public ComponentOf<TextFindScript> {}; // its texts belong to a list
class DontChangeMaterial : public ComponentOf<DontChangeMaterial> {};

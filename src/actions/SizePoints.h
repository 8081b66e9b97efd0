// How large somebody is, and where on a seat or a bed each size belongs.
#pragma once

#include "engine/objects/Object.h"

enum class CharacterHeightTypeID {
    Big1,
    Big2,
    Middle1,
    Middle2,
    Middle3,
    Small1,
    Small2,
    CatButler, // also whoever has shrunk
};
constexpr int kCharacterHeights = 8;

// By the size of a body, of which an adult's is 1.
CharacterHeightTypeID HeightTypeOf(float bodySize);
float BodySizeOf(CharacterHeightTypeID height);

// Points that are missing leave their size to the seat's or bed's main point.
struct SizePoints {
    Ref<Object> PositionBig1, PositionBig2, PositionMiddle1, PositionMiddle2, PositionMiddle3,
        PositionSmall1, PositionSmall2, PositionCatButler;

    Ref<Object>& PointOf(CharacterHeightTypeID height);
    const Ref<Object>& PointOf(CharacterHeightTypeID height) const;
    Object* PointFor(CharacterHeightTypeID height) const; // the smaller children share one
};

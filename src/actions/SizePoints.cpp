/*
 * One table ties each height type to a body size and to the member that holds its point, so sizes,
 * types and points are all looked up in the same rows.
 */
#include "actions/SizePoints.h"

#include <algorithm>
#include <iterator>

namespace {

using Height = CharacterHeightTypeID;

struct Row {
    Ref<Object> SizePoints::*point;
    float bodySize; // in the middle of those who count to it
};
// A row's index is its height type, so the rows must keep the order of the enum.
constexpr Row kRows[kCharacterHeights] = {
    {&SizePoints::PositionBig1, 1.06f},    {&SizePoints::PositionBig2, 1},
    {&SizePoints::PositionMiddle1, 0.95f}, {&SizePoints::PositionMiddle2, 0.9f},
    {&SizePoints::PositionMiddle3, 0.85f}, {&SizePoints::PositionSmall1, 0.78f},
    {&SizePoints::PositionSmall2, 0.69f},  {&SizePoints::PositionCatButler, 0.52f},
};

} // namespace

CharacterHeightTypeID HeightTypeOf(float bodySize) {
    // A body of 0.8 is 0.02 from 0.78 and 0.05 from 0.85, so it gets index 5, Small1. Sizes beyond
    // the ends get the end rows.
    const auto nearest = std::ranges::min_element(
        kRows, {}, [&](const Row& row) { return std::abs(row.bodySize - bodySize); });
    return Height(nearest - std::begin(kRows));
}

float BodySizeOf(CharacterHeightTypeID height) { return kRows[size_t(height)].bodySize; }

Ref<Object>& SizePoints::PointOf(CharacterHeightTypeID height) {
    return this->*kRows[size_t(height)].point;
}

const Ref<Object>& SizePoints::PointOf(CharacterHeightTypeID height) const {
    return this->*kRows[size_t(height)].point;
}

Object* SizePoints::PointFor(CharacterHeightTypeID height) const {
    Object* own = PointOf(height).Get();
    return own || height != Height::Small2 ? own : PositionSmall1.Get();
}

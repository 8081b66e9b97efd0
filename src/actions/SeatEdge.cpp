#include "actions/SeatEdge.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Object.h"
#include "props/Tops.h"

#include <algorithm>

namespace {

constexpr float kLongLegs = 0.9f;              // of an adult's: these reach over any edge
constexpr float kShins = 0.33f, kLeg = 0.08f;  // metres, of an adult: from the hips, and aside
constexpr float kDeepest = 0.4f;               // metres: what goes on there has no edge
constexpr float kSoft = 0.07f, kRound = 0.08f; // of a cushion

} // namespace

float WayToEdge(const Object& seat, const Animator& sitter) {
    const float size = sitter.BodySize * sitter.object->WorldScale().y;
    if (size > kLongLegs) return 0;
    const Tops cushion(seat, {{0, -kSoft, 0}, {2 * kLeg, kSoft, kDeepest}});
    float edge = kDeepest;
    while (edge > 0 && !cushion.At(kLeg * size, edge)) edge -= 0.01f;
    return edge < kDeepest ? std::max(edge + kRound - size * kShins, 0.f) : 0;
}

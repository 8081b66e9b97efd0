/*
 * Finds the place on a body's visible shape that something coming from a point meets, by walking
 * through rounded limbs laid along the bones. OnBody takes the steps and asks NearestTo at each
 * for the closest limb; it stops inside one, or else keeps the closest it passed. All lengths grow
 * with the figure's height scale.
 */
#include "kit/characters/items/BodySurface.h"

#include "engine/animation/Animator.h"

#include <limits>

namespace {

// Measures of an adult.
struct Limb {
    HumanBone from, to;
    float radius, beyond = 0; // metres
};
constexpr Limb kLimbs[] = {
    {HumanBone::Head, HumanBone::Head, 0.12f, 0.1f},
    {HumanBone::Hips, HumanBone::Neck, 0.1f},
    {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, 0.07f},
    {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, 0.07f},
    {HumanBone::LeftLowerLeg, HumanBone::LeftFoot, 0.05f},
    {HumanBone::RightLowerLeg, HumanBone::RightFoot, 0.05f},
};
constexpr float kDeepest = 0.8f, kStep = 0.02f; // metres

struct Nearest {
    Object* bone = nullptr;
    float gap = std::numeric_limits<float>::max();
    Vec3 inwards;
};

Nearest NearestTo(Vec3 point, const Animator& body, float size) {
    Nearest best;
    for (const Limb& limb : kLimbs) {
        Object *from = body.Bone(limb.from), *to = body.Bone(limb.to);
        if (!from || !to) continue;
        const Vec3 start = from->Position(),
                   along = to->Position() + to->Up() * (limb.beyond * size) - start;
        // How far along the limb the closest point lies, held between its ends. The tiny floor
        // keeps a limb of no length from dividing by zero.
        const float share =
            std::clamp(Dot(point - start, along) / std::max(Dot(along, along), 1e-6f), 0.f, 1.f);
        const Vec3 inwards = start + along * share - point;
        const float gap = Length(inwards) - limb.radius * size;
        if (gap < best.gap) best = {from, gap, Normalize(inwards)};
    }
    return best;
}

} // namespace

std::optional<BodyPlace> OnBody(const Object& who, Vec3 from, Vec3 way) {
    const auto* body = who.GetBelow<Animator>();
    if (!body) body = who.GetAbove<Animator>();
    if (!body) return {};
    const float size = body->object->WorldScale().y;
    const Vec3 step = Normalize(way) * (kStep * size);
    Nearest best;
    Vec3 point = from;
    // The depth counts in unscaled metres while the point moves by scaled steps, so a figure of
    // any size gets about 40 of them.
    for (float deep = 0; deep < kDeepest; deep += kStep, from += step) {
        const Nearest near = NearestTo(from, *body, size);
        if (near.gap < best.gap) best = near, point = from;
        if (near.gap <= 0) break;
    }
    // No bone means that no limb had both its ends. Otherwise, at scale 1, a point 0.17 m from the
    // middle of a thigh of 0.07 m has a gap of 0.1 m and moves that far in; one already inside
    // stays.
    if (!best.bone) return {};
    // Whatever would just miss the looks is drawn to them.
    return BodyPlace{*best.bone, point + best.inwards * std::max(best.gap, 0.f)};
}

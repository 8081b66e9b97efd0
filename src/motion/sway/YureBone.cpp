/*
 * Swings one bone by its tip, a point with a present and a previous place whose difference is its
 * speed. Refresh measures the bone and stills the tip; after that each UpdateSpring moves the tip
 * by its forces, pulls it back to the bone's length, pushes it out of balls, lets it give way to
 * the player or the ground, and turns the bone towards it. A parent has to be stepped before its
 * children, whose origin and rest follow from its rotation.
 */
#include "motion/sway/YureBone.h"

#include "engine/Log.h"
#include "math/ShortestTurn.h"
#include "motion/sway/YureManager.h"

#include <utility>

namespace {

constexpr float kNothing = 1e-5f;   // metres
// Compared with a squared distance, so it is a radius of about 3.9 m.
constexpr float kPlayerIsNear = 15; // metres squared
constexpr float kShyness = 0.02f;   // of the way from the player, a step

// Out of an arm may be into the chest: where it is still deep, both yield more with each try.
constexpr float kDeep = 0.01f; // metres
constexpr int kMostTries = 20;
constexpr float kYielding = 0.3f;

} // namespace

// A copy of a bone in full swing keeps the rest of its original.
void YureBone::Created() {
    if (!localRotation) localRotation = object->LocalRotation();
}

void YureBone::Started() {
    if (!object->GetAbove<YureManager>(Among::All))
        LogError(object->name + " : YureManagerが見つかりません。");
}

// Setting both places of the tip alike takes away its speed. A child at no distance leaves the
// axis zero, as there is no direction to normalize, and UpdateSpring then skips the bone.
void YureBone::Refresh() {
    if (!child) return;
    const Vec3 way = child->LocalPosition();
    boneAxis = Length(way) > 0 ? Normalize(way) : Vec3{};
    prevTipPos = currTipPos = child->Position();
    springLength = Distance(object->Position(), currTipPos);
}

void YureBone::Reset() {
    if (localRotation) object->SetLocalRotation(*localRotation);
}

// Moving both places leaves their difference, and so the speed, as it was.
void YureBone::Carry(Vec3 way) {
    currTipPos += way;
    prevTipPos += way;
}

void YureBone::UpdateSpring(const YureSurroundings& around) {
    // The length is a divisor further down, so a bone that is too short or not yet measured stays
    // as it is.
    if (springLength < kNothing || !localRotation) return;
    const Object* parent = object->Parent();
    const Quat atRest = parent ? parent->ToWorld(*localRotation) : *localRotation;
    origin_ = parent ? parent->ToWorld(object->LocalPosition()) : object->LocalPosition();
    rest_ = atRest * boneAxis;

    // The exchange hands out the old place and stores the present one for the next step. With a
    // drag of 0.4, a way of 0.01 m carries on as 0.006 m before the forces are added.
    const Vec3 way = currTipPos - std::exchange(prevTipPos, currTipPos);
    currTipPos += way * (1 - dragForce) + rest_ * stiffnessForce + springForce + around.wind;
    ResizeBone();
    // The first try pushes in full from any depth. The later ones, 19 at most, count only what is
    // deeper than kDeep, and push by 1 / 1.3 at first and 1 / 6.7 at last, so that a tip caught
    // between two balls settles.
    bool isDeep = KeepOutOf(around.balls, 0, 1);
    for (int i = 1; i < kMostTries && isDeep; ++i)
        isDeep = KeepOutOf(around.balls, kDeep, 1 / (1 + kYielding * float(i)));
    GiveWay(around);

    // Brings the tip's direction into the frame of the rest pose, where boneAxis lies too.
    // Dividing by the length gives a unit vector, because ResizeBone ran last.
    const Vec3 aim = Inverse(atRest) * (currTipPos - origin_) / springLength;
    object->SetLocalRotation(*localRotation * ShortestTurn(boneAxis, aim));
}

void YureBone::ResizeBone() {
    const Vec3 way = currTipPos - origin_;
    const float length = Length(way);
    // A tip that has fallen onto the origin has no direction, so it takes that of the rest.
    currTipPos = origin_ + (length > kNothing ? way / length : rest_) * springLength;
}

// Answers whether it was that deep in one.
bool YureBone::KeepOutOf(std::span<const YureSurroundings::Ball> balls, float depth, float push) {
    bool wasDeep = false;
    for (const YureSurroundings::Ball& ball : balls) {
        const Vec3 away = currTipPos - ball.centre;
        const float reach = radius + ball.radius - depth;
        // A reach of 0 or less comes from a ball and a tip smaller than the depth allowed; it
        // would make no sense as a divisor below.
        if (reach <= 0 || Dot(away, away) >= reach * reach) continue;
        // With a reach of 0.1 m and the tip 0.06 m from the centre, a full push adds 0.4 of that
        // way and ends at 0.084 m, before the resize. Further tries bring it closer to the edge.
        currTipPos += away * (push * (1 - Length(away) / reach));
        ResizeBone();
        wasDeep = true;
    }
    return wasDeep;
}

// The player comes before the ground: a tip that shies away is not lifted in the same step. The
// zero put in for a missing player is never used, as the condition asks for one.
void YureBone::GiveWay(const YureSurroundings& around) {
    const Vec3 away = currTipPos - around.player.value_or(Vec3{});
    if (TouchPlayer && around.player && Dot(away, away) < kPlayerIsNear)
        currTipPos += away * kShyness;
    else if (around.ground && currTipPos.y - radius < *around.ground)
        currTipPos.y = *around.ground + radius;
    else
        return;
    ResizeBone();
}

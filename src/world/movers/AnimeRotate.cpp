/*
 * Adds up an angle frame by frame and lays it over the angles that the object began with, so the
 * other two axes keep theirs.
 */
#include "world/movers/AnimeRotate.h"

#include "engine/Game.h"

#include <algorithm>

namespace {

constexpr float kFullPace = 130, kSlowestPace = 10;
constexpr float kSoftShare = 0.2f; // of each side of a swing

} // namespace

void AnimeRotate::Created() {
    start_ = object->LocalAngles();
    if (!plus) speed = -speed;
}

void AnimeRotate::Frame() {
    Kaiten += speed * TimeNum * Game::Instance().time.Delta;
    if (reverse)
        Swing();
    else if (loop)
        Kaiten = std::fmod(Kaiten, RotateV);
    Vec3 angles = start_;
    angles[KaitenJiku] += Kaiten;
    object->SetLocalAngles(angles);
}

void AnimeRotate::Swing() {
    const float left = RotateV - std::abs(Kaiten);
    // With RotateV at 90 the last 18 degrees are slow: 9 left give a pace of 65. The lower limit
    // keeps the swing from stalling before it turns.
    if (ReverseSoft)
        TimeNum = std::clamp(left / (RotateV * kSoftShare) * kFullPace, kSlowestPace, kFullPace);
    if (left >= 0) return;
    Kaiten = std::copysign(RotateV, Kaiten);
    // The sign is set against the side reached, not flipped, so the way back is right whatever it
    // was.
    speed = std::copysign(speed, -Kaiten);
}

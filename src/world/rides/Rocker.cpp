/*
 * Swings its object about Axis on a sine, whose width grows towards Widest while a seat is taken
 * and shrinks afterwards.
 */
#include "world/rides/Rocker.h"

#include "actions/SitObject.h"
#include "engine/Game.h"

#include <algorithm>

namespace {

constexpr float kAtRest = 0.2f; // degrees

} // namespace

void Rocker::Frame() {
    const bool isTaken = std::ranges::any_of(Seats, [](auto& seat) { return seat->isSitting(); });
    if (!isTaken && width_ == 0) return;
    const float seconds = Game::Instance().time.Delta;
    width_ = Blend(width_, isTaken ? Widest : 0, Covered(seconds, Slowness));
    time_ = std::fmod(time_ + seconds, Period);
    // Cuts off the tail of the fading. With both at 0 the object stands exactly at rest_, and the
    // next frames return early.
    if (!isTaken && width_ < kAtRest) width_ = time_ = 0;
    object->SetLocalRotation(rest_ * About(Axis, width_ * std::sin(2 * kPi * time_ / Period)));
}

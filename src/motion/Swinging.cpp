/*
 * Cuts frames of varying length into equal steps and hands them to whatever hangs loose. LateFrame
 * asks in turn whether it is on, watched and allowed by the options; only then does time count, so
 * nothing piles up while nobody looks. A frame then ends in Sway with the steps due, or in
 * FollowClips without one. Each stop leaves isResting_ set, for HasTurnedAtOnce to read and clear.
 */
#include "motion/Swinging.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "persistence/settings/SettingManager.h"

#include <utility>

namespace {

constexpr float kEarly = 0.1f; // of a step: frames of the same length get one each
constexpr int kMostSteps = 4;  // a frame
constexpr float kMostFelt = 3; // metres a second
constexpr float kJerk = 70;    // degrees a frame

// Of the wind's levels, and that of the usual one.
constexpr float kStrengths[] = {0, 1.2f, 3.7f, 8, 10, 15, 30}, kUsual = 3.7f;

} // namespace

void Swinging::StopYure(bool bl) {
    Rest();
    isResting_ = true;
    if (bl) SetEnabled(false);
}

bool Swinging::IsWatched() const {
    if (!Game::Instance().visibility.isLookedAt) return false;
    const MeshRenderer* renderer = isRendered.Get();
    if (!renderer) return true;
    const Camera* camera = renderer->IsSeen() ? Game::Instance().visibility.Main() : nullptr;
    return camera && Distance(camera->object->Position(), object->Position()) < Range;
}

void Swinging::LateFrame() {
    if (!ON) return StopYure(true);
    if (!IsWatched()) return;
    if (isPlayer && !SettingManager::Chosen().HairPhysics) {
        if (!isResting_) StopYure(false);
        return;
    }
    const float seconds = Game::Instance().time.Delta;
    gone_ += seconds;
    waiting_ += seconds;
    // With 0.0155 s waiting, 0.93 + 0.1 gives one step, and waiting_ goes on at -0.0012. Steps
    // beyond kMostSteps are dropped, not made up for later.
    const int steps = int(waiting_ / kStep + kEarly);
    waiting_ -= float(steps) * kStep;
    if (steps > 0)
        Sway(std::min(steps, kMostSteps), std::exchange(gone_, 0.f));
    else
        FollowClips();
}

// A way of 3 m/s is felt by half: 0.05 / (0.05 + 0.05) in a sixtieth. Faster ones come near 3 m/s
// felt, but never reach it.
float Swinging::FeltShare(Vec3 way, float seconds) {
    return kMostFelt * seconds / (kMostFelt * seconds + Length(way));
}

Quat Swinging::Downwind() { return Turned({0, float(SettingManager::Chosen().windRotation), 0}); }

float Swinging::WindStrength() { return kStrengths[SettingManager::Chosen().windPower] / kUsual; }

bool Swinging::HasTurnedAtOnce(const Object& anchor) {
    const Quat turn = anchor.Parent() ? anchor.Parent()->Rotation() : Quat{};
    // Must run even after a rest: inside the || below it would be skipped, and an old turn would
    // be left to compare with.
    const bool isJerked = AngleBetween(turn, std::exchange(anchorTurn_, turn)) > kJerk;
    return std::exchange(isResting_, false) || isJerked;
}

void HairPhysicsONOFF(bool b) {
    for (Swinging* each : Game::Instance().world.FindAll<Swinging>(Among::All)) {
        if (!each->isPlayer || !each->ON) continue;
        if (b)
            each->SetEnabled(true);
        else
            each->StopYure(true);
    }
}

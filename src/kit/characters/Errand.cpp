/*
 * Leads a walker to a goal, straight if nothing is in between and by the corners of a navigation
 * path otherwise. The constructor fills corners_, and Next, called with the time passed, uses them
 * up from the front and answers with direction and speed.
 */
#include "kit/characters/Errand.h"

#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Ability.h"

namespace {

constexpr float kArrived = 0.06f, kCorner = 0.25f; // metres
constexpr float kMostSeconds = 4;                  // for a stretch of the way
constexpr float kFastest = 1.5f;                   // metres a second
constexpr float kBrake = 4;                        // a second

// The sphere's underside is at knee + radius / 2: with 0.4 and 0.3 that is 0.55 metres up, and
// lower things do not block.
bool IsFree(const Object& walker, Vec3 to, float knee, float radius) {
    const Vec3 from = walker.Position(), way = to - from;
    return !Game::Instance().physics.SphereCast(from + Vec3{0, knee + radius, 0}, radius / 2, way,
                                                Length(way),
                                                {.mask = Layer::kGround, .ignore = &walker});
}

} // namespace

Errand::Errand(Ability& ability, const Goal& goal, float knee, float radius)
    : ability_(ability), goal_(goal) {
    const Object& walker = *ability.object;
    if (!IsFree(walker, goal.position, knee, radius))
        corners_ =
            Game::Instance().navigation.PathBetween(walker.Position(), goal.position).corners;
    // The goal is added even when no path was found, so Next has a corners_[0] to read.
    corners_.push_back(goal.position);
}

Ability* Errand::For() const { return ability_.Get(); }

Errand::Stride Errand::Next(Vec3 from, float seconds) {
    seconds_ += seconds;
    while (corners_.size() > 1 && Length(Level(corners_[0] - from)) < kCorner) {
        corners_.erase(corners_.begin());
        seconds_ = 0;
    }
    const Vec3 way = Level(corners_[0] - from);
    const float far = Length(way);
    // Stays true once set, even if the walker is moved away. Returning before the division also
    // keeps far from being zero there.
    isReached_ |= far < kArrived || seconds_ > kMostSeconds;
    if (isReached_) return {};
    const bool isLast = corners_.size() == 1;
    // Braking starts 0.375 metres before the goal; at 0.2 metres the speed is 0.8. goal_.slowest
    // must not exceed kFastest, or the clamp is undefined.
    return {way / far, isLast ? std::clamp(far * kBrake, goal_.slowest, kFastest) : kFastest};
}

/*
 * Looks at a loose thing once a second and sets it back, lets it float or puts it to sleep, in
 * that order. InTown corrects a mere position, so it also serves for places read from a save.
 */
#include "props/pickups/StaysInTown.h"

#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/RigidBody.h"
#include "math/Bounds.h"
#include "world/water/Water.h"

namespace {

constexpr Bounds kWorld{{-5000, -20, -5000}, {5000, 1000, 5000}}; // no ground lies deeper
constexpr float kSeconds = 1;
constexpr Vec3 kAbove{0, 0.5f, 0};

// Nobody dives to the bottom of the sea.
void FloatUp(RigidBody& body) {
    const Vec3 at = body.object->Position();
    // What has no gravity is taken to be afloat already, so later looks leave it alone.
    const Water* water = body.HasGravity() ? Water::At(at) : nullptr;
    if (!water || water->DontSwim) return;
    body.SetGravity(false);
    body.SetVelocity({});
    body.SetConstraints(Freeze::PositionY | Freeze::Rotation);
    body.object->SetPosition({at.x, water->FogHeight, at.z});
}

} // namespace

Vec3 InTown(Vec3 at) {
    if (kWorld.Has(at)) return at;
    const Vec3 inside = Max(kWorld.lo, Min(kWorld.hi, at));
    const Vec3 ground{inside.x, 0, inside.z};
    // Something at a height of -25 is sought from height 0, first within 20 metres and farther out
    // only if no way is found.
    for (const float radius : {20.f, 200.f, 10'000.f})
        if (const auto way = Game::Instance().navigation.Nearest(ground, radius))
            return *way + kAbove;
    return ground + kAbove;
}

// A corner moves also when the thing only turns.
bool StaysInTown::HasStayed() {
    constexpr float kStill = 0.05f; // metres
    const Vec3 now = object->ToWorld(Vec3{1});
    // The first look has nothing to compare with, so it says no.
    const auto before = std::exchange(corner_, now);
    return before && Distance(*before, now) < kStill;
}

void StaysInTown::Look() {
    After(kSeconds, &StaysInTown::Look);
    const Vec3 at = object->Position(), there = InTown(at);
    auto* body = object->Get<RigidBody>();
    if (at != there) {
        object->SetPosition(there);
        if (body) body->SetVelocity({});
    }
    if (!body) return;
    FloatUp(*body);
    // Otherwise one flower would keep a whole bed awake.
    if (HasStayed()) body->Sleep();
}

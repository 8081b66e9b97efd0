/*
 * Gathers a car's collisions and settles them in batches. CollisionEnter counts those that are
 * hard enough and remembers the hardest; Suffer, which waits at most once at a time, turns that
 * one into effect, sound and dent, and the count into lost health. Then both start again from 0.
 */
#include "kit/vehicles/VehicleImpacts.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Impact.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleDamage.h"

namespace {

constexpr float kDamage = 5; // of each impact

} // namespace

void VehicleImpacts::CollisionEnter(const Collision& collision) {
    auto* car = object->Get<VehicleController>();
    const auto* body = object->Get<RigidBody>();
    if (!car || !body || !car->IsSeen() || !std::isfinite(collision.normal.x)) return;
    const std::string& other = collision.other.object->tag;
    // Comes before the test of the force, so that even a soft bump wakes a parked car.
    if (other == "Car" || other == "Attack") Wake(*car);
    const float change = collision.impulse / body->Mass();
    if (change < LeastChange) return;
    ++impacts_;
    if (change > hardest_) {
        hardest_ = change;
        point_ = collision.point;
        way_ = collision.normal;
    }
    const double now = Game::Instance().time.Now;
    // With the last batch at 10.0 and a hit at 10.1, this waits 0.2 s; after a longer pause it
    // waits 0.
    if (!IsWaiting(&VehicleImpacts::Suffer))
        After(float(std::max(last_ + Interval - now, 0.0)), &VehicleImpacts::Suffer);
}

void VehicleImpacts::Wake(VehicleController& car) const {
    if (car.IsEnabled() || car.BrokenFlag) return;
    object->Get<RigidBody>()->SetKinematic(false);
    car.SetEnabled(true);
}

void VehicleImpacts::Suffer() {
    last_ = Game::Instance().time.Now;
    ShowEffect("Effect/Crash", point_, way_);
    Game::Instance().audio.PlayAt("Crash", point_, std::min(hardest_ / 10, 1.f));
    if (auto* damage = object->Get<VehicleDamage>()) damage->Dent(point_, way_ * hardest_);
    // Three impacts cost 15, however hard they were. The exchange empties the count for the next
    // batch.
    const float amount = kDamage * float(std::exchange(impacts_, 0));
    hardest_ = 0;
    if (auto* health = object->Get<Health>())
        health->Damage({.amount = amount, .position = object->Position()});
}

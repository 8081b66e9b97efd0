/*
 * Puts an invisible bar across a doorway when a vehicle's box wider than it enters the trigger.
 * OpenAgain then looks once a second and takes the bar away when no such box is within 4 metres.
 */
#include "world/doors/CarStop.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleController.h"
#include "props/pickups/LetLie.h"

namespace {

constexpr float kNear = 4, kLooks = 1;    // metres, seconds
constexpr float kThick = 0.2f, kHigh = 6; // metres: nothing is pushed over or below it

} // namespace

bool CarStop::IsTooWide(const Collider& other) const {
    const auto* hull = dynamic_cast<const BoxCollider*>(&other);
    // Only box colliders are measured: at a Width of 1, a hull 1.8 wide is stopped and one 0.6
    // wide is not.
    return hull && hull->Size.x > Width && other.object->GetAbove<VehicleController>();
}

void CarStop::TriggerEnter(Collider& other) {
    if (!IsTooWide(other)) return;
    // Made for the first wide car and afterwards only switched on and off.
    if (!bar_) {
        bar_ = object->AddChild("Bar");
        bar_->Add<BoxCollider>([&](BoxCollider& bar) { bar.Size = {Width, kHigh, kThick}; });
        LetPeoplePass(*bar_);
    }
    bar_->SetActive(true);
    // Another car starts the wait afresh, so only one look is pending.
    Cancel(&CarStop::OpenAgain);
    After(kLooks, &CarStop::OpenAgain);
}

void CarStop::OpenAgain() {
    const auto near = Game::Instance().physics.OverlapSphere(object->Position(), kNear,
                                                             {.mask = Layer::Bit(Layer::Vehicle)});
    if (std::ranges::any_of(near, [&](const Collider* one) { return IsTooWide(*one); }))
        After(kLooks, &CarStop::OpenAgain);
    else
        bar_->SetActive(false);
}

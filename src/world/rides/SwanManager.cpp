/*
 * Compares the position in cPos with a box around the pond whenever the schedule calls Check.
 * Inside it the boats come out one by one, 0.1 s apart; outside it they vanish together, except
 * those in use.
 */
#include "world/rides/SwanManager.h"

#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "engine/time/Routines.h"
#include "math/Bounds.h"

namespace {

constexpr Bounds kNear{{-263, 5.5f, -193}, {-110, 1e6f, -20.4f}}; // from the bed of the pond up

bool IsTaken(const Object& boat) {
    const std::vector<SitObject*> seats = boat.GetAllBelow<SitObject>(Among::All);
    return std::ranges::any_of(seats, &SitObject::isSitting);
}

} // namespace

void SwanManager::Created() {
    System().schedule->On(FrameSchedule::Slot::SwanBoats, *this, &SwanManager::Check);
}

void SwanManager::Check() { kNear.Has(System().cPos) ? SwanShow() : SwanHide(); }

void SwanManager::SwanShow() {
    // One boat that is still in is enough to go through the whole row; those already out stay as
    // they are.
    if (!std::ranges::all_of(SwanS, [](auto& boat) { return boat->IsOwnActive(); }))
        Start(Launch());
}

Routine SwanManager::Launch() {
    for (const Ref<Object>& boat : SwanS) {
        boat->SetActive(true);
        co_await Seconds(0.1f);
    }
}

void SwanManager::SwanHide() {
    // A taken boat is asked again at each later Check, so it goes in once its seats are empty and
    // the player is away.
    for (const Ref<Object>& boat : SwanS)
        if (boat->IsOwnActive() && !IsTaken(*boat)) boat->SetActive(false);
}

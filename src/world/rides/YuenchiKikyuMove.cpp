#include "world/rides/YuenchiKikyuMove.h"

#include "world/rides/Rider.h"

namespace {

constexpr float kBoarding = 1.5f; // seconds

} // namespace

void YuenchiKikyuMove::TriggerEnter(Collider& other) {
    if (!RiderOf(other) || IsEnabled() || IsWaiting(&YuenchiKikyuMove::MoveStartInvoke)) return;
    After(kBoarding, &YuenchiKikyuMove::MoveStartInvoke);
}

// It does not leave without whoever has thought better of it.
void YuenchiKikyuMove::TriggerExit(Collider& other) {
    if (RiderOf(other)) Cancel(&YuenchiKikyuMove::MoveStartInvoke);
}

void YuenchiKikyuMove::ShowFlight(bool flies) {
    for (const Ref<Object>& part : {Gate, FireTrm})
        if (part) part->SetActive(flies);
}

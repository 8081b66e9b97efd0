#include "vehicles/Grips.h"

namespace {

// From the wrist to the palm, and from the ankle to the sole, as the limbs reach.
constexpr Vec3 kToTip[] = {{-0.07f, 0, 0}, {0.07f, 0, 0}, {0, -0.08f, 0}, {0, -0.08f, 0}};

} // namespace

void TakeHold(Object& rider, Limb limb, Object* point, float seconds) {
    auto* limbs = rider.Get<CharacterIK>();
    if (!limbs) return;
    if (!point) return limbs->Release(limb, seconds);
    limbs->Reach(limb, {.Target = *point, .Place = kToTip[size_t(limb)], .Turn = Quat{}}, seconds);
}

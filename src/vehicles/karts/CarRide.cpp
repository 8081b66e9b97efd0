/*
 * Finds a kart near the character, hands over its controls, and puts feet and hands where a
 * driver's belong. CanStartAbility stores the kart it found, and Vehicle, CarSpeedInt and Take
 * work from that reference; Take uses it unchecked, so it needs a kart chosen before.
 */
#include "vehicles/karts/CarRide.h"

#include "vehicles/Grips.h"
#include "vehicles/InReach.h"

namespace {

constexpr float kKmh = 3.6f; // in a metre a second
constexpr Vec3 kSides[] = {{1.1f, 0, 0}, {-1.1f, 0, 0}}, kEnds[] = {{0, 0, -1.5f}, {0, 0, 1.8f}};
constexpr Vec3 kLeftHand{-0.13f, 0.03f, 0.03f}, kRightHand{0.13f, 0.03f, 0.03f}; // on the rim

} // namespace

CarRide::CarRide() { SetIndicator("prompt.Drive"); }

Object* CarRide::Vehicle() const {
    return m_CarRideableObject ? m_CarRideableObject->object.Get() : nullptr;
}

std::optional<int> CarRide::CarSpeedInt() const {
    if (!Vehicle()) return {};
    // The cast cuts the fraction off: 10.5 metres a second are 37.8, returned as 37.
    return int(Vehicle()->Get<PlayerCar>()->mySpeed * kKmh);
}

bool CarRide::CanStartAbility() {
    if (!CanDrive()) return false;
    m_CarRideableObject = NearestInReach<CarRideableObject>(*object);
    return bool(m_CarRideableObject);
}

void CarRide::Take(bool drives) {
    m_CarRideableObject->InputON(drives);
    TakeHold(*object, Limb::LeftFoot, drives ? Vehicle()->Below("leftFoot") : nullptr);
    TakeHold(*object, Limb::RightFoot, drives ? Vehicle()->Below("rightFoot") : nullptr);
    Object* wheel = drives ? Vehicle()->Below("SteeringWheel") : nullptr;
    auto* limbs = object->Get<CharacterIK>();
    // By now the controls and the feet are settled; without CharacterIK only the hands and the
    // back are left out.
    if (!limbs) return;
    limbs->FootIKON = !drives; // the road is not what the feet rest on
    limbs->BackGoesAlong = drives;
    for (const auto& [limb, place] :
         {std::pair(Limb::LeftHand, kLeftHand), std::pair(Limb::RightHand, kRightHand)})
        wheel ? limbs->Reach(limb, {.Target = *wheel, .Place = place}) : limbs->Release(limb);
}

std::vector<StandingRoom::Places> CarRide::Beside() const { return {kSides, kEnds}; }

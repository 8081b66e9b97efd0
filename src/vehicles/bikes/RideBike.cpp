/*
 * Lets a character ride the nearest bike in reach. CanStartAbility picks the bike and remembers it
 * in m_BikeController; Take then hands over or gives back everything that depends on having a
 * rider: control, sounds, ramming, gun, lamps and animation. The remaining methods answer from the
 * remembered bike, and most of them allow for there being none.
 */
#include "vehicles/bikes/RideBike.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "kit/characters/items/SimpleTurret.h"
#include "motion/sway/YureManager.h"
#include "vehicles/InReach.h"
#include "vehicles/Lamps.h"
#include "vehicles/Siren.h"
#include "vehicles/bikes/BikeAnimation.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/BikeLamps.h"
#include "vehicles/bikes/BikeSounds.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"

namespace {

// As seen from the saddle.
constexpr Vec3 kBeside[] = {{1, 0, 0}, {-1, 0, 0}}, kEnds[] = {{0, 0, -1.6f}, {0, 0, 1.9f}};

} // namespace

RideBike::RideBike() { SetIndicator("prompt.RideBike"); }

Object* RideBike::Vehicle() const {
    return m_BikeController ? m_BikeController->object.Get() : nullptr;
}

// There must be a bike: SeatedState checks that before it asks.
bool RideBike::IsOfThePolice() const { return Vehicle()->name.find("Police") != std::string::npos; }

// The fraction is cut off, so 59.9 shows as 59; without a bike there is no number at all.
std::optional<int> RideBike::CarSpeedInt() const {
    return m_BikeController ? std::optional(int(m_BikeController->speed)) : std::nullopt;
}

bool RideBike::Offers(std::string_view button) const {
    if (!m_BikeController) return false;
    if (button == "CarLight") return System().clock->isMidnight();
    if (button == "AttackCar") return m_BikeController->AttackButtonON;
    if (button == "ShiftUp" || button == "ShiftDown")
        return !m_BikeController->engine.automaticGear;
    return button == "Nitro" || SeatedDriver::Offers(button);
}

bool RideBike::CanStartAbility() {
    if (!CanDrive()) return false;
    m_BikeController = NearestInReach<BikeControl>(*object);
    // A wrecked bike is refused until it is mended.
    return m_BikeController && !m_BikeController->BrokenFlag;
}

void RideBike::Take(bool rides) {
    // It works on the bike that CanStartAbility found, both for getting on and for getting off, so
    // that must still be set.
    Object& bike = *m_BikeController->object;
    m_BikeController->SetRidden(rides);
    auto& sounds = *bike.Get<BikeSounds>();
    rides ? sounds.PlaySound() : sounds.StopSound();
    auto& attack = *bike.Get<CarAttack>();
    if (!rides) attack.ChatOFF();
    attack.isPlayer = rides;
    // While ridden, the rider answers for whom the bike hits; afterwards the bike itself does. The
    // gun below copies the originator from here, so it has to come second.
    attack.SetAttacker(rides ? object.Get() : &bike);
    if (auto* gun = bike.Get<SimpleTurret>()) gun->Originater = attack.m_Originator;
    if (auto* cars = CarManager::Instance()) cars->HangSpotLight(rides ? &bike : nullptr);
    SwitchLamps(rides);
    HairPhysicsONOFF(!rides);
    // The animation lives on the rider, not on the bike, and only for the length of the ride.
    if (rides)
        object->Add<BikeAnimation>([&](BikeAnimation& rider) { rider.myBike = bike; });
    else if (auto* rider = object->Get<BikeAnimation>())
        rider->Destroy();
}

void RideBike::SwitchLamps(bool rides) {
    const Object& bike = *m_BikeController->object;
    if (!rides) bike.Get<Siren>()->SirenOFF();
    // Getting on sets the headlight by the hour. Getting off by day turns it off, while at night
    // it is left alone, so a lit bike stays lit.
    if (rides || !IsNight()) bike.Get<BikeLamps>()->HeadLampONOFF(IsNight()); // parked: as it was
}

std::vector<StandingRoom::Places> RideBike::Beside() const { return {kBeside, kEnds}; }

std::string_view RideBike::SeatedState() const {
    if (!m_BikeController) return {};
    return IsOfThePolice() ? "RideBikePolice.Stand" : "RideBike.Stand";
}

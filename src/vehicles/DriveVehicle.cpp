/*
 * Lets a character take the wheel of a car, whether the player or somebody else. The vehicle comes
 * from CanStartAbility, which looks for the nearest in reach, or from SitAtWheel, which is told
 * it. Take switches everything that belongs to driving on or off with one flag: controls, sound,
 * ramming, water jet, lamps, hair and hands. CarAttack remembers who drives, and by that a
 * newcomer finds the driver to throw out. Car() needs a vehicle, so whatever may run without one
 * tests m_VehicleController first.
 */
#include "vehicles/DriveVehicle.h"

#include "actions/combat/ImpulseTrigger.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleInput.h"
#include "motion/sway/YureManager.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Flight.h"
#include "persistence/texts/Localize.h"
#include "vehicles/Grips.h"
#include "vehicles/InReach.h"
#include "vehicles/VehicleTireEffects.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/traffic/USR_AICar.h"

namespace {

constexpr float kKmh = 3.6f;      // in a metre a second
// Speeds are cut down to whole numbers, so more than 229 means 230 at least.
constexpr int kDaring = 229;      // km/h
constexpr float kHeardWithin = 4; // metres
constexpr Vec3 kLeftHand{-0.15f, 0.03f, 0.04f}, kRightHand{0.15f, 0.03f, 0.04f}; // on the rim

// As seen from the driver's seat, which is on the right: the own door first, then the other one.
constexpr Vec3 kOwnDoor[] = {{1.05f, 0, 0.1f}, {1.05f, 0, -0.6f}, {1.05f, 0, 0.8f}};
constexpr Vec3 kOtherDoor[] = {{-1.9f, 0, 0.1f}, {-1.9f, 0, -0.8f}, {-1.9f, 0, 0.8f}};
constexpr Vec3 kEnds[] = {{-0.4f, 0, 3}, {-0.4f, 0, -3.4f}, {-0.4f, 0, -4}};

bool IsCalled(const Object& object, std::initializer_list<std::string_view> words) {
    return std::ranges::any_of(
        words, [&](std::string_view word) { return object.name.find(word) != std::string::npos; });
}

} // namespace

Object* DriveVehicle::Vehicle() const {
    return m_VehicleController ? m_VehicleController->object.Get() : nullptr;
}

bool DriveVehicle::IsOfThePolice() const { return IsCalled(Car(), {"PatoCar"}); }

// No value means not at a wheel, which is different from standing still; CarHealth tells drivers
// from passengers by it. Reversing counts as speed too: -10 metres a second gives 36.
std::optional<int> DriveVehicle::CarSpeedInt() const {
    if (!m_VehicleController) return {};
    return int(std::abs(m_VehicleController->Speed()) * kKmh);
}

bool DriveVehicle::Offers(std::string_view button) const {
    if (!m_VehicleController) return false;
    // The button for the lights is there at midnight only, the one for the jet if the model has
    // that node.
    if (button == "CarLight") return System().clock->isMidnight();
    if (button == "WaterJet") return Car().Below("WaterJet");
    return SeatedDriver::Offers(button);
}

bool DriveVehicle::CanStartAbility() {
    if (!CanDrive()) return false;
    // Stays set even if the answer is no, as with a broken car. Having a vehicle therefore does
    // not mean driving it; m_Active tells that.
    m_VehicleController = NearestInReach<VehicleController>(*object);
    return m_VehicleController && !m_VehicleController->BrokenFlag;
}

DriveVehicle& DriveVehicle::SitAtWheel(Object& driver, Object& car) {
    auto* drive = driver.Get<DriveVehicle>();
    if (!drive) drive = &driver.Add<DriveVehicle>();
    if (auto* mind = driver.Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop, drive);
    // The vehicle has to be known before the ability starts, since this way does not search for
    // one.
    drive->m_VehicleController = car.Get<VehicleController>();
    drive->StartAbility(true);
    return *drive;
}

void DriveVehicle::ThrowOutDriver() {
    const auto* ramming = Car().Get<CarAttack>();
    // Take enters the driver here and puts the car itself back at the end, so an empty car yields
    // nobody to throw out.
    const Ref<Object> driver = ramming ? ramming->GetAttacker() : nullptr;
    auto* drive = driver ? driver->Get<DriveVehicle>() : nullptr;
    // The attacker may by now drive something else or be the newcomer, and neither is to be
    // robbed.
    if (!drive || drive == this || drive->Vehicle() != &Car()) return;
    drive->StopAbility(true);
    Rob(*driver);
}

void DriveVehicle::Rob(Object& owner) {
    if (auto* mind = owner.Get<CharacterAI>()) {
        // The robber is named as attacker first, so that the owner knows them when the flight
        // begins.
        mind->AttackerAdd(object.Get());
        RunawayStart(*mind);
    }
    if (auto* status = owner.Get<CharacterStatus>()) status->SetShapeEyeSmall();
    if (auto* voice = owner.Get<ChatEvent>())
        voice->Answer(Localize::FindChat("我的车被抢了!"), kHeardWithin);
}

void DriveVehicle::Take(bool drives) {
    if (drives) {
        // Has to run before SetAttacker below, which overwrites the record of who was driving.
        ThrowOutDriver();
        auto* route = Car().Get<USR_AICar>();
        // A driver who belongs to the car's route is asked for only when the player takes over.
        if (Object* owner = route && IsPlayer() ? route->LoseDriver() : nullptr) Rob(*owner);
        // Set on getting in alone, so that getting out gives back the spotlight and the hair even
        // if IsPlayer has changed meanwhile.
        isPlayersDrive_ = IsPlayer();
    }
    Object& car = Car();
    // The input is on for the player and the route for everybody else, so the two do not steer at
    // once.
    if (auto* input = car.Get<VehicleInput>()) input->SetEnabled(drives && IsPlayer());
    if (auto* audio = car.Get<VehicleAudio>()) audio->SetEnabled(drives);
    m_VehicleController->SetDriven(drives);
    if (auto* route = car.Get<USR_AICar>()) route->SetEnabled(drives && !IsPlayer());
    if (auto* ramming = car.Get<CarAttack>()) {
        if (!drives) ramming->ChatOFF();
        ramming->SetAttacker(drives ? object.Get() : &car);
        ramming->AttackSwitch(drives, true);
        ramming->isPlayer = drives && IsPlayer();
    }
    if (auto* jet = car.GetBelow<ImpulseTrigger>(Among::All)) {
        jet->Attacker = drives ? object : Ref<Object>{};
        // Otherwise the jet would go on running after the driver has left.
        if (!drives) jet->object->SetActive(false);
    }
    SwitchLamps(drives);
    if (isPlayersDrive_) HairPhysicsONOFF(!drives);
    // Without a wheel, on getting out or because the model has none, both hands are let go.
    Object* wheel = drives ? car.Below("SteeringWheel") : nullptr;
    auto* limbs = object->Get<CharacterIK>();
    if (!limbs) return;
    limbs->BackGoesAlong = drives;
    for (const auto& [limb, place] :
         {std::pair(Limb::LeftHand, kLeftHand), std::pair(Limb::RightHand, kRightHand)})
        wheel ? limbs->Reach(limb, {.Target = *wheel, .Place = place}) : limbs->Release(limb);
}

void DriveVehicle::SwitchLamps(bool drives) {
    auto* cars = CarManager::Instance();
    // There is one spotlight to hang, so drives that are not the player's leave it alone.
    if (cars && isPlayersDrive_) cars->HangSpotLight(drives ? &Car() : nullptr);
    if (auto* lamps = Car().Get<VehicleTireEffects>()) lamps->SetDriven(drives);
}

bool DriveVehicle::Move() {
    SeatedDriver::Move();
    // Tested again after the base class has moved, before Car() is used.
    if (!m_Active || !m_VehicleController) return false;
    // At 63.9 metres a second it is 230.04 km/h, cut to 230, and the trophy is won. It takes a car
    // with "Sports" in its name.
    if (IsCalled(Car(), {"Sports"}) && CarSpeedInt() > kDaring && TrophyManager::Instance())
        TrophyManager::Instance()->MissionClear(Trophy::ID::Car230kmh);
    return false;
}

std::vector<StandingRoom::Places> DriveVehicle::Beside() const {
    return {kOwnDoor, kOtherDoor, kEnds};
}

std::string_view DriveVehicle::SeatedState() const {
    if (!m_VehicleController) return {};
    const auto* seats = Car().Get<VehicleTireEffects>();
    // Small drivers, and those with a Booster, take the common pose whatever the seats are.
    const bool isSmall = isCatButler(*object) || isChild(*object) || Booster();
    if (!seats || isSmall) return "Drive.Movement";
    switch (seats->seatType) {
    case VehicleTireEffects::SeatType::Keitora:
        return "Drive.drive_keitora";
    case VehicleTireEffects::SeatType::Miniban:
        return "Drive.drive_kyukyu";
    case VehicleTireEffects::SeatType::Sports:
        return "Drive.drive_sports";
    case VehicleTireEffects::SeatType::Compact:
    case VehicleTireEffects::SeatType::Sedan:
        return "Drive.Movement";
    }
    return {};
}

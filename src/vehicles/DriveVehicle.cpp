#include "vehicles/DriveVehicle.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleInput.h"
#include "motion/sway/YureManager.h"
#include "npc/fights/PoliceManager.h"
#include "vehicles/CarSitPoint.h"
#include "vehicles/Grips.h"
#include "vehicles/InReach.h"
#include "vehicles/Lamps.h"
#include "vehicles/VehicleTireEffects.h"
#include "vehicles/VehicleView.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"

namespace {

constexpr float kGetIn = 0.5f; // seconds
constexpr float kGrown = 0.1f; // of the own size
constexpr float kKmh = 3.6f;   // in a metre a second
constexpr int kDaring = 229;   // km/h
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

DriveVehicle::DriveVehicle() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
}

Object& DriveVehicle::Car() const { return *m_VehicleController->object; }

std::optional<int> DriveVehicle::CarSpeedInt() const {
    if (!m_VehicleController) return {};
    return int(std::abs(m_VehicleController->Speed()) * kKmh);
}

bool DriveVehicle::Offers(std::string_view button) const {
    if (!m_VehicleController) return false;
    if (button == "CarLight") return System().clock->isMidnight();
    return button == "WaterJet" && Car().Below("WaterJet");
}

void DriveVehicle::ShowView(Cameras& cameras) {
    if (SatOnFlag && m_VehicleController) SeeVehicle(cameras, &Car());
}

SitObject* DriveVehicle::SeatsForCompanions() const {
    return SatOnFlag && m_VehicleController ? Car().Get<SitObject>() : nullptr;
}

// Giants have no room, and whoever has shrunk does not reach the pedals, unless they are children.
bool DriveVehicle::SuitsTheSeat() const {
    const auto* status = object->Get<CharacterStatus>();
    if (!status) return true;
    const float size = object->LocalScale().y;
    return size <= status->OriginalSize + kGrown &&
           (size >= status->OriginalSize - kGrown || status->beChild);
}

bool DriveVehicle::CanStartAbility() {
    if (!IsPlayer() || !HasFreeHands(*object) || !SuitsTheSeat()) return false;
    m_VehicleController = NearestInReach<VehicleController>(*object);
    return m_VehicleController && !m_VehicleController->BrokenFlag;
}

void DriveVehicle::AbilityStarted() {
    if (SatOnFlag) return;
    if (!m_VehicleController) {
        m_Active = false;
        return;
    }
    SetOut(Car());
    Ability::AbilityStarted();
    TakeTheWheel(true);
    GetOn(kGetIn);
    CallThePolice();
}

void DriveVehicle::TakeTheWheel(bool drives) {
    Object& car = Car();
    for (Component* part :
         std::initializer_list<Component*>{car.Get<VehicleInput>(), car.Get<VehicleAudio>()})
        if (part) part->SetEnabled(drives);
    m_VehicleController->SetDriven(drives);
    if (auto* ramming = car.Get<CarAttack>()) {
        if (!drives) ramming->ChatOFF();
        ramming->SetAttacker(drives ? object.Get() : &car);
        ramming->AttackSwitch(drives, true);
        ramming->isPlayer = drives;
    }
    if (Object* jet = car.Below("WaterJet"); jet && !drives) jet->SetActive(false);
    SwitchLamps(drives);
    HairPhysicsONOFF(!drives);
    Object* wheel = drives ? car.Below("SteeringWheel") : nullptr;
    if (auto* limbs = object->Get<CharacterIK>())
        for (const auto& [limb, place] :
             {std::pair(Limb::LeftHand, kLeftHand), std::pair(Limb::RightHand, kRightHand)})
            wheel ? limbs->Reach(limb, {.Target = *wheel, .Place = place}) : limbs->Release(limb);
}

void DriveVehicle::SwitchLamps(bool drives) {
    if (auto* cars = CarManager::Instance()) cars->HangSpotLight(drives ? &Car() : nullptr);
    auto* lamps = Car().Get<VehicleTireEffects>();
    if (!lamps) return;
    if (!drives) lamps->SirenOFF();
    if (drives || !IsNight()) lamps->HeadLampONOFF(IsNight()); // a parked one keeps its light
    lamps->TailLampONOFF(drives);
}

void DriveVehicle::CallThePolice() const {
    auto* police = PoliceManager::Instance();
    if (police && IsCalled(Car(), {"PatoCar"}) && !IsCalled(*object, {"Keikan", "Shirobai"}))
        police->KeikanChase(true, object.Get());
}

bool DriveVehicle::Move() {
    Aboard::Move();
    if (!m_Active || !m_VehicleController) return false;
    if (IsCalled(Car(), {"Sports"}) && CarSpeedInt() > kDaring && TrophyManager::Instance())
        TrophyManager::Instance()->MissionClear(Trophy::ID::Car230kmh);
    return false;
}

const Object* DriveVehicle::Point() const {
    const auto* seats = m_VehicleController ? Car().Get<CarSitPoint>() : nullptr;
    const auto* sit = object->Get<Sit>();
    if (!seats) return nullptr;
    return &seats->DriversSeat(sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1);
}

std::vector<StandingRoom::Places> DriveVehicle::Beside() const {
    return {kOwnDoor, kOtherDoor, kEnds};
}

Hold DriveVehicle::HoldOn() const {
    return {.off = Hold::Weight | Hold::Freedom | Hold::Physics | Hold::Shape | Hold::Falling |
                   Hold::Navigation,
            .parent = const_cast<Object*>(Point()),
            .through = &Car()};
}

std::string_view DriveVehicle::GetDestinationState(AnimationLayer layer) {
    if (!SatOnFlag || !m_VehicleController) return {};
    if (layer != AnimationLayer::Base && layer != AnimationLayer::UpperBody) return {};
    const auto* seats = Car().Get<VehicleTireEffects>();
    if (!seats || IsCalled(*object, {"nekoS", "Child"})) return "Drive.Movement";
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

void DriveVehicle::AbilityStopped() {
    const Ref<Object> car = m_VehicleController ? &Car() : nullptr;
    if (car) TakeTheWheel(false);
    Aboard::AbilityStopped();
    if (auto* town = SystemManager::Instance(); town && town->m_Character == object.Get())
        SeeVehicle(*town->cameras, nullptr);
    m_VehicleController = nullptr;
    if (car) LeaveVehicle(*car);
}

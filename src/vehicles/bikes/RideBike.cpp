#include "vehicles/bikes/RideBike.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "kit/characters/items/SimpleTurret.h"
#include "motion/sway/YureManager.h"
#include "npc/fights/PoliceManager.h"
#include "vehicles/CarSitPoint.h"
#include "vehicles/InReach.h"
#include "vehicles/Lamps.h"
#include "vehicles/VehicleView.h"
#include "vehicles/bikes/BikeAnimation.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/BikeLamps.h"
#include "vehicles/bikes/BikeSounds.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"

namespace {

constexpr float kGetOn = 0.45f; // seconds
constexpr float kGrown = 0.1f;  // of the own size

// As seen from the saddle.
constexpr Vec3 kBeside[] = {{1, 0, 0}, {-1, 0, 0}}, kEnds[] = {{0, 0, -1.6f}, {0, 0, 1.9f}};

} // namespace

RideBike::RideBike() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
    SetIndicator("prompt.RideBike");
}

std::optional<int> RideBike::CarSpeedInt() const {
    return m_BikeController ? std::optional(int(m_BikeController->speed)) : std::nullopt;
}

bool RideBike::Offers(std::string_view button) const {
    if (!m_BikeController) return false;
    if (button == "CarLight") return System().clock->isMidnight();
    return button == "Nitro" || (button == "AttackCar" && m_BikeController->AttackButtonON);
}

void RideBike::ShowView(Cameras& cameras) {
    if (SatOnFlag && m_BikeController) SeeVehicle(cameras, m_BikeController->object.Get());
}

SitObject* RideBike::SeatsForCompanions() const {
    return SatOnFlag && m_BikeController ? m_BikeController->object->Get<SitObject>() : nullptr;
}

// Giants would crush it, and whoever has shrunk does not reach the bar, unless they are children.
bool RideBike::SuitsTheSeat() const {
    const auto* status = object->Get<CharacterStatus>();
    if (!status) return true;
    const float size = object->LocalScale().y;
    return size <= status->OriginalSize + kGrown &&
           (size >= status->OriginalSize - kGrown || status->beChild);
}

bool RideBike::CanStartAbility() {
    if (!IsPlayer() || !HasFreeHands(*object) || !SuitsTheSeat()) return false;
    m_BikeController = NearestInReach<BikeControl>(*object);
    return m_BikeController && !m_BikeController->BrokenFlag;
}

void RideBike::AbilityStarted() {
    if (SatOnFlag) return;
    if (!m_BikeController) {
        m_Active = false;
        return;
    }
    SetOut(*m_BikeController->object);
    Aboard::AbilityStarted();
    TakeTheBar(true);
    GetOn(kGetOn);
    CallThePolice();
}

void RideBike::TakeTheBar(bool rides) {
    Object& bike = *m_BikeController->object;
    m_BikeController->SetRidden(rides);
    auto& sounds = *bike.Get<BikeSounds>();
    rides ? sounds.PlaySound() : sounds.StopSound();
    auto& attack = *bike.Get<CarAttack>();
    attack.isPlayer = rides;
    attack.SetAttacker(rides ? object.Get() : &bike);
    if (auto* gun = bike.Get<SimpleTurret>()) gun->Originater = attack.m_Originator;
    if (auto* cars = CarManager::Instance()) cars->HangSpotLight(rides ? &bike : nullptr);
    SwitchLamps(rides);
    HairPhysicsONOFF(!rides);
    if (rides)
        object->Add<BikeAnimation>([&](BikeAnimation& rider) { rider.myBike = bike; });
    else if (auto* rider = object->Get<BikeAnimation>())
        rider->Destroy();
}

void RideBike::SwitchLamps(bool rides) {
    auto& lamps = *m_BikeController->object->Get<BikeLamps>();
    if (!rides) lamps.SirenOFF();
    if (rides || !IsNight()) lamps.HeadLampONOFF(IsNight()); // a parked one keeps its light
}

bool RideBike::Move() {
    Aboard::Move();
    return false;
}

bool RideBike::IsPoliceBike() const {
    return m_BikeController->object->name.find("Police") != std::string::npos;
}

void RideBike::CallThePolice() const {
    auto* police = PoliceManager::Instance();
    const bool isOfficer = object->name.find("Keikan") != std::string::npos ||
                           object->name.find("Shirobai") != std::string::npos;
    if (police && IsPoliceBike() && !isOfficer) police->KeikanChase(true, object.Get());
}

const Object* RideBike::Point() const {
    const auto* seats = m_BikeController ? m_BikeController->object->Get<CarSitPoint>() : nullptr;
    const auto* sit = object->Get<Sit>();
    if (!seats) return nullptr;
    return &seats->DriversSeat(sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1);
}

std::vector<StandingRoom::Places> RideBike::Beside() const { return {kBeside, kEnds}; }

Hold RideBike::HoldOn() const {
    return {.off = Hold::Weight | Hold::Freedom | Hold::Physics | Hold::Shape | Hold::Falling |
                   Hold::Navigation,
            .parent = const_cast<Object*>(Point()),
            .through = m_BikeController->object.Get()};
}

std::string_view RideBike::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    if (!SatOnFlag || !m_BikeController || !isOfBody) return {};
    return IsPoliceBike() ? "RideBikePolice.Stand" : "RideBike.Stand";
}

void RideBike::AbilityStopped() {
    const Ref<Object> bike = m_BikeController ? m_BikeController->object : nullptr;
    if (bike) TakeTheBar(false);
    Aboard::AbilityStopped();
    if (auto* town = SystemManager::Instance(); town && town->m_Character == object.Get())
        SeeVehicle(*town->cameras, nullptr);
    m_BikeController = nullptr;
    if (bike) LeaveVehicle(*bike);
}

/*
 * Puts somebody in the driver's seat of a car or motorbike and takes them off it again. Starting
 * the ability takes control of the vehicle, lays the booster and, for some, sets the police on
 * them; stopping it gives back control, booster and camera. Derived classes supply the vehicle
 * through Vehicle(), Take() and ForgetVehicle(). Seat, booster and hold are looked up through
 * Vehicle() on every call, so the vehicle must stay known until the last steps of getting off.
 */
#include "vehicles/Driver.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "kit/characters/CharacterController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/PoliceManager.h"
#include "vehicles/CarSitPoint.h"
#include "vehicles/Siren.h"
#include "vehicles/VehicleView.h"
#include "vehicles/fleet/CarManager.h"

namespace {

constexpr float kGetOn = 0.5f; // seconds

bool WearsPoliceUniform(const Object& who) {
    return Wears(who, "Keikan") || Wears(who, "Shirobai");
}

} // namespace

Driver::Driver() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
}

void SeatedDriver::ShowView(Cameras& cameras) {
    if (!SatOnFlag || !Vehicle()) return;
    // In the studio the player looks at the driver, so the usual camera goes round the vehicle;
    // elsewhere the vehicle's own camera takes over.
    if (System().controls->inStudio)
        SeeAboard(cameras, *Vehicle());
    else
        SeeVehicle(cameras, Vehicle());
}

// Go-karts have neither horn nor handbrake.
bool SeatedDriver::Offers(std::string_view button) const {
    return (button == "Siren" || button == "Handbrake") && Vehicle() && Vehicle()->Get<Siren>();
}

SitObject* SeatedDriver::SeatsForCompanions() const {
    return SatOnFlag && Vehicle() ? Vehicle()->Get<SitObject>() : nullptr;
}

bool SeatedDriver::CanDrive() const {
    return IsPlayer() && HasFreeHands(*object) && SuitsTheSeat();
}

// Giants have no room, and whoever has shrunk does not reach the pedals, unless they are children.
bool SeatedDriver::SuitsTheSeat() const {
    const auto* status = object->Get<CharacterStatus>();
    return !HasGrown(*object) && (!HasShrunk(*object) || status->beChild);
}

void SeatedDriver::AbilityStarted() {
    if (SatOnFlag) return;
    // With no vehicle the ability takes itself back here, before control, booster or police are
    // touched.
    if (!Vehicle()) {
        m_Active = false;
        return;
    }
    SetOut(*Vehicle());
    Driver::AbilityStarted();
    Take(true);
    LayBooster(true);
    GetOn(kGetOn);
    CallThePolice();
}

void SeatedDriver::AbilityStopped() {
    // Held separately, so that LeaveVehicle() still has it after ForgetVehicle().
    const Ref<Object> vehicle = Vehicle();
    if (vehicle) {
        Take(false);
        // The booster is found through the vehicle's seat, so this has to come before
        // ForgetVehicle().
        LayBooster(false);
    }
    Driver::AbilityStopped();
    if (auto* mind = object->Get<CharacterAI>()) GoOn(*mind, this);
    // The camera belongs to the player's character; when anybody else gets off, the view stays as
    // it is.
    if (auto* town = SystemManager::Instance(); town && town->m_Character == object.Get())
        SeeVehicle(*town->cameras, nullptr);
    ForgetVehicle();
    if (vehicle) LeaveVehicle(*vehicle);
}

bool SeatedDriver::Move() {
    Driver::Move();
    return false;
}

std::string_view SeatedDriver::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    return isOfBody && SatOnFlag ? SeatedState() : "";
}

void SeatedDriver::CallThePolice() const {
    auto* police = PoliceManager::Instance();
    // Either of the two outfits is enough to take a police vehicle unchased.
    if (police && IsPlayer() && IsOfThePolice() && !WearsPoliceUniform(*object))
        police->KeikanChase(true, object.Get());
}

Object* SeatedDriver::Seat() const {
    const auto* seats = Vehicle() ? Vehicle()->Get<CarSitPoint>() : nullptr;
    const auto* sit = object->Get<Sit>();
    if (!seats) return nullptr;
    // The seat depends on the driver's height; somebody without a Sit counts as Middle1.
    return &seats->DriversSeat(sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1);
}

Object* SeatedDriver::Booster() const {
    const Object* seat = Seat();
    return seat ? seat->Child("Booster") : nullptr;
}

void SeatedDriver::LayBooster(bool isThere) const {
    if (Object* booster = Booster()) booster->SetActive(isThere);
}

// Whoever else drives can be spoken to through the window.
Hold SeatedDriver::HoldOn() const {
    uint32_t off = Hold::Weight | Hold::Freedom | Hold::Physics | Hold::Falling | Hold::Navigation;
    if (IsPlayer()) off |= Hold::Shape;
    return {.off = off, .parent = Seat(), .through = Vehicle()};
}

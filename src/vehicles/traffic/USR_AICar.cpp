/*
 * Turns the room its sensor finds and the bends its tracker reports into steering, throttle and
 * brake. Step takes a limit from MaySpeed and acts on how far the speed is off it. The driver's
 * DefaultPoint doubles as a flag: AwaitDriver puts this car there while the driver is out, and
 * Enabled and LoseDriver clear it. Created stores the speed limit, because Step overwrites it and
 * Disabled has to give it back.
 */
#include "vehicles/traffic/USR_AICar.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/traffic/USR_AICarObstacleSensor.h"
#include "vehicles/traffic/USR_WaypointTracker.h"

namespace {

constexpr float kKmh = 3.6f;             // in a metre a second
constexpr float kSoft = 2.5f, kHard = 6; // metres a second lost each second
constexpr float kGap = 1.5f;             // metres to whatever it stops for
constexpr float kCreeping = 0.3f;        // metres a second
constexpr float kGas = 0.35f;            // no more is polite
constexpr float kLeeway = 0.4f;          // metres a second

} // namespace

// Braking way at a soft loss of speed, plus the gap: at 10 m/s, 100 / 5 + 1.5 = 21.5 metres.
float USR_AICar::ToStop(float speed) { return speed * speed / (2 * kSoft) + kGap; }

// Counts on hard braking and no gap: 10 m/s needs 100 / 12, about 8.3 metres.
bool USR_AICar::CanStop(float speed, float metres) { return speed * speed / (2 * kHard) < metres; }

const std::vector<NamedCall> USR_AICar::kCalls = {{"DriverIsAsked", &USR_AICar::AwaitDriver}};

void USR_AICar::Created() {
    vehicleController = object->Get<VehicleController>();
    MaxSpeedOriginal = vehicleController->speedLimit;
}

void USR_AICar::Started() {
    reach_ = object->Below("Reach");
    if (!Driver) return;
    DriveVehicle::SitAtWheel(*Driver, *object);
    mind_ = Driver->Get<CharacterAI>();
}

void USR_AICar::AwaitDriver() {
    if (mind_) mind_->m_CharacterStatus->DefaultPoint = object;
}

bool USR_AICar::IsDriverOut() const {
    return mind_ && mind_->m_CharacterStatus->DefaultPoint == object;
}

Object* USR_AICar::LoseDriver() {
    if (!IsDriverOut() || IsFollowing(*mind_)) return nullptr;
    mind_->m_CharacterStatus->DefaultPoint = nullptr; // there is only the road now
    return Driver.Get();
}

void USR_AICar::Enabled() {
    if (mind_) mind_->m_CharacterStatus->DefaultPoint = nullptr;
    tracker->Set();
    obstacleSensor->SetEnabled(true);
}

void USR_AICar::Disabled() {
    if (reach_) reach_->SetActive(true);
    if (tracker) tracker->SetEnabled(false);
    if (obstacleSensor) obstacleSensor->SetEnabled(false);
    if (vehicleController) vehicleController->speedLimit = MaxSpeedOriginal;
}

// As fast as it can be and still slow down in time.
float USR_AICar::MaySpeed() const {
    if (mind_ && mind_->StopTalkWait > 0) return 0; // the driver is talking
    // Turns ToStop round: of 21.5 metres of Room 20 remain after the gap, and sqrt(5 * 20) is 10
    // m/s again. With no bend or obstacle it is infinite, and maxFullSpeed decides.
    const auto before = [](float metres, float speed) {
        return std::sqrt(speed * speed + 2 * kSoft * std::max(metres, 0.f));
    };
    const float speed =
        std::min({maxFullSpeed / kKmh, before(tracker->ToBend(), maxSlowSpeed / kKmh),
                  before(obstacleSensor->Room - kGap, 0)});
    return speed < kCreeping ? 0 : speed;
}

// Physics need not carry it along where the player is far.
void USR_AICar::MindReach() {
    constexpr float kNear = 40; // metres
    const auto* system = SystemManager::Instance();
    if (!system || !reach_) return;
    const bool isNear = system->GetDistancePlayer(object->Position()) < kNear * kNear;
    if (isNear != reach_->IsOwnActive()) reach_->SetActive(isNear);
}

void USR_AICar::Step() {
    MindReach();
    VehicleController& car = *vehicleController;
    car.steer = car.SteerTowards(tracker->object->Position());
    const float speed = car.Speed(), limit = MaySpeed(), over = speed - limit;
    car.speedLimit = limit;
    car.throttle = over < 0 ? std::min(-over, kGas) : 0;
    // At a limit of 0 at least 0.3 stays on, even at a standstill. Otherwise an excess up to
    // kLeeway just coasts, and 1 m/s too much brakes with 0.5.
    car.brake = limit == 0 ? std::max(0.3f, over * 0.5f) : over > kLeeway ? over * 0.5f : 0;
}

/*
 * Drives a car each frame, either along the way its AgentController wants or by the player's own
 * input within the same limits. Frame() works out speed and limit, hands over to one of the two
 * ways of driving, and then lets a dead engine or a missing target overrule the result. Speeds
 * shown or set from outside are in kilometres an hour, those of the car and its agent in metres a
 * second.
 */
#include "vehicles/agents/AICarDriver.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleInput.h"
#include "vehicles/VehicleTireEffects.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/agents/LimitedSpeedZone.h"

namespace {

constexpr float kKmh = 3.6f;                 // in a metre a second
constexpr float kEases = 1, kBrakesHard = 5; // metres a second above what its way allows
constexpr float kSensorHeight = 0.6f;        // metres, at the bumper
constexpr float kSensors[] = {-50, -25, -8, 0, 8, 25, 50}; // degrees

float AngleTo(Vec3 way, const Object& car) {
    // 0 is straight ahead, 90 to the right, -90 to the left, and near 180 either way is behind.
    return std::atan2(Dot(way, car.Right()), Dot(way, car.Forward())) * 180 / kPi;
}

// 3 metres a second too fast gives 0.6, and 5 or more gives 1. Never below 0.3, so that a slight
// excess, or braking for a sharp turn when not too fast at all, still has an effect.
float BrakeAt(float tooFast) { return std::clamp(tooFast / kBrakesHard, 0.3f, 1.f); }

} // namespace

AICarDriver& AICarDriver::AddTo(Object& car) {
    auto& agent = car.Add<AgentController>([&](AgentController& made) {
        made.whatIsaWall = Layer::Bit(Layer::Default);
        made.useSensorsOn = Layer::Bit(Layer::Default) | Layer::Bit(Layer::Vehicle);
    });
    const Object* lamps = car.Below("HeadLamp");
    // The sensors sit level with the head lamp, or 2 metres ahead of the car's origin if it has
    // none.
    const float nose = lamps ? car.ToLocal(lamps->Position()).z : 2;
    for (const float angle : kSensors)
        agent.sensors.emplace_back(
            car.AddChild("AgentSensor", {0, kSensorHeight, nose}, {0, angle, 0}));
    return car.Add<AICarDriver>();
}

void AICarDriver::Enabled() {
    object->Get<VehicleController>()->SetDriven(true);
    if (auto* lamps = object->Get<VehicleTireEffects>()) lamps->SetDriven(true);
    if (auto* sounds = object->Get<VehicleAudio>()) sounds->SetEnabled(true);
}

void AICarDriver::Disabled() {
    object->Get<VehicleController>()->SetDriven(false);
    if (auto* lamps = object->Get<VehicleTireEffects>()) lamps->SetDriven(false);
    for (Component* part : std::initializer_list<Component*>{object->Get<VehicleAudio>(),
                                                             object->Get<VehicleInput>()})
        if (part) part->SetEnabled(false);
    isBraking = false;
}

void AICarDriver::Frame() {
    auto& car = *object->Get<VehicleController>();
    currentSpeed = std::round(std::abs(car.Speed()) * kKmh);
    // The lower limit wins: a maximum of 120 in a zone of 50 gives 50 / 3.6, about 13.9 metres a
    // second.
    car.speedLimit = (limitSpeed ? std::min(maxSpeed, limitedSpeed) : maxSpeed) / kKmh;
    object->Get<VehicleInput>()->SetEnabled(controlledByPlayer);
    if (controlledByPlayer)
        FollowPlayer(car);
    else
        DriveAsItsAgentWants(car);
    if (!engineOn) car.throttle = 0;
    // Holds for the player too: until the agent has a target, the car stands on its brakes.
    if (object->Get<AgentController>()->target) return;
    car.throttle = 0; // nowhere to go yet
    car.brake = 1;
}

void AICarDriver::FollowPlayer(VehicleController& car) {
    const float tooFast = car.Speed() - car.speedLimit;
    car.brake = tooFast > kEases ? BrakeAt(tooFast) : 0;
    isPlayerReversing = car.throttle < 0 && car.Speed() <= 0;
    // Throttle against the direction of travel counts as braking, though the brake itself is not
    // set.
    isBraking = car.brake > 0 || car.throttle * car.Speed() < 0;
}

void AICarDriver::DriveAsItsAgentWants(VehicleController& car) {
    const auto* agent = object->Get<AgentController>();
    isBraking = !agent || !agent->target;
    car.brake = isBraking;
    car.throttle = 0;
    if (isBraking) return;
    currentSteer = AngleTo(agent->SteerVector(), *object);
    const float share = std::clamp(currentSteer / maxSteerAngle, -1.f, 1.f);
    // With 30 degrees for full lock and a threshold of 0.15, a way 3 degrees off is ignored, 15
    // degrees gives half lock and 45 gives full lock.
    car.steer = std::abs(share) < steerStabilityThreshold ? 0 : share;
    if (agent->isReversing()) {
        if (flipSteerOnReverse) car.steer = -car.steer;
        car.throttle = currentSpeed < maxReverseSpeed ? -1 : 0;
        return;
    }
    const float tooFast = car.Speed() - std::min(agent->speedAhead, car.speedLimit);
    // With a brakeSenstivity of 0.75 this is beyond 90 + 0.25 * 90 = 112.5 degrees.
    const bool turnsRound = std::abs(currentSteer) > 90 + (1 - brakeSenstivity) * 90;
    isBraking = tooFast > kEases || (turnsRound && agent->SomethingDetected());
    car.brake = isBraking ? BrakeAt(tooFast) : 0;
    // 0.4 metres a second below the wanted speed gives a throttle of 0.4. Up to kEases above it
    // the car just rolls, which keeps it from flitting between throttle and brake.
    car.throttle = isBraking ? 0 : std::clamp(-tooFast, 0.f, 1.f);
}

void AICarDriver::TriggerStay(Collider& other) {
    const auto* zone = other.object->Get<LimitedSpeedZone>();
    if (!zone) return;
    // Set again on every call, so that where zones overlap, leaving one does not lift the limit of
    // the other for good.
    limitSpeed = true;
    limitedSpeed = zone->maxSpeed;
}

void AICarDriver::TriggerExit(Collider& other) {
    if (other.object->Get<LimitedSpeedZone>()) limitSpeed = false;
}

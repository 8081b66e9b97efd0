/*
 * Builds a kart and drives it while the component is enabled. Frame turns input into throttle and
 * steering, and brings lamp, engine sound and wheels up to date; Step reads those values and
 * pushes the body along its nose, against its sideways slide, and round its up axis. The wheels
 * get no drive of their own: they carry the kart, and are braked hard once it is disabled.
 */
#include "vehicles/karts/PlayerCar.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "kit/Layers.h"
#include "vehicles/CarSitPoint.h"

namespace {

constexpr float kMass = 160, kGripAtRest = 400;
constexpr float kTurnsIn = 6;   // shares of the wanted turn in a second
constexpr float kFullTurn = 4;  // metres a second from which it turns as fast as it can
constexpr float kSteering = 30; // degrees of the front wheels
constexpr float kRolls = 0.4f;  // metres a second lost in one, for each

// With its nose at a wall it turns away, as if it drove so fast, and hardly pushes.
constexpr float kPivots = 2, kHardly = 0.3f; // metres a second
constexpr float kPushes = 0.25f;             // of its power

constexpr Vec3 kEyes{0, 1.15f, -0.17f}, kLooksDown{9, 0, 0}; // its driver's

} // namespace

PlayerCar& PlayerCar::AddTo(Object& kart) {
    kart.tag = "Car";
    kart.ForEach([](Object& part) { part.SetLayer(Layer::Vehicle); });
    kart.Below("Reach")->SetLayer(Layer::Doorway);
    kart.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(kMass);
        body.SetDrag(0, 0.1f);
        body.SetCenterOfMass({0, 0.05f, 0});
    });
    for (const char* name : {"WheelFL", "WheelFR", "WheelBL", "WheelBR"})
        kart.Below(name)->Add<Wheel>([](Wheel& wheel) {
            wheel.radius = 0.15f;
            wheel.travel = 0.08f;
            wheel.mass = 5;
            // A quarter of 160 kilograms rests on each wheel, so spring and damper come to 40 *
            // 300 = 12000 and 40 * 25 = 1000, and follow kMass if it changes.
            wheel.spring = kMass / 4 * 300;
            wheel.damper = kMass / 4 * 25;
            wheel.ground = Layer::kGround;
        });
    kart.Add<AudioSource>([](AudioSource& engine) {
        engine.Clip = "CarEngine";
        engine.Loop = true;
        engine.Volume = 0.4f;
        engine.Near = 4;
    });
    kart.AddChild("CameraPlace", kEyes, kLooksDown);
    AddVehicleSeats(kart, false);
    kart.Add<CarRideableObject>();
    auto& car =
        kart.Add<PlayerCar>([&](PlayerCar& made) { made.brakeLight_ = kart.Below("BrakeLamp"); });
    car.SetEnabled(false);
    car.brakeLight_->SetActive(false);
    return car;
}

void PlayerCar::Free(bool on) const {
    for (Wheel* wheel : object->GetAllBelow<Wheel>(Among::All)) {
        wheel->brake = on ? 0 : 1e5f;
        // Driven, the tyres hardly grip, or they would fight the slide that Step limits by its own
        // sideways force.
        wheel->forward.stiffness = wheel->sideways.stiffness = on ? 0.02f : 1;
    }
}

void PlayerCar::Enabled() {
    Free(true);
    object->Get<AudioSource>()->Play();
}

void PlayerCar::Disabled() {
    Free(false);
    throttle = horizontal = BrakeInput = 0;
    object->Get<AudioSource>()->Stop();
    if (brakeLight_) brakeLight_->SetActive(false);
}

void PlayerCar::Frame() {
    const Input& input = Game::Instance().input;
    // Both pedals share one value: gas 0.2 with brake 1 gives -0.8, hence a BrakeInput of 0.8,
    // while both fully pressed cancel out and leave the lamp dark.
    throttle = input.Axis("Gas") - input.Axis("Brake");
    horizontal = input.Axis("Steer");
    BrakeInput = std::clamp(-throttle, 0.f, 1.f);
    if (brakeLight_) brakeLight_->SetActive(BrakeInput > 0);
    object->Get<AudioSource>()->Pitch = std::min(0.5f + mySpeed * 0.07f, 2.f);
    for (Wheel* wheel : object->GetAllBelow<Wheel>()) {
        // The letter after "Wheel" tells front from back, so this relies on the names used in
        // AddTo.
        if (wheel->object->name[5] == 'F') wheel->steer = horizontal * kSteering;
        wheel->Show();
    }
}

void PlayerCar::Step() {
    auto& body = *object->Get<RigidBody>();
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 flat = Level(body.Velocity()), right = object->Right(),
               ahead = Normalize(Level(object->Forward()));
    mySpeed = Length(flat);
    const float along = Dot(flat, ahead), slides = Dot(right, flat);
    const float push = std::abs(along) < kHardly && horizontal != 0 ? kPushes : 1;
    // Above maxSpeed the throttle still counts when it works against the motion, so the kart can
    // be slowed from any speed.
    if (mySpeed < maxSpeed || throttle * along < 0)
        body.AddForce(ahead * (push * power * throttle * seconds), Push::Acceleration);
    body.AddForce(flat * -kRolls, Push::Acceleration);
    if (mySpeed < maxSpeedToTurn && throttle == 0) return;
    // Nearly standing, the throttle stands in for the speed: fully open it counts as 2 metres a
    // second, a share of 2 / 4 = 0.5, and the kart turns at 1.15 radians a second.
    const float pace = std::abs(along) < kPivots ? throttle * kPivots : along;
    const float share =
        std::clamp(pace / kFullTurn, -1.f, 1.f); // backwards it steers the other way
    const float wanted = turnSpeed * horizontal * share,
                turns = Dot(body.AngularVelocity(), object->Up());
    // Pushes in proportion to what is missing: wanting 1.15 and turning at 0.15 gives 6 radians a
    // second squared, and less as the gap closes.
    body.AddTorque(object->Up() * ((wanted - turns) * kTurnsIn), Push::Acceleration);
    // The share is capped at 1, so that a kart faster than maxSpeed keeps carGrip and loses no
    // more.
    const float grip = Blend(kGripAtRest, carGrip, std::min(mySpeed / maxSpeed, 1.f));
    body.AddForce(right * (-grip * slides * seconds), Push::Acceleration);
}

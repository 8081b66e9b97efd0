/*
 * Moves a motorbike by physics while it is ridden or falling, and holds it kinematic the rest of
 * the time. AddTo fits the body, the two wheels and the rim colliders; SetRidden and Crash then
 * release the bike through Free. Each step takes the speed and the rider's input first, then
 * leans, turns and drives from them, unless the bike has crashed. Without a rider it brakes until
 * Rest finds it still and calls Free(false). The crash flag decides whether it stands on its
 * wheels or lies on its rims, so it has to be set before Free is called.
 */
#include "vehicles/bikes/BikeControl.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "kit/Layers.h"
#include "kit/characters/items/SimpleTurret.h"
#include "kit/vehicles/Skidmarks.h"
#include "vehicles/CarHealth.h"
#include "vehicles/bikes/BikeSounds.h"

namespace {

constexpr float kSteers = 0.1f;            // a step
constexpr float kMaxSteerAngle = 30;       // degrees
constexpr float kMaxTurn = 1.5f;           // times that, the body leans
constexpr float kFollows = 10, kLeans = 5; // shares a second
constexpr float kTurns = 2;                // degrees a step
constexpr float kHolds = 22; // metres a second squared, that the tyres bear in a curve
constexpr float kMaxWheelie = 40, kSpeedWheelie = 30; // degrees, and those a second
constexpr float kSteepest = 55;                       // degrees, up and down
constexpr float kLevels = 3;                          // shares a second, in the air

constexpr float kBrakePower = 8000, kRollsOut = 3000, kLimits = 2000; // newton metres
constexpr float kSlipBrake = 3;
constexpr float kSteady = 10;      // of its turning a second, on the ground
constexpr float kFallsFaster = 10; // metres a second squared

constexpr float kStill = 0.15f, kRests = 0.5f; // metres a second; seconds
constexpr float kLowest = -10, kHighest = 300; // metres
constexpr float kPicksUp = 0.25f;              // metres

constexpr float kMass = 2500, kRadius = 0.3f, kWheelMass = 1000; // kilograms and metres
constexpr float kSpring = 150000, kDamper = 20000, kTravel = 0.2f;

constexpr float kHardKnock = 1000, kDamage = 200; // metres a second, squared

// Stays upright where the one that is seen leans.
void AddWheel(Object& bike, const char* name, const Object& seen) {
    const Vec3 at = bike.ToLocal(seen.Position());
    Object& place = bike.AddChild(name, {0, at.y, at.z});
    place.Add<Wheel>([](Wheel& wheel) {
        wheel.radius = kRadius;
        wheel.mass = kWheelMass;
        wheel.travel = kTravel;
        wheel.spring = kSpring;
        wheel.damper = kDamper;
        wheel.forward = {0.4f, 1.5f, 0.8f, 0.5f, 1};
        wheel.sideways = {0.2f, 2.5f, 0.5f, 0.75f, 1};
        wheel.balance = 1;
        wheel.ground = Layer::kGround;
    });
    place.Add<WheelSkidmarks>();
}

} // namespace

void BikeControl::AddTo(Object& bike, bool automaticGear) {
    bike.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(kMass);
        body.SetKinematic(true);
    });
    AddWheel(bike, "FrontWheel", *bike.Below("wheelFront"));
    AddWheel(bike, "BackWheel", *bike.Below("wheelBack"));
    for (const char* rim : {"wheelFront", "wheelBack"})
        bike.Below(rim)->Add<SphereCollider>([](SphereCollider& ball) {
            ball.Radius = kRadius * 0.8f;
            ball.SetEnabled(false);
        });
    bike.Add<BikeControl>([&](BikeControl& made) {
        made.AttackButtonON = bike.Below("TurretHead");
        made.engine.automaticGear = automaticGear;
    });
}

void BikeControl::Created() {
    myRigidbody = object->Get<RigidBody>();
    // A bike shifted by hand starts in gear 0 as well, and only this flag tells neutral from the
    // gear that goes backwards.
    engine.NeutralGear = !engine.automaticGear;
    front_ = object->Child("FrontWheel")->Get<Wheel>();
    back_ = object->Child("BackWheel")->Get<Wheel>();
    rims_.clear();
    for (const char* rim : {"wheelFront", "wheelBack"})
        rims_.push_back(object->Below(rim)->Get<Collider>());
    Free(false);
}

// Nothing moves it otherwise, and it costs nothing.
void BikeControl::Free(bool on) {
    myRigidbody->SetKinematic(!on);
    for (const Ref<Wheel>& wheel : {front_, back_}) {
        wheel->Rest();
        // The wheels carry the bike only while it is free and upright. After a crash they stay off
        // and the rims below take over, also once the wreck has come to rest.
        wheel->SetEnabled(on && !crash);
    }
    for (const Ref<Collider>& rim : rims_) rim->SetEnabled(crash);
    still_ = 0;
    // Once off, the component is turned on again by SetRidden(true) or Crash, which both come back
    // here.
    SetEnabled(on);
}

const Wheel& BikeControl::Front() const { return *front_; }
const Wheel& BikeControl::Back() const { return *back_; }

// Getting off only clears the input. The bike stays free for physics, brakes on both wheels and is
// held again by Rest, so it does not freeze in the middle of a ride.
void BikeControl::SetRidden(bool on) {
    activeControl = on;
    StopVehicle();
    if (!on) return;
    // The flag is cleared before Free(true) reads it, or the wheels would stay off. The lift keeps
    // the wheels from starting inside the ground.
    if (std::exchange(crash, false))
        PutAt(object->Position() + Vec3{0, kPicksUp, 0}, object->Rotation());
    Free(true);
}

void BikeControl::StopVehicle() {
    steer = accel = 0;
    shift = brake = false;
}

void BikeControl::PutAt(Vec3 position, Quat rotation) {
    // Only the heading survives: pitch and roll are dropped, which sets a fallen bike upright.
    object->SetPose(position, Turned({0, AnglesOf(rotation).y, 0}));
    // A kinematic body has no speed to take away.
    if (myRigidbody->IsKinematic()) return;
    myRigidbody->SetVelocity({});
    myRigidbody->SetAngularVelocity({});
}

void BikeControl::Crash() {
    constexpr float kTopples = 10; // degrees: quite upright it would go on standing on its rims
    // The lean that was only shown is handed to the real body, with 10 degrees more to the same
    // side: 20 becomes 30, and -20 becomes -30. Wheelie and MotorRotation are then zeroed, or the
    // visible body would lean twice.
    const Quat lean = Turned({-Wheelie, 0, MotorRotation + std::copysign(kTopples, MotorRotation)});
    crash = true;
    activeControl = false;
    StopVehicle();
    Wheelie = MotorRotation = steer2_ = speed = 0;
    object->SetRotation(object->Rotation() * lean);
    // Drive, which otherwise sets the drag, is skipped after a crash, so its strong value for the
    // ground would stay and hold the falling bike back.
    myRigidbody->SetDrag(0, 0.5f);
    Free(true);
}

void BikeControl::Attack() {
    auto* gun = object->Get<SimpleTurret>();
    if (gun && AttackButtonON) gun->CheckForAttack();
}

void BikeControl::Frame() {
    const Input& input = Game::Instance().input;
    if (!activeControl || engine.automaticGear) return;
    // A refused change answers 0 and makes no sound. Down is tried only if up was not pressed or
    // was refused.
    if ((input.WasPressed("ShiftUp") && engine.ShiftUp()) ||
        (input.WasPressed("ShiftDown") && engine.ShiftDown()))
        object->Get<BikeSounds>()->ShiftsGear();
}

void BikeControl::Step() {
    const float seconds = Game::Instance().time.StepSeconds;
    // Metres a second to km/h: 10 becomes 36. It comes first because leaning, turning and driving
    // all use it.
    speed = Length(myRigidbody->Velocity()) * 3.6f;
    // Without a rider steer and accel keep the zeros that StopVehicle left.
    if (activeControl) ReadInput();
    if (!crash) {
        Lean(seconds);
        Turn(seconds);
        Drive(seconds);
    }
    if (!activeControl) Rest(seconds);
    if (object->Position().y < kLowest) ComeBack();
}

void BikeControl::ReadInput() {
    const Input& input = Game::Instance().input;
    steer = Approach(steer, input.Axis("Steer"), kSteers);
    accel = input.Axis("Gas") - input.Axis("Brake");
    brake = input.IsDown("Handbrake");
    shift = input.IsDown("Nitro");
}

void BikeControl::Lean(float seconds) {
    const float fast = std::min(speed / 100, 1.f);
    // Steering right is positive but leaning right is negative, hence the sign. Full steering at
    // 50 km/h aims at 30 * 1.5 * 0.5 = 22.5 degrees of lean, and from 100 km/h on at 45.
    steer2_ = Blend(steer2_, -steer * kMaxSteerAngle, Covered(seconds, 1 / kFollows));
    MotorRotation = Blend(MotorRotation, steer2_ * kMaxTurn * fast, Covered(seconds, 1 / kLeans));
    // A boost lifts the nose more slowly the faster the bike goes: 30 degrees a second at 50 km/h,
    // 15 at 100. Without it the nose drops at 78 a second. The boost flag is that of the step
    // before, as Drive runs later.
    Wheelie = engine.shifting ? Wheelie + kSpeedWheelie * seconds / (speed / 50)
                              : Approach(Wheelie, 0, kSpeedWheelie * 2.6f * seconds);
    Wheelie = std::clamp(Wheelie, 0.f, kMaxWheelie);
}

// It never tips over: only the body that one sees leans.
void BikeControl::Turn(float seconds) {
    // Backwards, the same steering has to turn the heading the other way. The second half covers
    // the moment before the gearbox has changed.
    const bool backs = GoesBack() || (accel < 0 && speed < 1);
    // Speed times turning rate is the sideways acceleration, so the rate is capped at 22 divided
    // by the speed. At 72 km/h, or 20 m/s, that is 1.1 radians or 63 degrees a second: 1.26
    // degrees in a step of 0.02 s. When slow, the 2 degrees a step are the limit; the 1 keeps a
    // standstill from dividing by zero.
    const float fastest =
        std::min(kTurns, kHolds / std::max(speed / 3.6f, 1.f) * seconds * 180 / kPi);
    // A standing bike does not turn on the spot.
    const bool stands = accel == 0 && speed < 0.1f;
    Vec3 angles = AnglesOf(object->Rotation());
    angles.y += stands ? 0 : (backs ? -steer : steer) * fastest;
    angles.x = std::clamp(angles.x, -kSteepest, kSteepest);
    // With both wheels in the air the nose levels out by itself, so that it lands on its wheels.
    if (!front_->Hit().collider && !back_->Hit().collider)
        angles.x *= 1 - Covered(seconds, 1 / kLevels);
    angles.z = 0;
    const Quat turn = Turned(angles);
    object->SetRotation(turn);
    const Vec3 side = turn * Vec3{1, 0, 0};
    // Only the spin about the side axis is kept, so physics still pitches the bike over slopes,
    // while heading and roll are set by hand above.
    myRigidbody->SetAngularVelocity(side * Dot(myRigidbody->AngularVelocity(), side));
}

void BikeControl::Drive(float seconds) {
    if (engine.Shift(accel, speed, brake, seconds)) object->Get<BikeSounds>()->ShiftsGear();
    // Gear 0 alone does not mean going backwards: the bike must have slowed below 1 km/h in it
    // first. From then on it holds until the gear changes.
    isBackward_ = engine.currentGear == 0 && (isBackward_ || speed < 1);
    // ReadInput sets accel anew in each ridden step, so the sign does not flip to and fro. The
    // gearbox above needs it unflipped, the engine and Pull below flipped; IsPulledBack allows for
    // this.
    if (GoesBack()) accel = -accel; // pulling back drives it backwards
    grounded = back_->Hit().collider;
    engine.Boost(shift, speed, seconds);
    engine.Turn(accel, back_->Rpm(), brake || accel < 0);
    Pull(*front_, false);
    Pull(*back_, true);
    // Up to 30 km/h the front wheel turns the full 30 degrees, then less as the speed grows: 10
    // degrees at 90 km/h.
    front_->steer =
        steer * kMaxSteerAngle / std::clamp(speed / kMaxSteerAngle, 1.f, kMaxSteerAngle);
    const bool flies = !grounded && !front_->Hit().collider;
    const float drag = flies ? 1 : kSteady;
    if (myRigidbody->AngularDrag() != drag) myRigidbody->SetDrag(0, drag);
    if (flies) myRigidbody->AddForce({0, -kFallsFaster, 0}, Push::Acceleration);
}

void BikeControl::Pull(Wheel& wheel, bool isDriven) {
    // Pulling against the direction of travel, or having no rider, brakes both wheels; the
    // handbrake holds only the back one. Meanwhile the front wheel keeps the brake it had.
    const bool isBraked = !activeControl || accel < 0 || (brake && isDriven);
    wheel.brake = isBraked ? kBrakePower : brake ? wheel.brake : accel == 0 ? kRollsOut : 0;
    if (!isDriven) return;
    const bool slides = brake && accel > 0;
    // Gas with the handbrake on lets the back wheel slide: slip_ creeps towards 3, which leaves a
    // third of the grip, and returns to 1 once either is let go.
    slip_ = Blend(slip_, slides ? kSlipBrake : 1, slides ? accel * 0.01f : 0.02f);
    wheel.forward.stiffness = wheel.sideways.stiffness = 1 / slip_;
    const float limit = engine.currentGear == 0 ? LimitBackwardSpeed : LimitForwardSpeed;
    const bool isTooFast = speed >= limit;
    wheel.motor = brake || isTooFast ? 0 : engine.Torque(accel, wheel.Rpm(), wheel.motor);
    // No more than the tyre can pass on to the road: it does not spin on the spot.
    const float slips = std::abs(wheel.Hit().forwardSlip) / wheel.forward.extremumSlip;
    // Full torque up to the slip at which the tyre grips best, half at 1.5 times that, none from
    // twice on. The reduced value also feeds the next step's Torque.
    wheel.motor *= std::clamp(2 - slips, 0.f, 1.f);
    if (isTooFast && accel > 0) wheel.brake = kLimits;
}

void BikeControl::Rest(float seconds) {
    // One still moment is not enough, as a bike may pause at the top of a bounce or while tipping
    // over. The count starts again at the slightest motion.
    const bool isStill =
        Length(myRigidbody->Velocity()) < kStill && Length(myRigidbody->AngularVelocity()) < kStill;
    still_ = isStill ? still_ + seconds : 0;
    if (still_ > kRests) Free(false);
}

// Whatever has fallen through the world stands on it again.
void BikeControl::ComeBack() {
    const Vec3 at = object->Position();
    // The ray falls from 300 m down to -10 m, so it finds the highest ground at this spot and not
    // the bike itself. Where there is none, the bike is put at height 0.
    const auto ground =
        Game::Instance().physics.Raycast({at.x, kHighest, at.z}, {0, -1, 0}, kHighest - kLowest,
                                         {.mask = Layer::kGround, .ignore = object.Get()});
    PutAt({at.x, ground ? ground->point.y + kPicksUp : 0, at.z}, object->Rotation());
}

void BikeControl::CollisionEnter(const Collision& collision) {
    const Vec3 speed = collision.relativeVelocity;
    auto* health = object->Get<CarHealth>();
    // Both sides are squared, which saves the root: 1000 stands for about 31.6 m/s, or 114 km/h.
    if (health && Dot(speed, speed) > kHardKnock)
        health->Damage({.amount = kDamage, .position = collision.point});
    // Impulse divided by mass is the change of speed: 5000 on 2500 kg is 2 m/s. It is sent for
    // light touches too, and without a CarHealth.
    EventHub::Execute(*object, kOnJolt, Level(collision.normal) * (-collision.impulse / kMass));
}

void BikeControl::Wrecked() {
    // RideBike takes no bike with this flag, until Mended clears it.
    BrokenFlag = true;
    StopVehicle();
}

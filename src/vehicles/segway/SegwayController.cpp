/*
 * Moves the segway by setting the velocity of its body from what the rider wants, and shows this
 * by leaning, turning wheels and the pitch of its hum. SetRider switches between parked, with a
 * kinematic body, and ridden. Each step Roll updates velocity and Lean draws what follows from it;
 * LeaveDeepWater may then end the ride and set the segway back to where it was created. SegwayRide
 * is the rider's side of this and calls SetRider when it starts and stops.
 */
#include "vehicles/segway/SegwayController.h"

#include "actions/combat/shots/ToyBlast.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "vehicles/segway/SegwayRide.h"
#include "world/water/Water.h"

namespace {

constexpr float kMass = 90;                      // kilograms, with a rider
constexpr float kGetsGoing = 0.12f;              // seconds
constexpr float kFeels = 0.5f, kCreeps = 0.1f;   // metres ahead; share of the speed
constexpr float kTurns = 0.3f;                   // share of the way in a step
constexpr float kStep = 0.35f, kHolds = 0.2f;    // metres: up a kerb, and down from one
constexpr float kRises = 12;                     // metres a second for each metre
constexpr float kLeans = 4, kLeansSoftly = 0.2f; // degrees for each metre a second; seconds
constexpr float kDeep = 1;                       // metres of water
constexpr float kWheel = 0.23f;                  // metres
constexpr float kThrows = 1.5f, kLies = 1.5f;    // metres from a blast, and seconds after it

} // namespace

// The body and the sound are added before the controller, whose Created looks them up. The body
// begins kinematic, as for any segway without a rider.
void SegwayController::AddTo(Object& segway) {
    segway.tag = "Segway";
    segway.ForEach([](Object& part) { part.SetLayer(Layer::Vehicle); });
    segway.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(kMass);
        body.SetKinematic(true);
        // Bumps can't tip it over; Roll turns it and Lean tilts only the part that is seen.
        body.SetConstraints(Freeze::Rotation);
    });
    segway.Add<AudioSource>([](AudioSource& hum) {
        hum.Clip = "SegwayHum";
        hum.Loop = true;
        hum.Far = 20;
    });
    segway.Add<SegwayController>();
}

void SegwayController::Created() {
    rb = object->Get<RigidBody>();
    hum_ = object->Get<AudioSource>();
    // Lean uses this part in each step without a check, so a segway needs a child of that name.
    body_ = object->Child("MainBody");
    RidePoint = object->Below("RidePoint");
    home_ = object->Position();
    homeTurn_ = object->Rotation();
}

// Whose shape is that of the segway, too: its own only meets what lies about, and other vehicles.
void SegwayController::SetRider(Object* rider) {
    // The former rider must be unregistered before RidingCharacter changes, or blasts near them
    // would still reach this segway.
    if (RidingCharacter)
        EventHub::Unregister(*RidingCharacter, kOnBlast, *this, &SegwayController::FeelBlast);
    if (rider) EventHub::Register(*rider, kOnBlast, *this, &SegwayController::FeelBlast);
    RidingCharacter = rider;
    object->SetLayer(rider ? Layer::Legs : Layer::Vehicle);
    rb->SetKinematic(!rider);
    // Without this a parked segway would go on leaning and humming at its last speed, and the next
    // rider would start with it.
    velocity = {};
    if (rider)
        hum_->Play();
    else
        hum_->Stop();
}

// Does nothing to a rider who lies already. It doesn't clear RidingCharacter itself; that happens
// when SegwayRide stops and calls SetRider.
void SegwayController::ThrowOff(float seconds) {
    auto* rider = RidingCharacter ? RidingCharacter->Get<RagdollGenerater>() : nullptr;
    if (!rider || rider->isRagDoll) return;
    rider->RagdollON(seconds);
    rider->Throw({0, 3, 0});
}

void SegwayController::FeelBlast(float, Vec3 place, Vec3, Object*) {
    if (Distance(place, object->Position()) < kThrows) ThrowOff(kLies);
}

// Lean runs without a rider, too, so that a parked segway comes upright again. LeaveDeepWater is
// last because it can end the ride, and Roll needs the rider.
void SegwayController::Step() {
    if (RidingCharacter) Roll();
    Lean();
    if (RidingCharacter) LeaveDeepWater();
}

// As far as the stick goes, it is always the same speed.
Vec3 SegwayController::WayOfRider() const {
    const auto* rider = RidingCharacter->Get<CharacterController>();
    // No wish from anybody but the player: under others it rolls to a stop.
    if (RidingCharacter->tag != "Player" || !rider) return {};
    // Only the turn of the look counts. With its tilt, looking down would bend the way into the
    // ground.
    const Quat look = Turned({0, AnglesOf(rider->m_LookRotation).y, 0});
    const Vec3 way = Level(look * rider->m_InputVector);
    // Very small input counts as none, which also keeps Normalize from a vector of no length.
    return Length(way) > 0.05f ? Normalize(way) : Vec3{};
}

// Feels half a metre ahead from 0.3 metres above the rider's origin, so what is lower, such as a
// kerb, doesn't block. Without a way no ray is cast.
bool SegwayController::IsBlocked(Vec3 way) const {
    return Length(way) > 0 && Game::Instance()
                                  .physics
                                  .Raycast(RidingCharacter->ToWorld({0, 0.3f, 0}), way, kFeels,
                                           {.mask = Layer::kGround, .ignore = object.Get()})
                                  .has_value();
}

void SegwayController::Roll() {
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 way = WayOfRider(), at = rb->Position();
    // Before a wall the default 2 metres a second become 0.2: it still presses on gently but
    // doesn't ram.
    const Vec3 wanted = way * (Speed * (IsBlocked(way) ? kCreeps : 1));
    velocity = Blend(velocity, wanted, Covered(seconds, kGetsGoing));
    // The ray starts 0.35 metres above the segway and ends 0.2 below it, so it finds the top of a
    // kerb as well as the street beneath.
    const auto ground =
        Game::Instance().physics.Raycast(at + Vec3{0, kStep, 0}, {0, -1, 0}, kStep + kHolds,
                                         {.mask = Layer::kGround, .ignore = object.Get()});
    // On the ground the height is steered below, and gravity would pull against that.
    rb->SetGravity(!ground);
    // Ground 0.1 metres higher lifts it at 1.2 metres a second, ground 0.05 lower sinks it at 0.6.
    // In the air it keeps the speed of its fall.
    const float rise = ground ? (ground->point.y - at.y) * kRises : rb->Velocity().y;
    rb->SetVelocity(velocity + Vec3{0, rise, 0});
    // Without a way there is nothing to face, so it keeps its heading. Otherwise it turns by 0.3
    // of what is left in each step, quickly at first and then more gently.
    if (Length(way) > 0)
        object->SetRotation(Between(Turned({0, object->Angles().y, 0}), Facing(way), kTurns));
}

void SegwayController::Lean() {
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 ahead = Inverse(object->Rotation()) * velocity;
    // Going ahead tips it about x, going sideways about z: 2 metres a second ahead make 8 degrees.
    const Vec3 wanted = Vec3{ahead.z, 0, -ahead.x} * kLeans;
    lean_ = Blend(lean_, wanted, Covered(seconds, kLeansSoftly));
    body_->SetLocalAngles(lean_);
    // Distance over radius is the angle in radians, here turned into degrees: 2 metres a second
    // make about 498 degrees a second.
    const float turn = ahead.z / kWheel * 180 / kPi * seconds;
    for (const char* wheel : {"WheelL", "WheelR"})
        if (Object* part = object->Child(wheel))
            part->SetLocalRotation(part->LocalRotation() * About({1, 0, 0}, turn));
    hum_->Pitch = 1 + 0.2f * Length(velocity);
}

// The rider swims on, and finds it again where it has always stood.
void SegwayController::LeaveDeepWater() {
    const Vec3 at = object->Position();
    // Asks one metre above the segway, so shallower water doesn't count.
    const Water* water = Water::At(at + Vec3{0, kDeep, 0});
    if (!water || water->DontSwim) return;
    // The ride ends before the segway is moved; otherwise its rider would be taken along.
    if (auto* ride = RidingCharacter->Get<SegwayRide>()) ride->StopAbility(true);
    object->SetPose(home_, homeTurn_);
}

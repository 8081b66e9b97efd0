#include "vehicles/bikes/BikeAnimation.h"

#include "actions/Aboard.h"
#include "actions/combat/Tumble.h"
#include "actions/combat/shots/ToyBlast.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "kit/Layers.h"
#include "vehicles/Grips.h"
#include "vehicles/bikes/BikeControl.h"

namespace {

constexpr float kCrashes = 50;      // km/h
constexpr float kAhead = 0.5f;      // metres, and what it covers until the next look
constexpr float kRollsOver = 0.37f; // metres: what is lower, wheels get over
constexpr float kSlope = 0.5f;      // of a normal
constexpr uint32_t kObstacles =
    Layer::kGround | Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);
constexpr float kDown = -0.25f;              // of the way ahead, in the air
constexpr float kFlies = 0.45f, kUp = 4.5f;  // of the bike's speed; metres a second
constexpr float kThrows = 2;                 // metres from a blast
constexpr float kPulls = 3;                  // seconds, that a face lasts
constexpr float kRolls = 1;                  // km/h
constexpr Vec3 kOnGround{-0.34f, 0, -0.15f}; // the foot of somebody who waits

constexpr std::pair<Limb, const char*> kHolds[] = {{Limb::LeftHand, "leftHand"},
                                                   {Limb::RightHand, "rightHand"},
                                                   {Limb::LeftFoot, "leftFoot"},
                                                   {Limb::RightFoot, "rightFoot"}};

// Short legs hang beside the saddle: down to pegs and ground they would go through it.
bool ReachesDown(const Object& rider) {
    constexpr float kLongLegs = 0.8f; // of an adult's
    return BodySizeOf(rider) > kLongLegs;
}

} // namespace

void BikeAnimation::Created() {
    bikeControl = myBike->Get<BikeControl>();
    SitAstride(true);
    for (const auto& [limb, point] : std::span(kHolds).first(ReachesDown(*object) ? 4 : 2))
        TakeHold(*object, limb, myBike->Below(point));
    for (const Collider* part : myBike->GetAllBelow<Collider>(Among::All))
        EventHub::Register(*part->object, kOnBlast, *this, &BikeAnimation::FeelBlast);
    EventHub::Register(*myBike, kOnJolt, *this, &BikeAnimation::FeelJolt);
}

void BikeAnimation::Destroyed() {
    SitAstride(false);
    for (const auto& [limb, point] : kHolds) TakeHold(*object, limb, nullptr);
}

// In bends the bar's outer end goes away from the rider, who leans after it.
void BikeAnimation::SitAstride(bool on) const {
    auto* limbs = object->Get<CharacterIK>();
    if (!limbs) return;
    limbs->FootIKON = !on;
    limbs->BackGoesAlong = on;
}

// Whoever waits puts a foot down, and whoever backs looks round with one hand free.
void BikeAnimation::Frame() {
    if (!bikeControl) return;
    const bool stands = bikeControl->speed < kRolls, backs = bikeControl->GoesBack() && !stands;
    if (std::exchange(stands_, stands) != stands && ReachesDown(*object)) {
        auto* limbs = object->Get<CharacterIK>();
        if (!stands)
            TakeHold(*object, Limb::LeftFoot, myBike->Below("leftFoot"));
        else if (limbs)
            limbs->Reach(Limb::LeftFoot, {.Target = *myBike, .Place = kOnGround});
    }
    if (std::exchange(backs_, backs) != backs)
        TakeHold(*object, Limb::RightHand, backs ? nullptr : myBike->Below("rightHand"));
}

void BikeAnimation::Step() {
    if (bikeControl && bikeControl->speed > kCrashes && HasHitSomething())
        ThrowOff(myBike->Get<RigidBody>()->Velocity());
}

// By something too low for the look ahead, or from aside.
void BikeAnimation::FeelJolt(Vec3 lost) {
    if (Length(lost) * 3.6f > kCrashes) ThrowOff(myBike->Get<RigidBody>()->Velocity() + lost);
}

// Neither low kerbs nor slopes count, however far its nose dips.
bool BikeAnimation::HasHitSomething() const {
    const Object& eventPoint = *myBike->Below("eventPoint");
    Vec3 nose = eventPoint.Position();
    const Wheel::Ground& ground = bikeControl->Front().Hit();
    if (ground.collider) nose.y = ground.point.y + kRollsOver;
    const Vec3 ahead = Normalize(Level(eventPoint.Forward()));
    const float reach = kAhead + bikeControl->speed / 3.6f * Game::Instance().time.StepSeconds;
    const auto hit = Game::Instance().physics.Raycast(
        nose, ahead + Vec3{0, bikeControl->grounded ? 0 : kDown, 0}, reach,
        {.mask = kObstacles, .ignore = myBike.Get()});
    return hit && hit->normal.y < kSlope && hit->collider->object->tag != "Attack";
}

void BikeAnimation::FeelBlast(float, Vec3 place, Vec3, Object*) {
    if (bikeControl && bikeControl->activeControl && Distance(place, myBike->Position()) < kThrows)
        ThrowOff(myBike->Get<RigidBody>()->Velocity());
}

// With whoever sits behind.
void BikeAnimation::ThrowOff(Vec3 velocity) {
    BikeControl& bike = *bikeControl;
    const Vec3 flies = Level(velocity) * kFlies + Vec3{0, kUp, 0};
    std::vector<Ref<Object>> riders;
    for (const Aboard* each : myBike->GetAllBelow<Aboard>(Among::All))
        if (each->m_Active) riders.push_back(each->object);
    const float rest = RestTime;
    for (const Ref<Object>& rider : riders) { // ends this component, too
        if (auto* status = rider->Get<CharacterStatus>(); status && !status->PoseModeFace) {
            status->SetShapeMouthOpen(kPulls);
            status->SetShapeEyeSmall(kPulls);
        }
        auto* body = rider->Get<RagdollGenerater>();
        if (!body) continue;
        body->RagdollON(rest);
        body->BowlOver(flies);
        Tumble::Show(*body);
    }
    bike.Crash();
}

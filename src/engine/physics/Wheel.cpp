/*
 * Holds a body up on a spring and drives it by its tyre. Step takes the body's pose, lets
 * FindGround set hit_ and lift_, and then Grip turns these and spin_ into forces on the Bullet
 * body; without ground just the brake acts on the spin. FindGround must come first, as Grip reads
 * its results. CenterNow and TurnNow build the visible pose from the same state.
 */
#include "engine/physics/Wheel.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Placed.h"

#include <numbers>

namespace {

constexpr float kSlow = 2; // metres a second; below it slip would divide by nearly nothing
constexpr float kGravity = 9.81f;
constexpr float kClimb = 3; // metres a second that a wheel rises by itself at a kerb

} // namespace

// Slip must not be negative; Grip passes absolute values. The rise is a parabola, level at the
// peak. With the default values slip 0.1 gives 0.75, 0.35 is halfway down the fall and gives
// 0.875, and from 0.5 on it stays 0.75.
float GripCurve::At(float slip) const {
    const float share = slip / extremumSlip;
    const float value = slip < extremumSlip ? extremumValue * share * (2 - share)
                        : slip < asymptoteSlip
                            ? Blend(extremumValue, asymptoteValue,
                                    (slip - extremumSlip) / (asymptoteSlip - extremumSlip))
                            : asymptoteValue;
    return value * stiffness;
}

// What all wheels of a body see of it in one step.
struct Wheel::Stance {
    btRigidBody& rigid;
    btVector3 up, ahead, place, center; // center: of the mass
    float share;                        // of the mass
};

void Wheel::Created() {
    RigidBody* body = object->GetAbove<RigidBody>(Among::All);
    if (!body) return;
    body_ = *body;
    // Measured once: Show moves the object later, and a steered or lifted wheel must not become
    // the rest pose.
    if (std::exchange(isPlaced_, true)) return; // a copy may have been made on the way
    place_ = body->object->ToLocal(object->Position());
    turn_ = body->object->ToLocal(object->Rotation());
}

void Wheel::Enabled() {
    if (!body_) return;
    const std::vector<Wheel*> all = body_->object->GetAllBelow<Wheel>();
    for (Wheel* wheel : all) wheel->fellows_ = int(all.size());
}

void Wheel::Step() {
    btRigidBody* rigid = body_ ? body_->Rigid() : nullptr;
    if (!rigid) return;
    if (motor != 0) rigid->activate();
    if (!rigid->isActive()) return;
    // Not as the last step has left it: the game may have put it elsewhere since.
    const btTransform pose = ToBullet(body_->Position(), body_->Rotation());
    const Stance stance{*rigid,
                        pose.getBasis().getColumn(1),
                        pose.getBasis().getColumn(2),
                        pose * ToBullet(place_),
                        pose * body_->placed_->massFrame.getOrigin(),
                        body_->Mass() / float(fellows_)};
    const float seconds = Game::Instance().time.StepSeconds;
    FindGround(stance, seconds);
    // The divisor is the inertia of a solid disc, 1.024 by default, so 300 newton metres add about
    // 5.9 radians a second in 0.02 seconds.
    spin_ += motor / (mass * radius * radius / 2) * seconds;
    if (hit_.collider)
        Grip(stance, seconds);
    else
        Brake(seconds);
    angle_ = std::remainder(angle_ + spin_ * seconds, 2 * kPi);
}

// Where nobody looks, ground that stays goes on for some steps as it was.
std::optional<RayHit> Wheel::Feel(Vec3 from, Vec3 down, float length) {
    constexpr int kEvery = 6;
    // Up to five steps reuse the last plane, the sixth casts a ray. Ground with a body is left
    // out, as it may move.
    const bool goesOn = IsUnseen && ++since_ < kEvery && felt_ && !felt_->Body();
    // Cuts the ray with the plane of the last hit. Straight down on flat ground the slope is -1;
    // near 0 the division would run away.
    if (const float slope = Dot(down, hit_.normal); goesOn && slope < -0.3f) {
        const float far = Dot(hit_.point - from, hit_.normal) / slope;
        if (far > 0 && far < length)
            return RayHit{felt_.Get(), from + down * far, hit_.normal, far};
    }
    since_ = 0;
    const auto found = Game::Instance().physics.Raycast(
        from, down, length, {.mask = ground, .ignore = body_->object.Get()});
    felt_ = found ? found->collider : nullptr;
    return found;
}

void Wheel::FindGround(const Stance& stance, float seconds) {
    // How far the spring pushes an unloaded wheel down: 0.084 metres for a share of 300 kilograms.
    // The ray starts at the wheel's top, so a distance of two radii means a lift of 0.
    const float droop = std::min(travel / 2, stance.share * kGravity / spring);
    const std::optional<RayHit> found = Feel(FromBullet(stance.place + stance.up * radius),
                                             FromBullet(-stance.up), 2 * radius + droop);
    // Not earlier, because Feel still reads the last hit.
    hit_ = {};
    if (!found || Dot(found->normal, FromBullet(stance.up)) < 0.3f) {
        felt_ = nullptr;
        lift_ = Approach(lift_, -droop, kClimb * seconds);
        return;
    }
    hit_.collider = found->collider;
    hit_.point = found->point;
    hit_.normal = found->normal;
    const float sinking =
        -stance.rigid.getVelocityInLocalPoint(stance.place - stance.center).dot(stance.up);
    // Limits the rise: with steps of 0.02 seconds a kerb of 0.15 metres lifts the wheel by 0.06,
    // 0.06 and 0.03, not in one blow of the spring. A sinking body adds its own speed.
    lift_ =
        std::min(2 * radius - found->distance, lift_ + (std::max(sinking, 0.f) + kClimb) * seconds);
}

// At most the force that makes tyre and road agree within this step, and at most what the curves
// allow. Forces count from the next step of physics on, so that all wheels see the same motion.
void Wheel::Grip(const Stance& stance, float seconds) {
    btRigidBody& rigid = stance.rigid;
    const btVector3 normal = ToBullet(hit_.normal);
    const btVector3 foot = ToBullet(hit_.point) - stance.center;
    // With the centre of mass 0.5 metres above the ground and a balance of 0.7, tyre forces act
    // 0.35 metres up, which leaves them less leverage to roll the body.
    const btVector3 handle = foot - stance.up * (foot.dot(stance.up) * balance);
    const float load =
        std::max(0.f, stance.share * kGravity + spring * lift_ -
                          damper * rigid.getVelocityInLocalPoint(foot).dot(stance.up));

    // With this step's gravity a braked car stands still on a slope.
    btVector3 speed = rigid.getVelocityInLocalPoint(handle) + rigid.getGravity() * seconds;
    if (const RigidBody* carrier = hit_.collider->Body())
        speed -= ToBullet(carrier->VelocityAt(hit_.point));
    btVector3 ahead = quatRotate(btQuaternion(stance.up, Rad(steer)), stance.ahead);
    ahead = (ahead - normal * ahead.dot(normal)).normalized();
    const btVector3 right = normal.cross(ahead);
    const float along = speed.dot(ahead), across = speed.dot(right);
    const float pace = std::max(std::abs(along), kSlow);
    const bool isSlow = std::abs(along) < kSlow;
    hit_.forwardSlip = (spin_ * radius - along) / pace;
    hit_.sidewaysSlip = across / pace;

    const float inertia = mass * radius * radius / 2;
    // At zero slip the curve gives no force. The least slip of 0.02 lets the road turn a rolling
    // wheel, and a braked or slow one may use the full peak at once.
    const float mostAlong =
        forward.At(std::max(std::abs(hit_.forwardSlip),
                            brake > 0 || isSlow ? forward.extremumSlip : 0.02f)) *
        load;
    const float mostAcross =
        sideways.At(std::max(std::abs(hit_.sidewaysSlip), isSlow ? sideways.extremumSlip : 0)) *
        load;
    const float before = spin_;
    Brake(seconds);
    // A force changes the rim's speed by radius squared over inertia and the body's by one over
    // its share. Their sum tells which force closes the gap in one step.
    float push = std::clamp((spin_ * radius - along) / seconds /
                                (radius * radius / inertia + 1 / stance.share),
                            -mostAlong, mostAlong);
    float hold = std::clamp(-across * stance.share / seconds, -mostAcross, mostAcross);
    const float turned = push * radius / inertia * seconds;
    spin_ -= turned;
    // Locked if the brake can both stop the spin it found and bear the road's torque. The wheel
    // then gives way no more, and the push has to stop the body's share alone.
    const bool isLocked = brake > 0 && std::abs(push) * radius <= brake &&
                          std::abs(before) <= brake / inertia * seconds + std::abs(turned);
    if (isLocked) {
        spin_ = 0;
        push = std::clamp(-along * stance.share / seconds, -mostAlong, mostAlong);
    }
    const float all = std::hypot(push, hold);
    const float most = std::max(forward.stiffness * forward.extremumValue,
                                sideways.stiffness * sideways.extremumValue) *
                       1.2f * load;
    // Both shrink together, so the direction stays. With the default curves, a push and a hold of
    // one load each make 1.41 loads, cut to 1.2.
    const float share = all > most ? most / all : 1;
    rigid.applyForce(normal * load, foot);
    rigid.applyForce((ahead * push + right * hold) * share, handle);
}

void Wheel::Brake(float seconds) {
    spin_ = Approach(spin_, 0, brake / (mass * radius * radius / 2) * seconds);
}

float Wheel::Rpm() const { return spin_ * 30 / kPi; }

Vec3 Wheel::CenterNow() const {
    if (!body_) return object->Position();
    return body_->object->ToWorld(place_ + Vec3{0, lift_, 0});
}

Quat Wheel::TurnNow() const {
    // Works from right to left: the rest turn, then the rolling, then the steering, so that the
    // axle itself is steered.
    const Quat turn = About({0, 1, 0}, steer) * About({1, 0, 0}, angle_ * 180 / kPi) * turn_;
    return body_ ? body_->object->ToWorld(turn) : turn;
}

void Wheel::Show() { object->SetPose(CenterNow(), TurnNow()); }

void Wheel::Rest() { spin_ = motor = lift_ = 0; }

RigidBody* Wheel::Body() const { return body_ ? body_.Get() : nullptr; }

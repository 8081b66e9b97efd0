#include "kit/characters/CharacterController.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/figures/Gait.h"

namespace {

constexpr float kCorrection = 0.25f; // share of an error in height that one step mends
constexpr float kFastest = 6;        // metres a second, up and down with the ground
constexpr float kHold = 0.25f;       // how far the ground may fall away under somebody who walks
constexpr float kLifted = 0.15f;     // metres, by the edge of a chair
constexpr float kFlat = 0.99f;       // how upright what is no slope stands
constexpr float kPushFrom = 1;       // metres a second: less is only the touch of a wall
constexpr float kPushKept = 0.9f;    // each step
constexpr float kGravity = 9.81f;
constexpr float kStands = 0.05f;                // a stick that is held so little stands still
constexpr float kFaces = 25, kTurnsRound = 420; // degrees, and those a second
constexpr float kEase = 13;                     // a second
constexpr float kLeastPush = 6;                 // metres a second squared
constexpr float kLeastTurn = 60;                // degrees a second
constexpr float kHangs = 0.4f, kLeans = 0.08f;  // metres a second; metres
constexpr float kLongEnough = 0.2f;             // seconds
constexpr float kTouch = 0.03f;                 // metres: so close it feels for furniture

constexpr Vec3 kAround[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};

// How fast something changes that begins at once and arrives softly.
float Eased(float rest, float least, float most) {
    return std::clamp(rest * kEase, std::min(least, most), most);
}

} // namespace

void CharacterController::Created() {
    body_ = object->Get<RigidBody>();
    if (!body_)
        body_ = object->Add<RigidBody>([](RigidBody& b) {
            b.SetMass(50);
            b.SetConstraints(Freeze::Rotation);
        });
    limbs_ = object->Get<CharacterIK>();
    m_CapsuleCollider = object->Get<CapsuleCollider>();
    if (!m_CapsuleCollider) m_CapsuleCollider = object->Add<CapsuleCollider>();
    errand_ = {}; // a copy of somebody on the way stands
    m_InputVector = {};
    heightChange_ = -1;
    UpdateHeight();
    m_Abilities.clear();
    for (Ability* ability : object->GetAll<Ability>()) List(*ability);
    if (!object->Get<EventHub>()) object->Add<EventHub>(); // clips raise events, too
}

void CharacterController::Disabled() {
    turning_ = {};
    pushed_ = {};
    StopMovement(); // or it would glide on
    HidePrompts();
    if (m_Fall) m_Fall->Forget(); // others may take it far down meanwhile
    if (errand_) After(0, &CharacterController::ArriveUnseen);
}

// Who is out of sight has no steps of its own, and would stand before its chair for ever.
void CharacterController::ArriveUnseen() {
    if (errand_ && !IsEnabled() && object->IsActive()) Arrive();
}

Vec3 CharacterController::Velocity() const { return body_ ? body_->Velocity() : Vec3{}; }

void CharacterController::SetVelocity(Vec3 velocity) {
    own_ = Level(velocity);
    pushed_ = {};
    if (body_ && !body_->IsKinematic()) body_->SetVelocity(velocity);
}

void CharacterController::BePushed(Vec3 velocity) {
    if (!body_ || body_->IsKinematic()) return;
    pushed_ += Level(velocity);
    body_->SetVelocity(body_->Velocity() + velocity);
}

void CharacterController::Leap(float speed) {
    if (!body_) return;
    const Vec3 now = body_->Velocity();
    body_->SetVelocity({now.x, speed, now.z});
    isRising_ = true;
    if (std::exchange(m_Grounded, false))
        EventHub::Execute(*object, events::OnControllerGrounded, false);
}

void CharacterController::SetPosition(Vec3 position) {
    object->SetPosition(position);
    m_PrevGroundHeight = groundHeight_ = position.y;
    if (m_Fall) m_Fall->Forget(); // whatever has brought it there
    if (auto* gait = object->Get<Gait>()) gait->Forget();
}

void CharacterController::SetRotation(Quat rotation) {
    object->SetRotation(rotation);
    turning_ = {};
}

void CharacterController::StayAt(Vec3 position, Quat rotation) {
    SetVelocity({});
    if (object->Position() != position) SetPosition(position);
    if (AngleBetween(object->Rotation(), rotation) > 0.01f) SetRotation(rotation);
}

void CharacterController::Move(float horizontal, float forward, Quat look) {
    if (!IsEnabled() || !HasGrip()) return;
    Vec3 input{horizontal, 0, forward};
    if (Length(input) > 1) input = Normalize(input);
    m_InputVector = LimitedInput(input);
    m_LookRotation = look;
}

void CharacterController::StopMovement() {
    m_InputVector = m_RelativeInput = {};
    m_Moving = false;
    own_ = {};
    if (!body_ || body_->IsKinematic()) return;
    body_->SetVelocity(pushed_ + Vec3{0, std::min(body_->Velocity().y, 0.f), 0});
    body_->SetAngularVelocity({});
}

void CharacterController::Step() {
    if (!body_) return;
    turning_ = {};
    if (IsMovingToTarget()) GoToTarget();
    const float yaw = AllLet([](Ability& a) { return !a.UseLocalMovement(); })
                          ? AnglesOf(m_LookRotation).y
                          : object->Angles().y;
    m_RelativeInput =
        Inverse(Turned({0, object->Angles().y, 0})) * (Turned({0, yaw, 0}) * m_InputVector);
    const bool isFree = UpdateAbilities();
    FreeLimbs();
    if (body_->IsKinematic()) return;
    if (!isFree) return StandStill();
    if (AllLet(&Ability::CheckGround)) CheckGround();
    if (AllLet(&Ability::CheckMovement)) CheckMovement();
    if (AllLet(&Ability::SetPhysicMaterial)) UpdateFriction();
    const bool isOnTheWay = IsMovingToTarget();
    if (isOnTheWay || AllLet(&Ability::UpdateMovement)) UpdateMovement();
    if (isOnTheWay || AllLet(&Ability::UpdateRotation)) UpdateRotation();
    UpdateHeight();
}

// The legs hold it all the same, or the water does.
void CharacterController::StandStill() {
    m_Moving = false;
    m_RelativeInput = {};
    if (HeldBody::IsHeld(*object, Hold::Weight | Hold::Freedom)) return void(pushed_ = {});
    if (AllLet(&Ability::CheckGround)) CheckGround();
    if (IsMovingToTarget() || AllLet(&Ability::UpdateMovement)) UpdateMovement();
}

// Hands and feet look for hold as long as no ability minds.
void CharacterController::FreeLimbs() {
    if (!limbs_) return;
    using Layer = AnimationLayer;
    limbs_->UsesLowerBody = AllLet([](Ability& a) { return a.CanUseIK(Layer::Base); });
    limbs_->UsesUpperBody = AllLet([](Ability& a) { return a.CanUseIK(Layer::UpperBody); });
}

void CharacterController::MoveToTarget(Vec3 position, Quat rotation, float slowest,
                                       Ability& forAbility) {
    errand_ = {forAbility, {position, rotation, slowest}, m_MaxStepHeight, Radius};
    if (!IsEnabled()) After(0, &CharacterController::ArriveUnseen);
}

void CharacterController::AbilityHasStopped(const Ability& ability) {
    if (errand_.For() == &ability) errand_ = {};
}

void CharacterController::GoToTarget() {
    const auto [way, speed] = errand_.Next(object->Position(), Game::Instance().time.StepSeconds);
    const bool isThere = speed == 0 && TurnTo(errand_.End().rotation);
    if (isThere || body_->IsKinematic()) return Arrive();
    if (speed > 0) m_LookRotation = Facing(way);
    m_InputVector = {0, 0, std::min(speed / m_GroundSpeed.z, 1.f)};
}

// On the spot. True if it faces there, more or less.
bool CharacterController::TurnTo(Quat rotation) {
    turning_ = {AnglesOf(rotation).y, kTurnsRound};
    return std::abs(WrappedAngle(turning_.yaw - object->Angles().y)) < kFaces;
}

void CharacterController::Arrive() {
    const Errand errand = std::exchange(errand_, {});
    StopMovement();
    SetPosition(errand.End().position);
    SetRotation(errand.End().rotation);
    errand.For()->InPosition();
}

void CharacterController::CheckGround() {
    const bool wasGrounded = m_Grounded;
    isRising_ = isRising_ && body_->Velocity().y > 0.5f;
    const float size = object->WorldScale().y, step = m_MaxStepHeight * size;
    const Vec3 from = body_->Position() + object->Rotation() * m_StepOffset;
    const float fallen = -body_->Velocity().y * Game::Instance().time.StepSeconds;
    const float above = step + Radius * size,
                below = m_Grounded ? kHold * size : std::max(fallen, 0.02f);
    const auto hit =
        Game::Instance().physics.Raycast(from + Vec3{0, above, 0}, {0, -1, 0}, above + below,
                                         {.mask = Layer::kGround, .ignore = object.Get()});
    m_Grounded = hit && !isRising_ && hit->normal.y > std::cos(Rad(SteepestSlope));
    if (!m_Grounded) {
        ground_ = nullptr;
    } else if (!wasGrounded || !IsTooHigh(*hit)) {
        Object& ground = *hit->collider->object;
        const bool isNew = std::exchange(ground_, ground) != &ground;
        m_PrevGroundHeight = groundHeight_ = hit->point.y;
        groundNormal_ = hit->normal;
        if (isNew) EventHub::Execute(ground, events::OnSteppedOn, object.Get());
    }
    CheckEdges(hit.has_value());
    isLanding_ = m_Grounded && !wasGrounded;
    if (m_Grounded != wasGrounded)
        EventHub::Execute(*object, events::OnControllerGrounded, m_Grounded);
}

// Whom a crowd presses against a chair is lifted a little, and would step onto it.
bool CharacterController::IsTooHigh(const RayHit& ground) const {
    const float size = object->WorldScale().y;
    const float feet = std::max(groundHeight_, body_->Position().y - kLifted * size);
    return ground.normal.y > kFlat && ground.point.y > feet + m_MaxStepHeight * size &&
           !IsWide(ground);
}

// As is a stage that has been built under somebody's feet: nobody gets off it by themselves.
bool CharacterController::IsWide(const RayHit& ground) const {
    constexpr float kWide = 0.35f, kEven = 0.03f; // metres from its middle
    return std::ranges::all_of(kAround, [&](Vec3 way) {
        return Game::Instance()
            .physics
            .Raycast(ground.point + way * kWide + Vec3{0, kEven, 0}, {0, -1, 0}, 2 * kEven,
                     {.mask = Layer::kGround, .ignore = object.Get()})
            .has_value();
    });
}

// Whoever does not fall although there is nothing below stands on edges beside: between two stools,
// or on shoulders. It leans on them, and so notices when they are gone.
void CharacterController::CheckEdges(bool isOverGround) {
    const bool hangs = !isOverGround && !isRising_ && std::abs(body_->Velocity().y) < kHangs;
    hanging_ = hangs ? hanging_ + Game::Instance().time.StepSeconds : 0;
    if (hanging_ < kLongEnough) return;
    m_Grounded = true;
    groundHeight_ = body_->Position().y - kLeans;
    groundNormal_ = {0, 1, 0};
}

void CharacterController::CheckMovement() { m_Moving = Length(m_InputVector) > kStands; }

float CharacterController::Friction() const {
    return !m_Grounded ? AirFriction : m_Moving ? MovingFriction : IdleFriction;
}

void CharacterController::UpdateFriction() {
    const float friction = Friction();
    if (m_CapsuleCollider) m_CapsuleCollider->SetFriction(friction);
    for (const Ref<Collider>& linked : m_LinkedColliders)
        if (linked) linked->SetFriction(friction);
}

Vec3 CharacterController::WantedVelocity() const {
    if (!m_Moving || m_UseRootMotion) return {};
    Vec3 velocity{m_RelativeInput.x * m_GroundSpeed.x, 0, m_RelativeInput.z * m_GroundSpeed.z};
    for (const Ref<Ability>& ability : m_Abilities)
        if (ability && ability->m_Active) velocity *= ability->m_SpeedMultiplier;
    return Turned({0, object->Angles().y, 0}) * velocity;
}

// Blows and cars throw it; a wall that it runs against does not.
void CharacterController::FeelPushes(Vec3 velocity) {
    const Vec3 given = own_ + pushed_, change = velocity - given;
    if (Length(change) > kPushFrom && Length(velocity) > Length(given) + kPushFrom / 2)
        pushed_ += change;
    pushed_ = Length(pushed_) > 0.05f ? pushed_ * kPushKept : Vec3{};
}

void CharacterController::PushOn(float seconds) {
    if (m_Grounded && !HasGrip()) {
        own_ += Level(groundNormal_) * (kGravity * groundNormal_.y * seconds);
        return;
    }
    const Vec3 change = WantedVelocity() - own_;
    const float most = m_Grounded ? Eased(Length(change), kLeastPush, Acceleration) : m_AirSpeed;
    own_ += change * std::min(most * seconds / std::max(Length(change), 1e-4f), 1.f);
}

bool CharacterController::GivesWay(const Collider& thing) const {
    const RigidBody* body = thing.Body();
    return body && !body->IsKinematic();
}

// A round end of the capsule would slide up a chair or a bed, or be wedged below eaves. Whom a mesh
// leads keeps off them.
void CharacterController::StopAtFurniture() {
    const auto* guide = object->Get<NavMeshAgentBridge>();
    if (!m_Grounded || !m_Moving || IsMovingToTarget() || (guide && guide->IsEnabled())) return;
    const Physics& physics = Game::Instance().physics;
    const float size = object->WorldScale().y, radius = (Radius - kTouch) * size;
    for (const float height : {m_MaxStepHeight + Radius, Height - Radius})
        for (int side = 0; side < 2; ++side) { // in a corner there are two
            Vec3 from = body_->Position();
            from.y = groundHeight_ + height * size;
            const float reach =
                2 * kTouch * size + Length(own_) * Game::Instance().time.StepSeconds;
            const auto hit = physics.SphereCast(from, radius, own_, reach,
                                                {.mask = Layer::kGround, .ignore = object.Get()});
            if (!hit || GivesWay(*hit->collider) ||
                physics.Ignores(*m_CapsuleCollider, *hit->collider))
                break;
            const Vec3 away = Normalize(Level(hit->normal));
            own_ -= away * std::min(Dot(own_, away), 0.f);
        }
}

void CharacterController::UpdateMovement() {
    const float seconds = Game::Instance().time.StepSeconds;
    Vec3 velocity = body_->Velocity();
    FeelPushes(Level(velocity));
    if (!m_Grounded || !HasGrip()) own_ = Level(velocity) - pushed_; // nothing to hold on to
    PushOn(seconds);
    StopAtFurniture();
    if (m_Grounded) {
        const float error = (groundHeight_ - body_->Position().y) / seconds;
        velocity.y = std::clamp(isLanding_ ? error : error * kCorrection, -kFastest, kFastest);
    } else {
        velocity.y -= (Weight - 1) * kGravity * seconds;
    }
    velocity = own_ + pushed_ + Vec3{0, velocity.y, 0};
    ApplyExternalForces(velocity);
    if (body_->HasGravity() == m_Grounded) body_->SetGravity(!m_Grounded);
    body_->SetVelocity(velocity);
}

void CharacterController::UpdateRotation() {
    if ((!m_Moving && !m_AimAt) || !CanTurn()) return;
    const Vec3 ahead = m_AimAt ? object->ToLocal(*m_AimAt) : m_RelativeInput;
    const float turn = std::atan2(ahead.x, ahead.z) * 180 / kPi;
    turning_ = {object->Angles().y + turn, m_RotationSpeed};
}

// With the frames rather than the steps, of which some frames see none.
void CharacterController::Frame() {
    if (turning_.fastest <= 0) return;
    const float now = object->Angles().y, rest = WrappedAngle(turning_.yaw - now);
    const float most =
        Eased(std::abs(rest), kLeastTurn, turning_.fastest) * Game::Instance().time.Delta;
    object->SetAngles({0, now + std::clamp(rest, -most, most), 0});
}

void CharacterController::UpdateHeight() {
    float change = 0;
    for (const Ref<Ability>& ability : m_Abilities)
        if (ability && ability->m_Active) change += ability->GetColliderHeightAdjustment();
    if (change == heightChange_ || !m_CapsuleCollider) return;
    heightChange_ = change;
    CapsuleCollider& capsule = *m_CapsuleCollider;
    capsule.Radius = Radius;
    capsule.Height = std::max(Height + change - m_MaxStepHeight, 2 * Radius);
    capsule.Center = {0, m_MaxStepHeight + capsule.Height / 2, 0};
    capsule.Refresh();
}

// How a body is held while it lies, and how it gets back onto its feet from there.
#include "actions/Die.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/Glide.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/ik/LookAtIK.h"

namespace {

constexpr const char *kFromBack = "getup_A2", *kFromFront = "getup_A2 Front";
constexpr float kBlendSeconds = 0.4f, kSitsUp = 1.2f;
constexpr float kThickness = 0.04f; // of a limb, from its middle
constexpr float kFace = 0.1f;       // of the head, from its neck
constexpr float kSole = 0.06f;      // of what a foot or hand covers, from its middle
constexpr float kHighest = 0.5f;    // metres: what one lies against on stairs
constexpr float kNear = 1.3f;       // metres, from a bed's middle
constexpr float kClimbs = 1;        // metres a second

// Turns the bone so that its end is at least so high.
void LiftEnd(Object& bone, const Object& end, float height) {
    const Vec3 from = bone.Position(), way = end.Position() - from;
    if (from.y + way.y >= height) return;
    const float length = Length(way);
    const auto slope = [&](float rise) { return std::asin(std::clamp(rise / length, -1.f, 1.f)); };
    const float lift = slope(height - from.y) - slope(way.y);
    bone.SetRotation(About(Cross(way, {0, 1, 0}), lift * 180 / kPi) * bone.Rotation());
}

// On stairs each limb may have a step of its own.
float GroundUnder(const Object& end, const Object& body) {
    const float highest = kHighest * body.WorldScale().y;
    const Vec3 at = end.Position(), from{at.x, std::max(at.y, body.Position().y) + highest, at.z};
    const auto hit = Game::Instance().physics.SphereCast(from, kSole, {0, -1, 0}, 2 * highest,
                                                         {.mask = Layer::kGround, .ignore = &body});
    return hit ? hit->point.y : body.Position().y;
}

// Lifts the elbow first, so that a forearm which swings downwards does not flip over.
void LiftLimb(Object& upper, Object& lower, const Object& end, float ground) {
    const Quat turn = lower.Rotation();
    LiftEnd(upper, lower,
            std::max(ground, lower.Position().y + std::max(ground - end.Position().y, 0.f)));
    lower.SetRotation(turn);
    LiftEnd(lower, end, ground);
}

using Bones = RagdollBones;
constexpr struct {
    Ref<Object> Bones::*upper, Bones::*lower, Bones::*end;
} kArmsAndLegs[] = {{&Bones::ArmL_T, &Bones::Arm2L_T, &Bones::HandL_T},
                    {&Bones::ArmR_T, &Bones::Arm2R_T, &Bones::HandR_T},
                    {&Bones::LegL_T, &Bones::KneeL_T, &Bones::FootL_T},
                    {&Bones::LegR_T, &Bones::KneeR_T, &Bones::FootR_T}};

} // namespace

void RagdollGenerater::StandAtOnce() {
    EndFall();
    hasFallen_ = isRagDoll = isBlending_ = isRising_ = false;
    m_Animator->Play("idle");
    m_Animator->BlendFromBones(0.01f); // every bone gets its place back
}

// Nobody sees how others get up, and the clock is about to take them elsewhere.
void RagdollGenerater::HoursPass() {
    if (!HasFallen() || IsPlayer() || IsDead()) return;
    BeLifted();
    StandAtOnce();
}

void RagdollGenerater::Interrupt() {
    FistColOFF();
    Cancel(&RagdollGenerater::Rise);
    isBlending_ = isRising_ = false;
    // Only who holds a button down goes on with that.
    for (Ability* ability : object->GetAll<Ability>())
        if (!As<Die>(*ability) && ability->m_StopType != AbilityStopType::ButtonUp)
            ability->StopAbility(true);
    beside_.reset();
    auto* glide = object->Get<Glide>();
    if (!glide || !glide->IsEnabled()) return;
    glide->LeaveThere(*Hip_T);
    beside_ = object->Position();
}

Vec3 RagdollGenerater::PlaceToStand(Vec3 hips) const {
    const auto ground = Game::Instance().physics.Raycast(
        hips, {0, -1, 0}, 1, {.mask = Layer::kGround, .ignore = object.Get()});
    const Vec3 below = ground ? ground->point : hips;
    const bool isOnSeat =
        beside_ && below.y > beside_->y + kThickness && Distance(below, *beside_) < kNear;
    return isOnSeat ? *beside_ : below;
}

void RagdollGenerater::TakeHold() {
    uint32_t off = Hold::Weight | Hold::Freedom | Hold::Shape | Hold::Limbs | Hold::Falling |
                   Hold::Clips | Hold::Navigation;
    if (!IsPlayer()) off |= Hold::Control;
    HeldBody::Take(*object, *this, {.off = off, .also = {object->Get<LookAtIK>()}});
}

bool RagdollGenerater::IsOnBack() const { return (Hip_T->Rotation() * Vec3{0, 0, 1}).y > 0; }

// The bones stay as they lie: the head behind whoever is on the back, else ahead.
void RagdollGenerater::PutFeetBelow() {
    const Quat turn = Hip_T->Rotation();
    const Vec3 hips = Hip_T->Position(), front = turn * Vec3{0, 0, 1}, up = turn * Vec3{0, 1, 0};
    const Vec3 ahead = front * std::abs(up.y) + (IsOnBack() ? -up : up);
    const Vec3 feet = PlaceToStand(hips);
    grounds_.fill(0);
    if (auto* controller = object->Get<CharacterController>()) controller->SetPosition(feet);
    object->SetPose(feet, Turned({0, std::atan2(ahead.x, ahead.z) * 180 / kPi, 0}));
    Hip_T->SetPose(hips, turn);
}

void RagdollGenerater::GetUp() {
    const bool isOnBack = IsOnBack();
    HeldBody::Take(*object, *this, {.off = Hold::Limbs}); // no feet on stairs while it still lies
    PutFeetBelow();
    BeginState(isOnBack ? kFromBack : kFromFront);
}

void RagdollGenerater::SitUp() {
    const float lain = RagdollCount;
    BeLifted();
    RagdollCount = lain;
    PutFeetBelow();
    m_Animator->BlendFromBones(kSitsUp);
}

// It lies already, and comes to before it moves.
void RagdollGenerater::BeginState(const char* state) {
    if (m_Animator->Speed == 0) m_Animator->Speed = 1; // the studio's pace: nobody gets up at it
    m_Animator->BlendFromBones(kBlendSeconds);
    isBlending_ = true;
    auto* controller = object->Get<RigidbodyCharacterController>();
    if (controller && !IsPlayer())
        controller->TryStartGenericAnime(state, state, false, false, true, false);
    m_Animator->Play(state, AnimationLayer::Base);
    m_Animator->SetSpeed(AnimationLayer::Base, 0);
    After(kBlendSeconds, &RagdollGenerater::Rise);
}

void RagdollGenerater::Rise() {
    isBlending_ = false;
    isRising_ = true;
    m_Animator->SetSpeed(AnimationLayer::Base, 1);
    if (IsPlayer()) EventHub::Execute(*object, events::OnAllowGameplayInput, true);
}

// The player need not wait for the end.
void RagdollGenerater::FinishRising() {
    const auto* controller = object->Get<CharacterController>();
    const bool rises = m_Animator->IsIn(kFromBack) || m_Animator->IsIn(kFromFront);
    const bool isLeaving = IsPlayer() && controller && controller->m_Moving;
    const bool isSeen = m_Animator->IsEnabled(); // else the clip stands still
    if (rises && !isLeaving && isSeen && m_Animator->NormalizedTime() < 1) return;
    isRising_ = false;
    HeldBody::LetGo(*object, *this);
    if (rises && IsPlayer()) m_Animator->CrossFade("idle", kBlendSeconds);
    GoOn();
}

void RagdollGenerater::LateFrame() {
    Object* mesh = isRagDoll ? object->Child("Mesh") : nullptr;
    // The picture looks for the body there.
    if (mesh) mesh->SetPosition(Hip_T->Position() - Vec3{0, HipPos.y, 0});
    if (isBlending_ || isRising_) KeepAboveGround();
}

// On the way from how it lay to how the state begins, limbs would swing through it.
void RagdollGenerater::KeepAboveGround() {
    const float size = object->WorldScale().y, feet = object->Position().y;
    const auto groundUnder = [&](const Object& end, float& ground) {
        const float most = kClimbs * size * Game::Instance().time.Delta; // from step to step
        return feet + (ground = Approach(ground, GroundUnder(end, *object) - feet, most));
    };
    LiftEnd(*UpperBody_T, *Head_T, groundUnder(*Head_T, grounds_[0]) + kFace * size);
    for (size_t i = 0; i < std::size(kArmsAndLegs); ++i) {
        const auto& limb = kArmsAndLegs[i];
        const Ref<Object>& end = this->*limb.end;
        if (end)
            LiftLimb(*(this->*limb.upper), *(this->*limb.lower), *end,
                     groundUnder(*end, grounds_[i + 1]) + kThickness * size);
    }
}

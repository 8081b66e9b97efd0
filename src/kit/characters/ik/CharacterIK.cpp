/*
 * Corrects a figure's pose once its clips have played. Reach and Release only note a goal and a
 * rate; LateFrame takes all bones back to the clip's pose and then works from the body outwards:
 * hips and feet, back, limbs with goals, and legs astride. Each step measures joints where the one
 * before left them, so their order matters. Weights move a little in each frame, scaled by the
 * seconds since the last one, and nearness to the camera fades the work out.
 */
#include "kit/characters/ik/CharacterIK.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/ik/Nearness.h"

namespace {

constexpr float kNear = 18, kFar = 22; // metres from the camera: nobody sees feet from afar
constexpr float kPalm = 0.025f;        // over a table top
constexpr float kLap = 0.05f;          // above an adult's hips: hands there rest,
constexpr float kBusy = 0.085f;        // and those up here work
constexpr float kGateRate = 5;         // of the whole weight a second
constexpr float kRaiseSeconds = 0.15f, kStraddleSeconds = 0.2f;
constexpr float kLong = 1e3f; // seconds in which every movement ends

struct LimbBones {
    HumanBone upper, lower, end;
    bool isLeg, isRight;
};
constexpr LimbBones kLimbs[] = {
    {HumanBone::LeftUpperArm, HumanBone::LeftLowerArm, HumanBone::LeftHand, false, false},
    {HumanBone::RightUpperArm, HumanBone::RightLowerArm, HumanBone::RightHand, false, true},
    {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, HumanBone::LeftFoot, true, false},
    {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, HumanBone::RightFoot, true, true},
};

// A goal that never had a target is not lost: its place is in the world. Lost is one whose
// reference still has an id but no object.
bool IsLost(const LimbGoal& goal) { return goal.Target.id() && !goal.Target; }

} // namespace

// May be called in each frame: the weight goes on from where it is. The rate is in weight a
// second, so 0.25 seconds give 4; the lower bound keeps 0 seconds from dividing by zero.
void CharacterIK::Reach(Limb limb, const LimbGoal& goal, float seconds) {
    Reaching& reach = reaches_[size_t(limb)];
    reach.goal = goal;
    reach.rate = 1 / std::max(seconds, 1e-4f);
    reach.isOn = true;
}

// The goal stays, so the limb still follows its target while the weight runs out.
void CharacterIK::Release(Limb limb, float seconds) {
    Reaching& reach = reaches_[size_t(limb)];
    reach.rate = 1 / std::max(seconds, 1e-4f);
    reach.isOn = false;
}

// Binds once, with the hips as the mark that it is done. Without hips nothing is kept, and the
// next frame tries again.
bool CharacterIK::Bind(const Animator& animator) {
    if (hips_) return true;
    Object* hips = animator.Bone(HumanBone::Hips);
    if (!hips) return false;
    hips_ = BentBone(hips);
    for (size_t i = 0; i < limbs_.size(); ++i) {
        const LimbBones& bones = kLimbs[i];
        limbs_[i] = {animator.Bone(bones.upper), animator.Bone(bones.lower),
                     animator.Bone(bones.end), bones.isLeg, bones.isRight};
    }
    back_.Bind(animator);
    footing_.Forget();
    return true;
}

void CharacterIK::LetGoOfGround() {
    footWeight_ = 0;
    footing_.Forget();
}

// With the foot weight at 0, feet take 0.2 seconds to come back at a rate of 5. Frame 0 means that
// it has not run, so the first frame afterwards does not count as a return from out of sight,
// which would end that fade at once.
void CharacterIK::Disabled() {
    LetGoOfGround();
    frame_ = 0;
}

void CharacterIK::LateFrame() {
    const auto* animator = object->GetBelow<Animator>(Among::All);
    const float nearness = animator ? NearnessOf(*animator, kNear, kFar) : 0;
    if (nearness <= 0 || !Bind(*animator)) return;
    const Time& time = Game::Instance().time;
    // The frame number is only noted when the figure is near enough, so a gap means that it was
    // skipped. Then a step of 1000 seconds finishes all fades at once, and old ground heights are
    // dropped.
    const bool isBack = frame_ && time.Frame > frame_ + 1; // nobody has seen it for a while
    seconds_ = isBack ? kLong : time.Delta;
    if (isBack) footing_.Forget();
    frame_ = time.Frame;
    hips_.Straighten();
    if (backWeight_ > 0) back_.Straighten();
    for (BentLimb& limb : limbs_) {
        // Set before anything asks for a palm or sole, as their distance from the wrist or ankle
        // grows with it.
        limb.size = animator->BodySize * object->WorldScale().y;
        limb.Straighten();
    }
    Raise(nearness);
    // The lift above still applies to a kept pose, but no limb is placed.
    if (KeepsPose) return LetGoOfGround();
    PlaceFeet(nearness);
    BendBack(nearness);
    PlaceLimbs(nearness);
    Straddle(nearness);
}

void CharacterIK::Raise(float nearness) {
    const float step = KeepsPose ? StepThrough(*object, limbs_, *hips_) : 0;
    raised_.Follow(step, kRaiseSeconds, seconds_);
    if (raised_.now > 0.001f) hips_.Shift({0, raised_.now * nearness, 0});
}

void CharacterIK::PlaceFeet(float nearness) {
    const bool isOn = FootIKON && UsesLowerBody;
    // A switch turns into a fade here: the weight goes towards 1 or 0, by at most 5 a second.
    footWeight_ = Approach(footWeight_, isOn, kGateRate * seconds_);
    if (footWeight_ > 0)
        footing_.Stand(*object, hips_, std::span(limbs_).last<2>(),
                       Ramp(0, 1, footWeight_) * nearness);
    else
        footing_.Forget();
}

// Once the hands have let go, it comes up from where it was: they may be far from their goals soon.
void CharacterIK::BendBack(float nearness) {
    const bool isOn = BackGoesAlong && UsesUpperBody;
    backWeight_ = isOn ? 1 : Approach(backWeight_, 0, kGateRate * seconds_);
    if (!isOn) return back_.ComeUp(Ramp(0, 1, backWeight_));
    std::array<LimbPose, 2> hands;
    for (const size_t i : {0, 1}) {
        // A copy, since PlaceLimbs moves the real weight later in this frame. The back thus goes
        // by last frame's weight, but by where the target is now.
        Reaching reach = reaches_[i];
        Aim(reach);
        hands[i] = reach.pose;
        hands[i].weight = Ramp(0, 1, reach.weight) * nearness;
    }
    back_.GoAlong(std::span(limbs_).first<2>(), hands);
}

void CharacterIK::PlaceLimbs(float nearness) {
    const auto place = [&](Limb limb) {
        Reaching& reach = reaches_[size_t(limb)];
        BentLimb& bones = limbs_[size_t(limb)];
        // The most that a goal's weight may come to. Where clips need these limbs it is 0, so the
        // limb fades out although its goal stays on.
        Follow(reach, bones.isLeg ? UsesLowerBody : UsesUpperBody * HandWeight);
        reach.pose.weight = Ramp(0, 1, reach.weight) * nearness;
        if (reach.weight > 0) bones.Reach(reach.pose);
    };
    // Before the goals, so that a hand with a goal blends from the table and not from below its
    // top.
    if (TableTop && UsesUpperBody)
        for (BentLimb& arm : std::span(limbs_).first<2>()) RestOnTable(arm);
    // Who holds something with both hands leads it with one, and the other one comes after.
    const Object* held = reaches_[size_t(Limb::LeftHand)].goal.Target.Get();
    // If the left hand's target hangs below the right hand, it moves when the right arm does.
    // Placed first, the left hand would grip where the thing was before.
    const bool rightLeads = held && held->IsBelow(*limbs_[size_t(Limb::RightHand)].end);
    place(rightLeads ? Limb::RightHand : Limb::LeftHand);
    place(rightLeads ? Limb::LeftHand : Limb::RightHand);
    place(Limb::LeftFoot);
    place(Limb::RightFoot);
}

void CharacterIK::RestOnTable(BentLimb& arm) {
    const Vec3 palm = arm.Tip();
    // With the top at 0.75 and the palm at 0.74, the palm is 0.035 too low and is lifted to 0.775.
    const float sunk = *TableTop + kPalm - palm.y;
    // Height over the hips in an adult's metres. At 0.05 or below the hand is left in the lap, and
    // from 0.085 on it is lifted fully.
    const float raised = (arm.end->Position().y - hips_->Position().y) / arm.size;
    if (sunk > 0)
        arm.Reach({.place = palm + Vec3{0, sunk, 0}, .weight = Ramp(kLap, kBusy, raised)});
}

// No horse is narrower for short legs: knees and feet keep off its flanks.
void CharacterIK::Straddle(float nearness) {
    astride_.Follow(Astride, kStraddleSeconds, seconds_);
    if (astride_.now < 0.001f) return;
    for (BentLimb& leg : std::span(limbs_).last<2>()) {
        const Vec3 out = object->Rotation() * Vec3{leg.isRight ? 1.f : -1.f, 0, 0};
        // Moves a point outwards only by what it lacks: with 0.3 metres wanted, a knee 0.2 out
        // from the hips moves by 0.1, and one at 0.35 stays.
        const auto clear = [&](Vec3 at) {
            return at + out * std::max(astride_.now - Dot(at - hips_->Position(), out), 0.f);
        };
        // Both are taken before the leg is bent, as Reach moves the knee.
        const Vec3 sole = clear(leg.Tip()), knee = clear(leg.lower->Position());
        const Vec3 between = (leg.upper->Position() + sole) / 2; // the knee points away from there
        // The bend goal lies as far beyond the knee as the middle of hip and sole lies behind it,
        // so that the direction is clear even for a nearly straight leg.
        leg.Reach({.place = sole, .bend = knee * 2 - between, .weight = nearness});
    }
}

void CharacterIK::Follow(Reaching& reach, float most) {
    const LimbGoal& goal = reach.goal;
    // Once lost, a goal stays off until Reach is called again.
    reach.isOn &= !IsLost(goal);
    reach.weight =
        Approach(reach.weight, reach.isOn ? goal.Weight * most : 0, reach.rate * seconds_);
    Aim(reach);
}

// A hand whose target is gone lets go where it was.
void CharacterIK::Aim(Reaching& reach) {
    const LimbGoal& goal = reach.goal;
    // The pose of the last frame stays, for the weight to fade out from.
    if (IsLost(goal)) return;
    const Object* target = goal.Target.Get();
    reach.pose.place = target ? target->ToWorld(goal.Place) : goal.Place;
    reach.pose.turn = goal.Turn;
    if (target && goal.Turn) reach.pose.turn = target->ToWorld(*goal.Turn);
    // The pose is kept between frames, so a bend from an earlier goal would otherwise live on.
    reach.pose.bend.reset();
    if (goal.Bend) reach.pose.bend = goal.Bend->Position();
}

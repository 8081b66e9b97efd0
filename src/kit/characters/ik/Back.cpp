#include "kit/characters/ik/Back.h"

#include "engine/animation/Animator.h"

namespace {

constexpr float kBent = 0.97f; // of its span: an arm that holds something is not quite straight
constexpr int kTries = 10;
constexpr float kMost = 15; // degrees for each of them

} // namespace

void Back::Bind(const Animator& animator) {
    waist_ = BentBone(animator.Bone(HumanBone::Spine));
    neck_ = BentBone(animator.Bone(HumanBone::Neck));
}

void Back::Straighten() {
    if (!waist_ || !neck_) return;
    waist_.Straighten();
    neck_.Straighten();
}

void Back::GoAlong(Arms arms, const std::array<LimbPose, 2>& poses) {
    if (!waist_ || !neck_) return;
    const Quat head = neck_->Rotation(), before = waist_->LocalRotation();
    for (int i = 0; i < kTries; ++i) Lean(arms, poses);
    bent_ = waist_->LocalRotation() * Inverse(before);
    neck_.Turn(head);
}

void Back::ComeUp(float rest) {
    if (rest <= 0 || !waist_ || !neck_) return;
    const Quat head = neck_->Rotation();
    waist_.TurnLocal(Between({}, bent_, rest) * waist_->LocalRotation());
    neck_.Turn(head);
}

// The turn that brings both shoulders nearest to where they would have to be: ahead, and round if
// one hand is farther away than the other.
void Back::Lean(Arms arms, const std::array<LimbPose, 2>& poses) {
    Vec3 turn;
    float sum = 0;
    for (size_t i = 0; i < arms.size(); ++i) {
        const Vec3 shoulder = arms[i].upper->Position(), off = shoulder - waist_->Position();
        const Vec3 way = arms[i].EndFor(poses[i]) - shoulder;
        const float missing = Length(way) - kBent * arms[i].Span();
        if (missing <= 0) continue;
        turn += Cross(off, Normalize(way)) * (missing * poses[i].weight);
        sum += Dot(off, off);
    }
    if (sum == 0) return;
    const float degrees = Length(turn) / sum * 180 / kPi;
    if (degrees > 0)
        waist_.Turn(About(Normalize(turn), std::min(degrees, kMost)) * waist_->Rotation());
}

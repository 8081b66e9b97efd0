/*
 * Lays turns and shifts over a bone's clip pose and remembers the result, so that the next
 * Straighten can tell whether a clip has written the bone since.
 */
#include "kit/characters/ik/BentBone.h"

void BentBone::Straighten() {
    const Vec3 place = bone_->LocalPosition();
    const Quat turn = bone_->LocalRotation();
    // Still as we left it means that no clip wrote it: the stored pose comes back, or bends would
    // add up frame by frame.
    if (place == bentPlace_ && turn == bentTurn_) {
        bone_->SetLocalPose(place_, turn_);
    } else {
        place_ = place;
        turn_ = turn;
    }
    bentPlace_ = place_;
    bentTurn_ = turn_;
}

void BentBone::TurnLocal(Quat rotation, float weight) {
    bone_->SetLocalRotation(weight < 1 ? Between(bone_->LocalRotation(), rotation, weight)
                                       : rotation);
    bentTurn_ = bone_->LocalRotation();
}

void BentBone::Turn(Quat inWorld, float weight) {
    const Object* above = bone_->Parent();
    TurnLocal(above ? above->ToLocal(inWorld) : inWorld, weight);
}

void BentBone::Shift(Vec3 inWorld) {
    bone_->SetPosition(bone_->Position() + inWorld);
    bentPlace_ = bone_->LocalPosition();
}

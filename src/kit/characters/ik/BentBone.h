// A bone that is bent on top of what its clip does. Where no clip writes the bone, each frame
// starts from the same pose all the same.
#pragma once

#include "engine/objects/Object.h"

class BentBone {
public:
    BentBone() = default;
    explicit BentBone(Object* bone) : bone_(bone) {}

    Object* operator->() const { return &*bone_; }
    Object& operator*() const { return *bone_; }
    explicit operator bool() const { return bool(bone_); }

    void Straighten(); // to what the clip does, before anything is bent
    void Turn(Quat inWorld, float weight = 1);
    void TurnLocal(Quat rotation, float weight = 1);
    void Shift(Vec3 inWorld);

private:
    Ref<Object> bone_;
    Vec3 place_, bentPlace_; // the clip's, and ours
    Quat turn_, bentTurn_;
};

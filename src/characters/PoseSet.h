// Puts its character into a pose, once each time that it is switched on. The character's animator
// has to be off.
#pragma once

#include "engine/objects/Object.h"

class RagdollGenerater;

class PoseSet : public ComponentOf<PoseSet> {
public:
    enum class Type { Drive }; // at the wheel
    Type mType = Type::Drive;

    void Started() override;
    void Frame() override;

private:
    Ref<RagdollGenerater> mRagdollG;
};

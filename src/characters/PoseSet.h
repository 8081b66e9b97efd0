// Puts its character into a pose, once each time that it is switched on. No clips move the
// character until this component is removed.
#pragma once

#include "engine/objects/Object.h"

class RagdollGenerater;

class PoseSet : public ComponentOf<PoseSet> {
public:
    enum class Type { Drive }; // at the wheel
    Type mType = Type::Drive;

    void Started() override;
    void Frame() override;
    void Destroyed() override;

private:
    Ref<RagdollGenerater> mRagdollG;
};

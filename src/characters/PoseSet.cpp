/*
 * Started looks up the ragdoll once, and Frame runs a single time per switch-on because it ends by
 * disabling its own component.
 */
#include "characters/PoseSet.h"

#include "characters/RagdollGenerater.h"
#include "kit/characters/HeldBody.h"

void PoseSet::Started() { mRagdollG = object->Get<RagdollGenerater>(); }

void PoseSet::Frame() {
    HeldBody::Take(*object, *this, {.off = Hold::Clips});
    if (mRagdollG && mType == Type::Drive) mRagdollG->PoseDrive();
    SetEnabled(false);
}

void PoseSet::Destroyed() { HeldBody::LetGo(*object, *this); }

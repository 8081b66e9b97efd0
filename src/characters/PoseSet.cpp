#include "characters/PoseSet.h"

#include "characters/RagdollGenerater.h"

void PoseSet::Started() { mRagdollG = object->Get<RagdollGenerater>(); }

void PoseSet::Frame() {
    if (mRagdollG && mType == Type::Drive) mRagdollG->PoseDrive();
    SetEnabled(false);
}

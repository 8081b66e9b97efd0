// The templates of the scene's ragdolls: bodies whose bones show what those of a character that
// topples are made of.
#pragma once

#include "core/Manager.h"

class RagdollManager : public ManagerOf<RagdollManager> {
public:
    enum class RagdollType {
        None,
        Girl,
        Boy,
        GirlRigB,
        BoyRigB,
        Teddy,
        Child,
        Robo2Hokou,
        RoboKyousi,
    };

    Ref<Object> RagdollGirl, RagdollBoy; // the boy's also serves whoever has no own one
    Ref<Object> RagdollGirlRigB, RagdollBoyRigB;
    Ref<Object> RagdollRobo2Hokou, RagdollTeddy;

    Object* GetRagdollObj(RagdollType rtype) const;
};

// The bones of a character that can topple (_T), and those of its template (_TC).
#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/objects/Object.h"

#include <span>

class Animator;

struct RagdollBones {
    Ref<Object> Neck_T, Head_T, Head_TC, Hip_T, Hip_TC, Chest_T, Chest2_T, UpperBody_T,
        UpperBody_TC;
    Ref<Object> ShoulderL_T, ShoulderR_T, ArmL_T, ArmR_T, Arm2L_T, Arm2R_T;
    Ref<Object> ArmL_TC, ArmR_TC, Arm2L_TC, Arm2R_TC, HandL_T, HandR_T;
    Ref<Object> LegL_T, LegR_T, KneeL_T, KneeR_T, LegL_TC, LegR_TC, KneeL_TC, KneeR_TC;
    Ref<Object> FootL_T, FootR_T;

    // One of the eleven that physics moves.
    struct Limb {
        HumanBone bone;
        Ref<Object> RagdollBones::*own;
        Ref<Object> RagdollBones::*copy; // of the template
        int hangsOn;                     // the limb; -1: none
        HumanBone next;                  // how far it is off tells the limb's size
    };
    static const std::span<const Limb> kLimbs;
    enum { Head, Spine, Hips, ArmL, Arm2L, ArmR, Arm2R, LegL, KneeL, LegR, KneeR };

    // Finds those that are still missing. False if the template has no head.
    bool Find(const Animator& own, const Animator* ofTemplate);
};

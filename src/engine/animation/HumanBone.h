// The bones of whoever is built like a person, by their part in the body. Animators find them
// whatever they are called: animator.Bone(HumanBone::Head).
#pragma once

#include <cstdint>

enum class HumanBone : uint8_t {
    Hips,
    LeftUpperLeg,
    RightUpperLeg,
    LeftLowerLeg,
    RightLowerLeg,
    LeftFoot,
    RightFoot,
    Spine,
    Chest,
    Neck,
    Head,
    LeftShoulder,
    RightShoulder,
    LeftUpperArm,
    RightUpperArm,
    LeftLowerArm,
    RightLowerArm,
    LeftHand,
    RightHand,
    LeftEye,
    RightEye,
    UpperChest, // not every body has one
};

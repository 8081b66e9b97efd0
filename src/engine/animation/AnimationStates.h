// Clips under the names by which the game plays them, shared by all who have the same bones.
#pragma once

#include "engine/animation/AnimationClip.h"

#include <array>
#include <map>
#include <memory>
#include <string_view>

// Later ones go over earlier ones. Clips of the additive one hold differences. The game's tables
// know layers by these numbers.
enum class AnimationLayer : uint8_t {
    Base = 0,
    UpperBody = 1,
    RightArm = 2,
    Additive = 3,
    Mouth = 6,
    Eyes = 7,
    Override = 8,
};
constexpr size_t kAnimationLayers = 9;

struct AnimationState {
    std::string name; // "Sit.Movement" is the state Movement of the group Sit
    AnimationLayer layer = AnimationLayer::Base;
    std::shared_ptr<const AnimationClip> clip;

    bool IsIn(std::string_view group) const;
    // What moves the upper body alone leaves the base layer as it is.
    bool Fits(AnimationLayer wanted) const;
};

class AnimationStates {
public:
    std::vector<std::string> bones, shapes;           // names, by number
    std::array<BoneSet, kAnimationLayers> layerBones; // what a layer may move
    bool isHuman = false;                             // the bones are in the order of HumanBone

    AnimationStates();
    void Add(AnimationState state);
    std::shared_ptr<const AnimationState> Find(std::string_view name) const; // or none
    // Shows that the whole body lacks a state: the pose of the state "stand-in", if there is one.
    std::shared_ptr<const AnimationState> StandInFor(std::string_view name) const;
    std::vector<std::string> Names() const;

private:
    std::map<std::string, std::shared_ptr<const AnimationState>, std::less<>> byName_;
};

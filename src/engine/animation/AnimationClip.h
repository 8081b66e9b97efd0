// What moves bones, whoever they belong to. People, animals and machines bring their own kinds.
#pragma once

#include "math/Vec.h"

#include <bitset>
#include <string>
#include <vector>

constexpr size_t kMostBones = 128;
using BoneSet = std::bitset<kMostBones>; // by number; also of blend shapes

// What clips write into, by number of the bone or blend shape.
struct AnimationPose {
    std::vector<Quat> turn;    // local rotation
    std::vector<Vec3> shift;   // from the bone's own place
    std::vector<Vec3> stretch; // of the bone's own size
    std::vector<float> shapes; // 0..100
};

// Calls a function of the components on the animated object.
struct AnimationEvent {
    float at; // share of the clip
    std::string function, argument;
};

class AnimationClip {
public:
    virtual ~AnimationClip() = default;

    float seconds = 1;
    bool loops = false;
    float pace = 0;                     // metres a second at which an adult's feet do not slide
    float seat = 0;                     // metres from there up to the chair that an adult sits on
    std::vector<AnimationEvent> events; // in order of time
    // What Sample writes. Figures never stretch: the size of their bones belongs to the game.
    BoneSet turned, shifted, stretched, shaped;

    virtual void Sample(float share, AnimationPose& pose) const = 0; // 0..1
};

// Moves all animators on, once a frame.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Phase.h"
#include "engine/objects/Ref.h"

class Animator;

// What the components on an animated object are to hear.
struct DueCall {
    Ref<Animator> animator;
    std::string function, argument;
    AnimationLayer layer = AnimationLayer::Base;
    uint32_t number = 0; // of the layer's state that says so; 0: whatever plays by now
};

class Animation {
public:
    void Advance(float seconds);
    void Join(Animator& animator);
    void Leave(Animator& animator);

private:
    void MakeCalls();

    Phase animators_;
    std::vector<DueCall> due_;
    AnimationPose pose_, sample_; // kept for their memory
};

// Moves all animators on, once a frame.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Phase.h"
#include "engine/objects/Ref.h"

class Animator;

// An event that a clip has reached.
struct DueEvent {
    Ref<Animator> animator;
    AnimationLayer layer;
    uint32_t number; // which of the layer's states it is
    std::shared_ptr<const AnimationState> state;
    const AnimationEvent* event;
};

class Animation {
public:
    void Advance(float seconds);
    void Join(Animator& animator);
    void Leave(Animator& animator);

private:
    void RaiseEvents();

    Phase animators_;
    std::vector<DueEvent> due_;
    AnimationPose pose_, sample_; // kept for their memory
};

// Decides what each layer of a character's animator plays: the state of the first active ability
// that names one, else that of the item in hand, else the gait. While it is disabled, all goes on
// as it is, but for the arm that holds up a thing or puts it aside.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "engine/objects/Object.h"

class Ability;
class Animator;

class AnimatorMonitor : public ComponentOf<AnimatorMonitor> {
public:
    void DetermineStates(); // of every layer
    void ResetLayerName();  // after the animator has got other states

    void Created() override;
    void Enabled() override;

private:
    struct Wish {
        std::string_view state;
        Ability* by = nullptr;
    };
    Wish WishFor(AnimationLayer layer) const;
    bool MovesLayer(std::string_view state, AnimationLayer layer) const;
    void Determine(AnimationLayer layer, const Wish& wish);
    void Release(AnimationLayer layer);

    Ref<Animator> animator_;
    std::array<std::string, kAnimationLayers> playing_; // by this component's choice
    std::array<float, kAnimationLayers> fades_{};       // seconds in which each goes away
};

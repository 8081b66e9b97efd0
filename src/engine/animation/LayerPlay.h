// What one layer of an animator plays: the current state, and those that still fade out below it.
#pragma once

#include "engine/animation/AnimationStates.h"

class LayerPlay {
public:
    struct Playing {
        std::shared_ptr<const AnimationState> state; // none: the layer fades out
        double time = 0;                             // in lengths of the clip; loops count on
        float speed = 1;
        float fade = 1, fadeSeconds = 0;
        bool isNew = true; // an event right at the start is still to come

        bool IsOver() const { return !state->clip->loops && time >= 1; }
    };
    float weight = 1;

    LayerPlay(bool isBase = false) : isBase_(isBase) {}
    void Begin(std::shared_ptr<const AnimationState> state, float fadeSeconds, float start);
    void Stop(float fadeSeconds);
    void SetSpeed(float speed) {
        if (!list_.empty()) list_.back().speed = speed;
    }

    const Playing* Current() const { return list_.empty() ? nullptr : &list_.back(); }
    const std::vector<Playing>& List() const { return list_; }
    bool IsInTransition() const { return !list_.empty() && list_.back().fade < 1; }
    uint32_t Number() const { return number_; } // another one for each state that begins

    // Adds the current state's events on the way to `due`, in order.
    void Advance(float seconds, std::vector<const AnimationEvent*>& due);

    // How much the list's i-th entry replaces of what the layers and entries below it have made of
    // a bone or shape.
    float Share(size_t i, size_t channel, BoneSet AnimationClip::*channels) const;
    float WeightOf(size_t i) const; // its part of the whole

private:
    void AdvanceFades(float seconds);
    void CollectEvents(double before, std::vector<const AnimationEvent*>& due);

    std::vector<Playing> list_;
    uint32_t number_ = 0;
    bool isBase_;
};

// The poses that the studio offers, by kinds.
#pragma once

#include "engine/animation/AnimationStates.h"

struct PoseKind {
    const char* PoseTitle;               // a key of the texts
    std::vector<std::string_view> anime; // states; a few are there twice
};
const std::vector<PoseKind>& PoseKinds(); // the first has all of them

// What it moves: with the upper body or the right arm alone, the legs go on walking.
AnimationLayer LayerOfPose(std::string_view pose);

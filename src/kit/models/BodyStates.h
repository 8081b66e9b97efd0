// Shared clips on the bodies of models: animals have clips of their own, and whatever walks upright
// like a person plays those of people.
#pragma once

#include "art/motion/States.h"
#include "art/shapes/Model.h"
#include "engine/animation/AnimationStates.h"

struct SharedMotion {
    std::shared_ptr<const art::ClipBook> clips;
    std::vector<art::State> rows; // which state plays which clip
    std::shared_ptr<const AnimationStates> people;
};

// None for a model without such a body.
std::shared_ptr<const AnimationStates> BodyStates(const art::Model& model,
                                                  const SharedMotion& shared);

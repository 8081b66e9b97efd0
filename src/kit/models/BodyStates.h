// Shared clips on the bodies of models: animals have clips of their own, and whatever walks upright
// like a person plays those of people.
#pragma once

#include "art/motion/States.h"
#include "art/shapes/Model.h"
#include "engine/animation/Animator.h"

struct SharedMotion {
    std::shared_ptr<const art::ClipBook> clips;
    std::vector<art::State> rows; // which state plays which clip
    std::shared_ptr<const AnimationStates> people;
};

bool IsBeast(const art::Model& model); // on four legs
// How the model moves by nature. None without such a body.
Avatar BodyAvatar(const art::Model& model, const SharedMotion& shared);

// The short motions that a model brings along, as states for its animator.
#pragma once

#include "art/motion/States.h"
#include "art/shapes/Model.h"
#include "engine/animation/AnimationStates.h"

// Under their own names, and under those that the data give them.
std::shared_ptr<const AnimationStates> MotionStates(const art::Model& model,
                                                    const std::vector<art::State>& rows);

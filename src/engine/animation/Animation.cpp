/*
 * Every frame moves the animators' time on, then calls the handlers of what fell due, then poses
 * the bones.
 */
#include "engine/animation/Animation.h"

#include "engine/animation/Animator.h"

#include <utility>

void Animation::Join(Animator& animator) { animators_.Join(animator); }
void Animation::Leave(Animator& animator) { animators_.Leave(animator); }

void Animation::Advance(float seconds) {
    animators_.Run([&](Component& one) { static_cast<Animator&>(one).Advance(seconds, due_); });
    MakeCalls(); // before the poses, since handlers may change or destroy anybody
    animators_.Run([&](Component& one) { static_cast<Animator&>(one).Pose(pose_, sample_); });
}

void Animation::MakeCalls() {
    // The list is taken out first, so due_ is empty before a handler runs. Calls whose state has
    // been replaced meanwhile are dropped.
    for (const DueCall& due : std::exchange(due_, {}))
        if (due.animator && due.animator->IsStillAt(due))
            due.animator->object->Call(due.function, due.argument);
}

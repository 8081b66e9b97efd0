/*
 * Turns a figure's distance from the main camera into a share from 1 down to 0, once PosesUnseen,
 * a missing camera and being unseen have had their say.
 */
#include "kit/characters/ik/Nearness.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

float NearnessOf(const Animator& figure, float near, float far) {
    if (figure.PosesUnseen) return 1;
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || !figure.IsSeen()) return 0;
    const float distance = Distance(camera->object->Position(), figure.object->Position());
    return 1 - Ramp(near, far, distance);
}

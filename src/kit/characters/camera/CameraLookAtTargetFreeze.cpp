/*
 * Each late frame moves the object a share of the way to the target's offset place, then turns it
 * from there towards the target itself.
 */
#include "kit/characters/camera/CameraLookAtTargetFreeze.h"

#include "engine/Game.h"

void CameraLookAtTargetFreeze::LateFrame() {
    if (!target) return;
    const float share = speed * Game::Instance().time.Delta;
    object->SetPosition(Blend(object->Position(), target->Position() + Zoom_offset, share));
    object->LookAt(target->Position());
}

/*
 * Once a second it switches all of Parts on or off together; while there is no main camera they
 * are off.
 */
#include "world/movers/RunsNearby.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

void RunsNearby::Look() {
    const Camera* camera = Game::Instance().visibility.Main();
    const bool isNear = camera && Distance(camera->object->Position(), object->Position()) < Reach;
    for (const Ref<Component>& part : Parts)
        if (part) part->SetEnabled(isNear);
}

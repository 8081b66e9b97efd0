// An eye for sheets in place of the player's: it alone sees effects, and whoever is near it is
// there.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/ui/Layers.h"
#include "kit/characters/camera/Noticed.h"

inline Camera& OpenEye(Game& game) {
    for (Camera* camera : game.world.FindAll<Camera>())
        if (!camera->Target) camera->SetEnabled(false);
    Camera& eye = game.world.Add("Eye").Add<Camera>();
    eye.object->tag = "MainCamera";
    LetAreasNotice(*eye.object);
    game.layers.isForPhoto = true; // without windows
    return eye;
}

// A stage, and an eye that takes square pictures of it.
#pragma once

#include "Sheet.h"
#include "Stage.h"
#include "engine/render/Picture.h"
#include "persistence/settings/SettingManager.h"
#include "sheets/OwnEye.h"

// Sets up a game with its stage and a camera of its own for derived classes, which arrange the
// people on the stage and then call Take for a square picture from one point towards another.
class Studio {
protected:
    Studio(int pixels, float fieldOfView) : picture_({.width = pixels, .height = pixels}) {
        SettingManager::Instance()->HideUIFlag = true;
        SettingManager::Instance()->ChatGreeting = false;
        eye_ = OpenEye(game);
        eye_->FieldOfView = fieldOfView;
    }
    Tile Take(Vec3 from, Vec3 at) {
        eye_->object->SetPosition(from);
        eye_->object->LookAt(at);
        return picture_.Pixels(game);
    }

    // Declared before content and stage_, which are built from it.
    Game game;
    Content content{game, "/tmp"};
    Stage stage_{game, content};

private:
    Ref<Camera> eye_;
    Picture picture_;
};

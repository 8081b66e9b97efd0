/*
 * True while the visibility's photo is not empty or the layers are beside.
 */
#include "kit/characters/camera/ForPhoto.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"

bool IsForPhoto() {
    const Game& game = Game::Instance();
    return !game.visibility.photo.empty() || game.layers.IsBeside();
}

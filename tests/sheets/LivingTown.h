// The town without a window, for programs that watch how people live there.
//   LivingTown game;
//   game.JumpTo("Mon 12:30");
#pragma once

#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "scenes/Content.h"

struct LivingTown : Game {
    Content content{*this, "/tmp"};

    LivingTown() {
        scenes.Load("velmaren");
        Advance(0);
    }
};

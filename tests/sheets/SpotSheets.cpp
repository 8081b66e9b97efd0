// Watches a spot of the town, and draws a picture of it each second, or every few seconds.
//   build/release/tests/SpotSheets /tmp/sheets "Mon 08:20" 30 22,3,20,-125,8 10
// Place of the eye, yaw, and pitch downwards.
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

int main(int count, char** words) {
    Vec3 eye;
    float yaw = 0, pitch = 0;
    if (count < 5 ||
        std::sscanf(words[4], "%f,%f,%f,%f,%f", &eye.x, &eye.y, &eye.z, &yaw, &pitch) != 5)
        return std::puts("SpotSheets FOLDER TIME SECONDS X,Y,Z,YAW,PITCH [APART]"), 1;
    Picture picture({.width = 960, .height = 540});
    Game game;
    Content content(game, "/tmp");
    game.scenes.Load("velmaren");
    game.Advance(0);
    game.JumpTo(words[2]);
    OpenEye(game).object->SetPose(eye, Turned({pitch, yaw, 0}));
    const int apart = count > 5 ? std::max(std::atoi(words[5]), 1) : 1;
    for (int second = 0; second < std::atoi(words[3]); ++second) {
        for (int i = 0; i < 30; ++i) game.Advance(1 / 30.f);
        if (second % apart) continue;
        char name[16];
        std::snprintf(name, sizeof name, "/%03d.png", second);
        picture.SavePng(game, std::string(words[1]) + name);
    }
}

// Draws the same views again and again, to be laid side by side: before a change and after it.
//   xvfb-run -a build/release/tests/ViewSheets /tmp/views < list
// A line of the list is a name, a moment and a view: the eye's place, its yaw, and pitch downwards.
//   01-gate Mon 12:00 80,1.7,9,0,3
// Moments that are in order play fastest.
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"

#include <cstdio>
#include <iostream>
#include <sstream>

int main(int count, char** words) {
    if (count < 2) return std::puts("ViewSheets FOLDER < LIST"), 1;
    Picture picture({.width = 960, .height = 540});
    Game game;
    Content content(game, "/tmp");
    game.scenes.Load("velmaren");
    game.Advance(0);
    Object& looker = *OpenEye(game).object;
    std::string now, line;
    while (std::getline(std::cin, line)) {
        std::string name, day, time, view;
        std::istringstream(line) >> name >> day >> time >> view;
        Vec3 eye;
        float yaw = 0, pitch = 0;
        if (std::sscanf(view.c_str(), "%f,%f,%f,%f,%f", &eye.x, &eye.y, &eye.z, &yaw, &pitch) != 5)
            continue;
        looker.SetPosition(eye);
        looker.SetRotation(Turned({pitch, yaw, 0}));
        if (Object* player = System().m_Character.Get()) // behind the view: the light follows both
            player->SetPosition(eye - Turned({0, yaw, 0}) * Vec3{0, 0, 1.5f} - Vec3{0, 1.4f, 0});
        if (const std::string at = day + ' ' + time; std::exchange(now, at) != at) game.JumpTo(at);
        for (int i = 0; i < 60; ++i) game.Advance(1 / 30.f);
        picture.SavePng(game, std::string(words[1]) + '/' + name + ".png");
    }
}

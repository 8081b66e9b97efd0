// Draws a race as its driver sees it, from the countdown to the end.
//   xvfb-run -a build/release/tests/RaceSheets /tmp/sheets [seconds between pictures]
//   montage /tmp/sheets/race-*.png -tile 4x -geometry +2+2 /tmp/race.png
#include "RacePlayer.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Picture.h"
#include "scenes/Content.h"

#include <cstdio>

int main(int count, char** words) {
    if (count < 2) return std::puts("RaceSheets FOLDER [SECONDS]"), 1;
    constexpr int kRate = 30, kLongest = 200; // frames a second, seconds
    const int apart = int(kRate * (count > 2 ? std::atof(words[2]) : 5));
    Game game;
    Content content{game, "/tmp"};
    game.scenes.Load("race");
    Picture picture{{.width = 640, .height = 360}};
    RacePlayer player;
    int after = 0; // frames
    for (int frame = 0; frame < kRate * kLongest && after < 2 * apart; ++frame) {
        const auto* race = AgentRaceManager::Instance();
        const bool isOver = race && race->HasPlayerFinished();
        if (race && race->IsRaceInitiated() && !isOver) player.Steer(game.input);
        game.Advance(1.f / kRate);
        after += isOver;
        if (frame % apart != apart / 2) continue;
        char name[32];
        std::snprintf(name, sizeof name, "/race-%03d.png", frame / apart);
        picture.SavePng(game, words[1] + std::string(name));
    }
}

// Plays what a script says, and draws what the player sees. A script has a line a step:
//   name beach            of the pictures that follow
//   at Sat 17:10          jumps to the next such moment
//   who 1                 takes another character
//   put X Y Z YAW         the player
//   add Car/Car_SUV X Y Z YAW   a vehicle, a prop or an animal
//   rain 4, snow 2, rainbow 1, mist 1
//   press Action          a button
//   click answer1         a widget, by its name
//   hold Boost, let Boost
//   push Vertical 1       an axis, until it is pushed elsewhere
//   film 4 0.5            pictures, and the seconds before each
//   xvfb-run -a build/release/tests/StrollSheets /tmp/sheets < script
#include "characters/People.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Fonts.h"
#include "engine/render/Picture.h"
#include "engine/ui/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "world/weather/Weather.h"

#include <cstdio>
#include <iostream>
#include <sstream>

namespace {

class Stroll {
public:
    explicit Stroll(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("velmaren");
        Live(0.1f);
    }
    void Do(std::istringstream line);

private:
    void Live(float seconds) {
        for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    void Put(Vec3 at, float yaw);
    void Film(int count, float apart);

    std::string folder_, name_ = "stroll";
    int number_ = 0;
    Game game;
    Content content{game, "/tmp"};
    Picture picture_{
        {.width = 640, .height = 360, .letters = RareLettersIn(ReadData("texts.tsv"))}};
};

void Stroll::Put(Vec3 at, float yaw) {
    auto& player = *System().m_Character->Get<CharacterController>();
    player.SetPosition(at);
    player.SetRotation(Turned({0, yaw, 0}));
    player.StopMovement();
    System().cameras->m_CameraController->ImmediatePosition();
}

void Stroll::Film(int count, float apart) {
    for (int i = 0; i < count; ++i) {
        Live(apart);
        char name[16];
        std::snprintf(name, sizeof name, "-%02d.png", number_++);
        picture_.SavePng(game, folder_ + "/" + name_ + name);
    }
    const Vec3 at = System().m_Character->Position();
    std::printf("%s %d: %.1f %.1f %.1f\n", name_.c_str(), number_, at.x, at.y, at.z);
}

void Stroll::Do(std::istringstream line) {
    std::string verb, what;
    line >> verb >> std::ws;
    if (verb == "at") {
        std::getline(line, what);
        game.JumpTo(what);
        return;
    }
    if (verb == "put") {
        Vec3 at;
        float yaw = 0;
        line >> at.x >> at.y >> at.z >> yaw;
        return Put(at, yaw);
    }
    if (verb == "film") {
        int count = 1;
        float apart = 0;
        line >> count >> apart;
        return Film(count, apart);
    }
    line >> what;
    float push = 0;
    if (verb == "name") name_ = what, number_ = 0;
    if (verb == "who") System().ChangeSelectCharacter(std::stoi(what), true);
    if (verb == "hold" || verb == "press") game.input.Press(what);
    if (verb == "press") Live(0.05f);
    if (verb == "let" || verb == "press") game.input.Release(what);
    if (verb == "click")
        if (ui::Widget* widget = game.layers.Find(what)) widget->Press();
    if (verb == "push") line >> push, game.input.SetAxis(what, push);
    Weather& weather = *Weather::Instance();
    if (verb == "rain") weather.SetRain(std::stoi(what));
    if (verb == "snow") weather.SetSnow(std::stoi(what));
    if (verb == "rainbow") weather.SetRainbow(std::stoi(what));
    if (verb == "mist") weather.RealFogONOFF(what != "0");
    if (verb == "add") {
        Vec3 at;
        float yaw = 0;
        line >> at.x >> at.y >> at.z >> yaw;
        Object& things = game.world.Add("Things");
        if (what.starts_with("Animal/")) return void(AddCharacter(things, what, at, yaw));
        Object& thing = *AddProp(things, what, at, yaw);
        if (auto* car = thing.Get<VehicleController>()) car->PutAt(at, Turned({0, yaw, 0}));
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("StrollSheets FOLDER < SCRIPT"), 1;
    Stroll stroll(words[1]);
    for (std::string line; std::getline(std::cin, line);) stroll.Do(std::istringstream(line));
}

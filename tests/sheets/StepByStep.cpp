// Plays the town in slow hands: time only runs while a command says so.
//   xvfb-run -a build/release/tests/StepByStep "Mon 16:00" 82 0 -8 180
//   hold Fire | free Fire | press Action | axis Vertical 1 | turn 90 -10 | click widget
//   put X Y Z YAW | run 1.5 | at Mon 17:00 | shot /tmp/x.png          several on a line, with ;
//   between them
// Each line is answered with where the player is, looks to, and how much life is left.
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Picture.h"
#include "engine/ui/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

#include <cstdio>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>

namespace {

class Hands {
public:
    Hands(const std::string& when, Vec3 at, float yaw) {
        game_.scenes.Load("velmaren");
        Run(0.1f);
        game_.JumpTo(when);
        Put(at, yaw);
    }

    void Do(std::istream& command) {
        const std::map<std::string, std::function<void()>> kCommands = {
            {"hold", [&] { game_.input.Press(Word(command)); }},
            {"free", [&] { game_.input.Release(Word(command)); }},
            {"press", [&] { Press(Word(command)); }},
            {"axis",
             [&] {
                 const std::string name = Word(command);
                 game_.input.SetAxis(name, Number(command));
             }},
            {"turn",
             [&] {
                 const float yaw = Number(command);
                 Turn(yaw, Number(command));
             }},
            {"click", [&] { Click(Word(command)); }},
            {"put",
             [&] {
                 const float x = Number(command), y = Number(command), z = Number(command);
                 Put({x, y, z}, Number(command));
             }},
            {"run", [&] { Run(Number(command)); }},
            {"at", [&] { game_.JumpTo(Word(command) + " " + Word(command)); }},
            {"shot", [&] { picture_.SavePng(game_, Word(command)); }}};
        const std::string name = Word(command);
        if (const auto known = kCommands.find(name); known != kCommands.end())
            known->second();
        else if (!name.empty())
            std::printf("no command is called %s\n", name.c_str());
    }

    void Tell() const {
        const Object& player = *System().m_Character;
        const Vec3 at = player.Position();
        std::printf("at %.1f %.1f %.1f, looks to %.0f, life %.0f\n", at.x, at.y, at.z,
                    System().cameras->m_CameraController->Yaw,
                    player.Get<Health>()->m_CurrentHealth);
        std::fflush(stdout);
    }

private:
    static std::string Word(std::istream& from) {
        std::string word;
        from >> word;
        return word;
    }
    static float Number(std::istream& from) {
        float number = 0;
        from >> number;
        return number;
    }
    void Run(float seconds) {
        for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) game_.Advance(1 / 30.f);
    }
    void Put(Vec3 at, float yaw) {
        auto& player = *System().m_Character->Get<CharacterController>();
        player.SetPosition(at);
        player.SetRotation(Turned({0, yaw, 0}));
        System().cameras->m_CameraController->ImmediatePosition();
        Run(1);
    }
    void Press(const std::string& button) {
        game_.input.Press(button);
        Run(0.1f);
        game_.input.Release(button);
        Run(0.1f);
    }
    void Turn(float yaw, float pitch) {
        CameraController& camera = *System().cameras->m_CameraController;
        camera.Yaw += yaw;
        camera.Pitch += pitch;
    }
    void Click(const std::string& name) {
        ui::Widget* widget = game_.layers.Find(name);
        if (widget && widget->IsReachable())
            widget->Press();
        else
            std::printf("there is no %s to click\n", name.c_str());
    }

    Game game_;
    Content content_{game_, "/tmp"};
    Picture picture_{{.width = 960, .height = 540}};
};

} // namespace

int main(int count, char** words) {
    if (count < 6) return std::puts("StepByStep WHEN X Y Z YAW"), 1;
    Hands hands(words[1], {std::stof(words[2]), std::stof(words[3]), std::stof(words[4])},
                std::stof(words[5]));
    hands.Tell();
    for (std::string line; std::getline(std::cin, line); hands.Tell()) {
        std::istringstream commands(line);
        for (std::string command; std::getline(commands, command, ';');) {
            std::istringstream words(command);
            hands.Do(words);
        }
    }
}

// Draws film strips of driving: through a curve, a skid, a crash, somebody who is bumped.
//   build/release/tests/DriveSheets /tmp/sheets [scene] [car]
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "scenes/Content.h"

#include <cstdio>

namespace {

// Plays short scripted drives and saves pictures as they go on. One Studio serves all strips, so
// its town runs on from one to the next. Draw takes each strip through the same course: a fresh
// car, the player beside it, the Action button, a start at the strip's place and speed, then its
// acts. An act holds its keys while its time is cut into equal parts, with a picture at the end of
// each.
struct Act {
    float seconds;
    const char* keys; // "W", "WD"; h is the handbrake
    int pictures;
};
struct Strip {
    std::string_view name;
    Vec3 at;
    float yaw, speed;
    std::vector<Act> acts;
    int people = 0; // ahead of it
    int mode = VehicleCameraController::SmoothFollow;
};

const Strip kStrips[] = {
    {"street", {40, 0.1f, 4.2f}, -90, 0, {{2, "W", 2}, {1, "WD", 3}, {1, "W", 2}}},
    {"curve", {100, 0.1f, 4.2f}, -90, 14, {{0.5f, "W", 1}, {1.2f, "D", 4}, {1, "W", 2}}},
    {"skid", {200, 0.1f, 4.2f}, -90, 18, {{0.6f, "hD", 3}, {0.6f, "WD", 2}, {1, "W", 2}}},
    {"crash", {40, 0.1f, 4.2f}, 180, 16, {{0.8f, "W", 8}, {1, "", 2}}},
    {"bump", {60, 0.1f, 4.2f}, -90, 11, {{1.2f, "W", 8}, {1, "S", 2}, {4, "", 4}}, 3},
    {"inside",
     {100, 0.1f, 4.2f},
     -90,
     10,
     {{1, "W", 2}, {0.6f, "WD", 2}},
     0,
     VehicleCameraController::Attached},
    {"far", {100, 0.1f, 4.2f}, -90, 10, {{3, "W", 2}}, 0, VehicleCameraController::OrbitFar},
};

class Studio {
public:
    Studio(std::string folder, std::string car) : folder_(std::move(folder)), car_(std::move(car)) {
        game.scenes.Load("velmaren");
        Frames(0.1f);
        guests_ = game.world.Add("Guests");
    }
    void Draw(const Strip& strip) {
        Object& car = game.world.Copy(*game.resources.Find(car_));
        auto& controller = *car.Get<VehicleController>();
        controller.PutAt(strip.at, Turned({0, strip.yaw, 0}));
        Object& player = *System().m_Character;
        player.Get<CharacterController>()->SetPosition(car.ToWorld({1.6f, 0, 0}));
        Frames(0.3f);
        Press("Action");
        Frames(1);
        // More than a second has gone by since the first PutAt, so the car is put back to its
        // start before it gets its speed.
        controller.PutAt(strip.at, Turned({0, strip.yaw, 0}));
        car.Get<RigidBody>()->SetVelocity(car.Forward() * strip.speed);
        game.world.FindFirst<VehicleCameraController>()->mode = strip.mode;
        for (int i = 0; i < strip.people; ++i) {
            const float row = float(i);
            // In the car's own directions, each stands 2 m further ahead and half a metre further
            // across: three people are at -0.6, -0.1 and 0.4 across, and 9, 11 and 13 ahead.
            AddCharacter(*guests_, content.cast.At(3 + i).objectName,
                         car.ToWorld({0.5f * row - 0.6f, 0, 9 + 2 * row}));
        }
        // Runs on through the acts, so "crash" with 8 and 2 pictures ends at -09.
        int number = 0;
        for (const Act& act : strip.acts) {
            const std::string_view keys = act.keys;
            const auto has = [&](char key) { return keys.find(key) != keys.npos; };
            // Every act sets all four controls anew, so no key is held over from the act before. A
            // and D together cancel out.
            game.input.SetAxis("Steer", float(has('D')) - float(has('A')));
            game.input.SetAxis("Gas", has('W'));
            game.input.SetAxis("Brake", has('S'));
            has('h') ? game.input.Press("Handbrake") : game.input.Release("Handbrake");
            for (int i = 0; i < act.pictures; ++i) {
                // Time passes before the picture: 0.8 seconds with 8 pictures gives one after
                // every 0.1. An act without pictures would take no time at all.
                Frames(act.seconds / float(act.pictures));
                Take(strip, number++);
            }
        }
        // The same button lets the player out again, with a second to do so before the car is
        // destroyed.
        Press("Action");
        Frames(1);
        car.Destroy();
        Frames(0.1f);
    }

private:
    void Press(const char* button) {
        game.input.Press(button);
        // Makes two frames, so the game runs with the button down before it is let go.
        Frames(0.04f);
        game.input.Release(button);
    }
    void Take(const Strip& strip, int number) {
        char name[16];
        std::snprintf(name, sizeof name, "-%02d.png", number);
        picture_.SavePng(game, folder_ + "/" + std::string(strip.name) + name);
    }
    void Frames(float seconds) {
        // The thousandth keeps rounding from adding a frame: 0.1 seconds are three frames, even if
        // three thirtieths add up to slightly less than 0.1.
        for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    std::string folder_, car_;
    Game game;
    // Is made from game, which therefore has to be declared above it.
    Content content{game, "/tmp"};
    Ref<Object> guests_;
    Picture picture_{{.width = 640, .height = 360}};
};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("DriveSheets FOLDER [STRIP] [CAR]"), 1;
    Studio studio(words[1], count > 3 ? words[3] : "Car/CompactCar (White");
    for (const Strip& strip : kStrips)
        if (count < 3 || words[2] == strip.name) studio.Draw(strip);
}

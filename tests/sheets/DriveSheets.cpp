// Draws film strips of driving: through a curve, a skid, a crash, somebody who is bumped.
//   build/release/tests/DriveSheets /tmp/sheets [scene] [car]
#include "HiddenDisplay.h"
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Picture.h"

#include "kit/characters/camera/CameraController.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Content.h"
#include "vehicles/ramming/CarAttack.h"

#include <cstdio>

namespace {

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
        SettingManager::Instance()->HideUIFlag = true;
        guests_ = game.world.Add("Guests");
    }
    void Draw(const Strip& strip) {
        Object& car = game.world.Copy(*game.resources.Find(car_));
        if (!car.Get<VehicleController>()) AddVehicleParts(car);
        if (!car.Get<CarAttack>()) car.Add<CarAttack>();
        auto& controller = *car.Get<VehicleController>();
        controller.SetEnabled(true);
        car.Get<VehicleAudio>()->SetEnabled(true);
        controller.PutAt(strip.at, Turned({0, strip.yaw, 0}));
        car.Get<RigidBody>()->SetVelocity(car.Forward() * strip.speed);
        auto* walking = game.world.FindFirst<CameraController>();
        auto* view = walking->object->Get<VehicleCameraController>();
        walking->SetEnabled(false);
        view->target = car;
        view->mode = strip.mode;
        view->SetEnabled(true);
        for (int i = 0; i < strip.people; ++i) {
            const Vec3 at = strip.at + car.Forward() * (9 + 2.f * float(i)) +
                            car.Right() * (0.5f * float(i) - 0.6f);
            AddCharacter(*guests_, content.cast.At(3 + i).objectName, at);
        }
        int number = 0;
        for (const Act& act : strip.acts) {
            const std::string_view keys = act.keys;
            const auto has = [&](char key) { return keys.find(key) != keys.npos; };
            controller.steer = float(has('D')) - float(has('A'));
            controller.throttle = float(has('W')) - float(has('S'));
            controller.handbrake = has('h');
            for (int i = 0; i < act.pictures; ++i) {
                Frames(act.seconds / float(act.pictures));
                std::printf("%s %d: %.0f km/h, at %.1f %.1f %.1f\n",
                            std::string(strip.name).c_str(), number, controller.Speed() * 3.6f,
                            car.Position().x, car.Position().y, car.Position().z);
                char name[99];
                std::snprintf(name, sizeof name, "%s/%s-%02d.png", folder_.c_str(),
                              std::string(strip.name).c_str(), number++);
                picture_.SavePng(game, name);
            }
        }
        view->SetEnabled(false);
        walking->SetEnabled(true);
        car.Destroy();
        Frames(0.1f);
    }

private:
    void Frames(float seconds) {
        for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    std::string folder_, car_;
    Game game;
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

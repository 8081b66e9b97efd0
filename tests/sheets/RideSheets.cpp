// Draws everybody who can be played on everything they can ride, from the side and from ahead, and
// films a ride that ends at a parked car.
//   build/release/tests/RideSheets /tmp/sheets [word in its path, or "film"]
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/Noticed.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "vehicles/segway/SegwayController.h"

#include <cstdio>

namespace {

// Plays the game through its own input and takes pictures with a camera of its own, in the town on
// a Monday morning. For stills, each of five characters gets on a vehicle in this field, waits,
// rides and turns, and is seen from two sides; Draw then tidies up, since the same game goes on
// with the next rider. The film is one ride that ends at a car put in its way. main chooses
// between the two by the second word.
constexpr Vec3 kField{75, 0, 222};

struct Moment {
    const char* name;
    float seconds; // after the one before
    const char* axis;
    float push;
};
// An axis stays pushed until Draw resets it, so the gas is still on while it turns.
constexpr Moment kMoments[] = {
    {"waits", 0.8f, "Gas", 0}, {"rides", 1.6f, "Gas", 1}, {"turns", 0.7f, "Steer", 1}};

class Studio {
public:
    explicit Studio(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("velmaren");
        game.JumpTo("Mon 10:00");
        Live(0.2f);
        SettingManager::Instance()->HideUIFlag = true;
        eye_ = game.world.Add("Eye").Add<Camera>();
        eye_->object->tag = "MainCamera";
        LetAreasNotice(*eye_->object);
    }
    void Draw(int slot, const std::string& path);
    void Film();

private:
    void Live(float seconds) {
        // Goes in steps of a thirtieth of a second and rounds up: 0.12 s takes 4 steps.
        for (float t = 0; t < seconds; t += 1 / 30.f) game.Advance(1 / 30.f);
    }
    // The place is given as seen from the vehicle, so the camera rides and turns with it. The game
    // moves on by one frame before the picture is saved.
    void Take(const std::string& name, const Object& vehicle, Vec3 from) {
        eye_->object->SetPosition(vehicle.ToWorld(from));
        eye_->object->LookAt(vehicle.ToWorld({0, 0.9f, 0}));
        game.Advance(1 / 30.f);
        picture_.SavePng(game, folder_ + "/" + name + ".png");
    }

    // Follows the rider's hips but turns with the bike, so a fall from it stays in view. Time
    // hardly moves, which leaves the pace of the film to its caller.
    void Take(const std::string& name, Quat turn, Vec3 middle) {
        eye_->object->SetPosition(middle + turn * Vec3{3.6f, 1, 2.2f});
        eye_->object->LookAt(middle);
        game.Advance(0.001f);
        picture_.SavePng(game, folder_ + "/" + name + ".png");
    }

    std::string folder_;
    Game game;
    Content content{game, "/tmp"};
    // Empty until the constructor has loaded the scene and made the camera.
    Ref<Camera> eye_;
    Picture picture_{{.width = 480, .height = 480}};
};

void Studio::Draw(int slot, const std::string& path) {
    System().ChangeSelectCharacter(slot, true);
    Object& vehicle = *AddProp(game.world.Add("Vehicles"), path, kField);
    if (path == "Scene/Segway") SegwayController::AddTo(vehicle);
    // Puts the character within reach of the vehicle, so that Action can get on it.
    System().m_Character->Get<CharacterController>()->SetPosition(kField - Vec3{0.9f, 0, 0});
    Live(0.4f);
    game.input.Press("Action");
    Live(0.1f);
    game.input.Release("Action");
    for (const Moment& moment : kMoments) {
        game.input.SetAxis(moment.axis, moment.push);
        // Goes along with gas and steering alike, whichever axis the moment names.
        if (moment.push > 0) game.input.SetAxis("Vertical", 1);
        Live(moment.seconds);
        // Drops the folder of the path, as in "Motorbike Police 2 turns side".
        const std::string name =
            path.substr(path.find('/') + 1) + " " + std::to_string(slot) + " " + moment.name;
        Take(name + " side", vehicle, {2.6f, 1, 0.2f});
        Take(name + " ahead", vehicle, {-0.8f, 1.2f, 2.6f});
    }
    game.input.ReleaseAll();
    // Axes that stayed pushed would drive the next vehicle off before its first picture.
    for (const char* axis : {"Gas", "Steer", "Vertical"}) game.input.SetAxis(axis, 0);
    // The next vehicle is put in the same place, so this one must be gone.
    vehicle.DestroyNow();
    Live(0.5f);
}

// Getting on, a curve, and the end at a parked car.
void Studio::Film() {
    System().ChangeSelectCharacter(1, true);
    Object& all = game.world.Add("Vehicles");
    const Object& bike = *AddProp(all, "Scene/Motorbike", kField - Vec3{0, 0, 20});
    System().m_Character->Get<CharacterController>()->SetPosition(bike.ToWorld({-1.2f, 0, -0.3f}));
    Live(0.5f);
    int number = 0;
    const auto take = [&](int count, float apart) {
        for (int i = 0; i < count; ++i) {
            Live(apart);
            const Vec3 middle =
                System().m_Character->Get<Animator>()->Bone(HumanBone::Hips)->Position();
            // Starts at 100, so the names of all 40 pictures have three digits and sort in the
            // order of the film.
            Take("film " + std::to_string(100 + number++), bike.Rotation(), middle);
        }
    };
    game.input.Press("Action");
    // Action stays pressed during these pictures of getting on.
    take(6, 0.1f);
    game.input.Release("Action");
    game.input.SetAxis("Gas", 1);
    Live(2.5f);
    game.input.SetAxis("Steer", 1);
    take(8, 0.12f);
    game.input.SetAxis("Steer", 0);
    Live(1);
    // Only now is the car put 14 m ahead of where the curve has led the bike, turned across its
    // way. The gas is still on.
    Object& car = *AddProp(all, "Car/Car_SUV", bike.ToWorld({0, 0, 14}));
    car.SetRotation(bike.Rotation() * Turned({0, 90, 0}));
    take(18, 0.1f);
    take(8, 0.5f);
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("RideSheets FOLDER [WORD]"), 1;
    Studio studio(words[1]);
    if (count > 2 && std::string(words[2]) == "film") return studio.Film(), 0;
    // Any part of a path will do: "Motorbike" draws both the plain one and that of the police.
    for (const std::string path : {"Scene/Segway", "Scene/Motorbike", "Car/Motorbike Police"})
        if (count < 3 || path.find(words[2]) != std::string::npos)
            for (int slot = 0; slot < 5; ++slot) studio.Draw(slot, path);
}

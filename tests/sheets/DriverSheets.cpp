// Draws who sits how in each car: all five who can be played drive it, with friends beside them.
//   build/release/tests/DriverSheets /tmp/sheets Sports SUV
//   montage /tmp/sheets/Car_SUV-*.png -tile 5x -geometry +2+2 /tmp/suv.png
// Without names it draws all.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleController.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/fleet/CarKinds.h"

#include <cstdio>

namespace {

// Seats people in parked cars and saves pictures of them from two sides. For each wanted car, Draw
// adds it to the town once and lets the five playable characters take the wheel in turn, while the
// same friend sits in it each time. Driver and friend are seated by starting their abilities
// directly, without walking to a door. Both have to be stopped again before the next driver's
// turn, since car and friend are used over and over.
constexpr Vec3 kPlace{45, 0, -30};
constexpr struct {
    const char* name;
    // In the car's own directions, so the views stay the same however it is parked: x is across, z
    // is ahead.
    Vec3 from; // the car's middle
} kViews[] = {{"ahead", {0.5f, 1.35f, 3.1f}}, {"right", {2.4f, 1.25f, 0.9f}}};

class Studio {
public:
    explicit Studio(std::string folder) : folder_(std::move(folder)) {
        game.scenes.Load("velmaren");
        Frames(3);
        eye_ = OpenEye(game);
        game.world.Find("Canvases")->SetActive(false);
        friend_ = AddCharacter(*game.world.Find("People"), "MobBoy_11", {72, 0, -16}, 0);
    }

    void Draw(const ParkedVehicle& one) {
        // Let down from 0.3 m, with 20 frames, or 0.4 seconds, to settle before anybody gets in.
        Ref<Object> car = AddProp(*game.world.Find("Vehicles"), one.path, {72, 0.3f, -16}, 90);
        Frames(20);
        for (int who = 0; who < 5; ++who) {
            // Has to come before m_Character is read, which then gives the one who is played now.
            System().ChangeSelectCharacter(who, true);
            Object& driver = *System().m_Character;
            driver.Get<CharacterController>()->SetPosition({72, 0, -19});
            Frames(10);
            auto& drive = *driver.Get<DriveVehicle>();
            // The ability must know its car before it starts, just as the friend's needs its seat.
            drive.m_VehicleController = car->Get<VehicleController>();
            if (!drive.m_VehicleController) return;
            drive.StartAbility();
            auto& sit = *friend_->Get<Sit>();
            sit.SetSitObject(car->Get<SitObject>());
            sit.StartAbility();
            Frames(40);
            for (const auto& view : kViews) {
                eye_->object->SetPosition(car->ToWorld(view.from));
                eye_->object->LookAt(car->ToWorld({0.2f, 0.95f, 0.2f}));
                Frames(2);
                // The number comes last, so the files sort by view: ahead0 to ahead4, then right0
                // to right4. Laid out five to a row, each view fills one row.
                picture_.SavePng(game, folder_ + "/" + std::string(one.Name()) + "-" + view.name +
                                           std::to_string(who) + ".png");
            }
            drive.StopAbility(true);
            sit.StopAbility(true);
            Frames(20);
            // 18 m from the car, out of the way of the next driver's pictures.
            driver.Get<CharacterController>()->SetPosition({90, 0, -16});
        }
        car->DestroyNow();
    }

private:
    void Frames(int count) {
        // Counts frames of a fiftieth, not seconds: 40 of them are 0.8 seconds.
        for (int i = 0; i < count; ++i) game.Advance(1 / 50.f);
    }

    std::string folder_;
    Game game;
    Content content{game, "/tmp"};
    Ref<Camera> eye_;
    Ref<Object> friend_;
    Picture picture_{{.width = 400, .height = 300}};
};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("DriverSheets FOLDER [NAME ...]"), 1;
    Studio studio(words[1]);
    const std::vector<std::string_view> wanted{words + 2, words + count};
    for (const ParkedVehicle& one : ParkedVehicles())
        if (wanted.empty() || std::ranges::any_of(wanted, [&](std::string_view word) {
                return one.Name().find(word) != std::string_view::npos;
            }))
            studio.Draw(one);
}

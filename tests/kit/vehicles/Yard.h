// Cars of the town, and a large empty yard for them.
#pragma once

#include "GameTest.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/figures/Figures.h"
#include "kit/models/Models.h"
#include "kit/vehicles/VehicleController.h"

// Lends a running game with its models registered, and puts cars into it. Copies are made from the
// model kept in the game's resources, never placed from it directly.
struct Garage : RunningGame {
    Garage() { models.Register(game.resources); }
    // VehicleController and its companions are added to the stored model only once, so a second
    // car of the same path copies a model that is already complete. The copy gets its pose before
    // its controller is enabled.
    VehicleController& AddCar(const std::string& path, Vec3 at = {}, float yaw = 0) {
        Object& model = *game.resources.Find(path);
        if (!model.Get<VehicleController>()) AddVehicleParts(model);
        Object& car = game.world.Copy(model);
        car.SetPose(at, Turned({0, yaw, 0}));
        auto& controller = *car.Get<VehicleController>();
        controller.SetEnabled(true);
        return controller;
    }

    Figures figures;
    // Built from figures, so it must stay declared after it.
    Models models{figures};
};

class Yard : public testing::Test, public Garage {
protected:
    // The box is 2 high and centred at -1, so its top lies at y = 0, the height at which AddCar
    // puts a car by default.
    Yard() { AddBox("Ground", {0, -1, 0}, {4000, 2, 4000}); }
    Object& AddBox(const char* name, Vec3 middle, Vec3 size, Vec3 angles = {}) {
        Object& box = game.world.Add(name, middle);
        box.SetAngles(angles);
        box.Add<BoxCollider>().Size = size;
        return box;
    }
};

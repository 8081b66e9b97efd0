// What a car does with its wheels. It is switched off while the car is parked.
//   car.Get<VehicleController>()->steer = -0.5f;
#pragma once

#include "engine/objects/Object.h"

// Wheels, controller and all that is off until somebody drives, from the nodes of the model.
void AddVehicleParts(Object& car);

class VehicleController : public ComponentOf<VehicleController> {
public:
    float steer = 0;    // -1 to 1, right is positive
    float throttle = 0; // -1 to 1, negative: backwards
    float brake = 0;    // 0 to 1
    bool handbrake = false;

    float speedLimit = 60;    // metres a second, forwards
    float maxSteerAngle = 35; // degrees
    bool BrokenFlag = false;  // wrecked; nobody can drive it

    float Speed() const; // metres a second, forwards

    // At rest there, with all wheels on the ground.
    void PutAt(Vec3 position, Quat rotation);

    // For the view.
    float viewDistance = 6, minViewDistance = 3, minViewHeight = 1;
};

// Its enabled flag means that the player drives this car.
class VehicleInput : public ComponentOf<VehicleInput> {
public:
    void Frame() override;
};

class VehicleAudio : public ComponentOf<VehicleAudio> {
public:
    void Frame() override;
};

// The dents in its body.
class VehicleDamage : public ComponentOf<VehicleDamage> {
public:
    void Dent(Vec3 point, Vec3 impulse);
    void Repair();
};

// What a car does with its wheels. While it is switched off, they are locked.
//   car.Get<VehicleController>()->steer = -0.5f;
#pragma once

#include "engine/objects/Object.h"

class MeshRenderer;
class RigidBody;
class Wheel;

// Wheels, controller and all that is off until somebody drives, from the nodes of the model.
void AddVehicleParts(Object& car);

class VehicleController : public ComponentOf<VehicleController> {
public:
    float steer = 0;    // -1 to 1, right is positive
    float throttle = 0; // -1 to 1, negative: backwards; against its motion it brakes
    float brake = 0;    // 0 to 1
    bool handbrake = false;

    float speedLimit = 60;    // metres a second, forwards
    float maxSteerAngle = 35; // degrees
    bool BrokenFlag = false;  // wrecked; nobody can drive it

    float Speed() const; // metres a second, forwards
    float Revs() const;  // of the engine: 0 idling, 1 as fast as it goes; falls with each gear
    bool IsSeen() const;
    float SteerTowards(Vec3 point) const; // what leads it there in one curve

    // Who gets out leaves it to its brakes; once it is at rest, nothing but a blow moves it.
    void SetDriven(bool on);
    // At rest there, with all wheels on the ground.
    void PutAt(Vec3 position, Quat rotation);

    // For the view.
    float viewDistance = 6, minViewDistance = 3, minViewHeight = 1;

    // What it is built like.
    float pull = 6;            // metres a second gained each second from standing
    float topSpeed = 60;       // where nothing of that is left
    float sidewaysPull = 8.5f; // metres a second squared that steering asks of the tyres
    float calm = 1;            // of that is left at 120 kilometres an hour
    float rolling = 1.2f;      // metres a second lost each second without a foot on a pedal
    Ref<MeshRenderer> Shell;
    Ref<Object> SteeringWheel;
    std::vector<Ref<Wheel>> FrontWheels, BackWheels;

    void Created() override;
    void Disabled() override;
    void Step() override;
    void Frame() override;

private:
    template <class F> void ForWheels(F use) const;
    float Wheelbase() const;
    float MostAngle(float speed) const;
    void Steer(float speed);
    bool BacksOff() const;
    void FeelWall(float speed);
    void Drive(float speed);
    void Steady(RigidBody& body, float speed);
    void GetUp(const RigidBody& body);
    void StayIfStill();
    void ComeBack();

    float angle_ = 0;       // of the front wheels, degrees
    float slide_ = 0;       // 1 while the handbrake lets the back slide
    float tilted_ = 0;      // seconds for which it has not stood on its wheels
    float held_ = 0;        // seconds for which something has not let it drive; backwards: below 0
    float pivot_ = 0;       // radians a second, to get away from there
    bool isAtWall_ = false; // while it is held
    int phase_ = 0;
};

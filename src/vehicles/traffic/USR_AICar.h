// Drives a car of the town's traffic: after its tracker, slowly round bends, and no further than
// its sensor finds room. It works while somebody of the town sits at the wheel.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI;
class USR_AICarObstacleSensor;
class USR_WaypointTracker;
class VehicleController;

class USR_AICar : public ComponentOf<USR_AICar> {
public:
    Ref<USR_WaypointTracker> tracker;
    Ref<USR_AICarObstacleSensor> obstacleSensor;
    Ref<VehicleController> vehicleController;
    Ref<Object> Driver;                         // gets in at once
    float maxFullSpeed = 50, maxSlowSpeed = 25; // km/h
    float MaxSpeedOriginal = 0;                 // metres a second, of whoever takes the car

    bool IsDriverOut() const; // for somebody, and comes back
    Object* LoseDriver();     // who is out, and not with whoever takes the car; none: nobody

    static float ToStop(float speed); // metres, so that nobody aboard falls over
    static bool CanStop(float speed, float metres);

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Started() override;
    void Enabled() override;
    void Step() override;
    void Disabled() override;

private:
    void AwaitDriver(); // who has got out for somebody
    float MaySpeed() const;
    void MindReach();

    Ref<CharacterAI> mind_; // the driver's
    Ref<Object> reach_;     // from where one gets in
};

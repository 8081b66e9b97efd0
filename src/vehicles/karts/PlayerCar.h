// A go-kart, pushed about by plain forces: it drifts as no car does. While it is switched off, it
// stands on its brakes.
//   PlayerCar::AddTo(kart);   // with wheels, seat, and all that CarRide needs
#pragma once

#include "engine/objects/Object.h"

class RigidBody;

class PlayerCar : public ComponentOf<PlayerCar> {
public:
    float power = 450, maxSpeed = 18; // 50 are a metre a second gained each second; metres a second
    float carGrip = 260;              // sideways, at speed; standing 400
    float turnSpeed = 2.3f;           // to which it turns, in radians a second
    float maxSpeedToTurn = 0.2f;      // slower, it does not

    float mySpeed = 0, throttle = 0, horizontal = 0; // as they are in this step
    float BrakeInput = 0;                            // 0 to 1

    static PlayerCar& AddTo(Object& kart);

    void Enabled() override;
    void Disabled() override;
    void Frame() override;
    void Step() override;

private:
    void Free(bool on) const; // the wheels

    Ref<Object> brakeLight_;
};

// Marks what CarRide can take, and hands its controls over.
class CarRideableObject : public ComponentOf<CarRideableObject> {
public:
    void InputON(bool on) { object->Get<PlayerCar>()->SetEnabled(on); }
};

// A motorbike on its two wheels. It follows the player while somebody rides it, slides and lies
// where it fell after a crash, and stands still otherwise.
#pragma once

#include "kit/characters/EventHub.h"
#include "vehicles/bikes/BikeEngine.h"

class Collider;
class RigidBody;
class Wheel;

// To the bike: what a hit has taken of its speed, in metres a second.
inline constexpr Event<Vec3> kOnJolt{"OnJolt"};

class BikeControl : public ComponentOf<BikeControl> {
public:
    bool activeControl = false;                             // the player rides it
    bool BrokenFlag = false;                                // wrecked: nobody can ride it
    bool AttackButtonON = false;                            // it carries a gun
    bool crash = false;                                     // it has thrown its rider off, and lies
    bool grounded = true;                                   // its back wheel is
    float speed = 0;                                        // km/h
    float steer = 0, accel = 0;                             // -1 to 1: to the right, and ahead
    bool brake = false, shift = false;                      // the handbrake, and the boost
    float LimitForwardSpeed = 220, LimitBackwardSpeed = 60; // km/h
    BikeEngine engine;

    // How the body that one sees stands on the wheels, in degrees.
    float Wheelie = 0;       // nose up
    float MotorRotation = 0; // to the left

    static void AddTo(Object& bike, bool automaticGear); // with all its parts

    bool GoesBack() const { return engine.currentGear == 0 && isBackward_; }
    bool IsPulledBack() const { return GoesBack() ? accel > 0 : accel < 0; } // to brake or to back
    const Wheel& Front() const;
    const Wheel& Back() const;

    void SetRidden(bool on);                  // whoever gets on picks it up, too
    void PutAt(Vec3 position, Quat rotation); // at rest
    void StopVehicle();                       // forgets what its rider does
    void Crash();                             // falls over
    void Attack();                            // shoots, if it can

    void Created() override;
    void Frame() override; // the gearbox, if it is shifted by hand
    void Step() override;
    void CollisionEnter(const Collision& collision) override;
    void Wrecked();
    void Mended() { BrokenFlag = false; }
    static inline const std::vector<NamedCall> kCalls = {{"Attack", &BikeControl::Attack},
                                                         {"Wrecked", &BikeControl::Wrecked},
                                                         {"Mended", &BikeControl::Mended}};

private:
    void ReadInput();
    void Lean(float seconds);
    void Turn(float seconds);
    void Drive(float seconds);
    void Pull(Wheel& wheel, bool isDriven);
    void Rest(float seconds);
    void Free(bool on); // for physics
    void ComeBack();

    Ref<RigidBody> myRigidbody;
    Ref<Wheel> front_, back_;
    std::vector<Ref<Collider>> rims_; // on which it lies
    float steer2_ = 0;                // degrees
    float slip_ = 1;                  // divides the grip of the back wheel
    float still_ = 0;                 // seconds
    bool isBackward_ = true;
};

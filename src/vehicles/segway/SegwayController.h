// The segway: goes where its rider leans, and stands upright without one.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;
class RigidBody;

class SegwayController : public ComponentOf<SegwayController> {
public:
    float Speed = 2; // metres a second
    Ref<Object> RidePoint, RidingCharacter;
    Vec3 velocity;

    static void AddTo(Object& segway); // with all its parts

    void SetRider(Object* rider); // none: it is parked
    void ThrowOff(float seconds); // that its rider lies there

    void Created() override;
    void Step() override;

private:
    Vec3 WayOfRider() const;
    bool IsBlocked(Vec3 way) const;
    void Roll();
    void Lean();
    void LeaveDeepWater();
    void FeelBlast(float amount, Vec3 place, Vec3 force, Object* attacker);

    Ref<RigidBody> rb;
    Ref<Object> body_; // leans, with whoever stands on it
    Ref<AudioSource> hum_;
    Vec3 home_;
    Quat homeTurn_;
    Vec3 lean_; // degrees
};

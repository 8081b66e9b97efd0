// Somebody on a motorbike: hands on the bar, feet on the pegs, until it runs into something or a
// bomb goes off beneath it.
#pragma once

#include "engine/objects/Object.h"

class BikeControl;

class BikeAnimation : public ComponentOf<BikeAnimation> {
public:
    float RestTime = 3; // seconds on the ground after a crash
    Ref<Object> myBike;

    void Created() override;
    void Step() override;
    void Frame() override;
    void Destroyed() override;

private:
    void SitAstride(bool on) const;
    bool HasHitSomething() const;
    void ThrowOff(Vec3 velocity);
    void FeelJolt(Vec3 lost);
    void FeelBlast(float, Vec3 place, Vec3, Object*);

    Ref<BikeControl> bikeControl;
    bool stands_ = false, backs_ = false;
};

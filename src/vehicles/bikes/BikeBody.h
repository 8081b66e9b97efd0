// What one sees of a motorbike: it leans and lifts on its wheels, which turn, and its bar steers.
#pragma once

#include "engine/objects/Object.h"

class ParticleSystem;
class Wheel;

class BikeBody : public ComponentOf<BikeBody> {
public:
    Ref<Object> MainBody, bikeSteer;
    Ref<ParticleSystem> shiftParticle1, shiftParticle2; // flames of the boost

    static void AddTo(Object& bike);

    void Created() override;
    void Frame() override;

private:
    struct Axle {
        Ref<Object> axle, wheel;
        Vec3 place;
        float turned = 0; // degrees
    };
    void Show(Axle& axle, const Wheel& wheel) const;

    Axle front_, back_;
};

// What one hears and sees of tyres while somebody drives: they hum, squeal and smoke where they
// slide, and raise dust from grass and sand.
//   Tyres::AddTo(bike);   // once it has its wheels
#pragma once

#include "engine/objects/Object.h"

class AudioSource;
class ParticleSystem;
class SoftGround;
class Wheel;

class Tyres : public ComponentOf<Tyres> {
public:
    Ref<AudioSource> Sliding, Rolling;

    static void AddTo(Object& vehicle); // switched off

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Frame() override;

private:
    struct Tyre {
        Ref<Wheel> wheel;
        Ref<ParticleSystem> cloud; // made when it is first needed
    };
    bool IsFar() const;  // from eyes and ears
    float Speed() const; // metres a second
    void LookAtGround();
    void Sound(float slip, bool isOnGround);
    void ShowCloud(Tyre& tyre, float slip);

    std::vector<Tyre> tyres_;
    Ref<SoftGround> land_;
    bool isSoft_ = false, isWet_ = false; // the ground where it was last looked at
    Vec3 lookedAt_{1e9f};
};

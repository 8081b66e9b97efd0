// What one hears of a motorbike: three ranges of its engine, which fade into each
// other, and its tyres.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class BikeSounds : public ComponentOf<BikeSounds> {
public:
    Ref<AudioSource> IdleEngine, LowEngine, HighEngine, lowCrash, nitro, switchGear;

    static void AddTo(Object& bike);

    void PlaySound();
    void StopSound();
    void ShiftsGear();

    void Step() override;
    void CollisionEnter(const Collision& collision) override;
    static inline const std::vector<NamedCall> kCalls = {{"Wrecked", &BikeSounds::StopSound}};

private:
    void SoundBoost(bool on);

    float pitch_ = 1;
    float shifts_ = 0; // 1 after a change of gear, falling
    bool isBoosting_ = false;
    double knocked_ = -1;
};

// Rain or snow around the main camera, wherever the sky is open, and its sound. The graphics card
// moves the drops: this only tells it how far they have fallen, and where the roofs are.
#pragma once

#include "engine/objects/Object.h"
#include "world/weather/RoofMap.h"

class Precipitation : public ComponentOf<Precipitation> {
public:
    static constexpr int kOrder = 200; // after the camera

    float Intensity = 1; // 0..1
    Vec3 Velocity;
    float Alpha = 1;
    std::string Clip, HeavyClip;

    void Started() override;
    void LateFrame() override;

private:
    void Show(float seconds);
    void Sound(bool isRoofed, float seconds);

    RoofMap roofs_;
    std::shared_ptr<TextureData> picture_; // of the roofs
    Vec3 fallen_;
    bool isInCabin_ = false; // below a roof that moves
};

// A bone whose tip swings behind whatever it hangs on. Its manager moves it.
#pragma once

#include "engine/objects/Object.h"

#include <optional>
#include <span>

// What the bones of one manager meet in a step.
struct YureSurroundings {
    struct Ball {
        Vec3 centre;
        float radius;
    };
    std::span<const Ball> balls;
    Vec3 wind;
    std::optional<float> ground; // its height
    std::optional<Vec3> player;  // whom tips give way to
};

class YureBone : public ComponentOf<YureBone> {
public:
    Ref<Object> child; // the tip
    float radius = 0.05f;
    // Forces are metres that a step adds to the tip's way.
    float stiffnessForce = 0.01f; // back to the rest
    float dragForce = 0.4f;       // the share of its way that the tip loses
    Vec3 springForce{0, -0.0001f, 0};
    bool TouchPlayer = false;
    std::optional<Quat> localRotation; // at rest; none: as it is when it is created

    Vec3 Tip() const { return currTipPos; }
    void Refresh(); // measures the bone, and lets the tip rest where it is
    void Reset();
    void Carry(Vec3 way); // the tip, without a swing
    void UpdateSpring(const YureSurroundings& around);

    void Created() override;
    void Started() override;

private:
    void ResizeBone();
    bool KeepOutOf(std::span<const YureSurroundings::Ball> balls, float depth, float push);
    void GiveWay(const YureSurroundings& around);

    Vec3 boneAxis; // in its own space
    float springLength = 0;
    Vec3 currTipPos, prevTipPos;
    Vec3 origin_, rest_; // in this step: where it is, and where it would point
};

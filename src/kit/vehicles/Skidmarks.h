// What sliding tyres leave on the ground: all marks of a scene in one mesh.
#pragma once

#include "engine/objects/Object.h"

class MeshRenderer;
class Wheel;

class Skidmarks : public ComponentOf<Skidmarks> {
public:
    int maxMarks = 1024; // older ones disappear
    float markWidth = 0.275f, groundOffset = 0.02f;
    int numMarks = 0; // ever made

    static Skidmarks& OfScene(); // made when first asked for

    // Answers the number of the new piece; the next one of the same trail names it. -1: none made.
    int AddSkidMark(Vec3 pos, Vec3 normal, float intensity, int lastIndex);

    void Created() override;
    void LateFrame() override;

private:
    struct markSection {
        Vec3 pos, normal, posl, posr;
        float intensity = 0;
        int lastIndex = -1;
    };
    markSection& At(int number) { return skidmarks_[size_t(number % maxMarks)]; }

    std::vector<markSection> skidmarks_;
    Ref<MeshRenderer> renderer_;
    bool updated_ = false;
};

// On a wheel. Switched off, its trail ends.
class WheelSkidmarks : public ComponentOf<WheelSkidmarks> {
public:
    float startSlipValue = 0.4f;

    void Step() override;
    void Disabled() override { lastSkidmark_ = -1; }

private:
    Ref<Wheel> wheel_;
    Ref<Skidmarks> skidmarks_;
    int lastSkidmark_ = -1;
};

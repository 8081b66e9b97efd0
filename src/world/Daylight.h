// The light of the town through the day: it moves the sun, the sky and the air with the clock.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Environment.h"

class Light;

class Daylight : public ComponentOf<Daylight> {
public:
    bool IsIndoors = false; // the eye takes a moment to get used to a room, and to the street

    void Created() override;
    void Frame() override;

    struct Hour {
        float at; // of the day; 0..24
        Vec3 sunFrom;
        Color sunTint;
        float sun; // its strength
        Environment environment;
    };
    static Hour At(float hour, float indoors = 0); // 1: in a room

private:
    Ref<Light> sun_;
    float indoors_ = 0;
};

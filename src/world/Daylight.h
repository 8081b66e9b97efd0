// The light of the town through the day: it moves the sun, the sky and the air with the clock.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Environment.h"

class Light;

class Daylight : public ComponentOf<Daylight> {
public:
    bool IsIndoors = false;  // the eye takes a moment to get used to a room, and to the street
    bool AreRoomsLit = true; // else they are as dark as the night outside
    bool IsMisty = false;    // it takes a moment to rise and to lift
    Vec3 Filter{1};          // over sun and daylight, not over the sky: red, green and blue, 0..1
    float SunAside = 0;      // degrees from its course
    bool HasShadows = true;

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
    void Shine(const Hour& now);

    Ref<Light> sun_;
    float indoors_ = 0, mist_ = 0;
};

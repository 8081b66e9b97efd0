// A lamp, or the sun.
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

class Light : public ComponentOf<Light> {
public:
    enum class Kind : uint8_t { Sun, Point, Spot }; // Sun and Spot shine along the object's z axis

    Kind Shines = Kind::Point;
    Color Tint = 0xffe9b0;
    float Strength = 5;       // on a white sheet a metre away; noon's sun has 1
    float Reach = 10;         // metres
    float Angle = 60;         // degrees, of a spot
    bool CastsShadow = true;  // the sun, and the two nearest spots
    bool OnlyAtNight = false; // shines as much as it is night, like street lamps

    void Enabled() override;
    void Disabled() override;
};

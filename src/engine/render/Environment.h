// The light and the air of the whole world. Colours are sRGB, strengths relative to white.
#pragma once

#include "math/Color.h"

struct Environment {
    Color zenith = 0x4f9df0, horizon = 0xcfeaff, ground = 0xc2c4a8; // the sky dome
    float ambient = 0.60f;                                          // light from everywhere
    float neutral = 0.4f; // how much of the sky's blue it loses on the way
    float cloud = 0.4f;   // cover, 0..1
    float night = 0;      // windows, street lamps and stars shine, 0..1
    float ink = 1;        // eyes and signs
    Color fog = 0xb0d6fc;
    float fogDensity = 0.0005f, fogFrom = 30; // from so many metres on
    float fogMost = 0.85f;                    // how much it hides at the most
    float veil = 0;                           // how much of the sky it hides, 0..1
    float banks = 0, drift = 0; // patches in it: their density, and the metres they have gone
    float gloom = 0;            // clouds are grey and heavy, 0..1
    bool isRoofed = false;      // the main camera is in a room
    float lamplight = 0;        // how much that room's lamps shine, 0..1

    bool IsGrey() const { return gloom > 0.5f; } // no sun, moon or stars to be seen
};

// Says what a button does, at a place in the world: "{Action} Sit". It shows while its object is
// active.
#pragma once

#include "engine/objects/Object.h"

class ActionPrompt : public ComponentOf<ActionPrompt> {
public:
    static constexpr int kOrder = 200; // after the camera

    std::string Words;
    float Height = 0.75f; // metres above the place

    void Created() override;
    void LateFrame() override;
};

Object& AddPrompt(Object& to, const char* words, Vec3 at = {}); // hidden for now

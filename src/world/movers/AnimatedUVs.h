// Lets the texture run over the mesh on this object, while that is in view.
#pragma once

#include "engine/objects/Object.h"

class AnimatedUVs : public ComponentOf<AnimatedUVs> {
public:
    float speedx = 0, speedY = 0.5f; // whole textures a second

    void Created() override { SetEnabled(false); }
    void Seen() override { SetEnabled(true); }
    void Unseen() override { SetEnabled(false); }
    void Frame() override;
};

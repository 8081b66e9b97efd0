// Takes a material through the colours of the rainbow, and with it everything that shares it.
#pragma once

#include "engine/objects/Object.h"

class Material;

class MaterialAnimation : public ComponentOf<MaterialAnimation> {
public:
    std::shared_ptr<Material> _material; // none: it switches itself off
    float Spd = 0.06f;                   // rounds a second
    float HSV_H = 0, HSV_S = 0.85f, HSV_V = 1;

    void Frame() override;
};

// Keeps a prop that falls, or lies there, from passing through the ground between two steps, as
// thin ones do, however they are turned.
#pragma once

#include "engine/objects/Object.h"

class AboveGround : public ComponentOf<AboveGround> {
public:
    void Step() override;

private:
    Vec3 last_; // its middle
};

// Water that splashes when somebody gets in.
#pragma once

#include "engine/objects/Object.h"

class Basin : public ComponentOf<Basin> {
public:
    void TriggerEnter(Collider& other) override;
};

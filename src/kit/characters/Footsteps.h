// A sound for every step that somebody takes on the ground.
#pragma once

#include "engine/objects/Object.h"

#include <string>

class Footsteps : public ComponentOf<Footsteps> {
public:
    float StepLength = 0.72f; // of a walk; longer when running
    float Volume = 0.5f;

    void Frame() override;

private:
    std::string SoundOfGround() const;

    Vec3 last_;
    float way_ = 0;
    bool isPlaced_ = false;
};

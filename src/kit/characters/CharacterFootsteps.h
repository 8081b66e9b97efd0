// A sound for every step that somebody takes on the ground.
#pragma once

#include "engine/objects/Object.h"

class CharacterFootsteps : public ComponentOf<CharacterFootsteps> {
public:
    static constexpr const char* kWood = "Wood"; // tag of ground that sounds so; all other is hard

    float StepLength = 0.72f; // of a walk; longer when running
    float Volume = 0.5f;
    int Taken = 0;

    void ActiveTrigger(bool bl) { SetEnabled(bl); } // whether they are heard

    void Frame() override;

private:
    float way_ = 0;
};

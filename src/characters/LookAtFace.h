// Keeps facing somebody.
#pragma once

#include "engine/objects/Object.h"

// Turns its object to Target each frame, and rests while there is none.
class LookAtFace : public ComponentOf<LookAtFace> {
public:
    Ref<Object> Target;

    void Frame() override {
        if (Target) object->LookAt(Target->Position());
    }
};

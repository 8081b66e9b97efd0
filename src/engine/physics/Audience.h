// Whether anybody on an object wants to hear of a touch in each step that it lasts. Hardly anybody
// does, but most things touch something all the time.
#pragma once

#include "engine/objects/Ref.h"

#include <cstddef>

class Object;

class Audience {
public:
    bool HearsOfStays(const Object& object);

private:
    size_t count_ = 0; // of components, and the newest, when last looked at
    Id newest_;
    bool hearsOfStays_ = false;
};

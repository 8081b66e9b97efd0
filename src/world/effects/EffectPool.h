// Copies of an effect: no more than a limit, and then used again in the order they were made.
#pragma once

#include "engine/objects/Object.h"

class EffectPool {
public:
    Object& Take(const Object& original, int limit); // active or not, wherever it was

private:
    std::vector<Ref<Object>> copies_;
    size_t next_ = 0;
};

// Something that somebody eats or drinks on their feet. It is in their hand for a moment.
#pragma once

#include "engine/objects/Object.h"
#include "props/PropType.h"

class Snack : public ComponentOf<Snack> {
public:
    static void Begin(Object& eater, PropType food, const char* state); // of the upper body

private:
    void End();

    Ref<Object> food_;
    std::string state_;
};

// Something that somebody eats or drinks wherever they are. It is in their hand for a moment, and
// they go on with what they did before. Medicine works when it is drunk up.
#pragma once

#include "engine/objects/Object.h"
#include "props/PropType.h"

class Snack : public ComponentOf<Snack> {
public:
    static void Begin(Object& eater, PropType food, const char* state); // of the upper body
    void Frame() override;

private:
    void PutAway();
    void EatEnd();

    Ref<Object> food_;
    std::string state_;
    PropType type_ = PropType::None;
};

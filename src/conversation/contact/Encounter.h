// Two people close together for a moment, face to face: a high five, a hug. Then the partner steps
// back.
//   Encounter::Begin(player, partner, {.gap = 0.34f, .seconds = 1.9f});
#pragma once

#include "engine/objects/Object.h"

class Encounter : public ComponentOf<Encounter> {
public:
    struct Way {
        float gap = 0, seconds = 0; // metres between them
        std::string own, partners;  // states that they play
    };
    static void Begin(Object& player, Object& partner, const Way& way);

    void End();
    void Destroyed() override { End(); }

private:
    void Meet(Object& partner, const Way& way);

    Ref<Object> partner_;
};

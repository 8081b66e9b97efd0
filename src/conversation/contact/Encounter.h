// Two people close together for a moment, face to face: a high five, a hug. Then the partner steps
// back.
//   Encounter::Begin(player, partner, {.gap = 0.34f, .seconds = 1.9f});
#pragma once

#include "engine/objects/Object.h"

class Encounter : public ComponentOf<Encounter> {
public:
    struct Way {
        float gap = 0, aside = 0; // metres between them, and to the player's left
        float seconds = 0;
        std::string own, partners; // states that they play
        bool claps = false;        // the right hands meet on the way
    };
    static void Begin(Object& player, Object& partner, const Way& way);

    void End();
    void LateFrame() override;
    void Destroyed() override { End(); }

private:
    void Meet(Object& partner, const Way& way);
    void Clap() { SetEnabled(true); }
    void EndClap();

    Ref<Object> partner_;
};

// Keeps somebody of the background from being a statue: they blink, look here and there, and at
// the player who comes near.
#pragma once

#include "engine/objects/Object.h"

class MeshRenderer;

class LookAbout : public ComponentOf<LookAbout> {
public:
    void Created() override;
    void Frame() override;

private:
    float WantedTurn(float seconds) const;

    Ref<Object> neck_;
    Ref<MeshRenderer> face_;
    float ahead_ = 0; // seconds: no two move alike
    float turn_ = 0;  // degrees
};

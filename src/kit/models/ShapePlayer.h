// Lets an animator bend the mesh on this object. What it does not move belongs to the game.
#pragma once

#include "engine/objects/Object.h"

class Animator;

class ShapePlayer : public ComponentOf<ShapePlayer> {
public:
    Ref<Animator> Mover;

    void LateFrame() override;

private:
    std::vector<float> last_;
};

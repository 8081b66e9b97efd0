// A big soft sack on a rope. Whoever walks into its way is thrown onto the mat.
#pragma once

#include "engine/objects/Object.h"

class Content;

class SwingingSack : public ComponentOf<SwingingSack> { // sits on the sack
public:
    Ref<Object> Rope; // turns above it, about its z axis

    void Step() override;
    void CollisionEnter(const Collision& collision) override;

private:
    float seconds_ = 0;
};

void AddSwingingSack(Object& plaza, Content& content, Vec3 at);

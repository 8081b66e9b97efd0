// Puts somebody who has fallen through the ground or out of the world back where they last were
// safe.
#pragma once

#include "engine/objects/Object.h"

class Lifeline : public ComponentOf<Lifeline> {
public:
    void Started() override;
    void Frame() override;

private:
    void FallOverCheck();
    bool IsOverNothing() const;
    void PutBack();

    Vec3 last_, safe_; // the second a few steps before the first, away from the brink
};

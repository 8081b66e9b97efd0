// Puts somebody who has fallen out of the world or into deep water back where they last stood
// safely.
#pragma once

#include "engine/objects/Object.h"

class Lifeline : public ComponentOf<Lifeline> {
public:
    void Started() override;
    void Frame() override;

private:
    void FallOverCheck();
    bool IsInWater(float depth) const;
    bool IsOverNothing() const;
    void PutBack();

    Vec3 last_, safe_; // dry places; the second a few steps before the first, away from the brink
};

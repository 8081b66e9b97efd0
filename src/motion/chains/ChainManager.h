// Moves the chains of cloth below its object.
#pragma once

#include "motion/Swinging.h"

class SmoothJoint;

class ChainManager : public ComponentOf<ChainManager, Swinging> {
public:
    void Created() override; // finds them
    void Find();

private:
    void Rest() override;
    void Sway(int steps, float seconds) override;

    std::vector<Ref<SmoothJoint>> chains_;
};

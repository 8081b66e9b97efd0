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
    void FollowClips() override;
    Vec3 WindHere(Vec3 place, float seconds);

    std::vector<Ref<SmoothJoint>> chains_;
    float outdoors_ = 0; // 0..1: no wind blows in a room
};

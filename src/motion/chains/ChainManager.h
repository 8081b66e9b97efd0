// Moves the chains of cloth below its object.
#pragma once

#include "motion/Swinging.h"

class SmoothJoint;

class ChainManager : public ComponentOf<ChainManager, Swinging> {
public:
    void Created() override; // finds them
    void Find();

protected:
    virtual void Rig() {} // makes the chains, when somebody sees them for the first time

private:
    void Rest() override;
    void Sway(int steps, float seconds) override;
    void FollowClips() override;
    Vec3 WindHere(Vec3 place, float seconds);

    std::vector<Ref<SmoothJoint>> chains_;
    bool isRigged_ = false;
    float outdoors_ = 0; // 0..1: no wind blows in a room
};

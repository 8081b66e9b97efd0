// Moves the swaying bones below its object.
#pragma once

#include "motion/Swinging.h"
#include "motion/sway/YureBone.h"

class YureCollider;

class YureManager : public ComponentOf<YureManager, Swinging> {
public:
    bool isKite = false; // tips stay above their carrier's ground, and give way to the player
    float Windage = 0;   // the force of the usual wind on it; 0: feels none

    void RefreshAll(); // after a change of size

    void Created() override;

private:
    void SettingSpringSub(const Object& trm, bool ownsBones);
    void RefreshAllInvoke();
    void Rest() override;
    void Sway(int steps, float seconds) override;
    Vec3 Follow(const Object& anchor, float seconds);
    YureSurroundings Surroundings();
    template <class F> void ForEachBone(F use) const;

    std::vector<Ref<YureBone>> springBones; // each before those below it
    std::vector<Ref<YureCollider>> colliders;
    std::vector<YureSurroundings::Ball> balls_;
    Vec3 anchor_; // where the first bone hung
};

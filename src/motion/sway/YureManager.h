// Moves the swaying bones below its object, sixty times a second.
#pragma once

#include "motion/sway/YureBone.h"

class MeshRenderer;
class YureCollider;

class YureManager : public ComponentOf<YureManager> {
public:
    static constexpr int kOrder = 2050; // after everything that moves heads and hands

    bool ON = true;       // false: it stops itself
    bool isKite = false;  // tips stay above their carrier's ground, and give way to the player
    bool isPlayer = true; // obeys the option HairPhysics and HairPhysicsONOFF
    float Windage = 0;    // the force of the usual wind on it; 0: feels none
    // Nothing moves while this is unseen, or further than Range from the camera. None: always.
    Ref<MeshRenderer> isRendered;
    float Range = 20;

    void StopYure(bool bl); // all bones to rest; true: switches itself off, too
    void RefreshAll();      // after a change of size

    void Created() override;
    void LateFrame() override;

private:
    void SettingSpringSub(const Object& trm, bool ownsBones);
    void RefreshAllInvoke();
    bool IsWatched() const;
    void Sway(int steps, float seconds);
    Vec3 Follow(const Object& anchor, float seconds);
    YureSurroundings Surroundings();
    template <class F> void ForEachBone(F use) const;

    std::vector<Ref<YureBone>> springBones; // each before those below it
    std::vector<Ref<YureCollider>> colliders;
    std::vector<YureSurroundings::Ball> balls_;
    bool isResting_ = true;        // its tips have yet to be measured
    float waiting_ = 0, gone_ = 0; // seconds: not yet covered by steps, and since the last ones
    Vec3 anchor_;                  // where the first bone hung then
    Quat anchorTurn_;
};

// For all managers that obey: drivers' hair is still. The option counts more.
void HairPhysicsONOFF(bool b);

// When loose things swing: sixty times a second, whatever the frame rate, while somebody sees them
// and the options let them.
#pragma once

#include "engine/objects/Object.h"

class MeshRenderer;

class Swinging : public Component {
public:
    static constexpr int kOrder = 2050; // after everything that moves heads and hands
    static constexpr float kStep = 1 / 60.f;

    bool ON = true;       // false: it stops itself
    bool isPlayer = true; // obeys the option HairPhysics and HairPhysicsONOFF
    // Nothing moves while this is unseen, or further than Range from the camera. None: always.
    Ref<MeshRenderer> isRendered;
    float Range = 20;

    void StopYure(bool bl); // all bones to rest; true: switches itself off, too

    void LateFrame() override;

protected:
    virtual void Rest() = 0;                         // at once
    virtual void Sway(int steps, float seconds) = 0; // since the last time
    virtual void FollowClips() {} // in a frame without a step: clips may have moved the bones

    // Of its carrier's way, what is felt; the rest takes everything along. So neither a car nor a
    // leap to another place tears at it.
    static float FeltShare(Vec3 way, float seconds);
    static Quat Downwind();                     // turns z there
    static float WindStrength();                // 1: the usual wind
    bool HasTurnedAtOnce(const Object& anchor); // since the last time: by a hand, not by itself
    void BeginAnew() { isResting_ = true; }

private:
    bool IsWatched() const;

    bool isResting_ = true; // it has yet to be measured where everything hangs
    Quat anchorTurn_;
    float waiting_ = 0, gone_ = 0; // seconds: not yet covered by steps, and since the last ones
};

// For all that obey: drivers' hair and hems are still. The option counts more.
void HairPhysicsONOFF(bool b);

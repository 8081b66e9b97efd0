// A bag that stands on the floor beside somebody who could not carry it: they lie, or stand on
// their hands.
#pragma once

#include "engine/objects/Object.h"

class LaidBag : public ComponentOf<LaidBag> {
public:
    static constexpr int kOrder = 51; // after the body has moved

    static void Begin(Object& wearer, float aside); // metres from them; who may have none
    static void End(Object& wearer);

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;                 // it is worn again
    void Reparented() override { Destroy(); } // somebody has taken it

private:
    Ref<Object> wearer_;
    Vec3 spot_; // seen from the wearer
    Quat facing_;
    Vec3 place_; // as it is worn
    Quat turn_;
};

// A bag that hangs straight down from its strap while somebody carries whoever wears it.
#pragma once

#include "engine/objects/Object.h"

class DanglingBag : public ComponentOf<DanglingBag> {
public:
    static constexpr int kOrder = 51; // after its wearer has glided into the arms

    static void Begin(Object& wearer); // who may have none
    static void End(Object& wearer);

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override; // it lies at the hip again

private:
    Vec3 place_;
    Quat turn_;
};

// Shows all of who changes on the left: the window with the clothes stands on the right.
#pragma once

#include "engine/objects/Object.h"

class WearerView : public ComponentOf<WearerView> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    void Show(Object& wearer); // who turns to the lens

    void Disabled() override { wearer_ = {}; }
    void LateFrame() override;

private:
    Ref<Object> wearer_;
    Vec3 lens_;
};

// Turns its object's front to the main camera, while the mesh on it is in view.
#pragma once

#include "engine/objects/Object.h"

class BillBoard : public ComponentOf<BillBoard> {
public:
    bool XFixed = false, YFixed = true, ZFixed = false; // along these it does not follow

    void Created() override { SetEnabled(false); }
    void Seen() override;
    void Unseen() override { SetEnabled(false); }
    void LateFrame() override;
};

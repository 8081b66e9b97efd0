// The player's hand on the view: turns it by the look axes, and holds it closer.
#pragma once

#include "engine/objects/Object.h"

class CameraHandler : public ComponentOf<CameraHandler> {
public:
    void LateFrame() override;
    void Disabled() override { Zoom(false); }

private:
    void Zoom(bool on);

    bool isZoomed_ = false;
};

// Where a shot will go, while the player aims, and how many are left: in the toy and besides.
#pragma once

#include "core/hud/HudCanvas.h"

class CanvasAim : public HudCanvas<CanvasAim> {
private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;

    Ref<ui::Widget> ring_;
    Ref<ui::Text> rounds_;
};

// The window of all settings, on the title and in the town.
#pragma once

#include "core/canvas/CanvasOf.h"

class SystemSettingManager : public CanvasOf<SystemSettingManager> {
public:
    // It keeps what was chosen as the player closes it, and then tells whoever has opened it.
    void Show(std::function<void()> /*onClosed*/ = {}) {}

private:
    void Build(ui::Canvas&) override {}
};

// One line for a few real seconds, also while the game stands still.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasSystemMassageManager : public CanvasOf<CanvasSystemMassageManager> {
public:
    // The explanation tells what a save keeps.
    void Show(const std::string& /*mes*/, float /*time*/, bool /*withExplanation*/ = false) {}
    void Hide() {}

private:
    void Build(ui::Canvas&) override {}
};

// Tells of a reward, and stays until the player closes it.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasGetMessage : public CanvasOf<CanvasGetMessage> {
public:
    void Show(const std::string& text);

private:
    void Build(ui::Canvas& canvas) override;

    std::string text_;
};

// Tells of a great reward, and stays until the player closes it. Time nearly stands still
// meanwhile.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasGetMessage : public CanvasOf<CanvasGetMessage> {
public:
    void Show(const std::string& text); // after a breath

private:
    void ShowNow();
    void GoOn();
    void Build(ui::Canvas& canvas) override;

    std::string text_;
};

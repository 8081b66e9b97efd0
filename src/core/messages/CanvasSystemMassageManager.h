// One line for a few real seconds, also while the game stands still. It gives way to a window that
// is opened meanwhile.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasSystemMassageManager : public CanvasOf<CanvasSystemMassageManager> {
public:
    std::string textMes;

    // The explanation tells what a save keeps.
    void Show(const std::string& mes, float time, bool withExplanation = false);
    void Hide() { Close(); }
    float End() const; // units from the top; 0: there is none

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ui::Widget> room_;
    bool hasExplanation_ = false;
    bool isOverGame_ = false; // not over the window that it belongs to
};

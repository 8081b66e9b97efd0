// Tells for a moment that a trophy has been won.
#pragma once

#include "core/hud/HudCanvas.h"

class CanvasTrophyMessageManager : public HudCanvas<CanvasTrophyMessageManager> {
public:
    std::string textMes;

    void Show(const std::string& mes, float time); // in place of an earlier one
    void Hide() { Close(); }

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;

    Ref<ui::Widget> room_;
    Ref<ui::Text> words_;
};

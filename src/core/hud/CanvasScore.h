// The score of a game between two teams.
#pragma once

#include "core/hud/HudCanvas.h"

class CanvasScore : public HudCanvas<CanvasScore> {
public:
    std::string m_CanvasScoreText; // "2 - 1"

    void Show(int ours, int theirs);
    void Hide() { Close(); }

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;

    Ref<ui::Panel> card_;
    Ref<ui::Text> text_;
};

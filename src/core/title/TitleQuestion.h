// What the title asks before it does something that the player might regret.
#pragma once

#include "core/canvas/CanvasOf.h"

class TitleQuestion : public CanvasOf<TitleQuestion> {
public:
    struct Question {
        const char *title = "", *words = ""; // keys of texts
        ui::Icon icon = ui::Icon::None;
        std::function<void()> onYes;
    };
    void Ask(Question question);

private:
    void Build(ui::Canvas& canvas) override;

    Question question_;
};

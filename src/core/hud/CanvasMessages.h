// Shows what Messages has to tell: notices above, the box on the left, the subtitle below.
#pragma once

#include "core/hud/HudCanvas.h"

class CanvasMessages : public HudCanvas<CanvasMessages> {
public:
    static constexpr bool kStaysInStudio = true;

    float NoticeEnd() const;     // units from the top; 0: there is none at the top
    float SubtitleStart() const; // units from the bottom; 0: there is none

private:
    void Lay(ui::Widget& sheet) override;
    void Fill() override;
    bool IsCovered(const ui::Text& text);

    Ref<ui::Widget> noticeRoom_;
    Ref<ui::Text> notice_, box_, subtitle_;
};

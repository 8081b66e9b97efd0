/*
 * Keeps the score as text from Show on, and places its card anew in each Fill, below a notice of
 * CanvasMessages.
 */
#include "core/hud/CanvasScore.h"

#include "core/hud/CanvasMessages.h"

using namespace ui;

namespace {

constexpr float kFromTop = 100, kGap = 16; // a notice may have many lines

}

void CanvasScore::Show(int ours, int theirs) {
    m_CanvasScoreText = std::to_string(ours) + " - " + std::to_string(theirs);
    Open();
}

void CanvasScore::Lay(Widget& sheet) {
    card_ = sheet.Add<Panel>(Place{kTop, {0, -kFromTop}, {170, 58}});
    card_->padding = {20, 8};
    text_ = Named("score", card_->Add<Text>(Place{.size = {150, kFit}}, "",
                                            Ink{theme.title, theme.pink.bottom}, 0.5f));
}

void CanvasScore::Fill() {
    const auto* notices = CanvasMessages::Instance();
    // A notice ending at 120 moves the card to 136. Without one this is at most 16, and kFromTop
    // wins.
    const float end = notices ? notices->NoticeEnd() + kGap : 0;
    card_->place.offset.y = -std::max(kFromTop, end);
    text_->text = m_CanvasScoreText;
}

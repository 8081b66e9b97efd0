#include "core/hud/CanvasScore.h"

using namespace ui;

void CanvasScore::Show(int ours, int theirs) {
    m_CanvasScoreText = std::to_string(ours) + " - " + std::to_string(theirs);
    Open();
}

void CanvasScore::Lay(Widget& sheet) {
    Panel& card = sheet.Add<Panel>(Place{kTop, {0, -100}, {170, 58}});
    card.padding = {20, 8};
    text_ = Named("score", card.Add<Text>(Place{.size = {150, kFit}}, "",
                                          Ink{theme.title, theme.pink.bottom}, 0.5f));
}

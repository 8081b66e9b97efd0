/*
 * Shows one question about a colour at a time in a window beside the rest. Ask closes the earlier
 * question, stores the new one and opens the canvas, for which Build then makes the buttons.
 */
#include "editor/looks/ColorPanel.h"

#include "core/canvas/Windows.h"
#include "engine/ui/Lists.h"
#include "persistence/texts/Localize.h"

#include <utility>

using namespace ui;

void AddColors(Widget& to, const ColorPanel::Question& question) {
    // Without a reset there is no button for the thing's own colour.
    if (question.reset) AddOwnColor(to, question.reset);
    AddPalette(to, question.isChosen, question.choose);
}

void ColorPanel::Ask(const std::string& title, Question question) {
    // Comes before the new question is stored, because Disabled empties question_.
    Close();
    title_ = title;
    question_ = std::move(question);
    Canvas().focus = {};
    Open();
}

void ColorPanel::Disabled() {
    // Emptied before the call, so that onClose runs once and may itself ask the next question.
    if (const auto onClose = std::exchange(question_, {}).onClose) onClose();
}

void ColorPanel::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Window;
    canvas.isBeside = true;
    canvas.onBack = [this] { PlayButtonSound(), Close(); };
    Panel& panel = canvas.Add<Panel>(Place{kTopRight, {-16, -36}, {318, kFit}},
                                     Localize::FindKey(title_), Icon::Palette, theme.blue);
    AddColors(panel.Add<Scroll>(Place{.size = {0, 400}}).Add<Stack>(Place{.size = {-12, kFit}}),
              question_);
    Named("color.done", panel.Add<Button>(
                            Place{.size = {0, 46}}, Localize::FindKey("close"), Icon::Check,
                            [this] { PlayButtonSound(), Close(); }, theme.pink));
}

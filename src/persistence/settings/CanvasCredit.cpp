/*
 * Builds a notice window that holds the translated credits as its one text and closes this canvas
 * through its button.
 */
#include "persistence/settings/CanvasCredit.h"

#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void CanvasCredit::Build(ui::Canvas& canvas) {
    AddWindow(
        canvas, CanvasOrder::Notice, {kCenter, {}, {760, kFit}}, Localize::FindKey("title.credits"),
        Icon::Star, [this] { Close(); }, theme.yellow)
        .Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("set.credits.text"), Ink{}, 0.5f);
}

/*
 * Puts one question in its window; on agreement it closes itself first, then goes to the title.
 */
#include "core/menus/CanvasBackToTitle.h"

#include "core/start/BackToTitle.h"
#include "persistence/texts/Localize.h"

void CanvasBackToTitle::Build(ui::Canvas& canvas) {
    AddQuestion(
        canvas, Localize::FindKey("menu.toTitle"), ui::Icon::Door,
        Localize::FindKey("menu.toTitle.ask"), [this] { Close(), BackToTitle(); }, GoBack());
}

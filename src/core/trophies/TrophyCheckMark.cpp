/*
 * Asks the trophy manager at each update whether the list is new, and has no text, and so draws
 * nothing, when it is not or when there is no manager.
 */
#include "core/trophies/TrophyCheckMark.h"

#include "core/trophies/TrophyManager.h"
#include "persistence/texts/Localize.h"

TrophyCheckMark::TrophyCheckMark(ui::Place place)
    : Text(place, {}, ui::Ink{12, ui::theme.white}, 0.5f) {
    name = "new trophies";
    backing = ui::theme.red.bottom;
}

void TrophyCheckMark::Update(float) {
    const auto* trophies = TrophyManager::Instance();
    text = trophies && trophies->IsListNew() ? Localize::FindKey("new") : "";
}

void TrophyCheckMark::Draw(ui::Painter& p) {
    if (!text.empty()) Text::Draw(p);
}

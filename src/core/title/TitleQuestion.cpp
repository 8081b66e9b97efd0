/*
 * Shows one stored question at a time: Ask replaces question_ and rebuilds, and yes closes the
 * window before it runs onYes.
 */
#include "core/title/TitleQuestion.h"

#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"

void TitleQuestion::Ask(Question question) {
    question_ = std::move(question);
    Refresh();
    Open();
}

void TitleQuestion::Build(ui::Canvas& canvas) {
    AddQuestion(
        canvas, Localize::FindKey(question_.title), question_.icon,
        Localize::FindKey(question_.words), [this] { Close(), question_.onYes(); },
        [this] { Close(); });
}

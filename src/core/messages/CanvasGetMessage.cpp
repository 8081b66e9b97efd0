#include "core/messages/CanvasGetMessage.h"

#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void CanvasGetMessage::Show(const std::string& text) {
    text_ = text;
    Refresh();
    Open();
}

void CanvasGetMessage::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(
        canvas, CanvasOrder::Notice, {kCenter, {}, {560, kFit}}, Localize::FindKey("hud.reward"),
        Icon::Gift, [this] { Close(); }, theme.yellow);
    content.gap = theme.padding;
    content.Add<Text>(Place{.size = {0, kFit}}, text_, Ink{22}, 0.5f).name = "reward";
    content
        .Add<Button>(Place{kTop, {}, {200, theme.button}}, Localize::FindKey("OK"), Icon::Check,
                     canvas.onBack, theme.pink)
        .name = "done";
}

/*
 * Shows the text of a reward in a window, 1.5 seconds after it is asked for. Show() only keeps the
 * text and sets the timer; ShowNow() opens the window and slows the town, and GoOn() reverses
 * both.
 */
#include "core/messages/CanvasGetMessage.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

using namespace ui;

namespace {

constexpr float kTakesBreath = 1.5f; // seconds
constexpr float kSlowly = 0.05f;     // the great moment lasts

} // namespace

void CanvasGetMessage::Show(const std::string& text) {
    // A second call within the breath replaces the text before the window has opened.
    text_ = text;
    After(kTakesBreath, &CanvasGetMessage::ShowNow);
}

void CanvasGetMessage::ShowNow() {
    SoundManager::PlaySe("Special & Powerup (33)");
    Open();
    System().controls->TakeAway(*this, kSlowly);
}

void CanvasGetMessage::GoOn() {
    Close();
    System().controls->GiveBack(*this);
}

void CanvasGetMessage::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(
        canvas, CanvasOrder::Notice, {kCenter, {}, {560, kFit}}, Localize::FindKey("hud.reward"),
        Icon::Gift, [this] { GoOn(); }, theme.yellow);
    content.gap = theme.padding;
    content.Add<Text>(Place{.size = {0, kFit}}, text_, Ink{22}, 0.5f).name = "reward";
    // Shares the canvas's way back, so the button and going back both end in GoOn() and return the
    // controls.
    content
        .Add<Button>(Place{kTop, {}, {200, theme.button}}, Localize::FindKey("OK"), Icon::Check,
                     canvas.onBack, theme.pink)
        .name = "done";
}

/*
 * Shows a line at the top for some real seconds and keeps it below the notices. Show() opens it
 * and sets the timer for Hide(), while Frame() moves it and may hide it sooner.
 */
#include "core/messages/CanvasSystemMassageManager.h"

#include "core/canvas/Windows.h"
#include "core/hud/CanvasMessages.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr float kFromTop = 110, kGap = 12;

// A notice may have many lines.
float FromTop() {
    const auto* notices = CanvasMessages::Instance();
    // Notices that end at 150 push it to 162; with an end at 60 it stays at 110.
    return notices ? std::max(kFromTop, notices->NoticeEnd() + kGap) : kFromTop;
}

} // namespace

void CanvasSystemMassageManager::Show(const std::string& mes, float time, bool withExplanation) {
    textMes = mes;
    hasExplanation_ = withExplanation;
    isOverGame_ = false;
    Open();
    // Without this, the timer of an earlier message would hide the new one too soon.
    Cancel(&CanvasSystemMassageManager::Hide);
    AfterReal(time, &CanvasSystemMassageManager::Hide);
}

float CanvasSystemMassageManager::End() const {
    return IsOpen() && room_ ? room_->Area().max.y : 0;
}

void CanvasSystemMassageManager::Frame() {
    const bool isWindowOpen = Game::Instance().layers.IsWindowOpen();
    // Hides only if an earlier frame had no window open. A message that came up over a window
    // therefore stays, until that closes and another opens.
    if (isOverGame_ && isWindowOpen) return Hide();
    isOverGame_ = !isWindowOpen;
    if (room_) room_->place.offset.y = -FromTop();
}

void CanvasSystemMassageManager::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Message;
    room_ = canvas.Add<Widget>(Place{kTop, {0, -FromTop()}, {600, kFit}});
    Panel& card = room_->Add<Panel>(Place{kTop});
    card.padding = {36, 18};
    card.gap = 4;
    card.Add<Text>(Place{kTop}, textMes, Ink{theme.title}, 0.5f).name = "system message";
    if (!hasExplanation_) return;
    card.Add<Text>(Place{kTop}, Localize::FindKey("save.info"), Ink{theme.small, theme.softInk},
                   0.5f)
        .name = "save explanation";
}

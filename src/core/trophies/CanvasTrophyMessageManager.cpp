/*
 * Shows queued messages one at a time on a card, each for its own time. Show adds to the queue and
 * starts the chain only while the canvas is closed; ShowNext then calls itself by timer until the
 * queue is empty and it can close. Lay makes the card, and Fill puts the current text in it and
 * moves it clear of the notices.
 */
#include "core/trophies/CanvasTrophyMessageManager.h"

#include "conversation/TalkView.h"
#include "core/hud/CanvasMessages.h"
#include "core/messages/CanvasSystemMassageManager.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr float kBelowNotice = 96, kBelowFace = 224, kGap = 22;

} // namespace

void CanvasTrophyMessageManager::Show(const std::string& mes, float time) {
    waiting_.push_back({mes, time});
    // While a message is open, its timer fetches the next one, so a new one does not cut it short.
    if (!IsOpen()) ShowNext();
}

void CanvasTrophyMessageManager::ShowNext() {
    if (waiting_.empty()) return Close();
    const auto [text, time] = std::move(waiting_.front());
    waiting_.pop_front();
    textMes = text;
    Open();
    After(time, &CanvasTrophyMessageManager::ShowNext);
}

void CanvasTrophyMessageManager::Hide() {
    waiting_.clear();
    // A timer left running could end a later message too early.
    Cancel(&CanvasTrophyMessageManager::ShowNext);
    Close();
}

void CanvasTrophyMessageManager::Lay(Widget& sheet) {
    room_ = sheet.Add<Widget>(Place{kTop, {}, {720, kFit}});
    Panel& card = room_->Add<Panel>(Place{kTop});
    card.columns = 0;
    card.gap = 14;
    card.padding = {28, 14};
    card.Add<Text>(Place{.anchor = kLeft}, AsText(Icon::Trophy), Ink{40, theme.yellow.bottom});
    words_ = Named("trophy won", card.Add<Text>(Place{.anchor = kLeft}, "", Ink{theme.title}));
}

void CanvasTrophyMessageManager::Fill() {
    room_->active = !TalkView::IsOn(); // time stands still there: it would stay until the end
    // A notice may have many lines, and many save as soon as they have won one.
    const auto* news = CanvasSystemMassageManager::Instance();
    // The lowest limit wins: without touch, with notices ending at 200 and no news, the greatest
    // of 96, 222 and 0 gives an offset of -222.
    room_->place.offset.y =
        -std::max({IsTouch() ? kBelowFace : kBelowNotice,
                   CanvasMessages::Instance()->NoticeEnd() + kGap, news ? news->End() + kGap : 0});
    words_->text = textMes;
}

/*
 * Show stores the numbers and opens the canvas; Fill writes them into the card each frame and lets
 * the shake die away.
 */
#include "core/hud/CollectionManager.h"

#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kShakeTime = 0.5f; // seconds
// With fingers, their buttons have the right edge.
constexpr Place kBelowClock{kTopRight, {-20, -146}, {236, 58}},
    kBelowFace{kTopLeft, {20, -226}, {236, 58}};

} // namespace

void CollectionManager::Show(const std::string& title, int num, int max) {
    title_ = title;
    num_ = num;
    max_ = max;
    // Asked before Open, or it would be true the first time as well. An open canvas gives 1, a
    // full shake.
    shake_ = IsOpen();
    Open();
}

void CollectionManager::Lay(Widget& sheet) {
    card_ = sheet.Add<Panel>(kBelowClock);
    card_->columns = 0;
    card_->gap = 4;
    card_->padding = {20, 8};
    titletxt_ = Named("collection", card_->Add<OneLine>(Place{.anchor = kLeft, .size = {0, kFit}}));
    numtxt_ = Named("collected", card_->Add<Text>(Place{.anchor = kLeft}, "",
                                                  Ink{theme.title, theme.pink.bottom}));
    maxtxt_ = Named("to collect",
                    card_->Add<Text>(Place{.anchor = kLeft}, "", Ink{theme.body, theme.softInk}));
}

void CollectionManager::Fill() {
    card_->place = IsTouch() ? kBelowFace : kBelowClock;
    titletxt_->text = Localize::FindKey(title_);
    numtxt_->text = std::to_string(num_);
    maxtxt_->text = "/" + std::to_string(max_);
    // Runs from 1 to 0 in half a second: a frame of 0.1 seconds takes away 0.2.
    shake_ = std::max(shake_ - Game::Instance().time.RealDelta / kShakeTime, 0.f);
    // At first 1.7 times as large; at 0 both size and angle are back at rest.
    numtxt_->scale = 1 + 0.7f * shake_;
    numtxt_->angle = 18 * shake_ * std::sin(shake_ * 20);
}

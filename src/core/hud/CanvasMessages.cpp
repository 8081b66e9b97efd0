#include "core/hud/CanvasMessages.h"

#include "conversation/TalkView.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"

#include <ranges>

using namespace ui;

namespace {

// With fingers, their buttons need the room.
constexpr Place kNotice{kTop, {0, -26}, {560, 40}}, kTouchNotice{kTop, {0, -26}, {340, 40}};
// In the studio, news of it stands below the tabs, and what goes on in town below the panel.
constexpr Place kStudioNews{kTop, {0, -84}, {560, 40}};
constexpr Place kStudioNotice{kBottomLeft, {20, 10}, {280, 66}};
// Between the counter of an event, or the map beside it, and the steering wheel, which is higher
// than the stick to walk with.
constexpr Place kMessages{kLeft, {24, 10}, {420, kFit}},
    kTouchMessages{kTopLeft, {24, -330}, {420, kFit}};
constexpr float kAboveWheel = 114;
// With fingers, between their controls, and above the speedometer, which then stands beside the
// wheel.
constexpr Place kSubtitle{kBottom, {0, 40}, {700, kFit}},
    kTouchSubtitle{kBottom, {-95, 104}, {540, kFit}},
    kDriversSubtitle{kBottom, {-95, 200}, {540, kFit}};

// Without words it fades with those that it had.
void Say(Text& text, const std::string& words) {
    text.active = !words.empty();
    if (text.active) text.text = Game::Instance().layers.WithKeys(words);
}

// What is said in passing gives way to a window, for time stands still there.
std::string Subtitle() {
    const std::string& timed = System().messages->Subtitle();
    if (!timed.empty() || Game::Instance().layers.IsWindowOpen()) return timed;
    return System().bubbles->Subtitle();
}

// The last of them that have room.
std::string Lines(const std::deque<std::string>& lines, float room) {
    const auto height = [](const std::string& words) {
        return float(Wrap(words, theme.body, kMessages.size.x).size()) * theme.body *
               theme.lineHeight;
    };
    std::string all;
    for (const std::string& line : lines | std::views::reverse) {
        const std::string more = all.empty() ? line : line + "\n" + all;
        if (!all.empty() && height(more) > room) break;
        all = more;
    }
    return all;
}

std::string Notice() {
    const Messages& messages = *System().messages;
    return messages.Notice().empty() ? messages.Reminder() : messages.Notice();
}

// An event and its hours stand side by side where there is room.
std::string Flagged(const std::string& notice, float size, float width) {
    if (notice.empty()) return {};
    const std::string lines =
        AsText(Icon::Mission) + " " + Game::Instance().layers.WithKeys(notice);
    std::string line;
    for (const char c : lines) line += c == '\n' ? "  " : std::string(1, c);
    return TextWidth(line, size) < width ? line : lines;
}

// Orders are large, unless they take too many lines.
float LettersOf(const std::string& orders, float width) {
    constexpr size_t kLines = 2;
    const std::string words = Flagged(orders, theme.title, width);
    return Wrap(words, theme.title, width).size() > kLines ? theme.body : theme.title;
}

// The largest with which all of it is on the screen.
float LettersBelowPanel(const std::string& notice) {
    constexpr float kLeast = 11;
    const Vec2 room = kStudioNotice.size;
    const auto height = [&](float size) {
        const std::string words = Flagged(notice, size, room.x);
        return float(Wrap(words, size, room.x).size()) * size * theme.lineHeight;
    };
    float size = theme.small;
    while (size > kLeast && height(size) > room.y) --size;
    return size;
}

} // namespace

void CanvasMessages::Lay(Widget& sheet) {
    noticeRoom_ = sheet.Add<Widget>(kNotice);
    notice_ = Named("notice", noticeRoom_->Add<Text>(Place{kTop}, "", Ink{theme.body}, 0.5f));
    notice_->backing = theme.yellow.top;
    box_ = Named("messages", sheet.Add<Text>(kMessages, "", Outlined(theme.body)));
    subtitle_ = Named("subtitle", sheet.Add<Text>(kSubtitle, "", Outlined(22), 0.5f));
}

float CanvasMessages::NoticeEnd() const {
    const bool isAbove = notice_ && notice_->active && noticeRoom_->place.anchor.y == kTop.y;
    return isAbove ? notice_->Area().max.y : 0;
}

float CanvasMessages::SubtitleStart() const {
    if (!subtitle_ || !subtitle_->active) return 0;
    return subtitle_->place.offset.y + subtitle_->Area().Size().y;
}

// What a window would cover is told afterwards.
bool CanvasMessages::IsCovered(const Text& text) {
    const Layers& layers = Game::Instance().layers;
    const Rect own = text.Covers();
    return layers.IsWindowOpen() &&
           std::ranges::any_of(layers.InFrontOf(Canvas()),
                               [&](const Rect& other) { return own.Overlaps(other); });
}

void CanvasMessages::Fill() {
    Messages& messages = *System().messages;
    const bool isDriving = System().controls->CurrentLayout() == Layout::Car;
    subtitle_->place = !IsTouch() ? kSubtitle : isDriving ? kDriversSubtitle : kTouchSubtitle;
    // Where the studio has its panels, nobody could read the box: the notice tells its last line.
    const bool hasRoom = !System().controls->inStudio;
    const bool isNews = !hasRoom && messages.mesTime > 0 && !messages.messtr.empty();
    noticeRoom_->place = isNews      ? kStudioNews
                         : !hasRoom  ? kStudioNotice
                         : IsTouch() ? kTouchNotice
                                     : kNotice;
    const float width = noticeRoom_->place.size.x;
    notice_->ink.size = !hasRoom && !isNews    ? LettersBelowPanel(Notice())
                        : messages.IsPressed() ? LettersOf(messages.Orders(), width)
                                               : theme.body;
    const std::string notice = isNews ? messages.messtr.back() : Notice();
    const bool isCovered = IsCovered(*notice_);
    messages.isNoticeCovered = isCovered || System().menus->IsOpen();
    Say(*notice_, isCovered ? "" : Flagged(notice, notice_->ink.size, width));
    // Time stands still in a talk: a message would stay across the partner's face.
    const bool isFree = hasRoom && !TalkView::IsOn();
    box_->place = IsTouch() ? kTouchMessages : kMessages;
    const float room = IsTouch() ? kAboveWheel : kUnits.y;
    messages.isBoxCovered = IsCovered(*box_);
    const bool isShown = isFree && !messages.isBoxCovered && messages.mesTime > 0;
    Say(*box_, isShown ? Lines(messages.messtr, room) : "");
    Say(*subtitle_, hasRoom && !IsCovered(*subtitle_) ? Subtitle() : "");
}

/*
 * Builds the window of the choice list from the title and labels that Show has stored, and reports
 * each press to Choices by number. Show stores them before Refresh, since Build reads them from
 * the fields.
 */
#include "conversation/SentakusiCommandManager.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/choices/Choices.h"
#include "engine/ui/Lists.h"

using namespace ui;

namespace {

constexpr float kRow = 56;
constexpr float kLongestTitle = 400;
constexpr float kMostRows = 7.5f; // half a row shows that there are more

void AddAnswer(Widget& to, const std::string& label, int number) {
    const auto answer = [number] { PlayButtonSound(), System().choices->OnSentakuPress(number); };
    to.Add<Button>(Place{.size = {0, kRow}}, label, Icon::None, answer).name =
        "answer" + std::to_string(number);
}

Widget& AddScrollingColumn(Widget& to) {
    Scroll& view = to.Add<Scroll>(Place{.size = {-12, kMostRows * (kRow + theme.gap)}});
    return view.Add<Stack>(Place{.size = {0, kFit}});
}

} // namespace

void SentakusiCommandManager::Show(const std::string& title,
                                   const std::vector<std::string>& labels) {
    title_ = title;
    labels_ = labels;
    Canvas().focus = {};
    Refresh();
    Open();
}

void SentakusiCommandManager::Build(ui::Canvas& canvas) {
    // A title wider than this leaves the window's own title empty, without its icon, and is set as
    // text above the answers instead.
    const bool isSentence = TextWidth(title_, theme.title) > kLongestTitle;
    const std::string& title = isSentence ? "" : title_;
    // The window's own action answers 0, which no button does, as theirs begin at 1.
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {560, kFit}}, title,
                               title.empty() ? Icon::None : Icon::Talk,
                               [] { System().choices->OnSentakuPress(0); });
    content.Within<Panel>()->padding.y = theme.padding + 16; // the cross is clear of the answers
    if (isSentence) content.Add<Text>(Place{.size = {0, kFit}}, title_, Ink{theme.body}, 0.5f);
    // Only labels with a button count: eight of them exceed 7.5 and scroll, seven stand in the
    // window itself.
    const auto rows = std::ssize(labels_) - std::ranges::count(labels_, "");
    Widget& column = float(rows) > kMostRows ? AddScrollingColumn(content) : content;
    // The labels "A", "" and "C" give the buttons 1 and 3, so the caller can read the answer as a
    // place in its own list.
    for (size_t i = 0; i < labels_.size(); ++i)
        if (!labels_[i].empty()) AddAnswer(column, labels_[i], int(i) + 1);
}

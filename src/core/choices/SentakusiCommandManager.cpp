/*
 * Asks the player a question in a window with one button per answer. Show stores the question and
 * passes ifClosed on to Ask; Build draws the window from the stored members and lets AddAnswers
 * fill in the buttons. LetHold comes after Show: its function takes the place of the fixed title,
 * until the next Show drops it, and lets a held button repeat its answer.
 */
#include "core/choices/SentakusiCommandManager.h"

#include "conversation/TalkView.h"
#include "core/canvas/GoesOn.h"
#include "core/canvas/Windows.h"
#include "engine/ui/Lists.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr Place kMiddle{kCenter, {}, {560, kFit}}, kBesideFace{kRight, {-40, 0}, {560, kFit}};
constexpr float kRow = 56;
constexpr float kLongestTitle = 400;
constexpr float kShort = 180;     // two such answers stand side by side
constexpr float kMostRows = 7.5f; // half a row shows that there are more
constexpr GoesOn::Pace kHeld{0.4f, 0.1f};

bool IsPair(const std::vector<SentakuManager::Choice>& choices) {
    // Measured in the player's language, so the same two answers may be side by side in one and
    // stacked in another.
    return choices.size() == 2 && std::ranges::all_of(choices, [](const auto& choice) {
               return TextWidth(Localize::FindKey(choice.label), theme.body) < kShort;
           });
}

Widget& AddRows(Widget& to, int columns) {
    return to.Add<Stack>(Place{.size = {0, kFit}}, columns);
}

Widget& AddScrollingColumn(Widget& to) {
    return AddRows(to.Add<Scroll>(Place{.size = {-12, kMostRows * (kRow + theme.gap)}}), 1);
}

} // namespace

void SentakusiCommandManager::Show(const std::string& title, std::vector<Choice> choices,
                                   const BoundCall<>& ifClosed) {
    title_ = title;
    choices_ = std::move(choices);
    // A function left from the last question would override the new title and let the new answers
    // repeat.
    titleNow_ = {};
    Ask(ifClosed);
}

void SentakusiCommandManager::LetHold(std::function<std::string()> title) {
    titleNow_ = std::move(title);
    Refresh();
}

void SentakusiCommandManager::Build(ui::Canvas& canvas) {
    const std::string words = Localize::FindKey(titleNow_ ? titleNow_() : title_);
    // Only a fixed title may move into the body as a sentence: hold rewrites the panel's title, so
    // a changing one has to stay up there.
    const bool isSentence = !titleNow_ && (words.find('\n') != words.npos ||
                                           TextWidth(words, theme.title) > kLongestTitle);
    const std::string& title = isSentence ? "" : words;
    Stack& content =
        AddWindow(canvas, CanvasOrder::Question, TalkView::IsOn() ? kBesideFace : kMiddle, title,
                  title.empty() ? Icon::None : Icon::Talk, ChooseNone);
    canvas.dim = TalkView::IsOn() ? Color() : theme.dim;
    content.Within<Panel>()->padding.y = theme.padding + 16; // the cross is clear of the answers
    if (isSentence)
        content.Add<Text>(Place{.size = {0, kFit}}, words, Ink{theme.body}, 0.5f).name = "question";
    // Seven answers still stand without scrolling; the eighth brings the scrolling column.
    AddAnswers(float(choices_.size()) > kMostRows ? AddScrollingColumn(content)
                                                  : AddRows(content, IsPair(choices_) ? 2 : 1));
}

void SentakusiCommandManager::AddAnswers(Widget& to) {
    for (size_t i = 0; i < choices_.size(); ++i) {
        const auto answer = [act = choices_[i].act] {
            PlayButtonSound();
            SentakuManager::Instance()->OnSentakuPress(act);
        };
        const std::string label = Localize::FindKey(choices_[i].label);
        const bool isTooDear = choices_[i].isTooDear;
        Button& button =
            to.Add<Button>(Place{.size = {0, kRow}}, isTooDear ? "" : label, Icon::None, answer);
        button.name = "answer" + std::to_string(i + 1);
        // It acts first, so that the new title tells the result. titleNow_ is called unchecked, as
        // GoesOn is added only where it is set.
        const auto hold = [this, &button, act = choices_[i].act] {
            act();
            button.Within<Panel>()->title =
                AsText(Icon::Talk) + " " + Localize::FindKey(titleNow_());
        };
        if (titleNow_) button.Add<GoesOn>(button, hold, kHeld);
        if (isTooDear)
            button.Add<Text>(Place{kCenter, {0, 2}}, label, Ink{theme.body, theme.red.bottom});
    }
}

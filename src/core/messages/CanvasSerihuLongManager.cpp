/*
 * Shows a title and a text in a window and, where Show() allows it, offers to send both as a
 * report. report_ steers everything: OnSend() turns Offered or Failed into UnderWay, and Frame()
 * turns that into Sent or Failed once the post is done. Each change calls Refresh(), so that
 * Build() lays the window out for the new state.
 */
#include "core/messages/CanvasSerihuLongManager.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/messages/ProblemReport.h"
#include "engine/ui/Lists.h"
#include "engine/web/Web.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kLines = 66;    // units that a key scrolls
constexpr Vec2 kMost{650, 280}; // units, of the text
constexpr float kLeast = 380;   // its width

// Keys cannot reach a text, so up and down on the buttons below it move it.
struct ButtonBelowText : Button {
    using Button::Button;
    bool Step(Vec2 direction) override {
        // Finds the view by the name that Build() gives it, so the two must agree. A step sideways
        // moves it by 0 and returns false.
        Within<Canvas>()->Find<Scroll>("long view")->By(direction.y * kLines);
        return direction.y != 0;
    }
};

} // namespace

void CanvasSerihuLongManager::Show(const std::string& Name, const std::string& txt,
                                   bool VisibleCopyButton) {
    if (auto* inFront = CanvasSystemMassageManager::Instance()) inFront->Hide();
    Sname = Name;
    Schat = txt;
    // Each new text starts its own state; Frame() then no longer watches a post from before.
    report_ = VisibleCopyButton ? Report::Offered : Report::NotOffered;
    Open();
}

void CanvasSerihuLongManager::Enabled() {
    // The window can also open without a town, and then there are no controls to take.
    auto* const town = SystemManager::Instance();
    if (town && town->controls) town->controls->TakeAway(*this);
}

void CanvasSerihuLongManager::Disabled() {
    auto* const town = SystemManager::Instance();
    if (town && town->controls) town->controls->GiveBack(*this);
}

void CanvasSerihuLongManager::OnSend() {
    // A second press while a report is under way, or after it was sent, does nothing.
    if (report_ != Report::Offered && report_ != Report::Failed) return;
    PlayButtonSoundEnter();
    post_ = ProblemReport::Send(Sname + " " + Schat);
    report_ = Report::UnderWay;
    Refresh();
}

void CanvasSerihuLongManager::Frame() {
    // The state is tested first, because post_ is null until something has been sent.
    if (report_ != Report::UnderWay || !post_->IsDone()) return;
    report_ = post_->Fault().empty() ? Report::Sent : Report::Failed;
    // Only success replaces the text. After a failure it stays, so that another try sends the same
    // words.
    if (report_ == Report::Sent) Schat = Localize::FindEvent("送信ありがとうございました。");
    Refresh();
}

void CanvasSerihuLongManager::Build(ui::Canvas& canvas) {
    const bool isFault = report_ != Report::NotOffered;
    const Vec2 wanted = Text(Place{}, Schat).Wanted(kMost.x);
    // A plain text 200 units wide gets 380, and one of 500 keeps 500; a report always has the full
    // 650. The 12 added below is what the view leaves free again.
    const float width = isFault ? kMost.x : std::max(wanted.x, kLeast);
    Stack& content = AddWindow(
        canvas, CanvasOrder::Notice, {kCenter, {}, {width + 2 * theme.padding + 12, kFit}}, Sname,
        isFault ? Icon::Sorry : Icon::Talk, [this] { Close(); },
        isFault ? theme.orange : theme.blue);
    // A text higher than 280 units keeps the window at that height and scrolls instead.
    Scroll& view = content.Add<Scroll>(Place{.size = {-12, std::min(wanted.y, kMost.y)}});
    view.name = "long view";
    view.Add<Text>(Place{.size = {0, kFit}}, Schat).name = "long text";
    if (report_ == Report::Failed)
        content
            .Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("report.failed", post_->Fault()),
                       Ink{theme.small, theme.red.edge})
            .name = "report fault";
    Stack& buttons = content.Add<Stack>(Place{.anchor = kTopRight, .size = {kFit, kFit}}, 0);
    Button& done = buttons.Add<ButtonBelowText>(Place{}, Localize::FindKey("close"), Icon::None,
                                                canvas.onBack);
    done.name = "done";
    canvas.focus = done;
    // Gone once the report is sent; while it is under way the button stays, but cannot be used.
    if (isFault && report_ != Report::Sent) AddSendButton(buttons);
}

void CanvasSerihuLongManager::AddSendButton(Widget& buttons) {
    const bool hasHost = ProblemReport::HasHost(), isUnderWay = report_ == Report::UnderWay;
    // Being under way counts before the host. Without a host the button stays visible and its
    // label says why it cannot be used.
    const char* label = isUnderWay ? "report.sending" : hasHost ? "sendReport" : "report.noHost";
    Button& send = buttons.Add<ButtonBelowText>(
        Place{}, Localize::FindKey(label), Icon::Send, [this] { OnSend(); },
        hasHost ? theme.pink : theme.plain);
    send.name = "send";
    send.usable = hasHost && !isUnderWay;
}

#include "core/choices/SentakuManager.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/choices/SentakusiCommandManager.h"
#include "core/controls/Controls.h"

void SentakuManager::ShowSentakusi(const std::string& title, std::vector<Choice> choices) {
    MakeWay(); // the list may show that question, too
    const auto closing = std::ranges::find(choices, kNoAnswer, &Choice::label);
    const BoundCall<> ifClosed = closing == choices.end() ? BoundCall<>() : closing->act;
    std::erase_if(choices, [](const Choice& choice) { return choice.label == kNoAnswer; });
    Ref(SentakusiCommandManager::Instance())->Show(title, std::move(choices), ifClosed);
}

void SentakuManager::Wait(Object& window, BoundCall<> ifClosed) {
    window_ = window;
    window.SetActive(true);
    ifClosed_ = std::move(ifClosed);
    isWaitingSentaku = true;
    if (SystemManager::Instance()) System().controls->TakeAway(*this);
}

void SentakuManager::OnSentakuPress(BoundCall<> act) {
    if (isWaitingSentaku && !answer_) answer_ = std::move(act);
}

// Not in the press itself: an answer may build the window anew, and with it the button.
void SentakuManager::Frame() {
    if (answer_) Act();
}

// One that has no answer may lead back to another question.
void SentakuManager::MakeWay() {
    while (isWaitingSentaku) {
        HideSentakusi();
        Act();
    }
}

void SentakuManager::Act() {
    const BoundCall<> act = *std::exchange(answer_, {});
    SentakuClose();
    act();
}

void SentakuManager::SentakuClose() {
    isWaitingSentaku = false;
    if (window_) window_->SetActive(false);
    if (!SystemManager::Instance()) return; // the title
    System().cameras->CameraReset();
    System().controls->GiveBack(*this);
}

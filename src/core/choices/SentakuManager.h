// Asks the player. Time stands still, and the controls are gone, until there is an answer.
//   ShowSentakusi(*this, "照明", {{"开启", &Lights::PutUp}, {"关闭", &Lights::TakeDown}});
#pragma once

#include "core/Manager.h"
#include "core/choices/Answer.h"

#include <optional>

class SentakuManager : public ManagerOf<SentakuManager> {
public:
    struct Choice {
        std::string label;
        BoundCall<> act;
        bool isTooDear = false;
    };

    bool isWaitingSentaku = false;
    static bool IsAsking() { return Instance() && Instance()->isWaitingSentaku; }

    // Shows the list. An answer acts when the window has closed and the player has the controls
    // back, so it may ask the next question at once.
    void ShowSentakusi(const std::string& title, std::vector<Choice> choices);

    // The same for a window of its own, which is open until somebody answers: see QuestionOf.
    // Whoever asks while another question waits comes first: that one makes way, and has no answer.
    void MakeWay();
    void Wait(Object& window, BoundCall<> ifClosed);
    void OnSentakuPress(BoundCall<> act); // the first press counts
    void HideSentakusi() { OnSentakuPress(ifClosed_); }

    void Frame() override;

private:
    void Act();
    void SentakuClose();

    Ref<Object> window_;
    BoundCall<> ifClosed_;
    std::optional<BoundCall<>> answer_;
};

// Title and labels are keys of words, or texts.
template <class T>
void ShowSentakusi(T& asker, const std::string& title,
                   const std::vector<Answer<std::type_identity_t<T>>>& answers) {
    std::vector<SentakuManager::Choice> choices;
    for (const auto& answer : answers)
        choices.push_back({answer.label, answer.Of(asker), answer.isTooDear});
    Ref(SentakuManager::Instance())->ShowSentakusi(title, std::move(choices));
}

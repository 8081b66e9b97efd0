// The choice list: a title, and a button for each answer.
#pragma once

#include "core/choices/QuestionOf.h"

class SentakusiCommandManager : public QuestionOf<SentakusiCommandManager> {
public:
    using Choice = SentakuManager::Choice;

    void Show(const std::string& title, std::vector<Choice> choices, const BoundCall<>& ifClosed);
    // An answer to the question shown acts again and again while it is held down. The title tells
    // what has come of it.
    void LetHold(std::function<std::string()> title);

private:
    void Build(ui::Canvas& canvas) override;
    void AddAnswers(ui::Widget& to);

    std::string title_;
    std::vector<Choice> choices_;
    std::function<std::string()> titleNow_;
};

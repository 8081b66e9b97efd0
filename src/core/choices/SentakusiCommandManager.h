// The choice list: a title, and a button for each answer.
#pragma once

#include "core/choices/QuestionOf.h"

class SentakusiCommandManager : public QuestionOf<SentakusiCommandManager> {
public:
    using Choice = SentakuManager::Choice;

    void Show(const std::string& title, std::vector<Choice> choices, const BoundCall<>& ifClosed);

private:
    void Build(ui::Canvas& canvas) override;
    void AddAnswers(ui::Widget& to) const;

    std::string title_;
    std::vector<Choice> choices_;
};

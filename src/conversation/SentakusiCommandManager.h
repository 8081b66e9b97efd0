// The choice list: a title, and a button for each answer.
#pragma once

#include "core/canvas/CanvasOf.h"

class SentakusiCommandManager : public CanvasOf<SentakusiCommandManager> {
public:
    // An empty label has no button, but keeps its number.
    void Show(const std::string& title, const std::vector<std::string>& labels);

private:
    void Build(ui::Canvas& canvas) override;

    std::string title_;
    std::vector<std::string> labels_;
};

// Shows which thing the buttons act on: a frame around it, drawn over the picture of the town.
#pragma once

#include "engine/ui/Widget.h"

class Object;

struct SelectionFrame : ui::Widget {
    explicit SelectionFrame(std::function<const Object*()> chosen)
        : Widget({.anchor = ui::kBottom, .size = {0, -kTabs}}), chosen(std::move(chosen)) {}
    void Update(float seconds) override { time_ += seconds; }
    void Draw(ui::Painter& p) override;

    std::function<const Object*()> chosen; // none: there is no frame

private:
    static constexpr float kTabs = 72; // which it never covers
    float time_ = 0;
};

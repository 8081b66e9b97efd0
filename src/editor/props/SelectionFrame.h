// Shows which thing the buttons act on: a frame around it, drawn over the picture of the town.
#pragma once

#include "engine/ui/Widget.h"

class Object;

struct SelectionFrame : ui::Widget {
    explicit SelectionFrame(std::function<const Object*()> chosen)
        : Widget({.size = {0, 0}}), chosen(std::move(chosen)) {}
    void Update(float seconds) override { time_ += seconds; }
    void Draw(ui::Painter& p) override;

    std::function<const Object*()> chosen; // none: there is no frame

private:
    float time_ = 0;
};

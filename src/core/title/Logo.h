// The game's name in cut-out paper letters, which sway a little.
#pragma once

#include "engine/ui/Widget.h"

class Logo : public ui::Widget {
public:
    Logo(ui::Place place, std::string_view text);

    void Update(float seconds) override { time_ += seconds; }
    void Draw(ui::Painter& p) override;

private:
    void DrawLetter(ui::Painter& p, size_t number, ui::Rect room) const;

    std::vector<std::string> letters_;
    float time_ = 0;
};

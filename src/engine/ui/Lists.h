// What is longer than the screen.
#pragma once

#include "engine/ui/Controls.h"

namespace ui {

// A window onto something taller.
struct Scroll : Control {
    using Control::Control;
    bool TakesFocus() const override { return false; }
    void By(float units);
    void Reveal(const Rect& area);
    void Page(int way); // as far as it is high, at once
    void Hold(Vec2 at) override { last_ = at.y; }
    void Drag(Vec2 at) override;
    virtual float Height() const { return Wanted(area_.Size().x).y; }
    void LayChildren() override;
    void Update(float seconds) override;
    void Draw(Painter& p) override { p.Clip(area_); }
    void DrawAbove(Painter& p) override;

protected:
    float at_ = 0, speed_ = 0, last_ = 0;
};

// A long list with only as many rows as can be seen: those that leave come back with other items.
struct List : Scroll {
    using Fill = std::function<void(Widget& row, int item)>;
    List(Place place, float pitch, int columns, std::function<void(Widget& list)> addRow, Fill fill)
        : Scroll(place), pitch_(pitch), columns_(columns), addRow_(std::move(addRow)),
          fill_(std::move(fill)) {}
    void SetCount(int count) { count_ = count, Refresh(); }
    void Refresh() { std::ranges::fill(items_, -1); }
    void RevealRow(int row) { revealed_ = row; }
    float Height() const override;
    void LayChildren() override;

private:
    float pitch_; // from row to row
    int columns_, count_ = 0, revealed_ = -1;
    std::function<void(Widget&)> addRow_;
    Fill fill_;
    std::vector<int> items_; // what each row shows
};

} // namespace ui

/*
 * Scrolls content that is taller than its window and fills long lists with a few rows used over
 * and over. Changes to the position go through By, which keeps it between the top and the last
 * full view; laying out then moves the children by it.
 */
#include "engine/ui/Lists.h"

#include <cmath>
#include <utility>

namespace ui {

void Scroll::By(float units) {
    at_ = std::clamp(at_ + units, 0.0f, std::max(Height() - area_.Size().y, 0.0f));
}

void Scroll::Reveal(const Rect& area) {
    By(std::min(area.min.y - area_.min.y - 8, 0.0f) + std::max(area.max.y - area_.max.y + 8, 0.0f));
}

void Scroll::Page(int way) {
    By(float(way) * area_.Size().y);
    LayChildren();
}

void Scroll::Drag(Vec2 at) {
    // The way since the last call is also the speed with which the list rolls on after release.
    speed_ = std::exchange(last_, at.y) - at.y;
    By(speed_);
}

void Scroll::LayChildren() {
    By(0);
    const Rect view = area_;
    // For a moment the area is that of the whole content, shifted up by at_, so that the children
    // are laid out over its full height.
    area_ = {view.min - Vec2{0, at_}, {view.max.x, view.min.y - at_ + Height()}};
    Widget::LayChildren();
    area_ = view;
}

void Scroll::Update(float seconds) {
    if (!isHeld) By(speed_ * seconds * 60);
    speed_ *= std::exp(-seconds * 4);
}

void Scroll::DrawAbove(Painter& p) {
    p.Unclip();
    const float height = Height(), view = area_.Size().y, top = area_.min.y + view * at_ / height;
    const Rect track = {{area_.max.x + 6, area_.min.y}, {area_.max.x + 13, area_.max.y}};
    if (height <= view + 1) return;
    p.Box(track, 4, theme.well);
    p.Box({{track.min.x, top}, {track.max.x, top + view * view / height}}, 4, theme.pink.top);
}

float List::Height() const {
    // Rounds up: 7 items in 3 columns take 3 rows. No gap follows the last.
    return pitch_ * float((count_ + columns_ - 1) / columns_) - theme.gap;
}

void List::LayChildren() {
    By(0);
    if (const int row = std::exchange(revealed_, -1); row >= 0) {
        const float top = area_.min.y - at_ + pitch_ * float(row);
        Reveal({{area_.min.x, top}, {area_.max.x, top + pitch_ - theme.gap}});
    }
    const int rows = (int(area_.Size().y / pitch_) + 2) * columns_,
              first = int(at_ / pitch_) * columns_;
    for (; int(items_.size()) < rows; items_.push_back(-1)) addRow_(*this);
    const float width = (area_.Size().x + theme.gap) / float(columns_);
    for (int i = 0; i < rows; ++i) {
        Widget& row = *Children()[size_t(i)];
        // An item keeps its row while it is in view, so only new ones are filled. With 8 rows and
        // first 6, row 1 shows item 9, as 9 % 8 is 1.
        const int item = first + (i - first % rows + rows) % rows;
        row.active = item < count_;
        if (!row.active) continue;
        if (std::exchange(items_[size_t(i)], item) != item) fill_(row, item);
        const Vec2 min =
            area_.min + Vec2{width * float(item % columns_), pitch_ * float(item / columns_) - at_};
        row.Lay({min, min + Vec2{width - theme.gap, pitch_ - theme.gap}});
    }
}

} // namespace ui

/*
 * Lays out, animates and draws a tree of widgets. Lay sets a widget's area, and LayChildren passes
 * parts of it on, asking SizeIn and, where a size is to fit, Wanted. Animate eases the states that
 * Show then turns into scale and opacity. A Stack sets its children in a grid, and uses Arrange
 * both to measure and to lay, so that the two agree.
 */
#include "engine/ui/Widget.h"

#include "engine/ui/Handler.h"

#include <algorithm>
#include <cmath>
#include <imgui.h>

namespace ui {
namespace {

// From 0 to 1, a little too far and back.
float Spring(float t) { return 1 + 2.4f * std::pow(t - 1, 3.0f) + 1.4f * std::pow(t - 1, 2.0f); }

// Gives the sizes of 0 equal parts of what the others leave.
void Share(std::vector<float>& sizes, float room) {
    float elastic = 0;
    // With sizes 100, 0 and 0 in a room of 300, the last two get 100 each. Without a 0 among them
    // nothing is divided.
    for (const float size : sizes) room -= size, elastic += size == 0;
    for (float& size : sizes)
        if (size == 0) size = std::max(room / elastic, 0.0f);
}

// A fault may leave the picture clipped.
struct Clips {
    ~Clips() {
        while (list._ClipRectStack.Size > before) list.PopClipRect();
    }
    ImDrawList& list = *ImGui::GetWindowDrawList();
    const int before = list._ClipRectStack.Size;
};

} // namespace

bool Widget::Press() {
    const bool isReachable = IsReachable();
    if (isReachable) Pressed();
    return isReachable;
}

bool Widget::IsReachable() const {
    // Ends at the root, or at the first widget that is inactive or not usable, for which the
    // return below gives false.
    const Widget* w = this;
    while (w->parent_ && w->active && w->usable) w = w->parent_;
    const Canvas* canvas = dynamic_cast<const Canvas*>(w);
    return w->active && w->usable && !(canvas && canvas->isCovered);
}

Vec2 Widget::SizeIn(Vec2 room) const {
    Vec2 size = place.size;
    // Zero or less counts from the room: -20 in 300 gives 280. kFit has to be above 0 to get past
    // this unchanged.
    if (size.x <= 0) size.x += room.x;
    if (size.y <= 0) size.y += room.y;
    if (size.x != kFit && size.y != kFit) return size;
    const Vec2 wanted = Wanted(size.x == kFit ? room.x : size.x);
    return {size.x == kFit ? wanted.x : size.x, size.y == kFit ? wanted.y : size.y};
}

Vec2 Widget::Wanted(float width) const {
    Vec2 most;
    for (const auto& child : children_) {
        const Vec2 size = child->SizeIn({width, 0});
        most = {std::max(most.x, size.x), std::max(most.y, size.y)};
    }
    return most;
}

void Widget::Lay(const Rect& area) {
    area_ = area;
    Guard([&] { LayChildren(); });
}

Rect Widget::Covers() const { return TakesInput() ? area_ : Rect{}; }

void Widget::LayChildren() {
    for (const auto& child : children_) LayFree(*child);
}

void Widget::LayFree(Widget& child) const {
    if (!child.active) return; // to measure it takes long
    const auto& [anchor, offset, wanted, pivot, floats] = child.place;
    const Vec2 room = area_.Size(), size = child.SizeIn(room), at = pivot.x < 0 ? anchor : pivot;
    // Places count y upwards, areas downwards: in an area from 0 to 100, a child 20 high with
    // anchor and pivot 0 and offset 5 lies from 75 to 95.
    const Vec2 min = {area_.min.x + room.x * anchor.x + offset.x - size.x * at.x,
                      area_.max.y - room.y * anchor.y - offset.y - size.y * (1 - at.y)};
    child.Lay({min, min + size});
}

void Widget::Animate(float seconds) {
    if (shown_ < 0) // canvases come in softly, and what appears later
        shown_ = active && parent_, lit_ = IsLit();
    const float reach = Covered(seconds, theme.reactTime);
    hot_ += (float(isHot) - hot_) * reach;
    held_ += (float(isHeld) - held_) * reach;
    lit_ += (float(IsLit()) - lit_) * reach;
    shown_ = std::clamp(shown_ + (active ? seconds : -seconds) / theme.appearTime, 0.0f, 1.0f);
    // Once wholly hidden, neither it nor its children get an Update.
    if (shown_ == 0) return;
    Guard([&] { Update(seconds); });
    for (const auto& child : children_) child->Animate(seconds);
}

void Widget::Show(Painter& p) {
    // The margin is for what is painted outside the area, such as shadows and ribbons. A widget
    // skipped here takes its children along.
    if (shown_ <= 0 || !p.IsVisible(area_.Grown(40, 40))) return;
    const int since = p.Mark();
    const Clips clips;
    const bool isWhole = Guard([&] { Draw(p); });
    for (const auto& child : children_) child->Show(p);
    if (isWhole) Guard([&] { DrawAbove(p); });
    // The mark was set before the children were drawn, so they shrink and fade with their parent.
    p.Change(since, area_.Center(), scale * (0.9f + 0.1f * Spring(shown_)) * (1 - give_ * held_),
             angle, opacity * shown_ * (usable ? 1 : 0.45f));
}

Vec2 Stack::Wanted(float width) const {
    return Arrange({{}, {width - 2 * padding.x, 0}}, false) + padding * 2;
}

void Stack::LayChildren() {
    for (const auto& child : Children())
        if (child->place.floats) LayFree(*child);
    Arrange(area_.Grown(-padding.x, -padding.y), true);
}

// The children, line by line, and what they need.
struct Stack::Cells {
    std::vector<Widget*> shown;
    size_t perLine = 0;
    std::vector<float> widths, heights; // of columns and lines
    std::vector<Vec2> sizes;            // of each child

    void Measure(size_t i, float width) {
        sizes[i] = shown[i]->SizeIn({width, 0});
        heights[i / perLine] = std::max(heights[i / perLine], sizes[i].y);
    }
};

Stack::Cells Stack::Measure(Vec2 room, bool isFinal) const {
    Cells c;
    for (const auto& child : Children())
        if (child->active && !child->place.floats) c.shown.push_back(child.get());
    const size_t count = c.shown.size();
    // perLine stays 0 here. Arrange divides by it only in its loop, which does not run without
    // children.
    if (!count) return c;
    c.perLine = columns ? size_t(columns) : count;
    c.widths.resize(c.perLine);
    c.heights.resize((count + c.perLine - 1) / c.perLine);
    c.sizes.resize(count);
    const auto hasOwnWidth = [&](size_t i) { return !columns && c.shown[i]->place.size.x > 0; };
    // Own widths come first, the others share what is left, and only then are those measured,
    // since the height of a text depends on its width.
    for (size_t i = 0; i < count; ++i)
        if (hasOwnWidth(i)) c.Measure(i, room.x), c.widths[i] = c.sizes[i].x;
    Share(c.widths, room.x - gap * float(c.perLine - 1));
    for (size_t i = 0; i < count; ++i)
        if (!hasOwnWidth(i)) c.Measure(i, c.widths[i % c.perLine]);
    // A single line drops its measured height, so that Share gives it the whole room.
    if (!columns && isFinal) c.heights[0] = 0; // all that there is
    Share(c.heights, room.y - gap * float(c.heights.size() - 1));
    return c;
}

Vec2 Stack::Arrange(const Rect& inner, bool isFinal) const {
    const Cells cells = Measure(inner.Size(), isFinal);
    Vec2 at = inner.min, used;
    for (size_t i = 0; i < cells.shown.size(); ++i) {
        const Vec2 cell = {cells.widths[i % cells.perLine], cells.heights[i / cells.perLine]};
        const auto& [anchor, offset, wanted, pivot, floats] = cells.shown[i]->place;
        // A height of 0 or less is counted from the cell: -10 in a cell of 50 gives 40.
        const Vec2 size = {cells.sizes[i].x, wanted.y > 0 ? cells.sizes[i].y : cell.y + wanted.y};
        const Vec2 free = cell - size, min = at + Vec2{free.x * anchor.x, free.y * (1 - anchor.y)};
        if (isFinal) cells.shown[i]->Lay({min, min + size});
        // A single column needs only its widest child, not all the width it was offered.
        used.x = std::max(used.x, at.x - inner.min.x + (columns == 1 ? size.x : cell.x));
        used.y = std::max(used.y, at.y - inner.min.y + cell.y);
        at.x += cell.x + gap;
        if ((i + 1) % cells.perLine == 0) at = {inner.min.x, at.y + cell.y + gap};
    }
    return used;
}

void Canvas::Draw(Painter& p) {
    // Grown, so that the edges stay dim while Show scales the canvas up from 0.9.
    if (isModal) p.Box(area_.Grown(100, 100), 0, dim);
}

} // namespace ui

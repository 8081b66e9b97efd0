#include "core/map/Marks.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr float kMargin = 12, kLegend = 88; // units: at the edges, and at the lower one
constexpr float kStep = 4, kAside = 64;     // units: how far a mark makes room for others
constexpr float kAstray = 120;              // metres: a name farther off belongs to something else
constexpr float kPointer = 24, kGap = 6;    // units: its letters, and to the next one
constexpr float kPadX = 0.9f, kPadY = 0.4f; // of the letters' size: around a pointer
constexpr Vec2 kNorth{0, 1}, kSouth{0, -1}, kEast{1, 0}, kWest{-1, 0};

bool IsFree(const Rect& area, const std::vector<Rect>& taken) {
    return std::ranges::none_of(taken, [&](const Rect& other) { return area.Overlaps(other); });
}

Vec2 Nearest(const Rect& room, Vec2 point) {
    return {std::clamp(point.x, room.min.x, room.max.x),
            std::clamp(point.y, room.min.y, room.max.y)};
}

// What is smaller than the room ends up in it.
Rect Within(const Rect& room, const Rect& area) {
    const Vec2 half = area.Size() / 2;
    return area.Moved(Nearest({room.min + half, room.max - half}, area.Center()) - area.Center());
}

void Put(Text& widget, const Rect& area, Vec2 map) {
    widget.place.anchor = area.Center() / map;
    widget.active = true;
}

} // namespace

// As near as others leave room for it.
std::optional<Rect> Marks::Beside(const std::vector<Rect>& others, const Rect& area,
                                  std::initializer_list<Vec2> ways, float farthest) const {
    const Rect room = free_.Grown(1, 1);
    for (float far = 0; far <= farthest; far += kStep)
        for (const Vec2 way : ways) {
            const Rect moved = area.Moved(way * far);
            const bool isInside = room.Has(moved.min) && room.Has(moved.max);
            if (isInside && IsFree(moved, others)) return moved;
        }
    return {};
}

Vec2 MapView::ShareOf(Vec3 place) const {
    const Vec3 way = place - middle;
    return {0.5f + way.x / (2 * wide), 0.5f + way.z / (2 * high)};
}

void Marks::ShowOn(Widget& map) {
    map_ = map;
    marks_.clear();
}

Mark& Marks::Add(const Mark& mark) {
    marks_.push_back(mark);
    marks_.back().widget = map_->Add<Text>(ui::Place{.pivot = kCenter}, mark.text, mark.ink);
    marks_.back().widget->active = false; // until it has its place
    return marks_.back();
}

bool Marks::HasName(std::string_view name) const {
    const auto small = [](unsigned char letter) { return std::tolower(letter); };
    return std::ranges::any_of(marks_, [&](const Mark& mark) {
        return std::ranges::equal(mark.text, name, {}, small, small);
    });
}

void Marks::Place(const MapView& view) {
    view_ = view;
    const Vec2 size = map_->Area().Size();
    if (size.x <= 0) return; // the window has just been built
    free_ = {{kMargin, kLegend}, size - kMargin};
    pointers_.clear(), all_.clear();
    for (const Turn now : {Turn::Player, Turn::Pointer, Turn::Followed, Turn::Sign, Turn::Name})
        for (const Mark& mark : marks_)
            if (mark.widget && TurnOf(mark) == now) Place(mark, now);
}

Vec2 Marks::PointOf(const Mark& mark) const {
    const Vec2 size = map_->Area().Size(), at = view_.ShareOf(mark.at) * size;
    const Vec2 reach = mark.reach * (size.y / (2 * view_.high));
    return at + Nearest({Vec2{} - reach, reach}, Nearest(free_, at) - at);
}

bool Marks::IsInSight(const Mark& mark) const { return free_.Grown(1, 1).Has(PointOf(mark)); }

Marks::Turn Marks::TurnOf(const Mark& mark) const {
    if (mark.isFollowed && !IsInSight(mark)) return Turn::Pointer;
    if (mark.kind == Mark::Kind::Player) return Turn::Player;
    if (mark.kind == Mark::Kind::Name) return Turn::Name;
    return mark.isFollowed ? Turn::Followed : Turn::Sign;
}

void Marks::Place(const Mark& mark, Turn turn) {
    Text& widget = *mark.widget;
    widget.text = mark.text;
    widget.ink = mark.ink;
    widget.angle = mark.angle;
    if (turn == Turn::Pointer)
        Point(mark);
    else
        widget.active = IsInSight(mark) && view_.high <= mark.farthest && Show(mark, turn);
}

// An arrow leads over the edge there; it makes room for others along it.
void Marks::Point(const Mark& mark) {
    Text& widget = *mark.widget;
    const Vec2 size = map_->Area().Size(), at = PointOf(mark);
    const Vec2 beyond = at - Nearest(free_, at);
    const bool isAside = std::abs(beyond.x) > std::abs(beyond.y);
    const Icon arrow =
        isAside ? (beyond.x > 0 ? Icon::Next : Icon::Back) : (beyond.y > 0 ? Icon::Up : Icon::Down);
    widget.text = AsText(arrow) + " " + mark.text;
    widget.ink.size = std::min(mark.ink.size, kPointer);
    widget.angle = 0;
    const Vec2 half = widget.Wanted(size.x) / 2 + Vec2{kPadX, kPadY} * widget.ink.size + kGap / 2;
    const Rect area = Within(free_, {at - half, at + half});
    const Vec2 along = isAside ? kSouth : kWest;
    pointers_.push_back(Beside(pointers_, area, {along, along * -1}, size.x).value_or(area));
    all_.push_back(pointers_.back());
    Put(widget, pointers_.back(), size);
}

// Signs stay where they are, or near by if they are followed; names only show where there is room.
bool Marks::Show(const Mark& mark, Turn turn) {
    const Vec2 size = map_->Area().Size();
    Vec2 half = mark.widget->Wanted(size.x) / 2;
    half.x += kGap / 2;
    if (turn != Turn::Name) half.y = std::min(half.x, half.y); // a sign is lower than its line
    const Vec2 at = PointOf(mark) - Vec2{0, mark.below};
    const Rect place = Within(free_, {at - half, at + half});
    std::optional<Rect> area = place;
    if (turn == Turn::Sign && !IsFree(place, pointers_)) return false;
    if (turn == Turn::Name)
        area = Beside(all_, place, {kSouth, kNorth},
                      std::min(kAside, kAstray * size.y / (2 * view_.high)));
    if (turn == Turn::Followed) // south is the sea
        area = Beside(all_, place, {kWest, kEast, kNorth}, size.x).value_or(place);
    if (!area) return false;
    all_.push_back(*area);
    Put(*mark.widget, *area, size);
    return true;
}

// What a map shows of the town's places and people: signs where they are, names where there is room
// for them, and pointers at its edge to what lies farther away.
#pragma once

#include "engine/ui/Panels.h"
#include "math/Vec.h"

#include <optional>

// The part of the town that lies on the map.
struct MapView {
    Vec3 middle;
    float high = 1, wide = 1; // metres from there to the edges

    Vec2 ShareOf(Vec3 place) const; // of the map, from its bottom left corner
};

struct Mark {
    enum class Kind { Player, Sign, Name };
    Kind kind;
    std::string text;
    ui::Ink ink;
    Vec3 at;
    Vec2 reach =
        {}; // of a wide place, in metres to each side: its name is where one sees some of it
    bool isFollowed = false; // a pointer leads there
    float farthest = 1e9f;   // height of the view up to which it shows
    float below = 0;         // its place, in units
    float angle = 0;
    Ref<ui::Text> widget = {};
};

class Marks {
public:
    void ShowOn(ui::Widget& map); // with nothing on it yet
    Mark& Add(const Mark& mark);
    bool HasName(std::string_view name) const; // whatever letters are capitals

    void Place(const MapView& view);

private:
    enum class Turn { Player, Pointer, Followed, Sign, Name }; // to choose its room

    Turn TurnOf(const Mark& mark) const;
    void Place(const Mark& mark, Turn turn);
    void Point(const Mark& mark);
    bool Show(const Mark& mark, Turn turn);
    Vec2 PointOf(const Mark& mark) const; // on the map, in units from its bottom left corner
    bool IsInSight(const Mark& mark) const;
    std::optional<ui::Rect> Beside(const std::vector<ui::Rect>& others, const ui::Rect& area,
                                   std::initializer_list<Vec2> ways, float farthest) const;

    Ref<ui::Widget> map_;
    std::vector<Mark> marks_;
    MapView view_;
    ui::Rect free_;                        // of legend and buttons
    std::vector<ui::Rect> pointers_, all_; // areas that are taken
};

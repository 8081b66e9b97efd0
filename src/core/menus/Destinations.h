// The places of the town that everybody knows: to travel to, and on the map.
#pragma once

#include "engine/ui/Theme.h"
#include "math/Vec.h"

#include <optional>
#include <span>

class Object;
namespace ui {
enum class Icon : unsigned short;
}

struct Destination {
    const char *point, *text; // of the town's plan, and of its words
    ui::Icon icon;
    const ui::Paint& accent;
    const char* area = nullptr; // where the map has its name; none: at the point
    bool isSought = false;      // the map keeps it in sight

    Object* Point() const;              // none: not in this scene
    std::optional<Vec3> Middle() const; // likewise
};

std::span<const Destination> Destinations(); // from near to far

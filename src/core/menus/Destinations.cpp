/*
 * Keeps a fixed table of places and resolves each one against the present scene on demand. An
 * entry holds names and not objects, so Point() looks its object up anew with each call, and
 * Middle() builds on that to give a position.
 */
#include "core/menus/Destinations.h"

#include "core/menus/Warp.h"
#include "core/places/TownMap.h"
#include "engine/objects/Object.h"
#include "engine/ui/Icons.h"

using namespace ui;

namespace {

// Only the school names an area and is sought; the other rows stop after the accent and take the
// defaults of Destination.
constexpr Destination kDestinations[] = {
    {"warp.school", "place.school", Icon::Pencil, theme.blue, "SchoolIn", true},
    {"warp.shopping_street", "place.shops", Icon::Shop, theme.orange},
    {"warp.store", "place.store", Icon::Food, theme.green},
    {"warp.park", "place.park", Icon::Blossom, theme.pink},
    {"warp.shrine", "place.shrine", Icon::Sparkle, theme.red},
    {"warp.gang_office", "place.himawari", Icon::Weapon, theme.yellow},
    {"warp.hospital", "place.hospital", Icon::Plus, theme.green},
    {"warp.police_box", "place.police", Icon::Siren, theme.red},
    {"warp.beach", "place.beach", Icon::Sun, theme.yellow},
    {"warp.harbour", "place.harbor", Icon::Steer, theme.blue},
    {"warp.chapel", "place.chapel", Icon::Ribbon, theme.purple},
    {"warp.promenade", "place.promenade", Icon::Follow, theme.green},
    {"warp.amusement_park", "place.funfair", Icon::Star, theme.pink},
    {"warp.tower_house", "place.tower", Icon::Up, theme.orange},
    {"warp.gang_house", "place.momo", Icon::Mask, theme.pink},
    {"warp.castle", "place.castle", Icon::Shield, theme.purple},
    {"warp.farm", "place.farm", Icon::Weather, theme.green},
    {"warp.palace", "place.palace", Icon::Trophy, theme.yellow},
    {"warp.lake_hotel", "place.lake", Icon::Water, theme.blue},
};

} // namespace

Object* Destination::Point() const { return FindWarpPoint(point); }

std::optional<Vec3> Destination::Middle() const {
    const Object* point = Point();
    // Tested before the area, so a scene without the point gives nothing even where an area is
    // named.
    if (!point) return {};
    if (!area) return point->Position();
    const Vec3 middle = TownMap::Instance()->BoundsOf(area).Center(); // it may reach to the sky
    // The height is the point's own: bounds from 0 to 80 would put the centre at 40.
    return Vec3{middle.x, point->Position().y, middle.z};
}

std::span<const Destination> Destinations() { return kDestinations; }

#include "core/menus/CanvasTravel.h"

#include "core/SystemManager.h"
#include "core/menus/Menus.h"
#include "core/menus/Warp.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

struct Destination {
    const char *point, *text;
    Icon icon;
    const Paint& accent;

    bool IsThere() const { return FindWarpPoint(point); }
};
// From near to far.
constexpr Destination kDestinations[] = {
    {"warp.school", "place.school", Icon::Pencil, theme.blue},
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

bool CanvasTravel::HasDestinations() {
    return std::ranges::any_of(kDestinations, &Destination::IsThere);
}

void CanvasTravel::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {1000, kFit}},
                               Localize::FindKey("menu.travel"), Icon::Pin, GoBack(), theme.green);
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, 6, 12);
    for (const Destination& to : kDestinations)
        if (to.IsThere())
            AddTile(tiles, to.text, to.icon, to.accent,
                    [&to] { System().menus->WarpTo(*FindWarpPoint(to.point)); });
}

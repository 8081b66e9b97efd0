/*
 * Offers a tile for each destination that has a point now, and warps the player there on a press.
 */
#include "core/menus/CanvasTravel.h"

#include "core/SystemManager.h"
#include "core/menus/Destinations.h"
#include "core/menus/Menus.h"
#include "core/menus/Warp.h"
#include "core/trophies/TrophyManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

bool CanvasTravel::HasDestinations() {
    return std::ranges::any_of(Destinations(), &Destination::Point);
}

void CanvasTravel::Build(ui::Canvas& canvas) {
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {1000, kFit}},
                               Localize::FindKey("menu.travel"), Icon::Pin, GoBack(), theme.green);
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, 6, 12);
    // The actions keep a reference to the entry, so the list must outlive the window; the point
    // itself is looked up anew on the press.
    for (const Destination& to : Destinations())
        if (to.Point())
            AddTile(tiles, to.text, to.icon, to.accent,
                    [&to] { System().menus->WarpTo(*to.Point()); });
    const auto* trophies = TrophyManager::Instance();
    // This tile needs the trophy first, and HasDestinations() does not count it.
    if (trophies && trophies->MissionCheck(Trophy::ID::Event_Momogumi))
        AddTile(tiles, "桃組に入る", Icon::Mask, theme.pink,
                [] { System().menus->WarpTo(*Ref(FindWarpPoint("WarpPointMomogumiInside"))); });
}

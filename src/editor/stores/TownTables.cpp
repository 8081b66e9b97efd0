/*
 * Keeps the things on tables that do not belong to placed props. Save notes each with the position
 * of its parent, which is the seat, and Load keeps the sound records in coming_. Started then
 * looks up the seat by that position and has the record served there.
 */
#include "editor/stores/TownTables.h"

#include "actions/SitObject.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "persistence/saves/SavedGame.h"

#include <algorithm>

namespace {

constexpr float kSame = 0.3f; // metres: some chairs turn

SitObject* SeatAt(Vec3 place) {
    const auto away = [place](const SitObject* seat) {
        return Distance(seat->object->Position(), place);
    };
    const auto seats = Game::Instance().world.FindAll<SitObject>(Among::All);
    const auto nearest = std::ranges::min_element(seats, {}, away);
    // There may be no seats at all, so the end is tested first. A seat 0.2 m away is taken; from
    // 0.3 m on there is none, and the thing is left out.
    return nearest != seats.end() && away(*nearest) < kSame ? *nearest : nullptr;
}

} // namespace

// What stands on a placed table is saved with that.
void TownTables::Save(SavedGame& game) const {
    const Object& placed = *PlacedProps::Instance()->object;
    std::vector<Served> all;
    for (const ItemEquipTable* marker :
         Game::Instance().world.FindAll<ItemEquipTable>(Among::All)) {
        const Object& thing = *marker->object;
        if (thing.IsBelow(placed)) continue;
        all.push_back({thing.Parent()->Position(), StoredProp::Of(thing)});
        StoredPlace& place = all.back().thing.place;
        // The world pose replaces the one that Of noted, and Started sets it again after serving.
        place.position = thing.Position(), place.rotation = thing.Rotation();
    }
    game.Save("Tables", all);
}

void TownTables::Load(SavedGame& game) {
    game.LoadInto("Tables", coming_, [](std::vector<Served>& read) {
        std::erase_if(read, [](const Served& served) { return !served.thing.IsSound(); });
    });
}

void TownTables::Started() {
    for (const auto& [at, served] : std::exchange(coming_, {})) {
        SitObject* const seat = SeatAt(at);
        Object* const thing = seat ? served.ServeAt(*seat->object) : nullptr;
        if (thing) thing->SetPose(served.place.position, served.place.rotation);
    }
}

// What the player can do at places of the town: at a desk, a piano, a table with food on it.
#include "actions/ActionTrigger.h"
#include "actions/EatTrigger.h"
#include "actions/SitObject.h"
#include "props/DeskObjManager.h"
#include "scenes/Volumes.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

using Type = ActionType;

constexpr std::pair<std::string_view, Type> kOnSeats[] = {
    {"class_", Type::DeskAction},
    {"syodou", Type::DeskAction},
    {"seitokai", Type::DeskAction},
    {"rika", Type::DeskAction},
    {"pc.", Type::PC},
    {"tosyo", Type::ReadBook},
    {"sadou", Type::DrinkSadou},
    {"piano", Type::Piano02},
};

constexpr float kKeys = 0.3f; // of the piano, above its stool

void FitSeats(const TownSite& site) {
    for (const auto& place : site.seats.Children())
        for (const auto& [name, type] : kOnSeats)
            if (place->name.starts_with(name))
                place->GetBelow<SitObject>(Among::All)->ActionType = type;
    site.Seat("piano").TableTop = kKeys;
}

void AddGround(const TownSite& site, Type type, Vec3 middle) {
    const Vec3 reach{0.9f, 1, 0.9f};
    AddVolume(site.volumes, "Exercise", {middle - reach, middle + reach})
        .Add<ActionTrigger>()
        .atype = type;
}

} // namespace

void FitPastimes(const TownSite& site) {
    FitSeats(site);
    AddGround(site, Type::Danberu, {25.6f, 1, -102});
    AddGround(site, Type::Squat, {23.7f, 1, -104.4f});
}

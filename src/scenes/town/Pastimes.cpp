// What the player can do at places of the town: at a desk, a piano, a table with food on it.
#include "actions/ActionTrigger.h"
#include "actions/EatTrigger.h"
#include "actions/SitObject.h"
#include "events/shrine/SaisenTrigger.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/TownSite.h"

#include <algorithm>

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

// At home the table is laid. The dish belongs to the seat that is nearest.
constexpr struct Meal {
    Furnishing dish;
    Type type;
    PropType food;
} kMeals[] = {
    {{"Obj/Food_BaconEggToast", {33.2f, 1.07f, -93.75f}, 90},
     Type::EatFork,
     PropType::Table_BaconEggToast},
    {{"Obj/TableGlassMilk", {33.3f, 1.07f, -93.4f}}, Type::Drink, PropType::Table_GlassMilk},
    {{"Obj/Food_GrilledFish", {33.2f, 1.07f, -93.05f}, -90},
     Type::EatHasi,
     PropType::Table_GrilledFish},
    {{"Obj/Food_OmeletteRice", {81.4f, 1.07f, -108.95f}},
     Type::EatSpoon,
     PropType::Table_OmeletteRice},
    {{"Obj/Food_OmeletteRice", {83, 1.07f, -108.45f}, 180},
     Type::EatSpoon,
     PropType::Table_OmeletteRice},
    {{"Obj/TableGlassOrangeJuice", {81.7f, 1.07f, -108.8f}},
     Type::Drink,
     PropType::Table_GlassOrangeJusu},
};

void Lay(const TownSite& site, const Meal& meal) {
    Object& dish = AddFurnishing(site.seats, meal.dish);
    const auto distance = [&](const auto& place) {
        return Distance(place->Position(), meal.dish.at);
    };
    const auto& places = site.seats.Children();
    const auto& nearest = *std::ranges::min_element(places.begin(), places.end() - 1, {}, distance);
    dish.SetParent(nearest->GetBelow<SitObject>(Among::All)->object.Get());
    dish.Add<EatTrigger>([&](EatTrigger& food) {
        food.type = meal.type;
        food.food = meal.food;
    });
}

} // namespace

void FitPastimes(const TownSite& site) {
    FitSeats(site);
    for (const Meal& meal : kMeals) Lay(site, meal);
    site.Volume("ActionTrigger.dumbbells").Add<ActionTrigger>().atype = Type::Danberu;
    site.Volume("ActionTrigger.squats").Add<ActionTrigger>().atype = Type::Squat;
    site.Volume("SaisenTrigger").Add<SaisenTrigger>();
}

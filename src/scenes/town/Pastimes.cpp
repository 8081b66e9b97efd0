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

// Beginnings of seat names, so "class_" covers each seat of each classroom. None of them begins
// another, so a seat matches one row at most; a new row should keep to that.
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
    // Needs a seat whose full name is "piano", which the loop above has also given its action.
    site.Seat("piano").TableTop = kKeys;
}

// At home the table is laid. The dish belongs to the seat that is nearest.
constexpr struct Meal {
    const char* room;
    Furnishing dish;
    Type type;
    PropType food;
} kMeals[] = {
    {"home_a_kitchen",
     {"Obj/Food_BaconEggToast", {2.3f, 0.72f, 7.18f}, 90},
     Type::EatFork,
     PropType::Table_BaconEggToast},
    {"home_a_kitchen",
     {"Obj/TableGlassMilk", {2.4f, 0.72f, 7.53f}},
     Type::Drink,
     PropType::Table_GlassMilk},
    {"home_a_kitchen",
     {"Obj/Food_GrilledFish", {2.3f, 0.72f, 7.88f}, -90},
     Type::EatHasi,
     PropType::Table_GrilledFish},
    {"home_c_living",
     {"Obj/Food_OmeletteRice", {6.8f, 0.72f, 2.65f}},
     Type::EatSpoon,
     PropType::Table_OmeletteRice},
    {"home_c_living",
     {"Obj/Food_OmeletteRice", {8.4f, 0.72f, 3.15f}, 180},
     Type::EatSpoon,
     PropType::Table_OmeletteRice},
    {"home_c_living",
     {"Obj/TableGlassOrangeJuice", {7.1f, 0.72f, 2.8f}},
     Type::Drink,
     PropType::Table_GlassOrangeJusu},
};

// Puts the dish into the town, finds the seat next to it and makes it part of that seat. The seats
// must be in place before.
void Lay(const TownSite& site, const Meal& meal) {
    // Used twice: to put the dish down and to measure from, so both are in the town's coordinates.
    const Vec3 at = site.In(meal.room, meal.dish.at);
    // It goes in as a child of the seats for the moment, and the search below counts on its being
    // the last one.
    Object& dish = AddFurnishing(site.seats, {meal.dish.path, at, meal.dish.yaw});
    const auto distance = [&](const auto& place) { return Distance(place->Position(), at); };
    const auto& places = site.seats.Children();
    // The last child is left out because it is the dish itself, at distance 0, and would win.
    // There must be at least one real seat before it.
    const auto& nearest = *std::ranges::min_element(places.begin(), places.end() - 1, {}, distance);
    // This takes the dish out of the list of seats again, so the next meal finds its own dish last
    // and never measures to this one.
    dish.SetParent(nearest->GetBelow<SitObject>(Among::All)->object.Get());
    dish.Add<EatTrigger>([&](EatTrigger& food) {
        food.type = meal.type;
        food.food = meal.food;
    });
}

} // namespace

// Seats get their actions first, while the list holds nothing but seats.
void FitPastimes(const TownSite& site) {
    FitSeats(site);
    for (const Meal& meal : kMeals) Lay(site, meal);
    site.Volume("ActionTrigger.dumbbells").Add<ActionTrigger>().atype = Type::Danberu;
    site.Volume("ActionTrigger.squats").Add<ActionTrigger>().atype = Type::Squat;
    site.Volume("SaisenTrigger").Add<SaisenTrigger>();
}

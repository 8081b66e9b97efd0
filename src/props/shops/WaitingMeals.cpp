/*
 * Carries paid, uneaten meals across a save. Save gathers them from the world's EatTriggers as
 * item name and seat position, Load only parks the list in loaded_, and Started lays the dishes
 * again from it.
 */
#include "props/shops/WaitingMeals.h"

#include "actions/EatTrigger.h"
#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "persistence/saves/SavedGame.h"
#include "props/ItemProp.h"
#include "props/items/ItemManager.h"
#include "props/shops/Meals.h"

#include <algorithm>

auto SavedFields(WaitingMeals::Order& order) { return std::tie(order.item, order.seat); }

namespace {

constexpr size_t kMost = 1000;

} // namespace

void WaitingMeals::Save(SavedGame& game) const {
    std::vector<Order> waiting;
    for (const EatTrigger* meal : Game::Instance().world.FindAll<EatTrigger>(Among::All))
        if (meal->IsPaid && !meal->Ate && !meal->object->IsEnding())
            waiting.push_back(
                {meal->object->Get<ItemProp>()->item->object, meal->object->Parent()->Position()});
    game.Save("WaitingMeals", waiting);
}

void WaitingMeals::Load(SavedGame& game) {
    game.LoadInto("WaitingMeals", loaded_, [](auto& read) {
        // A longer list keeps its first 1000 orders.
        if (read.size() > kMost) read.resize(kMost);
    });
}

void WaitingMeals::Started() {
    // The exchange empties loaded_, so another start lays nothing twice. An unknown item or a
    // failed table is skipped.
    for (const Order& order : std::exchange(loaded_, {}))
        if (const auto meal = ItemManager::Instance()->Find(order.item))
            if (EatTrigger* dish = LayTable(SeatNearest(order.seat), meal)) dish->IsPaid = true;
}

/*
 * Sorts goods into kitchens by how their object name begins, and brings dishes to the table.
 * ServeMeal removes the old dish, has LayTable create the new one with its EatTrigger, and keeps
 * it in the guest's Sit as DisableObject, where HasMeal finds it later. LayTable alone does not
 * touch Sit, so HasMeal knows nothing of a dish laid that way.
 */
#include "props/shops/Meals.h"

#include "actions/Companions.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "props/DeskObjManager.h"
#include "props/ItemProp.h"
#include "props/items/ItemManager.h"

#include <algorithm>

namespace {

using Type = ActionType;

struct Kitchen {
    std::string_view word; // with which the names of its dishes begin
    Type way;              // of eating most of them
};
constexpr Kitchen kKitchens[] = {{"Cafe", Type::EatSpoon},  {"Shiro_", Type::EatHasi},
                                 {"Sushi", Type::EatSushi}, {"Wagyu_", Type::EatKnifeFork},
                                 {"Unagi_", Type::EatHasi}, {"Hotel_", Type::EatSpoon},
                                 {"Farm", Type::EatHand}};

// Dishes of another kind than the rest of their kitchen.
constexpr std::pair<PropType, Type> kOthers[] = {
    {PropType::Hamburg, Type::EatKnifeFork},   {PropType::Napori, Type::EatFork},
    {PropType::Pizza, Type::EatHand},          {PropType::Macaron, Type::EatHand},
    {PropType::ShortCake, Type::EatFork},      {PropType::FarmBoneSteak, Type::EatObj},
    {PropType::Pafe_Mango, Type::EatSpoonH},   {PropType::Pafe_Itigo, Type::EatSpoonH},
    {PropType::Pafe_Choco, Type::EatSpoonH},   {PropType::Shiro_Dango, Type::EatObj},
    {PropType::Shiro_PirelMochi, Type::EatObj}};

// The result points into kKitchens, so two meals share a kitchen exactly when their pointers are
// equal. Null means that the goods are no meal.
const Kitchen* KitchenOf(const ItemSub& goods) {
    const auto* const found = std::ranges::find_if(
        kKitchens, [&](const Kitchen& k) { return goods.object.starts_with(k.word); });
    return found == std::end(kKitchens) ? nullptr : found;
}

// The narrower rule wins: drinks, then single dishes, then the kitchen. An object named Cafe_Curry
// gets EatSpoon from "Cafe", unless its objType is listed in kOthers; Shiro_Dango is, and gets
// EatObj although "Shiro_" would give EatHasi.
Type WayToEat(const ItemSub& meal) {
    if (meal.type == ItemSub::Type::Drink) return Type::DrinkCup;
    for (const auto& [dish, way] : kOthers)
        if (meal.objType == dish) return way;
    const Kitchen* kitchen = KitchenOf(meal);
    return kitchen ? kitchen->way : Type::Eat;
}

using enum CharacterRecord::SushiType;

constexpr std::pair<PropType, CharacterRecord::SushiType> kSushi[] = {
    {PropType::SushiTokujou, Tokujou},
    {PropType::SushiJou, Jou},
    {PropType::SushiNami, Nami},
    {PropType::SushiWasabimori, WasabiYamamori},
    {PropType::SushiWasabiGunkan, WasabiGunkan},
    {PropType::SushiHone, SakanaHone}};

std::optional<CharacterRecord::SushiType> SushiOf(PropType dish) {
    for (const auto& [set, type] : kSushi)
        if (set == dish) return type;
    return {};
}

} // namespace

bool IsMeal(const ItemSub& goods) { return KitchenOf(goods); }

std::shared_ptr<ItemSub> AnotherMeal(const ItemSub& meal) {
    std::vector<std::shared_ptr<ItemSub>> menu;
    // IsMeal matters when the given meal has no kitchen: without it, null would equal null and
    // everything inedible would be on the menu. So the menu stays empty and the result is null.
    for (const auto& item : ItemManager::Instance()->itemsubs)
        if (IsMeal(*item) && KitchenOf(*item) == KitchenOf(meal)) menu.push_back(item);
    // The same meal may come up again, as it is not taken off the menu.
    return menu.empty() ? nullptr : Game::Instance().random.OneOf(menu);
}

bool HasMeal(const CharacterStatus& guest) {
    const auto* sit = guest.object->Get<Sit>();
    const Object* dish = sit ? sit->DisableObject.Get() : nullptr;
    const auto* food = dish ? dish->Get<EatTrigger>() : nullptr;
    return food && !food->Ate;
}

SitObject& SeatNearest(Vec3 place) {
    // At least one SitObject has to exist, since the minimum of an empty range is undefined.
    return *std::ranges::min(
        Game::Instance().world.FindAll<SitObject>(Among::All), {},
        [&](const SitObject* seat) { return Distance(seat->object->Position(), place); });
}

EatTrigger* LayTable(SitObject& seat, const std::shared_ptr<ItemSub>& meal, Object* eater) {
    Object* dish = DeskObjManager::Instance()->GetObj(seat.object.Get(), meal->objType, true, 0,
                                                      nullptr, eater);
    if (!dish) return nullptr;
    // Bakeries sell the same cakes: companions order where this one came from.
    auto* order = dish->Get<ItemProp>();
    (order ? *order : dish->Add<ItemProp>()).item = meal;
    // IsPaid is left to the caller; Serve sets it after a purchase.
    auto& food = dish->Add<EatTrigger>();
    food.type = WayToEat(*meal);
    food.food = meal->objType;
    return &food;
}

// It gives way to the next order; whoever is still at it puts the fork down.
EatTrigger* ServeMeal(const std::shared_ptr<ItemSub>& meal, CharacterStatus& eater) {
    auto* sit = eater.object->Get<Sit>();
    if (!sit || !sit->isSat || !sit->m_SitObject) return nullptr;
    auto* eating = eater.object->Get<GenericAction>();
    // Before the dish is destroyed, so that nobody goes on eating something that is gone.
    if (eating && eating->m_Active) eating->StopAbility(true);
    if (sit->DisableObject) sit->DisableObject->DestroyNow();
    EatTrigger* food = LayTable(*sit->m_SitObject, meal, eater.object.Get());
    // Set to none if no dish came, so that it does not go on naming the one just destroyed.
    sit->DisableObject = food ? food->object.Get() : nullptr;
    // Dishes outside kSushi leave Event_EatType as it was.
    if (const auto sushi = SushiOf(meal->objType)) eater.Event_EatType = *sushi;
    return food;
}

// Only raises a flag in each companion's CharacterAI; those without one are passed over.
void LetCompanionsOrder(const CharacterStatus& guest) {
    for (const Object* companion : CompanionsOf(*guest.object))
        if (auto* mind = companion->Get<CharacterAI>()) mind->isDefendCharaOrder = true;
}

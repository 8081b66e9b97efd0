/*
 * Buy checks the price, picks the first fitting row of kDeliveries, lets it deliver, and takes the
 * money only when that has worked. Each kind of goods has its own delivery: meals go to the table,
 * ammunition to the inventory, charms take effect at once, and the rest is added to the buyer's
 * items.
 */
#include "props/shops/Purchase.h"

#include "actions/EatTrigger.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "kit/characters/items/Inventory.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/shops/Meals.h"

#include <algorithm>

namespace {

using Goods = std::shared_ptr<ItemSub>;
using CharmType = CharacterStatus::CharmType;

constexpr int kCharmTime = 18'000; // seconds of the town's clock: five hours

bool Has(const ItemSub& goods, std::string_view word) {
    return goods.object.find(word) != std::string::npos;
}

bool IsAmmunition(const ItemSub& goods) { return Has(goods, "Bullet"); }
bool IsCharm(const ItemSub& goods) { return goods.type == ItemSub::Type::Charm; }
bool IsThing(const ItemSub&) { return true; }

void Tell(const std::string& why) { System().messages->MessageAdd(why, 3); }

// On the table in front of the buyer, where there is room for one.
bool Serve(const Goods& goods, CharacterStatus& buyer) {
    // Has to be asked before ServeMeal, which would clear away the untouched dish.
    if (HasMeal(buyer)) {
        Tell(Localize::FindShop("full table"));
        return false;
    }
    EatTrigger* meal = ServeMeal(goods, buyer);
    if (!meal) {
        Tell(Localize::FindShop("sit"));
        return false;
    }
    meal->IsPaid = true;
    LetCompanionsOrder(buyer);
    return true;
}

// Of the weapon that takes it; none: the buyer has no such weapon.
std::shared_ptr<const ItemType> RoundsFor(const CharacterStatus& buyer, const std::string& name) {
    // Goes through the available weapons and compares the name of their ammunition with that of
    // the goods. A buyer without an Inventory owns no weapon.
    const auto* inventory = buyer.object->Get<Inventory>();
    std::vector<std::shared_ptr<const ItemType>> owned;
    if (inventory) inventory->GetAvailableItems(owned);
    for (const auto& weapon : owned)
        if (weapon->ammunition && weapon->ammunition->name == name) return weapon->ammunition;
    return nullptr;
}

bool LoadUp(const Goods& goods, CharacterStatus& buyer) {
    const auto rounds = RoundsFor(buyer, goods->Name);
    if (!rounds) return false;
    // There is an Inventory here, or RoundsFor would have found nothing.
    buyer.object->Get<Inventory>()->PickupItem(rounds->m_ID, goods->Amount, false, false);
    return true;
}

bool Enchant(const Goods& goods, CharacterStatus& buyer) {
    constexpr std::pair<std::string_view, CharmType> charms[] = {
        {"RecoverUp", CharmType::RecoverUp},
        {"DamageDown", CharmType::DamageDown},
        {"LikabilityUp", CharmType::LikabilityUp}};
    // Does not stop at the first hit: an object name with two of these words starts both charms.
    for (const auto& [word, charm] : charms)
        if (Has(*goods, word)) buyer.TimeCharmStart(charm, kCharmTime);
    return true;
}

bool HandOver(const Goods& goods, CharacterStatus& buyer) { return buyer.AddItem(goods); }

// The first match counts, so the order matters. IsThing accepts everything and has to stay last;
// thanks to it, Buy finds a row for any goods and need not check for the end.
constexpr struct {
    bool (*isOne)(const ItemSub&);
    bool (*deliver)(const Goods&, CharacterStatus&);
} kDeliveries[] = {
    {IsMeal, Serve}, {IsAmmunition, LoadUp}, {IsCharm, Enchant}, {IsThing, HandOver}};

} // namespace

bool IsForSale(const ItemSub& goods, const CharacterStatus& buyer) {
    return !IsAmmunition(goods) || RoundsFor(buyer, goods.Name);
}

bool CanPay(const ItemSub& goods, const CharacterStatus& buyer) {
    // The exact sum is enough: 500 buys something for 500.
    if (buyer.Money >= goods.value) return true;
    Tell(Localize::FindKey("You dont have enough money"));
    return false;
}

bool Buy(const Goods& goods, CharacterStatus& buyer) {
    if (!CanPay(*goods, buyer)) return false;
    const auto delivery =
        std::ranges::find_if(kDeliveries, [&](const auto& each) { return each.isOne(*goods); });
    // A delivery can still refuse, for instance at a full table, so nothing has been charged up to
    // here.
    if (!delivery->deliver(goods, buyer)) return false;
    Tell(Localize::FindKey(goods->Name) + "\n-￥" + std::to_string(goods->value));
    System().MoneyAddPay(-goods->value, true);
    return true;
}

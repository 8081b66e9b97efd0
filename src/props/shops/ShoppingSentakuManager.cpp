/*
 * Offers a shop's goods as a list and sells what is chosen. Show keeps the shop and a filtered
 * copy of its offer, Build makes a row for each item, and a click leads to Sell, which leaves
 * payment and delivery to Buy.
 */
#include "props/shops/ShoppingSentakuManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/items/ItemLooks.h"
#include "props/shops/Purchase.h"
#include "props/shops/ShoppingTrigger.h"

using namespace ui;

void ShoppingSentakuManager::Show(ShoppingTrigger& shop) {
    shop_ = shop;
    itemsub = shop.itemsub;
    // Works on the copy, so the shop keeps its whole offer. Only ammunition can drop out here,
    // hence the keeper's line about weapons when nothing is left.
    std::erase_if(
        itemsub, [](const auto& goods) { return !IsForSale(*goods, *System().m_CharacterStatus); });
    if (itemsub.empty()) {
        PlayButtonSoundBu();
        return shop.KeeperSays(Localize::FindShop("装填できる武器を持ってないぞ。"));
    }
    Ask();
}

void ShoppingSentakuManager::Build(ui::Canvas& canvas) {
    if (!shop_) return;
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {840, kFit}},
                  Localize::FindKey(shop_->Title), Icon::Shop, ChooseNone, theme.green);
    content.Add<Text>(Place{.size = {0, kFit}}, InYen(System().m_CharacterStatus->Money),
                      Ink{theme.title, theme.yellow.edge}, 1.f);
    Stack& rows = content.Add<Stack>(Place{.size = {0, kFit}}, 2, 10);
    for (const auto& goods : itemsub) {
        Button& row = AddItemButton(rows, *goods, Choose(&ShoppingSentakuManager::Sell, goods));
        row.name = goods->object;
        if (goods->Amount > 0) row.label += " × " + std::to_string(goods->Amount);
        // Only colours the price: the row can still be chosen, and Buy then refuses and says why.
        const bool isTooDear = System().m_CharacterStatus->Money < goods->value;
        row.Add<Text>(Place{kRight, {-18, 2}}, InYen(goods->value),
                      Ink{theme.body, isTooDear ? theme.red.bottom : theme.ink});
    }
}

void ShoppingSentakuManager::Sell(const std::shared_ptr<ItemSub>& goods) {
    // The shop may be gone by the time of the choice.
    if (!shop_) return;
    if (Buy(goods, *System().m_CharacterStatus)) return shop_->KeeperThanks();
    PlayButtonSoundBu();
}

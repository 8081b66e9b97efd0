#include "props/shops/ShoppingSentakuManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/choices/Choices.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/items/ItemLooks.h"
#include "props/shops/Purchase.h"
#include "props/shops/ShoppingTrigger.h"

using namespace ui;

void ShoppingSentakuManager::Show(ShoppingTrigger& shop) {
    if (System().choices->isWaitingSentaku) return;
    shop_ = shop;
    itemsub = shop.itemsub;
    std::erase_if(
        itemsub, [](const auto& goods) { return !IsForSale(*goods, *System().m_CharacterStatus); });
    if (itemsub.empty()) {
        PlayButtonSoundBu();
        return shop.KeeperSays(Localize::FindShop("装填できる武器を持ってないぞ。"));
    }
    Canvas().focus = {};
    Refresh();
    Open();
    System().choices->WaitForAnswer();
}

void ShoppingSentakuManager::Build(ui::Canvas& canvas) {
    const auto answer = [](int number) {
        return [number] { System().choices->OnSentakuPress(number); };
    };
    if (!shop_) return;
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {760, kFit}},
                               Localize::FindKey(shop_->Title), Icon::Shop, answer(0), theme.green);
    content.Add<Text>(Place{.size = {0, kFit}}, InYen(System().m_CharacterStatus->Money),
                      Ink{theme.title, theme.yellow.edge}, 1.f);
    Stack& rows = content.Add<Stack>(Place{.size = {0, kFit}}, 2, 10);
    for (size_t i = 0; i < itemsub.size(); ++i) {
        Button& row = AddItemButton(rows, *itemsub[i], answer(int(i) + 1));
        row.name = itemsub[i]->object;
        row.Add<Text>(Place{kRight, {-18, 2}}, "￥" + std::to_string(itemsub[i]->value));
    }
}

void ShoppingSentakuManager::Frame() {
    Choices& choices = *System().choices;
    if (choices.isWaitingSentaku) return;
    Close();
    choices.SentakuClose();
    if (choices.ChoiceSentakusi < 1 || !shop_) return;
    const auto& goods = itemsub.at(size_t(choices.ChoiceSentakusi - 1));
    if (Buy(goods, *System().m_CharacterStatus)) return shop_->KeeperThanks();
    PlayButtonSoundBu();
}

/*
 * Shows the things a character carries as a window of buttons and hands the pressed one to UseItem
 * or GiveItem. ShowCharacterItem must come first, since Build and Take work from the character,
 * the action and the copied list that it stores.
 */
#include "props/items/ItemListManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"
#include "props/items/GiveItem.h"
#include "props/items/ItemLooks.h"
#include "props/items/UseItem.h"

using namespace ui;

void ItemListManager::ShowCharacterItem(ItemAction action, const BoundCall<>& ifClosed) {
    m_CharacterStatus = System().m_CharacterStatus;
    itemAction = action;
    // A copy, so the buttons keep their things even when the character's own list shrinks.
    itemsub = *m_CharacterStatus->items;
    // With nothing to show, no window is asked for, and ifClosed is not handed on.
    if (itemsub.empty()) return System().messages->MessageAdd(Localize::FindKey("没有物品"), 3);
    Ask(ifClosed);
}

void ItemListManager::Build(ui::Canvas& canvas) {
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {720, kFit}},
                  Localize::FindKey("button.Item"), Icon::Bag, ChooseNone, theme.purple);
    Stack& rows = content.Add<Stack>(Place{.size = {0, kFit}}, 2, 12);
    // Button names count from 1: the thing at index 0 is "item1".
    for (size_t i = 0; i < itemsub.size(); ++i)
        AddItemButton(rows, *itemsub[i], Choose(&ItemListManager::Take, itemsub[i])).name =
            "item" + std::to_string(i + 1);
    content.Add<Text>(Place{.size = {0, kFit}},
                      std::to_string(itemsub.size()) + " / " +
                          std::to_string(CharacterRecord::kRoomForItems),
                      Ink{theme.small, theme.softInk}, 1.f);
}

void ItemListManager::Take(const std::shared_ptr<ItemSub>& item) {
    PlayButtonSound();
    if (m_CharacterStatus)
        (itemAction == ItemAction::Use ? UseItem : GiveItem)(*m_CharacterStatus, item);
}

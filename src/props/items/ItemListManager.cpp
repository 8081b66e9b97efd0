#include "props/items/ItemListManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/choices/Choices.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"
#include "props/items/GiveItem.h"
#include "props/items/ItemLooks.h"
#include "props/items/UseItem.h"

using namespace ui;

void ItemListManager::ShowCharacterItem(ItemAction action) {
    if (System().choices->isWaitingSentaku) return;
    m_CharacterStatus = System().m_CharacterStatus;
    itemAction = action;
    itemsub = *m_CharacterStatus->items;
    if (itemsub.empty()) return System().messages->MessageAdd(Localize::FindKey("没有物品"), 3);
    Canvas().focus = {};
    Refresh();
    Open();
    System().choices->WaitForAnswer();
}

void ItemListManager::Build(ui::Canvas& canvas) {
    const auto answer = [](int number) {
        return [number] { PlayButtonSound(), System().choices->OnSentakuPress(number); };
    };
    Stack& content =
        AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {720, kFit}},
                  Localize::FindKey("button.Item"), Icon::Bag, answer(0), theme.purple);
    Stack& rows = content.Add<Stack>(Place{.size = {0, kFit}}, 2, 12);
    for (size_t i = 0; i < itemsub.size(); ++i)
        AddItemButton(rows, *itemsub[i], answer(int(i) + 1)).name = "item" + std::to_string(i + 1);
    content.Add<Text>(Place{.size = {0, kFit}},
                      std::to_string(itemsub.size()) + " / " +
                          std::to_string(CharacterRecord::kRoomForItems),
                      Ink{theme.small, theme.softInk}, 1.f);
}

void ItemListManager::Frame() {
    Choices& choices = *System().choices;
    if (choices.isWaitingSentaku) return;
    Close();
    choices.SentakuClose();
    if (choices.ChoiceSentakusi < 1 || !m_CharacterStatus) return;
    const auto item = itemsub.at(size_t(choices.ChoiceSentakusi - 1));
    (itemAction == ItemAction::Use ? UseItem : GiveItem)(*m_CharacterStatus, item);
}

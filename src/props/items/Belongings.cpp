/*
 * Puts an item among somebody's belongings and asks for a save if there is a save manager. A full
 * list and the ID of nobody are both refused, leaving the list as it was.
 */
#include "props/items/Belongings.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"

bool AddItem(CharacterStatus& who, std::shared_ptr<ItemSub> item) {
    if (who.items.size() >= kRoomForItems || who.ID == CharacterRecord::kNobody) {
        if (who.object->tag == "Player")
            System().messages->MessageAdd(Localize::FindKey("Itembox is full."), 3);
        return false;
    }
    who.items->push_back(std::move(item));
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(who, false);
    return true;
}

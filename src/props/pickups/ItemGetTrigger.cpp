/*
 * Gives the player a thing or money that lies about. Indicator decides the way: with it, CanAct
 * and Act serve the action button; without it, Stays takes the thing on touch through WalkInto.
 */
#include "props/pickups/ItemGetTrigger.h"

#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "props/ItemProp.h"
#include "world/sound/SoundManager.h"

namespace {

void TellOf(const ItemSub& item) {
    SoundManager::PlaySe("itemg_pop1");
    System().messages->MessageAdd(
        Localize::FindKey("IGot1") + Localize::FindKey(item.Name) + Localize::FindKey("IGot2"), 3);
}

} // namespace

bool ItemGetTrigger::CanAct(const Object& player) const {
    // What hangs below a character is in somebody's hands and is not offered.
    const bool isHeld = object->GetAbove<CharacterStatus>();
    return ON && Indicator && !isHeld && HasFreeHands(player);
}

void ItemGetTrigger::Act(Object& player) {
    const ItemProp& thing = *Ref(object->GetAbove<ItemProp>());
    // When AddItem refuses, the thing stays where it is and no message comes.
    if (!player.Get<CharacterStatus>()->AddItem(thing.item)) return;
    TellOf(*thing.item);
    thing.object->Destroy();
}

void ItemGetTrigger::Stays(Object& player) {
    if (Indicator) return ActionSpot::Stays(player);
    if (ON && IsRunning()) WalkInto(player);
}

void ItemGetTrigger::WalkInto(Object& player) {
    object->SetActive(false);
    // Money ends here, so an object with an amount needs no ItemProp.
    if (amount > 0) return System().MoneyAddPay(amount, true, &player);
    const auto item = Ref(object->Get<ItemProp>())->item;
    auto& status = *player.Get<CharacterStatus>();
    // Goes straight into the list, not through AddItem, so the save is asked for here.
    status.items->push_back(item);
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(status, false);
    TellOf(*item);
}

#include "actions/EmptyHands.h"

#include "actions/Carry.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "kit/characters/items/Inventory.h"

void LetGoOfFriends(Object& who) {
    if (auto* carry = who.Get<Carry>()) carry->StopAbility(true);
    HoldHandsIKManager::LetGoOf(who);
}

void EmptyHands(Object& who) {
    LetGoOfFriends(who);
    if (auto* items = who.Get<Inventory>()) items->PutAway();
}

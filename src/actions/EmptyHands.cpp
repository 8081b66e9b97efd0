/*
 * Releases a body from others in steps that build on one another: the small functions each end one
 * kind of contact, and the larger ones combine them.
 */
#include "actions/EmptyHands.h"

#include "actions/Carry.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "kit/characters/abilities/HeightChange.h"
#include "kit/characters/items/Inventory.h"

void PutDownFriend(const Object& who) {
    if (auto* carry = who.Get<Carry>()) carry->StopAbility(true);
}

void LeaveArms(const Object& who) {
    // The ability stopped here belongs to the carrier, not to who.
    if (Carry* arms = ArmsAround(who)) arms->StopAbility(true);
}

void LetGoOfHands(const Object& who) {
    HoldHandsIKManager::LetGoOf(who);
    Encounter::LetGoOf(who);
}

void FreeArms(const Object& who) {
    PutDownFriend(who);
    Encounter::LetGoOf(who);
}

void LetGoOfFriends(Object& who) {
    LeaveArms(who);
    PutDownFriend(who);
    LetGoOfHands(who);
}

void EmptyHands(Object& who) {
    LetGoOfFriends(who);
    // Carrying is stopped by force, crouching without it.
    if (auto* crouch = who.Get<HeightChange>()) crouch->StopAbility();
    if (auto* items = who.Get<Inventory>()) items->PutAway();
}

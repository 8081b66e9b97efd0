/*
 * Adds to what a character has and can do: money, hunger, items and strengths. Each number is kept
 * within its limit while it is added, and all but hunger then queue the character for saving. What
 * the player should know goes out as a message.
 */
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "math/Numbers.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

void CharacterStatus::QueueForSaving() {
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(*this, false);
}

void CharacterStatus::AddMoney(int num) {
    // The sum is made in 64 bits, as in 32 it could overflow before the clamp sees it.
    Money = int(std::clamp(int64_t(Money) + num, int64_t(-kMostMoney), int64_t(kMostMoney)));
    QueueForSaving();
}

// Here max limits the gain, not the purse: 90 with a max of 100 takes 10 of 30. Whoever already
// has max or more keeps it unchanged.
void CharacterStatus::AddMoney(int num, int max) {
    if (Money < max) AddMoney(int(std::min(int64_t(num), int64_t(max) - Money)));
}

// Everybody's changes all day: it is saved with those who are saved for another reason.
void CharacterStatus::AddHungry(int num) {
    Hungry = int(std::clamp(int64_t(Hungry) + num, int64_t(0), int64_t(100)));
}

// On false nothing was stored, and a caller who moved its pointer in no longer has the item.
bool CharacterStatus::AddItem(std::shared_ptr<ItemSub> item) {
    if (items.size() >= kRoomForItems || ID == kNobody) {
        if (object->tag == "Player")
            System().messages->MessageAdd(Localize::FindKey("Itembox is full."), 3);
        return false;
    }
    items->push_back(std::move(item));
    QueueForSaving();
    return true;
}

void CharacterStatus::AddIntelligence(float num, bool MessageON) {
    AddStrength(Intelligence, num, MessageON ? "Intelligence" : nullptr);
}

void CharacterStatus::AddArmStrength(float num, bool MessageON) {
    AddStrength(ArmStrength, num, MessageON ? "Arm strength" : nullptr);
}

void CharacterStatus::AddLegStrength(float num, bool MessageON) {
    AddStrength(LegStrength, num, MessageON ? "Leg strength" : nullptr);
}

// A sum above the limit ends at the limit, and its message then names 0 as the amount. Without a
// message the change is silent.
void CharacterStatus::AddStrength(float& strength, float num, const char* message) {
    const bool isFull = double(strength) + num > kMostStrength;
    strength = isFull ? kMostStrength : strength + num;
    QueueForSaving();
    if (!message) return;
    const std::string amount = TextOf(isFull ? 0 : num) + (num < 0 ? " DOWN!!" : " UP!!");
    System().messages->MessageAdd(Localize::FindKey(message) + amount, 3);
}

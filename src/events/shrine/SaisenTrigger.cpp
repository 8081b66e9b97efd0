/*
 * Takes an offering of 100 yen at the shrine. Entering with enough money arms the spot and puts
 * the held item away. Act disarms it, pays and plays the prayer, so another offering needs another
 * entry.
 */
#include "events/shrine/SaisenTrigger.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "kit/characters/items/Inventory.h"

namespace {

constexpr int kOffering = 100; // yen
constexpr const char* kPrayer = "jinja_omairi_otoko";

bool CanPay(const Object& player) {
    const auto* status = player.Get<CharacterStatus>();
    return status && status->Money >= kOffering;
}

} // namespace

void SaisenTrigger::Entered(Object& player) {
    Action_SaisenON = CanPay(player);
    auto* inventory = player.Get<Inventory>();
    if (Action_SaisenON && inventory) inventory->UnequipCurrentItem();
}

// The money is checked again because it may have been spent since the player came in.
bool SaisenTrigger::CanAct(const Object& player) const { return Action_SaisenON && CanPay(player); }

void SaisenTrigger::Act(Object& player) {
    Action_SaisenON = false;
    System().MoneyAddPay(-kOffering, false);
    if (auto* controller = player.Get<RigidbodyCharacterController>()) {
        controller->SetRotation(Turned({0, -90, 0}));
        controller->TryStartGenericAnime(kPrayer, kPrayer, false, false, true, false);
    }
}

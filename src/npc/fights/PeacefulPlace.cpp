/*
 * Puts away what the player holds for as long as the stay lasts, and tells the reason once a
 * visit.
 */
#include "npc/fights/PeacefulPlace.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "kit/characters/items/Inventory.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kToldFor = 3.5f; // seconds

} // namespace

void PeacefulPlace::Stays(Object& player) {
    auto* hands = player.Get<Inventory>();
    // During a change nothing is done; a later call sees to it.
    if (!hands || hands->IsEmptyHanded() || hands->IsChanging()) return;
    hands->UnequipCurrentItem();
    if (!std::exchange(isTold_, true))
        System().messages->JimakuNewText(Localize::FindKey("kindergarten.noToys"), kToldFor);
}

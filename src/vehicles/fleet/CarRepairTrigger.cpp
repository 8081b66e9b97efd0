/*
 * Repairs a damaged vehicle on the spot when it enters the trigger and takes the price from the
 * player. An undamaged one costs nothing, and too little money brings a message and a sound
 * instead.
 */
#include "vehicles/fleet/CarRepairTrigger.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "persistence/texts/Localize.h"
#include "vehicles/CarHealth.h"
#include "vehicles/fleet/CarManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr double kPause = 5; // seconds

} // namespace

void CarRepairTrigger::TriggerEnter(Collider& other) {
    const auto* health = other.object->tag == "Car" ? other.object->GetAbove<CarHealth>() : nullptr;
    const double now = Game::Instance().time.Now;
    // The pause is shared by all vehicles, and ignored entries do not prolong it: after one at 100
    // seconds, 103 is ignored and 105 counts. It also keeps several colliders of one car from
    // paying twice.
    if (!health || now - LastTime < kPause) return;
    LastTime = now;
    if (health->m_CurrentHealth >= health->m_MaxHealth) return;
    if (System().m_CharacterStatus->Money < Price_CarRepair) {
        System().messages->MessageAdd(Localize::FindKey("You dont have enough money"), 3);
        return SoundManager::PlaySe("buis");
    }
    CarManager::Instance()->CarRepair(*health->object, false);
    System().messages->MessageAdd(
        Localize::FindKey("车已修好!") + "\n-￥" + std::to_string(Price_CarRepair), 3);
    System().MoneyAddPay(-Price_CarRepair, true);
}

/*
 * Turns damage to its object into a call for help. While enabled it listens for the damage event;
 * each hit schedules AlertInvoke a tenth of a second later, which may tell the enemies around
 * through AlertCol and then sends the listed friends through SendFriends. The foe is looked up
 * only then, from the victim's CharacterAI.
 */
#include "world/breaking/AttackStartAlertOnDamage.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Fighting.h"

#include <set>

namespace {

constexpr float kAround = 30, kUp = 1.8f; // metres

// Who bears no grudge was struck by the player.
Object* FoeOf(const Object& who) {
    // Falls back to the player's character if there is no CharacterAI or it has no attacker.
    const auto* mind = who.Get<CharacterAI>();
    Object* foe = mind ? mind->GetAttacker() : nullptr;
    return foe ? foe : System().m_Character.Get();
}

} // namespace

void AttackStartAlertOnDamage::Enabled() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this,
                       &AttackStartAlertOnDamage::TookDamage);
}
void AttackStartAlertOnDamage::Disabled() {
    EventHub::Unregister(*object, events::OnHealthDamageDetails, *this,
                         &AttackStartAlertOnDamage::TookDamage);
}

void AttackStartAlertOnDamage::AlertToObj() { After(0.1f, &AttackStartAlertOnDamage::AlertInvoke); }

void AttackStartAlertOnDamage::AlertInvoke() {
    LogInfo("Alert ON " + object->name);
    // The flag is set only when JustOnce is on; otherwise each alert goes through.
    if (JustOnce && std::exchange(OnceFlag, true)) return;
    if (NotifyEnemiesAround) AlertCol(kAround, Layer::Enemy);
    SendFriends();
}

// Each fights its own foe, or else whoever has struck.
void AttackStartAlertOnDamage::SendFriends() {
    Object* striker = FoeOf(*object);
    // The exchange empties Objs before the loop, so a second alert finds no friends left to send.
    for (const Ref<Object>& friendOfMine : std::exchange(Objs, {})) {
        auto* mind = friendOfMine ? friendOfMine->Get<CharacterAI>() : nullptr;
        if (!mind) continue;
        Object* foe = mind->GetAttacker() ? mind->GetAttacker() : striker;
        if (foe) AttackStart(*mind, *foe);
    }
}

void AttackStartAlertOnDamage::AlertCol(float radius, int layer) {
    const auto* own = object->Get<CharacterAI>();
    // One character may have several colliders in the sphere; the set lets each be told once.
    std::set<CharacterAI*> told;
    for (Collider* near : Game::Instance().physics.OverlapSphere(
             object->Position() + Vec3{0, kUp, 0}, radius,
             {.mask = Layer::Bit(layer), .ignore = object.Get()})) {
        auto* mind = near->object->tag == "Enemy" ? near->object->Get<CharacterAI>() : nullptr;
        // Without an attacker of its own it passes null here; the fallback to the player belongs
        // to SendFriends alone.
        if (mind && told.insert(mind).second)
            AlertReceive(*mind, own ? own->GetAttacker() : nullptr, object.Get());
    }
}

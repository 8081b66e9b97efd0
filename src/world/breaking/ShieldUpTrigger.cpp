/*
 * Gives armour to the player whose solid collider enters, shows a message and then removes itself.
 */
#include "world/breaking/ShieldUpTrigger.h"

#include "actions/CharacterHealth.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/physics/Collider.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

void ShieldUpTrigger::TriggerEnter(Collider& other) {
    if (other.IsTrigger()) return;
    auto* health = other.object->GetAbove<CharacterHealth>();
    if (!health || health->object->tag != "Player") return;
    // The larger value wins: a shield of 30 becomes 100, one of 150 stays, so picking this up
    // never costs any.
    health->SetShieldAmount(std::max(float(amount), health->m_CurrentShield));
    health->SetMaxShield(std::max(float(SetMax), health->m_MaxShield));
    SoundManager::PlaySe("se_shield2");
    System().messages->MessageAdd(Localize::FindKey("アーマーを手に入れた！"), 3);
    object->Destroy();
}

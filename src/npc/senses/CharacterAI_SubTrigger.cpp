#include "npc/senses/CharacterAI_SubTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Moods.h"

namespace {

constexpr float kRadius[] = {2.5f, 7};             // metres, by type
constexpr float kLookEvery = 0.4f, kGlance = 2.5f; // seconds

} // namespace

void CharacterAI_SubTrigger::Created() {
    Every(Game::Instance().random.Range(0.f, kLookEvery), kLookEvery,
          &CharacterAI_SubTrigger::Look);
}

bool CharacterAI_SubTrigger::IsPlayerInside() const {
    const auto* system = SystemManager::Instance();
    const auto* ai = object->Get<CharacterAI>();
    if (!system || !system->m_Character || !ai || ai->LoopControl || ai->IsPlayed()) return false;
    const float radius = kRadius[size_t(triggerType)];
    return system->GetDistancePlayer(object->Position()) < radius * radius &&
           object->ToLocal(system->cPos).z > 0;
}

void CharacterAI_SubTrigger::Look() {
    const bool isInside = IsPlayerInside();
    if (std::exchange(isInside_, isInside) || !isInside || !Ability::CanAct(*object)) return;
    if (triggerType == TriggerType::Small) return CheckMoodParticle(*object->Get<CharacterAI>());
    if (auto* chat = object->Get<ChatEvent>())
        chat->LookAt(System().m_CharacterStatus->Headtrm.Get(), kGlance);
}

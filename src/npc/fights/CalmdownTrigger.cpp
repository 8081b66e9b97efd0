/*
 * Whoever alive walks in stops ducking, drops its foes and its weapon, gets its face back and says
 * so.
 */
#include "npc/fights/CalmdownTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Flight.h"
#include "persistence/texts/Localize.h"

void CalmdownTrigger::TriggerEnter(Collider& other) {
    auto* mind = PasserBy<CharacterAI>(other);
    if (!mind || !mind->IsAlive() || !mind->m_CharacterStatus) return;
    DuckingOFF(*mind);
    mind->ResetAim();
    int& mood = mind->m_CharacterStatus->isMood;
    // Only a bad mood is lifted: -11 becomes 0, while 5 stays 5.
    mood = std::max(mood, 0);
    mind->m_CharacterStatus->SetShapeReset();
    if (!mind->m_chatEvent) return;
    mind->m_chatEvent->CalmDown();
    mind->m_chatEvent->Chat(Localize::FindAisatu("落ち着いた！！"));
}

// Another character takes the lead.
#include "actions/RigidbodyCharacterController.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "kit/characters/Playing.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/school/StudentManager.h"

namespace {

// Nobody may have seen it for long, and it has been busy, or asleep.
void Embody(Object& character) {
    character.SetActive(true);
    if (auto* mind = character.Get<CharacterAI>()) {
        if (auto* school = StudentManager::Instance()) school->RemoveWakeUpObj(*mind);
        mind->isSleepDiss = false;
        if (!WaitsForPlayer(*mind)) LeaveWork(*mind, false);
        mind->CharaView(true);
    }
    if (auto* body = character.Get<RigidbodyCharacterController>()) body->TryStopGenericAnime(true);
    if (auto* sight = character.GetBelow<IsRendered>(Among::All)) sight->StopBecame();
}

} // namespace

void SystemManager::ChangeSelectCharacter(int index, bool change) {
    if (index < 0 || size_t(index) >= ChangeCharacter.size() || !ChangeCharacter[size_t(index)])
        return;
    if (change) {
        CharaChange(index);
    } else {
        m_Character = ChangeCharacter[size_t(index)];
        m_CharaNum = index;
    }
    m_CharacterStatus = m_Character->Get<CharacterStatus>();
    cameras->Follow(*m_Character);
}

void SystemManager::CharaChange(int index) {
    if (m_Character) {
        HandBack(*m_Character);
        TellPlayerLeaves(*m_Character);
        if (m_CharacterStatus) m_CharacterStatus->ProtectChild(true);
        if (auto* sight = m_Character->GetBelow<IsRendered>(Among::All)) sight->StartBecame();
        auto* school = StudentManager::Instance();
        auto* mind = m_Character->Get<CharacterAI>();
        if (school && mind) school->GoOnWithDay(*mind);
    }
    m_Character = ChangeCharacter[size_t(index)];
    m_CharaNum = index;
    Embody(*m_Character);
    TakeOver(*m_Character);
    // Whom it was angry with or afraid of is for the player to say.
    if (auto* mind = m_Character->Get<CharacterAI>()) mind->ResetAim();
    if (auto* status = m_Character->Get<CharacterStatus>()) status->ProtectChild(false);
}

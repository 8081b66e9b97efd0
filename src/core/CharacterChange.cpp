// Another character takes the lead.
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "kit/characters/Playing.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"

namespace {

// Zones offer seats and beds to the player, and take back only what the player leaves.
void ForgetOffers(const Object& character) {
    auto* sit = character.Get<Sit>();
    auto* sleep = character.Get<Sleep>();
    if (sit && !sit->m_Active) sit->SetSitObject(nullptr);
    if (sleep && !sleep->m_Active) sleep->SetSleepObject(nullptr);
}

// Nobody may have seen it for long, and it has been busy.
void Embody(const Object& character) {
    if (auto* mind = character.Get<CharacterAI>()) mind->CharaView(true);
    if (auto* anime = character.Get<GenericAnime>()) anime->StopGenericAnime();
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
    if (cameras->IsBehind()) cameras->CameraResetFromBehind();
    if (m_Character) {
        HandBack(*m_Character);
        ForgetOffers(*m_Character);
        if (auto* sight = m_Character->GetBelow<IsRendered>(Among::All)) sight->StartBecame();
    }
    m_Character = ChangeCharacter[size_t(index)];
    m_CharaNum = index;
    Embody(*m_Character);
    TakeOver(*m_Character);
    const auto* sit = m_Character->Get<Sit>();
    isCharacterSitting = sit && sit->SatOnFlag;
    isCharacterSat = sit && sit->isSat;
    controls->SwimModeCancel = std::exchange(controls->SwimModeNow, false);
    controls->DiveModeNow = false;
    if (const auto* swim = m_Character->Get<Swim>(); swim && swim->m_Active) swim->ShowMode();
}

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Playing.h"
#include "kit/characters/camera/CameraController.h"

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
    if (!m_CameraController)
        m_CameraController = Game::Instance().world.FindFirst<CameraController>();
    if (m_CameraController && m_CameraController->Character() != m_Character.Get())
        m_CameraController->SetCharacter(m_Character.Get());
    CameraStateReset();
}

void SystemManager::CharaChange(int index) {
    if (m_Character) HandBack(*m_Character);
    m_Character = ChangeCharacter[size_t(index)];
    m_CharaNum = index;
    TakeOver(*m_Character);
}

#include "scenes/proving/TakingTurns.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"

void TakingTurns::Frame() {
    auto* system = SystemManager::Instance();
    if (!system || !Game::Instance().input.WasPressed("ChangeCharacter")) return;
    const int count = int(system->ChangeCharacter.size());
    for (int i = 1; i < count; ++i) {
        const int next = (system->m_CharaNum + i) % count;
        if (system->ChangeCharacter[size_t(next)]) return system->ChangeSelectCharacter(next, true);
    }
}

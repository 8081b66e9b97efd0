// Keeps who has changed since the game began, and is written by every save.
#pragma once

#include "core/Manager.h"

class CharacterStatus;

class SaveGameManager : public ManagerOf<SaveGameManager> {
public:
    int KillCnt = 0; // knocked out today

    // Into that slot, which is the one being played from then on. TimeReturn: time runs again.
    void Save(int /*slot*/, bool /*TimeReturn*/) {}

    std::vector<Ref<CharacterStatus>> CStatusList; // one of each ID, in the order of their changes

    // Those whom the player can always be are saved anyway, and wait only if forced (kyousei).
    void AddWaitSaveStatus(CharacterStatus& cst, bool kyousei);
    void ChangeMobSaveStatus(CharacterStatus& cstatus); // has another body now
};

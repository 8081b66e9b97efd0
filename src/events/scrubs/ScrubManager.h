// Zozar Aviv's ten brushes have run off into the town. The player catches them, and she pays.
#pragma once

#include "core/Manager.h"

#include <array>

class ChatEvent;

class ScrubManager : public ManagerOf<ScrubManager> {
public:
    static constexpr int MaxScrub = 10;

    int CollectedScrub = 0;
    std::array<Ref<Object>, MaxScrub> SpawnPoints, ScrubClearPoint; // hiding, and back with her

    void BeginFor(ChatEvent& owner);
    void AddScrub();        // one is caught
    bool ClearCheck();      // all are: wins the trophy
    void ClearShowScrub();  // they gather around her
    void ScrubFridgeWalk(); // one of them sets out

private:
    void StartMakeScrub();
    void HideInvoke();

    std::array<Ref<Object>, MaxScrub> Sobjs; // those at large
};

// Zozar Aviv's ten brushes have run off into the town. The player catches them, and she pays.
#pragma once

#include "core/Manager.h"
#include "events/kit/Mission.h"

#include <array>

class ChatEvent;

class ScrubManager : public ManagerOf<ScrubManager, Mission> {
public:
    static constexpr int MaxScrub = 10;

    std::array<Ref<Object>, MaxScrub> SpawnPoints, ScrubClearPoint; // hiding, and back with her

    void BeginFor(ChatEvent& owner);
    bool ClearCheck();      // all are caught: wins the trophy, and they gather around her
    void ScrubFridgeWalk(); // one of them sets out

protected:
    const Plan& ItsPlan() const override;
    Routine Play() override;
    void Ended() override;

private:
    Ref<ChatEvent> owner_;
};

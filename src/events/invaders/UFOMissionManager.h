// Invasions that the player calls for in the list of trophies: a golden saucer over the school's
// ground, and octopuses in the streets. They are over when their bosses are down.
#pragma once

#include "core/Manager.h"
#include "events/kit/Mission.h"

class UFOMissionManager : public ManagerOf<UFOMissionManager, Mission> {
public:
    std::vector<Ref<Object>> Enemies; // the bosses

    void AskForInvasion(int level);
    void EventStart(int level);
    void Join(Object& enemy); // somebody whom an invader has brought

    void Frame() override;

protected:
    const Plan& ItsPlan() const override;
    Routine Play() override;
    void Ended() override { Enemies.clear(); }

private:
    void BackToTrophies();
};

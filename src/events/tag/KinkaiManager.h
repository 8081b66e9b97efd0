// A game of tag in the park: the green bear has hidden gold bars, and red bears guard them.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Mission.h"

class KinkaiManager : public ManagerOf<KinkaiManager, Mission> {
public:
    int Agreed = 0; // the level that the player has chosen; 0: has not asked

    void StartMakeObj(); // or goes on, with whoever comes back to the park
    bool ClearCheck();   // the player has them all: wins the trophy

    void Frame() override;

protected:
    const Plan& ItsPlan() const override;
    Routine Play() override;
    void AllCounted() override { GiveOrders(); }
    void GiveWay() override { Rest(); }
    void Shown(bool isOn) override;

private:
    void HideBar(Object& at);
    void AddGuard(Object& at);
    void GiveOrders() const;
};

// Where the game takes place: it begins as soon as somebody there has agreed.
class OnigokoTrigger : public ComponentOf<OnigokoTrigger, PlayerTrigger> {
public:
    void Stays(Object&) override { KinkaiManager::Instance()->StartMakeObj(); }
};

// The hero show in the park. A heroine in white has lost her way: whoever brings her to the exit
// has won, and has the underlings in tights to deal with. Her friend in yellow helps.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/TimedEvent.h"

class CharacterAI;

class SentaiManager : public ManagerOf<SentaiManager, TimedEvent> {
public:
    std::vector<Ref<Object>> RangerTrms, EnemyTrms; // where they stand
    Ref<Object> RangerWhite, RangerYellow, Exit;
    Troupe Enemy;

    void FindExit(Object& who); // who has brought her there, or she herself
    void EnemyChangeAttackMode();

protected:
    const Plan& ItsPlan() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    bool IsWon() const override { return false; } // that is up to the exit
    void HoursPass() override;

private:
    void Accompany(const Ref<Object>& who) const;
    bool HasStrayed() const;
    void StayInPark();
    void Cower();
    void TakeLeave();
    void Perform();
    void ShowExit(); // to whoever leads her
    void HideExit();
    void HelpPlayer(CharacterAI& heroine);

    bool isGoingHome_ = false; // one by one, where nobody looks
    bool isExitShown_ = false;
};

class SentaiMaigoExitTrigger : public ComponentOf<SentaiMaigoExitTrigger, PlayerTrigger> {
public:
    void Entered(Object& player) override; // in whose arms she may be
    void TriggerEnter(Collider& other) override;
};

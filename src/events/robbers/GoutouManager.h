// Bears rob the shops and run for the tunnel. Whoever wears the police uniform can stop them.
#pragma once

#include "core/Manager.h"
#include "events/kit/Mission.h"
#include "npc/Interruption.h"

class GoutouManager : public ManagerOf<GoutouManager, Mission>, public Interrupter {
public:
    void EventStart(int level);
    bool Keeps(const CharacterAI&) const override { return IsRunning(); } // a clerk in hiding
    void MissionFailed(); // one of them has got away

    void Created() override;
    void Frame() override;

protected:
    const Plan& ItsPlan() const override;
    Routine Play() override;
    void AllCounted() override;
    void Ended() override;

private:
    void AskForLevel();
    void MakeEnemy(size_t shop);
    void FrightenClerk(size_t shop, Vec3 place);

    std::vector<size_t> shops_; // in the order in which they are robbed
};

// Runs with its loot, and hits back at whoever stops it.
class Robber : public ComponentOf<Robber>, public Interrupter {
public:
    bool Keeps(const CharacterAI&) const override { return true; } // for good
    void Started() override;
    void Frame() override;

private:
    void StandUpToWhoeverTouches(CharacterAI& mind);

    float pace_ = 0;       // none yet
    Ref<Object> touching_; // is fought once, and then it runs on
};

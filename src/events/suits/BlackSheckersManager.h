// Fighters in black and red suits, who rehearse a dance under a spotlight. Nobody interrupts them
// without a fight, and their friends drop in from the sky.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class BlackSheckersManager : public ManagerOf<BlackSheckersManager, TimedEvent> {
public:
    std::vector<Ref<Object>> BlackTrm, RedTrm; // where they stand
    int WaveCnt = 0;                           // 0: the dancers, 1: their friends

protected:
    const Plan& ItsPlan() const override;
    bool IsPlayerThere() const override;
    bool MayBegin() const override { return !Clear; }
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override; // they vanish in smoke

private:
    Object& Enter(const char* who, const Ref<Object>& at);
    void Drop(Object& fighter);
    void Rehearse();
    void Light(bool isShow);

    bool isLit_ = false;
};

// A fireplace or a stove. It burns at the FirePos below its object.
#pragma once

#include "world/switches/WorldSwitch.h"

class DanroActionTrigger : public ComponentOf<DanroActionTrigger, WorldSwitch> {
public:
    Ref<Object> Fire;             // until a second after it was put out
    bool ShowSelectWindow = true; // else each press lights it or puts it out
    Ref<Object> Glow;             // shown while it burns

    void ONOFF();
    void Make();
    void StopFire();

    void Act(Object& player) override;

private:
    ActionSwitchType Kind() const override { return ActionSwitchType::Danro; }
    bool IsBurning() const { return Fire && !IsWaiting(&DanroActionTrigger::DestroyFireInvoke); }
    void DestroyFireInvoke();
};

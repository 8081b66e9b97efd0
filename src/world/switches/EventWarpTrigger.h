// A way into the gang's hideout, or out of it.
#pragma once

#include "world/switches/WorldSwitch.h"

class EventWarpTrigger : public ComponentOf<EventWarpTrigger, WorldSwitch> {
public:
    ActionSwitchType etype = ActionSwitchType::MomogumiDungeonEnter;
    Ref<Object> To;

    void Act(Object& player) override;

private:
    bool IsOpen() const;
    bool CanAct(const Object& player) const override;
    void Entered(Object& player) override; // says why it is shut
    ActionSwitchType Kind() const override { return etype; }
    void Go();
};

// Puts up festive lights or New Year decorations, which exist only while they are shown.
#pragma once

#include "world/switches/WorldSwitch.h"

class IlumiSwitchTrigger : public ComponentOf<IlumiSwitchTrigger, WorldSwitch> {
public:
    ActionSwitchType rtype = ActionSwitchType::Illumi; // or Syogatsu
    std::string ResourcePath;
    Ref<Object> Gobj;

    void ONOFF();
    void GetObj(); // lights take down all that other switches have put up
    void DestroyObj();

    void Act(Object& player) override;

private:
    ActionSwitchType Kind() const override { return rtype; }
    void Switch(bool on);
    void ChangeToMidnight();
};

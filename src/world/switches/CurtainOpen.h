// Draws a curtain by stretching its halves, each from the edge that it hangs on.
#pragma once

#include "world/switches/WorldSwitch.h"

class CurtainOpen : public ComponentOf<CurtainOpen, WorldSwitch> {
public:
    enum class JikuType { X, Y, Z };

    JikuType jikuType = JikuType::Z;
    float Max = 6.43f; // times as wide when closed
    bool Open = true;
    float spd = 0.05f; // of scale, in a sixtieth of a second
    std::vector<Ref<Object>> ChangeTrm;

    void Act(Object& player) override;

private:
    ActionSwitchType Kind() const override { return ActionSwitchType::CurtainOpen; }
    Routine Draw();

    float stretch_ = 1;
    bool isMoving_ = false;
};

// The balloon: it flies its round when somebody has stepped into the trigger of its basket.
#pragma once

#include "world/movers/ObjectMovePoint.h"

class YuenchiKikyuMove : public ComponentOf<YuenchiKikyuMove, ObjectMovePoint> {
public:
    Ref<Object> Gate, FireTrm; // only there in flight

    void Created() override { SetEnabled(false); }
    void Enabled() override { ShowFlight(true); }
    void Disabled() override { ShowFlight(false); }
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    void MoveStartInvoke() { MoveStart(); }
    void ShowFlight(bool flies);
};

// The balloon: it flies its round when somebody has stepped into the trigger of its basket. Friends
// of the player come aboard just before.
#pragma once

#include "world/movers/ObjectMovePoint.h"

class CharacterAI;

class YuenchiKikyuMove : public ComponentOf<YuenchiKikyuMove, ObjectMovePoint> {
public:
    Ref<Object> Gate, FireTrm; // only there in flight

    void Created() override { SetEnabled(false); }
    void Enabled() override { ShowFlight(true); }
    void Disabled() override;
    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    void MoveStartInvoke();
    void TakeAboard(const Object& leader);
    void ShowFlight(bool flies);

    std::vector<Ref<CharacterAI>> friends_; // stand still up there
};

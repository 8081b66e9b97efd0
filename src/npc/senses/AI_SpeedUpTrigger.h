// Whoever has one hurries for a while when somebody comes near.
#pragma once

#include "engine/objects/Object.h"

class AI_SpeedUpTrigger : public ComponentOf<AI_SpeedUpTrigger> {
public:
    float speed = 1;

    static void AddTo(Object& character, float speed);

    void TriggerEnter(Collider& other) override;

private:
    void CalmDown();

    bool hurries_ = false;
    float ownSpeed_ = 0, ownPace_ = 0; // when it does not
};

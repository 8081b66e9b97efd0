// Looks like a foe, or like nothing at all, until the player walks into it: then the real one is
// there.
#pragma once

#include "engine/objects/Object.h"

class EnemyReplaceTrigger : public ComponentOf<EnemyReplaceTrigger> {
public:
    Ref<Object> ReplaceEnemy;
    bool ON = false; // armed

    void Wake();
    void Reset(); // it is back, unarmed

    void TriggerEnter(Collider& other) override;
};

// Whom somebody who is played can reach with their fists, so that nobody need aim. Foes come first.
#pragma once

#include "engine/objects/Object.h"

class Collider;

float Girth(const Object& who); // metres from its middle to its side, more than a person's

class EnemyHitTrigger : public ComponentOf<EnemyHitTrigger> {
public:
    static constexpr size_t kMost = 6;

    std::vector<Ref<Object>> Enemy; // in reach, the oldest first

    static void AddTo(Object& character);

    Object* Target(); // for the next blow; none: straight ahead
    bool IsFoe(const Object& who) const;
    void DeleteHitEnemy(int i);
    void DeleteFriendNum(); // who is no foe
    void DeleteAll();

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};

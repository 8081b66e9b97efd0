// Where the big ball counts, and where it comes back from.
#pragma once

#include "engine/objects/Object.h"

inline constexpr const char* kBigBall = "Oodama"; // its tag

class SoccerGoalTrigger : public ComponentOf<SoccerGoalTrigger> {
public:
    enum class GoalAB { A, B };
    GoalAB goal = GoalAB::A;

    void TriggerEnter(Collider& other) override;
};

// Around the field: a ball that gets there falls through the ground, and comes down on the field.
class OodamaLoop : public ComponentOf<OodamaLoop> {
public:
    std::vector<Ref<Object>> ReturnTrm;
    size_t cnt = 0;                    // the next of them
    std::vector<Ref<Collider>> Oodama; // that are on their way

    void TriggerEnter(Collider& other) override;

private:
    void ReturnInvoke();
};

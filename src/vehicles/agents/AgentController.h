// Where a car with a mind wants to go: to its target, around what stands in its way, and apart from
// others like it. AICarDriver drives it there.
//   car.Get<AgentController>()->target = somebody;   // none: it brakes and waits
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class AgentController : public ComponentOf<AgentController> {
public:
    // How much each wish counts.
    struct WeightsClass {
        float pursuit = 1, avoidObstacle = 1, containment = 1, pathFollowing = 3, seperation = 10,
              unallignedCollisionAvoidence = 3, queuing = 2;
    };
    // Metres, but for what is ahead of somebody: seconds.
    struct StrengthClass {
        float pursuitAhead = 10, queuingAhead = 0.1f, seperationDistance = 8,
              unalignedAvoidenceAhead = 1, containmentAhead = 10;
        float pridictPath = 1; // how far ahead a race path looks for this one
    };
    struct LimitAndInfluence {
        float maximumDistanceForPursuit = 30, maximumContainmentDistance = 25,
              maximumObstacleAvoidenceDistance = 20, detectionLength = 5; // metres
        float avoidForce = 1;
        float sidewaysPull = 8;                 // metres a second squared that it dares in a curve
        float velocitySensorMultiplier = 0.25f; // seconds
    };
    struct ReversingVariables {
        bool canReverse = false;
        float minVelocityForReverseTimeOut = 0.25f; // metres a second; slower, it is stuck
        float reverseTimeOutCounter = 0, reverseTimeOutIn = 0.25f; // seconds
        float reversingSensorMultiplier = 0.35f;
        bool reversing = false;
    };

    Ref<Object> target;
    WeightsClass weights;
    StrengthClass strengths;
    LimitAndInfluence limitersAndInfluencers;
    ReversingVariables reverseControl;
    std::vector<Ref<Object>> sensors;           // each looks forward, as far as its scale says
    uint32_t whatIsaWall = 0, useSensorsOn = 0; // layers
    bool police = false;                        // minds other police cars alone
    bool isPolicing = false;                    // no race path leads it

    // As they are in this frame.
    Vec3 velocity; // metres a second
    Vec3 steerVector;
    Vec3 goal;            // where it heads: the target, or what leads there
    float speedAhead = 0; // metres a second that its way allows
    bool didHit = false;  // a sensor has, or there is a way to go

    // All that run, wherever they come from.
    static const std::vector<Ref<AgentController>>& allAgents() { return agents_; }

    void SetNewTarget(Object* newTar) { target = newTar; }
    Vec3 GetVelocity() const { return velocity; }
    Vec3 SteerVector() const { return steerVector; }
    bool isReversing() const { return reverseControl.reversing; }
    bool SomethingDetected() const { return didHit; }
    void SetPolicing(bool status) { isPolicing = status; }
    bool GetPolicing() const { return isPolicing; }
    bool IsAPolice() const { return police; }

    static constexpr int kOrder = -20; // before its driver
    void Enabled() override;
    void Disabled() override;
    void Frame() override;
    void Wrecked() { SetEnabled(false); }
    void Mended() { SetEnabled(true); }
    static inline const std::vector<NamedCall> kCalls = {{"Wrecked", &AgentController::Wrecked},
                                                         {"Mended", &AgentController::Mended}};

private:
    struct Finding;
    void FindGoal();
    float SpeedPastBystanders() const;
    Vec3 SteeringBehaviours(Vec3 seek);
    std::optional<Finding> Look(const Object& sensor) const;
    Vec3 SeperationLogic() const;
    Vec3 UnAllignedCollisionAvoidence() const;
    Vec3 CheckForQueuing() const;
    void ReverseOutOfAJam();
    template <class F> void ForOthers(F use) const;
    float Radius() const;

    static inline std::vector<Ref<AgentController>> agents_;
    bool turnsRound_ = false; // while it reverses
};

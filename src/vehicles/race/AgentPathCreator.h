// Leads cars with a mind along a route. Its children are the points of it, in their order.
//   route.AddNewAgent(*car.Get<AgentController>());
//   route.StartTheRace(2);
#pragma once

#include "engine/objects/Object.h"

#include <map>

class AgentController;
class AgentRaceManager;

class AgentPathCreator : public ComponentOf<AgentPathCreator> {
public:
    bool LaunchAtStart = true; // for one lap
    float radius = 5;          // metres to both sides, in which everybody keeps their own line
    bool circuit = false;      // the last point leads to the first
    float pathResolution = 0.1f;
    float pathPridictionMultiplier = 0.5f; // seconds that it looks ahead
    bool oneWay = false;                   // whoever looks back is led on:
    int oneWaySkipPoint = 3;               // so many points ahead,
    int resetFixThreshold = 5;             // if it is no more than these behind

    std::vector<Ref<AgentController>> agents;       // who race
    std::vector<Ref<AgentController>> policeAgents; // who only come along
    bool humanIsRacing = false;
    int humanRacingAt = 0; // the player's place among the agents

    bool IsStarted() const { return isStarted_; }
    const std::vector<Vec3>& Path() const { return path_; }
    bool IsAgainstTheWay(const Object& car) const;

    void AddNewAgent(AgentController& agent); // before the start
    void PlayerSpawned(int at);
    void StartTheRace(int laps);

    void Started() override;
    void Frame() override;

private:
    struct Spot { // on the path
        size_t point = 0;
        Vec3 at;
        float away = 1e9f;
    };
    std::vector<Vec3> GetPath() const;
    Vec3 WayAt(size_t point) const;
    void PutRight(const AgentController& agent, const Spot& current);
    void AssignHandels(const std::vector<Ref<AgentController>>& to);
    void PathBased(const std::vector<Ref<AgentController>>& all, AgentRaceManager* judge);
    Spot Nearest(Vec3 to) const;
    Spot SkipAhead(Spot target, size_t current) const;

    std::vector<Vec3> path_;
    std::vector<Ref<Object>> handles_; // which the agents steer for
    Ref<Object> handleHolder_;
    struct Headway { // of somebody
        Vec3 from;
        float seconds = 0; // since they were there
    };
    std::map<Id, Headway> headways_;
    bool isStarted_ = false, hasOwnAgents_ = false;
};

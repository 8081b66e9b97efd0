// The judge of a race: who leads, in which lap each is, and when it is over. It sits beside an
// AgentPathCreator, which tells it where everybody is.
#pragma once

#include "core/Manager.h"
#include "math/Vec.h"

class AgentController;
class AICarDriver;

class AgentRaceManager : public ManagerOf<AgentRaceManager> {
public:
    // As seen from the grid. A line ahead is crossed once before the first lap.
    enum class TriggerPlacementOption : int { Ahead, Behind };

    struct AgentsInRaceInfos {
        std::string agentsName;
        int agentID = 0;                    // its place among the agents
        float agentsCurrentLapProgress = 0; // laps; above all others once it has finished
        int agentsLapNumber = 1;
        float longestLegalTravel = 0; // share of this lap
        bool finished = false, disqualified = false;
        bool canFinishTheLap = false, recievedFirstProgress = false;
        bool skipedFirstLap = false; // has opened the first lap
        Ref<AgentController> myAgentController;

        void NewLapProgress(float newProgress, float threshold);
        void FinishTheLap(int maxLaps, int& stillRacing, bool itsACircuit);
    };

    TriggerPlacementOption whereIsTriggerIsPlaced = TriggerPlacementOption::Ahead;
    Ref<Object> finishTrigger;                       // where a lap of a circuit begins
    float reverseFinishLineCheetingThreshold = 0.2f; // of a lap; who jumps farther has cut it short

    Ref<Object> endPanel; // for the player, at the end

    // Without a player humanAt is -1.
    void InitiateRaceManager(const std::vector<Ref<AgentController>>& racingAgents,
                             std::vector<Vec3> path, int humanAt, int noOfLaps, bool isACircuit);
    void UpdateAgentsCurrentLapPosition(size_t agentIndex, size_t pathPoint, Vec3 currentPos);
    void SortTheRacingAgents();
    void AgentFinishedTheLap(const AgentController& thisAgent);

    bool IsRaceInitiated() const { return !agentsInOrder_.empty(); }
    bool IsRaceConcluded() const { return isRaceConcluded_; }
    bool HasPlayerFinished() const;
    int PlayersPlace() const { return GetPositionInRaceHierarchy(humanID_); }
    int HumanID() const { return humanID_; }
    int HowManyLaps() const { return laps_; }
    int HowManyRacing() const { return std::max(int(agentsRacing_.size()), 1); }
    int GetTheLapNumber(int id) const;
    int GetPositionInRaceHierarchy(int id) const; // from 1
    AICarDriver* GetTheDriver(int id) const;
    const std::vector<AgentsInRaceInfos>& AgentsInOrder() const { return agentsInOrder_; }

private:
    void ReCalculateThePathFromPivot(std::vector<Vec3> path);
    const AgentsInRaceInfos* Racer(int id) const;

    std::vector<AgentsInRaceInfos> agentsRacing_, agentsInOrder_; // the leader first
    std::vector<Vec3> currentPath_;                               // from the line on
    std::vector<float> travelled_;                                // metres to each of its points
    size_t pivot_ = 0; // its first one, among the route's
    int laps_ = 1, humanID_ = -1, remainingToFinish_ = 0;
    bool onACircuit_ = false, isRaceConcluded_ = false;
};

// On the trigger across the line.
class AgentRaceFinisher : public ComponentOf<AgentRaceFinisher> {
public:
    Ref<AgentRaceManager> myRaceManager;
    void TriggerEnter(Collider& other) override;
};

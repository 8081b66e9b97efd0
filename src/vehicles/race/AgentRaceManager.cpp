/*
 * Ranks the racers by laps driven and decides when each of them, and then the whole race, has
 * finished. InitiateRaceManager has to come first: it measures the path and fills agentsRacing_,
 * whose order stays fixed so that index and agentID agree. Reported positions then update each
 * racer's progress, and crossings of the finish trigger turn it into laps. agentsInOrder_ is a
 * sorted copy, only as fresh as the last sort, and while it is empty no race counts as initiated.
 */
#include "vehicles/race/AgentRaceManager.h"

#include "characters/CharacterStatus.h"
#include "conversation/Memories.h"
#include "engine/Log.h"
#include "engine/physics/Collider.h"
#include "persistence/texts/Localize.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"

#include <algorithm>

namespace {

// Whoever sits at the wheel.
std::string NameOf(const Object& car, bool isPlayer) {
    // InitiateRaceManager reads the names once, so a driver has to sit in the car by then, else
    // the car's own name stays.
    if (isPlayer) return Localize::FindKey("race.player");
    const auto* driver = car.GetBelow<CharacterStatus>();
    return driver ? Localize::GetName(*driver) : car.name;
}

} // namespace

// A jump forwards is a short cut, and one backwards leads over the line the wrong way: neither
// counts.
void AgentRaceManager::AgentsInRaceInfos::NewLapProgress(float newProgress, float threshold) {
    if (finished) return;
    // The first report is taken as it is: a car on the grid may stand at 0.95 of a lap, which
    // would look like a jump from 0.
    if (!std::exchange(recievedFirstProgress, true)) longestLegalTravel = newProgress;
    if (std::abs(newProgress - longestLegalTravel) >= threshold) return;
    // Whoever still stands before the line has not begun.
    agentsCurrentLapProgress = float(agentsLapNumber - !skipedFirstLap) + newProgress;
    // Only the farthest point is kept, so backing up does not lower what later reports are
    // measured against.
    longestLegalTravel = std::max(longestLegalTravel, newProgress);
    // With a threshold of 0.2, crossing the line counts only after more than 0.8 of the lap.
    canFinishTheLap |= newProgress > 1 - threshold;
}

void AgentRaceManager::AgentsInRaceInfos::FinishTheLap(int maxLaps, int& stillRacing,
                                                       bool itsACircuit) {
    // Used up at once: a second crossing, or another collider of the same car, changes nothing
    // until the car has been near the end of a lap again.
    if (!std::exchange(canFinishTheLap, false)) return;
    longestLegalTravel = 0;
    // With the line ahead of the grid, the first crossing only opens lap 1: progress goes from 0 +
    // 0.95 to 1 + 0.05.
    if (!std::exchange(skipedFirstLap, true) || finished) return;
    if (agentsLapNumber < maxLaps) {
        ++agentsLapNumber;
        return;
    }
    finished = true;
    // Earlier finishers get more, and all of them more than anyone still driving: with 7 cars and
    // 2 laps the first gets 7 + 2 + 1 = 10 and the last 4, while a racing car reaches 3 at most.
    agentsCurrentLapProgress = float(stillRacing-- + maxLaps + 1);
    auto* driver = myAgentController->object->Get<AICarDriver>();
    if (!itsACircuit)
        myAgentController->target = nullptr;
    else if (driver)
        driver->controlledByPlayer = false;
}

void AgentRaceManager::InitiateRaceManager(const std::vector<Ref<AgentController>>& racingAgents,
                                           std::vector<Vec3> path, int humanAt, int noOfLaps,
                                           bool isACircuit) {
    onACircuit_ = isACircuit;
    if (!isACircuit) whereIsTriggerIsPlaced = TriggerPlacementOption::Behind;
    laps_ = noOfLaps;
    humanID_ = humanAt;
    remainingToFinish_ = 0;
    isRaceConcluded_ = false;
    agentsRacing_.clear();
    agentsInOrder_.clear();
    // agentsInOrder_ is still empty here, so after a path of two points or fewer no race is
    // initiated and later updates return early.
    if (path.size() <= 2)
        return LogWarning("Race Can't be initiated because the path length is too small");
    ReCalculateThePathFromPivot(std::move(path));
    for (const Ref<AgentController>& agent : racingAgents) {
        // An empty entry keeps its slot, so that IDs still match racingAgents and humanAt, but
        // nobody waits for it to finish.
        remainingToFinish_ += bool(agent);
        agentsRacing_.push_back(
            {.agentsName =
                 agent ? NameOf(*agent->object, int(agentsRacing_.size()) == humanAt) : "",
             .agentID = int(agentsRacing_.size()),
             .disqualified = !agent,
             .skipedFirstLap = whereIsTriggerIsPlaced == TriggerPlacementOption::Behind,
             .myAgentController = agent});
    }
    agentsInOrder_ = agentsRacing_;
}

void AgentRaceManager::ReCalculateThePathFromPivot(std::vector<Vec3> path) {
    pivot_ = 0;
    if (onACircuit_ && finishTrigger)
        pivot_ = size_t(
            std::ranges::min_element(
                path, {}, [&](Vec3 point) { return Distance(point, finishTrigger->Position()); }) -
            path.begin());
    std::ranges::rotate(path, path.begin() + std::ptrdiff_t(pivot_));
    currentPath_ = std::move(path);
    // Running sums: stretches of 10 and 15 metres give {0, 10, 25}, and the last is the length
    // that progress is divided by. The way from the last point back to the first is not in it.
    travelled_ = {0};
    for (size_t i = 1; i < currentPath_.size(); ++i)
        travelled_.push_back(travelled_.back() + Distance(currentPath_[i - 1], currentPath_[i]));
}

void AgentRaceManager::UpdateAgentsCurrentLapPosition(size_t agentIndex, size_t pathPoint,
                                                      Vec3 currentPos) {
    if (!IsRaceInitiated() || agentsRacing_[agentIndex].disqualified) return;
    // From the route's numbering to that of the rotated path: of 100 points with the pivot at 30,
    // point 10 becomes 80. Adding count first keeps the unsigned difference from wrapping.
    const size_t count = currentPath_.size(), point = (pathPoint + count - pivot_) % count;
    const float metres = travelled_[point] + Distance(currentPath_[point], currentPos);
    agentsRacing_[agentIndex].NewLapProgress(std::min(metres / travelled_.back(), 1.f),
                                             reverseFinishLineCheetingThreshold);
}

void AgentRaceManager::SortTheRacingAgents() {
    if (!IsRaceInitiated()) return;
    // Sorting a copy leaves agentsRacing_ in the order that the indices rely on. Equal progress
    // keeps the order of the grid.
    agentsInOrder_ = agentsRacing_;
    std::ranges::stable_sort(agentsInOrder_, std::greater{},
                             &AgentsInRaceInfos::agentsCurrentLapProgress);
}

void AgentRaceManager::AgentFinishedTheLap(const AgentController& thisAgent) {
    const auto racer = std::ranges::find_if(agentsRacing_, [&](const AgentsInRaceInfos& each) {
        return each.myAgentController == &thisAgent;
    });
    if (racer == agentsRacing_.end()) return;
    const bool hadFinished = HasPlayerFinished(); // and drives on
    racer->FinishTheLap(laps_, remainingToFinish_, onACircuit_);
    // The order has to be fresh before the panel opens and before the winner is read from its
    // front.
    SortTheRacingAgents();
    if (HasPlayerFinished() && !hadFinished) {
        Memories::KeepTogether("race");
        if (endPanel) endPanel->SetActive(true);
    }
    // The race ends with the last finisher, not with the winner, and is announced once.
    if (remainingToFinish_ > 0 || std::exchange(isRaceConcluded_, true)) return;
    LogInfo("This race has been concluded and the winner is : " +
            agentsInOrder_.front().myAgentController->object->name);
}

const AgentRaceManager::AgentsInRaceInfos* AgentRaceManager::Racer(int id) const {
    // A humanID_ of -1 matches nobody, so without a player HasPlayerFinished stays false.
    const auto racer = std::ranges::find(agentsRacing_, id, &AgentsInRaceInfos::agentID);
    return racer == agentsRacing_.end() ? nullptr : &*racer;
}

bool AgentRaceManager::HasPlayerFinished() const {
    const AgentsInRaceInfos* player = Racer(humanID_);
    return player && player->finished;
}

int AgentRaceManager::GetTheLapNumber(int id) const {
    const AgentsInRaceInfos* racer = Racer(id);
    return racer ? racer->agentsLapNumber : 1;
}

int AgentRaceManager::GetPositionInRaceHierarchy(int id) const {
    const auto place = std::ranges::find(agentsInOrder_, id, &AgentsInRaceInfos::agentID);
    return place == agentsInOrder_.end() ? 1 : int(place - agentsInOrder_.begin()) + 1;
}

AICarDriver* AgentRaceManager::GetTheDriver(int id) const {
    const AgentsInRaceInfos* racer = Racer(id);
    return racer && racer->myAgentController ? racer->myAgentController->object->Get<AICarDriver>()
                                             : nullptr;
}

void AgentRaceFinisher::TriggerEnter(Collider& other) {
    const auto* agent = other.object->GetAbove<AgentController>();
    if (agent && myRaceManager) myRaceManager->AgentFinishedTheLap(*agent);
}

// Drives the player's car in a race, as somebody does who looks where the track leads, and brakes
// early.
#pragma once

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/race/AgentPathCreator.h"
#include "vehicles/race/AgentRaceManager.h"

class RacePlayer {
public:
    void Steer(Input& input) { // each frame
        const AgentRaceManager& race = *AgentRaceManager::Instance();
        const auto& racers = race.object->Get<AgentPathCreator>()->agents;
        const AgentController& agent = *racers[size_t(race.HumanID())];
        const Object& car = *agent.object;
        const auto& driver = *car.Get<AICarDriver>();
        const Vec3 way = agent.target->Position() - car.Position();
        const float angle = std::atan2(Dot(way, car.Right()), Dot(way, car.Forward())) * 180 / kPi;
        const bool isFast = driver.limitSpeed && driver.currentSpeed > driver.limitedSpeed - 4;
        stood_ = driver.currentSpeed > 4 || backsUp_ > 0 ? 0 : stood_ + 1;
        backsUp_ = stood_ > 25 ? 40 : std::max(backsUp_ - 1, 0);
        const float steer = std::clamp(angle / 15, -1.f, 1.f);
        input.SetAxis("Steer", backsUp_ > 0 ? -steer : steer);
        input.SetAxis("Gas", !isFast && backsUp_ == 0);
        input.SetAxis("Brake", isFast || backsUp_ > 0);
    }

private:
    int stood_ = 0, backsUp_ = 0; // frames
};

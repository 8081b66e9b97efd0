/*
 * Sends its agent to a random point around Middle, one to six seconds after the last way has
 * ended.
 */
#include "scenes/proving/Wanderer.h"

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"

void Wanderer::ChooseWay() {
    Game& game = Game::Instance();
    auto* agent = object->Get<NavAgent>();
    const auto goal = game.navigation.RandomAround(Middle, Range, game.random);
    if (agent && goal) agent->SetDestination(*goal);
}

void Wanderer::Frame() {
    const auto* agent = object->Get<NavAgent>();
    // Without the IsWaiting test each frame of the pause would start another timer.
    if (!agent || agent->HasPath() || agent->IsPending() || IsWaiting(&Wanderer::ChooseWay)) return;
    After(Game::Instance().random.Range(1.f, 6.f), &Wanderer::ChooseWay);
}

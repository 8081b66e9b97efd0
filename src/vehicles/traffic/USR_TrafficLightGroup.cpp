/*
 * Gives green to two groups in turn, and holds both back for the first two seconds of each turn:
 * with a switchDelay of 10, a group has 8 seconds of green. A switchDelay of 2 or less would keep
 * both stopped.
 */
#include "vehicles/traffic/USR_TrafficLightGroup.h"

#include "engine/Game.h"
#include "vehicles/traffic/USR_TrafficLight.h"

namespace {

constexpr float kHeldBack = 2; // seconds, until the others have stopped

void Tell(const std::vector<Ref<USR_TrafficLight>>& lights, bool stop) {
    for (const Ref<USR_TrafficLight>& light : lights) light->stop = stop;
}

} // namespace

void USR_TrafficLightGroup::Frame() {
    elapsedTime += Game::Instance().time.Delta;
    if (elapsedTime >= switchDelay) {
        elapsedTime = 0;
        group1IsGreen = !group1IsGreen;
    }
    Tell(group1IsGreen ? trafficLightsGroup2 : trafficLightsGroup1, true);
    if (elapsedTime >= kHeldBack)
        Tell(group1IsGreen ? trafficLightsGroup1 : trafficLightsGroup2, false);
}

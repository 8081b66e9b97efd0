// One signal of a crossing: its lamps, those for walkers who cross in front of it, and the line
// where cars stop.
#pragma once

#include "engine/objects/Object.h"

class BoxCollider;

class USR_TrafficLight : public ComponentOf<USR_TrafficLight> {
public:
    using Lamps = std::vector<Ref<Object>>;

    Lamps greenLights, orangeLights, redLights, greenLightsWalk, redLightsWalk;
    std::vector<Ref<BoxCollider>> m_Colliders; // that stop cars; its own
    float timeElapsed = 0;                     // seconds since it was told to stop them
    bool stop = true;

    void Created() override;
    void Frame() override;

private:
    enum class State { Dark, Red, Orange, Green };
    void Show(State state);

    State state_ = State::Dark;
};

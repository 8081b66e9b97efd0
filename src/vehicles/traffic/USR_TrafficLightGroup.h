// The signals of one crossing: two streets take turns.
#pragma once

#include "engine/objects/Object.h"

class USR_TrafficLight;

class USR_TrafficLightGroup : public ComponentOf<USR_TrafficLightGroup> {
public:
    std::vector<Ref<USR_TrafficLight>> trafficLightsGroup1, trafficLightsGroup2;
    float switchDelay = 10, elapsedTime = 0; // seconds
    bool group1IsGreen = true;

    void Frame() override;
};

// On a trigger: a scene stands beside the town while the main camera is inside.
#pragma once

#include "engine/objects/Object.h"

class AdditiveSceneTrigger : public ComponentOf<AdditiveSceneTrigger> {
public:
    std::string SceneName;
    bool Exit = true; // else the scene stays once it has come

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};

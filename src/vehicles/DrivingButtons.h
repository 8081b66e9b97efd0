// What the buttons of whoever drives do, on four wheels or on two.
#pragma once

#include "engine/objects/Object.h"

class DrivingButtons : public ComponentOf<DrivingButtons> {
public:
    void Started() override;

private:
    void NextCameraMode();
    void SirenOrHorn();
    void Shoot();
    void SwitchSpotLight();
    void SwitchWaterJet();
    void GoToRepairShop();
};

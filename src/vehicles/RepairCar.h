// Whoever wears the mechanic's overalls repairs a wreck beside them, at the repair shop and for
// nothing.
#pragma once

#include "kit/characters/abilities/Ability.h"

class CarHealth;

class RepairCar : public ComponentOf<RepairCar, Ability> {
public:
    RepairCar();
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    bool Move() override { return false; }

private:
    void AbilityStopInvoke() { StopAbility(); }

    Ref<CarHealth> wreck_; // in reach
};

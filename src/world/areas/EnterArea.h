// On triggers: they tell the town's places that somebody is in one of their areas.
#pragma once

#include "core/places/PlayerTrigger.h"

// While the main camera is inside.
class EnterArea : public ComponentOf<EnterArea> {
public:
    std::string AreaName;

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};

class EnterAreaGymDoor : public ComponentOf<EnterAreaGymDoor, EnterArea> {
public:
    EnterAreaGymDoor() { AreaName = "GymDoor"; }
};

// While the player stands at the shelves.
class EnterAreaConvenienceHitColliders
    : public ComponentOf<EnterAreaConvenienceHitColliders, PlayerTrigger> {
public:
    std::string AreaName;

    void Entered(Object& player) override;
    void Left(Object& player) override;
};

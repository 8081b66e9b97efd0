// On triggers: they tell the town's places that somebody is in one of their areas.
#pragma once

#include "engine/objects/Object.h"

// While the main camera is inside.
class EnterArea : public ComponentOf<EnterArea> {
public:
    std::string AreaName;

    void TriggerEnter(Collider& other) override { Tell(other, true); }
    void TriggerExit(Collider& other) override { Tell(other, false); }

private:
    virtual bool Counts(const Collider& visitor) const;
    void Tell(const Collider& visitor, bool isIn);
};

class EnterAreaGymDoor : public ComponentOf<EnterAreaGymDoor, EnterArea> {
public:
    EnterAreaGymDoor() { AreaName = "GymDoor"; }
};

// While the player stands at the shelves.
class EnterAreaConvenienceHitColliders
    : public ComponentOf<EnterAreaConvenienceHitColliders, EnterArea> {
    bool Counts(const Collider& visitor) const override;
};

// A landing of a lift, where one calls the car. Its door opens only when the car is there.
#pragma once

#include "core/controls/ActionSpot.h"
#include "world/lift/LiftLamps.h"

class DoorOpen;
class EV;

class EVdoor : public ComponentOf<EVdoor, ActionSpot>, public LiftLamps {
public:
    int Floor = 1;
    Ref<EV> ev;
    Ref<Object> EVtrm;         // where the car stops
    Ref<DoorOpen> DoorOutside; // that of its object

    void EVcall();

    std::string Label() const override { return "エレベーター"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

    void Created() override;
};

// Of a floor from which nothing else leads down. None: it has stairs, or is on the ground.
EVdoor* LandingUpstairs(Vec3 place);

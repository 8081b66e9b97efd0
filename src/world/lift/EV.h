// The car of a lift. It looks along +z, towards its door, and leaves only when that and the door of
// the landing are shut. Whoever stands between them keeps both open; the player's companions step
// in.
#pragma once

#include "math/Bounds.h"
#include "world/lift/EVdoor.h"

class EV : public ComponentOf<EV, ActionSpot>, public LiftLamps {
public:
    std::vector<Ref<EVdoor>> evDoors; // in the order of the list
    float Spd = 3;                    // metres a second
    std::string SoundFileName;        // on arrival
    Bounds Threshold;                 // from its own leaves to those of a landing

    int NowFloor = 1;
    Ref<EVdoor> evDoorOutside; // where it is going; none while it is idle
    Ref<DoorOpen> doorOpen;    // that of its object

    void GotoStart(EVdoor& evdoor);
    void RefreshFloorLight(int floor); // its own and those of all landings
    // Rides along, or is the player or a companion in the open car.
    bool Keeps(const Object& who) const;

    std::string Label() const override { return "操作"; }
    bool CanAct(const Object& player) const override;
    void Act(Object& player) override;

    void Created() override;
    void Step() override;

private:
    void OpenDoors() { SetDoors(true); }
    void SetDoors(bool open);
    bool ShutDoors(); // answers whether they are
    bool IsAboard(const Object& who) const;
    bool IsDoorwayFree() const;
    void LetIn(Object& companion) const;
    float Door() const { return Threshold.Center().z - Threshold.Size().z / 2; }
    void TurnToDoor(Object& player) const;
    void Travel();
    void Arrive();

    Ref<EVdoor> landing_; // at which it has opened its doors, until it leaves
};

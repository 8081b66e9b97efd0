// The car of a lift. Whoever stands in it chooses a floor; it shuts its doors, goes there and opens
// them again. Its own doors and those of a landing move together.
#pragma once

#include "world/lift/EVdoor.h"

class EV : public ComponentOf<EV, ActionSpot> {
public:
    std::vector<Ref<EVdoor>> evDoors; // in the order of the list
    float Spd = 3;                    // metres a second
    Ref<Collider> Barrier;            // across its doorway, while that is not open

    std::vector<std::string> GetFloorsNumText() const;
    void GotoStart(EVdoor& evdoor) { goal_ = evdoor; }
    bool IsAtOrComingTo(const EVdoor& evdoor) const { return goal_ == &evdoor; }

    std::string Label() const override { return "操作"; }
    bool CanAct(const Object&) const override { return !goal_ || goal_ == landing_; }
    void Act(Object& player) override;

    void Step() override;

private:
    void TakeAnswer(int answer);
    void MoveDoors(float to);
    void Travel();

    Ref<EVdoor> goal_, landing_; // the second: where it stands, if it does
    float open_ = 0;             // of the doors, 0 to 1
};

// For those who practise on a motorbike: the lens widens with speed, and a button rights the bike.
// It sits beside the view of whoever drives, in scenes that want it.
#pragma once

#include "engine/objects/Object.h"

class BikeControl;

class BikeCamera : public ComponentOf<BikeCamera> {
public:
    static constexpr int kOrder = 101; // after that view

    float restTime = 0; // seconds until the button works again

    void RestBike();

    void Started() override;
    void LateFrame() override;

private:
    BikeControl* Bike() const; // that the view follows
};

// What a lift shows above a door: two arrows, and a pointer that slides along its parent's z.
#pragma once

#include "engine/objects/Object.h"

struct LiftLamps {
    Ref<Object> LightDown, LightUp, LightFloor; // the pointer is made at floor 1, where z is 0
    float lightMove = 0.064f;                   // for each floor

    void RefreshUpDownLight(bool up = false, bool down = false) const {
        LightUp->SetActive(up);
        LightDown->SetActive(down);
    }
    void RefreshFloorLight(int floor) const {
        LightFloor->SetLocalPosition({0, 0, lightMove * float(floor - 1)});
    }
};

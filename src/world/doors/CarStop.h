// Holds a car before a door that is too narrow for it, whoever has opened it: a fast one would be
// wedged through, and never get out again. People and motorbikes pass.
#pragma once

#include "engine/objects/Object.h"

class CarStop : public ComponentOf<CarStop> {
public:
    float Width = 1; // metres, of the doorway

    void TriggerEnter(Collider& other) override;

private:
    bool IsTooWide(const Collider& other) const;
    void OpenAgain();

    Ref<Object> bar_; // across it, while such a car is near
};

// The paint shop: whoever drives in chooses another colour, for its price.
#pragma once

#include "engine/objects/Object.h"

class CarColorChange : public ComponentOf<CarColorChange> {
public:
    int price = 1000; // yen

    void TriggerEnter(Collider& other) override;

private:
    void Pay(const char* sign, int amount) const;
    void Ask(Object& vehicle);
    void Close(bool isPainted);

    Ref<Object> vehicle_; // that is being painted
};

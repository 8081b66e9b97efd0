// Ground beside a ride: the player is offered the nearest free seat that comes by.
#pragma once

#include "engine/objects/Object.h"

class Sit;
class SitObject;

class Boarding : public ComponentOf<Boarding> {
public:
    std::vector<Ref<SitObject>> Seats;
    float Reach = 4; // metres, from the player

    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    SitObject* NearestTo(Vec3 point) const;
    void Offer(Sit& sit, SitObject* seat) const;
};

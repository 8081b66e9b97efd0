// Ground beside a ride: the player is offered the nearest free seat that comes by, and told while
// none is near.
#pragma once

#include "core/places/PlayerTrigger.h"

class Sit;
class SitObject;

class Boarding : public ComponentOf<Boarding, PlayerTrigger> {
public:
    std::vector<Ref<SitObject>> Seats;
    float Reach = 4; // metres, from the player

    void Stays(Object& player) override;
    void Left(Object& player) override;

private:
    SitObject* NearestTo(Vec3 point) const; // that is free
    void Offer(Sit& sit, SitObject* seat) const;
    void SayThatItComes();

    double saysAgain_ = 0;
};

// A place where somebody of the background is at certain hours, unless it rains there, or snows on
// who came for the sun. They come and go where nobody sees it, and the seat they take is nobody
// else's.
#pragma once

#include "engine/objects/Object.h"

class SitObject;

class GuestPlace : public ComponentOf<GuestPlace> {
public:
    static const std::vector<NamedCall> kCalls;

    Ref<Object> Figure;         // a child, asleep at first
    double From = 0, Until = 0; // seconds of the day
    bool Sits = false;          // on the seat at this place
    bool Rides = false;         // on what one boards here
    bool RestsOnSundays = false;
    bool Sunbathes = false;

    void Created() override;
    void Destroyed() override;

private:
    void ComeOrGo();
    void ComeOrGoUnseen();
    bool IsTheirTime() const;
    bool IsBadWeather() const;
    void Come();
    void Leave();
    SitObject* SeatHere() const;
    bool GetOn();

    Ref<Object> seat_;    // switched off while it is taken
    Ref<SitObject> ride_; // carries the figure along
    int place_ = 0;       // on it
};

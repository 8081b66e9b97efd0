// A swing or a seesaw: it gathers way while somebody sits on it, and comes to rest afterwards.
#pragma once

#include "engine/objects/Object.h"

class SitObject;

class Rocker : public ComponentOf<Rocker> {
public:
    std::vector<Ref<SitObject>> Seats;
    Vec3 Axis{1, 0, 0};
    float Widest = 40;  // degrees
    float Period = 2.8; // seconds, there and back
    float Slowness = 2; // seconds in which it gains or loses most of its way

    void Created() override { rest_ = object->LocalRotation(); }
    void Frame() override;

private:
    Quat rest_;
    float width_ = 0, time_ = 0;
};

// Strolls from place to place, and now and then takes a seat.
#pragma once

#include "engine/objects/Object.h"

class SitObject;

class Wanderer : public ComponentOf<Wanderer> {
public:
    Vec3 Middle; // of where it strolls
    float Range = 30;
    float LikesToSit = 0.3f; // how often

    static const std::vector<NamedCall> kCalls;
    void Started() override { ChooseWay(); }
    void Frame() override;

private:
    void HoursPass();
    void ChooseWay();
    SitObject* FreeSeat() const;
    void SitDown();

    Ref<SitObject> seat_; // that it is on its way to
};

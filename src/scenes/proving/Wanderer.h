// Strolls from place to place, now and then takes a seat, and looks at whoever comes by.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;
class SitObject;

class Wanderer : public ComponentOf<Wanderer> {
public:
    Vec3 Middle; // of where it strolls
    float Range = 30;
    float LikesToSit = 0.3f; // how often

    void Started() override;
    void Frame() override;

private:
    void ChooseWay();
    void Notice();
    CharacterStatus* SomebodyNear() const;
    SitObject* FreeSeat() const;
    void SitDown();

    Ref<SitObject> seat_; // that it is on its way to
};

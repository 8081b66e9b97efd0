// The quilt of a heated table. It lies on the lap of whoever sits there.
#pragma once

#include "engine/objects/Object.h"

class SitObject;

class KotatsuScript : public ComponentOf<KotatsuScript> {
public:
    float Min = 16, Max = 100; // how far it is lifted at a free seat and at a taken one
    std::vector<Ref<SitObject>> sitObjs;

    void Started() override;
    void Frame() override;

private:
    std::vector<float> lifts_; // at each seat
};

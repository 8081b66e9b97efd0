// A motorbike's lamps, and its siren or horn.
#pragma once

#include "engine/objects/Object.h"

class BikeLamps : public ComponentOf<BikeLamps> {
public:
    Ref<Object> brakeLightMesh, headLightMesh;

    static void AddTo(Object& bike); // with those of the model

    void HeadLampONOFF(bool on);

    void Frame() override;

private:
    bool isNight_ = false;
};

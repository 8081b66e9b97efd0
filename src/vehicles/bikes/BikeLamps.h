// A motorbike's lamps, and its siren or horn.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class BikeLamps : public ComponentOf<BikeLamps> {
public:
    std::vector<Ref<Object>> SirenLamps;
    Ref<Object> brakeLightMesh, headLightMesh;
    Ref<AudioSource> SirenSound; // none: it has a horn instead
    bool Siren = false;

    static void AddTo(Object& bike); // with those of the model

    void SireONOFF();
    void SirenOFF();
    void HeadLampONOFF(bool on);

    void Frame() override;
    static inline const std::vector<NamedCall> kCalls = {{"SireONOFF", &BikeLamps::SireONOFF},
                                                         {"Wrecked", &BikeLamps::SirenOFF}};

private:
    void Show(bool on); // the siren's lamps

    float SirenCnt = 0; // seconds
    bool isLit_ = false, isNight_ = false;
};

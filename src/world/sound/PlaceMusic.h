// A tune that a place has of its own. Near it the town's falls silent; in a fight, a mission or a
// dance this one does.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class PlaceMusic : public ComponentOf<PlaceMusic> {
public:
    std::string Clip;
    float Reach = 30; // metres

    void Created() override;
    void Enabled() override;
    void Frame() override;
    void Disabled() override;

private:
    Ref<AudioSource> music_;
    bool isNear_ = false;
};

// What rolls, swings or falls is heard, the louder the faster.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class Rattle : public ComponentOf<Rattle> {
public:
    Vec3 Place; // in its object, whose speed counts: the middle of what turns stands still
    float Loudness = 1;

    void Created() override;
    void Started() override { last_ = object->ToWorld(Place); }
    void Frame() override;

private:
    Ref<AudioSource> sound_;
    Vec3 last_; // place
};

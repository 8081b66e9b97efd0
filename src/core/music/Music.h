#pragma once

#include "engine/objects/Object.h"

class Music : public ComponentOf<Music> {
public:
    void Play_chime() {}
    void FollowTheDay() {}
};

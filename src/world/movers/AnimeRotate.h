// Turns or swings its object about one axis.
#pragma once

#include "engine/objects/Object.h"

class AnimeRotate : public ComponentOf<AnimeRotate> {
public:
    bool plus = true;
    int KaitenJiku = 1; // 0 x, 1 y, 2 z
    float RotateV = 359.9f;
    bool loop = true, reverse = false, ReverseSoft = false;
    float TimeNum = 130, Kaiten = 0, speed = 0.7f;
};

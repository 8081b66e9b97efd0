// Turns or swings its object about one axis.
#pragma once

#include "engine/objects/Object.h"

class AnimeRotate : public ComponentOf<AnimeRotate> {
public:
    bool plus = true;   // false: begins the other way round
    int KaitenJiku = 1; // 0 x, 1 y, 2 z
    float RotateV = 359.9f;
    bool loop = true;                  // begins anew at RotateV
    bool reverse = false;              // swings back at RotateV, on either side
    bool ReverseSoft = false;          // and slows down before it
    float Kaiten = 0;                  // degrees from where it began
    float TimeNum = 130, speed = 0.7f; // their product is degrees a second

    void Created() override;
    void Frame() override; // not each step, or riders would see the town judder

private:
    void Swing();

    Vec3 start_;
};

// Holds a view at a distance from what it looks at, and keeps it off walls.
#pragma once

#include "math/Vec.h"

class Object;

class CameraArm {
public:
    struct Reach {
        Vec3 from;
        Quat look;
        Vec3 offset; // right, up, and forward as it looks
        float radius;
        const Object* ignored;
        float round = 0; // degrees that it may swing round the figure, to where there is room
    };
    Vec3 Stretch(Reach wish, float seconds); // answers where the view goes
    float Down() const;                      // degrees that it looks further down from there
    void Renew() { isPlaced_ = false; }      // the next time it is there at once
    void RiseBy(float height);               // with what carries the figure, which is no walk

private:
    float Haste() const; // share of the time that it takes
    Vec3 Sense(Reach wish, float seconds);
    float Lean(const Reach& wish, Vec3 right, float length, float share);
    float Ahead(const Reach& wish, Vec3 from, Vec3 way, float length, float seconds);

    bool isPlaced_ = false;
    float lean_ = 0;
    float swing_ = 0, swung_ = 0;      // degrees round the figure, to where there is room
    float freed_ = 1, free_ = 1;       // share of its length
    float squeeze_ = 0, squeezed_ = 0; // 1: no room behind the figure, but above it
    float shoulder_ = 1;               // share of the way to its side where it is near
    float turns_ = 0;                  // degrees a second that the look turns
    Vec3 end_;                         // of the whole arm, in the last frame
    Reach wish_{};                     // as it last looked for walls
    Vec3 nearly_, shown_;              // from the figure to the lens, as it looks, in two steps
    Vec3 lens_;                        // where that has led
    bool rests_ = false;               // it leads to the same place again
    float since_ = 0;                  // seconds
    float stands_ = 0;                 // seconds for which the figure has not walked
    float stays_ = 0;                  // the same, but for steps towards the lens
};

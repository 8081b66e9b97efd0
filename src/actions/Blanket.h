// Lies over whoever sleeps below it. It is drawn up to the chest when somebody lies down, and put
// back at the end.
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

class MeshRenderer;

class Blanket : public ComponentOf<Blanket> {
public:
    static constexpr int kOrder = 3000; // after all that moves bodies

    // Metres in its object, which lies where the sleeper's back does, head at -z.
    float Width = 1.08f, From = -0.36f, To = 1;
    float Height = 0.035f; // of the upper side while nobody is below
    Color Cloth = 0x7fb4e8, Fold = 0xfdfbf5;

    void Cover(Object& sleeper);
    void Uncover();

    void LateFrame() override;

private:
    class Drape;

    Ref<Object> sleeper_;
    Ref<MeshRenderer> cloth_;
    Vec3 size_;                     // the sleeper's, when it was last seen to change
    float drawn_ = 0, resting_ = 0; // share of the way up; seconds since somebody came or went
};

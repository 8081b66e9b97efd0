// People in the way of whoever is being played, or has waited for long, step aside, if they go by
// themselves. Who stands lets a walker come close and waits a moment, in case it is for a talk.
// Where there is no room to step aside, as in a doorway, one gets past all the same, but does not
// stay in anybody.
#pragma once

#include "engine/objects/Object.h"

class ElbowRoom : public ComponentOf<ElbowRoom> {
public:
    // Whoever has come to stand in somebody, as they may pass through each other.
    static void ComeOut(Object& who);

    void Step() override;
    void Disabled() override;

private:
    void SqueezePast(Object* other); // none: has got past

    Ref<Object> passed_;
    float pressed_ = 0; // seconds for which the player has been close to somebody, and going on
};

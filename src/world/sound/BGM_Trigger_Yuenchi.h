// On the area in which the amusement park's music is heard.
#pragma once

#include "engine/objects/Object.h"

class BGM_Trigger_Yuenchi : public ComponentOf<BGM_Trigger_Yuenchi> {
public:
    void TriggerEnter(Collider& other) override { Tell(other, true); }
    void TriggerExit(Collider& other) override { Tell(other, false); }

private:
    static void Tell(const Collider& other, bool isIn);
};

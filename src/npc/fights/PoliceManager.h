// Officers come when somebody makes trouble.
#pragma once

#include "core/Manager.h"

class PoliceManager : public ManagerOf<PoliceManager> {
public:
    Ref<Object> RunawayPoint_Mizuumi; // a refuge at the lake

    // Sends the town's officers after somebody; near: those around the player alone. False: nobody
    // can come.
    bool KeikanChase(bool near, Object* attacker);
    void PoliceDie(Object* attacker); // reinforcements, for an officer is down
};

// The waterway in the park: whoever wades through it from one end to the other wins a trophy.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"

class SuiroManager : public ManagerOf<SuiroManager> {
public:
    int SuiroTuka = 0; // gates passed in order; below 0 from the far end

    void SuiroEnter(int num);
};

class SuiroTukaTrigger : public ComponentOf<SuiroTukaTrigger, PlayerTrigger> {
public:
    int num = 0; // 1 to 4 along the waterway

    void Entered(Object&) override { SuiroManager::Instance()->SuiroEnter(num); }
};

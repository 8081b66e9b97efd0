// The Himawari gang at home: the deeper one goes into its office, the more of them are there, and
// the boss waits at the end. Those in the hall and the office have enough for the day once they
// were beaten; the boss and his guards are there again for whoever comes back.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Troupe.h"

class YakuzaEventManager : public ManagerOf<YakuzaEventManager> {
public:
    enum Place { Hiroma, Jimusyo, Rouya, Kumityo, Out };

    void Approach(bool isByCar); // the hall fills; a car wakes even those who were beaten
    void Enter(Place place);     // they mind
    void GoAway();               // they wait until it gets quiet, and go back to their business

    static const std::vector<NamedCall> kCalls;
    void Started() override;
    void Frame() override;

private:
    struct Room {
        Troupe people;
        bool isBeaten = false; // today
    };
    Routine Fill(Place place, bool isAlarmed);
    void MakeYakuzaPatrol();
    void ClearRooms();
    void Reset(); // for the new day

    std::array<Room, Out> rooms_;
    Troupe patrol_;
    Ref<Object> boss_; // until he falls
};

class YakuzaEventAreaTrigger : public ComponentOf<YakuzaEventAreaTrigger, PlayerTrigger> {
public:
    YakuzaEventManager::Place Area = YakuzaEventManager::Out;

    void Entered(Object& player) override;
    void Left(Object& player) override;
};

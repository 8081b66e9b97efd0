// The Himawari gang at home: a room after the other, and the boss waits at the end. All in a room
// turn on the player, though only the nearest close in, and it minds nobody but its guests.
// Whoever was beaten has enough for the day; only with their boss are his guards there again.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Troupe.h"

class YakuzaEventManager : public ManagerOf<YakuzaEventManager> {
public:
    enum Place { Hiroma, Jimusyo, Rouya, Kumityo, Out };

    void Approach(bool isByCar); // the hall fills; a car wakes even those who were beaten
    void Enter(Place place);     // they mind
    void SendAll(Place place);   // after the player
    void GoAway();               // they wait until it gets quiet, and go back to their business

    static const std::vector<NamedCall> kCalls;
    void Started() override;
    void Frame() override;

private:
    struct Room {
        Troupe people;
        int beaten = 0; // today, who are gone
        bool hasTold = false;
    };
    Routine Fill(Place place);
    void MakeYakuzaPatrol();
    void TellWhereBossIs(Room& room);
    void StandStill(bool areStill); // while the player does without the crowd
    void ClearRooms();
    void Reset(); // for the new day

    std::array<Room, Out> rooms_;
    Troupe patrol_;
    Ref<Object> boss_;          // until he falls
    bool isBossBeaten_ = false; // on this visit
    bool areStill_ = false;
};

class YakuzaEventAreaTrigger : public ComponentOf<YakuzaEventAreaTrigger, PlayerTrigger> {
public:
    YakuzaEventManager::Place Area = YakuzaEventManager::Out;

    void Entered(Object& player) override;
    void Stays(Object& player) override;
    void Left(Object& player) override;
};

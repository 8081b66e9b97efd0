// Keeps somebody busy who has no timetable: a stroll near home, or something to do on the spot.
//   who.Add<RandomWalk>().RandomAnimeBase = {"training01", "shade_face_boy"};
#pragma once

#include "engine/objects/Object.h"

class RandomWalk : public ComponentOf<RandomWalk> {
public:
    std::vector<std::string> RandomAnimeBase; // states; a stroll is as likely as each of them
    float minCnt = 1;                         // seconds that are added to every wait
    float MinWalkSpd = 0.5f;
    bool WalkF = true; // goes for strolls; else it does the last thing again
    bool ImmediatelyStart = true;

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Destroyed() override;

private:
    void RandomCheckInvoke();
    void DoSomething();
    void Stroll();
    bool IsHome() const; // near it, on its ground and on foot
    void BeHome();
    void ReturnHome();
    void GetUpInTheMorning(); // and go home then
    void HoursPass();         // enough to be home again, from wherever the player has left it

    Ref<Object> GoalTrm;
    double left_ = 0; // when it was last home, or led by somebody
};

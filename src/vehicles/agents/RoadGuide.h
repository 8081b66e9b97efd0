// Leads a car with a mind to its target: straight, or along the roads where houses are between.
//   car.Add<RoadGuide>();   // its AgentController asks it
#pragma once

#include "vehicles/agents/RoadNet.h"

class RoadGuide : public ComponentOf<RoadGuide> {
public:
    float straightWithin = 60; // metres

    Vec3 HandleTo(const Object& target);             // where to head for now
    float SpeedAhead() const { return speedAhead_; } // metres a second that the next corners allow

private:
    void FindWay(const Object& target);
    float Room(Vec3 from, Vec3 to) const;
    bool IsFree(Vec3 to) const;
    bool IsBehindWalls(Vec3 to) const;
    Vec3 Past(Vec3 point, Vec3 onward, std::initializer_list<float> sides) const;
    Vec3 Straight(Vec3 to);
    float Ahead() const; // metres to where it heads
    void Follow();
    Vec3 AlongRoads();

    std::vector<RoadNet::Stop> way_; // from where it last looked
    double next_ = 0;                // when it looks again
    float speedAhead_ = 100;
    bool isStraight_ = false;
};

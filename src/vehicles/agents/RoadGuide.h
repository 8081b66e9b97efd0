// Leads a car with a mind to its target: straight, or along the roads where houses are between.
//   car.Add<RoadGuide>();   // its AgentController asks it
#pragma once

#include "vehicles/agents/RoadNet.h"

class RoadGuide : public ComponentOf<RoadGuide> {
public:
    float straightWithin = 60; // metres

    Vec3 HandleTo(const Object& target);             // where to head for now
    float SpeedAhead() const { return speedAhead_; } // metres a second that the next corners allow
    bool IsStraight() const { return isStraight_; }
    bool IsAtEnd() const { return isAtEnd_; } // of the roads; its target is somewhere beside them

private:
    void FindWay(const Object& target);
    float FreeTo(Vec3 to, uint32_t layers) const;
    Vec3 Past(Vec3 point, std::initializer_list<float> sides);
    void Follow();
    Vec3 AlongRoads();

    std::vector<RoadNet::Stop> way_; // from where it last looked
    double next_ = 0;                // when it looks again
    float speedAhead_ = 100;
    float side_ = 0; // metres to the right, past what stands in the way
    bool isStraight_ = false, isAtEnd_ = false;
};

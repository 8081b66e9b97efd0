// Keeps a little ahead of its car on the route, and the car drives after it.
#pragma once

#include "engine/objects/Object.h"

#include <deque>

class USR_Waypoint;

class USR_WaypointTracker : public ComponentOf<USR_WaypointTracker> {
public:
    static constexpr int kOrder = -10; // before the driver

    Ref<USR_Waypoint> waypointTarget, nextWaypointTarget; // that the car passes next
    float maxNearDistance = 2;                            // metres: is there
    float maxFullspeedAngle = 15;                         // degrees: no bend yet
    bool slowWaypoint = false;                            // the car is in a bend
    float Aside = 0; // metres to the right of the route, past what stands there

    void Set(); // sets out for waypointTarget from wherever the car is
    // The route from the car on, as corners, or what lies so far to the right of it.
    std::vector<Vec3> WayAhead(float metres) const { return WayAhead(metres, Aside); }
    std::vector<Vec3> WayAhead(float metres, float aside) const;
    float ToBend() const; // metres

    void Step() override;

private:
    Vec3 Car() const;
    bool HasReached() const;
    void Arrive();
    void PlanAhead();

    Vec3 from_;                         // the last one passed
    std::deque<Ref<USR_Waypoint>> way_; // from the target on
};

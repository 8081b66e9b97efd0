// Looks along the way of a traffic car for whatever it has to stop for: people, animals, cars,
// things, and signals that are not green.
#pragma once

#include "engine/objects/Object.h"

#include <limits>

class Collider;
class USR_TrafficLight;
class USR_WaypointTracker;
struct Query;

class USR_AICarObstacleSensor : public ComponentOf<USR_AICarObstacleSensor> {
public:
    static constexpr float kFree = std::numeric_limits<float>::infinity();

    Ref<USR_WaypointTracker> tracker;
    bool obstacleDetected = false;
    float Room = kFree;            // metres between the car and the obstacle
    float memoryDuration = 4;      // seconds
    int lastTrafficLightGroup = 0; // 1 or 2: has stopped the car, which minds no other then

    void Created() override;
    void Step() override;

private:
    using Way = std::vector<Vec3>;
    void Look();
    std::vector<Collider*> Within(Vec3 from, Vec3 ahead, float length, const Query& query) const;
    void ChooseLane();
    float ToThings(const Way& way) const;
    float ToLeftThings(const Way& way) const; // of which nobody takes care
    float ToSignals(const Way& way);
    float ToWalkers(const Way& way) const;
    bool Minds(const USR_TrafficLight& light);

    Vec3 size_;                      // as wide and high as the car
    float height_ = 0.7f, nose_ = 0; // metres above the road, and from the car's middle
    float speed_ = 0;
    double remembered_ = 0, blocked_ = 0;
    int phase_ = 0;
};

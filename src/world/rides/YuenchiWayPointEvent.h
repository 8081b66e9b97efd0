// The roller coaster's train: a round, a stop at the station, another round.
#pragma once

#include "engine/objects/Object.h"

class YuenchiWayPointEvent : public ComponentOf<YuenchiWayPointEvent> {
public:
    struct Rail {
        Vec3 at;
        Quat turn;
        float speed = 0; // of a train whose middle is here
    };
    std::vector<Rail> Track;          // a closed line
    float RailLength = 0.5f;          // metres
    float Station = 0;                // metres along the track, where the first car stops
    std::vector<Ref<Object>> JetBoat; // the cars

    void Created() override { PlaceCars(); }
    void Frame() override;

private:
    void OnJetCoasterStop();
    void Roll(float seconds);
    void PlaceCars();
    Rail RailAt(float metres) const; // from the station

    float gone_ = 0, speed_ = 0, waited_ = 0;
};

/*
 * Holds back walkers who in 1.5 seconds would be more than 0.8 metres onto the road.
 */
#include "vehicles/traffic/Kerb.h"

#include "engine/navigation/NavAgent.h"
#include "vehicles/traffic/Walk.h"

bool Kerb::Stops(const Object& who) const {
    constexpr float kSoon = 1.5f, kOnRoad = 0.8f; // seconds; metres
    const auto* agent = who.Get<NavAgent>();
    return agent && object->ToLocal(Walk(*agent).PlaceIn(kSoon)).z > kOnRoad;
}

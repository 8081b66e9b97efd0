// A point of the town's traffic routes. Where several follow, each car picks one of them.
#pragma once

#include "engine/objects/Object.h"

class USR_Waypoint : public ComponentOf<USR_Waypoint> {
public:
    std::vector<Ref<USR_Waypoint>> NextWaypoints;
};

#include "engine/navigation/NavAgent.h"

#include "engine/Log.h"

bool NavAgent::SetDestination(Vec3 point) {
    destination_ = point;
    status_ = NavStatus::Invalid;
    LogWarningOnce("no navigation mesh", "There is no navigation mesh: nobody finds a way.");
    return false;
}

void NavAgent::ForgetPath() { hasPath_ = isPending_ = false; }
bool NavAgent::Warp(Vec3) { return false; }
NavStatus NavAgent::PathStatus() const { return NavStatus::Invalid; }
std::vector<Vec3> NavAgent::Corners() const { return {}; }
float NavAgent::RemainingDistance() const { return 0; }
bool NavAgent::IsOnMesh() const { return false; }
void NavAgent::Enabled() {}
void NavAgent::Disabled() {}

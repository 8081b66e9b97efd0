/*
 * Holds the wishes and the state of one walker and answers questions about its path.
 * SetDestination only notes the goal as pending; corners and length are asked of Navigation anew
 * at each call, from route_ and status_.
 */
#include "engine/navigation/NavAgent.h"

#include "engine/Game.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/navigation/Walkers.h"

namespace {

Navigation& Here() { return Game::Instance().navigation; }

} // namespace

void NavAgent::SetDestination(Vec3 point) {
    destination_ = point;
    isPending_ = true;
}

void NavAgent::ForgetPath() {
    hasPath_ = isPending_ = false;
    status_ = NavStatus::Complete;
}

bool NavAgent::Warp(Vec3 point) {
    // The search comes first, so that a failed warp changes neither path nor place.
    const std::optional<Vec3> ground = Here().Nearest(point, 2, Kind);
    if (!ground) return false;
    ForgetPath();
    SetVelocity({});
    object->SetPosition(*ground);
    Lose();
    return true;
}

NavStatus NavAgent::PathStatus() const { return IsOnMesh() ? status_ : NavStatus::Invalid; }

std::vector<Vec3> NavAgent::Corners() const {
    if (!hasPath_) return {};
    return Here().PathOf(route_, status_).corners;
}

float NavAgent::RemainingDistance() const {
    return hasPath_ ? Here().PathOf(route_, status_).length : 0;
}

bool NavAgent::IsOnMesh() const {
    const Vec3 place = object->Position();
    // While the object stands exactly where it was left, the stored answer saves a search; a
    // floating one is too far above the mesh for the search to tell.
    if (Floats || (!isLost_ && place == place_)) return isOnMesh_;
    return Here().Nearest(place, kReach, Kind).has_value();
}

void NavAgent::Lose() {
    isLost_ = true;
    route_.polygons.clear();
}

void NavAgent::Enabled() {
    Lose();
    Here().walkers_->Join(*this);
}

void NavAgent::Disabled() { Here().walkers_->Leave(*this); }

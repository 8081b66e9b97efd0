#include "engine/navigation/Walkers.h"

#include "engine/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Pathfinder.h"

#include <algorithm>

namespace {

// Of all searches together; a hundred take less than a tenth of a millisecond. Most ways need
// fewer, one to the other end of a town a thousand.
constexpr int kStepsAFrame = 1000, kStepsToBegin = 20;
constexpr float kBeside = 0.25f; // metres: bodies come nearer to walls than the mesh does
constexpr float kFall = 1;       // metres: more is another floor
constexpr double kUnseen = 0.13; // seconds between the moves of somebody whom nobody sees

} // namespace

void Walkers::Join(NavAgent& agent) { members_.emplace_back(agent); }

void Walkers::Leave(NavAgent& agent) { std::erase(members_, Ref<NavAgent>(agent)); }

void Walkers::GroundChanged() {
    searcher_ = {}; // begins again
    for (const Ref<NavAgent>& member : members_) member->isStale_ = true;
}

void Walkers::GroundReplaced() {
    for (const Ref<NavAgent>& member : members_) member->Lose();
    GroundChanged();
}

std::vector<const NavAgent*> Walkers::Near(Vec3 point, float radius) const {
    std::vector<const NavAgent*> near;
    for (const Ref<NavAgent>& member : members_)
        if (Distance(member->place_, point) < radius) near.push_back(&*member);
    return near;
}

void Walkers::Advance(float seconds) {
    GatherAll();
    for (NavAgent* agent : now_) FindPlace(*agent, seconds);
    FindPaths();
    if (seconds > 0) {
        neighbours_.Clear(now_.size());
        for (size_t i = 0; i < now_.size(); ++i)
            if (now_[i]->isOnMesh_) neighbours_.Add(i, now_[i]->route_.at);
        ChooseMovers(seconds);
        for (NavAgent* agent : movers_) Steer(*agent, agent->behind_);
        for (NavAgent* agent : movers_) Move(*agent, std::exchange(agent->behind_, 0.f));
    }
    now_.clear();
}

// Whom nobody sees takes longer steps, each in a frame of its own.
void Walkers::ChooseMovers(float seconds) {
    movers_.clear();
    const double before = std::exchange(clock_, clock_ + double(seconds));
    for (size_t i = 0; i < now_.size(); ++i) {
        NavAgent& agent = *now_[i];
        const auto beat = [&](double at) { return std::floor(at / kUnseen + double(i % 8) / 8); };
        agent.behind_ += seconds;
        if (!agent.IsUnseen || !agent.MovesObject || beat(clock_) != beat(before))
            movers_.push_back(&agent);
    }
}

void Walkers::GatherAll() {
    for (const Ref<NavAgent>& member : members_) now_.push_back(&*member);
}

// Somebody else may have moved the object, or changed the ground below it.
void Walkers::FindPlace(NavAgent& agent, float seconds) const {
    const Vec3 place = agent.object->Position(), moved = place - agent.place_;
    agent.place_ = place;
    if (!agent.MovesObject && seconds > 0)
        agent.velocity_ = Length(moved) < 1 && !agent.isLost_ ? moved / seconds : Vec3{};
    if (agent.isStale_) CheckGround(agent);
    if (!agent.isLost_ && moved == Vec3{}) return;

    if (!agent.isLost_ && agent.isOnMesh_) {
        finder_.Move(agent.route_, place, agent.Kind);
        agent.beside_ = place - agent.route_.at;
        const bool isSameFloor = agent.Floats || std::abs(agent.beside_.y) < kFall;
        if (Across(agent.beside_) < kBeside && isSameFloor) return;
    }
    const NavSpot spot = SpotOf(agent);
    agent.isLost_ = false;
    agent.isOnMesh_ = bool(spot);
    if (!spot) return; // in the air, perhaps: the path waits
    agent.beside_ = place - spot.at;
    if (!agent.route_.polygons.empty() && agent.route_.polygons.front() == spot.polygon) {
        agent.route_.at = spot.at;
        return;
    }
    agent.route_ = {spot.at, spot.at, {spot.polygon}};
    agent.isPending_ |= agent.hasPath_;
    agent.hasPath_ = false;
}

NavSpot Walkers::SpotOf(const NavAgent& agent) const {
    constexpr float kDeepest = 20, kLayer = 1.5f * NavAgent::kReach; // metres
    const float below = agent.Floats ? kDeepest : 0;
    for (float depth = 0; depth <= below; depth += kLayer)
        if (const NavSpot spot =
                finder_.Nearest(agent.place_ - Vec3{0, depth, 0}, NavAgent::kReach, agent.Kind))
            return spot;
    return {};
}

void Walkers::CheckGround(NavAgent& agent) const {
    agent.isStale_ = false;
    // Now there may be a way for those who are on theirs to a closed door.
    agent.isPending_ |= agent.hasPath_ && agent.status_ == NavStatus::Partial;
    if (agent.isOnMesh_ && finder_.IsOpen(agent.route_, agent.Kind)) return;
    agent.Lose();
}

void Walkers::FindPaths() {
    if (searcher_ && !searcher_->IsRunning()) searcher_ = {};
    for (int steps = kStepsAFrame; steps > 0; steps -= kStepsToBegin) {
        if (!searcher_ && !BeginSearch()) return;
        if (!finder_.Continue(steps)) return;
        EndSearch();
    }
}

// For the next who waits, in turn, so that nobody waits for ever.
bool Walkers::BeginSearch() {
    const size_t count = now_.size(), first = nextSearcher_;
    for (size_t i = 0; i < count; ++i) {
        const size_t who = (first + i) % count;
        NavAgent& agent = *now_[who];
        if (!agent.isPending_) continue;
        nextSearcher_ = who + 1;
        searched_ = agent.destination_;
        if (agent.isOnMesh_ && finder_.Begin({agent.route_.at, agent.route_.polygons.front()},
                                             searched_, agent.Kind)) {
            searcher_ = agent;
            return true;
        }
        if (!finder_.HasMesh())
            LogWarningOnce("no navigation mesh",
                           "There is no navigation mesh: nobody finds a way.");
        agent.isPending_ = agent.hasPath_ = false;
        agent.status_ = NavStatus::Invalid;
    }
    return false;
}

void Walkers::EndSearch() {
    NavAgent& agent = *searcher_;
    searcher_ = {};
    NavRoute route;
    const NavStatus status = finder_.Finish(route);
    if (!agent.isPending_ || !agent.isOnMesh_) return; // it has changed its mind, or flies
    if (status != NavStatus::Invalid && route.at != agent.route_.at) {
        finder_.Move(route, agent.route_.at, agent.Kind); // it has walked on meanwhile
        const Vec3 off = route.at - agent.route_.at;
        if (Across(off) > 0.1f || std::abs(off.y) > kFall) return; // or is elsewhere: once more
    }
    agent.isPending_ = agent.destination_ != searched_;
    agent.status_ = status;
    agent.hasPath_ = status != NavStatus::Invalid;
    if (!agent.hasPath_) return;
    agent.route_ = std::move(route);
    agent.corner_ = agent.lookedFrom_ = agent.route_.at;
}

void Walkers::Move(NavAgent& agent, float seconds) const {
    if (!agent.isOnMesh_) return;
    CountPushing(agent, seconds);
    if (agent.MovesObject) {
        const Vec3 from = agent.route_.at;
        const Vec3 to = PushedApart(agent, from + agent.desired_ * seconds);
        if (to != from) finder_.Move(agent.route_, to, agent.Kind);
        agent.velocity_ = (agent.route_.at - from) / seconds;
        agent.velocity_.y = 0;
    }
    if (!agent.hasPath_) agent.route_.polygons.resize(1);
    Pose(agent, seconds);
}

void Walkers::Pose(NavAgent& agent, float seconds) const {
    const bool isMoved = agent.MovesObject && agent.velocity_ != Vec3{};
    const float turn = agent.TurnsObject ? TurnOf(agent, seconds) : 0;
    if (!isMoved && turn == 0) return;
    if (isMoved) {
        // Who began beside the mesh walks onto it rather than jump there.
        const float far = Length(agent.beside_), step = agent.Speed * seconds;
        const float above = agent.place_.y - agent.route_.at.y;
        agent.beside_ = far > step ? agent.beside_ * (1 - step / far) : Vec3{};
        // The surface stays level, until the ground rises above it.
        agent.Floats &= above > 0;
        if (agent.Floats) agent.beside_.y = above;
        agent.place_ = agent.route_.at + agent.beside_;
    }
    const Quat rotation = agent.object->Rotation();
    agent.object->SetPose(agent.place_, About({0, 1, 0}, turn) * rotation);
    agent.place_ = agent.object->Position(); // as it will read the next time
}

// Degrees towards the way of walking.
float Walkers::TurnOf(const NavAgent& agent, float seconds) {
    const Vec3 way = agent.desired_, now = agent.object->Forward();
    const float side = way.x * now.z - way.z * now.x, along = way.x * now.x + way.z * now.z;
    if (Across(way) < 0.1f || (along > 0 && std::abs(side) < 1e-4f)) return 0;
    const float off = std::atan2(side, along) * 180 / kPi;
    const float most = agent.AngularSpeed * seconds;
    // The last degrees take longer, so that a turn ends softly.
    return std::clamp(off * std::min(1.f, 8 * seconds), -most, most);
}

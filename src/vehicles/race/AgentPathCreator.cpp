/*
 * Leads the cars of a race along a path made from this object's children. StartTheRace samples the
 * path, gives each car a handle to steer for, and passes cars and path to the AgentRaceManager on
 * the same object, if there is one. From then on Frame moves each handle ahead of its car, within
 * a corridor round the path, reports progress, and puts stuck cars back on the road. Nearly all of
 * it rests on Nearest and on path_, which is filled at the start, hence the checks of isStarted_.
 */
#include "vehicles/race/AgentPathCreator.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/SmoothPath.h"

namespace {

constexpr float kPatience = 4;               // seconds
constexpr float kHeadway = 12, kRoom = 4.5f; // metres: made in that time, and free around it

} // namespace

void AgentPathCreator::AddNewAgent(AgentController& agent) {
    if (isStarted_) return LogWarning("You can't add more agents to the race once it's started");
    // The first car added by code replaces the list that was there; later ones join it.
    if (!std::exchange(hasOwnAgents_, true)) agents.clear();
    agents.emplace_back(agent);
}

void AgentPathCreator::PlayerSpawned(int at) {
    humanRacingAt = at;
    humanIsRacing = true;
}

void AgentPathCreator::Started() {
    if (LaunchAtStart) StartTheRace(1);
}

std::vector<Vec3> AgentPathCreator::GetPath() const {
    std::vector<Vec3> points;
    // The holder of the handles is a child too, and would become a point of the path if a race
    // were started again.
    for (const auto& point : object->Children())
        if (point.get() != handleHolder_.Get()) points.push_back(point->Position());
    if (points.size() >= 2) return SmoothPath(points, circuit, pathResolution);
    LogWarning("A path requires 4 or more control points to work correctly");
    // Two equal points rather than none, so that indexing and the modulo by the path's size still
    // work.
    return {object->Position(), object->Position()};
}

void AgentPathCreator::StartTheRace(int laps) {
    path_ = GetPath();
    if (!handleHolder_) handleHolder_ = object->AddChild("HandlesHolder");
    AssignHandels(agents);
    AssignHandels(policeAgents);
    isStarted_ = true;
    // Without a player the index is -1, and an open course is driven once, whatever number of laps
    // was asked for.
    if (auto* judge = object->Get<AgentRaceManager>())
        judge->InitiateRaceManager(agents, path_, humanIsRacing ? humanRacingAt : -1,
                                   circuit ? laps : 1, circuit);
}

void AgentPathCreator::AssignHandels(const std::vector<Ref<AgentController>>& to) {
    for (const Ref<AgentController>& agent : to)
        if (agent) {
            const Object& car = *agent->object;
            agent->target = handleHolder_->AddChild("HandleFor_" + car.name);
            agent->target->SetPosition(car.Position() + car.Forward());
        }
}

void AgentPathCreator::Frame() {
    if (!isStarted_) return;
    PathBased(agents, object->Get<AgentRaceManager>());
    // Police cars follow the path without a judge, so they get neither laps nor a place.
    PathBased(policeAgents, nullptr);
}

// Whoever will stay in the corridor keeps their line; the others are led to its edge.
void AgentPathCreator::PathBased(const std::vector<Ref<AgentController>>& all,
                                 AgentRaceManager* judge) {
    for (size_t i = 0; i < all.size(); ++i) {
        if (!all[i] || all[i]->isPolicing || !all[i]->object->IsActive()) continue;
        AgentController& agent = *all[i];
        const Vec3 ahead = agent.object->Position() + agent.object->Forward();
        const Vec3 soon =
            ahead + agent.velocity * (pathPridictionMultiplier * agent.strengths.pridictPath);
        const Spot current = Nearest(ahead), target = SkipAhead(Nearest(soon), current.point);
        // The index must be the car's place in agents, the list the judge got at the start, so
        // cars passed over above still use up their number.
        if (judge) judge->UpdateAgentsCurrentLapPosition(i, current.point, current.at);
        const Vec3 off = soon - target.at;
        // With a radius of 3, a point 2 metres off the path stays as it is, while one 5 metres off
        // is drawn in to 3, on the same side.
        const Vec3 goal = Length(off) > radius ? target.at + Normalize(off) * radius : soon;
        if (agent.target) agent.target->SetPosition(goal);
        PutRight(agent, current);
    }
    if (judge) judge->SortTheRacingAgents();
}

Vec3 AgentPathCreator::WayAt(size_t point) const {
    for (size_t next = point + 1; next < point + path_.size(); ++next) // some lie on each other
        if (const Vec3 way = path_[next % path_.size()] - path_[point]; Length(way) > 0.1f)
            return Normalize(way);
    // Reached when no other point is more than 0.1 metres away; a fixed direction avoids
    // normalizing next to nothing.
    return {0, 0, 1};
}

bool AgentPathCreator::IsAgainstTheWay(const Object& car) const {
    // Equal to about 107 degrees away from the course, so a car standing square across the road
    // does not count yet.
    constexpr float kAcross = -0.3f; // cosine: whoever comes out of a spin is not told
    return isStarted_ && Dot(car.Forward(), WayAt(Nearest(car.Position()).point)) < kAcross;
}

// A street is too narrow to turn round in: marshals do that for the computer's cars.
void AgentPathCreator::PutRight(const AgentController& agent, const Spot& current) {
    const auto* driver = agent.object->Get<AICarDriver>();
    auto* car = agent.object->Get<VehicleController>();
    if (!driver || !car || driver->controlledByPlayer) return;
    const Vec3 way = WayAt(current.point), at = agent.object->Position();
    Headway& last = headways_[agent.id()];
    last.seconds += Game::Instance().time.Delta;
    // Only metres along the way count, not sideways or backwards. After 12 of them, or after 8
    // seconds, measuring starts anew; between 4 and 8 seconds without them the car is due to be
    // moved, as soon as the spot is free.
    if (Dot(at - last.from, way) > kHeadway || last.seconds > 2 * kPatience) last = {at};
    const auto isInTheWay = [&](const Ref<AgentController>& other) {
        // The car itself is left out, or it would block its own return by standing near the spot.
        return other && other != &agent && other->object->IsActive() &&
               Distance(other->object->Position(), current.at) < kRoom;
    };
    if (last.seconds < kPatience || std::ranges::any_of(agents, isInTheWay)) return;
    car->PutAt(current.at, Facing(Level(way)));
    last = {current.at};
}

AgentPathCreator::Spot AgentPathCreator::Nearest(Vec3 to) const {
    Spot nearest;
    for (size_t i = 0; i < path_.size(); ++i) {
        const bool isLast = i + 1 == path_.size();
        const Vec3 a = path_[i], b = path_[!isLast ? i + 1 : circuit ? 0 : i - 1], way = b - a;
        const float length = Dot(way, way), share = length > 0 ? Dot(to - a, way) / length : 0;
        // The foot of the perpendicular, or the end b if that falls outside. From 0, 0, 0 to 10,
        // 0, 0 with the car at 4, 3, 0, share is 40 / 100 = 0.4 and the spot 4, 0, 0, 3 metres
        // away.
        const Vec3 at = share < 0 || share > 1 ? b : a + way * share;
        const float away = Distance(to, at);
        // On a tie the later segment wins, so at a shared corner the car already counts as being
        // on the next one.
        if (away <= nearest.away) nearest = {i, at, away};
    }
    return nearest;
}

AgentPathCreator::Spot AgentPathCreator::SkipAhead(Spot target, size_t current) const {
    // A great step back is a lap's end, not a look back: from point 98 to point 2 is 96 points,
    // left alone if resetFixThreshold is smaller.
    const bool looksBack =
        target.point < current && int(current - target.point) < resetFixThreshold;
    if (!oneWay || !looksBack) return target;
    // The modulo keeps the skip below one round, so a single subtraction brings the sum back into
    // the path.
    const size_t count = path_.size(), skipped = size_t(oneWaySkipPoint) % count;
    const size_t point = current + skipped;
    target.point = point < count ? point : point - count + 1;
    target.at = path_[target.point];
    return target;
}

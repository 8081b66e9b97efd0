// How walkers choose where to step.
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/navigation/Walkers.h"

namespace {

constexpr float kClose = 0.05f;     // metres: nobody stands more exactly
constexpr float kPatience = 3;      // seconds
constexpr float kForesight = 0.25f; // seconds

Vec3 LeftOf(Vec3 ahead) { return {-ahead.z, 0, ahead.x}; }

} // namespace

// After a second of pushing people make themselves thin, so that nothing stays jammed.
float Walkers::RoomOf(const NavAgent& agent) {
    return agent.Radius * std::clamp(2 - agent.pushing_, 0.35f, 1.f);
}

template <class F> void Walkers::ForNear(const NavAgent& agent, F use) const {
    neighbours_.ForNear(agent.route_.at, [&](size_t i) {
        const NavAgent& other = *now_[i];
        if (&other != &agent && std::abs(other.route_.at.y - agent.route_.at.y) < kStorey)
            use(other);
    });
}

void Walkers::Steer(NavAgent& agent, float seconds) const {
    Vec3 wish;
    agent.heading_ = {};
    if (agent.hasPath_ && agent.isOnMesh_ && !agent.isStopped_) wish = AlongPath(agent);
    if (agent.Avoids && !agent.squeezes_ && wish != Vec3{}) wish = PastOthers(agent, wish);
    if (!agent.MovesObject && wish != Vec3{}) wish = OnGround(agent, wish);
    // A body that somebody else moves may lag behind; that must not slow down the wish.
    const Vec3 now = agent.MovesObject ? agent.velocity_ : agent.desired_;
    const float change = Across(wish - now), most = agent.Acceleration * seconds;
    agent.desired_ = change > most ? now + (wish - now) * (most / change) : wish;
}

Vec3 Walkers::AlongPath(NavAgent& agent) const {
    if (!LookForCorner(agent)) {
        agent.hasPath_ = false;
        return {};
    }
    const Vec3 way = Level(agent.corner_ - agent.route_.at);
    const float far = Across(way);
    const float rest = far + agent.beyondCorner_ - std::max(agent.StoppingDistance, kClose);
    if (agent.beyondCorner_ == 0 &&
        (rest <= 0 || (agent.pushing_ > 0.7f && IsTaken(agent, agent.corner_)))) {
        agent.hasPath_ = false;
        return {};
    }
    agent.heading_ = way / std::max(far, 1e-3f);
    const float braking = std::min(3 * rest, std::sqrt(agent.Acceleration * std::max(rest, 0.f)));
    return agent.heading_ * std::min(agent.Speed, std::max(braking, 0.15f));
}

// Far from the next corner there is no need to look at the whole way each time, unless one does not
// get on: others may have pushed one aside, where a wall is in the way.
bool Walkers::LookForCorner(NavAgent& agent) const {
    const Vec3 at = agent.route_.at;
    const float enough = agent.pushing_ > 0 ? 0 : agent.IsUnseen ? 1 : 0.3f;
    if (Across(at - agent.lookedFrom_) < enough && Across(at - agent.corner_) > 0.5f) return true;
    Vec3 corners[4];
    const int count = finder_.Corners(agent.route_, corners, 4);
    agent.corner_ = corners[0];
    agent.beyondCorner_ = 0;
    for (int i = 1; i < count; ++i) agent.beyondCorner_ += Across(corners[i] - corners[i - 1]);
    agent.lookedFrom_ = at;
    return count;
}

// Does somebody stand there, and do those around leave no room nearer to it?
bool Walkers::IsTaken(const NavAgent& agent, Vec3 place) const {
    const float far = Across(agent.route_.at - place);
    float taken = 4 * agent.Radius * agent.Radius;
    bool isOccupied = false;
    ForNear(agent, [&](const NavAgent& other) {
        const float off = Across(other.route_.at - place);
        if (other.hasPath_ || off > far) return;
        taken += 4 * other.Radius * other.Radius;
        isOccupied |= off < other.Radius;
    });
    return isOccupied && taken > far * far * kPi / 2;
}

Vec3 Walkers::PastOthers(const NavAgent& agent, Vec3 wish) const {
    const float speed = Across(wish);
    const Vec3 ahead = wish / speed, left = LeftOf(ahead);
    float side = 0, pace = 1;
    ForNear(agent, [&](const NavAgent& other) {
        const Vec3 way = other.route_.at - agent.route_.at;
        const float far = Dot(way, ahead), off = Dot(way, left);
        const float gap = RoomOf(agent) + RoomOf(other) + 0.1f;
        if (far <= 0 || far > Neighbours::kReach || std::abs(off) > gap) return;
        const float near = 1 - far / Neighbours::kReach, along = Dot(other.velocity_, ahead);
        if (along < -0.1f) { // both give way to their left
            side += near * 1.2f;
        } else if (along < speed * 0.8f) { // slow or standing: past where there is room
            side += off > 0 ? -near : near;
            if (far < gap) pace = std::min(pace, 0.5f);
        } else if (far < gap + 0.2f) {
            pace = std::min(pace, 0.8f);
        }
    });
    const Vec3 way = ahead + left * std::clamp(side, -1.f, 1.f);
    return way * (speed * std::min(pace, 1 / Across(way)));
}

// Nothing else keeps a body on the mesh that somebody else moves: giving way to others, it would
// walk into the furniture beside.
Vec3 Walkers::OnGround(const NavAgent& agent, Vec3 wish) const {
    const NavSpot here{agent.route_.at, agent.route_.polygons.front()};
    const NavSpot there = finder_.Slide(here, agent.place_ + wish * kForesight, agent.Kind);
    const Vec3 way = Level(there.at - agent.place_) / kForesight;
    return way * std::min(1.f, agent.Speed / std::max(Across(way), 1e-3f));
}

Vec3 Walkers::PushedApart(const NavAgent& agent, Vec3 to) const {
    if (!agent.Avoids || agent.squeezes_) return to;
    ForNear(agent, [&](const NavAgent& other) {
        const Vec3 away = Level(to - other.route_.at);
        const float far = Across(away);
        const float room = RoomOf(agent) + RoomOf(other);
        if (!other.Avoids || far >= room || far < 1e-4f) return;
        // Who stands does not give way as readily.
        to += away * ((room - far) / far * (other.hasPath_ ? 0.3f : 0.6f));
    });
    return to;
}

void Walkers::CountPushing(NavAgent& agent, float seconds) const {
    const bool isBlocked =
        agent.heading_ != Vec3{} && Dot(agent.velocity_, agent.heading_) < agent.Speed * 0.3f;
    agent.pushing_ =
        std::clamp(agent.pushing_ + (isBlocked ? seconds : -2 * seconds), 0.f, kPatience);
    // Out of a crowd that stands in the way one gets through the middle of it.
    agent.squeezes_ = agent.pushing_ == kPatience || (agent.squeezes_ && agent.pushing_ > 0);
}

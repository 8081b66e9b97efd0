// Moves everybody who walks: along their ways and past one another.
#pragma once

#include "engine/navigation/Neighbours.h"
#include "engine/objects/Ref.h"

#include <vector>

class NavAgent;
class Pathfinder;
struct NavSpot;

class Walkers {
public:
    explicit Walkers(Pathfinder& finder) : finder_(finder) {}
    void Join(NavAgent& agent);
    void Leave(NavAgent& agent);
    void GroundChanged();  // in places
    void GroundReplaced(); // by another mesh
    std::vector<const NavAgent*> Near(Vec3 point, float radius) const;
    void Advance(float seconds);

private:
    void GatherAll();
    void ChooseMovers(float seconds);
    void FindPlace(NavAgent& agent, float seconds) const;
    NavSpot SpotOf(const NavAgent& agent) const; // on the mesh, where its object is now
    void CheckGround(NavAgent& agent) const;
    void FindPaths();
    bool BeginSearch();
    void EndSearch();
    void Steer(NavAgent& agent, float seconds) const;
    Vec3 AlongPath(NavAgent& agent) const;
    bool LookForCorner(NavAgent& agent) const;
    Vec3 PastOthers(const NavAgent& agent, Vec3 wish) const;
    Vec3 OnGround(const NavAgent& agent, Vec3 wish) const;
    bool IsTaken(const NavAgent& agent, Vec3 place) const;
    void Move(NavAgent& agent, float seconds) const;
    Vec3 PushedApart(const NavAgent& agent, Vec3 to) const;
    static float RoomOf(const NavAgent& agent);
    void CountPushing(NavAgent& agent, float seconds) const;
    void Pose(NavAgent& agent, float seconds) const;
    static float TurnOf(const NavAgent& agent, float seconds);
    template <class F> void ForNear(const NavAgent& agent, F use) const;

    Pathfinder& finder_;
    std::vector<Ref<NavAgent>> members_;
    std::vector<NavAgent*> now_;    // members_, while they are moved
    std::vector<NavAgent*> movers_; // those of them whose turn it is
    double clock_ = 0;
    Neighbours neighbours_;
    Ref<NavAgent> searcher_; // whose way is being found
    Vec3 searched_;
    size_t nextSearcher_ = 0;
};

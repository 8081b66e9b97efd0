// Ways and places on a navigation mesh, for every kind of walker (Detour).
#pragma once

#include "engine/navigation/NavRoute.h"
#include "engine/navigation/Navigation.h"

#include <span>

class dtNavMeshQuery;
class dtQueryFilter;

class Pathfinder {
public:
    Pathfinder();
    ~Pathfinder();
    void Use(const NavMesh* mesh);
    bool HasMesh() const { return hasMesh_; }
    void SetAreaCost(NavArea area, float cost, NavKinds kinds);

    NavSpot Nearest(Vec3 point, float radius, int kind) const;
    // As far as one gets in a straight line, along walls if need be.
    NavSpot Slide(NavSpot from, Vec3 to, int kind) const;
    NavRay Ray(NavSpot from, Vec3 to, int kind) const;

    // A way to the ground near the point, or as near as one can get.
    NavStatus Find(NavSpot from, Vec3 to, int kind, NavRoute& route) const;
    // The same a stretch at a time, for one walker after the other: a goal that cannot be reached
    // takes a look at the whole town. False if there is no ground at the goal.
    bool Begin(NavSpot from, Vec3 to, int kind);
    bool Continue(int& steps); // uses them up; true when done
    NavStatus Finish(NavRoute& route);

    bool IsOpen(const NavRoute& route, int kind) const;  // is all of it still there?
    void Move(NavRoute& route, Vec3 to, int kind) const; // along the ground, off the way if need be
    // The next corners, without the place where one stands. Answers how many.
    int Corners(const NavRoute& route, Vec3* corners, int most) const;

private:
    NavStatus Take(std::span<const uint32_t> way, NavSpot from, NavSpot end, NavRoute& route) const;
    void Mend(NavRoute& route, int kind) const;
    const dtQueryFilter& FilterOf(int kind) const;

    std::unique_ptr<dtNavMeshQuery> query_, search_, nearby_;
    NavSpot searchFrom_, searchTo_;
    std::unique_ptr<dtQueryFilter[]> filters_; // for each kind
    bool hasMesh_ = false;
};

// Everybody who finds the way on foot, and questions about ways.
#pragma once

#include "engine/navigation/NavGeometry.h"

#include <memory>
#include <optional>

class NavAgent;
class NavMesh;
class Pathfinder;
class Random;
class Walkers;
struct NavRoute;

enum class NavStatus { Complete, Partial, Invalid }; // partial: as near as one can get

struct NavPath {
    NavStatus status = NavStatus::Invalid;
    std::vector<Vec3> corners; // start and end, too
    float length = 0;
};

struct NavRay {
    bool isFree = false; // the end is reached in a straight line
    Vec3 end;            // or where the ground ends before
};

// Walkers have a kind from 0 to 15, which decides what doors and areas mean to them.
class Navigation {
public:
    Navigation();
    ~Navigation();

    // The ground of the scene. Without one, every request is invalid.
    void SetMesh(std::shared_ptr<NavMesh> mesh);
    NavMesh* Mesh() const { return mesh_.get(); }
    // How many metres of other ground one metre of this is worth, at least 1.
    void SetAreaCost(NavArea area, float cost, NavKinds kinds = kNavEverybody);

    std::optional<Vec3> Nearest(Vec3 point, float radius, int kind = 0) const;
    // Reachable on foot from the point.
    std::optional<Vec3> RandomAround(Vec3 point, float radius, Random& random, int kind = 0) const;
    NavPath PathBetween(Vec3 from, Vec3 to, int kind = 0) const;
    NavRay Ray(Vec3 from, Vec3 to, int kind = 0) const;

    std::vector<const NavAgent*> WalkersNear(Vec3 point, float radius) const; // seen or not

    void Advance(float seconds);

private:
    friend class NavAgent;
    NavPath PathOf(const NavRoute& route, NavStatus status) const;

    std::shared_ptr<NavMesh> mesh_;
    std::unique_ptr<Pathfinder> finder_;
    std::unique_ptr<Walkers> walkers_;
    int seenRevision_ = 0;
};

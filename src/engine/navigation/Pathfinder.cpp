/*
 * Finds places and ways on one Detour mesh, with a filter for each kind of walker. Three queries
 * share the mesh: one for whatever is answered at once, one whose search lasts over several calls,
 * and a small one for mending. Begin, Continue and Finish belong together in this order, and there
 * is one such search at a time, because its start and goal are kept here. A route begins with the
 * polygon stood on, and Move keeps it so.
 */
#include "engine/navigation/Pathfinder.h"

#include "engine/navigation/NavMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/DetourPathCorridor.h>

#include <array>

namespace {

constexpr int kKinds = 16;
constexpr int kNodes = 32768; // fewer end ways across a town early
constexpr int kNodesNearby = 256;
constexpr int kLongest = 1024; // polygons of a way
constexpr float kNearTarget = 2;

// Spots and routes hand their polygon numbers to Detour by pointer, and Detour can also be built
// with numbers of 64 bits.
static_assert(std::is_same_v<dtPolyRef, uint32_t>);

} // namespace

Pathfinder::Pathfinder()
    : query_(std::make_unique<dtNavMeshQuery>()), search_(std::make_unique<dtNavMeshQuery>()),
      nearby_(std::make_unique<dtNavMeshQuery>()),
      filters_(std::make_unique<dtQueryFilter[]>(kKinds)) {
    // Each kind has one bit, so kind 3 gets 8, and may enter polygons whose flags contain that
    // bit.
    for (int kind = 0; kind < kKinds; ++kind)
        filters_[size_t(kind)].setIncludeFlags(NavKinds(1 << kind));
}

Pathfinder::~Pathfinder() = default;

void Pathfinder::Use(const NavMesh* mesh) {
    hasMesh_ = mesh && dtStatusSucceed(query_->init(&mesh->Detour(), kNodes)) &&
               dtStatusSucceed(search_->init(&mesh->Detour(), kNodes)) &&
               dtStatusSucceed(nearby_->init(&mesh->Detour(), kNodesNearby));
}

void Pathfinder::SetAreaCost(NavArea area, float cost, NavKinds kinds) {
    // Detour guesses the rest of a way by its straight length. Ground cheaper than 1 would make
    // that guess too high, and the search could miss the best way.
    for (int kind = 0; kind < kKinds; ++kind)
        if (kinds >> kind & 1) filters_[size_t(kind)].setAreaCost(area, std::max(cost, 1.f));
}

const dtQueryFilter& Pathfinder::FilterOf(int kind) const {
    return filters_[size_t(std::clamp(kind, 0, kKinds - 1))];
}

NavSpot Pathfinder::Nearest(Vec3 point, float radius, int kind) const {
    NavSpot spot;
    if (!hasMesh_) return spot;
    const Vec3 reach = radius; // a box, so what is found may still be too far
    query_->findNearestPoly(&point.x, &reach.x, &FilterOf(kind), &spot.polygon, &spot.at.x);
    // The corner of a box with reach 2 is almost 3.5 away. Without a polygon the spot counts as
    // not found.
    if (spot && Distance(point, spot.at) > radius) spot.polygon = 0;
    return spot;
}

NavSpot Pathfinder::Slide(NavSpot from, Vec3 to, int kind) const {
    // A route of a single polygon is enough to move along; its first polygon afterwards is the one
    // arrived on.
    NavRoute route{from.at, from.at, {from.polygon}};
    Move(route, to, kind);
    return {route.at, route.polygons.front()};
}

NavRay Pathfinder::Ray(NavSpot from, Vec3 to, int kind) const {
    if (!from) return {.end = from.at};
    std::array<dtPolyRef, 256> passed;
    float share = 0;
    Vec3 normal;
    int count = 0;
    query_->raycast(from.polygon, &from.at.x, &to.x, &FilterOf(kind), &share, &normal.x,
                    passed.data(), &count, int(passed.size()));
    // The share is the part of the way before a wall, so 0.4 ends after 40 percent of it. If
    // nothing is hit, Detour answers with a huge number, hence the limit here and the test for
    // more than 1 below.
    NavRay ray{.end = Blend(from.at, to, std::min(share, 1.f))};
    // The ray is followed on the level only, so the height comes from the last polygon passed.
    if (count) query_->getPolyHeight(passed[size_t(count) - 1], &ray.end.x, &ray.end.y);
    ray.isFree = share > 1 && std::abs(ray.end.y - to.y) < kStorey;
    return ray;
}

NavStatus Pathfinder::Find(NavSpot from, Vec3 to, int kind, NavRoute& route) const {
    const NavSpot end = Nearest(to, kNearTarget, kind);
    if (!from || !end) return NavStatus::Invalid;
    std::array<dtPolyRef, kLongest> way;
    int count = 0;
    // If the goal cannot be reached, Detour gives the way to the polygon nearest to it; Take
    // recognises that by the last polygon.
    query_->findPath(from.polygon, end.polygon, &from.at.x, &end.at.x, &FilterOf(kind), way.data(),
                     &count, kLongest);
    return Take({way.data(), size_t(count)}, from, end, route);
}

NavStatus Pathfinder::Take(std::span<const uint32_t> way, NavSpot from, NavSpot end,
                           NavRoute& route) const {
    if (way.empty()) return NavStatus::Invalid;
    route = {from.at, end.at, {way.begin(), way.end()}};
    if (way.back() == end.polygon) return NavStatus::Complete;
    // The target moves to the last polygon reached, as the corners are later sought up to it.
    query_->closestPointOnPoly(way.back(), &end.at.x, &route.target.x, nullptr);
    return NavStatus::Partial;
}

bool Pathfinder::Begin(NavSpot from, Vec3 to, int kind) {
    searchFrom_ = from;
    searchTo_ = Nearest(to, kNearTarget, kind);
    // Without a mesh Nearest finds no goal, so the search is not touched.
    return from && searchTo_ &&
           !dtStatusFailed(search_->initSlicedFindPath(from.polygon, searchTo_.polygon, &from.at.x,
                                                       &searchTo_.at.x, &FilterOf(kind)));
}

bool Pathfinder::Continue(int& steps) {
    int taken = 0;
    // A search that failed is done as well: Finish then gets no polygons and answers Invalid. Of
    // 100 steps, a search that needs 30 leaves 70 to the next one.
    const bool isDone = !dtStatusInProgress(search_->updateSlicedFindPath(steps, &taken));
    steps -= taken;
    return isDone;
}

NavStatus Pathfinder::Finish(NavRoute& route) {
    std::array<dtPolyRef, kLongest> way;
    int count = 0;
    search_->finalizeSlicedFindPath(way.data(), &count, kLongest);
    return Take({way.data(), size_t(count)}, searchFrom_, searchTo_, route);
}

bool Pathfinder::IsOpen(const NavRoute& route, int kind) const {
    // Detour numbers a polygon anew when its tile is replaced, so old numbers are no longer valid.
    // A route without polygons counts as open.
    return hasMesh_ && std::ranges::all_of(route.polygons, [&](dtPolyRef polygon) {
               return query_->isValidPolyRef(polygon, &FilterOf(kind));
           });
}

// The route must have at least one polygon. On failure it stays as it was.
void Pathfinder::Move(NavRoute& route, Vec3 to, int kind) const {
    std::array<dtPolyRef, 16> visited;
    int count = 0;
    Vec3 end;
    const dtStatus status =
        query_->moveAlongSurface(route.polygons.front(), &route.at.x, &to.x, &FilterOf(kind),
                                 &end.x, visited.data(), &count, int(visited.size()));
    if (dtStatusFailed(status) || !count) return;
    const int length = int(route.polygons.size());
    // The merge puts the visited polygons in front and needs room for them. Stepping from 5 to 6
    // turns 5, 6, 7 into 6, 7; leaving by 8 to 9 gives 9, 8, 5, 6, 7, which is longer and is
    // therefore mended.
    route.polygons.resize(size_t(length + count));
    route.polygons.resize(size_t(dtMergeCorridorStartMoved(route.polygons.data(), length,
                                                           length + count, visited.data(), count)));
    // Moving along the surface does not give an exact height, so it is read from the polygon
    // arrived on.
    query_->getPolyHeight(route.polygons.front(), &end.x, &end.y);
    route.at = end;
    if (int(route.polygons.size()) > length) Mend(route, kind);
}

// Who left the way would walk back to where that happened: the first stretch is found anew. Behind
// a fence that stretch may lead through half the town: then it is not worth the search.
void Pathfinder::Mend(NavRoute& route, int kind) const {
    // Of 12 polygons the ninth is the joint, of 5 the last.
    const auto joint =
        route.polygons.begin() + std::min<ptrdiff_t>(8, std::ssize(route.polygons) - 1);
    Vec3 aim = route.target;
    if (*joint != route.polygons.back())
        query_->closestPointOnPoly(*joint, &route.at.x, &aim.x, nullptr);
    std::array<dtPolyRef, 32> way;
    int count = 0;
    nearby_->findPath(route.polygons.front(), *joint, &route.at.x, &aim.x, &FilterOf(kind),
                      way.data(), &count, int(way.size()));
    // The small query gives up after few nodes, and a way of more than 32 polygons is cut off.
    // Either may end before the joint, and then the old polygons stay, since they still connect.
    if (!count || way[size_t(count) - 1] != *joint) return;
    std::vector<uint32_t> mended(way.begin(), way.begin() + count);
    // The new stretch already ends with the joint, so the old way goes on behind it. The joint
    // points into the old polygons, which are replaced only afterwards.
    mended.insert(mended.end(), joint + 1, route.polygons.end());
    route.polygons = std::move(mended);
}

int Pathfinder::Corners(const NavRoute& route, Vec3* corners, int most) const {
    if (!hasMesh_ || route.polygons.empty()) return 0;
    constexpr int kMost = 256;
    std::array<Vec3, kMost> found;
    int count = 0;
    // Detour counts the start as a corner, so one more than wanted is asked for. Whatever lies
    // within a centimetre of the walker on the level is then skipped.
    query_->findStraightPath(&route.at.x, &route.target.x, route.polygons.data(),
                             int(route.polygons.size()), &found[0].x, nullptr, nullptr, &count,
                             std::min(most + 1, kMost));
    const auto end = found.begin() + count;
    const auto next = std::find_if(found.begin(), end,
                                   [&](Vec3 corner) { return Across(corner - route.at) > 0.01f; });
    return int(std::copy_n(next, std::min<ptrdiff_t>(end - next, most), corners) - corners);
}

/*
 * Turns a town's colliders into a navigation mesh with Recast and answers questions about walking
 * with Detour. The constructor gathers triangles and boxes, sorts them by the tiles they reach,
 * builds the tiles on several threads and joins them on one. Gathering has to come first, because
 * bounds, tile counts and bins are all derived from it, and the threads then only read them.
 * Later, places are matched with their nearest polygon; from there the code spreads along links to
 * find what can be reached, or measures the way between two places.
 */
#include "art/NavMesh.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <atomic>
#include <memory>
#include <thread>
#include <utility>

namespace art {

namespace {

constexpr float kCell = 0.2f, kCellHigh = 0.1f, kRadius = 0.3f, kHeight = 1.7f,
                kClimb = 0.4f; // climb: at least twice the highest step
// A tile is 192 cells of 0.2 m, 38.4 m, on each side.
constexpr int kTileCells = 192;
constexpr float kTileSize = kCell * float(kTileCells);
// The small addition keeps a quotient just below 4 from being cut to 3.
constexpr int kClimbCells = int(kClimb / kCellHigh + 0.01f);
// Blocked has to be 0, the value that Recast takes for ground that cannot be walked on.
enum Area : uint8_t { Blocked, Walk };

} // namespace

NavMesh::NavMesh(const town::Town& town) : mesh_(dtAllocNavMesh()) {
    Fill(town);
    Sort();
    std::vector<Tile> tiles(size_t(across_ * along_));
    std::vector<std::thread> pool;
    // The counter hands out each tile number once, and a thread writes only the element with that
    // number, so the tiles need no lock.
    std::atomic<int> next{0};
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        pool.emplace_back([&] {
            for (int k; (k = next++) < across_ * along_;)
                tiles[size_t(k)] = BuildTile(k % across_, k / across_);
        });
    for (std::thread& t : pool) t.join();
    // Tiles are added here, after all threads have ended, since this changes the shared mesh and
    // links neighbours. On success the mesh owns the data and frees it; on failure it is still
    // ours to free.
    for (const Tile& t : tiles)
        if (t.data && dtStatusFailed(mesh_->addTile(t.data, t.size, DT_TILE_FREE_DATA, 0, nullptr)))
            dtFree(t.data);
    query_.init(mesh_, 8192);
    filter_.setIncludeFlags(0xffff);
}

NavMesh::~NavMesh() { dtFreeNavMesh(mesh_); }

// All colliders; ramps become rows of thin columns, so that one can stand under stairs.
void NavMesh::Fill(const town::Town& town) {
    for (const town::SurfaceMesh& s : town.surfaces) {
        // All surfaces share one list of points, so their indices are shifted by what is already
        // there: after 100 points, index 0 becomes 100.
        const int first = int(points_.size() / 3);
        for (Vec3 p : s.points) points_.insert(points_.end(), {p.x, p.y, p.z});
        for (uint32_t i : s.triangles) triangles_.push_back(first + int(i));
    }
    using town::Collider;
    for (const Collider& c : town.colliders) {
        // Surfaces have come in as triangles above. Water is left out altogether and so is neither
        // floor nor obstacle.
        if (c.kind == Collider::Surface || c.layer == town::Layer::Water) continue;
        const uint8_t area = c.layer == town::Layer::Ground ? Walk : Blocked;
        const float yaw = Rad(c.yaw);
        if (c.kind == Collider::Box) {
            solids_.push_back({c.at, c.half, yaw, area});
            continue;
        }
        // Slices about a cell deep, two at least. For half.z 1 and half.y 0.5 there are ten: the
        // first lies at z -0.9 with its top at 0.05, the last at 0.9 with its top at 0.95 and its
        // foot at 0.45. Beneath the foot it is open.
        const int n = std::max(2, int(c.half.z * 2 / kCell));
        for (int i = 0; i < n; ++i) {
            const float z = c.half.z * (-1 + (2 * float(i) + 1) / float(n));
            const float top = std::max(c.half.y * 2 * (float(i) + 0.5f) / float(n), 0.02f),
                        foot = std::max(0.f, top - 0.5f);
            solids_.push_back(
                {c.at + Vec3{std::sin(yaw) * z, (foot + top) / 2 - c.half.y, std::cos(yaw) * z},
                 {c.half.x, (top - foot) / 2, c.half.z / float(n)},
                 yaw,
                 area});
        }
    }
}

template <class F>
void NavMesh::EachTile(Vec3 from, Vec3 to, F use) const { // whose border the box reaches
    // 1.1 m, which must not be less than the border that BuildTile adds around a tile, here 1 m.
    // Otherwise shapes just over the edge would be missing there and neighbouring tiles would not
    // fit together.
    const float margin = kRadius + 4 * kCell;
    auto tile = [](float v, float origin, int count) {
        return std::clamp(int(std::floor((v - origin) / kTileSize)), 0, count - 1);
    };
    for (int z = tile(from.z - margin, lo_.z, along_); z <= tile(to.z + margin, lo_.z, along_); ++z)
        for (int x = tile(from.x - margin, lo_.x, across_);
             x <= tile(to.x + margin, lo_.x, across_); ++x)
            use(size_t(z * across_ + x));
}

void NavMesh::Sort() {
    for (size_t i = 0; i + 2 < points_.size(); i += 3) {
        const Vec3 p{points_[i], points_[i + 1], points_[i + 2]};
        lo_ = Min(lo_, p), hi_ = Max(hi_, p);
    }
    for (const Solid& s : solids_) lo_ = Min(lo_, s.at - s.half), hi_ = Max(hi_, s.at + s.half);
    // Leaves space under the lowest and above the highest shape, so that there is headroom over
    // the topmost floor.
    lo_.y -= 1, hi_.y += 3;
    across_ = int(std::ceil((hi_.x - lo_.x) / kTileSize)),
    along_ = int(std::ceil((hi_.z - lo_.z) / kTileSize));
    triangleBins_.resize(size_t(across_ * along_));
    solidBins_.resize(size_t(across_ * along_));
    for (size_t t = 0; t < triangles_.size(); t += 3) {
        Vec3 from{1e9f}, to{-1e9f};
        for (size_t k = t; k < t + 3; ++k) {
            const float* p = &points_[size_t(triangles_[k]) * 3];
            from = Min(from, {p[0], p[1], p[2]}), to = Max(to, {p[0], p[1], p[2]});
        }
        // A bin keeps the place of the triangle's first index, not a count of triangles; BuildTile
        // takes three indices from there.
        EachTile(from, to, [&](size_t i) { triangleBins_[i].push_back(int(t)); });
    }
    for (size_t k = 0; k < solids_.size(); ++k) {
        // Half the diagonal covers the box however it is turned: halves of 3 and 4 reach 5.
        const float reach = std::hypot(solids_[k].half.x, solids_[k].half.z);
        EachTile(solids_[k].at - reach, solids_[k].at + reach,
                 [&](size_t i) { solidBins_[i].push_back(int(k)); });
    }
    // The fewest bits, but at least one, that can number all tiles; polygons get what is left of
    // the 22. A hundred tiles take 7 bits, which leaves 15, or 32768 polygons a tile.
    int bits = 1;
    while (1 << bits < across_ * along_) ++bits;
    dtNavMeshParams p{};
    for (size_t i = 0; i < 3; ++i) p.orig[i] = lo_[i];
    p.tileWidth = p.tileHeight = kTileSize;
    p.maxTiles = 1 << bits;
    p.maxPolys = 1 << (22 - bits); // references have 22 bits for both
    mesh_->init(&p);
}

// A box as full columns: cheaper than 12 triangles, and it leaves no walkable floor inside a closed
// house.
void NavMesh::AddColumn(rcContext& context, rcHeightfield& field, const Solid& s) const {
    const float c = std::cos(s.yaw), si = std::sin(s.yaw), grow = kCell * 0.25f;
    // Half sides of the upright rectangle around the turned box, which limits the cells to be
    // tried.
    const float rx = std::abs(c) * s.half.x + std::abs(si) * s.half.z,
                rz = std::abs(si) * s.half.x + std::abs(c) * s.half.z;
    // Heights in cells above the lowest point, rounded outwards: from 0.35 to 0.62 gives 3 to 7.
    // The hundredth absorbs rounding errors, and the top is at least one above the bottom, so that
    // a thin plate does not vanish.
    const int y0 = std::max(0, int((s.at.y - s.half.y - lo_.y) / kCellHigh + 0.01f)),
              y1 = std::clamp(int(std::ceil((s.at.y + s.half.y - lo_.y) / kCellHigh - 0.01f)),
                              y0 + 1, RC_SPAN_MAX_HEIGHT);
    const float left = field.bmin[0], front = field.bmin[2];
    const int x0 = std::max(0, int((s.at.x - rx - left) / kCell) - 1),
              x1 = std::min(field.width - 1, int((s.at.x + rx - left) / kCell) + 1);
    const int z0 = std::max(0, int((s.at.z - rz - front) / kCell) - 1),
              z1 = std::min(field.height - 1, int((s.at.z + rz - front) / kCell) + 1);
    for (int z = z0; z <= z1; ++z)
        for (int x = x0; x <= x1; ++x) {
            const float px = left + (float(x) + 0.5f) * kCell - s.at.x,
                        pz = front + (float(z) + 0.5f) * kCell - s.at.z;
            // Turns the middle of the cell into the box's own axes. A quarter of a cell is added
            // on each side, so that a wall 0.1 thick along the grid is as wide as a cell and
            // cannot slip between two middles.
            if (std::abs(px * c - pz * si) <= s.half.x + grow &&
                std::abs(px * si + pz * c) <= s.half.z + grow)
                rcAddSpan(&context, field, x, z, (unsigned short)y0, (unsigned short)y1, s.area,
                          kClimbCells);
        }
}

NavMesh::Tile NavMesh::BuildTile(int tx, int tz) const {
    rcContext context(false);
    // The radius comes to 2 cells and the border to 5. Walls beyond the edge must be known there,
    // because the floor is narrowed by the radius near them.
    const int radius = int(std::ceil(kRadius / kCell - 0.01f)), border = radius + 3,
              size = kTileCells + border * 2, tall = int(std::ceil(kHeight / kCellHigh));
    const float edge = float(border) * kCell;
    const float from[3] = {lo_.x + float(tx) * kTileSize - edge, lo_.y,
                           lo_.z + float(tz) * kTileSize - edge};
    const float to[3] = {from[0] + float(size) * kCell, hi_.y, from[2] + float(size) * kCell};
    rcHeightfield field;
    rcCreateHeightfield(&context, field, size, size, from, to, kCell, kCellHigh);
    const size_t bin = size_t(tz * across_ + tx);
    std::vector<int> corners;
    for (int t : triangleBins_[bin])
        corners.insert(corners.end(), &triangles_[size_t(t)], &triangles_[size_t(t)] + 3);
    const int count = int(corners.size() / 3);
    // One element more than there are triangles, so that the list is not empty in a tile of boxes
    // alone.
    std::vector<unsigned char> areas(size_t(count) + 1, Blocked);
    // Marks triangles of up to 42 degrees with a number of Recast's own, which the next line
    // replaces by ours; steeper ones stay blocked.
    rcMarkWalkableTriangles(&context, 42, points_.data(), int(points_.size() / 3), corners.data(),
                            count, areas.data());
    for (unsigned char& a : areas) a = a ? Walk : Blocked;
    if (count)
        rcRasterizeTriangles(&context, points_.data(), int(points_.size() / 3), corners.data(),
                             areas.data(), count, field, kClimbCells);
    for (int i : solidBins_[bin]) AddColumn(context, field, solids_[size_t(i)]);
    // First, obstacles no higher than a climb above walkable ground become walkable, which makes
    // steps passable. Then ledges and places without headroom are taken out.
    rcFilterLowHangingWalkableObstacles(&context, kClimbCells, field);
    rcFilterLedgeSpans(&context, tall, kClimbCells, field);
    rcFilterWalkableLowHeightSpans(&context, tall, field);
    rcCompactHeightfield compact;
    rcBuildCompactHeightfield(&context, tall, kClimbCells, field, compact);
    // Narrows the floor by the radius before regions are made, so that a way can be planned as if
    // the walker were a point.
    rcErodeWalkableArea(&context, radius, compact);
    rcBuildRegionsMonotone(&context, compact, border, 64, 400);
    rcContourSet contours;
    rcBuildContours(&context, compact, 1.3f, int(12 / kCell), contours);
    rcPolyMesh polygons;
    // A tile without any floor gives no data, and the constructor passes over it.
    if (!contours.nconts || !rcBuildPolyMesh(&context, contours, 6, polygons) || !polygons.npolys)
        return {};
    const std::unique_ptr<rcPolyMeshDetail, void (*)(rcPolyMeshDetail*)> detail(
        rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
    rcBuildPolyMeshDetail(&context, polygons, compact, kCell * 8, kCellHigh, *detail);
    for (int i = 0; i < polygons.npolys; ++i)
        polygons.flags[i] = 1; // 0 would hide the polygon from every filter
    dtNavMeshCreateParams p{};
    p.verts = polygons.verts, p.vertCount = polygons.nverts;
    p.polys = polygons.polys, p.polyAreas = polygons.areas, p.polyFlags = polygons.flags,
    p.polyCount = polygons.npolys, p.nvp = polygons.nvp;
    p.detailMeshes = detail->meshes, p.detailVerts = detail->verts,
    p.detailVertsCount = detail->nverts;
    p.detailTris = detail->tris, p.detailTriCount = detail->ntris;
    p.walkableHeight = kHeight, p.walkableRadius = kRadius, p.walkableClimb = kClimb;
    p.cs = kCell, p.ch = kCellHigh, p.buildBvTree = true, p.tileX = tx, p.tileY = tz;
    std::copy_n(polygons.bmin, 3, p.bmin);
    std::copy_n(polygons.bmax, 3, p.bmax);
    Tile tile;
    // The data is allocated by Detour and goes to the constructor, which hands it to the mesh.
    dtCreateNavMeshData(&p, &tile.data, &tile.size);
    return tile;
}

dtPolyRef NavMesh::PolygonAt(Vec3 at, float wide, float high, float* out) const {
    const float extent[3] = {wide, high, wide}, p[3] = {at.x, at.y + 0.2f, at.z};
    float nearest[3];
    dtPolyRef found = 0;
    query_.findNearestPoly(p, extent, &filter_, &found, nearest);
    // The search looks in a box around the place, so its find may lie in a corner and further off
    // than wide. That counts as nothing found, and out is left as it was.
    if (!found || std::hypot(nearest[0] - at.x, nearest[2] - at.z) > wide + 0.01f) return 0;
    if (out) std::copy_n(nearest, 3, out);
    return found;
}

void NavMesh::Flood(dtPolyRef from) {
    if (!from) return;
    std::vector<dtPolyRef> stack{from};
    // Polygons are noted when they go on the stack, not when they come off, so each is visited
    // once even where links form circles.
    reached_.insert(from);
    while (!stack.empty()) {
        const dtPolyRef r = stack.back();
        stack.pop_back();
        const dtMeshTile* tile;
        const dtPoly* polygon;
        std::as_const(*mesh_).getTileAndPolyByRefUnsafe(r, &tile, &polygon);
        for (unsigned i = polygon->firstLink; i != DT_NULL_LINK; i = tile->links[i].next)
            if (tile->links[i].ref && reached_.insert(tile->links[i].ref).second)
                stack.push_back(tile->links[i].ref);
    }
}

bool NavMesh::Reaches(Vec3 at, float wide) const {
    if (Reaches(PolygonAt(at, wide, 0.9f))) return true;
    // Twelve directions, 30 degrees apart, on two rings: up to 24 more places, each with a narrow
    // search of its own.
    for (float a = 0; a < 6.28f; a += 0.524f) // another polygon near by may be the reachable one
        for (float d : {wide * 0.5f, wide * 0.95f})
            if (Reaches(PolygonAt(at + Vec3{d * std::cos(a), 0, d * std::sin(a)}, 0.25f, 0.9f)))
                return true;
    return false;
}

double NavMesh::WayLength(Vec3 from, Vec3 to) const {
    float a[3], b[3];
    const dtPolyRef start = PolygonAt(from, 1.5f, 1, a), end = PolygonAt(to, 1, 0.8f, b);
    std::vector<dtPolyRef> path(2048);
    int count = 0, corners = 0;
    if (start && end)
        query_.findPath(start, end, a, b, &filter_, path.data(), &count, int(path.size()));
    // Detour also returns a path that only comes near the goal, so the last polygon has to be the
    // one asked for. -1 stands for no way, also where one end is off the mesh.
    if (!count || path[size_t(count) - 1] != end) return -1;
    std::vector<float> line(3 * 512);
    query_.findStraightPath(a, b, path.data(), count, line.data(), nullptr, nullptr, &corners, 512);
    double sum = 0;
    // Each corner takes three numbers, so the sum starts with the second one. Height counts too: 3
    // along and 4 up make 5.
    for (size_t i = 3; i < size_t(corners) * 3; i += 3)
        sum +=
            std::hypot(line[i] - line[i - 3], line[i + 1] - line[i - 2], line[i + 2] - line[i - 1]);
    return sum;
}

} // namespace art

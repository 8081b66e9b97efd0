/*
 * Keeps a Detour mesh of tiles in step with the ground. Geometry is sorted into tiles, Build makes
 * those whose hash differs from the one in tiles_, and Take puts them into the mesh, applies the
 * doorways and raises the revision. Prepare and Build only read the members, so they can run on
 * another thread, while the changes wait for Take on the caller's. Each update replaces the
 * additions of the last one; the ground in lasting_ stays below them.
 */
#include "engine/navigation/NavMesh.h"

#include "engine/Log.h"
#include "engine/navigation/TileBuilder.h"

#include <recastnavigation/DetourNavMesh.h>

#include <atomic>
#include <ranges>
#include <thread>

namespace {

// A polygon's number has 32 bits for its tile, its place in there, and how often that was renewed.
constexpr int kMostTiles = 1 << 12, kMostPolygons = 1 << 10;

size_t Cores() { return std::max(1u, std::thread::hardware_concurrency()); }

// The threads draw their numbers from one counter, so a slow tile does not hold up the rest. The
// caller works too, and the jthreads join at the end, before the counter goes.
template <class F> void InParallel(size_t count, size_t threads, F run) {
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t i; (i = next++) < count;) run(i);
    };
    std::vector<std::jthread> helpers;
    for (size_t i = 1; i < std::min(threads, count); ++i) helpers.emplace_back(work);
    work();
}

template <class T> void PutBefore(std::vector<T>& list, const std::vector<T>& others) {
    list.insert(list.begin(), others.begin(), others.end());
}

bool IsInside(const NavBox& box, Vec3 point, float margin) {
    const Vec3 off = Abs(Inverse(box.rotation) * (point - box.centre)) - box.half;
    return off.x < margin && off.y < margin && off.z < margin;
}

Vec3 MiddleOf(const dtMeshTile& tile, const dtPoly& polygon) {
    Vec3 sum;
    for (int i = 0; i < polygon.vertCount; ++i) {
        const float* corner = tile.verts + polygon.verts[i] * 3;
        sum += {corner[0], corner[1], corner[2]};
    }
    return sum / polygon.vertCount;
}

} // namespace

NavMesh::NavMesh(const NavGeometry& geometry, const NavSettings& settings,
                 const std::filesystem::path& file)
    : settings_(settings), mesh_(dtAllocNavMesh()), lasting_(SortIntoTiles(geometry, settings)),
      doorways_(geometry.doorways), lastingDoorways_(doorways_.size()) {
    dtNavMeshParams p{};
    // With the default settings a tile is 0.2 * 192 = 38.4 metres wide.
    p.tileWidth = p.tileHeight = settings.cell * float(settings.tileCells);
    p.maxTiles = kMostTiles;
    p.maxPolys = kMostPolygons;
    mesh_->init(&p);
    if (!file.empty()) Load(file);
    const size_t known = tiles_.size();
    std::vector<Place> gone;
    for (const auto& [place, tile] : tiles_)
        if (!lasting_.contains(place)) gone.push_back(place);
    // An empty tile has the key 0, which makes Set remove what was loaded for a place that has no
    // ground now.
    for (const Place& place : gone) Set(place, {});
    const int built = int(gone.size()) + Take(Build(lasting_, Cores()));
    if (file.empty() || !built) return;
    if (known)
        LogInfo(file.string() + " holds other ground: " + std::to_string(built) + " of " +
                std::to_string(tiles_.size()) + " tiles of the navigation mesh are built anew.");
    Save(file);
}

NavMesh::~NavMesh() {
    // The thread still reads the members.
    if (next_.valid()) next_.wait();
    dtFreeNavMesh(mesh_);
}

NavMesh::Next NavMesh::Prepare(const NavGeometry& added, size_t threads) const {
    std::map<Place, TileGeometry> touched = SortIntoTiles(added, settings_);
    const auto places = touched | std::views::keys;
    Next next{.places = {places.begin(), places.end()}, .doorways = added.doorways};
    // Tiles that held something last time get an entry even if nothing stands there now, or the
    // old things would stay in the mesh. The new places were copied before this, so they do not
    // include them.
    for (const Place& left : added_) touched[left];
    for (auto& [place, tile] : touched)
        if (const auto below = lasting_.find(place); below != lasting_.end()) {
            PutBefore(tile.triangles, below->second.triangles);
            PutBefore(tile.boxes, below->second.boxes);
            PutBefore(tile.regions, below->second.regions);
        }
    next.jobs = Build(touched, threads);
    return next;
}

int NavMesh::Update(const NavGeometry& added) {
    if (IsUpdating()) EndUpdate();
    return Take(Prepare(added, Cores()));
}

void NavMesh::BeginUpdate(NavGeometry added) {
    // The thread reads tiles_ and added_, so a running update is taken in before another begins.
    if (IsUpdating()) EndUpdate();
    // One thread is enough, and leaves the others to the game.
    next_ = std::async(std::launch::async,
                       [this, added = std::move(added)] { return Prepare(added, 1); });
}

int NavMesh::EndUpdate() { return Take(next_.get()); }

int NavMesh::Take(Next next) {
    added_ = std::move(next.places);
    // The lasting doorways stand first and keep what SetDoor gave them; only the added ones are
    // exchanged.
    doorways_.resize(lastingDoorways_);
    doorways_.insert(doorways_.end(), next.doorways.begin(), next.doorways.end());
    return Take(std::move(next.jobs));
}

std::vector<NavMesh::Job> NavMesh::Build(const std::map<Place, TileGeometry>& wanted,
                                         size_t threads) const {
    std::vector<Job> jobs;
    std::vector<const TileGeometry*> geometry;
    for (const auto& [place, tile] : wanted) {
        const uint64_t key = HashOf(tile, settings_);
        const auto old = tiles_.find(place);
        // An equal hash stands for the same geometry and settings, so the tile stays and does not
        // count as built.
        if (old != tiles_.end() && old->second.key == key) continue;
        jobs.push_back({place, {key, {}}});
        geometry.push_back(&tile);
    }
    InParallel(jobs.size(), threads, [&](size_t i) {
        jobs[i].tile.data = BuildTile(jobs[i].place, *geometry[i], settings_);
    });
    return jobs;
}

int NavMesh::Take(std::vector<Job> jobs) {
    // Always in this order, so that the mesh is the same each time.
    for (Job& job : jobs) Set(job.place, std::move(job.tile));
    // BuildTile is not told who may pass, so the doorways are applied again once all new tiles are
    // in.
    for (const NavDoorway& doorway : doorways_) Apply(doorway);
    if (!jobs.empty()) ++revision_;
    return int(jobs.size());
}

void NavMesh::Set(Place place, Tile tile) {
    // The old tile leaves the mesh before its bytes are replaced below, as Detour works on them in
    // place.
    mesh_->removeTile(mesh_->getTileRefAt(place.first, place.second, 0), nullptr, nullptr);
    if (!tile.key) {
        tiles_.erase(place);
        return;
    }
    // The mesh gets a pointer to these bytes and, with flags of 0, does not own them: they must
    // stay here as long as the tile is in the mesh. A tile without data is kept for its key, so
    // that it is not built again each time.
    Tile& kept = tiles_[place] = std::move(tile);
    if (kept.data.empty()) return;
    if (dtStatusFailed(mesh_->addTile(kept.data.data(), int(kept.data.size()), 0, 0, nullptr)))
        LogErrorOnce("navigation size", "The ground is too large for one navigation mesh: parts of "
                                        "it cannot be walked on.");
}

void NavMesh::SetDoor(uint64_t id, NavKinds mayPass) {
    for (NavDoorway& doorway : doorways_)
        if (doorway.id == id && doorway.mayPass != mayPass) {
            doorway.mayPass = mayPass;
            Apply(doorway);
            ++revision_;
        }
}

// The polygons in a doorway carry the kinds that may pass.
void NavMesh::Apply(const NavDoorway& doorway) {
    int low[2], high[2];
    const NavBox box = ThresholdOf(doorway, settings_);
    // The length of the half size reaches the farthest corner however the box is turned: 0.6, 1
    // and 0.2 give about 1.18 metres.
    const Vec3 reach = Length(box.half), from = box.centre - reach, to = box.centre + reach;
    mesh_->calcTileLoc(&from.x, &low[0], &low[1]);
    mesh_->calcTileLoc(&to.x, &high[0], &high[1]);
    for (int x = low[0]; x <= high[0]; ++x)
        for (int z = low[1]; z <= high[1]; ++z) {
            const dtMeshTile* tile = std::as_const(*mesh_).getTileAt(x, z, 0);
            if (!tile) continue;
            // A polygon's reference is this base with its index in the lowest bits.
            const dtPolyRef first = mesh_->getPolyRefBase(tile);
            for (int i = 0; i < tile->header->polyCount; ++i)
                if (tile->polys[i].getArea() == kNavThreshold &&
                    IsInside(box, MiddleOf(*tile, tile->polys[i]), settings_.cell))
                    mesh_->setPolyFlags(first | dtPolyRef(i), doorway.mayPass);
        }
}

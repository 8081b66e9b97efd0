/*
 * Answers questions about ways by first putting the point asked about on the mesh and then working
 * from that spot, so a point without ground near it gets an empty or invalid answer. The finder
 * has only a plain pointer to the mesh, which mesh_ keeps alive. Advance tells the walkers of
 * changed tiles before it moves them.
 */
#include "engine/navigation/Navigation.h"

#include "engine/navigation/NavMesh.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/navigation/Walkers.h"
#include "engine/time/Random.h"

namespace {

constexpr float kFromGround = 1; // metres that questions may be beside the mesh

} // namespace

Navigation::Navigation()
    : finder_(std::make_unique<Pathfinder>()), walkers_(std::make_unique<Walkers>(*finder_)) {}

Navigation::~Navigation() = default;

void Navigation::SetMesh(std::shared_ptr<NavMesh> mesh) {
    // The finder turns to the new mesh before mesh_ lets go of the old one, which may be destroyed
    // by that.
    finder_->Use(mesh.get());
    mesh_ = std::move(mesh);
    walkers_->GroundReplaced();
}

void Navigation::SetAreaCost(NavArea area, float cost, NavKinds kinds) {
    finder_->SetAreaCost(area, cost, kinds);
}

std::optional<Vec3> Navigation::Nearest(Vec3 point, float radius, int kind) const {
    const NavSpot spot = finder_->Nearest(point, radius, kind);
    return spot ? std::optional(spot.at) : std::nullopt;
}

std::optional<Vec3> Navigation::RandomAround(Vec3 point, float radius, Random& random,
                                             int kind) const {
    const NavSpot from = finder_->Nearest(point, kFromGround, kind);
    if (!from) return {};
    NavSpot best = from;
    for (int tries = 0; tries < 8; ++tries) {
        // The root spreads the wishes evenly over the disc: a share of 0.25 gives half the radius,
        // and that inner disc has a quarter of the area.
        const float turn = random.Range(0.f, 2 * kPi), far = radius * std::sqrt(random.Unit());
        const Vec3 wish = from.at + Vec3{std::sin(turn), 0, std::cos(turn)} * far;
        const NavSpot spot = finder_->Slide(from, wish, kind);
        // The spot started from may be up to a metre from the point, so a wish within the radius
        // of that spot can still be too far away.
        if (Distance(spot.at, point) > radius) continue;
        best = spot;
        // Whoever was stopped by a wall tries again, or walls would get all the visitors.
        if (Across(spot.at - wish) < 0.1f) break;
    }
    return best.at;
}

NavPath Navigation::PathOf(const NavRoute& route, NavStatus status) const {
    NavPath path{.status = status, .corners = std::vector<Vec3>(256)};
    // Corners leaves out the place stood on, so that goes in first, and 255 of the 256 are left
    // for the rest.
    path.corners[0] = route.at;
    path.corners.resize(size_t(1 + finder_->Corners(route, &path.corners[1], 255)));
    for (size_t i = 1; i < path.corners.size(); ++i)
        path.length += Distance(path.corners[i - 1], path.corners[i]);
    return path;
}

NavPath Navigation::PathBetween(Vec3 from, Vec3 to, int kind) const {
    NavRoute route;
    const NavStatus status =
        finder_->Find(finder_->Nearest(from, kFromGround, kind), to, kind, route);
    return status == NavStatus::Invalid ? NavPath{} : PathOf(route, status);
}

NavRay Navigation::Ray(Vec3 from, Vec3 to, int kind) const {
    const NavSpot start = finder_->Nearest(from, kFromGround, kind);
    return start ? finder_->Ray(start, to, kind) : NavRay{.end = from};
}

std::vector<const NavAgent*> Navigation::WalkersNear(Vec3 point, float radius) const {
    return walkers_->Near(point, radius);
}

void Navigation::Advance(float seconds) {
    if (mesh_ && mesh_->Revision() != seenRevision_) walkers_->GroundChanged();
    if (mesh_) seenRevision_ = mesh_->Revision();
    walkers_->Advance(seconds);
}

// Where on the coaster, the tower and the balloon people cry out.
#include "events/rides/YuenchiJetCoasterChatTrigger.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/movers/RunsNearby.h"
#include "world/rides/YuenchiKikyuMove.h"
#include "world/rides/YuenchiWayPointEvent.h"

namespace {

using Point = YuenchiJetCoasterChatTrigger;
using Cars = std::vector<Ref<Object>>;

constexpr Vec3 kUp{0, 1, 0}, kDown{0, -1, 0};

// By the points of the plan's track; 15.5 is half-way between two of them.
constexpr struct {
    // Ends up in Snum. The tower and the balloon use 0 and 11 as well, so a number counts only
    // together with the ride's type.
    int number;
    float at;
} kOnTrack[] = {{0, 1}, {1, 2}, {3, 4}, {4, 5}, {8, 8}, {9, 15.5f}, {10, 17}, {11, 21}};

constexpr struct {
    int number;
    float height; // of the cage, above where it waits
    Vec3 way;
    float reach;
} kOnTower[] = {{0, 37, kUp, 4}, {1, 28, kDown, 5}, {11, 0, kDown, 1.5f}};

constexpr struct {
    int number;
    Vec3 at, way;
} kOnFlight[] = {{0, {-82, 34, -208}, kUp}, {11, {-82, 14, -208}, kDown}};

// Holds what the talk points of the three rides share: the parent they hang under and the park's
// RunsNearby, where they are entered too.
struct Park {
    Object& points;
    RunsNearby& nearby;

    // Reach and Way differ by ride, so callers set them on the returned point; what a ride leaves
    // out keeps its default.
    Point& Add(Point::Type ride, int number, Vec3 at, const Cars& cars) const {
        Point& point = points.AddChild("Talk", at).Add<Point>([&](Point& its) {
            its.mType = ride;
            its.Snum = number;
            its.Cars = cars;
        });
        nearby.Parts.emplace_back(point);
        return point;
    }
};

// Blends the two track points around the given place: 15.5 takes points 15 and 16, half of each. A
// whole 21 still looks up point 22, with weight 0, so the track must have a point after the last
// entry.
Vec3 OnTrack(const TownSite& site, float at) {
    const auto point = [&](int i) {
        return site.Point("JetCoaster.path[" + std::to_string(i) + "]").Position();
    };
    const int before = int(at);
    return Blend(point(before), point(before + 1), at - float(before));
}

} // namespace

void FitRideTalk(const TownSite& site) {
    Object& rides = site.Thing("Attractions");
    Object& points = rides.AddChild("Talk of riders");
    const Park park{points, *site.Thing("Park").Get<RunsNearby>()};
    // A point on the coaster gets the whole train, while the cage and the balloon go in as lists
    // of one.
    const Cars& train = rides.GetBelow<YuenchiWayPointEvent>(Among::All)->JetBoat;
    for (const auto& [number, at] : kOnTrack)
        park.Add(Point::Type::JetCoaster, number, OnTrack(site, at), train).Reach = 8;
    Object& cage = site.Thing("YuenchiFreeFallCage");
    for (const auto& [number, height, way, reach] : kOnTower) {
        // Heights count from where the cage is now, so it must still be at its waiting place when
        // this runs.
        Point& point =
            park.Add(Point::Type::FreeFall, number, cage.Position() + kUp * height, {cage});
        point.Way = way;
        point.Reach = reach;
    }
    Object& balloon = *rides.GetBelow<YuenchiKikyuMove>(Among::All)->object;
    for (const auto& [number, at, way] : kOnFlight)
        park.Add(Point::Type::Balloon, number, at, {balloon}).Way = way;
}

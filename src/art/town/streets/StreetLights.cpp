// Lamps along the streets, and in the lanes the poles that carry wires.
#include "art/shapes/Forms.h"
#include "art/town/ground/Lines.h"
#include "art/town/streets/Streets.h"

#include <optional>

namespace art::town {

namespace {

struct Lights {            // lamps stand on both sides in turn, poles on one
    std::string_view road; // its id or its kind
    float step = 0;        // 0: there are none
    float aside = 0;       // of its edge
    bool arePoles = false;
};
// The first row that fits by id or kind wins. A row with only a name has step 0, which keeps lamps
// off a road that would otherwise get them for its pavement.
constexpr Lights kLights[] = {
    {"mall", 19, -0.3f},    // before the awnings
    {"yuenchi", 29, 0.25f}, // below a wall
    {"slope", 29, 0.8f},      {"lake3", 55, 0.8f}, {"terrace", 29, 0.8f}, {"chapel"}, {"paddy"},
    {"lane", 27, 0.2f, true},
};
constexpr Lights kByPavement{"", 29, 0.35f};

Lights LightsOf(const Road& road) {
    for (const Lights& lights : kLights)
        if (lights.road == road.id || lights.road == road.kind) return lights;
    // A road with neither a row nor a pavement gets step 0, and StreetLights passes over it.
    return road.walk > 0 ? kByPavement : Lights{};
}

bool IsOnOtherRoad(const Plan& plan, const Road& own, Vec3 at) {
    return std::ranges::any_of(plan.roads, [&](const Road& road) {
        const bool isNarrow = road.kind == "path" && road.width < 3.5f;
        // The road itself is told apart by its address, so the caller must pass the one in the
        // plan and not a copy.
        return &road != &own && !isNarrow && IsNear(road, at.x, at.z, 0.7f);
    });
}

// Nobody is to walk into a lamp before a door, or where something happens.
bool IsClear(const Plan& plan, Vec3 at) {
    constexpr float kRoom = 1.6f;
    const auto isBy = [&](float x, float z) { return std::hypot(x - at.x, z - at.z) < kRoom; };
    const auto isPointBy = [&](const Point& p) { return isBy(p.at.x, p.at.z); };
    const auto isZebraBy = [&](const Rect& zebra) { return zebra.Has(at.x, at.z, 1.8f); };
    const auto isDoorBy = [&](const House& house) {
        return std::ranges::any_of(house.entrances, [&](const Door& d) { return isBy(d.x, d.z); });
    };
    return !plan.IsOnPlaza(at.x, at.z) && std::ranges::none_of(plan.points, isPointBy) &&
           std::ranges::none_of(plan.zebras, isZebraBy) &&
           std::ranges::none_of(plan.houses, isDoorBy);
}

void StreetLamp(Site& site, Vec3 at, float yaw) {
    static const Structure kLamp = LampPost();
    site.Stand(kLamp, at.x, at.z, yaw);
    const float y = site.land.Height(at.x, at.z);
    site.Box({at.x - 0.13f, y, at.z - 0.13f}, {at.x + 0.13f, y + 3.5f, at.z + 0.13f},
             Layer::Furniture);
}

// Both Pole and Wires use these, so that wires end where the insulators are.
constexpr float kBars[] = {7.2f, 7.9f}, kInsulators[] = {-0.8f, -0.3f, 0.3f, 0.8f};

void Pole(Site& site, Vec3 foot, float yaw) {
    Mesh& m = site.Open(foot.x, foot.z).mesh[Solid];
    const Local at(m, Move(foot) * Turn(yaw));
    m.Ink(0xb5b0a8).Rod({0, 0, 0}, {0, 8.4f, 0}, 0.17f, 0.12f, 7);
    // A band slightly wider than the pole at that height, or it would vanish inside.
    m.Ink(0xf5cf4a).Rod({0, 0.3f, 0}, {0, 1.5f, 0}, 0.178f, 0.172f, 7, false);
    for (const float bar : kBars)
        m.Ink(pal::kIron).Box({-0.9f, bar, -0.05f}, {0.9f, bar + 0.09f, 0.05f});
    const Seen near(m, Mesh::Near);
    for (const float bar : kBars)
        for (const float x : kInsulators)
            m.Ink(pal::kWhite, Surface::Gloss)
                .Rod({x, bar + 0.09f, 0}, {x, bar + 0.26f, 0}, 0.045f, 0.035f, 5);
    m.Ink(0x9aa3ad, Surface::Satin).Rod({0, 6.0f, 0.32f}, {0, 6.9f, 0.32f}, 0.22f, 0.22f, 8);
    site.Box(foot - Vec3{0.17f, 0, 0.17f}, foot + Vec3{0.17f, 8, 0.17f}, Layer::Wall);
}

// Hangs eight wires between two poles, one for each insulator on each bar. Both ends are set
// across by the same yaw, that of the later pole.
void Wires(Site& site, Vec3 from, Vec3 to, float yaw) {
    constexpr int kPieces = 8;
    for (const float bar : kBars)
        for (const float x : kInsulators) {
            std::vector<Vec3> wire;
            for (int i = 0; i <= kPieces; ++i) {
                // Zero at both poles and 0.6 m in the middle, where t is 0.5. At the poles a wire
                // is 0.25 m above its bar, just under the top of the insulator.
                const float t = float(i) / kPieces, sag = 2.4f * t * (1 - t);
                wire.push_back(Away(Blend(from, to, t), yaw, 0, x) + Vec3{0, bar + 0.25f - sag, 0});
            }
            site.out.wires.push_back(std::move(wire));
        }
}

// The arm is drawn along z, and the light itself is set 1 m out in the same direction, where the
// bulb hangs.
void PoleLamp(Site& site, Vec3 foot, float yaw) {
    Mesh& m = site.Open(foot.x, foot.z).mesh[Solid];
    const Local at(m, Move(foot) * Turn(yaw));
    m.Ink(pal::kSteel, Surface::Satin).Rod({0, 5.0f, 0}, {0, 5.3f, 0.9f}, 0.035f, 0.03f, 5);
    m.Ink(pal::kLamp, Surface::Lamp).Ball({0, 5.22f, 1.0f}, {0.13f, 0.09f, 0.22f}, 7, 4);
    site.Lamp(Away(foot + Vec3{0, 5, 0}, yaw, 1), 0xffe0a8, 130, 12, false);
}

bool IsByHouse(const Plan& plan, Vec3 at) {
    return std::ranges::any_of(
        plan.houses, [&](const House& house) { return house.Bounds().Has(at.x, at.z, 0.5f); });
}

struct Post { // of a lamp or for wires
    Vec3 at;
    float yaw, side;
    int number;
};

// Walks along each stretch and keeps the places that are free. The first is 12 m from the start
// and the last more than 6 m before the end: with a step of 29, a stretch of 60 m has them at 12
// and 41. A stretch of 18 m or less gets none.
std::vector<Post> PostsAlong(const Plan& plan, const Road& road, const Lights& lights) {
    std::vector<Post> posts;
    int number = 0;
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        const Vec3 from = road.line[i], way = road.line[i + 1] - from;
        const float length = std::hypot(way.x, way.z), yaw = YawOf(way);
        if (length < 8) continue;
        // The step must be above zero here, or this would not end.
        for (float t = 12; t < length - 6; t += lights.step) {
            const float side = lights.arePoles || number % 2 ? 1 : -1;
            const Vec3 at =
                Away(from + way * (t / length), yaw, 0, side * (road.width / 2 + lights.aside));
            // Counts a place before it is judged, so that one left out doesn't upset the change of
            // sides. The count runs on over the bends of a road, and the first post has number 1.
            ++number;
            if (!IsOnOtherRoad(plan, road, at) && IsClear(plan, at))
                posts.push_back({at, yaw, side, number});
        }
    }
    return posts;
}

void Poles(Site& site, const std::vector<Post>& posts) {
    std::optional<Vec3> last;
    for (const auto& [at, yaw, side, number] : posts) {
        // A pole left out here is bridged by the wires of its neighbours.
        if (IsByHouse(site.plan, at)) continue;
        const Vec3 foot = site.land.At(at.x, at.z);
        Pole(site, foot, yaw);
        // With poles every 27 m on a straight road, one may be missing, since 54 is less than 60;
        // after two missing the wires break off.
        if (last && Length(Level(foot - *last)) < 60) Wires(site, *last, foot, yaw);
        // Every second place along the road has a lamp, on an arm turned a quarter from the lane's
        // direction.
        if (number % 2) PoleLamp(site, foot, yaw - 90);
        last = foot;
    }
}

} // namespace

void StreetLights(Site& site) {
    for (const Road& road : site.plan.roads) {
        const Lights lights = LightsOf(road);
        if (!lights.step) continue;
        const std::vector<Post> posts = PostsAlong(site.plan, road, lights);
        // Lamps are turned a quarter against their side, so those on opposite sides of a street
        // face opposite ways.
        if (lights.arePoles)
            Poles(site, posts);
        else
            for (const Post& post : posts) StreetLamp(site, post.at, post.yaw - post.side * 90);
    }
}

} // namespace art::town

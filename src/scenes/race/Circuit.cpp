/*
 * Lays a race track over four streets that form a rectangle, and sets up the race on it. The whole
 * course follows from the corners and the directions between them: barriers, stripes, arrow
 * boards, the racing line with its braking zones, and the streets handed out by CornersOfCircuit.
 * The points of the route are made first, in driving order, and then the judge, the path and the
 * starter are added to that same route object. The starter gets the grid places, the drivers and
 * the police.
 */
#include "scenes/race/Circuit.h"

#include "art/shapes/Palette.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/agents/LimitedSpeedZone.h"
#include "vehicles/race/AgentPathCreator.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/AgentRaceStarter.h"

namespace pal = art::pal;

namespace {

// Metres. One drives clockwise: all corners turn right.
constexpr float kHalfWidth = 3.72f; // to the barriers, which keep cars off lamps and signals
// In driving order: corner i is left along kWays[i], which leads to corner i + 1, and entered
// along kWays[i - 1]. The first is entered along kWayIn, which must equal the last way.
constexpr Vec3 kCorners[] = {{7.5f, 0, 6}, {7.5f, 0, 341.6f}, {240.4f, 0, 341.6f}, {240.4f, 0, 6}};
constexpr Vec3 kWays[] = {{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}}; // out of each corner
constexpr Vec3 kWayIn = {-1, 0, 0};                                      // into the first one

constexpr float kCut = 5; // of the inner corners, along both streets
constexpr float kBulge = 2.2f, kWidens = 40, kWide = 24, kRound = 4; // of the outer ones

// On the last street, between corners 3 and 0, where one drives towards -x. The grid, its yaw and
// the gate all count on that.
constexpr Vec3 kLine{122, 0, 6};
constexpr float kPaddockGate = 114, kGateWidth = 1.4f; // for people alone
constexpr float kGridBehind = 7, kGridStep = 6, kGridAside = 1.7f;
constexpr int kComputers = 6, kPolice = 2;
constexpr int kPoliceBehind = 3;   // places
constexpr float kPatrolSpeed = 92; // kilometres an hour: only whoever dawdles meets them

// Who race against the player, from the front of the grid.
constexpr const char* kDrivers[kComputers] = {"MobGirl_Drive_Compact", "MobMan_Syoubou",
                                              "MobGirl_Farm",          "MobMan_Drive_Sedan",
                                              "MobGirl_Drive_MiniBan", "MobMan_Drive_Keitora"};
constexpr Color kPaints[kComputers] = {0x4fa7e8, 0xf08a3c, 0x66b95a, 0xf5cf4a, 0xb48be0, 0x6fd0c8};

constexpr float kCurve = 15,
                kOutside = 1.3f; // of the racing line: its radius, and how far it swings out
constexpr float kStep = 10;      // from point to point

// The first zone ends where the second begins. A negative distance lies past the beginning of the
// curve, so the slow zone reaches 12 metres into it.
constexpr struct {
    float from, to; // metres before the curve begins
    float kmh;
} kBraking[] = {{62, 28, 85}, {28, -12, 46}};

void AddPoint(Object& route, Vec3 at) {
    // Numbered by how many children there are already, so nothing but points should become a child
    // of the route.
    route.AddChild("Point " + std::to_string(route.Children().size()), at);
}

// All keep to the outside, which leaves the inside to whoever overtakes.
void AddCorner(Object& route, Vec3 corner, Vec3 in, Vec3 out, float straight) {
    // For the first corner, at (7.5, 6), the turn moves out to (6.2, 4.7) and the middle of the
    // arc is (21.2, 19.7). The arc then runs from (21.2, 4.7) to (6.2, 19.7).
    const Vec3 turn = corner + (in - out) * kOutside, middle = turn + (out - in) * kCurve;
    const Vec3 begins = middle - out * kCurve, ends = middle + in * kCurve;
    for (const float degrees : {0.f, 30.f, 60.f, 90.f})
        AddPoint(route,
                 middle + (in * std::sin(Rad(degrees)) - out * std::cos(Rad(degrees))) * kCurve);
    const float length = straight - 2 * kCurve;
    const int steps = int(length / kStep);
    // Leaves out both ends, which are points of the two arcs already. The first street leaves
    // 338.2 - 30 = 308.2 metres, so 30 steps of about 10.3 and 29 points.
    for (int i = 1; i < steps; ++i)
        AddPoint(route, ends + out * (length * float(i) / float(steps)));
    for (const auto& [from, to, kmh] : kBraking) {
        // Hangs from the circuit rather than the route, to keep it from counting as a point. The
        // zone from 62 to 28 has its middle 45 metres before the curve.
        Object& zone = route.Parent()->AddChild("Corner", begins - in * ((from + to) / 2));
        zone.Add<LimitedSpeedZone>().maxSpeed = kmh;
        zone.Add<BoxCollider>([&](BoxCollider& box) {
            // Abs keeps the size positive for streets that run towards -x or -z. Here it is from -
            // to long and a metre wider than the road.
            box.Size = Abs(in) * (from - to) + Abs(out) * (2 * kHalfWidth + 1) + Vec3{0, 4, 0};
            box.SetTrigger(true);
        });
    }
}

// In red and white, a metre and a half each.
void AddBarrier(Object& to, Content& content, Vec3 from, Vec3 end) {
    constexpr float kPiece = 1.5f, kHigh = 0.7f, kThick = 0.16f, kSolid = 2.5f;
    const float length = Distance(from, end);
    art::Mesh mesh;
    // The last piece is cut to fit: 10 metres make six full pieces and one of a single metre.
    for (int i = 0; float(i) * kPiece < length; ++i)
        mesh.Ink(i % 2 ? pal::kWhite : pal::kVermilion, Surface::Gloss)
            .Box({-kThick / 2, 0, float(i) * kPiece},
                 {kThick / 2, kHigh, std::min(float(i + 1) * kPiece, length)}, art::kNoBottom);
    Object& barrier = to.AddChild("Barrier");
    // From here on the barrier's own z axis runs from one end to the other, as the mesh and the
    // box below assume.
    barrier.SetPose(from, Facing(end - from));
    content.models.AddMesh(barrier, std::move(mesh));
    barrier.Add<BoxCollider>([&](BoxCollider& box) {
        // The box stands 2.5 metres high, though only 0.7 can be seen, and has little friction, so
        // that cars slide along it.
        box.Center = {0, kSolid / 2, length / 2};
        box.Size = {kThick, kSolid, length};
        box.SetFriction(0.05f);
    });
}

// Stripes that come ever faster tell when to lift off the gas.
void AddStripes(Object& to, Content& content, Vec3 corner, Vec3 in) {
    constexpr float kFirst = 84, kLast = 45, kApart = 10, kCloser = 0.8f, kThick = 0.012f;
    art::Mesh mesh;
    mesh.Ink(0xf5cf4a);
    // Swapping x and z turns the direction across the road. The signs do not matter, as Abs takes
    // them off below.
    const Vec3 half = Vec3{in.z, 0, in.x} * (kHalfWidth - 0.5f) + in * 0.3f;
    float apart = kApart;
    // Stripes lie 84, 74, 66, 59.6 and so on before the corner, seven in all. The gaps shrink so
    // fast that together they stay below 50, so kLast must stay well above 34 or the loop would
    // not end.
    for (float ahead = kFirst; ahead > kLast; ahead -= apart, apart *= kCloser) {
        const Vec3 middle = corner - in * ahead;
        mesh.Box(middle - Abs(half), middle + Abs(half) + Vec3{0, kThick, 0}, art::kNoBottom);
    }
    content.models.AddMesh(to.AddChild("Stripes"), std::move(mesh));
}

// Tells whoever comes along where the corner leads.
void AddArrows(Object& to, Content& content, Vec3 corner, Vec3 in, Vec3 out) {
    constexpr float kHigh = 1.6f, kHalf = 0.5f, kWide = 2.4f, kThick = 0.05f, kApart = 1.5f;
    constexpr Vec3 kUp{0, 1, 0};
    // The outer barrier bulges to kHalfWidth + kBulge from the middle of the street, and the board
    // stands half a metre behind it.
    const Vec3 middle = corner + in * (kHalfWidth + kBulge + 0.5f) + kUp * kHigh;
    const Vec3 reach = Abs(out) * kWide + kUp * kHalf + Abs(in) * kThick;
    art::Mesh mesh;
    mesh.Ink(0x2b3f73, Surface::Gloss).Box(middle - reach, middle + reach);
    for (const float side : {-1.f, 1.f}) {
        const Vec3 post = middle + out * (side * (kWide - 0.3f)) + in * 0.1f;
        mesh.Rod(post - kUp * kHigh, post, 0.05f, 0.05f);
    }
    mesh.Ink(0xf5cf4a, Surface::Gloss);
    for (const float place : {-kApart, 0.f, kApart})
        for (const float end : {-1.f, 1.f}) {
            // Two rods meet in each tip, one from above and one from below. They lie on the face
            // turned to the oncoming cars and point along the way out.
            const Vec3 tip = middle - in * kThick + out * (place + 0.3f);
            mesh.Rod(tip - out * 0.6f + kUp * (end * 0.35f), tip, 0.08f, 0.08f);
        }
    content.models.AddMesh(to.AddChild("Arrows"), std::move(mesh));
}

// Corners are wider than the streets: the inner ones are cut off, the outer ones bulge.
std::vector<Vec3> Edge(bool isInner) {
    std::vector<Vec3> edge;
    for (size_t i = 0; i < std::size(kCorners); ++i) {
        const Vec3 out = kWays[i], in = i ? kWays[i - 1] : kWayIn;
        // The inner edge is shifted towards the way out and against the way in, the outer edge the
        // opposite way. For the first corner that gives (11.22, 9.72) and (3.78, 2.28).
        const Vec3 corner = kCorners[i] + (isInner ? out - in : in - out) * kHalfWidth;
        if (isInner) {
            // Two points for each corner, so the barrier between them cuts it off at a slant.
            edge.insert(edge.end(), {corner - in * kCut, corner + out * kCut});
            continue;
        }
        const Vec3 far = corner + (in - out) * kBulge;
        for (const Vec3 at : {corner - in * kWidens, far - in * kWide, far - in * kRound,
                              far + out * kRound, far + out * kWide, corner + out * kWidens})
            edge.push_back(at);
    }
    return edge;
}

void AddBarriers(Object& to, Content& content) {
    for (const bool isInner : {false, true}) {
        const std::vector<Vec3> edge = Edge(isInner);
        for (size_t i = 0; i < edge.size(); ++i) {
            // The remainder joins the last point to the first, so that each edge closes.
            const Vec3 from = edge[i], end = edge[(i + 1) % edge.size()];
            if (!isInner || i + 1 < edge.size()) {
                AddBarrier(to, content, from, end);
                continue;
            }
            // Only the last inner stretch gets here, the one along the street with the line. It
            // stops at x = 114.7 and goes on at 113.3.
            const Vec3 gate{kPaddockGate, 0, from.z}, half = kWayIn * (kGateWidth / 2);
            AddBarrier(to, content, from, gate - half);
            AddBarrier(to, content, gate + half, end);
        }
    }
}

// Chequered: a band on the road and a banner above it.
void AddLine(Object& line, Content& content) {
    constexpr float kSquare = 0.62f, kBanner = 5, kHigh = 1.24f;
    constexpr int kAcross = 12;
    art::Mesh mesh;
    // Twelve squares of 0.62 make 7.44 metres, exactly from barrier to barrier. Change kHalfWidth
    // and these have to change too.
    const float left = -kSquare * kAcross / 2;
    for (int row = 0; row < 2; ++row)
        for (int i = 0; i < kAcross; ++i) {
            const float z = left + kSquare * float(i), y = kBanner + kSquare * float(row);
            mesh.Ink((row + i) % 2 ? 0x2f2b3a : pal::kWhite);
            const float x = kSquare * float(row);
            // The same square is used twice: flat on the road, where rows follow each other along
            // it, and upright in the banner, where they are stacked.
            mesh.Box({x, 0, z}, {x + kSquare, 0.012f, z + kSquare}, art::kNoBottom);
            mesh.Box({-0.08f, y, z}, {0.08f, y + kSquare, z + kSquare});
        }
    const float post = kHalfWidth + 0.35f;
    for (const float z : {-post, post})
        mesh.Ink(pal::kVermilion, Surface::Gloss)
            .Rod({0, 0, z}, {0, kBanner + kHigh, z}, 0.12f, 0.1f);
    for (const float y : {kBanner, kBanner + kHigh})
        mesh.Ink(pal::kVermilion, Surface::Gloss).Rod({0, y, -post}, {0, y, post}, 0.07f, 0.07f);
    content.models.AddMesh(line, std::move(mesh));
}

AgentRaceManager& AddJudge(Object& circuit, Object& route, Content& content) {
    Object& line = circuit.AddChild("Line", kLine);
    AddLine(line, content);
    auto& judge =
        route.Add<AgentRaceManager>([&](AgentRaceManager& made) { made.finishTrigger = line; });
    // The two know each other: the judge has the line as its trigger, and the line reports to the
    // judge.
    line.Add<AgentRaceFinisher>().myRaceManager = judge;
    line.Add<BoxCollider>([](BoxCollider& box) {
        box.Size = {1, 6, 2 * kHalfWidth + 1};
        box.SetTrigger(true);
    });
    return judge;
}

// In two columns; the player starts last, where there is most to win.
Object& AddGridPlace(Object& circuit, int place) {
    const float yaw = -90, aside = place % 2 ? -kGridAside : kGridAside;
    // The circuit stands at the origin, so these are places in the scene. Place 0 is at x = 129
    // and z = 7.7, place 1 at x = 135 and z = 4.3.
    return circuit.AddChild("Grid " + std::to_string(place),
                            kLine + Vec3{kGridBehind + kGridStep * float(place), 0, aside},
                            {0, yaw, 0});
}

// They stand behind the grid, and come along.
Object& AddPolice(Object& circuit, AgentPathCreator& route) {
    Object& police = circuit.AddChild("Police");
    for (int i = 0; i < kPolice; ++i) {
        // Computers take places 0 to 5 and the player place 6. The police get 9 and 10, which
        // leaves two places empty between.
        const Object& place = AddGridPlace(circuit, kComputers + kPoliceBehind + i);
        const Ref<Object> car =
            AddProp(police, "Car/PatoCar(Compact)1", place.Position(), place.Angles().y);
        if (!car) continue;
        AgentController& agent = AgentRaceStarter::AddRacer(*car);
        car->Get<AICarDriver>()->maxSpeed = kPatrolSpeed;
        route.policeAgents.emplace_back(agent);
    }
    return police;
}

} // namespace

// Gives two rectangles for each corner, one along the way out and one back along the way in. They
// overlap at the corner and are wide enough for the bulge and the board's middle. Each runs from
// 6.42 metres behind the corner to 40 metres down the street.
std::vector<art::town::Rect> CornersOfCircuit() {
    constexpr float kHalf = kHalfWidth + kBulge + 0.5f;
    std::vector<art::town::Rect> streets;
    for (size_t i = 0; i < std::size(kCorners); ++i)
        for (const Vec3 way : {kWays[i], (i ? kWays[i - 1] : kWayIn) * -1}) {
            const Vec3 near = kCorners[i] - way * kHalf, far = kCorners[i] + way * kWidens,
                       aside = Vec3{way.z, 0, way.x} * kHalf;
            // Sorted by Min and Max, because far has the smaller coordinates when the street leads
            // towards -x or -z.
            const Vec3 lo = Min(near, far) - Abs(aside), hi = Max(near, far) + Abs(aside);
            streets.push_back({lo.x, lo.z, hi.x, hi.z});
        }
    return streets;
}

AgentRaceManager& AddCircuit(Scene& scene, Content& content) {
    Object& circuit = scene.Add("Circuit");
    AddBarriers(circuit, content);
    for (size_t i = 0; i < std::size(kCorners); ++i) {
        const Vec3 in = i ? kWays[i - 1] : kWayIn;
        AddStripes(circuit, content, kCorners[i], in);
        AddArrows(circuit, content, kCorners[i], in, kWays[i]);
    }
    Object& route = circuit.AddChild("Route");
    for (size_t i = 0; i < std::size(kCorners); ++i)
        AddCorner(route, kCorners[i], i ? kWays[i - 1] : kWayIn, kWays[i],
                  Distance(kCorners[i], kCorners[(i + 1) % std::size(kCorners)]) + 2 * kOutside);
    AgentRaceManager& judge = AddJudge(circuit, route, content);
    auto& path = route.Add<AgentPathCreator>([](AgentPathCreator& made) {
        made.LaunchAtStart = false;
        made.circuit = true;
        made.radius = 1;
        made.oneWay = true;
        made.oneWaySkipPoint = 10;
        made.resetFixThreshold = 50;
    });
    // The starter is filled through references to what was made above, so the path has to exist
    // before it: AddPolice enters its cars there.
    route.Add<AgentRaceStarter>([&](AgentRaceStarter& starter) {
        starter.initiateAtStart = true;
        starter.spawnAbove = 0.1f;
        starter.drivers.assign(std::begin(kDrivers), std::end(kDrivers));
        starter.paints.assign(std::begin(kPaints), std::end(kPaints));
        starter.policeHolder = AddPolice(circuit, path);
        for (int type = 0; type < 5; ++type)
            starter.carTypes.push_back("Scene/RaceCar" + std::to_string(type));
        // Made in the same order as kDrivers and kPaints, so that an index means the same in all
        // three.
        for (int place = 0; place < kComputers; ++place)
            starter.spawnPoints.emplace_back(AddGridPlace(circuit, place));
        starter.playerSpawnPoint = AddGridPlace(circuit, kComputers);
        starter.audioPlayer =
            route.Add<AudioSource>([](AudioSource& source) { source.Spatial = false; });
    });
    return judge;
}

// Walls and fences of the plan, and the gates in them.
#include "art/shapes/Forms.h"
#include "art/town/ground/Lines.h"
#include "art/town/streets/Streets.h"

#include <cassert>

namespace art::town {

namespace {

// Each bay stands level at the ground height of its middle, so this also limits how far a fence
// can part from sloping ground.
constexpr float kLongestBay = 12;

// A straight piece of a fence. It is drawn along z, from -half to half.
struct Bay {
    Vec2 middle;
    float half, height;
};

// Bushes of about 3 m in a row: a half of 6 gives 4 of them. Each runs 2 cm into the next, so that
// no slit shows between them.
void Hedge(Mesh& m, float half, Chance& dice) {
    const int bushes = std::max(1, int(half / 1.5f));
    const auto end = [&](int i) { return -half + 2 * half * float(i) / float(bushes); };
    for (int i = 0; i < bushes; ++i) {
        m.Ink(Mixed(0x62b356, 0x4f9f50, dice.Unit()));
        m.RoundBox({-0.27f, 0.71f, end(i)}, {0.27f, dice.Between(1.6f, 1.74f), end(i + 1) + 0.02f},
                   0.13f);
    }
    // The blossoms are only for the near mesh. They reach 0.32 m from the middle, 5 cm beyond the
    // leaves.
    const Seen near(m, Mesh::Near);
    for (float z = -half + 0.5f; z < half - 0.3f; z += dice.Between(0.7f, 2.2f))
        for (const float x : {-0.2f, 0.2f}) {
            m.Ink(dice.Unit() < 0.5f ? 0xff9ab8 : 0xffffff);
            m.Ball({x, dice.Between(0.95f, 1.5f), z}, {0.12f, 0.08f, 0.08f}, 5, 3);
        }
}

void WallWithHedge(Mesh& m, const Bay& bay) {
    m.Ink(0xe2c8a8).Box({-0.12f, -0.1f, -bay.half}, {0.12f, 0.62f, bay.half}, kNoBottom);
    m.Ink(pal::kWhite).Box({-0.16f, 0.62f, -bay.half}, {0.16f, 0.70f, bay.half});
    // Seeded by the place, so that a bay gets the same hedge each time. The 9000 keeps the sum
    // positive, as at (-100, -200), which gives 7300; turning a negative float into an unsigned
    // number is undefined.
    Chance dice(uint32_t(bay.middle.x * 3 + bay.middle.y * 7 + 9000));
    Hedge(m, bay.half, dice);
}

void CastleWall(Mesh& m, const Bay& bay) {
    const float half = bay.half;
    // The base goes 3 m down, so that it still meets the ground where that falls away along the
    // bay.
    m.Ink(pal::kDarkStone).Box({-0.64f, -3, -half}, {0.64f, 1.1f, half}, kNoBottom);
    m.Ink(pal::kWhite).Box({-0.4f, 1.1f, -half}, {0.4f, 3.5f, half});
    for (const float side : kSides) { // a roof, and the eaves beneath
        // Both the start and the direction along the wall change sign with the side. The second
        // half of the roof is thus the first one turned by 180 degrees, and its corners keep their
        // order, so both face outwards.
        const Vec3 top{0, 4.05f, side * half}, eaves{side * 0.95f, 3.35f, side * half},
            wall{side * 0.4f, 3.3f, side * half}, along{0, 0, -side * 2 * half};
        m.Ink(pal::kTile).Quad(eaves, eaves + along, top + along, top);
        m.Ink(Lighter(pal::kTile, 0.4f)).Quad(wall, wall + along, eaves + along, eaves);
    }
    m.Ink(0x3a4458).Box({-0.12f, 3.98f, -half}, {0.12f, 4.16f, half});
    // They pass through the whole wall and stand out 1 cm on both faces. A bay of 12 m gets four,
    // at -4.5, -1.5, 1.5 and 4.5; one of 2.5 m or less gets none.
    for (float z = -half + 1.5f; z < half - 1; z += 3) // loopholes
        m.Ink(0x3a3a48).Box({-0.41f, 2.0f, z}, {0.41f, 2.4f, z + 0.3f});
}

void WireFence(Mesh& m, const Bay& bay) {
    // Posts stand about 2 m apart and exactly at both ends: a bay of 4.8 m has a half of 2.4,
    // rounded to 2 gaps of 2.4 m. At least one gap is kept, so that a very short bay doesn't
    // divide by zero.
    const float half = bay.half, step = 2 * half / std::max(1.f, std::round(half));
    m.Ink(pal::kSteel, Surface::Satin);
    for (const float y : {0.5f, 0.95f, bay.height})
        m.Rod({0, y, -half}, {0, y, half}, 0.018f, 0.018f, 4, false);
    // The extra centimetre keeps the last post when the sum of the steps overshoots a little.
    for (float z = -half; z <= half + 0.01f; z += step)
        m.Box({-0.04f, 0, z - 0.04f}, {0.04f, bay.height + 0.05f, z + 0.04f});
}

struct Kind {
    std::string_view name;
    // The first is half the thickness of the collider. The second is what a gate that isn't main
    // takes from the fence beyond its own width.
    float thick, posts; // both posts of a gate
    void (*draw)(Mesh&, const Bay&);
};
// The names are those that the plan uses in Fence::kind. Only the wire fence is drawn to the
// plan's height; the other two have fixed shapes, though their colliders follow the plan as well.
constexpr Kind kKinds[] = {{"wall and hedge", 0.3f, 0.7f, WallWithHedge},
                           {"castle wall", 0.62f, 0.3f, CastleWall},
                           {"wire fence", 0.05f, 0.3f, WireFence}};

bool IsMain(Vec3 gate) { return gate.z > 7; } // it is that wide

// Where a stretch of the fence has no gate, in metres from its start.
std::vector<Vec2> ClosedParts(const Plan::Fence& fence, const Kind& kind, Vec2 from, Vec2 way) {
    // Begins with the whole stretch as one closed part, and every gate on it cuts a hole. Gates
    // may come in any order, since each is taken from what is left.
    const float length = Length(way);
    std::vector<Vec2> closed{{0, length}};
    for (const Vec3& gate : fence.gates) {
        const Vec2 off = Vec2{gate.x, gate.y} - from;
        const float along = Dot(off, way) / length,
                    aside = std::abs(off.x * way.y - off.y * way.x) / length;
        // The plan lists gates for the whole fence. One that is more than 0.6 m off this stretch,
        // or beyond its ends, belongs to another.
        if (aside > 0.6f || along < 0 || along > length) continue;
        // The hole is a little narrower than the gate with its posts, so that the fence ends
        // inside them. For a main gate of 8 m it reaches 4.875 m to each side, while the posts
        // reach 4.9 m.
        const float half = (gate.z + (IsMain(gate) ? 1.75f : kind.posts)) / 2;
        closed = Without(closed, along - half, along + half);
    }
    return closed;
}

void BuildBay(Site& site, const Kind& kind, const Bay& bay, float yaw) {
    const Vec3 foot = site.land.At(bay.middle.x, bay.middle.y);
    Mesh& m = site.Open(foot.x, foot.z).mesh[Solid];
    // Turns and moves all that is drawn while it lives, so the draw functions can work along z
    // around the origin.
    const Local at(m, Move(foot) * Turn(yaw));
    kind.draw(m, bay);
    site.Block(foot + Vec3{0, bay.height / 2, 0}, {kind.thick, bay.height / 2, bay.half}, yaw,
               Layer::Wall);
}

void BuildFence(Site& site, const Plan::Fence& fence) {
    // Every kind in the plan must have its row in kKinds, since the loop below uses what is found
    // here.
    const auto kind = std::ranges::find(kKinds, fence.kind, &Kind::name);
    assert(kind != std::end(kKinds));
    for (size_t i = 0; i + 1 < fence.line.size(); ++i) {
        const Vec2 from = fence.line[i], way = fence.line[i + 1] - from;
        const float length = Length(way), yaw = YawOf({way.x, 0, way.y});
        for (const Vec2 closed : ClosedParts(fence, *kind, from, way))
            for (float t = closed.x; t < closed.y - 0.01f;) {
                const float end = std::min(t + kLongestBay, closed.y);
                // The vector way has the full length of the stretch, so metres must be divided by
                // length first.
                const Vec2 middle = from + way * ((t + end) / 2 / length);
                BuildBay(site, *kind, {middle, (end - t) / 2, fence.height}, yaw);
                t = end;
            }
    }
}

// An opening between two posts. Its leaves slide aside.
struct Gate {
    Vec3 foot;
    float yaw, width, high;
    bool isMain;
    float Post() const { return isMain ? 0.45f : 0.2f; } // half as wide
    float Leaf() const { return isMain ? 3.9f : width - 0.1f; }
};

// The posts are drawn in the gate's own frame and turned by Stand. The colliders go straight to
// the site, so Away has to work out their places in the world.
void Posts(Site& site, const Gate& gate) {
    const float half = gate.Post(), high = gate.high;
    Structure b;
    for (const float side : kSides) {
        const float x = side * (gate.width / 2 + half);
        b.solid.Ink(gate.isMain ? 0xd9a58a : 0xe2c8a8)
            .Box({x - half, 0, -half}, {x + half, high, half});
        b.solid.Ink(pal::kWhite)
            .Box({x - half - 0.08f, high, -half - 0.08f},
                 {x + half + 0.08f, high + 0.15f, half + 0.08f});
        if (gate.isMain) {
            b.solid.Ink(pal::kLamp, Surface::Lamp).Ball({x, high + 0.38f, 0}, Vec3{0.22f}, 10, 7);
            b.lamps.push_back({{x, high + 0.5f, side * 0.1f}, pal::kLamp, 110, 10});
        }
        site.Block(Away(gate.foot + Vec3{0, high / 2, 0}, gate.yaw, 0, x), {half, high / 2, half},
                   gate.yaw, Layer::Wall);
    }
    site.Stand(b, gate.foot.x, gate.foot.z, gate.yaw);
}

int LeafModel(Site& site, const Gate& gate) {
    const float wide = gate.Leaf();
    char name[48];
    // The size is the name, to one decimal, so gates of the same size ask for the same model.
    std::snprintf(name, sizeof name, "Gate %.1f x %.1f", wide, gate.high);
    return site.Model(name, [&](Structure& b) {
        b.solid.Ink(pal::kMint, Surface::Satin);
        for (const float y : {0.12f, 1.2f})
            b.solid.Box({-wide / 2, y, -0.03f}, {wide / 2, y + 0.08f, 0.03f});
        // Bars about 0.22 m apart that end at both edges: a leaf of 3.9 m has 18 gaps of 0.217 m.
        for (float x = -wide / 2; x <= wide / 2 + 0.01f; x += wide / std::round(wide / 0.22f))
            b.solid.Box({x - 0.018f, 0.05f, -0.018f}, {x + 0.018f, 1.4f, 0.018f});
    });
}

Node Leaf(const Gate& gate, int model, float side) {
    // The two leaves of a main gate have their middles 2 m to either side, which leaves 0.1 m
    // between them. They hang in front of the posts, which are 0.45 or 0.2 m deep from the middle,
    // so that they can slide past.
    const float off = gate.isMain ? side * 2 : 0, slide = gate.isMain ? 4.4f : gate.width + 0.3f;
    Node leaf{side > 0 ? "GateR" : "GateL", 0, {off, 0, gate.isMain ? 0.52f : 0.34f}, 0, model};
    leaf.slide = {side * slide, 0, 0};
    leaf.colliders.push_back(
        {Collider::Box, Layer::Wall, {0, 0.7f, 0}, {gate.Leaf() / 2, 0.7f, 0.04f}});
    return leaf;
}

void BuildGate(Site& site, const Gate& gate, const std::string& id) {
    Posts(site, gate);
    const int model = LeafModel(site, gate);
    Mover mover{Mover::Gate, id, "", {}, {}};
    // This must be the first node: a leaf names its parent by index, and that index is 0.
    mover.nodes.push_back({"Gate", -1, gate.foot + Vec3{0, 0.01f, 0}, gate.yaw});
    mover.nodes.push_back(Leaf(gate, model, -1));
    if (gate.isMain) mover.nodes.push_back(Leaf(gate, model, 1));
    site.out.movers.push_back(mover);
}

// Tells which way a gate is to face. It looks only for a stretch along x at this z and doesn't
// compare x; for other gates the caller takes 90 degrees.
bool IsAlongX(const Plan::Fence& fence, float z) {
    for (size_t i = 0; i + 1 < fence.line.size(); ++i) {
        const Vec2 from = fence.line[i], to = fence.line[i + 1];
        if (std::abs(from.y - to.y) < 0.1f && std::abs(from.y - z) < 0.1f) return true;
    }
    return false;
}

void Gates(Site& site, const Plan::Fence& fence) {
    // The index is part of the gate's id, so a new order of gates in the plan changes their ids.
    for (size_t i = 0; i < fence.gates.size(); ++i) {
        const auto [x, z, width] = fence.gates[i];
        const bool isMain = IsMain(fence.gates[i]);
        BuildGate(site,
                  Gate{site.land.At(x, z), IsAlongX(fence, z) ? 0.f : 90.f, width,
                       isMain ? 2.2f : fence.height, isMain},
                  "Gate " + fence.id + " " + std::to_string(i));
    }
}

} // namespace

void Fences(Site& site) {
    for (const Plan::Fence& fence : site.plan.fences) {
        BuildFence(site, fence);
        if (fence.kind != "castle wall") Gates(site, fence); // the castle's is always open
    }
    // The school's name is on a wall beside the main gate.
    site.Sign(site.Open(90, 12), "school", "school", {89.4f, 0.85f, 12.0f}, 180, 0.6f, 0.1f);
    site.Sign(site.Open(-25, 286), "mines", "", {-22.2f, 0.5f, 285.9f}, 180, 0.42f, 0.09f);
}

} // namespace art::town

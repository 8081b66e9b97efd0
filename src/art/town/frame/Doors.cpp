/*
 * Fills a doorway with one or two leaves that can move, and paints outer doors for the distant
 * view. The width of the hole and the leaf of the building's look decide in HangLeaves between a
 * pair and a single leaf, and between turning and sliding; from that follow the drawing, the kind
 * of mover and its nodes. The leaf is drawn through site.Model under a name made of style and
 * size, and the finished mover goes to site.out.movers.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

constexpr float kThick = 0.02f; // half of it

// Of a leaf, whose foot is the origin.
struct Size {
    float half, high;
};

void DrawPaper(Structure& b, Size leaf) {
    constexpr Color kLattice = 0x6a4a34;
    const float x = leaf.half - 0.06f;
    Mesh& m = b.solid;
    m.Ink(kLattice, Surface::Satin).Box({-leaf.half, 0, -kThick}, {leaf.half, leaf.high, kThick});
    for (const float side : kSides) {
        // Where side is 1, the paper reaches from 0.020 to 0.024 and the bars from 0.020 to 0.028:
        // the lattice stands 4 mm proud, and their fronts do not share a plane.
        const float paper = side * (kThick + 0.002f), bar = side * (kThick + 0.004f);
        m.Ink(0xfff8e6, Surface::Satin)
            .Box({-x, 0.12f, paper - 0.002f}, {x, leaf.high - 0.08f, paper + 0.002f});
        m.Ink(kLattice, Surface::Satin);
        for (int i = 1; i < 4; ++i) {
            const float y = leaf.high * float(i) / 4;
            m.Box({-x, y, bar - 0.004f}, {x, y + 0.018f, bar + 0.004f});
        }
    }
}

void DrawPanels(Structure& b, Size leaf, Color color) {
    const float x = leaf.half - 0.13f;
    Mesh& m = b.solid;
    m.Ink(color, Surface::Satin).Box({-leaf.half, 0, -kThick}, {leaf.half, leaf.high, kThick});
    for (const float side : kSides) {
        const float z = side * kThick;
        m.Ink(Lighter(color, 0.16f), Surface::Satin);
        // The bare band from 0.85 to 1.05 is for the knob, which is also further out than the
        // panels' edge. The upper panel needs a leaf higher than 1.23.
        for (const auto& [low, high] : {std::pair{0.15f, 0.85f}, {1.05f, leaf.high - 0.18f}})
            m.Box({-x, low, z - 0.008f}, {x, high, z + 0.008f});
        m.Ink(pal::kGold, Surface::Gloss)
            .Ball({leaf.half - 0.09f, 0.98f, side * (kThick + 0.04f)}, Vec3{0.03f}, 7, 4);
    }
}
void DrawWood(Structure& b, Size leaf) { DrawPanels(b, leaf, 0xe2b888); }
void DrawFront(Structure& b, Size leaf) { DrawPanels(b, leaf, 0x9a5a3c); }

void DrawPane(Structure& b, Size leaf, Color color, float low) { // from there on it is of glass
    const float x = leaf.half - 0.08f, high = leaf.high - 0.1f;
    Mesh& m = b.solid;
    m.Ink(color, Surface::Satin);
    m.Box({-leaf.half, 0, -kThick}, {leaf.half, low, kThick});
    m.Box({-leaf.half, high, -kThick}, {leaf.half, leaf.high, kThick});
    m.Box({-leaf.half, low, -kThick}, {-x, high, kThick});
    m.Box({x, low, -kThick}, {leaf.half, high, kThick});
    Sheet(b.glass.Ink(pal::kGlass), -x, low, 2 * x, high - low, 0);
    m.Ink(pal::kIron, Surface::Satin);
    for (const float z : {-kThick, kThick}) // handles
        m.Box({leaf.half - 0.15f, 0.95f, z - 0.012f}, {leaf.half - 0.11f, 1.25f, z + 0.012f});
}
void DrawGlass(Structure& b, Size leaf) { DrawPane(b, leaf, 0xdfe4ea, 0.12f); }
void DrawSchool(Structure& b, Size leaf) { DrawPane(b, leaf, 0xe8c593, 0.92f); }

struct Style {
    const char* name;
    void (*draw)(Structure&, Size);
};

// The order counts: paper wins even for outer doors. A pair in a building with turning doors comes
// with turns false, so it falls through to glass outside and to the school's style inside.
Style StyleOf(const Frame& frame, const Frame::Hole& door, bool turns) {
    if (frame.look.leaf == Look::Paper) return {"paper", DrawPaper};
    if (turns) return door.isOuter ? Style{"front", DrawFront} : Style{"wood", DrawWood};
    if (door.isOuter || frame.look.leaf == Look::Automatic) return {"glass", DrawGlass};
    return {"school", DrawSchool};
}

int LeafOf(Site& site, const Style& style, float wide, float high) {
    char name[64];
    std::snprintf(name, sizeof name, "Door %s %.2f x %.2f", style.name, wide, high);
    return site.Model(name, [&](Structure& b) {
        // Leaves some play: of 0.9 by 2.0 there remain a half width of 0.446 and a height of 1.99.
        // As HangLeaves raises the foot by 4 mm, 6 mm stay free above.
        style.draw(b, {wide / 2 - 0.004f, high - 0.01f});
    });
}

Mover::Kind KindOf(const Frame& frame, const Frame::Hole& door, bool turns) {
    if (turns) return Mover::TurningDoor;
    return frame.look.leaf == Look::Automatic && door.isOuter ? Mover::AutomaticDoor
                                                              : Mover::SlidingDoor;
}

void HangLeaves(const Frame& frame, const Frame::Hole& hole) {
    constexpr float kSeen = 0.1f; // of a leaf that is open
    const float width = hole.hi - hole.lo, high = hole.y1 - hole.y0;
    const bool isPair = width > 1.25f, turns = frame.look.leaf == Look::Turn && !isPair;
    const float leaf = isPair ? width / 2 : width;
    const int model = LeafOf(frame.site, StyleOf(frame, hole, turns), leaf, high);
    // Counted before this door is added, so the first mover of a building gets 0. It tells apart
    // doors that lead to the same room.
    const auto number = std::ranges::count(frame.site.out.movers, frame.house.id, &Mover::building);
    Mover door{KindOf(frame, hole, turns),
               "Door " + frame.house.id + " " + (hole.room.empty() ? "front" : hole.room) + " " +
                   std::to_string(number),
               frame.house.id,
               {},
               {}};
    const Vec3 foot = WallOf(hole).At((hole.lo + hole.hi) / 2, hole.y0 + 0.004f);
    door.nodes.push_back({"Door", -1, foot, hole.yaw});
    if (turns) door.nodes.push_back({"Hinge", 0, {-leaf / 2, 0, 0}, 0, -1, {}, 95});
    const auto hang = [&](const char* name, float x, float yaw) {
        // Here turns is the index of the parent: 1 is the hinge, 0 the door itself. The nodes must
        // therefore be pushed in this order, the hinge right after the door.
        Node node{name, turns, {x, 0, 0}, yaw, model};
        // A single leaf of 0.9 slides by 0.8, so that 0.1 of it stays in the opening; those of a
        // pair go as far, with the sign reversed.
        if (!turns) node.slide = {isPair ? kSeen - leaf : leaf - kSeen, 0, 0};
        node.colliders.push_back(
            {Collider::Box, Layer::Wall, {0, high / 2, 0}, {leaf / 2, high / 2, 0.03f}});
        door.nodes.push_back(node);
    };
    hang("DoorL", turns ? leaf / 2 : isPair ? -leaf / 2 : 0, 0);
    if (isPair) hang("DoorR", leaf / 2, 180); // both have their handles in the middle
    frame.site.out.movers.push_back(door);
}

} // namespace

void DrawDoor(const Frame& frame, const Frame::Hole& door) {
    if (door.isOuter) { // from afar it is painted
        Mesh& m = frame.Shell();
        const Seen far(m, Mesh::Far);
        DrawFace(m.Ink(Darker(frame.look.frame, 0.35f), Surface::Window), WallOf(door),
                 AreaOf(door));
    }
    if (door.kind == Frame::Hole::Doorway) HangLeaves(frame, door);
}

} // namespace art::town

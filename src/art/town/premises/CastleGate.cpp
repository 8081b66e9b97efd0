/*
 * Builds a castle gate: towers on the parts of the house, a closed upper room with a roof across
 * the way, and two leaves that can turn. The leaves are handed to the site as a Mover with a tree
 * of nodes, whereas the rest is drawn directly.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Vec3 kMiddle{2, 0, 8}; // of the way, which leads east

void Towers(Outside& out) {
    for (const Part& tower : out.house.parts) {
        const Rect& q = tower.rect;
        out.Solid(q, tower.y0, tower.y1);
        out.carpenter.Box({q.x0, tower.y0 - 0.5f, q.z0}, {q.x1, tower.y1 - 2.2f, q.z1}, 0xb8b0a2);
    }
}

void UpperRoom(Outside& out) { // nobody gets in
    out.carpenter.Box({0.6f, 3.95f, -0.14f}, {3.4f, 6.55f, 16.14f}, pal::kWhite);
    out.carpenter.Box({0.4f, 3.75f, -0.2f}, {3.6f, 4.05f, 16.2f}, 0x5a4030);
    // Turned by 90 so that the roof's long half of 8.1 runs along z, like the room beneath it.
    const Local roof(out.m, Move(kMiddle + Vec3{0, 6.55f, 0}) * Turn(90));
    out.carpenter.Hip({0, 0, 0}, 8.1f, 1.35f, 2.4f, 6.4f, pal::kTile, 1.5f, 0.5f, 24);
}

void DrawLeaf(Structure& b) {
    constexpr float kBands[] = {0.5f, 1.8f, 3.1f};
    b.solid.Ink(0x6a4834).Box({-1.7f, 0, -0.09f}, {1.7f, 3.6f, 0.09f});
    for (const float y : kBands)
        b.solid.Ink(0x3a3434).Box({-1.7f, y, -0.11f}, {1.7f, y + 0.16f, 0.11f});
    b.solid.Ink(pal::kGold, Surface::Gloss);
    for (const float x : {-1.2f, 0.f, 1.2f})
        for (const float y : kBands)
            for (const float z : {-0.12f, 0.12f})
                b.solid.Ball({x, y + 0.08f, z}, {0.07f, 0.07f, 0.04f}, 6, 4);
}

void Leaves(Outside& out) {
    // The leaf is drawn once as a model, and both wings refer to it by its number.
    const int leaf = out.site.Model("Castle gate leaf", DrawLeaf);
    Mover gate{Mover::Gate,
               "Castle gate",
               out.house.id,
               {{"Gate", -1, out.At(kMiddle + Vec3{0, 0.01f, 0}), 90}},
               {}};
    for (const float side : kSides) {
        Node hinge{side < 0 ? "GateL" : "GateR", 0, {side * 3.45f, 0, 0}, 0};
        hinge.turn = side * 84;
        gate.nodes.push_back(hinge);
        // The wing hangs on the hinge just added, so the index is read after that push. Its centre
        // lies 1.72 back towards the middle, and as the leaf is 1.7 to each side, its edge stays
        // 0.02 clear of the hinge.
        const int parent = int(gate.nodes.size()) - 1;
        Node wing{side < 0 ? "LeafL" : "LeafR", parent, {-side * 1.72f, 0, 0}, 0, leaf};
        wing.colliders.push_back({Collider::Box, Layer::Wall, {0, 1.8f, 0}, {1.7f, 1.8f, 0.1f}});
        gate.nodes.push_back(wing);
    }
    out.site.out.movers.push_back(gate);
}

void Front(Outside& out) {
    Towers(out);
    UpperRoom(out);
    Leaves(out);
}

} // namespace

extern const Premises kCastleGate{.id = "castle_gate", .front = Front, .hasWalls = false};

} // namespace art::town

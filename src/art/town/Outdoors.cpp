/*
 * Places steps, benches, lamps and flowers on a Site and makes the bare shape of a spike. Things
 * go into the mesh that Open gives for a spot or are stood up through Put, which can also add a
 * block round them. Benches and lamps first look at what s.out already holds and give way, so the
 * order in which they are placed decides which remain.
 */
#include "art/town/Outdoors.h"

namespace art::town {

void Steps(Site& s, Vec3 foot, float yaw, float width, float run, float rise, Color c) {
    Mesh& m = s.Open(foot.x, foot.z).mesh[Solid];
    m.frame = Move(foot) * Turn(yaw);
    // A rise of 1.0 needs 1.0 / 0.17 = 5.9, so six steps of about 0.167. Even a low rise gets two.
    const int n = std::max(2, int(std::ceil(rise / 0.17f)));
    for (int i = 0; i < n; ++i) {
        // Over the slope beneath, but under the landing.
        const float top = rise * float(i + 1) / float(n) + (i + 1 < n ? 0.012f : -0.006f);
        const Vec3 lo{-width / 2, -0.4f, run * float(i) / float(n)},
            hi{width / 2, top, run * float(i + 1) / float(n)};
        m.Ink(i % 2 ? c : Lighter(c, 0.18f)).Box(lo, hi, kNoBottom);
        s.Block(Apply(m.frame, (lo + hi) / 2), (hi - lo) / 2, yaw, Layer::Steps);
    }
    // The frame must be cleared for whoever draws into this mesh next, but only after the loop,
    // since the blocks are placed through it.
    m.frame = {};
    const Vec3 mid = Away(foot, yaw, run / 2);
    // One slope from foot to landing over the blocks. It is given by its middle and half sizes,
    // hence the halves.
    s.Ramp({mid.x, foot.y + rise / 2, mid.z}, {width / 2, rise / 2, run / 2}, yaw);
}

void Put(Site& s, const Building& b, float x, float z, float yaw, Vec3 half) {
    s.Stand(b, x, z, yaw);
    // A half size of zero in x means that no block is wanted.
    if (half.x > 0) s.Block({x, s.land.Height(x, z) + half.y, z}, half, yaw, Layer::Furniture);
}

void PlaceBench(Site& s, float x, float z, float yaw) {
    // Built at the first call and then shared by the benches that follow.
    static const Building kB = Bench();
    for (const Spot& o : s.out.seats)
        if (std::hypot(o.at.x - x, o.at.z - z) < 1.9f) return; // another one stands here
    for (const auto& o : s.out.lamps)
        if (std::hypot(o.at.x - x, o.at.z - z) < 1.9f) return;
    Put(s, kB, x, z, yaw, {0.85f, 0.24f, 0.26f});
    // Three seats side by side. A bench at x = 12.7, z = -3.2 names them "bench.12,-3.0" to
    // "bench.12,-3.2", as u * 2 + 1 gives 0, 1 and 2.
    for (float u : {-0.5f, 0.f, 0.5f}) {
        const Vec3 p = Away({x, s.land.Height(x, z), z}, yaw, 0.05f, u);
        s.out.seats.push_back({"bench." + std::to_string(int(x)) + "," + std::to_string(int(z)) +
                                   "." + std::to_string(int(u * 2 + 1)),
                               p, yaw, "", 0.46f});
    }
}

void Lamp(Site& s, float x, float z, float yaw) {
    for (const Spot& o : s.out.seats)
        if (std::hypot(o.at.x - x, o.at.z - z) < 1.2f) return;
    static const Building kB = LampPost();
    Put(s, kB, x, z, yaw, {0.12f, 1.7f, 0.12f});
}

void Flowers(Site& s, Rect r, int count, uint32_t seed) {
    Chance dice(seed);
    Mesh& m = s.Open(r.Middle().x, r.Middle().y).mesh[Solid];
    m.lod = Mesh::Near;
    for (int i = 0; i < count; ++i) {
        const float x = dice.Between(r.x0, r.x1), z = dice.Between(r.z0, r.z1),
                    y = s.land.Height(x, z);
        m.Ink(dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kWhite,
                         Color(0xa07fe0), Color(0xff9ab8)}));
        m.Ball({x, y + 0.30f, z}, {0.12f, 0.10f, 0.12f}, 6, 3);
        // The stem starts 0.05 below the ground, so it does not float on a slope.
        m.Ink(pal::kLeaf).Rod({x, y - 0.05f, z}, {x, y + 0.24f, z}, 0.13f, 0.02f, 4, false);
    }
    m.lod = Mesh::Both;
}

void Spike(Mesh& m, Vec3 foot, Vec3 tip, float radius) {
    // Any two directions across the spike will do, but it must not run along the fixed vector, or
    // the cross product vanishes.
    const Vec3 along = Normalize(tip - foot), u = Normalize(Cross(along, {0.6f, 0.1f, 0.8f})),
               v = Cross(along, u);
    const Vec3 up{0, 1, 0};
    const uint32_t top = m.Put(tip, up, Lighter(m.color, 0.2f));
    for (const float a : {0.f, 2.1f, 4.2f})
        m.Put(foot + (u * std::cos(a) + v * std::sin(a)) * radius, up, Darker(m.color, 0.15f));
    // The tip was put first, so the three foot points follow it directly. The remainder closes the
    // ring, and the foot is left open.
    for (uint32_t i = 0; i < 3; ++i) m.Tri(top + 1 + i, top + 1 + (i + 1) % 3, top);
}

} // namespace art::town

/*
 * Puts up fences, steps, benches, lamps and flowers on the land. What is seen goes into the mesh
 * that Site opens for a spot; what is bumped into or walked on goes to Site separately, as blocks
 * and ramps, so a change of shape usually needs both. Benches enter their seats in site.out, and
 * later benches and lamps read them there to keep their distance, which makes the order of placing
 * matter.
 */
#include "art/town/places/Outdoors.h"

namespace art::town {

namespace {

// Measures over the ground only, so a difference in height does not count. An empty list is by
// nothing.
bool IsBy(const auto& things, float x, float z, float away) {
    return std::ranges::any_of(things, [&](const auto& thing) {
        return std::hypot(thing.at.x - x, thing.at.z - z) < away;
    });
}

// The y of a Vec2 is the z of the town. The post starts 0.2 below the ground so that no gap shows
// on a slope.
void FencePost(Site& site, Vec2 at, Color c, float high) {
    const float y = site.land.Height(at.x, at.y);
    site.Open(at.x, at.y)
        .mesh[Solid]
        .Ink(c)
        .Box({at.x - 0.07f, y - 0.2f, at.y - 0.07f}, {at.x + 0.07f, y + high + 0.1f, at.y + 0.07f},
             kNoBottom);
}

void Rails(Site& site, Vec2 from, Vec2 to, Color c, float high) {
    const float length = Length(to - from);
    // Bays come out near 3.2 long and fill the line evenly: a length of 10 gives 3 bays of 3.33.
    // Even the shortest line gets one.
    const int bays = std::max(1, int(std::round(length / 3.2f)));
    const auto post = [&](int i) { return from + (to - from) * (float(i) / float(bays)); };
    for (int i = 0; i < bays; ++i) {
        const Vec2 p = post(i), q = post(i + 1);
        // Only the near post of each bay is set, so corners do not get two. The very last one is
        // left to RailFence.
        FencePost(site, p, c, high);
        for (const float up : {high * 0.5f, high})
            site.Open(p.x, p.y).mesh[Solid].Rod(site.land.At(p.x, p.y) + Vec3{0, up, 0},
                                                site.land.At(q.x, q.y) + Vec3{0, up, 0}, 0.045f,
                                                0.045f, 4, false);
    }
    const Vec2 middle = (from + to) * 0.5f;
    site.Block(site.land.At(middle.x, middle.y) + Vec3{0, high / 2, 0},
               {0.06f, high / 2, length / 2}, YawOf({to.x - from.x, 0, to.y - from.y}),
               Layer::Wall);
}

} // namespace

void Steps(Site& site, Vec3 foot, float yaw, float width, float run, float rise, Color c) {
    Mesh& m = site.Open(foot.x, foot.z).mesh[Solid];
    const Local here(m, Move(foot) * Turn(yaw));
    // No step is higher than 0.17: a rise of 2.2 gives 13 steps of 0.169.
    const int count = std::max(2, int(std::ceil(rise / 0.17f)));
    for (int i = 0; i < count; ++i) {
        // Over the slope beneath, but under the landing.
        const float top = rise * float(i + 1) / float(count) + (i + 1 < count ? 0.012f : -0.006f);
        const Vec3 lo{-width / 2, -0.4f, run * float(i) / float(count)},
            hi{width / 2, top, run * float(i + 1) / float(count)};
        m.Ink(i % 2 ? c : Lighter(c, 0.18f)).Box(lo, hi, kNoBottom);
        site.Block(Apply(m.frame, (lo + hi) / 2), (hi - lo) / 2, yaw, Layer::Steps);
    }
    // The ramp is given by its middle and half sizes, hence half the rise and half the run.
    site.Ramp(Away(foot + Vec3{0, rise / 2, 0}, yaw, run / 2), {width / 2, rise / 2, run / 2}, yaw);
    // Under the slope there is no room, from whichever side one comes.
    const int props = int(run);
    // Slabs fill the space beneath, each 2 cm lower than the ramp at its low edge. With a run of
    // 3.6 and a rise of 2.2, the first spans 1.2 to 2.4 and is 0.71 high. The lowest share is left
    // out, as its height would be negative.
    for (int i = 1; i < props; ++i) {
        const float share = float(i) / float(props), half = rise * share / 2 - 0.01f;
        site.Block(Away(foot + Vec3{0, half, 0}, yaw, run * (share + 0.5f / float(props))),
                   {width / 2, half, run / float(props) / 2}, yaw, Layer::Ground);
    }
}

void Put(Site& site, const Structure& b, float x, float z, float yaw, Vec3 half) {
    site.Stand(b, x, z, yaw);
    site.Block(site.land.At(x, z) + Vec3{0, half.y, 0}, half, yaw, Layer::Furniture);
}

// Where nothing else stands already.
void PlaceBench(Site& site, float x, float z, float yaw) {
    static const Structure kBench = Bench();
    if (IsBy(site.out.seats, x, z, 1.9f) || IsBy(site.out.lamps, x, z, 1.9f)) return;
    Put(site, kBench, x, z, yaw, {0.85f, 0.24f, 0.26f});
    const std::string id = "bench." + std::to_string(int(x)) + "," + std::to_string(int(z)) + ".";
    for (const int seat : {0, 1, 2}) {
        const Vec3 at = Away(site.land.At(x, z), yaw, 0.05f, 0.5f * float(seat - 1));
        site.out.seats.push_back({id + std::to_string(seat), at, yaw, "", 0.46f});
    }
}

void Lamp(Site& site, float x, float z, float yaw) {
    static const Structure kLamp = LampPost();
    // Gives way to a seat within 1.2, so benches that matter more go first.
    if (!IsBy(site.out.seats, x, z, 1.2f)) Put(site, kLamp, x, z, yaw, {0.12f, 1.7f, 0.12f});
}

void RailFence(Site& site, std::initializer_list<Vec2> line, Color c, float high) {
    for (const Vec2* corner = line.begin(); corner + 1 < line.end(); ++corner)
        Rails(site, corner[0], corner[1], c, high);
    // `line` must hold at least one corner, as the last is read unchecked.
    FencePost(site, line.end()[-1], c, high);
}

void Flowers(Site& site, Rect r, int count, uint32_t seed) {
    Chance dice(seed);
    Mesh& m = site.Open(r.Middle().x, r.Middle().y).mesh[Solid];
    const Seen near(m, Mesh::Near);
    for (int i = 0; i < count; ++i) {
        const float x = dice.Between(r.x0, r.x1), z = dice.Between(r.z0, r.z1),
                    y = site.land.Height(x, z);
        m.Ink(dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kWhite,
                         Color(0xa07fe0), Color(0xff9ab8)}));
        m.Ball({x, y + 0.30f, z}, {0.12f, 0.10f, 0.12f}, 6, 3);
        m.Ink(pal::kLeaf).Rod({x, y - 0.05f, z}, {x, y + 0.24f, z}, 0.13f, 0.02f, 4, false);
    }
}

void Spike(Mesh& m, Vec3 foot, Vec3 tip, float radius) {
    // u and v span the plane across the spike. The odd fixed vector is there to be crossed with,
    // so a spike must not run parallel to it.
    const Vec3 along = Normalize(tip - foot), u = Normalize(Cross(along, {0.6f, 0.1f, 0.8f})),
               v = Cross(along, u);
    const Vec3 up{0, 1, 0};
    const uint32_t top = m.Put(tip, up, Lighter(m.color, 0.2f));
    for (const float a : {0.f, 2.1f, 4.2f})
        m.Put(foot + (u * std::cos(a) + v * std::sin(a)) * radius, up, Darker(m.color, 0.15f));
    // Counts on Put numbering the three foot corners right after the tip.
    for (uint32_t i = 0; i < 3; ++i) m.Tri(top + 1 + i, top + 1 + (i + 1) % 3, top);
}

} // namespace art::town

// The ground's cells, and the hills beyond the map.
#include "art/town/Jobs.h"

namespace art::town {

namespace {

// Beyond the raster the land rises into wooded hills that fade into the sky.
void Horizon(Site& site) {
    const Plan& p = site.plan;
    // The raster has nx by nz points, hence one cell fewer each way; x1 and z1 are its last
    // points.
    const float x0 = p.gridX, z0 = p.gridZ, x1 = x0 + p.cell * float(p.nx - 1),
                z1 = z0 + p.cell * float(p.nz - 1);
    auto height = [&](float x, float z) {
        // The nearest point on the raster gives the height to start from, and d is the distance to
        // it. Within the raster d is 0.
        const float cx = std::clamp(x, x0, x1), cz = std::clamp(z, z0, z1),
                    d = std::hypot(x - cx, z - cz);
        const float edge = site.land.RasterHeight(cx, cz), t = Ramp(0, 500, d);
        float hills = 70 + 45 * std::sin(x * 0.0041f + 1.1f) * std::cos(z * 0.0037f) +
                      26 * std::sin(x * 0.011f + z * 0.009f) +
                      12 * std::sin(x * 0.023f - z * 0.019f);
        // The sea stays open, behind a shore with bays.
        const float shore = p.shore + 70 * std::sin(x * 0.0043f) + 32 * std::sin(x * 0.013f + 2);
        // Towards greater z the land rises from the sea bed at -30 to 3 at the shore. The hills
        // begin at the shore and have their full height only 420 behind it.
        const float low = p.IsInland() ? 4 : Blend(-30.f, 3.f, Ramp(shore - 70, shore + 30, z));
        hills *= p.IsInland() ? 0.5f : Ramp(shore, shore + 420, z);
        // At the border the height is exactly the raster's, so the two meet. Just outside it drops
        // by half a metre, and that drop is gone where the blend is complete, 500 out.
        return Blend(edge, low + std::max(hills - 4, 0.f), t) - (d > 0 ? 0.5f * (1 - t) : 0);
    };
    // As fine as the woods and the shore, for the map shows them from above.
    constexpr float kGrain = 50, kWide = 1000, kFarther[] = {1200, 1500};
    const auto lines = [&](float from, float to) {
        // Rounding down stretches the steps a little: a span of 820 gets 16 steps of 51.25. The
        // first and last line thus fall on the raster's edges, which the test for inner cells
        // relies on. The span must be at least 50, or this is 0 and the division below fails.
        const int inside = int((to - from) / kGrain);
        std::vector<float> all;
        for (int i = 0; i <= inside; ++i) all.push_back(Blend(from, to, float(i) / float(inside)));
        const auto addPair = [&](float out) { all.push_back(from - out), all.push_back(to + out); };
        for (float out = kGrain; out <= kWide; out += kGrain) addPair(out);
        for (const float out : kFarther) addPair(out);
        // The pairs were appended left and right in turn, but the loops below take neighbours as
        // the two sides of a cell.
        std::ranges::sort(all);
        return all;
    };
    const std::vector<float> xs = lines(x0, x1), zs = lines(z0, z1);
    Mesh& m = site.cells["horizon"].mesh[Ground];
    site.cells["horizon"].near = 60;
    for (size_t i = 0; i + 1 < xs.size(); ++i)
        for (size_t k = 0; k + 1 < zs.size(); ++k) {
            // The raster's own cells are drawn by the other ground jobs.
            if (xs[i] >= x0 && xs[i + 1] <= x1 && zs[k] >= z0 && zs[k + 1] <= z1) continue;
            Vec3 q[4];
            int n = 0;
            for (const Vec2 v : {Vec2{xs[i], zs[k]},
                                 {xs[i + 1], zs[k]},
                                 {xs[i + 1], zs[k + 1]},
                                 {xs[i], zs[k + 1]}})
                q[n++] = {v.x, height(v.x, v.y), v.y};
            uint32_t first = 0;
            for (int v = 0; v < 4; ++v) {
                const float e = 12, x = q[v].x, z = q[v].z;
                // The slope is measured over 24 metres with the same height function, not from the
                // triangles, so cells that don't share their vertices still shade alike along a
                // common edge.
                const Vec3 normal{height(x - e, z) - height(x + e, z), 2 * e,
                                  height(x, z - e) - height(x, z + e)};
                const float far = Ramp(0, 1100, std::max({x0 - x, x - x1, z0 - z, z - z1}));
                Color c = Mixed(0x6fae5c, 0x86bf68,
                                0.5f + 0.5f * std::sin(x * 0.03f) * std::cos(z * 0.027f));
                c = Mixed(c, 0x55853f, 0.6f * Ramp(-0.25f, 0.45f, Woodedness(x, z)));
                // Where the ground lies more than 1.5 below zero, it takes the colours of sand and
                // water and gets no haze.
                const float deep = -q[v].y; // like the bed within the map
                c = deep > 1.5f ? Mixed(0xece0b8, 0x6fc0cc, Ramp(2.2f, 7, deep))
                                : Mixed(c, 0x9cc6dc, far * 0.62f);
                const uint32_t at = m.Put(q[v], normal, c);
                // The triangles count on the four corners having consecutive indices from here on.
                if (!v) first = at;
            }
            // The diagonal alternates like a chessboard: with turn 0 it joins corners 0 and 2,
            // with turn 1 corners 1 and 3. The winding stays the same, and the remainder by 4
            // brings the last corner back to 0.
            const uint32_t turn = (i + k) % 2; // slopes would all seem to run one way
            m.Tri(first + turn, first + 2 + turn, first + 1 + turn);
            m.Tri(first + turn, first + (3 + turn) % 4, first + 2 + turn);
        }
}

// Where the map ends inland, the meadows do, too. Nobody climbs or flies over the fence.
void LastFence(Site& site) {
    constexpr float kBay = 9, kHigh = 1.15f, kWall = 300;
    const Rect& all = site.plan.bounds;
    const Vec2 corners[] = {
        {all.x0, site.plan.shore}, {all.x0, all.z1}, {all.x1, all.z1}, {all.x1, site.plan.shore}};
    // Four corners but three sides: the one along the shore stays open.
    for (size_t i = 0; i < 3; ++i) {
        const Vec2 from = corners[i], way = corners[i + 1] - from;
        // Rounded down, so bays are never shorter than 9: a side of 100 has 11 bays of about 9.09.
        const int bays = int(Length(way) / kBay);
        const auto at = [&](int post) {
            const Vec2 p = from + way * (float(post) / float(bays));
            return Vec3{p.x, site.land.Height(p.x, p.y), p.y};
        };
        // Each step draws its post and the rails to the next one. The post at the far corner is
        // left to the following side, so it isn't drawn twice.
        for (int post = 0; post < bays; ++post) {
            const Vec3 a = at(post), b = at(post + 1);
            Mesh& m = site.Open(a.x, a.z).mesh[Solid];
            m.lod = Mesh::Near;
            m.Ink(0x9a6f4a).Rod(a - Vec3{0, 0.4f, 0}, a + Vec3{0, kHigh, 0}, 0.11f, 0.09f, 4,
                                false);
            for (const float up : {0.5f, 0.95f})
                m.Ink(0xb98a5e).Rod(a + Vec3{0, up, 0}, b + Vec3{0, up, 0}, 0.05f, 0.05f, 3, false);
            // The mesh belongs to a cell that others draw into as well, so the setting must not
            // stay behind.
            m.lod = Mesh::Both;
        }
        const Vec2 to = corners[i + 1];
        // The barrier reaches far above and below the visible fence. The third side runs backwards
        // in z, hence the minimum and maximum.
        site.Box({std::min(from.x, to.x) - 0.3f, -20, std::min(from.y, to.y) - 0.3f},
                 {std::max(from.x, to.x) + 0.3f, kWall, std::max(from.y, to.y) + 0.3f});
    }
}

} // namespace

void GroundJobs(const World& w, std::vector<Job>& jobs) {
    constexpr int N = 12;
    for (int k0 = 0; k0 < w.land.CellsZ(); k0 += N)
        for (int i0 = 0; i0 < w.land.CellsX(); i0 += N)
            jobs.push_back([i0, k0](Site& s) {
                SurfaceMesh body;
                const Plan& p = s.plan;
                for (int k = k0; k < std::min(k0 + N, s.land.CellsZ()); ++k)
                    for (int i = i0; i < std::min(i0 + N, s.land.CellsX()); ++i)
                        s.land.Draw(i, k,
                                    s.Open(p.gridX + (float(i) + 0.5f) * p.cell,
                                           p.gridZ + (float(k) + 0.5f) * p.cell)
                                        .mesh[Ground],
                                    body);
                s.out.surfaces.push_back(std::move(body));
                s.out.colliders.push_back({Collider::Surface, Layer::Ground});
            });
    jobs.push_back(DrawWaters);
    jobs.push_back(Horizon);
    // The fence starts at the shore, so an inland plan gets none.
    if (!w.plan.IsInland()) jobs.push_back(LastFence);
}

} // namespace art::town

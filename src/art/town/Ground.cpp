// The ground's cells, and the hills beyond the map.
#include "art/town/Jobs.h"

namespace art::town {

namespace {

// Beyond the raster the land rises into wooded hills that fade into the sky.
void Horizon(Site& site) {
    const Plan& p = site.plan;
    const float x0 = p.gridX, z0 = p.gridZ, x1 = x0 + p.cell * float(p.nx - 1),
                z1 = z0 + p.cell * float(p.nz - 1);
    auto height = [&](float x, float z) {
        const float cx = std::clamp(x, x0, x1), cz = std::clamp(z, z0, z1),
                    d = std::hypot(x - cx, z - cz);
        const float edge = site.land.RasterHeight(cx, cz), t = Ramp(0, 500, d);
        float hills = 70 + 45 * std::sin(x * 0.0041f + 1.1f) * std::cos(z * 0.0037f) +
                      26 * std::sin(x * 0.011f + z * 0.009f) +
                      12 * std::sin(x * 0.023f - z * 0.019f);
        hills *= p.IsInland() ? 0.5f : Ramp(-420, 100, z); // the sea stays open
        return Blend(edge, std::max(hills, z < -300 ? -30.f : 4.f), t) -
               (d > 0 ? 0.5f * (1 - t) : 0);
    };
    constexpr int N = 9; // rings outwards
    constexpr float out[N] = {0, 60, 140, 240, 360, 500, 700, 1000, 1500};
    Mesh& m = site.cells["horizon"].mesh[Ground];
    site.cells["horizon"].near = 60;
    auto at = [&](int side, float t, int ring) { // clockwise round the map
        const float o = out[ring], a = x0 - o, b = x1 + o, c = z0 - o, d = z1 + o;
        switch (side) {
        case 0:
            return Vec2{a + (b - a) * t, d};
        case 1:
            return Vec2{b, d - (d - c) * t};
        case 2:
            return Vec2{b - (b - a) * t, c};
        default:
            return Vec2{a, c + (d - c) * t};
        }
    };
    const int steps = 48;
    for (int side = 0; side < 4; ++side)
        for (int ring = 0; ring + 1 < N; ++ring)
            for (int i = 0; i < steps && (side != 2 || p.IsInland()); ++i) {
                Vec3 q[4];
                int n = 0;
                for (auto [t, r] :
                     {std::pair{i, ring}, {i + 1, ring}, {i + 1, ring + 1}, {i, ring + 1}}) {
                    const Vec2 v = at(side, float(t) / float(steps), r);
                    q[n++] = {v.x, height(v.x, v.y), v.y};
                }
                uint32_t first = 0;
                for (int v = 0; v < 4; ++v) {
                    const float e = 12, x = q[v].x, z = q[v].z;
                    const Vec3 normal{height(x - e, z) - height(x + e, z), 2 * e,
                                      height(x, z - e) - height(x, z + e)};
                    const float far = Ramp(0, 1100, out[ring + (v > 1)]);
                    Color c = Mixed(0x6fae5c, 0x86bf68,
                                    0.5f + 0.5f * std::sin(x * 0.03f) * std::cos(z * 0.027f));
                    c = q[v].y < -1.5f ? 0xd8cba4 : Mixed(c, 0x9cc6dc, far * 0.62f);
                    const uint32_t at = m.Put(q[v], normal, c);
                    if (!v) first = at;
                }
                m.Tri(first, first + 2, first + 1);
                m.Tri(first, first + 3, first + 2);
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
}

} // namespace art::town

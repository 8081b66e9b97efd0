// The ground's cells, all water, and the hills beyond the map.
#include "art/town/Jobs.h"

namespace art::town {

namespace {

void WaterSheet(Site& site, const std::vector<Vec2>& shape, float y, Color c, bool pool) {
    Vec2 m;
    for (Vec2 p : shape) m = m + p / float(shape.size());
    Mesh& w = site.Open(m.x, m.y).mesh[Water];
    w.Ink(c, pool ? Surface::Gloss : Surface::Satin);
    const uint32_t hub = w.Put({m.x, y, m.y}, {0, 1, 0}, c);
    const uint32_t n = uint32_t(shape.size());
    float area = 0;
    for (uint32_t i = 0; i < n; ++i) {
        w.Put({shape[i].x, y, shape[i].y}, {0, 1, 0}, c);
        area += shape[i].x * shape[(i + 1) % n].y - shape[(i + 1) % n].x * shape[i].y;
    }
    for (uint32_t i = 0; i < n; ++i) {
        const uint32_t a = hub + 1 + i, b = hub + 1 + (i + 1) % n;
        area > 0 ? w.Tri(hub, b, a) : w.Tri(hub, a, b);
    }
}

void DrawWater(Site& site) {
    for (const Pond& p : site.plan.ponds) {
        std::vector<Vec2> shape = p.shape;
        if (p.kind == "lake") { // under the banks a little
            Vec2 m;
            for (Vec2 q : shape) m = m + q / float(shape.size());
            for (Vec2& q : shape) q = m + (q - m) * 1.03f;
        }
        WaterSheet(site, shape, p.surface,
                   p.kind == "pool"   ? 0x6fd0f0
                   : p.kind == "lake" ? 0x58b4dc
                                      : 0x62b8cc,
                   p.kind == "pool");
        Rect r{1e9f, 1e9f, -1e9f, -1e9f};
        for (Vec2 q : p.shape)
            r = {std::min(r.x0, q.x), std::min(r.z0, q.y), std::max(r.x1, q.x),
                 std::max(r.z1, q.y)};
        site.Box({r.x0, p.bed, r.z0}, {r.x1, p.surface, r.z1}, Layer::Water);
    }
    for (size_t i = 0; i + 1 < site.plan.river.size(); ++i) {
        const Vec3 a = site.plan.river[i], b = site.plan.river[i + 1],
                   d = Normalize(Vec3{b.x - a.x, 0, b.z - a.z}), n{d.z, 0, -d.x};
        Mesh& w = site.Open(a.x, a.z).mesh[Water];
        w.Ink(0x5cb6d8, Surface::Satin);
        w.Quad(a - n * 7.6f, b - n * 7.6f, b + n * 7.6f, a + n * 7.6f);
        if (Dot(Cross(b - a, n), Vec3{0, 1, 0}) < 0) {
        }
        const Vec3 m = (a + b) * 0.5f;
        site.Block({m.x, m.y - 0.8f, m.z}, {7.5f, 0.8f, Length(b - a) / 2},
                   std::atan2(d.x, d.z) * 180 / kPi, Layer::Water);
    }
    if (site.plan.IsInland()) return;
    // the sea, in rings of growing tiles
    for (int i = -12; i < 14; ++i)
        for (int k = 0; k < 8; ++k) {
            const float s = 150, x = s * float(i), z1 = -258 - s * float(k),
                        far = k == 7 ? -6000 : z1 - s;
            const float x0 = i == -12 ? -6000 : x, x1 = i == 13 ? 6000 : x + s;
            Mesh& w = site.Open(x + s / 2, z1 - s / 2).mesh[Water];
            const float y = site.plan.sea;
            w.Ink(k == 0  ? 0x6fd0e0
                  : k < 3 ? 0x4fb4dc
                          : 0x3f9fd4,
                  Surface::Satin)
                .Quad({x0, y, z1}, {x1, y, z1}, {x1, y, far}, {x0, y, far});
        }
    for (float x = -290; x < 480; x += 3) { // foam where the sea meets the sand
        auto edge = [&](float u) {
            float z = -254;
            while (z > -290 && site.land.Height(u, z) > site.plan.sea - 0.02f) z -= 0.4f;
            return z + 0.35f * std::sin(u * 0.7f) + 0.25f * std::sin(u * 0.23f);
        };
        const float a = edge(x), b = edge(x + 3), y = site.plan.sea + 0.05f;
        if (a < -289 || std::abs(a - b) > 3 || (x > 178 && x < 250)) continue;
        Mesh& w = site.Open(x, a).mesh[Water];
        w.lod = Mesh::Near;
        w.Ink(0xffffff, Surface::Satin)
            .Quad({x, y, a + 0.2f}, {x + 3, y, b + 0.2f}, {x + 3, y, b - 0.75f}, {x, y, a - 0.75f});
        w.Ink(0xd8f4f8, Surface::Satin)
            .Quad({x, y, a - 2.2f}, {x + 3, y, b - 2.2f}, {x + 3, y, b - 2.6f}, {x, y, a - 2.6f});
        w.lod = Mesh::Both;
    }
    const Rect& all = site.plan.bounds;
    site.Box({all.x0 - 50, -20, all.z0 - 50}, {all.x1 + 50, site.plan.sea, site.plan.shore},
             Layer::Water);
}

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
    jobs.push_back(DrawWater);
    jobs.push_back(Horizon);
}

} // namespace art::town

#include "art/town/Carpenter.h"

#include <algorithm>

namespace art {

void Building::Add(const Building& o, const Mat4& at) {
    Mat4 a = solid.frame, g = glass.frame;
    solid.frame = a * at;
    solid.Add(o.solid);
    solid.frame = a;
    glass.frame = g * at;
    glass.Add(o.glass);
    glass.frame = g;
    for (Lamp l : o.lamps) {
        l.at = Apply(a * at, l.at);
        lamps.push_back(l);
    }
    for (const Vec3 corner : o.roof) roof.push_back(Apply(a * at, corner));
}

Color UnderEaves(Color wall, float share) { return Mixed(wall, 0x5a5f96, 0.20f * share); }

void Carpenter::Hold(Vec3 p, Vec3 q, Vec3 r, Vec3 s) {
    for (const Vec3 corner : {p, q, r, s}) b.roof.push_back(Apply(m.frame, corner));
}

void Carpenter::HoldRound(Vec3 c, std::initializer_list<Vec2> outline) {
    constexpr int kSides = 8;
    const auto at = [&](Vec2 spot, int side) {
        const float turn = 2 * kPi * float(side) / kSides;
        return c + Vec3{spot.x * std::cos(turn), spot.y, spot.x * std::sin(turn)};
    };
    for (const Vec2* low = outline.begin(); low + 1 < outline.end(); ++low)
        for (int i = 0; i < kSides; ++i)
            Hold(at(low[0], i + 1), at(low[0], i), at(low[1], i), at(low[1], i + 1));
}

void Carpenter::Slab(Vec3 lo, Vec3 hi, Color top, Color rest) {
    Box(lo, hi, rest ? rest : top, Surface::Matt, kNoTop);
    m.Ink(top).Quad({lo.x, hi.y, hi.z}, {hi.x, hi.y, hi.z}, {hi.x, hi.y, lo.z}, {lo.x, hi.y, lo.z});
}

void Carpenter::Gable(Vec3 c, float hx, float hz, float height, Color tiles, float e) {
    const float slope = height / hz, y0 = -slope * e, t = 0.11f, X = hx + e * 0.7f, Z = hz + e;
    const Mat4 keep = m.frame;
    m.frame = keep * Move(c);
    for (float s : {-1.f, 1.f}) { // tiles run in ribs, every second one darker
        const int ribs = std::max(4, int(X * 2 / 0.55f));
        for (int i = 0; i < ribs; ++i) {
            float a = -X + 2 * X * float(i) / float(ribs),
                  b2 = -X + 2 * X * float(i + 1) / float(ribs);
            m.Ink(i % 2 ? Darker(tiles, 0.10f) : tiles);
            if (s > 0)
                m.Quad({a, y0 + t, Z}, {b2, y0 + t, Z}, {b2, height + t, 0}, {a, height + t, 0});
            else
                m.Quad({b2, y0 + t, -Z}, {a, y0 + t, -Z}, {a, height + t, 0}, {b2, height + t, 0});
        }
        s > 0 ? Hold({-X, y0 + t, Z}, {X, y0 + t, Z}, {X, height + t, 0}, {-X, height + t, 0})
              : Hold({X, y0 + t, -Z}, {-X, y0 + t, -Z}, {-X, height + t, 0}, {X, height + t, 0});
        m.Ink(pal::kWhite);
        if (s > 0) {
            m.Quad({-X, y0, Z}, {X, y0, Z}, {X, y0 + t, Z}, {-X, y0 + t, Z});
            m.Quad({X, y0, Z}, {-X, y0, Z}, {-X, height, 0}, {X, height, 0});
        } else {
            m.Quad({X, y0, -Z}, {-X, y0, -Z}, {-X, y0 + t, -Z}, {X, y0 + t, -Z});
            m.Quad({-X, y0, -Z}, {X, y0, -Z}, {X, height, 0}, {-X, height, 0});
        }
        for (float side : {-1.f, 1.f}) { // barge boards
            Vec3 q[4] = {{side * X, y0, s * Z},
                         {side * X, y0 + t, s * Z},
                         {side * X, height + t, 0},
                         {side * X, height, 0}};
            if (s * side > 0)
                m.Quad(q[0], q[1], q[2], q[3]);
            else
                m.Quad(q[3], q[2], q[1], q[0]);
        }
    }
    m.Ink(Darker(tiles, 0.25f))
        .Box({-X - 0.03f, height + t - 0.05f, -0.13f}, {X + 0.03f, height + t + 0.09f, 0.13f});
    for (float s : {-1.f, 1.f}) { // the gable ends
        m.Ink(UnderEaves(outside));
        Vec3 q[3] = {{s * hx, 0, -hz}, {s * hx, 0, hz}, {s * hx, height, 0}};
        if (s > 0) std::swap(q[0], q[1]);
        m.Fan(std::array{q[0], q[1], q[2]});
        Hold(q[0], q[1], q[2], q[2]);
    }
    m.frame = keep;
}

void Carpenter::Hip(Vec3 c, float hx, float hz, float height, float ridge, Color tiles, float e,
                    float curl, int ribs) {
    constexpr int N = 5; // rows from the eaves to the ridge
    const Mat4 keep = m.frame;
    m.frame = keep * Move(c);
    const float X = hx + e, Z = hz + e, drop = height * e / (hz + e) * 0.35f;
    auto at = [&](int side, float s,
                  float t) { // side 0: front .. 3; s -1..1 along it; t 0 eaves .. 1 ridge
        float w = Blend(X, ridge, t), d = Blend(Z, 0, t),
              y = height * (0.30f * t + 0.70f * t * t) - drop * (1 - t);
        y += curl * std::pow(std::abs(s), 3.f) * (1 - t) * (1 - t);
        return side == 0   ? Vec3{s * w, y, d}
               : side == 1 ? Vec3{w, y, -s * d}
               : side == 2 ? Vec3{-s * w, y, -d}
                           : Vec3{-w, y, s * d};
    };
    const float thick = 0.14f;
    for (int side = 0; side < 4; ++side) {
        const int held = curl > 0 ? 6 : 1;
        for (int i = 0; i < held; ++i)
            for (int r = 0; r < N; ++r) {
                const float s0 = -1 + 2 * float(i) / float(held), s1 = s0 + 2 / float(held),
                            t0 = float(r) / N, t1 = float(r + 1) / N;
                Hold(at(side, s0, t0), at(side, s1, t0), at(side, s1, t1), at(side, s0, t1));
            }
        const int cols = side % 2 ? std::max(4, int(float(ribs) * Z / X)) : ribs;
        for (int i = 0; i < cols; ++i) {
            float a = -1 + 2 * float(i) / float(cols), b2 = -1 + 2 * float(i + 1) / float(cols);
            for (int r = 0; r < N; ++r) {
                float t0 = float(r) / N, t1 = float(r + 1) / N;
                Vec3 p = at(side, a, t0), q = at(side, b2, t0), u = at(side, b2, t1),
                     v = at(side, a, t1);
                m.Ink(i % 2 ? Darker(tiles, 0.12f) : Lighter(tiles, 0.06f * t0));
                m.Quad(p, q, u, v);
            }
            Vec3 p = at(side, a, 0), q = at(side, b2, 0), down{0, -thick, 0};
            m.Ink(Lighter(tiles, 0.30f)).Quad(p + down, q + down, q, p); // the eaves' edge
            Vec3 in{-p.x * e / X, 0, -p.z * e / Z},
                in2{-q.x * e / X, 0, -q.z * e / Z}; // back to the wall
            m.Ink(pal::kWhite).Quad(q + down, p + down, p + down + in, q + down + in2); // underside
        }
    }
    m.Ink(Darker(tiles, 0.25f));
    for (float s : {-1.f, 1.f})
        for (int side : {0, 2}) { // ridges along the corners
            Vec3 prev = at(side, s, 0);
            for (int r = 1; r <= N; ++r) {
                Vec3 p = at(side, s, float(r) / N);
                m.Rod(prev + Vec3{0, 0.03f, 0}, p + Vec3{0, 0.03f, 0}, 0.075f, 0.075f, 5, r == 1);
                prev = p;
            }
        }
    m.Box({-ridge - 0.15f, height - 0.06f, -0.13f}, {ridge + 0.15f, height + 0.16f, 0.13f});
    m.frame = keep;
}

void Carpenter::Barrel(Vec3 c, float hx, float hz, float height, Color tiles) {
    constexpr int N = 14;
    const Mat4 keep = m.frame;
    m.frame = keep * Move(c);
    const float X = hx + 0.5f, e = 0.45f;
    auto arch = [&](int i, float x, float in) {
        const float a = kPi * float(i) / N;
        return Vec3{x, std::sin(a) * (height - in), std::cos(a) * (hz + e - in)};
    };
    const int ribs = std::max(6, int(X / 1.4f));
    for (int i = 0; i < N; ++i) {
        Hold(arch(i, -X, 0), arch(i, X, 0), arch(i + 1, X, 0), arch(i + 1, -X, 0));
        for (int k = 0; k < ribs; ++k) {
            const float a = -X + 2 * X * float(k) / float(ribs),
                        b2 = -X + 2 * X * float(k + 1) / float(ribs);
            m.Ink(k % 2 ? tiles : Lighter(tiles, 0.12f))
                .Quad(arch(i, a, 0), arch(i, b2, 0), arch(i + 1, b2, 0), arch(i + 1, a, 0));
        }
        for (float s : {-1.f, 1.f}) {
            const Vec3 hub{s * hx, 0, 0}, p = arch(i, s * hx, 0.1f), q = arch(i + 1, s * hx, 0.1f);
            s > 0 ? Hold(hub, q, p, p) : Hold(hub, p, q, q);
            m.Ink(pal::kWhite);
            if (s > 0)
                m.Fan(std::array{hub, q, p});
            else
                m.Fan(std::array{hub, p, q});
            const Vec3 a = arch(i, s * X, 0), b2 = arch(i + 1, s * X, 0),
                       d = arch(i + 1, s * X, 0.3f), f = arch(i, s * X, 0.3f);
            if (s > 0)
                m.Quad(a, f, d, b2);
            else
                m.Quad(f, a, b2, d);
        }
        m.Quad(arch(i, X, 0.3f), arch(i, -X, 0.3f), arch(i + 1, -X, 0.3f), arch(i + 1, X, 0.3f));
    }
    m.frame = keep;
}

void Carpenter::Skirt(Vec3 c, float hx, float hz, float in, float rise, Color tiles, float e,
                      float curl) {
    const Mat4 keep = m.frame;
    m.frame = keep * Move(c);
    constexpr int Rows = 3;
    const float drop = 0.45f * rise;
    for (int side = 0; side < 4; ++side) {
        const float w = side % 2 ? hz : hx, d = side % 2 ? hx : hz;
        auto at = [&](float s, float t) { // s -1..1 along, t 0 eaves .. 1 wall
            const float a = Blend(w + e, w - in, t), z = Blend(d + e, d - in, t);
            const float y = Blend(-drop, rise, 0.45f * t + 0.55f * t * t) +
                            curl * std::pow(std::abs(s), 4.f) * (1 - t) * (1 - t);
            const Vec3 p{s * a, y, z};
            return side == 0   ? p
                   : side == 1 ? Vec3{p.z, p.y, -p.x}
                   : side == 2 ? Vec3{-p.x, p.y, -p.z}
                               : Vec3{-p.z, p.y, p.x};
        };
        constexpr int kHeld = 6;
        for (int i = 0; i < kHeld; ++i)
            for (int r = 0; r < Rows; ++r) {
                const float s0 = -1 + 2.f * float(i) / kHeld, s1 = s0 + 2.f / kHeld,
                            t0 = float(r) / Rows, t1 = float(r + 1) / Rows;
                Hold(at(s0, t0), at(s1, t0), at(s1, t1), at(s0, t1));
            }
        const int cols = std::max(8, int((w + e) * 2.6f));
        for (int i = 0; i < cols; ++i) {
            const float a = -1 + 2 * float(i) / float(cols),
                        b2 = -1 + 2 * float(i + 1) / float(cols);
            for (int r = 0; r < Rows; ++r) {
                const float t = float(r) / Rows, u = float(r + 1) / Rows;
                m.Ink(i % 2 ? Darker(tiles, 0.12f) : tiles)
                    .Quad(at(a, t), at(b2, t), at(b2, u), at(a, u));
            }
            const Vec3 p = at(a, 0), q = at(b2, 0), low{0, -0.24f, 0}, wall{0, -0.05f, 0};
            m.Ink(i % 2 ? Darker(tiles, 0.2f) : Darker(tiles, 0.08f)).Quad(p + low, q + low, q, p);
            auto back = [&](float s) {
                const Vec3 v{s * w, -0.1f, d};
                return side == 0   ? v
                       : side == 1 ? Vec3{v.z, v.y, -v.x}
                       : side == 2 ? Vec3{-v.x, v.y, -v.z}
                                   : Vec3{-v.z, v.y, v.x};
            };
            m.Ink(0xe2dccf).Quad(q + low, p + low, back(a) + wall, back(b2) + wall);
        }
    }
    m.frame = keep;
}

void Carpenter::Dormer(Vec3 foot, float turnY, float w, float h, float depth, Color tiles) {
    const Mat4 keep = m.frame;
    m.frame = keep * Move(foot) * Turn(turnY);
    const float e = w * 0.16f, t = 0.16f;
    constexpr int N = 3;
    const auto at = [&](float side, int i, float z, float up) { // from the eaves to the ridge
        const float k = float(i) / N;
        return Vec3{side * (w + e) * (1 - k),
                    -e * 0.5f * (1 - k) + h * (0.72f * k + 0.28f * k * k) + up, z};
    };
    m.Ink(pal::kWhite)
        .Fan(std::array<Vec3, 2 * N + 2>{Vec3{},
                                         {w, 0, 0},
                                         at(1, 1, 0, t),
                                         at(1, 2, 0, t),
                                         at(1, 3, 0, t),
                                         at(-1, 2, 0, t),
                                         at(-1, 1, 0, t),
                                         {-w, 0, 0}});
    Hold({-w, 0, 0}, {w, 0, 0}, {0, h, 0}, {0, h, 0});
    m.Ink(pal::kGold, Surface::Gloss)
        .Ball({0, h * 0.40f, 0.02f}, {w * 0.09f, w * 0.12f, 0.05f}, 8, 4);
    for (float s : {-1.f, 1.f}) { // two slopes with a sagging curve, a thick front edge
        for (int i = 0; i < N; ++i) {
            Vec3 a = at(s, i, 0.25f, t), b2 = at(s, i + 1, 0.25f, t), c = at(s, i + 1, -depth, t),
                 d = at(s, i, -depth, t);
            m.Ink(i % 2 ? Darker(tiles, 0.08f) : tiles);
            if (s > 0)
                m.Quad(a, d, c, b2), Hold(a, d, c, b2);
            else
                m.Quad(a, b2, c, d), Hold(a, b2, c, d);
            Vec3 u = at(s, i, 0.25f, 0), v = at(s, i + 1, 0.25f, 0);
            m.Ink(Lighter(tiles, 0.35f));
            if (s > 0)
                m.Quad(u, a, b2, v);
            else
                m.Quad(a, u, v, b2);
        }
    }
    m.frame = keep;
}

void Carpenter::Flat(Vec3 c, float hx, float hz, Color rim, float rise) {
    const float t = 0.18f;
    m.Ink(0xd4d2cc).Quad(c + Vec3{-hx, 0.04f, hz}, c + Vec3{hx, 0.04f, hz},
                         c + Vec3{hx, 0.04f, -hz}, c + Vec3{-hx, 0.04f, -hz});
    const auto edge = [&](float x0, float z0, float x1, float z1) {
        const Vec3 lo = c + Vec3{x0, -0.12f, z0}, hi = c + Vec3{x1, rise, z1};
        Box(lo, hi, rim);
        Hold({lo.x, hi.y, hi.z}, hi, {hi.x, hi.y, lo.z}, {lo.x, hi.y, lo.z});
        Hold({lo.x, lo.y, hi.z}, {hi.x, lo.y, hi.z}, hi, {lo.x, hi.y, hi.z});
        Hold({hi.x, lo.y, lo.z}, lo, {lo.x, hi.y, lo.z}, {hi.x, hi.y, lo.z});
        Hold({hi.x, lo.y, hi.z}, {hi.x, lo.y, lo.z}, {hi.x, hi.y, lo.z}, hi);
        Hold(lo, {lo.x, lo.y, hi.z}, {lo.x, hi.y, hi.z}, {lo.x, hi.y, lo.z});
    };
    edge(-hx - 0.08f, hz - t, hx + 0.08f, hz + 0.08f);
    edge(-hx - 0.08f, -hz - 0.08f, hx + 0.08f, -hz + t);
    edge(-hx - 0.08f, -hz + t, -hx + t, hz - t);
    edge(hx - t, -hz + t, hx + 0.08f, hz - t);
}

void Carpenter::Canopy(Vec3 lo, Vec3 hi, Color c) {
    Box(lo, hi, c);
    Hold({lo.x, hi.y, hi.z}, {hi.x, hi.y, hi.z}, {hi.x, hi.y, lo.z}, {lo.x, hi.y, lo.z});
}

void Carpenter::Awning(Vec3 c, float width, float depth, Color a, Color bb) {
    constexpr float back = -0.04f; // in the wall
    const int n = int(width / 0.32f);
    const Mat4 keep = m.frame;
    m.frame = keep * Move(c);
    for (int i = 0; i < n; ++i) {
        float x0 = -width / 2 + width * float(i) / float(n), x1 = x0 + width / float(n),
              y = -depth * 0.42f;
        m.Ink(i % 2 ? a : bb);
        m.Quad({x0, y, depth}, {x1, y, depth}, {x1, 0, back}, {x0, 0, back});
        m.Quad({x1, y - 0.01f, depth}, {x0, y - 0.01f, depth}, {x0, -0.01f, back},
               {x1, -0.01f, back});
        m.Fan(std::array<Vec3, 5>{Vec3{x0, y, depth},
                                  {x0, y - 0.14f, depth},
                                  {(x0 + x1) / 2, y - 0.20f, depth},
                                  {x1, y - 0.14f, depth},
                                  {x1, y, depth}});
        m.Fan(std::array<Vec3, 5>{Vec3{x1, y, depth - 0.01f},
                                  {x1, y - 0.14f, depth - 0.01f},
                                  {(x0 + x1) / 2, y - 0.20f, depth - 0.01f},
                                  {x0, y - 0.14f, depth - 0.01f},
                                  {x0, y, depth - 0.01f}});
    }
    const float half = width / 2, edge = -depth * 0.42f;
    Hold({-half, edge, depth}, {half, edge, depth}, {half, 0, back}, {-half, 0, back});
    m.frame = keep;
}

} // namespace art

// Parks, playgrounds, the beach, the harbour, the amusement park and other open places.
#include "art/town/Jobs.h"
#include "art/town/Outdoors.h"

#include <array>

namespace art::town {

namespace {

void Campus(Site& s) {
    const Rect beds = s.plan.FindThing("flowerbeds").rect;
    for (float z = beds.z0 + 1; z + 2 < beds.z1; z += 3.6f)
        for (float x = beds.x0 + 1; x + 5 < beds.x1; x += 6.6f)
            Flowers(s, {x + 0.2f, z + 0.2f, x + 5.4f, z + 2}, 26, uint32_t(x * 7 + z));
    for (float z = 18; z < 80; z += 12)
        for (float q : {-1.f, 1.f}) {
            if (z > 56 && z < 64 && q > 0) continue;
            Lamp(s, 82 + q * 4.5f, z, q * -90), PlaceBench(s, 82 + q * 4.7f, z + 6, q * -90);
        }
    s.Add(Petals(1, 9, 420, 4.5f), {82, 0.02f, 34}, 0);
    s.Add(Petals(2, 9, 420, 4.5f), {82, 0.02f, 60}, 0);
    { // bicycles under a roof
        const Rect r = s.plan.FindThing("bicycles").rect;
        Building b;
        Carpenter c(b);
        for (float x = r.x0 + 0.4f; x < r.x1; x += 5.3f)
            b.solid.Ink(pal::kSteel, Surface::Satin)
                .Rod({x, 0, r.z0 + 0.6f}, {x, 2.3f, r.z0 + 0.6f}, 0.06f, 0.06f, 6, false);
        b.solid.Ink(pal::kRoofTeal)
            .Quad({r.x0, 2.2f, r.z1 - 0.8f}, {r.x1, 2.2f, r.z1 - 0.8f}, {r.x1, 2.6f, r.z0},
                  {r.x0, 2.6f, r.z0});
        b.solid.Ink(pal::kWhite)
            .Quad({r.x0, 2.54f, r.z0}, {r.x1, 2.54f, r.z0}, {r.x1, 2.14f, r.z1 - 0.8f},
                  {r.x0, 2.14f, r.z1 - 0.8f});
        b.solid.lod = Mesh::Near;
        Chance dice(4);
        for (float x = r.x0 + 1; x < r.x1 - 0.6f; x += 0.95f) {
            if (dice.Unit() < 0.25f) continue;
            const Color t = dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u, 0xf5c542u, 0xfdfbf5u});
            for (float z : {r.z0 + 1.2f, r.z0 + 2.25f}) {
                std::vector<Vec3> wheel;
                for (int i = 0; i <= 10; ++i)
                    wheel.push_back({x, 0.33f + 0.31f * std::cos(kPi * float(i) / 5),
                                     z + 0.31f * std::sin(kPi * float(i) / 5)});
                b.solid.Ink(0x3a3d48).Tube(wheel, 0.022f, 4);
            }
            b.solid.Ink(t, Surface::Gloss)
                .Rod({x, 0.36f, r.z0 + 1.2f}, {x, 0.78f, r.z0 + 1.75f}, 0.022f, 0.022f, 4);
            b.solid.Rod({x, 0.78f, r.z0 + 1.75f}, {x, 0.36f, r.z0 + 2.25f}, 0.022f, 0.022f, 4);
            b.solid.Rod({x, 0.86f, r.z0 + 1.35f}, {x, 0.36f, r.z0 + 1.7f}, 0.022f, 0.022f, 4);
            b.solid.Ink(0x3a3d48).Box({x - 0.06f, 0.86f, r.z0 + 1.25f},
                                      {x + 0.06f, 0.92f, r.z0 + 1.5f});
            b.solid.Box({x - 0.24f, 0.98f, r.z0 + 2.02f}, {x + 0.24f, 1.01f, r.z0 + 2.06f});
        }
        s.Add(s.Open(63, 17), b, {0, 0, 0}, 0);
        s.Box({r.x0, 0, r.z0 + 0.5f}, {r.x1, 1, r.z0 + 2.6f}, Layer::Furniture);
    }
    // tennis nets, goals, baseball fence and dugouts, archery butts, riding fence
    Mesh& t = s.Open(120, 142).mesh[Solid];
    for (float x : {108.3f, 121.7f}) {
        t.Ink(pal::kWhite).Box({x, 0.86f, 141.86f}, {x + 11, 0.93f, 141.94f});
        t.Ink(0x3f5f6a).Box({x, 0.08f, 141.89f}, {x + 11, 0.86f, 141.91f});
        s.Box({x, 0, 141.8f}, {x + 11, 0.95f, 142}, Layer::Furniture);
    }
    for (float x : {80.f, 164.f}) {
        Mesh& g = s.Open(x, 270).mesh[Solid];
        const float q = x < 100 ? -1.f : 1.f;
        g.Ink(pal::kWhite, Surface::Satin);
        for (float z : {266.4f, 273.6f})
            g.Rod({x, 0, z}, {x, 2.44f, z}, 0.06f, 0.06f, 7),
                g.Rod({x, 2.44f, z}, {x + q * 1.6f, 0, z}, 0.03f, 0.03f, 5),
                s.Box({x - 0.06f, 0, z - 0.06f}, {x + 0.06f, 2.4f, z + 0.06f}, Layer::Furniture);
        g.Rod({x, 2.44f, 266.4f}, {x, 2.44f, 273.6f}, 0.06f, 0.06f, 7);
        g.lod = Mesh::Near;
        for (float z = 266.9f; z < 273.5f; z += 0.6f)
            g.Rod({x, 2.4f, z}, {x + q * 1.6f, 0, z}, 0.01f, 0.01f, 3, false);
        for (float u = 0.2f; u < 1; u += 0.2f)
            g.Rod({x + q * 1.6f * u, 2.44f * (1 - u), 266.4f},
                  {x + q * 1.6f * u, 2.44f * (1 - u), 273.6f}, 0.01f, 0.01f, 3, false);
        g.lod = Mesh::Both;
    }
    const Rect bb = s.plan.FindThing("baseball").rect;
    for (int i = 0; i < 9; ++i) { // the back stop behind the plate
        const float a = Rad(180 + 11.25f * float(i)), b = Rad(180 + 11.25f * float(i + 1));
        const Vec3 o{bb.x0 + 12, 0, bb.z1 - 12},
            p = o + Vec3{std::cos(a) * 11, 0, -std::sin(a) * 11},
            q = o + Vec3{std::cos(b) * 11, 0, -std::sin(b) * 11};
        if (i > 7) break;
        Mesh& m = s.Open(p.x, p.z).mesh[Solid];
        m.Ink(0x4a7f78, Surface::Satin).Rod(p, p + Vec3{0, 4.5f, 0}, 0.06f, 0.06f, 6);
        for (float y : {0.1f, 1.5f, 3.f, 4.45f})
            m.Rod(p + Vec3{0, y, 0}, q + Vec3{0, y, 0}, 0.025f, 0.025f, 4, false);
        m.lod = Mesh::Near;
        for (int k = 1; k < 8; ++k) {
            const Vec3 u = Blend(p, q, float(k) / 8);
            m.Rod(u, u + Vec3{0, 4.45f, 0}, 0.01f, 0.01f, 3, false);
        }
        m.lod = Mesh::Both;
        s.Block((p + q) * 0.5f + Vec3{0, 2.2f, 0}, {0.06f, 2.2f, Length(q - p) / 2},
                std::atan2(q.x - p.x, q.z - p.z) * 180 / kPi, Layer::Wall);
    }
    for (float z : {182.6f, 184.9f, 188.f, 190.3f, 192.7f}) { // targets in a bank of sand
        Mesh& m = s.Open(101.5f, z).mesh[Solid];
        constexpr Color rings[] = {0xffffff, 0x2c3145, 0xffffff, 0x2c3145, 0xffffff};
        for (int i = 0; i < 5; ++i)
            m.Ink(rings[i]).Rod({101.62f - 0.012f * float(i), 1.0f, z},
                                {101.6f - 0.012f * float(i), 1.0f, z}, 0.42f - 0.08f * float(i),
                                0.42f - 0.08f * float(i), 16);
    }
    Mesh& bank = s.Open(103, 188).mesh[Solid];
    bank.Ink(0xd8bf8a).Box({101.8f, -0.1f, 181}, {103.6f, 1.7f, 195}, kNoBottom);
    bank.Ink(0x5a4030).Box({101.2f, 2.5f, 180.8f}, {103.9f, 2.65f, 195.2f});
    for (float z : {181.2f, 188.f, 194.8f})
        bank.Rod({103.7f, 0, z}, {103.7f, 2.5f, z}, 0.08f, 0.08f, 6, false);
    s.Box({101.8f, 0, 181}, {103.6f, 1.7f, 195});
    const Rect pd = s.plan.FindThing("paddock").rect;
    auto rails = [&](Vec2 a, Vec2 b, Color c, float high = 1.15f) {
        const float len = Length(b - a);
        const int n = std::max(1, int(std::round(len / 3.2f)));
        for (int i = 0; i < n; ++i) {
            const Vec2 p = a + (b - a) * (float(i) / float(n)),
                       q = a + (b - a) * (float(i + 1) / float(n));
            const float y = s.land.Height(p.x, p.y), v = s.land.Height(q.x, q.y);
            Mesh& m = s.Open(p.x, p.y).mesh[Solid];
            m.Ink(c).Box({p.x - 0.07f, y - 0.2f, p.y - 0.07f},
                         {p.x + 0.07f, y + high + 0.1f, p.y + 0.07f}, kNoBottom);
            for (float h : {high * 0.5f, high})
                m.Rod({p.x, y + h, p.y}, {q.x, v + h, q.y}, 0.045f, 0.045f, 4, false);
        }
        const Vec2 m = (a + b) * 0.5f;
        s.Block({m.x, s.land.Height(m.x, m.y) + high / 2, m.y}, {0.06f, high / 2, len / 2},
                std::atan2(b.x - a.x, b.y - a.y) * 180 / kPi, Layer::Wall);
    };
    rails({pd.x0, pd.z0}, {pd.x1, pd.z0}, pal::kWhite),
        rails({pd.x0, pd.z0}, {pd.x0, pd.z1}, pal::kWhite),
        rails({pd.x1, pd.z0}, {pd.x1, pd.z1}, pal::kWhite);
    rails({pd.x0, pd.z1}, {200, pd.z1}, pal::kWhite),
        rails({206, pd.z1}, {pd.x1, pd.z1}, pal::kWhite);
    for (auto [x, z] : {std::pair{164.f, 30.f}, {180.f, 44.f}, {200.f, 28.f}, {212.f, 46.f}}) {
        Mesh& m = s.Open(x, z).mesh[Solid];
        for (int i = 0; i < 3; ++i)
            m.Ink(i % 2 ? 0xe5483a : 0xffffff)
                .Rod({x, 0.3f + 0.3f * float(i), z - 1.6f}, {x, 0.3f + 0.3f * float(i), z + 1.6f},
                     0.05f, 0.05f, 6);
        for (float q : {-1.7f, 1.7f})
            m.Ink(pal::kWhite).Box({x - 0.3f, 0, z + q - 0.06f}, {x + 0.3f, 1.2f, z + q + 0.06f});
        s.Box({x - 0.2f, 0, z - 1.75f}, {x + 0.2f, 1.1f, z + 1.75f}, Layer::Furniture);
    }
    const Rect ps = s.plan.FindThing("pasture").rect;
    rails({ps.x0, ps.z0}, {ps.x1, ps.z0}, pal::kWood),
        rails({ps.x0, ps.z0}, {ps.x0, ps.z1}, pal::kWood),
        rails({ps.x1, ps.z0}, {ps.x1, ps.z1}, pal::kWood),
        rails({ps.x0, ps.z1}, {ps.x1 - 4, ps.z1}, pal::kWood);
    // the pool: lanes, starting blocks, ladders, a fence round the deck
    for (int i = 1; i < 6; ++i) {
        const float z = 152 + 12.5f * float(i) / 6;
        Mesh& m = s.Open(88, 158).mesh[Solid];
        m.lod = Mesh::Near;
        for (int k = 0; k < 50; ++k)
            m.Ink(k % 2 ? 0xff7a5a : 0xffffff)
                .Box({76 + 0.5f * float(k), 1.745f, z - 0.04f},
                     {76.46f + 0.5f * float(k), 1.81f, z + 0.04f});
        m.lod = Mesh::Both;
    }
    for (int i = 0; i < 6; ++i) {
        const float z = 153.04f + 12.5f * float(i) / 6, x = 101.5f;
        s.Open(x, z)
            .mesh[Solid]
            .Ink(pal::kWhite)
            .Box({x - 0.25f, 1.9f, z - 0.25f}, {x + 0.25f, 2.3f, z + 0.25f});
        s.Box({x - 0.25f, 1.9f, z - 0.25f}, {x + 0.25f, 2.3f, z + 0.25f}, Layer::Furniture);
    }
    for (auto [a, b] : {std::pair{Vec2{66.2f, 146.2f}, Vec2{103.8f, 146.2f}},
                        {Vec2{103.8f, 146.2f}, Vec2{103.8f, 171.8f}},
                        {Vec2{66.2f, 171.8f}, Vec2{103.8f, 171.8f}},
                        {Vec2{66.2f, 162.2f}, Vec2{66.2f, 171.8f}}})
        rails(a, b, 0x9fd4ea, 1.1f);
    Steps(s, {62, 0, 159.5f}, 90, 5.14f, 4, 1.919f, 0xcfe3ea);
}

void Nakayoshi(Site& s) {
    for (auto [x, z, yaw] : {std::tuple{-14.4f, -68.f, 90.f},
                             {-14.4f, -78.f, 90.f},
                             {-37.4f, -84.f, 90.f},
                             {-18.f, -96.f, -90.f},
                             {-14.4f, -112.f, -90.f},
                             {-14.4f, -124.f, -90.f},
                             {-37.f, -150.f, 90.f},
                             {-22.f, -164.4f, 0.f}})
        PlaceBench(s, x, z, yaw);
    for (auto [x, z] : {std::pair{-9.2f, -66.f},
                        {-9.2f, -94.f},
                        {-9.2f, -116.f},
                        {-9.2f, -146.f},
                        {-38.2f, -78.f},
                        {-37.6f, -112.f},
                        {-37.6f, -140.f},
                        {-24.f, -57.4f}})
        Lamp(s, x, z, x > -20 ? -90.f : 90.f);
    Building b;
    Carpenter c(b);
    { // the slide; children start at its top, looking south
        const float x = -6, z = -71, top = 2.2f;
        c.Box({x - 0.85f, top - 0.1f, z - 0.6f}, {x + 0.85f, top, z + 0.8f}, 0xffc23a);
        for (float u : {-0.8f, 0.8f})
            for (float w : {-0.55f, 0.75f})
                b.solid.Ink(0x3f8fd0, Surface::Satin)
                    .Rod({x + u, 0, z + w}, {x + u, top + 0.85f, z + w}, 0.05f, 0.05f, 6);
        for (float u : {-0.8f, 0.8f})
            b.solid.Rod({x + u, top + 0.8f, z - 0.55f}, {x + u, top + 0.8f, z + 0.75f}, 0.035f,
                        0.035f, 5);
        b.solid.Ink(0xff6a5a, Surface::Gloss)
            .Quad({x - 0.4f, top, z - 0.6f}, {x + 0.4f, top, z - 0.6f}, {x + 0.4f, 0.3f, z - 4.6f},
                  {x - 0.4f, 0.3f, z - 4.6f});
        b.solid.Quad({x + 0.4f, 0.22f, z - 4.6f}, {x + 0.4f, top - 0.08f, z - 0.6f},
                     {x - 0.4f, top - 0.08f, z - 0.6f}, {x - 0.4f, 0.22f, z - 4.6f});
        for (float u : {-0.42f, 0.42f}) {
            const Vec3 p{x + u, top + 0.12f, z - 0.6f}, q{x + u, 0.42f, z - 4.6f};
            b.solid.Ink(0xffc23a, Surface::Satin).Rod(p, q, 0.05f, 0.05f, 6);
        }
        s.Ramp({x, (top + 0.3f) / 2, z - 2.6f}, {0.5f, (top - 0.3f) / 2, 2}, 0, Layer::Furniture);
        s.Box({x - 0.85f, top - 0.15f, z - 0.6f}, {x + 0.85f, top, z + 0.8f}, Layer::Ground);
        Steps(s, {x, 0, z + 4.4f}, 180, 1.7f, 3.6f, top, 0x5fc0a0);
        s.out.places.push_back({"Slide end", {x, 0, z - 5.4f}, 180, "park"});
    }
    const Rect sw = s.plan.FindThing("swings").rect;
    for (float z : {sw.z0 + 0.4f, sw.z1 - 0.4f})
        for (float q : {-1.f, 1.f})
            b.solid.Ink(0x67b558, Surface::Satin)
                .Rod({-5.5f + q * 1.1f, 0, z}, {-5.5f, 2.5f, z}, 0.06f, 0.06f, 6),
                s.Box({-5.5f + q * 1.1f - 0.08f, 0, z - 0.08f},
                      {-5.5f + q * 1.1f + 0.08f, 2, z + 0.08f}, Layer::Furniture);
    b.solid.Rod({-5.5f, 2.5f, sw.z0 + 0.4f}, {-5.5f, 2.5f, sw.z1 - 0.4f}, 0.06f, 0.06f, 7);
    const int seat = s.Model("Swing seat", [](Building& k) {
        k.solid.Ink(0xe5483a, Surface::Satin).Box({-0.12f, -2.02f, -0.25f}, {0.12f, -1.98f, 0.25f});
        for (float z : {-0.22f, 0.22f})
            k.solid.Ink(pal::kSteel).Rod({0, -2, z}, {0, 0, z}, 0.012f, 0.012f, 4, false);
    });
    for (float z : {-90.3f, -87.7f})
        s.out.movers.push_back({Mover::Stage,
                                "Swing " + std::to_string(int(-z)),
                                "",
                                {{"Swing", -1, {-5.5f, 2.45f, z}, 0, seat}},
                                {}});
    const Rect sb = s.plan.FindThing("sandbox").rect;
    for (auto r : {Rect{sb.x0, sb.z0, sb.x1, sb.z0 + 0.3f},
                   {sb.x0, sb.z1 - 0.3f, sb.x1, sb.z1},
                   {sb.x0, sb.z0 + 0.3f, sb.x0 + 0.3f, sb.z1 - 0.3f},
                   {sb.x1 - 0.3f, sb.z0 + 0.3f, sb.x1, sb.z1 - 0.3f}})
        c.Box({r.x0, -0.05f, r.z0}, {r.x1, 0.24f, r.z1}, 0xe2b888);
    b.solid.Ink(0xf0dfba).Ball({-6.6f, -0.05f, -99.8f}, {0.8f, 0.4f, 0.7f}, 10, 5);
    b.solid.Ink(0xe5483a).Rod({-5.4f, 0, -98.6f}, {-5.4f, 0.22f, -98.6f}, 0.1f, 0.13f, 8);
    // the rotating stage of the hero show
    const int disc = s.Model("Rotating stage", [](Building& k) {
        k.solid.Ink(0xf6d49a).Rod({0, -0.12f, 0}, {0, 0.02f, 0}, 3.9f, 3.9f, 32);
        for (int i = 0; i < 8; ++i) {
            const float a = kPi * float(i) / 4, e = a + kPi / 8;
            k.solid.Ink(0xe0604a).Quad(
                {0, 0.024f, 0}, {3.8f * std::cos(e), 0.024f, 3.8f * std::sin(e)},
                {3.8f * std::cos(a + kPi / 16), 0.024f, 3.8f * std::sin(a + kPi / 16)},
                {3.8f * std::cos(a), 0.024f, 3.8f * std::sin(a)});
        }
    });
    Mover stage{
        Mover::Stage, "Rotating stage", "", {{"Stage", -1, {-27, 0.02f, -134}, 0, disc}}, {}};
    stage.nodes[0].turn = 360;
    s.out.movers.push_back(stage);
    for (int i = 0; i < 9; ++i) { // a band shell behind it
        const float a = Rad(200 + 17.5f * float(i));
        b.solid.Ink(i % 2 ? 0x5f8fe0 : 0xfff3d8)
            .Rod({-27 + 4.9f * std::cos(a), 0, -134 + 4.9f * std::sin(a)},
                 {-27 + 4.4f * std::cos(a), 3.6f, -134 + 4.2f * std::sin(a)}, 0.16f, 0.16f, 7);
        s.Box({-27 + 4.9f * std::cos(a) - 0.16f, 0, -134 + 4.9f * std::sin(a) - 0.16f},
              {-27 + 4.9f * std::cos(a) + 0.16f, 3, -134 + 4.9f * std::sin(a) + 0.16f},
              Layer::Furniture);
    }
    // stones round the pond
    Chance dice(5);
    for (const Pond& p : s.plan.ponds)
        if (p.id == "park_pond" || p.id == "swan_pond")
            for (size_t i = 0; i < p.shape.size(); ++i) {
                const Vec2 u = p.shape[i], v = p.shape[(i + 1) % p.shape.size()];
                const int n = int(Length(v - u) / 1.3f);
                for (int k = 0; k < n; ++k) {
                    const Vec2 q = u + (v - u) * ((float(k) + 0.5f) / float(n));
                    if (p.id == "swan_pond" && q.x > -183 && q.y > -119 && q.y < -107) continue;
                    const float y = p.id == "park_pond" ? 0 : 7.8f, w = dice.Between(0.4f, 0.75f);
                    s.Open(q.x, q.y)
                        .mesh[Solid]
                        .Ink(Mixed(0xcdc6ba, 0x9c968e, dice.Unit()))
                        .Ball({q.x, y - 0.08f, q.y}, {w, dice.Between(0.2f, 0.36f), w}, 7, 4);
                }
            }
    s.Add(s.Open(-10, -90), b, {0, 0, 0}, 0);
    // lilies
    for (int i = 0; i < 12; ++i) {
        const float x = -27 + dice.Between(-4, 4), z = -99 + dice.Between(-4, 4);
        Mesh& m = s.Open(x, z).mesh[Solid];
        m.Ink(0x67b558, Surface::Satin).Rod({x, -0.25f, z}, {x, -0.235f, z}, 0.26f, 0.26f, 9);
        if (i % 3 == 0) m.Ink(0xff9ab8).Ball({x, -0.15f, z}, {0.11f, 0.09f, 0.11f}, 7, 4);
    }
}

void ShrineGrounds(Site& s) {
    static const Building kLantern = StoneLantern();
    s.Stand(Torii(6.4f), -11.6f, -171.2f, 0);
    for (float x : {-14.8f, -8.4f}) s.Box({x - 0.28f, 0, -171.5f}, {x + 0.28f, 5, -170.9f});
    Steps(s, {-11.6f, 0, -171.92f}, 180, 6, 11.26f, 3.905f, pal::kStone);
    for (auto [x, z] : {std::pair{-14.6f, -186.f},
                        {-8.6f, -186.f},
                        {-18.f, -192.4f},
                        {-18.f, -197.6f},
                        {-24.f, -192.4f},
                        {-24.f, -197.6f},
                        {-15.6f, -169.f},
                        {-7.6f, -169.f}})
        Put(s, kLantern, x, z, 0, {0.25f, 0.7f, 0.25f});
    Building b;
    Carpenter c(b);
    const float y = 3.905f;
    const Rect r = s.plan.FindThing("saisen").rect; // the offering box
    c.Box({r.x0, y, r.z0}, {r.x1, y + 0.68f, r.z1}, pal::kWood);
    for (int i = 0; i < 9; ++i)
        c.Box({r.x0 + 0.04f, y + 0.68f, r.z0 + 0.08f + 0.21f * float(i)},
              {r.x1 - 0.04f, y + 0.72f, r.z0 + 0.18f + 0.21f * float(i)}, pal::kDarkWood);
    s.Box({r.x0, y, r.z0}, {r.x1, y + 0.7f, r.z1}, Layer::Furniture);
    s.out.places.push_back({"Offering box", {r.x0 + 0.5f, y, -195}, 90, "shrine_precinct"});
    // the basin for washing hands, boards with wishes
    c.Box({-22, y, -186.4f}, {-19.6f, y + 0.75f, -185.2f}, pal::kStone);
    s.Box({-22, y, -186.4f}, {-19.6f, y + 0.75f, -185.2f}, Layer::Furniture);
    c.Box({-21.8f, y + 0.74f, -186.2f}, {-19.8f, y + 0.765f, -185.4f}, 0x7fd0ea, Surface::Gloss);
    for (float x : {-22.3f, -19.3f})
        for (float z : {-186.7f, -184.9f})
            b.solid.Ink(pal::kDarkWood).Rod({x, y, z}, {x, y + 2.3f, z}, 0.08f, 0.08f, 6, false);
    c.Hip({-20.8f, y + 2.3f, -185.8f}, 1.6f, 1.0f, 0.9f, 0.9f, 0x5a7f78, 0.5f, 0.2f, 12);
    c.Box({-32, y + 0.9f, -183.6f}, {-26, y + 1.9f, -183.5f}, pal::kWood);
    c.Box({-32.2f, y + 2.0f, -183.9f}, {-25.8f, y + 2.1f, -183.2f}, 0x5a7f78);
    for (float x : {-32.f, -26.f})
        c.Box({x - 0.06f, y, -183.61f}, {x + 0.06f, y + 2, -183.49f}, pal::kDarkWood);
    s.Box({-32, y, -183.65f}, {-26, y + 2, -183.45f}, Layer::Furniture);
    Chance dice(8);
    for (int i = 0; i < 26; ++i) {
        const float x = -31.7f + 0.43f * float(i % 13), h = y + (i < 13 ? 1.45f : 1.0f);
        c.Box({x, h, -183.66f}, {x + 0.3f, h + 0.22f, -183.62f},
              dice.Pick({0xf2d8a8u, 0xe8c48au, 0xffe6c0u}));
    }
    s.Add(s.Open(-25, -190), b, {0, 0, 0}, 0);
}

void CatGod(Site& s) {
    Building b;
    for (int i = 0; i < 3; ++i)
        b.solid.Ink(i % 2 ? pal::kStone : 0xdad4c8)
            .Rod({35, 0.16f * float(i), -169.5f}, {35, 0.16f * float(i + 1), -169.5f},
                 1.7f - 0.35f * float(i), 1.7f - 0.35f * float(i), 20);
    s.Box({34, 0, -170.5f}, {36, 0.5f, -168.5f}, Layer::Furniture);
    b.solid.Ink(0xffc23a, Surface::Satin).Ball({35, 1.0f, -169.5f}, {0.5f, 0.6f, 0.45f}, 12, 8);
    b.solid.Ball({35, 1.75f, -169.5f}, {0.42f, 0.36f, 0.36f}, 12, 8);
    for (float q : {-0.24f, 0.24f})
        b.solid.Rod({35 + q, 1.95f, -169.5f}, {35 + q * 1.2f, 2.3f, -169.5f}, 0.13f, 0.01f, 6);
    b.solid.Ink(pal::kWhite, Surface::Satin)
        .Ball({35, 1.66f, -169.22f}, {0.2f, 0.13f, 0.12f}, 8, 5);
    for (float q : {-0.15f, 0.15f})
        b.solid.Ink(0x2c3145, Surface::Ink)
            .Ball({35 + q, 1.82f, -169.19f}, {0.045f, 0.06f, 0.03f}, 7, 5);
    s.Add(Torii(2.6f), {35, 0, -163.2f}, 0);
    for (float q : {-1.3f, 1.3f})
        s.Box({35 + q - 0.2f, 0, -163.4f}, {35 + q + 0.2f, 2.6f, -163}, Layer::Furniture);
    for (float a : {20.f, 90.f, 160.f, 200.f, 340.f}) {
        const Vec3 p = Away({35, 0, -167}, a, 9.2f);
        PlaceBench(s, p.x, p.z, a + 180);
    }
    for (float x : {28.f, 42.f}) Lamp(s, x, -157.6f, 180);
    Flowers(s, {30, -178.5f, 40, -176.6f}, 40, 12);
    s.Add(s.Open(35, -168), b, {0, 0, 0}, 0);
}

void ChapelHill(Site& s) {
    Building b;
    Carpenter c(b);
    Steps(s, {280.7f, 6.145f, -177.5f}, 180, 5.14f, 5, 2.29f, 0xe6e0d4);
    const Rect bl = s.plan.FindThing("bell").rect;
    for (float x : {bl.x0 + 0.3f, bl.x1 - 0.3f})
        b.solid.Ink(pal::kWhite).Rod({x, 6.1f, -188.5f}, {x, 9.4f, -188.5f}, 0.12f, 0.12f, 8),
            s.Box({x - 0.12f, 6.1f, -188.62f}, {x + 0.12f, 9.4f, -188.38f});
    c.Box({bl.x0, 9.4f, -188.8f}, {bl.x1, 9.6f, -188.2f}, pal::kWhite);
    const int bell = s.Model("Bell", [](Building& k) {
        const Ring r[] = {FlatRing({0, -1.15f, 0}, 0.52f, 0.52f),
                          FlatRing({0, -1.0f, 0}, 0.42f, 0.42f),
                          FlatRing({0, -0.4f, 0}, 0.3f, 0.3f), FlatRing({0, -0.12f, 0}, 0.1f, 0.1f),
                          FlatRing({0, 0, 0}, 0.05f, 0.05f)};
        k.solid.Ink(pal::kGold, Surface::Gloss).Loft(r, 16, true);
    });
    s.out.movers.push_back(
        {Mover::Switch, "Chapel bell", "", {{"Bell", -1, {289.5f, 9.38f, -188.5f}, 0, bell}}, {}});
    for (float z = -172; z < -150; z += 7)
        for (float q : {-3.f, 3.f}) {
            if (z > -160) continue;
            Flowers(s, {280.7f + q - 0.6f, z, 280.7f + q + 0.6f, z + 5}, 18,
                    uint32_t(z * -3 + q + 20));
        }
    s.Add(Petals(9, 7, 260, 3.5f), {280.7f, 6.16f, -171}, 0);
    Lamp(s, 276.8f, -174, 90), Lamp(s, 284.6f, -174, -90), PlaceBench(s, 290, -176, 180),
        PlaceBench(s, 271, -176, 180);
    s.Add(s.Open(289, -188), b, {0, 0, 0}, 0);
}

void HospitalTerrace(Site& s) {
    Building b;
    Carpenter c(b);
    Steps(s, {155, 0, -136.5f}, 180, 8.14f, 7, 2.7f, 0xe0dcd2);
    for (float x : {146.f, 164.f, 130.f, 178.f})
        c.Box({x - 2.4f, 2.65f, -149.6f}, {x + 2.4f, 3.05f, -148.4f}, 0xd9cdb8),
            s.Box({x - 2.4f, 2.65f, -149.6f}, {x + 2.4f, 3.05f, -148.4f}, Layer::Furniture);
    for (float x : {146.f, 164.f, 130.f, 178.f})
        for (int i = 0; i < 8; ++i)
            b.solid.Ink(i % 3 ? pal::kLeaf : pal::kBlossomDeep)
                .Ball({x - 2.0f + 0.57f * float(i), 3.15f, -149}, {0.36f, 0.28f, 0.36f}, 7, 4);
    s.Add(s.Open(155, -149), b, {0, 0, 0}, 0);
}

void Promenade(Site& s) {
    Building b;
    int n = 0;
    for (const Road& r : s.plan.roads) {
        if (r.id.rfind("promenade", 0) != 0 || r.line.size() < 8) continue;
        for (size_t i = 4; i + 2 < r.line.size(); i += 5, ++n) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            const float yaw = std::atan2(d.x, d.z) * 180 / kPi, q = n % 2 ? 1.f : -1.f;
            const Vec3 p = Away(a, yaw, 0, q * (r.width / 2 + 0.8f));
            bool painted = false;
            s.land.Height(p.x, p.z, &painted);
            if (painted || (p.x > 284 && p.x < 298 && p.z < 140)) continue;
            n % 3 ? Lamp(s, p.x, p.z, yaw - q * 90) : PlaceBench(s, p.x, p.z, yaw - q * 90);
        }
    }
    const float ly = s.land.Height(352, 250);
    for (int i = 0; i < 6; ++i) {
        const float a = kPi * float(i) / 3 + 0.5f, x = 352 + 3.4f * std::cos(a),
                    z = 250 + 3.4f * std::sin(a);
        b.solid.Ink(pal::kWhite).Rod({x, ly - 0.3f, z}, {x, ly + 3, z}, 0.13f, 0.13f, 8, false);
        s.Box({x - 0.13f, ly, z - 0.13f}, {x + 0.13f, ly + 3, z + 0.13f}, Layer::Furniture);
    }
    b.solid.Ink(pal::kRoofTeal).Rod({352, ly + 3, 250}, {352, ly + 5, 250}, 4.4f, 0.1f, 12);
    b.solid.Ink(pal::kGold, Surface::Gloss).Ball({352, ly + 5.1f, 250}, {0.2f, 0.28f, 0.2f}, 8, 6);
    s.Add(s.Open(352, 250), b, {0, 0, 0}, 0);
}

void Waterway(Site& s) {
    Building b;
    Carpenter c(b);
    const Rect lid = s.plan.FindThing("canal_lid").rect;
    c.Slab({lid.x0, 1.5f, lid.z0}, {lid.x1, 1.92f, lid.z1}, 0xe0d6c2, 0xb8b0a0);
    s.Box({lid.x0, 1.5f, lid.z0}, {lid.x1, 1.92f, lid.z1}, Layer::Ground);
    for (float z : {lid.z0, lid.z1})
        for (int i = 0; i <= 4; ++i) {
            const float x = lid.x0 + 0.4f + 2 * float(i);
            b.solid.Ink(0x4a7f78, Surface::Satin).Rod({x, 1.9f, z}, {x, 2.9f, z}, 0.05f, 0.05f, 6);
            if (i < 4)
                b.solid.Rod({x, 2.85f, z}, {x + 2, 2.85f, z}, 0.04f, 0.04f, 5),
                    b.solid.Rod({x, 2.4f, z}, {x + 2, 2.4f, z}, 0.03f, 0.03f, 5);
            if (i < 4) s.Box({x, 1.9f, z - 0.05f}, {x + 2, 2.9f, z + 0.05f});
        }
    // the four gates of the waterway
    const int grate = s.Model("Waterway gate", [](Building& k) {
        k.solid.Ink(0x5a6a70, Surface::Satin);
        for (float x = -3.9f; x <= 3.95f; x += 0.39f)
            k.solid.Box({x - 0.03f, 0, -0.03f}, {x + 0.03f, 2.0f, 0.03f});
        for (float y : {0.1f, 1.0f, 1.9f})
            k.solid.Box({-3.95f, y, -0.05f}, {3.95f, y + 0.1f, 0.05f});
    });
    int g = 1;
    for (float z : {100.f, 82.f, 50.f, 36.f}) {
        for (float x : {287.05f, 294.95f})
            c.Box({x - 0.18f, -0.8f, z - 0.25f}, {x + 0.18f, 2.9f, z + 0.25f}, 0x9c968e);
        c.Box({287, 2.9f, z - 0.3f}, {295, 3.1f, z + 0.3f}, 0x9c968e);
        Mover m{Mover::Gate,
                "Suiro gate " + std::to_string(g++),
                "",
                {{"Gate", -1, {291, -0.77f, z}, 0, grate}},
                {}};
        m.nodes[0].slide = {0, 1.62f, 0};
        s.out.movers.push_back(m);
    }
    s.Add(s.Open(291, 66), b, {0, 0, 0}, 0);
}

void Arena(Site& s) {
    Building b;
    Carpenter c(b);
    for (int i = 0; i < 2; ++i) { // its seats
        const float z = 231 + 1.0f * float(i), y = s.land.Height(389, 231);
        c.Box({378, y - 0.5f, z}, {400, y + 0.35f * float(i + 1), z + 1},
              i % 2 ? 0xe8c8a0 : 0xf4dcb8);
        s.Box({378, y - 0.5f, z}, {400, y + 0.35f * float(i + 1), z + 1}, Layer::Furniture);
        for (int k = 0; k < 10; ++k)
            s.out.seats.push_back(
                {"arena." + std::to_string(i * 10 + k),
                 {379.2f + 2.2f * float(k), y + 0.35f * float(i + 1) - 0.42f, z + 0.2f},
                 180,
                 "yuhodo",
                 0.42f});
    }
    s.out.places.push_back({"Breakable house", {349, 7.52f, 116}, 180, "yuhodo"});
    for (const auto& [id, z, half] :
         {std::tuple{"Breakable office", 257.5f, 3.2f},
          {"Breakable shop", 245.5f, 2.3f}}) { // on footings, in the slope
        const Vec3 lo{431 - half, s.land.Height(431 + half, z) - 1, z - half},
            hi{431 + half, s.land.Height(431 - half, z) + 0.1f, z + half};
        s.Open(431, z).mesh[Solid].Ink(pal::kStone).Box(lo, hi, kNoBottom);
        s.Box(lo, hi, Layer::Furniture);
        s.out.places.push_back({id, {431, hi.y, z}, -90, "yuhodo"});
    }
    s.out.places.push_back({"Breakable silo", {877, 18.1f, 583}, 0, "farmland"});
    s.out.places.push_back({"Camp fire", {898, 18.1f, 585}, 0, "farmland"});
    s.Add(s.Open(389, 231), b, {0, 0, 0}, 0);
}

void Palm(Site& s, float x, float z, uint32_t seed) {
    Chance dice(seed);
    Mesh& m = s.Open(x, z).mesh[Solid];
    const float y = s.land.Height(x, z), high = dice.Between(4.6f, 6),
                turn = dice.Between(0, 6.28f);
    const Vec3 foot{x, y - 0.2f, z}, lean{std::cos(turn), 0, std::sin(turn)};
    Vec3 top = foot;
    for (int i = 0; i < 5; ++i) {
        const float t = float(i + 1) / 5;
        const Vec3 next = foot + Vec3{0, high * t, 0} + lean * (0.9f * t * t);
        m.Ink(i % 2 ? 0xb08a62 : 0xa07c58)
            .Rod(top, next, 0.2f - 0.022f * float(i), 0.17f - 0.022f * float(i), 8, false);
        top = next;
    }
    for (int i = 0; i < 10; ++i) { // fronds: folded strips that hang
        const float a = turn + 2 * kPi * float(i) / 10, drop = i % 2 ? 1.5f : 0.7f;
        const Vec3 out{std::cos(a), 0, std::sin(a)}, side{-out.z, 0, out.x};
        auto spine = [&](float t) {
            return top + out * (2.5f * t) + Vec3{0, 0.75f * t - (0.75f + drop) * t * t, 0};
        };
        for (int k = 0; k < 4; ++k) {
            const float t0 = float(k) / 4, t1 = float(k + 1) / 4,
                        w0 = 0.4f * std::sin(kPi * std::min(0.12f + t0, 1.f)),
                        w1 = k == 3 ? 0.02f : 0.4f * std::sin(kPi * std::min(0.12f + t1, 1.f));
            for (float q : {-1.f, 1.f}) {
                const Vec3 p0 = spine(t0), p1 = spine(t1),
                           e0 = p0 + side * (q * w0) - Vec3{0, w0 * 0.45f, 0},
                           e1 = p1 + side * (q * w1) - Vec3{0, w1 * 0.45f, 0};
                m.Ink(q > 0 ? 0x5fb45a : 0x78c866);
                m.Quad(p0, p1, e1, e0);
                m.Quad(e0, e1, p1, p0);
            }
        }
    }
    for (int i = 0; i < 3; ++i)
        m.Ink(0x9a6a44).Ball(top + Vec3{0.17f * std::cos(2.1f * float(i)), -0.16f,
                                        0.17f * std::sin(2.1f * float(i))},
                             {0.13f, 0.14f, 0.13f}, 6, 4);
    s.Box({x - 0.2f, y, z - 0.2f}, {x + 0.2f, y + 3, z + 0.2f});
}

// What people leave on the sand: rings, boards, castles, a net to play over.
void BeachToys(Site& s, Building& b) {
    Mesh& m = b.solid;
    const Color tones[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb};
    for (auto [x, z, k] : {std::tuple{31.f, -249.f, 0},
                           {69.f, -250.f, 1},
                           {-34.f, -254.f, 2},
                           {89.f, -253.f, 4},
                           {-78.f, -256.f, 3},
                           {134.f, -254.f, 1}}) { // swimming rings
        const float y = s.land.Height(x, z) + 0.13f;
        for (int i = 0; i < 10; ++i) {
            const float a = kPi * float(i) / 5, e = kPi * float(i + 1) / 5;
            m.Ink(i % 2 ? pal::kWhite : tones[k], Surface::Gloss)
                .Rod({x + 0.42f * std::cos(a), y, z + 0.42f * std::sin(a)},
                     {x + 0.42f * std::cos(e), y, z + 0.42f * std::sin(e)}, 0.13f, 0.13f, 7, false);
        }
    }
    for (int i = 0; i < 6; ++i) { // surfboards in a rack
        const float x = 74 + 0.55f * float(i), z = -244.6f, y = s.land.Height(x, z);
        m.Ink(tones[i % 5], Surface::Gloss).Ball({x, y + 1.05f, z}, {0.24f, 1.15f, 0.05f}, 12, 8);
        m.Ink(pal::kWhite, Surface::Gloss)
            .Ball({x, y + 1.05f, z - 0.012f}, {0.06f, 1.1f, 0.05f}, 8, 6);
    }
    const float ry = s.land.Height(75.4f, -244.6f);
    m.Ink(pal::kWood)
        .Rod({73.6f, ry + 0.9f, -244.5f}, {77.2f, ry + 0.9f, -244.5f}, 0.035f, 0.035f, 6);
    for (float x : {73.6f, 77.2f})
        m.Rod({x, ry - 0.2f, -244.5f}, {x, ry + 1.3f, -244.5f}, 0.045f, 0.045f, 6);
    s.Box({73.5f, ry, -244.8f}, {77.3f, ry + 2, -244.4f}, Layer::Furniture);
    { // a sand castle
        const float x = 33, z = -253.4f, y = s.land.Height(x, z);
        m.Ink(0xe6cf9a).Box({x - 0.55f, y - 0.1f, z - 0.55f}, {x + 0.55f, y + 0.22f, z + 0.55f},
                            kNoBottom);
        for (float u : {-0.5f, 0.5f})
            for (float w : {-0.5f, 0.5f})
                m.Rod({x + u, y - 0.1f, z + w}, {x + u, y + 0.42f, z + w}, 0.17f, 0.13f, 8);
        m.Rod({x, y + 0.2f, z}, {x, y + 0.62f, z}, 0.24f, 0.16f, 9);
        m.Ink(0xe5483a).Rod({x, y + 0.6f, z}, {x, y + 0.86f, z}, 0.01f, 0.01f, 4);
        m.Box({x, y + 0.76f, z - 0.005f}, {x + 0.15f, y + 0.86f, z + 0.005f});
        m.Ink(0x3f8fe0, Surface::Satin)
            .Rod({x + 0.9f, y, z}, {x + 0.9f, y + 0.22f, z}, 0.1f, 0.13f, 9);
    }
    { // volleyball
        const float x = 6, z0 = -258, z1 = -249, y0 = s.land.Height(x, z0),
                    y1 = s.land.Height(x, z1);
        for (auto [z, y] : {std::pair{z0, y0}, {z1, y1}})
            m.Ink(pal::kSteel, Surface::Satin)
                .Rod({x, y - 0.3f, z}, {x, y0 + 2.5f, z}, 0.05f, 0.05f, 7),
                s.Box({x - 0.1f, y, z - 0.1f}, {x + 0.1f, y + 2.3f, z + 0.1f});
        m.Ink(pal::kWhite);
        for (int i = 0; i < 5; ++i)
            m.Box({x - 0.008f, y0 + 1.5f + 0.23f * float(i), z0},
                  {x + 0.008f, y0 + 1.53f + 0.23f * float(i), z1});
        for (float z = z0 + 0.45f; z < z1; z += 0.45f)
            m.Box({x - 0.006f, y0 + 1.5f, z - 0.01f}, {x + 0.006f, y0 + 2.45f, z + 0.01f});
        m.Ink(0xffd84a, Surface::Satin)
            .Ball({x - 2.4f, s.land.Height(x - 2.4f, -252) + 0.13f, -252}, {0.14f, 0.14f, 0.14f},
                  10, 6);
    }
    { // the beach house: a deck under a straw roof, with tables
        const float x0 = -98, x1 = -88, z0 = -249, z1 = -243.4f,
                    y = s.land.Height(-93, -244) + 0.12f;
        m.Ink(0xd8a870);
        for (int i = 0; i < 10; ++i)
            m.Ink(i % 2 ? 0xd8a870 : 0xcf9c62)
                .Box({x0 + float(i), y - 1, z0}, {x0 + float(i) + 1, y, z1}, kNoBottom);
        s.Box({x0, y - 1, z0}, {x1, y, z1}, Layer::Ground);
        s.Ramp({-93, y - 0.5f, z0 - 0.9f}, {5, 0.5f, 0.9f}, 0);
        m.Ink(0xcf9c62).Quad({x0, y, z0}, {x1, y, z0}, {x1, y - 1, z0 - 1.8f},
                             {x0, y - 1, z0 - 1.8f});
        for (float x : {x0 + 0.2f, -93.f, x1 - 0.2f})
            for (float z : {z0 + 0.2f, z1 - 0.2f})
                m.Ink(pal::kDarkWood).Rod({x, y, z}, {x, y + 2.7f, z}, 0.09f, 0.08f, 7),
                    s.Box({x - 0.1f, y, z - 0.1f}, {x + 0.1f, y + 2.6f, z + 0.1f});
        Building roof;
        Carpenter k(roof);
        k.Hip({0, 0, 0}, (x1 - x0) / 2, (z1 - z0) / 2, 1.9f, 2.4f, 0xd9b45a, 0.7f, 0.12f);
        b.Add(roof, Move({(x0 + x1) / 2, y + 2.6f, (z0 + z1) / 2}));
        Carpenter c(b);
        c.Box({x0 + 0.6f, y, z1 - 1.1f}, {x1 - 4, y + 0.95f, z1 - 0.6f}, 0x4fb0dc);
        c.Box({x0 + 0.5f, y + 0.95f, z1 - 1.2f}, {x1 - 3.9f, y + 1.0f, z1 - 0.5f}, pal::kWhite);
        s.Box({x0 + 0.5f, y, z1 - 1.2f}, {x1 - 3.9f, y + 1, z1 - 0.5f}, Layer::Furniture);
        for (int i = 0; i < 4; ++i) {
            const float x = x0 + 1.5f + 2.35f * float(i);
            m.Ink(0xf05a3c, Surface::Lamp)
                .Ball({x, y + 2.1f, z0 + 0.2f}, {0.19f, 0.24f, 0.19f}, 10, 6);
            if (i == 0 || i == 3) {
                c.Box({x - 0.6f, y + 0.34f, z0 + 1.3f}, {x + 0.6f, y + 0.4f, z0 + 2.1f},
                      pal::kWood);
                for (float u : {-0.5f, 0.5f})
                    c.Box({x + u - 0.05f, y, z0 + 1.6f}, {x + u + 0.05f, y + 0.34f, z0 + 1.8f},
                          pal::kDarkWood);
                s.Box({x - 0.6f, y, z0 + 1.3f}, {x + 0.6f, y + 0.4f, z0 + 2.1f}, Layer::Furniture);
            }
        }
        s.Lamp({-93, y + 2.2f, -246}, 0xffd9a0, 120, 9, false);
    }
}

void Shore(Site& s) {
    Building b;
    Carpenter c(b);
    BeachToys(s, b);
    for (float x : {-232.f, -206.f, -178.f, -152.f, -126.f, -104.f, -80.f, -54.f, -32.f, -6.f, 8.f,
                    30.f, 90.f, 106.f, 132.f, 150.f})
        Palm(s, x, -239.6f, uint32_t(x + 900));
    // steps from the promenade to the sand
    for (float x : {-45.f, -20.f, 20.f, 62.f, 120.f, 165.f}) {
        const float y = s.land.Height(x, -241.2f);
        Steps(s, {x, y, -241.2f}, 0, x > 60 && x < 64 ? 4.f : 3.f, 2.6f, -y, 0xe0d8c8);
    }
    for (float z : {-243.5f})
        Steps(s, {83.6f, s.land.Height(84.6f, z + 2), z + 2}, -90, 2.6f, 1.6f,
              -s.land.Height(84.6f, z + 2), 0xe0d8c8);
    const Color tones[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb};
    int k = 0;
    auto parasol = [&](float x, float z) {
        const float y = s.land.Height(x, z);
        b.solid.Ink(pal::kWhite)
            .Rod({x, y - 0.2f, z}, {x + 0.12f, y + 2.3f, z}, 0.028f, 0.028f, 6, false);
        Ring shade[] = {FlatRing({x + 0.1f, y + 1.86f, z}, 1.35f, 1.35f),
                        FlatRing({x + 0.1f, y + 1.9f, z}, 1.4f, 1.4f),
                        FlatRing({x + 0.12f, y + 2.42f, z}, 0.03f, 0.03f)};
        for (Ring& r : shade) r.pleat = 0.035f;
        shade[1].crease = true;
        b.solid.Ink(tones[k % 5]).Loft(shade, 16);
        b.solid.Ink(tones[(k + 2) % 5])
            .Box({x + 0.5f, y + 0.005f, z - 1}, {x + 1.3f, y + 0.03f, z + 0.9f});
        b.solid.Ink(Lighter(tones[(k + 2) % 5], 0.5f))
            .Box({x + 0.5f, y + 0.03f, z - 1}, {x + 1.3f, y + 0.05f, z - 0.6f});
        s.Box({x - 0.05f, y, z - 0.05f}, {x + 0.08f, y + 2, z + 0.05f}, Layer::Furniture);
        ++k;
    };
    for (const Point& p : s.plan.points) {
        if (p.id.rfind("BeachBBQManager.ParasolSet", 0) == 0) parasol(p.at.x + 1.2f, p.at.z);
        if (p.id.rfind("BeachBBQManager.KusiSet", 0) == 0) {
            const float y = s.land.Height(p.at.x, p.at.z), x = p.at.x, z = p.at.z + 1;
            c.Box({x - 0.5f, y + 0.6f, z - 0.3f}, {x + 0.5f, y + 0.85f, z + 0.3f}, 0x3a3d48);
            c.Box({x - 0.46f, y + 0.85f, z - 0.26f}, {x + 0.46f, y + 0.87f, z + 0.26f}, 0xff7a3a,
                  Surface::Lamp);
            for (float u : {-0.42f, 0.42f})
                for (float w : {-0.24f, 0.24f})
                    c.Box({x + u - 0.02f, y - 0.1f, z + w - 0.02f},
                          {x + u + 0.02f, y + 0.6f, z + w + 0.02f}, pal::kSteel);
            s.Box({x - 0.5f, y, z - 0.3f}, {x + 0.5f, y + 0.85f, z + 0.3f}, Layer::Furniture);
        }
    }
    for (float x : {-260.f, -232.f, -205.f, -170.f, -140.f, -110.f, -84.f, -62.f, -30.f, -8.f, 12.f,
                    84.f, 96.f, 110.f, 130.f, 142.f, 158.f, 172.f})
        parasol(x, -250 - 5 * std::abs(std::sin(x)));
    for (float x = -252; x < 176; x += 14.3f) // a second row, nearer to the water
        if (x < -104 || (x > -84 && x < -2) || (x > 10 && x < 30) || x > 72)
            parasol(x + 3 * std::sin(x), -258.5f + 2 * std::cos(x * 1.7f));
    b.solid.Ink(0xffffff, Surface::Satin)
        .Ball({28, s.land.Height(28, -253) + 0.3f, -253}, {0.3f, 0.3f, 0.3f}, 12, 8);
    { // a guard's high chair
        const float x = 100, z = -258, y = s.land.Height(x, z);
        for (float u : {-0.6f, 0.6f})
            for (float w : {-0.6f, 0.6f})
                b.solid.Ink(pal::kWhite)
                    .Rod({x + u, y - 0.2f, z + w}, {x + u * 0.6f, y + 2.2f, z + w * 0.6f}, 0.05f,
                         0.05f, 5, false);
        c.Box({x - 0.5f, y + 2.2f, z - 0.5f}, {x + 0.5f, y + 2.28f, z + 0.5f}, 0xe5483a);
        c.Box({x - 0.5f, y + 2.28f, z + 0.42f}, {x + 0.5f, y + 3.1f, z + 0.5f}, 0xe5483a);
        c.Box({x - 0.8f, y + 4.0f, z - 0.8f}, {x + 0.8f, y + 4.06f, z + 0.8f}, pal::kWhite);
        for (float u : {-0.45f, 0.45f})
            b.solid.Ink(pal::kWhite)
                .Rod({x + u, y + 2.2f, z + 0.45f}, {x + u, y + 4, z + 0.45f}, 0.03f, 0.03f, 5,
                     false);
        s.Box({x - 0.6f, y, z - 0.6f}, {x + 0.6f, y + 2.2f, z + 0.6f}, Layer::Furniture);
    }
    for (float x = -48; x < 176; x += 24) PlaceBench(s, x + 7, -234.4f, 180);
    s.Sign(s.Open(56, -236), "beach", "", {57.2f, 2.0f, -237.6f}, 0, 0.7f, 0.06f);
    for (float x : {55.7f, 58.7f})
        b.solid.Ink(pal::kWood).Rod({x, 0, -237.66f}, {x, 2.7f, -237.66f}, 0.06f, 0.06f, 6);
    s.Add(s.Open(50, -250), b, {0, 0, 0}, 0);
    // harbour
    Building h;
    Carpenter q(h);
    for (float x = 184; x < 240; x += 7)
        h.solid.Ink(0x3a4458, Surface::Satin)
            .Rod({x, -0.1f, -261.2f}, {x, 0.5f, -261.2f}, 0.2f, 0.24f, 9),
            s.Box({x - 0.2f, 0, -261.4f}, {x + 0.2f, 0.5f, -261}, Layer::Furniture);
    Chance dice(6);
    for (int i = 0; i < 16; ++i) {
        const float x = 212 + 1.5f * float(i % 8), z = -258 + 1.3f * float(i / 8);
        q.Box({x, 0, z}, {x + 1.1f, 0.5f + 0.5f * float(i % 3 == 0), z + 0.9f},
              dice.Pick({0x5aa9c4u, 0xf2a33au, 0xe5e0d4u, 0x67b558u}));
        s.Box({x, 0, z}, {x + 1.1f, 0.5f + 0.5f * float(i % 3 == 0), z + 0.9f}, Layer::Furniture);
    }
    const Vec2 l = s.plan.FindThing("lighthouse").rect.Middle();
    for (int i = 0; i < 6; ++i)
        h.solid.Ink(i % 2 ? 0xe5483a : 0xfdfbf5)
            .Rod({l.x, 1.9f * float(i), l.y}, {l.x, 1.9f * float(i + 1), l.y},
                 1.75f - 0.12f * float(i), 1.75f - 0.12f * float(i + 1), 18, false);
    h.solid.Ink(0x3a4458).Rod({l.x, 11.4f, l.y}, {l.x, 11.7f, l.y}, 1.6f, 1.6f, 18);
    h.solid.Ink(0xfff3c0, Surface::Lamp)
        .Rod({l.x, 11.7f, l.y}, {l.x, 13.1f, l.y}, 0.75f, 0.75f, 12, false);
    h.solid.Ink(0xe5483a).Rod({l.x, 13.1f, l.y}, {l.x, 14.3f, l.y}, 1.1f, 0.05f, 14);
    s.Block({l.x, 6, l.y}, {1.6f, 6, 1.6f}, 0, Layer::Wall);
    s.Lamp({l.x, 12.4f, l.y}, 0xfff0c0, 2500, 60, false);
    s.Add(s.Open(l.x, l.y), h, {0, 0, 0}, 0);
    for (float x : {188.f, 204.f, 222.f, 238.f}) Lamp(s, x, -260, 0);
    for (float z : {-270.f, -284.f}) Lamp(s, 241.6f, z, 90);
}

void AmusementPark(Site& s) {
    constexpr float Y = 7.8f;
    for (float z : {-46.7f, -41.3f}) // up to the coaster's platforms
        Steps(s, {-186.63f, Y, z}, -90, 2.3f, 3.4f, 1.4f, 0xf2dcb8);
    // where the rides go
    for (const char* id : {"wheel", "cups", "freefall", "swing", "carousel", "balloon"}) {
        const Thing& t = s.plan.FindThing(id);
        const Vec2 m = t.rect.Middle();
        s.out.places.push_back({std::string("Ride ") + id, {m.x, Y, m.y}, 0, "yuenchi"});
    }
    // the pier of the swan boats
    Building b;
    Carpenter c(b);
    const Rect pier = s.plan.FindThing("swan_pier").rect;
    c.Slab({pier.x0 - 4, Y - 0.3f, pier.z0 + 2}, {pier.x0, Y + 0.06f, pier.z1 - 2}, 0xd8a870,
           0xb98358);
    s.Box({pier.x0 - 4, Y - 0.3f, pier.z0 + 2}, {pier.x0, Y + 0.06f, pier.z1 - 2}, Layer::Ground);
    for (float z : {pier.z0 + 2.1f, pier.z1 - 2.1f})
        b.solid.Ink(pal::kWhite)
            .Rod({pier.x0 - 3.9f, Y - 1.5f, z}, {pier.x0 - 3.9f, Y + 1, z}, 0.1f, 0.1f, 7);
    // booths, flags, strings of lights, flower rings
    const Color tones[] = {0xff7a8a, 0xffc23a, 0x5fb7e8, 0x8fd07a, 0xb88ae8};
    int k = 0;
    for (auto [x, z, yaw] : {std::tuple{-147.f, -20.f, 0.f},
                             {-123.5f, -38.f, -90.f},
                             {-124.f, -102.f, -90.f},
                             {-137.2f, -152.f, 90.f},
                             {-102.f, -176.f, 0.f},
                             {-72.f, -52.f, 90.f}}) {
        b.solid.frame = Move({x, Y, z}) * Turn(yaw);
        const Color t = tones[k++ % 5];
        c.Box({-1.3f, 0, -0.9f}, {1.3f, 0.95f, 0.9f}, t);
        c.Box({-1.4f, 0.95f, -0.95f}, {1.4f, 1.02f, 1.05f}, pal::kWhite);
        for (float u : {-1.25f, 1.25f})
            for (float w : {-0.85f, 0.85f})
                b.solid.Ink(pal::kWhite).Rod({u, 1, w}, {u, 2.5f, w}, 0.04f, 0.04f, 5, false);
        const Ring tent[] = {FlatRing({0, 2.4f, 0}, 1.9f, 1.5f, t, 0.8f),
                             FlatRing({0, 2.6f, 0}, 1.9f, 1.5f, pal::kWhite, 0.8f),
                             FlatRing({0, 3.7f, 0}, 0.06f, 0.06f, t, 0)};
        b.solid.Loft(tent, 12, true);
        for (int i = 0; i < 5; ++i)
            b.solid.Ink(tones[(k + i) % 5], Surface::Satin)
                .Ball({-1 + 0.5f * float(i), 1.12f, 0.2f}, {0.14f, 0.14f, 0.14f}, 8, 5);
        b.solid.frame = {};
        s.Block({x, Y + 0.5f, z}, {1.4f, 0.5f, 1.0f}, yaw, Layer::Furniture);
        b.lamps.push_back({{x, Y + 2.2f, z}, 0xffe0b0, 90, 8});
    }
    for (const Road& r : s.plan.roads) { // lamps with pennants along the ways
        if (r.id.rfind("yuenchi_", 0) != 0 || r.kind != "path" || r.width < 4.5f) continue;
        float walked = 9;
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            walked += std::hypot(d.x, d.z);
            if (walked < 17) continue;
            walked = 0;
            const float yaw = std::atan2(d.x, d.z) * 180 / kPi;
            for (float q : {-1.f, 1.f}) {
                const Vec3 v = Away(a, yaw, 0, q * (r.width / 2 + 0.7f));
                bool painted = false;
                const float y = s.land.Height(v.x, v.z, &painted);
                if (painted || y < 7.5f) continue;
                for (const House& h : s.plan.houses)
                    painted = painted || h.Bounds().Has(v.x, v.z, 0.8f);
                for (const Point& w : s.plan.points)
                    painted = painted || std::hypot(w.at.x - v.x, w.at.z - v.z) < 1.5f;
                if (painted) continue;
                if (q > 0) {
                    Lamp(s, v.x, v.z, yaw - 90);
                    Mesh& m = s.Open(v.x, v.z).mesh[Solid];
                    m.Ink(tones[i % 5])
                        .Quad({v.x, y + 2.9f, v.z + 0.05f}, {v.x + 0.7f, y + 2.7f, v.z + 0.05f},
                              {v.x + 0.7f, y + 2.7f, v.z + 0.05f}, {v.x, y + 2.4f, v.z + 0.05f});
                    m.Quad({v.x + 0.7f, y + 2.7f, v.z + 0.04f}, {v.x, y + 2.9f, v.z + 0.04f},
                           {v.x, y + 2.4f, v.z + 0.04f}, {v.x + 0.7f, y + 2.7f, v.z + 0.04f});
                } else
                    PlaceBench(s, v.x, v.z, yaw + 90);
            }
        }
    }
    for (auto [x, z] : {std::pair{-140.f, -26.f}, {-118.f, -108.f}, {-152.f, -160.f}}) {
        bool painted = false;
        s.land.Height(x, z, &painted);
        if (!painted) Flowers(s, {x - 2.5f, z - 2.5f, x + 2.5f, z + 2.5f}, 60, uint32_t(-x));
    }
    s.Add(s.Open(-130, -80), b, {0, 0, 0}, 0);
    // the rim of the plateau
    for (auto [a, e] : {std::pair{Vec2{-57.4f, -234}, Vec2{-57.4f, -78.7f}},
                        {Vec2{-57.4f, -75.3f}, Vec2{-57.4f, -6}}}) {
        const float len = Length(e - a);
        for (float t = 0; t < len; t += 4) {
            const float z = a.y + t, w = std::min(4.f, len - t);
            Mesh& m = s.Open(a.x, z).mesh[Solid];
            m.Ink(0xfff3d8).Box({a.x - 0.12f, Y - 0.1f, z}, {a.x + 0.12f, Y + 1.1f, z + 0.24f},
                                kNoBottom);
            m.Ink(0x5f8fe0, Surface::Satin);
            for (float y : {0.5f, 0.95f})
                m.Rod({a.x, Y + y, z + 0.24f}, {a.x, Y + y, z + w}, 0.035f, 0.035f, 5, false);
        }
        s.Box({a.x - 0.1f, Y, a.y}, {a.x + 0.1f, Y + 1.1f, e.y});
    }
}

void Countryside(Site& s) {
    { // tables before the hotel
        static const Building kShade[] = {Parasol(0xe5584a, pal::kWhite),
                                          Parasol(0x3f8fd0, pal::kWhite)};
        for (auto [x, z] :
             {std::pair{779.f, 1461.f}, {784.6f, 1460.6f}, {797.5f, 1461.f}, {803.f, 1460.6f}}) {
            Put(s, kShade[int(x) % 2], x, z, 0, {0.45f, 0.37f, 0.45f});
            for (float a : {0.f, 180.f}) {
                const Vec3 p = Away({x, 23, z}, a, -1.0f);
                s.Open(x, z)
                    .mesh[Solid]
                    .Ink(pal::kWood, Surface::Satin)
                    .Rod(p, p + Vec3{0, 0.45f, 0}, 0.17f, 0.2f, 10);
                s.Box(p - Vec3{0.15f, 0, 0.15f}, p + Vec3{0.15f, 0.45f, 0.15f}, Layer::Furniture);
                s.out.seats.push_back(
                    {"terrace." + std::to_string(int(x)) + "." + std::to_string(int(a)), p, a, "",
                     0.45f});
            }
        }
        for (auto [x, z] : {std::pair{773.f, 1480.f},
                            {773.f, 1470.f},
                            {808.f, 1480.f},
                            {786.4f, 1494.6f},
                            {796.f, 1494.6f},
                            {786.4f, 1500.f},
                            {796.f, 1500.f}})
            Put(s, Azalea(uint32_t(x)), x, z, 0, {0.6f, 0.45f, 0.6f});
    }
    // the lake pier, down from the hotel's yard
    const Rect p = s.plan.FindThing("pier").rect;
    Steps(s, {770, 17.6f, 1440}, 0, 3, 12, 5.4f, 0xc8935c);
    Mesh& m = s.Open(770, 1434).mesh[Solid];
    m.Ink(0xd8a870).Box({p.x0, 17.3f, p.z0}, {p.x1, 17.6f, 1440});
    s.Box({p.x0, 17.3f, p.z0}, {p.x1, 17.6f, 1440.2f}, Layer::Ground);
    for (float z = p.z0 + 0.3f; z < 1441; z += 3.9f)
        for (float x : {p.x0 + 0.15f, p.x1 - 0.15f})
            m.Ink(pal::kDarkWood).Rod({x, 13, z}, {x, 18.3f, z}, 0.13f, 0.13f, 7);
    for (auto [x, z, yaw] : {std::tuple{776.f, 1455.f, 180.f},
                             {800.f, 1455.f, 180.f},
                             {808.f, 1470.f, 90.f},
                             {706.f, 1492.f, 0.f},
                             {872.f, 576.f, 90.f}})
        PlaceBench(s, x, z, yaw);
    for (auto [x, z] : {std::pair{786.f, 1488.f},
                        {796.f, 1488.f},
                        {784.f, 1456.f},
                        {714.f, 1491.f},
                        {722.f, 1491.f},
                        {880.f, 574.f},
                        {884.f, 566.f}})
        Lamp(s, x, z, 180);
    s.Sign(s.Open(804, 1494), "lake", "", {806, 24.4f, 1494}, 0, 0.7f, 0.06f);
    for (float x : {804.6f, 807.4f})
        s.Open(x, 1494)
            .mesh[Solid]
            .Ink(pal::kWood)
            .Rod({x, 22.9f, 1493.94f}, {x, 25.2f, 1493.94f}, 0.06f, 0.06f, 6);
    for (auto [x, z, y] : {std::tuple{885.4f, 577.4f, 0.f},
                           {886.9f, 577.4f, 0.f},
                           {886.15f, 577.4f, 1.12f},
                           {888.6f, 580.f, 0.f},
                           {870.6f, 563.f, 0.f},
                           {902.f, 574.f, 0.f},
                           {902.f, 575.5f, 0.f}}) { // bales of hay
        const Vec3 p{x, 18.1f + 0.66f + y, z};
        s.Open(x, z).mesh[Solid].Ink(0xe6c65a).Rod(p - Vec3{0, 0, 0.6f}, p + Vec3{0, 0, 0.6f}, 0.7f,
                                                   0.7f, 16);
        for (float q : {-0.3f, 0.3f})
            s.Open(x, z).mesh[Solid].Ink(0xc9a440).Rod(
                p + Vec3{0, 0, q - 0.04f}, p + Vec3{0, 0, q + 0.04f}, 0.712f, 0.712f, 16);
        s.Box(p - Vec3{0.6f, 0.66f, 0.6f}, p + Vec3{0.6f, 0.6f, 0.6f}, Layer::Furniture);
    }
    for (int i = 0; i < 5; ++i) // vegetables in rows
        for (int k = 0; k < 12; ++k) {
            const float x = 888.6f + 1.2f * float(i), z = 546.5f + 0.8f * float(k);
            Mesh& m = s.Open(x, z).mesh[Solid];
            if (!k)
                m.Ink(0x9a6f4a).Box({x - 0.32f, 18.0f, z - 0.5f}, {x + 0.32f, 18.2f, z + 9.3f},
                                    kNoBottom);
            m.Ink(i % 2 ? 0x8fd07a : 0x5fae4a).Ball({x, 18.28f, z}, {0.24f, 0.18f, 0.24f}, 6, 4);
            if (i == 2)
                m.Ink(0xe5483a, Surface::Satin)
                    .Ball({x + 0.1f, 18.44f, z + 0.1f}, {0.07f, 0.07f, 0.07f}, 5, 3);
        }
    // gateway of the shopping street
    for (float x : {13.4f, 235.4f}) {
        Building b;
        for (float z : {-19.7f, -12.3f})
            b.solid.Ink(0xf2803a, Surface::Satin).Rod({x, 0, z}, {x, 5.2f, z}, 0.16f, 0.14f, 9),
                s.Box({x - 0.16f, 0, z - 0.16f}, {x + 0.16f, 5, z + 0.16f});
        b.solid.Ink(0xffe28a).Box({x - 0.14f, 4.5f, -19.8f}, {x + 0.14f, 5.5f, -12.2f});
        for (int i = 0; i < 9; ++i)
            b.solid.Ink(i % 2 ? 0xfff6d0 : 0xffb0c0, Surface::Lamp)
                .Ball({x, 5.62f, -19.4f + 0.85f * float(i)}, {0.13f, 0.13f, 0.13f}, 7, 5);
        b.lamps.push_back({{x, 4.2f, -16}, pal::kLamp, 180, 12});
        s.Add(s.Open(x, -16), b, {0, 0, 0}, 0);
        for (float yaw : {-90.f, 90.f})
            s.Sign(s.Open(x, -16), "mall", "", {x + (yaw > 0 ? 0.16f : -0.16f), 4.58f, -16}, yaw,
                   0.82f, 0);
    }
    // pennants across the street
    const Color tones[] = {0xff7a8a, 0xffc23a, 0x5fb7e8, 0x8fd07a, 0xb88ae8};
    for (float x = 24; x < 232; x += 13) {
        Mesh& w = s.Open(x, -16).mesh[Solid];
        w.lod = Mesh::Near;
        for (int i = 0; i < 12; ++i) {
            const float u = (float(i) + 0.5f) / 12, z = -20 + 8 * u, y = 5.6f - 2.0f * u * (1 - u);
            w.Ink(tones[i % 5]);
            w.Quad({x, y, z - 0.22f}, {x, y, z + 0.22f}, {x, y - 0.42f, z}, {x, y - 0.42f, z});
            w.Quad({x, y, z + 0.22f}, {x, y, z - 0.22f}, {x, y - 0.42f, z}, {x, y - 0.42f, z});
        }
        w.lod = Mesh::Both;
    }
    s.Sign(s.Open(-25, 286), "mines", "", {-22.2f, 0.5f, 285.9f}, 180, 0.42f, 0.04f);
}

} // namespace

void PlaceJobs(const World&, std::vector<Job>& jobs) {
    for (auto* job : {Campus, Nakayoshi, ShrineGrounds, CatGod, ChapelHill, HospitalTerrace,
                      Promenade, Waterway, Arena, Shore, AmusementPark, Countryside, Showers,
                      CastleGrounds, PalaceGrounds})
        jobs.push_back(job);
    WatersideJobs(jobs);
    jobs.push_back(Farmland);
}

} // namespace art::town

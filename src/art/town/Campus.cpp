// What stands about the school: its avenue, sheds, courts and fields.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

namespace {

// Beside a ramp to a door, so that one gets onto it from there, too.
void SideSteps(Site& s, const Flat& ramp) {
    // Bounds for the split below: no step higher than kHighest, and kDeep more width for each step
    // down.
    constexpr float kHighest = 0.27f, kDeep = 0.36f; // metres, of a step
    const bool alongX = ramp.axis == 1, rises = ramp.y1 > ramp.y;
    const Rect& r = ramp.rect;
    const float low = std::min(ramp.y, ramp.y1), rise = std::abs(ramp.y1 - ramp.y),
                run = alongX ? r.Width() : r.Depth(), half = (alongX ? r.Depth() : r.Width()) / 2;
    // Yaw 0 looks along +z and 90 along +x. A ramp that falls along its axis is turned by 180, so
    // that uphill is +z in the frame and the foot is its low end.
    const float yaw = (alongX ? 90.f : 0) + (rises ? 0 : 180);
    const Vec3 foot = Away({r.Middle().x, low, r.Middle().y}, yaw, -run / 2);
    Mesh& m = s.Open(foot.x, foot.z).mesh[Solid];
    m.frame = Move(foot) * Turn(yaw);
    // A rise of 0.6 gives 3 steps of 0.2. The loop draws two of them per side, 0.2 high and 0.72
    // wide, then 0.4 high and 0.36 wide; the ramp is the third. A rise of up to 0.27 needs no
    // steps and draws nothing.
    const int count = int(std::ceil(rise / kHighest));
    for (int i = 1; i < count; ++i) {
        const float top = rise * float(i) / float(count), width = kDeep * float(count - i);
        for (const float side : {-1.f, 1.f}) {
            // Sorted, so that the top face keeps its winding on either side. The outer face cannot
            // be sorted that way and has one order of corners per side.
            const float in = side * half, out = side * (half + width), left = std::min(in, out),
                        right = std::max(in, out);
            m.Ink(0xe9e3d6).Quad({left, 0, 0}, {left, top, run}, {right, top, run}, {right, 0, 0});
            m.Ink(0xb9b2a4);
            if (side > 0)
                m.Quad({out, 0, 0}, {out, top, run}, {out, 0, run}, {out, -0.1f, 0});
            else
                m.Quad({out, top, run}, {out, 0, 0}, {out, -0.1f, 0}, {out, 0, run});
            // The solid wedge wants its centre in world coordinates, hence Apply, and half sizes.
            // The lower, wider wedge runs on under the higher one.
            s.Ramp(Apply(m.frame, {(in + out) / 2, top / 2, run / 2}),
                   {width / 2, top / 2, run / 2}, yaw);
        }
    }
    // The mesh is the site's own; a frame left here would shift what is drawn into it later in
    // world coordinates.
    m.frame = {};
}

} // namespace

// Draws mostly into the site's meshes, fetched by a point near the thing, and uses a Building just
// for the bicycle shed. Level 0 is taken as the ground, save for the fences, which ask s.land.
void Campus(Site& s) {
    for (const Flat& flat : s.plan.flats)
        if (flat.id.starts_with("ramp_")) SideSteps(s, flat);
    const Rect beds = s.plan.FindThing("flowerbeds").rect;
    // The tests on z + 2 and x + 5 keep a bed from being started where it would not fit. Beds are
    // 5.2 by 1.8, with 1.4 and 1.8 left between them to walk.
    for (float z = beds.z0 + 1; z + 2 < beds.z1; z += 3.6f)
        for (float x = beds.x0 + 1; x + 5 < beds.x1; x += 6.6f)
            Flowers(s, {x + 0.2f, z + 0.2f, x + 5.4f, z + 2}, 26, uint32_t(x * 7 + z));
    // The two sides mirror each other round x = 82. A bench stands 6 metres on from its lamp,
    // halfway to the next.
    for (float z = 18; z < 80; z += 12)
        for (float q : {-1.f, 1.f}) {
            Lamp(s, 82 + q * 4.5f, z, q * -90);
            if (z != 54 || q < 0) // the way to the paddock
                PlaceBench(s, 82 + q * 4.7f, z + 6, q * -90);
        }
    PlaceBench(s, 36.5f, 213, -90); // by the obstacle course
    // Lifted 4 millimetres, so that the petals do not flicker against the ground.
    s.Add(Petals(1, 9, 420), {82, 0.004f, 34}, 0);
    s.Add(Petals(2, 9, 420), {82, 0.004f, 60}, 0);
    { // bicycles under a roof
        const Rect r = s.plan.FindThing("bicycles").rect;
        Building b;
        Carpenter c(b);
        for (float x = r.x0 + 0.4f; x < r.x1; x += 5.3f)
            b.solid.Ink(pal::kSteel, Surface::Satin)
                .Rod({x, 0, r.z0 + 0.6f}, {x, 2.5f, r.z0 + 0.6f}, 0.06f, 0.06f, 6, false);
        const Vec3 roof[] = {{r.x0, 2.2f, r.z1 - 0.8f},
                             {r.x1, 2.2f, r.z1 - 0.8f},
                             {r.x1, 2.6f, r.z0},
                             {r.x0, 2.6f, r.z0}},
                   thick{0, 0.06f, 0};
        b.solid.Ink(pal::kRoofTeal).Quad(roof[0], roof[1], roof[2], roof[3]);
        c.Hold(roof[0], roof[1], roof[2], roof[3]);
        b.solid.Ink(pal::kWhite)
            .Quad(roof[3] - thick, roof[2] - thick, roof[1] - thick, roof[0] - thick);
        // Closes the gap of 0.06 between the upper and the lower face; % 4 leads the last edge
        // back to the first corner.
        for (size_t i = 0; i < 4; ++i) {
            const Vec3 from = roof[i], to = roof[(i + 1) % 4];
            b.solid.Quad(from - thick, to - thick, to, from);
        }
        // What follows goes into the near version alone, so posts and roof have to be drawn before
        // this. The mesh is local to this block and needs no switch back.
        b.solid.lod = Mesh::Near;
        Chance dice(4);
        for (float x = r.x0 + 1; x < r.x1 - 0.6f; x += 0.95f) {
            if (dice.Unit() < 0.25f) continue;
            const Color t = dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u, 0xf5c542u, 0xfdfbf5u});
            for (float z : {r.z0 + 1.2f, r.z0 + 2.25f}) {
                std::vector<Vec3> wheel;
                // The eleventh point falls on the first and closes the wheel. With radius 0.31
                // round a hub at 0.33, plus the tube's 0.022, the tyre just touches the ground.
                for (int i = 0; i <= 10; ++i)
                    wheel.push_back({x, 0.33f + 0.31f * std::cos(kPi * float(i) / 5),
                                     z + 0.31f * std::sin(kPi * float(i) / 5)});
                b.solid.Ink(0x3a3d48).Tube(wheel, 0.022f, 4);
            }
            b.solid.Ink(t, Surface::Gloss)
                .Rod({x, 0.36f, r.z0 + 1.2f}, {x, 0.78f, r.z0 + 1.75f}, 0.022f, 0.022f, 4);
            b.solid.Rod({x, 0.78f, r.z0 + 1.75f}, {x, 0.36f, r.z0 + 2.25f}, 0.022f, 0.022f, 4);
            b.solid.Rod({x, 0.86f, r.z0 + 1.35f}, {x, 0.36f, r.z0 + 1.7f}, 0.022f, 0.022f, 4);
            b.solid.Rod({x, 0.99f, r.z0 + 2.04f}, {x, 0.36f, r.z0 + 2.25f}, 0.022f, 0.022f, 4);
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
        for (float end : {x, x + 11})
            t.Ink(0x3f5f6a, Surface::Satin)
                .Rod({end, 0, 141.9f}, {end, 0.98f, 141.9f}, 0.05f, 0.05f, 6);
        t.lod = Mesh::Near;
        // Cords are so thin that front and back are enough: two faces instead of six, for dozens
        // of cords per net.
        const auto cord = [&](Vec3 lo, Vec3 hi) {
            t.Ink(0x3f5f6a).Box(lo, hi, kNoTop | kNoBottom | kNoLeft | kNoRight);
        };
        for (float u = 0.22f; u < 11; u += 0.22f)
            cord({x + u, 0.05f, 141.897f}, {x + u + 0.012f, 0.86f, 141.903f});
        for (float up = 0.08f; up < 0.8f; up += 0.19f)
            cord({x, up, 141.895f}, {x + 11, up + 0.012f, 141.905f});
        // Needed because the mesh is shared: without it, later things in it would be missing from
        // afar.
        t.lod = Mesh::Both;
        s.Box({x, 0, 141.8f}, {x + 11, 0.95f, 142}, Layer::Furniture);
    }
    for (float x : {80.f, 164.f}) {
        Mesh& g = s.Open(x, 270).mesh[Solid];
        // The net slopes away from the pitch: from x 80 down to 78.4, and from 164 to 165.6.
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
        // Cross cords lie on the slope from the bar to the ground: u = 0.2 is 0.32 behind the
        // posts and 1.95 up.
        for (float u = 0.2f; u < 1; u += 0.2f)
            g.Rod({x + q * 1.6f * u, 2.44f * (1 - u), 266.4f},
                  {x + q * 1.6f * u, 2.44f * (1 - u), 273.6f}, 0.01f, 0.01f, 3, false);
        g.lod = Mesh::Both;
    }
    const Rect track = s.plan.FindThing("track").rect;
    for (float x : {88.f, 122.f, 156.f})
        Lamp(s, x, track.z0 - 1.5f, 0), Lamp(s, x, track.z1 + 1.5f, 180);
    const Rect bb = s.plan.FindThing("baseball").rect;
    for (int i = 0; i < 9; ++i) { // the back stop behind the plate
        // Eight panels of 11.25 degrees make a quarter circle of radius 11, from the -x side round
        // to +z. Its centre is 12 metres in from the corner of the field, so the fence stays 1
        // metre inside the edges.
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
        // Smaller discs lie in front of larger ones, each 0.012 nearer to the archer, so that the
        // rings do not flicker. The radii run from 0.42 to 0.10.
        for (int i = 0; i < 5; ++i)
            m.Ink(rings[i]).Rod({101.8f - 0.012f * float(i), 1.0f, z},
                                {101.78f - 0.012f * float(i), 1.0f, z}, 0.42f - 0.08f * float(i),
                                0.42f - 0.08f * float(i), 16);
    }
    Mesh& bank = s.Open(103, 188).mesh[Solid];
    bank.Ink(0xd8bf8a).Box({101.8f, -0.1f, 181}, {103.6f, 1.7f, 195}, kNoBottom);
    bank.Ink(0x5a4030).Box({101.2f, 2.5f, 180.8f}, {103.9f, 2.65f, 195.2f});
    for (float z : {181.2f, 188.f, 194.8f})
        bank.Rod({103.7f, 0, z}, {103.7f, 2.5f, z}, 0.08f, 0.08f, 6, false);
    s.Box({101.8f, 0, 181}, {103.6f, 1.7f, 195});
    const Rect pd = s.plan.FindThing("paddock").rect;
    const auto post = [&](Vec2 p, Color c, float high) {
        const float y = s.land.Height(p.x, p.y);
        s.Open(p.x, p.y).mesh[Solid].Ink(c).Box({p.x - 0.07f, y - 0.2f, p.y - 0.07f},
                                                {p.x + 0.07f, y + high + 0.1f, p.y + 0.07f},
                                                kNoBottom);
    };
    const auto rails = [&](Vec2 a, Vec2 b, Color c, float high) {
        const float len = Length(b - a);
        // Panels are about 3.2 metres: a stretch of 10 gets 3 of 3.33. At least one is kept, so
        // that a short stretch does not divide by zero.
        const int n = std::max(1, int(std::round(len / 3.2f)));
        for (int i = 0; i < n; ++i) {
            const Vec2 p = a + (b - a) * (float(i) / float(n)),
                       q = a + (b - a) * (float(i + 1) / float(n));
            const float y = s.land.Height(p.x, p.y), v = s.land.Height(q.x, q.y);
            // Posts stand at the start of a panel; the one at the far end is left to the next
            // stretch, or to fence for the last point.
            post(p, c, high);
            for (float h : {high * 0.5f, high})
                s.Open(p.x, p.y).mesh[Solid].Rod({p.x, y + h, p.y}, {q.x, v + h, q.y}, 0.045f,
                                                 0.045f, 4, false);
        }
        // One level box for the whole stretch, set on the ground at its middle, though the rails
        // follow the slope.
        const Vec2 m = (a + b) * 0.5f;
        s.Block({m.x, s.land.Height(m.x, m.y) + high / 2, m.y}, {0.06f, high / 2, len / 2},
                std::atan2(b.x - a.x, b.y - a.y) * 180 / kPi, Layer::Wall);
    };
    // The line needs at least one point, as back() of an empty vector is undefined. It is not
    // closed by itself: the paddock starts at x 206 and ends at 200, which leaves a gate of 6
    // metres.
    const auto fence = [&](const std::vector<Vec2>& line, Color c, float high = 1.15f) {
        for (size_t i = 1; i < line.size(); ++i) rails(line[i - 1], line[i], c, high);
        post(line.back(), c, high);
    };
    fence({{206, pd.z1},
           {pd.x1, pd.z1},
           {pd.x1, pd.z0},
           {pd.x0, pd.z0},
           {pd.x0, pd.z1},
           {200, pd.z1}},
          pal::kWhite);
    for (auto [x, z] : {std::pair{164.f, 30.f}, {180.f, 44.f}, {200.f, 28.f}, {212.f, 46.f}}) {
        Mesh& m = s.Open(x, z).mesh[Solid];
        for (int i = 0; i < 3; ++i)
            m.Ink(i % 2 ? 0xe5483a : 0xffffff)
                .Rod({x, 0.3f + 0.3f * float(i), z - 1.65f}, {x, 0.3f + 0.3f * float(i), z + 1.65f},
                     0.05f, 0.05f, 6);
        for (float q : {-1.7f, 1.7f})
            m.Ink(pal::kWhite).Box({x - 0.3f, 0, z + q - 0.06f}, {x + 0.3f, 1.2f, z + q + 0.06f});
        s.Box({x - 0.2f, 0, z - 1.75f}, {x + 0.2f, 1.1f, z + 1.75f}, Layer::Furniture);
    }
    const Rect ps = s.plan.FindThing("pasture").rect;
    // Starts 4 metres short of the corner where it ends, and that gap is the way in.
    fence({{ps.x1 - 4, ps.z1}, {ps.x0, ps.z1}, {ps.x0, ps.z0}, {ps.x1, ps.z0}, {ps.x1, ps.z1}},
          pal::kWood);
    // the pool: lanes, starting blocks, ladders, a fence round the deck
    for (int i = 1; i < 6; ++i) {
        // Five ropes part 12.5 metres into six lanes. The starting blocks further down use the
        // same division, moved by half a lane: 152 + 1.04.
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
    // Left open at x 66.2 between z 146.2 and 162.2, where the steps below come up at z 159.5.
    fence({{66.2f, 146.2f}, {103.8f, 146.2f}, {103.8f, 171.8f}, {66.2f, 171.8f}, {66.2f, 162.2f}},
          0x9fd4ea, 1.1f);
    Steps(s, {62, 0, 159.5f}, 90, 5.14f, 4, 1.919f, 0xcfe3ea);
}

} // namespace art::town

// What stands about the school: its avenue, shed, flower beds and pool.
#include "art/shapes/Forms.h"
#include "art/town/ground/Fields.h"
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

#include <array>

namespace art::town {

namespace {

// Beside a ramp to a door, so that one gets onto it from there, too.
void SideSteps(Site& site, const Flat& ramp) {
    // Each step is really a long wedge along the ramp, flat at its foot and as high as the step at
    // its upper end. YardPaint.cpp paints 0.7 more on both sides of two school ramps, so a change
    // of depth may show there.
    constexpr float kHighest = 0.27f, kDeep = 0.36f; // metres, of a step
    const bool alongX = ramp.axis == Flat::X, rises = ramp.y1 > ramp.y;
    const Rect& r = ramp.rect;
    const float low = std::min(ramp.y, ramp.y1), rise = std::abs(ramp.y1 - ramp.y),
                run = alongX ? r.Width() : r.Depth(), half = (alongX ? r.Depth() : r.Width()) / 2;
    // Turns the local z axis uphill, whichever way the ramp runs: 90 if it rises along x, 270 if
    // it falls, 0 or 180 along z. The foot is then half a run back from the middle.
    const float yaw = (alongX ? 90.f : 0) + (rises ? 0 : 180);
    const Vec3 foot = Away({r.Middle().x, low, r.Middle().y}, yaw, -run / 2);
    Mesh& m = site.Open(foot.x, foot.z).mesh[Solid];
    // From here on x goes across the ramp, y up and z along the run. The Ramp call below reads
    // this frame through m.frame.
    const Local here(m, Move(foot) * Turn(yaw));
    // A rise of 0.8 gives 3, hence two wedges a side, 0.27 and 0.53 high and 0.72 and 0.36 wide. A
    // rise up to 0.27 gives none, and with no rise the division by count is never reached.
    const int count = int(std::ceil(rise / kHighest));
    for (int i = 1; i < count; ++i) {
        const float top = rise * float(i) / float(count), width = kDeep * float(count - i);
        for (const float side : kSides) {
            // Sorting the edges keeps the corners of the top in the same order on both sides.
            const float in = side * half, out = side * (half + width), left = std::min(in, out),
                        right = std::max(in, out);
            m.Ink(0xe9e3d6).Quad({left, 0, 0}, {left, top, run}, {right, top, run}, {right, 0, 0});
            m.Ink(0xb9b2a4);
            // The outer face is mirrored from one side to the other, so its corners are listed in
            // opposite order.
            if (side > 0)
                m.Quad({out, 0, 0}, {out, top, run}, {out, 0, run}, {out, -0.1f, 0});
            else
                m.Quad({out, top, run}, {out, 0, 0}, {out, -0.1f, 0}, {out, 0, run});
            site.Ramp(Apply(m.frame, {(in + out) / 2, top / 2, run / 2}),
                      {width / 2, top / 2, run / 2}, yaw);
        }
    }
}

void FlowerBeds(Site& site) {
    // The bed's corner is the seed, so a bed keeps its flowers as long as it stays in place. The
    // sum must not be negative.
    for (const Rect& bed : FlowerBedsIn(site.plan.FindThing("flowerbeds").rect))
        Flowers(site, bed.Grown(-0.2f), 26, uint32_t(bed.x0 * 7 + bed.z0));
}

// From the gate to the door, under cherry trees.
void Avenue(Site& site) {
    constexpr float kMiddle = 82, kToPaddock = 54; // a path leaves there to the east
    for (float z = 18; z < 80; z += 12)
        for (const float side : kSides) {
            Lamp(site, kMiddle + side * 4.5f, z, side * -90);
            // Leaves out the one bench that would block the path to the east. The comparison holds
            // because z hits 54 exactly, as 18 + 3 * 12; another start or step could miss it.
            if (z != kToPaddock || side < 0)
                PlaceBench(site, kMiddle + side * 4.7f, z + 6, side * -90);
        }
    PlaceBench(site, 36.5f, 213, -90); // by the obstacle course
    site.Add(Petals(1, 9, 420), {kMiddle, 0.004f, 34}, 0);
    site.Add(Petals(2, 9, 420), {kMiddle, 0.004f, 60}, 0);
}

void ShedRoof(Structure& b, const Rect& r) {
    Carpenter c(b);
    for (float x = r.x0 + 0.4f; x < r.x1; x += 5.3f)
        b.solid.Ink(pal::kSteel, Surface::Satin)
            .Rod({x, 0, r.z0 + 0.6f}, {x, 2.5f, r.z0 + 0.6f}, 0.06f, 0.06f, 6, false);
    const float front = r.z1 - 0.8f;
    const Vec3 thick{0, 0.06f, 0};
    const std::array<Vec3, 4> top{
        Vec3{r.x0, 2.2f, front}, {r.x1, 2.2f, front}, {r.x1, 2.6f, r.z0}, {r.x0, 2.6f, r.z0}};
    b.solid.Ink(pal::kRoofTeal).Quad(top[0], top[1], top[2], top[3]);
    c.Hold(top[0], top[1], top[2], top[3]);
    // The underside lists the corners backwards to face down, 0.06 below the top. The loop after
    // it closes the rim, with % 4 leading back to the first corner.
    b.solid.Ink(pal::kWhite).Quad(top[3] - thick, top[2] - thick, top[1] - thick, top[0] - thick);
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 from = top[i], to = top[(i + 1) % 4];
        b.solid.Quad(from - thick, to - thick, to, from);
    }
}

// One wheel stands at z = 0, the other at z = 1.05.
void ParkedBicycle(Mesh& m, Color frame) {
    constexpr Color kBlack = 0x3a3d48;
    constexpr Vec3 kFront{0, 0.36f, 0}, kRear{0, 0.36f, 1.05f}, kSeat{0, 0.78f, 0.55f};
    constexpr std::pair<Vec3, Vec3> kTubes[] = {{kFront, kSeat},
                                                {kSeat, kRear},
                                                {{0, 0.86f, 0.15f}, {0, 0.36f, 0.5f}},
                                                {{0, 0.99f, 0.84f}, kRear}};
    for (const float z : {kFront.z, kRear.z}) {
        std::vector<Vec3> wheel;
        // Eleven points for ten pieces: the last repeats the first and closes the wheel.
        for (int i = 0; i <= 10; ++i) {
            const float turn = kPi * float(i) / 5;
            wheel.push_back({0, 0.33f + 0.31f * std::cos(turn), z + 0.31f * std::sin(turn)});
        }
        m.Ink(kBlack).Tube(wheel, 0.022f, 4);
    }
    m.Ink(frame, Surface::Gloss);
    for (const auto& [from, to] : kTubes) m.Rod(from, to, 0.022f, 0.022f, 4);
    m.Ink(kBlack).Box({-0.06f, 0.86f, 0.05f}, {0.06f, 0.92f, 0.3f});
    m.Box({-0.24f, 0.98f, 0.82f}, {0.24f, 1.01f, 0.86f});
}

void BicycleShed(Site& site) {
    const Rect r = site.plan.FindThing("bicycles").rect;
    Structure b;
    ShedRoof(b, r);
    // Set after the roof and before the bicycles; set earlier, it would cover the roof as well.
    b.solid.lod = Mesh::Near;
    Chance dice(4);
    for (float x = r.x0 + 1; x < r.x1 - 0.6f; x += 0.95f) {
        // About a quarter of the places stay empty. An empty place draws no colour, so a change to
        // this share also changes the colours that follow.
        if (dice.Unit() < 0.25f) continue;
        // Made anew for each bicycle, so it ends with the pass. It needs a name, since a temporary
        // would be gone before the bicycle is drawn.
        const Local at(b.solid, Move({x, 0, r.z0 + 1.2f}));
        ParkedBicycle(b.solid, dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u, 0xf5c542u, 0xfdfbf5u}));
    }
    site.Add(site.Open(63, 17), b, {0, 0, 0}, 0);
    site.Box({r.x0, 0, r.z0 + 0.5f}, {r.x1, 1, r.z0 + 2.6f}, Layer::Furniture);
}

// Across the pool, along x.
void LaneLine(Mesh& m, float z) {
    const Seen near(m, Mesh::Near);
    for (int i = 0; i < 50; ++i) {
        const float x = 76 + 0.5f * float(i);
        m.Ink(i % 2 ? 0xff7a5a : 0xffffff)
            .Box({x, 1.745f, z - 0.04f}, {x + 0.46f, 1.81f, z + 0.04f});
    }
}

void Pool(Site& site) {
    constexpr float kLane = 12.5f / 6, kEnd = 101.5f;
    // Five lines part six lanes of about 2.08 from z = 152 on. The blocks start at 153.04, half a
    // lane further, and so stand in the middle of each lane.
    for (int i = 1; i < 6; ++i) LaneLine(site.Open(88, 158).mesh[Solid], 152 + kLane * float(i));
    for (int i = 0; i < 6; ++i) { // starting blocks
        const Vec3 at{kEnd, 2.1f, 153.04f + kLane * float(i)}, half{0.25f, 0.2f, 0.25f};
        site.Open(at.x, at.z).mesh[Solid].Ink(pal::kWhite).Box(at - half, at + half);
        site.Box(at - half, at + half, Layer::Furniture);
    }
    // The fence is not closed: it leaves out the west side from z = 146.2 to 162.2, where the
    // steps below come up.
    RailFence(
        site,
        {{66.2f, 146.2f}, {103.8f, 146.2f}, {103.8f, 171.8f}, {66.2f, 171.8f}, {66.2f, 162.2f}},
        0x9fd4ea, 1.1f);
    Steps(site, {62, 0, 159.5f}, 90, 5.14f, 4, 1.919f, 0xcfe3ea);
}

} // namespace

void Campus(Site& site) {
    for (const Flat& flat : site.plan.flats)
        if (flat.id.starts_with("ramp_")) SideSteps(site, flat);
    FlowerBeds(site);
    Avenue(site);
    BicycleShed(site);
    Pool(site);
}

} // namespace art::town

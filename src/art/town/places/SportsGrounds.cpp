// Nets, goals, targets and jumps on the school's fields.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Draws one net from x to x + 11 into the mesh it's given. The caller passes both nets the same
// cell.
void TennisNet(Site& site, Mesh& m, float x) {
    constexpr float kWide = 11, kMiddle = 141.9f;
    constexpr Color kCord = 0x3f5f6a;
    // Leaves just the two faces that look along z. Seen from the court, the other sides of so thin
    // a cord don't show.
    constexpr unsigned kThin = kNoTop | kNoBottom | kNoLeft | kNoRight;
    m.Ink(pal::kWhite).Box({x, 0.86f, kMiddle - 0.04f}, {x + kWide, 0.93f, kMiddle + 0.04f});
    for (const float end : {x, x + kWide})
        m.Ink(kCord, Surface::Satin).Rod({end, 0, kMiddle}, {end, 0.98f, kMiddle}, 0.05f, 0.05f, 6);
    m.Ink(kCord);
    // Holds until the end of the function, so the posts and the tape have to be drawn before it
    // and the cords after.
    const Seen near(m, Mesh::Near);
    for (float u = 0.22f; u < kWide; u += 0.22f)
        m.Box({x + u, 0.05f, 141.897f}, {x + u + 0.012f, 0.86f, 141.903f}, kThin);
    // These cords are a hair thicker in z than the upright ones, so their faces don't coincide
    // where they cross.
    for (float y = 0.08f; y < 0.8f; y += 0.19f)
        m.Box({x, y, 141.895f}, {x + kWide, y + 0.012f, 141.905f}, kThin);
    site.Box({x, 0, 141.8f}, {x + kWide, 0.95f, 142}, Layer::Furniture);
}

// Opens towards the middle of the pitch.
void Goal(Site& site, float x, float behind) {
    // `behind` is signed: the goal at x 80 passes -1.6 and the one at 164 passes 1.6, so both nets
    // slope away from the pitch between them.
    constexpr float kHigh = 2.44f, kSouth = 266.4f, kNorth = 273.6f;
    Mesh& m = site.Open(x, 270).mesh[Solid];
    m.Ink(pal::kWhite, Surface::Satin);
    for (const float z : {kSouth, kNorth}) {
        m.Rod({x, 0, z}, {x, kHigh, z}, 0.06f, 0.06f, 7);
        m.Rod({x, kHigh, z}, {x + behind, 0, z}, 0.03f, 0.03f, 5);
        // Just the posts get boxes here. The crossbar and the net are only drawn.
        site.Box({x - 0.06f, 0, z - 0.06f}, {x + 0.06f, 2.4f, z + 0.06f}, Layer::Furniture);
    }
    m.Rod({x, kHigh, kSouth}, {x, kHigh, kNorth}, 0.06f, 0.06f, 7);
    const Seen near(m, Mesh::Near); // the net
    for (float z = 266.9f; z < 273.5f; z += 0.6f)
        m.Rod({x, 2.4f, z}, {x + behind, 0, z}, 0.01f, 0.01f, 3, false);
    for (float t = 0.2f; t < 1; t += 0.2f) {
        // Keeps the cord on the slope from the crossbar to the ground: at t 0.2 it's 0.32 behind
        // the goal and 2.44 * 0.8 = 1.95 high.
        const Vec3 cord{x + behind * t, kHigh * (1 - t), 0};
        m.Rod(cord + Vec3{0, 0, kSouth}, cord + Vec3{0, 0, kNorth}, 0.01f, 0.01f, 3, false);
    }
}

void RunningTrack(Site& site) {
    const Rect track = site.plan.FindThing("track").rect;
    for (const float x : {88.f, 122.f, 156.f}) {
        // Lamps stand 1.5 outside the track on both long sides, turned opposite ways to face it.
        Lamp(site, x, track.z0 - 1.5f, 0);
        Lamp(site, x, track.z1 + 1.5f, 180);
    }
}

void BackStopPanel(Site& site, Vec3 from, Vec3 to) {
    constexpr float kHigh = 4.5f;
    Mesh& m = site.Open(from.x, from.z).mesh[Solid];
    m.Ink(0x4a7f78, Surface::Satin).Rod(from, from + Vec3{0, kHigh, 0}, 0.06f, 0.06f, 6);
    for (const float y : {0.1f, 1.5f, 3.f, 4.45f})
        m.Rod(from + Vec3{0, y, 0}, to + Vec3{0, y, 0}, 0.025f, 0.025f, 4, false);
    const Seen near(m, Mesh::Near);
    for (int i = 1; i < 8; ++i) {
        // Seven cords split the panel into eighths, leaving out its two ends.
        const Vec3 foot = Blend(from, to, float(i) / 8);
        m.Rod(foot, foot + Vec3{0, 4.45f, 0}, 0.01f, 0.01f, 3, false);
    }
    // The long side of the block lies along its own z, so the yaw of the panel's direction turns
    // it into place. Half sizes of 2.2 around 2.2 make it 4.4 high.
    site.Block((from + to) * 0.5f + Vec3{0, 2.2f, 0}, {0.06f, 2.2f, Length(to - from) / 2},
               YawOf(to - from), Layer::Wall);
}

// Behind the baseball plate.
void BackStop(Site& site) {
    constexpr int kPanels = 8;
    // Eight panels of 11.25 degrees make a quarter circle around the plate.
    constexpr float kRadius = 11, kBend = 11.25f;
    const Rect field = site.plan.FindThing("baseball").rect;
    // The plate is 12 in from the corner at x0 and z1, so the arc of radius 11 stays 1 inside both
    // edges.
    const Vec3 plate{field.x0 + 12, 0, field.z1 - 12};
    // Neighbouring panels ask for the same post, so their ends meet exactly.
    const auto post = [&](int i) {
        const float turn = Rad(180 + kBend * float(i));
        return plate + Vec3{std::cos(turn) * kRadius, 0, -std::sin(turn) * kRadius};
    };
    for (int i = 0; i < kPanels; ++i) BackStopPanel(site, post(i), post(i + 1));
}

void Target(Mesh& m, float z) {
    for (int ring = 0; ring < 5; ++ring) {
        // Each ring is smaller and lies 0.012 nearer the archer than the last, so it shows in
        // front: radius 0.42 at x 101.8, then 0.34 at 101.788, down to 0.1.
        const float x = 101.8f - 0.012f * float(ring), radius = 0.42f - 0.08f * float(ring);
        m.Ink(ring % 2 ? 0x2c3145 : 0xffffff)
            .Rod({x, 1.0f, z}, {x - 0.02f, 1.0f, z}, radius, radius, 16);
    }
}

// Targets in a bank of sand, under a roof.
void ArcheryButts(Site& site) {
    for (const float z : {182.6f, 184.9f, 188.f, 190.3f, 192.7f})
        Target(site.Open(101.5f, z).mesh[Solid], z);
    Mesh& bank = site.Open(103, 188).mesh[Solid];
    // The sand's front at 101.8 is where the largest ring begins. Move one and the targets float
    // or sink.
    bank.Ink(0xd8bf8a).Box({101.8f, -0.1f, 181}, {103.6f, 1.7f, 195}, kNoBottom);
    bank.Ink(0x5a4030).Box({101.2f, 2.5f, 180.8f}, {103.9f, 2.65f, 195.2f});
    for (const float z : {181.2f, 188.f, 194.8f})
        bank.Rod({103.7f, 0, z}, {103.7f, 2.5f, z}, 0.08f, 0.08f, 6, false);
    site.Box({101.8f, 0, 181}, {103.6f, 1.7f, 195});
}

// The poles lie along z, at heights 0.3, 0.6 and 0.9, so one jumps along x.
void Jump(Site& site, float x, float z) {
    Mesh& m = site.Open(x, z).mesh[Solid];
    for (int pole = 0; pole < 3; ++pole) {
        const float y = 0.3f + 0.3f * float(pole);
        m.Ink(pole % 2 ? 0xe5483a : 0xffffff)
            .Rod({x, y, z - 1.65f}, {x, y, z + 1.65f}, 0.05f, 0.05f, 6);
    }
    for (const float end : {-1.7f, 1.7f})
        m.Ink(pal::kWhite).Box({x - 0.3f, 0, z + end - 0.06f}, {x + 0.3f, 1.2f, z + end + 0.06f});
    site.Box({x - 0.2f, 0, z - 1.75f}, {x + 0.2f, 1.1f, z + 1.75f}, Layer::Furniture);
}

void Paddock(Site& site) {
    const Rect r = site.plan.FindThing("paddock").rect;
    // The line starts at x 206 and ends at x 200 on the same side, which leaves a gap of 6 to go
    // in by.
    RailFence(site,
              {{206, r.z1}, {r.x1, r.z1}, {r.x1, r.z0}, {r.x0, r.z0}, {r.x0, r.z1}, {200, r.z1}},
              pal::kWhite);
    for (const auto& [x, z] : {Vec2{164, 30}, {180, 44}, {200, 28}, {212, 46}}) Jump(site, x, z);
}

} // namespace

void SportsGrounds(Site& site) {
    for (const float x : {108.3f, 121.7f}) TennisNet(site, site.Open(120, 142).mesh[Solid], x);
    Goal(site, 80, -1.6f);
    Goal(site, 164, 1.6f);
    RunningTrack(site);
    BackStop(site);
    ArcheryButts(site);
    Paddock(site);
}

} // namespace art::town

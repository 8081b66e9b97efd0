// What children climb, swing and dig on in Nakayoshi Park.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

constexpr Color kBlue = 0x3f8fd0, kYellow = 0xffc23a, kRed = 0xff6a5a;

// Rails run along the two sides only. The ends in z stay open, one for the steps and one for the
// chute.
void SlidePlatform(Structure& b, float top) {
    Carpenter(b).Box({-0.85f, top - 0.1f, -0.6f}, {0.85f, top, 0.8f}, kYellow);
    b.solid.Ink(kBlue, Surface::Satin);
    for (const float x : {-0.8f, 0.8f}) {
        for (const float z : {-0.55f, 0.75f})
            b.solid.Rod({x, 0, z}, {x, top + 0.85f, z}, 0.05f, 0.05f, 6);
        b.solid.Rod({x, top + 0.8f, -0.55f}, {x, top + 0.8f, 0.75f}, 0.035f, 0.035f, 5);
    }
}

// It runs out level, on legs.
void Chute(Mesh& m, float top) {
    // The chute begins at -0.6, where the platform ends, and both must change together.
    constexpr float kFrom = -0.6f, kTo = -4.6f, kHalf = 0.4f;
    m.Ink(kRed, Surface::Gloss)
        .Quad({-kHalf, top, kFrom}, {kHalf, top, kFrom}, {kHalf, 0.3f, kTo}, {-kHalf, 0.3f, kTo});
    // The underside, 8 cm lower. Its corners go round the other way so that it faces down.
    m.Quad({kHalf, 0.22f, kTo}, {kHalf, top - 0.08f, kFrom}, {-kHalf, top - 0.08f, kFrom},
           {-kHalf, 0.22f, kTo});
    // Reaches 5 cm back under the slope, so no crack shows at the bend.
    m.Box({-kHalf, 0.22f, -5.2f}, {kHalf, 0.3f, -4.55f});
    for (const float x : {-0.42f, 0.42f})
        m.Ink(kYellow, Surface::Satin)
            .Rod({x, top + 0.04f, kFrom}, {x, 0.34f, kTo}, 0.05f, 0.05f, 6);
    for (const float x : {-0.35f, 0.35f})
        m.Ink(kBlue, Surface::Satin).Rod({x, 0, -5}, {x, 0.24f, -5}, 0.05f, 0.05f, 6, false);
}

// Children start at its top, looking south.
void Slide(Site& site) {
    constexpr Vec3 kAt{-6, 0, -71};
    constexpr float kTop = 2.2f;
    Structure b;
    SlidePlatform(b, kTop);
    Chute(b.solid, kTop);
    site.Add(b, kAt, 0);
    // Follows the chute: from 0.3 to 2.2 in height and from -4.6 to -0.6 in z. It is a little
    // wider than the chute, 0.5 to a side against 0.4.
    site.Ramp(kAt + Vec3{0, (kTop + 0.3f) / 2, -2.6f}, {0.5f, (kTop - 0.3f) / 2, 2}, 0,
              Layer::Furniture);
    site.Box(kAt + Vec3{-0.85f, kTop - 0.15f, -0.6f}, kAt + Vec3{0.85f, kTop, 0.8f}, Layer::Ground);
    // The foot is at z 4.4 and the run of 3.6 leads back to 0.8, the platform's rear edge. The
    // rise must stay kTop for the landing to be level.
    Steps(site, kAt + Vec3{0, 0, 4.4f}, 180, 1.7f, 3.6f, kTop, 0x5fc0a0);
    // Just beyond the level end, which stops at -5.2.
    site.out.places.push_back({"Slide end", kAt + Vec3{0, 0, -5.4f}, 180, "park"});
}

void SwingFrame(Site& site, Vec3 at, float half) {
    Structure b;
    b.solid.Ink(0x67b558, Surface::Satin);
    for (const float z : {-half, half})
        for (const float x : {-1.1f, 1.1f}) {
            const Vec3 foot{x, 0, z};
            b.solid.Rod(foot, {0, 2.5f, z}, 0.06f, 0.06f, 6);
            // Only the feet are blocked, so one can walk through between them.
            site.Box(at + foot - Vec3{0.08f, 0, 0.08f}, at + foot + Vec3{0.08f, 2, 0.08f},
                     Layer::Furniture);
        }
    b.solid.Rod({0, 2.5f, -half}, {0, 2.5f, half}, 0.06f, 0.06f, 7);
    site.Add(b, at, 0);
}

void Swings(Site& site) {
    const Rect r = site.plan.FindThing("swings").rect;
    const Vec3 middle{r.Middle().x, 0, r.Middle().y};
    SwingFrame(site, middle, r.Depth() / 2 - 0.4f);
    // The origin is the point it hangs from, with the seat 2 below. Turning the model about its
    // origin therefore swings it.
    const int seat = site.Model("Swing seat", [](Structure& b) {
        b.solid.Ink(0xe5483a, Surface::Satin).Box({-0.12f, -2.02f, -0.25f}, {0.12f, -1.98f, 0.25f});
        for (const float z : {-0.22f, 0.22f})
            b.solid.Ink(pal::kSteel).Rod({0, -2, z}, {0, 0, z}, 0.012f, 0.012f, 4, false);
    });
    for (const float off : {-1.3f, 1.3f}) {
        const Vec3 at = middle + Vec3{0, 2.45f, off};
        // The seats hang 2.6 apart, so their whole numbers differ and so do the names.
        site.out.movers.push_back({Mover::Stage,
                                   "Swing " + std::to_string(int(-at.z)),
                                   "",
                                   {{"Swing", -1, at, 0, seat}},
                                   {}});
    }
}

void Sandbox(Site& site) {
    constexpr float kRim = 0.3f;
    const Rect r = site.plan.FindThing("sandbox").rect;
    const float wide = r.Width(), deep = r.Depth();
    Structure b;
    Carpenter c(b);
    // The first two sides take the full width and the others fit between them, so the corners do
    // not overlap.
    for (const Rect& side : {Rect{0, 0, wide, kRim},
                             {0, deep - kRim, wide, deep},
                             {0, kRim, kRim, deep - kRim},
                             {wide - kRim, kRim, wide, deep - kRim}})
        c.Box({side.x0, -0.05f, side.z0}, {side.x1, 0.24f, side.z1}, 0xe2b888);
    // Heap and pail are at fixed distances from the corner and do not shrink with the plan's
    // rectangle.
    b.solid.Ink(0xf0dfba).Ball({2.4f, -0.05f, 2.2f}, {0.8f, 0.4f, 0.7f}, 10, 5);
    b.solid.Ink(0xe5483a).Rod({3.6f, 0, 3.4f}, {3.6f, 0.22f, 3.4f}, 0.1f, 0.13f, 8); // a pail
    // No box is blocked here, so the sand can be stepped into.
    site.Add(b, {r.x0, 0, r.z0}, 0);
}

} // namespace

void Playground(Site& site) {
    Slide(site);
    Swings(site);
    Sandbox(site);
}

} // namespace art::town

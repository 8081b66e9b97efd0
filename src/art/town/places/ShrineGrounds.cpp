// The shrine's terrace and the steps up to it.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Height of the terrace floor. The box, the basin and the wishes stand on this number instead of
// asking the land, and the steps climb exactly this far, so they have to change together.
constexpr float kTerrace = 3.905f;
constexpr Color kRoof = 0x5a7f78;

void Approach(Site& site) {
    // Built once and put down eight times.
    static const Structure kLantern = StoneLantern();
    constexpr float kMiddle = -11.6f;
    constexpr Vec2 kLanterns[] = {{-14.6f, -186}, {-8.6f, -186},  {-18, -192.4f}, {-18, -197.6f},
                                  {-24, -192.4f}, {-24, -197.6f}, {-15.6f, -169}, {-7.6f, -169}};
    site.Stand(Torii(6.4f), kMiddle, -171.2f, 0);
    // The pillars stand half the gate's width of 6.4 to either side.
    for (const float x : {kMiddle - 3.2f, kMiddle + 3.2f})
        site.Box({x - 0.28f, 0, -171.5f}, {x + 0.28f, 5, -170.9f});
    // The flight starts just behind the gate and runs 11.48 towards smaller z, so it reaches the
    // terrace at z -183.18, short of the first lanterns there.
    Steps(site, {kMiddle, 0, -171.7f}, 180, 6, 11.48f, kTerrace);
    for (const auto& [x, z] : kLanterns) Put(site, kLantern, x, z, 0, {0.25f, 0.7f, 0.25f});
    PlaceBench(site, -30.7f, -201.6f, 90); // the priest's
}

void OfferingBox(Site& site) {
    const Rect r = site.plan.FindThing("saisen").rect; // the shrine's
    const Vec3 corner{r.x0, kTerrace, r.z0};
    const float wide = r.Width(), deep = r.Depth();
    Structure b;
    Carpenter c(b);
    c.Box({0, 0, 0}, {wide, 0.68f, deep}, pal::kWood);
    // The last slat ends at 0.08 + 8 * 0.21 + 0.1 = 1.86, so the plan's rect has to be at least
    // that deep.
    for (int i = 0; i < 9; ++i) {
        const float z = 0.08f + 0.21f * float(i);
        c.Box({0.04f, 0.68f, z}, {wide - 0.04f, 0.72f, z + 0.1f}, pal::kDarkWood);
    }
    site.Add(b, corner, 0);
    site.Box(corner, corner + Vec3{wide, 0.7f, deep}, Layer::Furniture);
    site.out.places.push_back(
        {"Offering box", corner + Vec3{0.5f, 0, deep / 2}, 90, "shrine_precinct"});
}

// For washing one's hands, under a roof.
void Basin(Site& site) {
    // kHalf has no height, so kMiddle is a point on the floor and `kUp * 0.75f` alone makes the
    // stone's height, in the mesh and in its box.
    constexpr Vec3 kMiddle{-20.8f, kTerrace, -185.8f}, kHalf{1.2f, 0, 0.6f}, kUp{0, 1, 0};
    Structure b;
    Carpenter c(b);
    c.Box(-kHalf, kHalf + kUp * 0.75f, pal::kStone);
    // The water's top lies 0.015 above the stone's, as at equal height the two faces would
    // flicker.
    c.Box({-1, 0.74f, -0.4f}, {1, 0.765f, 0.4f}, 0x7fd0ea, Surface::Gloss);
    for (const float x : {-1.5f, 1.5f})
        for (const float z : {-0.9f, 0.9f}) {
            b.solid.Ink(pal::kDarkWood).Rod({x, 0, z}, {x, 2.48f, z}, 0.08f, 0.08f, 6, false);
            site.Block(kMiddle + Vec3{x, 1.24f, z}, {0.07f, 1.24f, 0.07f}, 0, Layer::Furniture);
        }
    c.Hip({0, 2.3f, 0}, 1.6f, 1.0f, 0.9f, 0.9f, kRoof, 0.5f, 0.2f, 12);
    site.Add(b, kMiddle, 0);
    site.Box(kMiddle - kHalf, kMiddle + kHalf + kUp * 0.75f, Layer::Furniture);
}

// People hang up what they wish for.
void Wishes(Site& site) {
    constexpr Vec3 kCorner{-32, kTerrace, -183.6f};
    constexpr float kWide = 6;
    Structure b;
    Carpenter c(b);
    c.Box({0, 0.9f, 0}, {kWide, 1.9f, 0.1f}, pal::kWood);
    c.Box({-0.2f, 2, -0.3f}, {kWide + 0.2f, 2.1f, 0.4f}, kRoof);
    for (const float x : {0.f, kWide})
        c.Box({x - 0.06f, 0, -0.01f}, {x + 0.06f, 2, 0.11f}, pal::kDarkWood);
    // A fixed seed gives the tablets the same colours on every run.
    Chance dice(8);
    for (const float y : {1.45f, 1.f})
        for (int i = 0; i < 13; ++i) {
            // Thirteen tablets at steps of 0.43: the last reaches from 5.46 to 5.76 and stays on
            // the board, which is 6 wide.
            const float x = 0.3f + 0.43f * float(i);
            c.Box({x, y, -0.06f}, {x + 0.3f, y + 0.22f, 0},
                  dice.Pick({0xf2d8a8u, 0xe8c48au, 0xffe6c0u}));
        }
    site.Add(b, kCorner, 0);
    site.Box(kCorner - Vec3{0, 0, 0.05f}, kCorner + Vec3{kWide, 2, 0.15f}, Layer::Furniture);
}

} // namespace

void ShrineGrounds(Site& site) {
    Approach(site);
    OfferingBox(site);
    Basin(site);
    Wishes(site);
}

} // namespace art::town

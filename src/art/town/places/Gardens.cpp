// The smaller open places of the town.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Furnishes three separate places: a shrine with a golden cat, the hill of the chapel and the
// terrace of the hospital. Each has its own entry function that needs nothing from the other two
// and places everything by fixed coordinates, apart from the bell, whose rectangle comes from the
// plan. The cat stands on the pedestal because both take the same `at`: three steps of 0.16 end at
// 0.48, and the body's underside is at 0.4, so it sits slightly sunk.
void GoldenCat(Mesh& m, Vec3 at) {
    m.Ink(0xffc23a, Surface::Satin).Ball(at + Vec3{0, 1, 0}, {0.5f, 0.6f, 0.45f}, 12, 8);
    m.Ball(at + Vec3{0, 1.75f, 0}, {0.42f, 0.36f, 0.36f}, 12, 8);
    for (const float x : {-0.24f, 0.24f}) // ears
        m.Rod(at + Vec3{x, 1.95f, 0}, at + Vec3{x * 1.2f, 2.3f, 0}, 0.13f, 0.01f, 6);
    m.Ink(pal::kWhite, Surface::Satin).Ball(at + Vec3{0, 1.66f, 0.28f}, {0.2f, 0.13f, 0.12f}, 8, 5);
    for (const float x : {-0.15f, 0.15f})
        m.Ink(0x2c3145, Surface::Ink)
            .Ball(at + Vec3{x, 1.82f, 0.31f}, {0.045f, 0.06f, 0.03f}, 7, 5);
}

void Pedestal(Mesh& m, Vec3 at) {
    for (int i = 0; i < 3; ++i) {
        const float radius = 1.7f - 0.35f * float(i);
        const Vec3 foot = at + Vec3{0, 0.16f * float(i), 0}, top = foot + Vec3{0, 0.16f, 0};
        m.Ink(i % 2 ? pal::kStone : 0xdad4c8).Rod(foot, top, radius, radius, 20);
    }
}

void Bell(Site& site) {
    const Rect r = site.plan.FindThing("bell").rect;
    // The bell hangs from here, 0.02 under the beam's lower edge at 9.4.
    const Vec3 top{r.Middle().x, 9.38f, r.Middle().y};
    Structure b;
    Carpenter c(b);
    for (const float x : {r.x0 + 0.3f, r.x1 - 0.3f}) {
        b.solid.Ink(pal::kWhite).Rod({x, 6.1f, top.z}, {x, 9.4f, top.z}, 0.12f, 0.12f, 8);
        site.Box({x - 0.12f, 6.1f, top.z - 0.12f}, {x + 0.12f, 9.4f, top.z + 0.12f});
    }
    c.Box({r.x0, 9.4f, top.z - 0.3f}, {r.x1, 9.6f, top.z + 0.3f}, pal::kWhite);
    // The frame is already in world coordinates, so it is added at zero and its cell has to be
    // named.
    site.Add(site.Open(top.x, top.z), b, {0, 0, 0}, 0);
    // The model's origin is the point it hangs from, with the rings going from the lip at -1.15 up
    // to 0. The mover places that origin at `top`; moving it within the model would shift the bell
    // off its beam.
    const int bell = site.Model("Bell", [](Structure& k) {
        const Ring rings[] = {
            FlatRing({0, -1.15f, 0}, 0.52f, 0.52f), FlatRing({0, -1.0f, 0}, 0.42f, 0.42f),
            FlatRing({0, -0.4f, 0}, 0.3f, 0.3f), FlatRing({0, -0.12f, 0}, 0.1f, 0.1f),
            FlatRing({0, 0, 0}, 0.05f, 0.05f)};
        k.solid.Ink(pal::kGold, Surface::Gloss).Loft(rings, 16, true);
    });
    site.out.movers.push_back({Mover::Switch, "Chapel bell", "", {{"Bell", -1, top, 0, bell}}, {}});
}

void Planter(Site& site, float x) {
    // Equal to the rise of the steps in HospitalTerrace; the two have to change together.
    constexpr float kTerrace = 2.7f, kMiddle = -149;
    const Vec3 middle{x, kTerrace, kMiddle}, lo = middle - Vec3{2.4f, 0.05f, 0.6f},
                                             hi = middle + Vec3{2.4f, 0.35f, 0.6f};
    Mesh& m = site.Open(x, kMiddle).mesh[Solid];
    m.Ink(0xd9cdb8).Box(lo, hi);
    // The balls run from -2 to 1.99 and are 0.36 in radius, so they stay within the box's 2.4.
    // Numbers 0, 3 and 6 blossom.
    for (int i = 0; i < 8; ++i)
        m.Ink(i % 3 ? pal::kLeaf : pal::kBlossomDeep)
            .Ball(middle + Vec3{0.57f * float(i) - 2, 0.45f, 0}, {0.36f, 0.28f, 0.36f}, 7, 4);
    site.Box(lo, hi, Layer::Furniture);
}

} // namespace

void CatGod(Site& site) {
    constexpr Vec3 kAt{35, 0, -169.5f}, kGate{35, 0, -163.2f};
    Mesh& m = site.Open(kAt.x, kAt.z).mesh[Solid];
    Pedestal(m, kAt);
    GoldenCat(m, kAt);
    site.Box(kAt - Vec3{1, 0, 1}, kAt + Vec3{1, 0.5f, 1}, Layer::Furniture);
    site.Add(Torii(2.6f), kGate, 0);
    // One box for each post, not one for the gate, leaves a way of 2.2 between them.
    for (const float x : {-1.3f, 1.3f})
        site.Box(kGate + Vec3{x - 0.2f, 0, -0.2f}, kGate + Vec3{x + 0.2f, 2.6f, 0.2f},
                 Layer::Furniture);
    for (const float yaw : {20.f, 90.f, 160.f, 200.f, 340.f}) {
        // Set on a circle and turned by 180, so that the benches face its middle.
        const Vec3 bench = Away({35, 0, -167}, yaw, 9.2f);
        PlaceBench(site, bench.x, bench.z, yaw + 180);
    }
    for (const float x : {28.f, 42.f}) Lamp(site, x, -157.6f, 180);
    Flowers(site, {30, -178.5f, 40, -176.6f}, 40, 12);
}

void ChapelHill(Site& site) {
    constexpr float kAxis = 280.7f, kHill = 6.145f;
    Steps(site, {kAxis, kHill, -177.5f}, 180, 5.14f, 5, 2.29f, 0xe6e0d4);
    Bell(site);
    for (const float z : {-172.f, -165.f})
        for (const float side : {-3.f, 3.f})
            Flowers(site, {kAxis + side - 0.6f, z, kAxis + side + 0.6f, z + 5}, 18,
                    uint32_t(z * -3 + side + 20));
    // Lifted by 0.004 to keep the petals from lying in the plane of the ground.
    site.Add(Petals(9, 7, 260), {kAxis, kHill + 0.004f, -171}, 0);
    for (const float side : kSides) Lamp(site, kAxis + side * 3.9f, -174, side * -90);
    for (const float x : {290.f, 271.f}) PlaceBench(site, x, -176, 180);
}

void HospitalTerrace(Site& site) {
    constexpr float kMiddle = 155;
    Steps(site, {kMiddle, 0, -136.5f}, 180, 8.14f, 7, 2.7f, 0xe0dcd2);
    for (const float side : kSides) Lamp(site, kMiddle + side * 5, -135.8f, side * -90);
    // The inner two end 6.6 from the middle, clear of the steps and of the lamps at 5.
    for (const float x : {-25.f, -9.f, 9.f, 23.f}) Planter(site, kMiddle + x);
}

} // namespace art::town

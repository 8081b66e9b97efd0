// The rice fields, and what grows and stands about the farm.
#include "art/town/ground/Fields.h"
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Plants the two rice areas and furnishes the farm beside them. Farmland cuts each area into
// fields for RiceField, which draws loose seedlings where a field is flooded and closed ridges
// where it is not. A field makes its dice from its own corner, so a change to one leaves the
// others as they are, while Farm passes a single Chance through its sunflowers and then its
// scarecrow. The crops in the fields take their height from site.land; Hay and VegetableBed use
// fixed heights, which have to be kept in step with the ground by hand.
void Seedlings(Site& site, Mesh& m, Rect r, Chance& dice) {
    for (float x = r.x0; x < r.x1; x += 1.6f)
        for (float z = r.z0; z < r.z1; z += 1.7f) {
            const Vec3 foot = site.land.At(x, z) - Vec3{0, 0.03f, 0};
            // The two blades lean opposite ways, so half a turn of yaw covers all directions.
            const Vec3 lean = Away({}, dice.Between(0, 180), 0.2f), up{0, 0.55f, 0};
            for (const Vec3 tip : {up + lean, up - lean}) Spike(m, foot, foot + tip, 0.08f);
        }
}

// Grown plants close ranks: a ridge, dark at the foot and light at the ears.
void Ridge(Mesh& m, Vec3 from, Vec3 to) {
    // `side` also drops by 0.05. Subtracting it lifts the left foot by 0.05, which the extra -0.1
    // below turns into the same 0.05 under the ground as on the right.
    const Vec3 up{0, 1, 0}, side{0.5f, -0.05f, 0};
    const uint32_t first = uint32_t(m.vertices.size());
    // Puts three vertices for each end: left foot, crest, right foot, so 0 to 2 belong to `from`
    // and 3 to 5 to `to`. The crest is drawn in by 0.3 to slope the ends, which takes `from` to be
    // the end with the smaller z.
    for (const auto& [end, inwards] : {std::pair{from, 0.3f}, {to, -0.3f}}) {
        m.Put(end - side + up * -0.1f, up, Darker(m.color, 0.22f));
        m.Put(end + Vec3{0, 0.5f, inwards}, up, Mixed(m.color, 0xe8e880, 0.45f));
        m.Put(end + side, up, Darker(m.color, 0.22f));
    }
    // Two triangles for each long slope, then one for each end; the underside is left open. The
    // order of the corners turns the faces outwards.
    constexpr uint32_t kFaces[][3] = {{0, 3, 4}, {0, 4, 1}, {1, 4, 5},
                                      {1, 5, 2}, {0, 1, 2}, {3, 5, 4}};
    for (const auto& [a, b, c] : kFaces) m.Tri(first + a, first + b, first + c);
}

void Scarecrow(Site& site, float x, float z, Chance& dice) {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(pal::kWood).Rod({0, -0.2f, 0}, {0, 1.5f, 0}, 0.035f, 0.035f, 5, false);
    m.Ink(0xe6c65a).Rod({-0.8f, 1.32f, 0}, {0.8f, 1.32f, 0}, 0.06f, 0.06f, 5);
    // The shirt's sleeves stop at 0.62, so 0.18 of the straw arms shows at each end. The body
    // below is drawn in the same ink.
    m.Ink(dice.Pick({0x4f6fb0, 0xd8604a, 0x8a6ab8}))
        .Rod({-0.62f, 1.32f, 0}, {0.62f, 1.32f, 0}, 0.11f, 0.11f, 6);
    m.Rod({0, 0.7f, 0}, {0, 1.42f, 0}, 0.28f, 0.18f, 7);
    m.Ink(pal::kWhite).Ball({0, 1.64f, 0}, Vec3{0.2f}, 8, 5);
    for (const float eye : {-0.07f, 0.07f})
        m.Ink(0x2c3145).Ball({eye, 1.66f, 0.18f}, Vec3{0.028f}, 5, 3);
    m.Ink(0xe6c65a).Rod({0, 1.75f, 0}, {0, 2, 0}, 0.46f, 0.02f, 10);
    Put(site, b, x, z, dice.Between(0, 360), {0.12f, 0.9f, 0.12f});
}

void RiceField(Site& site, Rect field) {
    // The corner alone decides the seed, so the cut that Farmland makes at x1 does not change a
    // field's dice. The sum has to stay positive for the conversion to unsigned.
    Chance dice(uint32_t(field.x0 * 3 + field.z0 * 5 + 5000));
    const Rect r = field.Grown(-1.4f);
    // About one field in five gets one. Its own draws come before the crop's colour is picked, so
    // they sway that too.
    if (dice.Unit() < 0.2f) Scarecrow(site, r.Middle().x + 0.4f, r.Middle().y, dice);
    Mesh& m = site.Open(r.Middle().x, r.Middle().y).mesh[Solid];
    m.Ink(dice.Pick({0x7cc04e, 0x92cc56, 0xa9d45c}));
    // Seedlings are marked Near, and the guard ends with this branch; the ridges below go in
    // without it.
    if (IsFlooded(field)) {
        const Seen near(m, Mesh::Near);
        Seedlings(site, m, r, dice);
        return;
    }
    // Each ridge is one straight piece between the land heights at its two ends, so a hump or
    // hollow between them is not followed. Ridges are 1 wide and 1.3 apart.
    for (float x = r.x0; x < r.x1; x += 1.3f)
        Ridge(m, site.land.At(x, r.z0), site.land.At(x, r.z1));
}

// It looks south.
void Sunflower(Site& site, float x, float z, Chance& dice) {
    Mesh& m = site.Open(x, z).mesh[Solid];
    const Vec3 foot = site.land.At(x, z), head = foot + Vec3{0, dice.Between(1.3f, 1.8f), 0};
    const Vec3 face = Normalize(Vec3{dice.Between(-0.5f, 0.1f), 0.45f, -1});
    Spike(m.Ink(pal::kLeaf), foot, head, 0.07f);
    // The leaves leave the stem at different heights, 0.4 and 0.6 of the way up, but both tips end
    // level with 0.7.
    for (const float side : {-0.4f, 0.4f})
        Spike(m, Blend(foot, head, 0.5f + side / 4), Blend(foot, head, 0.7f) + Vec3{side, 0, 0},
              0.1f);
    // A cone opening towards `face` makes the petals; the heart reaches 0.03 further forward and
    // so stays visible.
    m.Ink(0xffcf2e).Rod(head - face * 0.06f, head + face * 0.02f, 0.05f, 0.27f, 8);
    m.Ink(0x6a4428).Rod(head, head + face * 0.05f, 0.13f, 0.11f, 6);
}

void WindPump(Site& site, float x, float z) {
    Structure b;
    Mesh& m = b.solid.Ink(pal::kSteel, Surface::Satin);
    const Vec3 top{0, 8.15f, 0}, hub{0, 8.2f, 0.5f};
    for (int i = 0; i < 4; ++i) {
        const Vec3 foot = Away({0, -0.3f, 0}, 45 + 90 * float(i), 1.4f),
                   next = Away({0, -0.3f, 0}, 135 + 90 * float(i), 1.4f);
        m.Rod(foot, top, 0.06f, 0.04f, 4, false);
        // Each brace ends 0.25 higher on the next leg, which is where that leg's next brace
        // begins: 0.05 to 0.3, 0.3 to 0.55, 0.55 to 0.8.
        for (const float t : {0.05f, 0.3f, 0.55f})
            m.Rod(Blend(foot, top, t), Blend(next, top, t + 0.25f), 0.03f, 0.03f, 3, false);
    }
    m.Rod(hub, hub - Vec3{0, 0, 2.2f}, 0.12f, 0.04f, 5);
    m.Ink(pal::kVermilion).Box(hub + Vec3{-0.02f, -0.45f, -2.9f}, hub + Vec3{0.02f, 0.45f, -1.9f});
    for (int i = 0; i < 12; ++i) {
        // Read from the right: the blade is pitched by 22 degrees about its own length, then swung
        // to its place in the wheel, then carried to the hub. Another order would tilt the wheel
        // as a whole.
        const Local blade(m, Move(hub) * Euler({0, 0, 30 * float(i)}) * Turn(22));
        m.Ink(i % 2 ? pal::kWhite : pal::kVermilion)
            .Box({-0.17f, 0.12f, -0.01f}, {0.17f, 1.6f, 0.01f});
    }
    Put(site, b, x, z, 220, {0.9f, 1.5f, 0.9f});
}

void Trough(Site& site) {
    Mesh& m = site.Open(874, 546).mesh[Solid];
    const Vec3 lo = site.land.At(874, 545.6f), hi = lo + Vec3{2.4f, 0.5f, 0.7f};
    m.Ink(pal::kWood).Box(lo, hi, kNoBottom);
    // The trough is a filled box, so the water lies 0.01 above its top, set in by 0.08 to leave a
    // rim.
    m.Ink(0x7fd0ea, Surface::Gloss)
        .Box(lo + Vec3{0.08f, 0.4f, 0.08f}, hi + Vec3{-0.08f, 0.01f, -0.08f});
    site.Box(lo, hi, Layer::Furniture);
}

void Pasture(Site& site) {
    const Rect r = site.plan.FindThing("pasture").rect;
    // Starts 4 short of the corner where it ends, which leaves an opening on the z1 side.
    RailFence(site, {{r.x1 - 4, r.z1}, {r.x0, r.z1}, {r.x0, r.z0}, {r.x1, r.z0}, {r.x1, r.z1}},
              pal::kWood);
    Trough(site);
}

void Hay(Site& site) {
    constexpr float kYard = 18.1f;
    // y is the height above the yard: the third bale lies in the hollow between the first two, at
    // their middle x and 1.12 up.
    constexpr Vec3 kBales[] = {{885.4f, 0, 577.4f}, {886.9f, 0, 577.4f}, {886.15f, 1.12f, 577.4f},
                               {888.6f, 0, 580},    {870.6f, 0, 563},    {902, 0, 574},
                               {902, 0, 575.5f}};
    const Vec3 half{0, 0, 0.6f}, string{0, 0, 0.04f};
    for (const Vec3 bale : kBales) {
        // 0.66 for a radius of 0.7 sinks a bale 0.04 into the yard.
        const Vec3 at = bale + Vec3{0, kYard + 0.66f, 0};
        Mesh& m = site.Open(at.x, at.z).mesh[Solid];
        m.Ink(0xe6c65a).Rod(at - half, at + half, 0.7f, 0.7f, 16);
        for (const float z : {-0.3f, 0.3f}) {
            const Vec3 middle = at + Vec3{0, 0, z};
            m.Ink(0xc9a440).Rod(middle - string, middle + string, 0.712f, 0.712f, 16);
        }
        site.Box(at - Vec3{0.6f, 0.66f, 0.6f}, at + Vec3{0.6f}, Layer::Furniture);
    }
}

// Along z: cabbages, and tomatoes in the middle.
void VegetableBed(Site& site, int number) {
    const float x = 888.6f + 1.2f * float(number), z = 546.5f;
    Mesh& m = site.Open(x, z).mesh[Solid];
    // Twelve plants 0.8 apart take up 8.8, so the bed overhangs by 0.5 at both ends.
    m.Ink(0x9a6f4a).Box({x - 0.32f, 18.0f, z - 0.5f}, {x + 0.32f, 18.2f, z + 9.3f}, kNoBottom);
    for (int i = 0; i < 12; ++i) {
        const Vec3 at{x, 18.28f, z + 0.8f * float(i)};
        m.Ink(number % 2 ? 0x8fd07a : 0x5fae4a).Ball(at, {0.24f, 0.18f, 0.24f}, 6, 4);
        if (number == 2)
            m.Ink(0xe5483a, Surface::Satin).Ball(at + Vec3{0.1f, 0.16f, 0.1f}, Vec3{0.07f}, 5, 3);
    }
}

void Farm(Site& site) {
    Chance dice(12);
    for (float x = 896; x < 903.5f; x += 0.9f)
        for (float z = 545; z < 551; z += 1.2f)
            Sunflower(site, x + dice.Between(-0.2f, 0.2f), z, dice);
    Scarecrow(site, 895, 554, dice);
    WindPump(site, 900.5f, 555);
    Pasture(site);
    Hay(site);
    for (int bed = 0; bed < 5; ++bed) VegetableBed(site, bed);
    site.out.places.push_back({"Breakable silo", {877, 18.1f, 583}, 0, "farmland"});
    site.out.places.push_back({"Camp fire", {898, 18.1f, 585}, 0, "farmland"});
    PlaceBench(site, 872, 576, 90);
    Lamp(site, 880, 574, 180);
    Lamp(site, 884, 566, 180);
    const Vec3 step = site.land.At(902.2f, 558.2f); // up to the hut
    // The rise is taken from the land at both ends, so the steps follow if the ground there
    // changes.
    Steps(site, step, 90, 2.8f, 1.8f, site.land.Height(904.5f, 558.2f) - step.y);
}

} // namespace

void Farmland(Site& site) {
    for (const char* id : {"rice_w", "rice_e"}) {
        const Rect r = site.plan.FindThing(id).rect;
        // Fields may run past the area's x1; they are cut there.
        for (const Rect& field : RiceFieldsIn(r))
            RiceField(site, {field.x0, field.z0, std::min(field.x1, r.x1), field.z1});
    }
    Farm(site);
}

} // namespace art::town

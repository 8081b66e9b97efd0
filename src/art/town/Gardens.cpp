// The smaller open places of the town, and the promenade park.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

// Everything visible except the torii goes into one local Building in world coordinates, so the
// last line adds it at offset zero and uses the position given to Open only to choose the cell.
// Ink stays in force until the next Ink, so the order of the drawing calls decides the colours.
void CatGod(Site& s) {
    Building b;
    // Each disc starts at the height where the one below ends: the radii are 1.7, 1.35 and 1.0,
    // and the tops lie at 0.16, 0.32 and 0.48.
    for (int i = 0; i < 3; ++i)
        b.solid.Ink(i % 2 ? pal::kStone : 0xdad4c8)
            .Rod({35, 0.16f * float(i), -169.5f}, {35, 0.16f * float(i + 1), -169.5f},
                 1.7f - 0.35f * float(i), 1.7f - 0.35f * float(i), 20);
    // The box is 2 by 2, as wide as the top disc with its radius of 1, and ends at 0.5, just over
    // that disc's top of 0.48.
    s.Box({34, 0, -170.5f}, {36, 0.5f, -168.5f}, Layer::Furniture);
    b.solid.Ink(0xffc23a, Surface::Satin).Ball({35, 1.0f, -169.5f}, {0.5f, 0.6f, 0.45f}, 12, 8);
    b.solid.Ball({35, 1.75f, -169.5f}, {0.42f, 0.36f, 0.36f}, 12, 8);
    // Multiplying by 1.2 leans the cones outwards, from 0.24 off the middle at the foot to 0.288
    // at the tip. They take the ink of the two balls above.
    for (float q : {-0.24f, 0.24f})
        b.solid.Rod({35 + q, 1.95f, -169.5f}, {35 + q * 1.2f, 2.3f, -169.5f}, 0.13f, 0.01f, 6);
    b.solid.Ink(pal::kWhite, Surface::Satin)
        .Ball({35, 1.66f, -169.22f}, {0.2f, 0.13f, 0.12f}, 8, 5);
    for (float q : {-0.15f, 0.15f})
        b.solid.Ink(0x2c3145, Surface::Ink)
            .Ball({35 + q, 1.82f, -169.19f}, {0.045f, 0.06f, 0.03f}, 7, 5);
    s.Add(Torii(2.6f), {35, 0, -163.2f}, 0);
    // One box for each post at half of the 2.6 span, so that one can walk through: with posts 0.4
    // wide, x stays free from 33.9 to 36.1.
    for (float q : {-1.3f, 1.3f})
        s.Box({35 + q - 0.2f, 0, -163.4f}, {35 + q + 0.2f, 2.6f, -163}, Layer::Furniture);
    // The benches lie on a circle of 9.2 around the middle, and each is turned by half a circle
    // from its own bearing so that it looks back inwards.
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
    // The posts and the beam follow the plan's rectangle, but the bell below hangs at a fixed
    // place. If the plan moves the one, the other has to be moved here.
    const Rect bl = s.plan.FindThing("bell").rect;
    for (float x : {bl.x0 + 0.3f, bl.x1 - 0.3f})
        b.solid.Ink(pal::kWhite).Rod({x, 6.1f, -188.5f}, {x, 9.4f, -188.5f}, 0.12f, 0.12f, 8),
            s.Box({x - 0.12f, 6.1f, -188.62f}, {x + 0.12f, 9.4f, -188.38f});
    c.Box({bl.x0, 9.4f, -188.8f}, {bl.x1, 9.6f, -188.2f}, pal::kWhite);
    // The model's origin is the point it hangs from, with the rim at -1.15, so that a turn about
    // the origin swings it. It is placed at 9.38, just under the beam's lower face at 9.4.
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
            // Of the rows at -172, -165, -158 and -151 only the first two get past this, which
            // makes four beds.
            if (z > -160) continue;
            // The last argument differs for each bed: 533 and 539 in the first row, 512 and 518 in
            // the second. The factor -3 makes it positive, which matters because converting a
            // negative float to an unsigned integer is undefined.
            Flowers(s, {280.7f + q - 0.6f, z, 280.7f + q + 0.6f, z + 5}, 18,
                    uint32_t(z * -3 + q + 20));
        }
    s.Add(Petals(9, 7, 260), {280.7f, 6.149f, -171}, 0);
    Lamp(s, 276.8f, -174, 90), Lamp(s, 284.6f, -174, -90), PlaceBench(s, 290, -176, 180),
        PlaceBench(s, 271, -176, 180);
    s.Add(s.Open(289, -188), b, {0, 0, 0}, 0);
}

void HospitalTerrace(Site& s) {
    Building b;
    Carpenter c(b);
    Steps(s, {155, 0, -136.5f}, 180, 8.14f, 7, 2.7f, 0xe0dcd2);
    // The yaw is 90 on the left and -90 on the right, so both lamps turn towards the steps.
    for (float side : {-1.f, 1.f}) Lamp(s, 155 + side * 5, -135.8f, side * -90);
    for (float x : {146.f, 164.f, 130.f, 178.f})
        c.Box({x - 2.4f, 2.65f, -149.6f}, {x + 2.4f, 3.05f, -148.4f}, 0xd9cdb8),
            s.Box({x - 2.4f, 2.65f, -149.6f}, {x + 2.4f, 3.05f, -148.4f}, Layer::Furniture);
    // Eight bushes, 0.57 apart, run from x - 2.0 to x + 1.99 and with their radius of 0.36 just
    // stay within the trough's 2.4. The first, fourth and seventh are in blossom. The list of x
    // must match that of the troughs above.
    for (float x : {146.f, 164.f, 130.f, 178.f})
        for (int i = 0; i < 8; ++i)
            b.solid.Ink(i % 3 ? pal::kLeaf : pal::kBlossomDeep)
                .Ball({x - 2.0f + 0.57f * float(i), 3.15f, -149}, {0.36f, 0.28f, 0.36f}, 7, 4);
    s.Add(s.Open(155, -149), b, {0, 0, 0}, 0);
}

// Lamps and benches are strewn along the roads by a running count, and then a round pavilion is
// built at a fixed spot, standing on whatever height the land has there.
void Promenade(Site& s) {
    Building b;
    int n = 0;
    for (const Road& r : s.plan.roads) {
        // A result of 0 from rfind with position 0 means that the id starts with the word. Lines
        // of fewer than eight points are too short to furnish.
        if (r.id.rfind("promenade", 0) != 0 || r.line.size() < 8) continue;
        // The count n goes on from road to road and also advances when a place is skipped, so
        // skipping one doesn't shift the sides or kinds of the later ones. It starts at the fifth
        // point, and i + 2 keeps clear of the line's end as well as making i + 1 valid.
        for (size_t i = 4; i + 2 < r.line.size(); i += 5, ++n) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            const float yaw = std::atan2(d.x, d.z) * 180 / kPi, q = n % 2 ? 1.f : -1.f;
            const Vec3 p = Away(a, yaw, 0, q * (r.width / 2 + 0.8f));
            bool painted = false;
            // Called only for the flag; the height itself isn't needed.
            s.land.Height(p.x, p.z, &painted);
            // Nothing may stand on painted ground, nor in the strip around the waterway, whose
            // gates span x from 287 to 295.
            if (painted || (p.x > 284 && p.x < 298 && p.z < 140)) continue;
            // Sides alternate by n % 2 and every third place is a bench, so the pattern repeats
            // after six. Subtracting q * 90 turns the thing to the road from either side.
            n % 3 ? Lamp(s, p.x, p.z, yaw - q * 90) : PlaceBench(s, p.x, p.z, yaw - q * 90);
        }
    }
    // One height, taken in the middle, serves all six posts so that the roof lies level. The posts
    // start 0.3 lower to reach the ground where it falls a little.
    const float ly = s.land.Height(352, 250);
    for (int i = 0; i < 6; ++i) {
        const float a = kPi * float(i) / 3 + 0.9f, x = 352 + 3.4f * std::cos(a),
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
    // Five posts stand 2 apart from lid.x0 + 0.4 to lid.x0 + 8.4, whatever the lid's width, with
    // rails in the four gaps between them. Another width in the plan needs another count here.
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
        // The limit lies a little past the last bar at 3.9, because adding 0.39 twenty times
        // gathers rounding errors that could otherwise drop it.
        for (float x = -3.9f; x <= 3.95f; x += 0.39f)
            k.solid.Box({x - 0.03f, 0, -0.03f}, {x + 0.03f, 2.0f, 0.03f});
        for (float y : {0.1f, 1.0f, 1.9f})
            k.solid.Box({-3.95f, y, -0.05f}, {3.95f, y + 0.1f, 0.05f});
    });
    int g = 1;
    // The order of this list gives the gates their numbers: z = 100 becomes gate 1 and z = 36 gate
    // 4. Reordering it renames them.
    for (float z : {100.f, 82.f, 50.f, 36.f}) {
        for (float x : {287.05f, 294.95f})
            c.Box({x - 0.18f, -0.8f, z - 0.25f}, {x + 0.18f, 2.9f, z + 0.25f}, 0x9c968e);
        c.Box({287, 2.9f, z - 0.3f}, {295, 3.1f, z + 0.3f}, 0x9c968e);
        Mover m{Mover::Gate,
                "Suiro gate " + std::to_string(g++),
                "",
                {{"Gate", -1, {291, -0.77f, z}, 0, grate}},
                {}};
        // Raised by 1.62 from -0.77, the grate's foot comes to 0.85 and its top to 2.85, just
        // below the lintel at 2.9.
        m.nodes[0].slide = {0, 1.62f, 0};
        s.out.movers.push_back(m);
    }
    s.Add(s.Open(291, 66), b, {0, 0, 0}, 0);
}

void Arena(Site& s) {
    Building b;
    Carpenter c(b);
    for (int i = 0; i < 2; ++i) { // its seats
        // Both rows take the ground's height at the same point, so the second is exactly 0.35
        // above the first, however the land slopes.
        const float z = 231 + 1.0f * float(i), y = s.land.Height(389, 231);
        c.Box({378, y - 0.5f, z}, {400, y + 0.35f * float(i + 1), z + 1},
              i % 2 ? 0xe8c8a0 : 0xf4dcb8);
        s.Box({378, y - 0.5f, z}, {400, y + 0.35f * float(i + 1), z + 1}, Layer::Furniture);
        // The ids run from arena.0 to arena.19 over both rows. The point lies 0.42 below the row's
        // top and the same 0.42 is handed over as the last field, so the two must change together.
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
        // The top follows the ground on the west side and the bottom goes 1 below that on the east
        // side, which suits a slope falling eastwards. What stands on the footing takes hi.y as
        // its floor.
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

} // namespace art::town

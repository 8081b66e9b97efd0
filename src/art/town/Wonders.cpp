// Gang office, tower, amusement park, castle, palace and the far places.
#include "art/town/Frame.h"
#include "art/town/HauntedHouse.h"
#include "art/town/Interior.h"

namespace art::town {

namespace {

// The gang's mascot, yellow below and pink at its tip, with a headband. It looks along z.
constexpr float kTall = 0.76f;
float GirthAt(float up) { return 0.8f * std::sqrt(std::max(0.f, 1 - up * up)) * (1 - 0.1f * up); }
// A point of the front, found from x² + z² = girth², then moved forwards by `lift`. |x| must not
// exceed the girth at that height, or the root has no value; the widest use, 0.42 at -0.1, is well
// within 0.8.
Vec3 OnPeach(float up, float x, float lift) {
    const float girth = GirthAt(up);
    return {x, kTall * up, std::sqrt(girth * girth - x * x) + lift};
}

void AddFruit(Mesh& m) {
    constexpr int rows = 20;
    std::vector<Ring> rings;
    for (int i = 0; i <= rows; ++i) {
        // The cosine sets the rings closer together near the poles, where the outline bends most.
        // The eighth power draws out just the tip: the full 0.16 at the top, but less than 0.001
        // halfway up, so OnPeach can do without it.
        const float up = -std::cos(kPi * float(i) / rows), tip = std::pow(std::max(up, 0.f), 8.f);
        // Yellow up to -0.75 and pink from 0.5 on, with a blend between.
        const Color color = Mixed(0xffdc90, 0xfb94a4, std::clamp(0.6f + 0.8f * up, 0.f, 1.f));
        rings.push_back(
            FlatRing({0, kTall * up + 0.16f * tip, 0}, GirthAt(up), GirthAt(up), color));
    }
    m.Ink(0xffffff, Surface::Satin).Loft(rings, 28);
}

void AddHeadband(Mesh& m) {
    std::vector<Ring> band;
    // The outer two rings lie 0.02 inside the fruit and the inner two 0.03 outside, so the band's
    // edges sink into the skin. The comparisons with == hold because they meet the very same
    // literals. The 28 sides are those of the fruit, so that the facets of both line up.
    for (const float up : {0.48f, 0.5f, 0.66f, 0.68f}) {
        const float girth = GirthAt(up) + (up == 0.5f || up == 0.66f ? 0.03f : -0.02f);
        band.push_back(FlatRing({0, kTall * up, 0}, girth, girth));
    }
    m.Ink(0xfdfbf5).Loft(band, 28);
    m.Ink(0xd8343a).Ball(OnPeach(0.58f, 0, 0.02f), {0.07f, 0.07f, 0.025f}, 12, 6);
    // At the back, where OnPeach doesn't reach, so the girth is used directly with its sign
    // turned.
    const Vec3 knot{0, 0.58f * kTall, -GirthAt(0.58f) - 0.05f};
    m.Ink(0xfdfbf5).Ball(knot, {0.07f, 0.06f, 0.06f});
    for (const float side : {-1.f, 1.f})
        m.Rod(knot, knot + Vec3{0.24f * side, -0.22f, -0.1f}, 0.02f, 0.06f, 6);
}

void AddSmile(Mesh& m) {
    for (const float side : {-1.f, 1.f}) {
        m.Ink(0x3a2430, Surface::Gloss)
            .Ball(OnPeach(0.14f, 0.24f * side, 0), {0.06f, 0.1f, 0.03f}, 12, 8);
        // Higher and further forward than the eye, so that the glint isn't swallowed by it.
        m.Ink(0xffffff).Ball(OnPeach(0.2f, 0.22f * side, 0.025f), {0.022f, 0.03f, 0.012f}, 8, 4);
        m.Ink(0xff8a9a).Ball(OnPeach(-0.1f, 0.42f * side, 0), {0.09f, 0.055f, 0.03f}, 12, 6);
    }
    std::vector<Vec3> mouth;
    // The bound is a little above 0.13 so that the rounding of the sums can't drop the last point.
    // The height goes from -0.16 in the middle to about -0.04 at the corners, which curves the
    // mouth upwards.
    for (float x = -0.13f; x < 0.14f; x += 0.026f)
        mouth.push_back(OnPeach(-0.16f + 7 * x * x, x, 0.005f));
    m.Ink(0x8a2a40).Tube(mouth, 0.018f);
}

void AddLeaves(Mesh& m) {
    for (const float yaw : {50.f, 130.f, 230.f, 310.f}) {
        Mesh leaf;
        leaf.Ink(pal::kLeaf, Surface::Satin).Ball({0, 0, 0.42f}, {0.24f, 0.04f, 0.45f}, 12, 6);
        leaf.Ink(pal::kDeepLeaf).Rod({0, 0.035f, 0}, {0, 0.035f, 0.8f}, 0.02f, 0.008f, 5);
        // Read from the right: the leaf is tilted, moved outwards and below the fruit, then turned
        // to its side. It needs a mesh of its own because it is drawn along z first.
        m.Add(leaf, Turn(yaw) * Move({0, -0.68f, 0.3f}) * Euler({-28, 0, 0}));
    }
}

// The origin is the middle of the fruit, whose lowest point is at -0.76; whoever sets it on
// something has to add that. The fruit is drawn first, and the other parts take their places from
// its outline through GirthAt and OnPeach.
Mesh Peach() {
    Mesh m;
    AddFruit(m);
    AddHeadband(m);
    AddSmile(m);
    AddLeaves(m);
    return m;
}

// Across a corridor, between stripes that warn of it.
void HotGrate(In& in, float x) {
    const Rect& q = in.r.rect;
    // Starts 2 mm above the floor so as not to share its plane; the bars lie on top of it from
    // 0.012.
    in.Box(x - 0.4f, q.z0, x + 0.4f, q.z1, 0.002f, 0.012f, 0x2a2430, false);
    // Stopping 0.2 before the wall keeps the last bar, itself 0.2 deep, inside the corridor. The
    // stripes begin 0.43 from the middle, just outside the plate's 0.4.
    for (float z = q.z0 + 0.1f; z < q.z1 - 0.2f; z += 0.4f) {
        in.Box(x - 0.3f, z, x + 0.3f, z + 0.2f, 0.012f, 0.018f, 0x6a5a60, false);
        for (const float side : {-0.55f, 0.55f})
            in.Box(x + side - 0.12f, z, x + side + 0.12f, z + 0.2f, 0.002f, 0.012f, 0xffc21a,
                   false);
    }
}

} // namespace

// Furnishes one room, chosen by its id; an id that matches no branch leaves the room as it is.
// Positions are those of the town's plan, not of the room, so moving a room means moving its
// numbers here. Heights count from the floor. The branches that test a prefix end in an else which
// takes any other id of that prefix, so a new room named that way gets the furniture of that else.
void Wonders(In& in) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    if (id == "yak_genkan") {
        in.Box(-19.4f, 173.4f, -17.4f, 175.8f, 0, 0.9f, pal::kDarkWood);
        // The last number lifts the vase onto the cupboard, which is 0.9 high.
        in.Prop("Obj/VaseA", -18.4f, 174.6f, 0, true, 0.9f);
        in.Plant(-30.4f, 164.6f);
        in.Rug(-26.5f, 166.6f, -21.5f, 171, 0x8a3a34, 0xc84a44);
    } else if (id == "yak_garage")
        in.s.out.places.push_back({"Gang car", in.At(-38, 169), 90, id}),
            in.Shelf(North, -43.6f, -33, 0.45f, 1.8f, 3, 0x6a7590);
    else if (id == "yak_store") {
        // Two rows of five: i % 5 is the column and i / 5, a whole division, the row. The crate
        // with i = 7 stands in column 2 of row 1, at -9.6, 165.25. Steps of 0.95 leave 5 cm
        // between crates 0.9 wide.
        for (int i = 0; i < 10; ++i)
            in.Box(-11.5f + 0.95f * float(i % 5), 164.3f + 0.95f * float(i / 5),
                   -10.6f + 0.95f * float(i % 5), 165.2f + 0.95f * float(i / 5), 0,
                   in.dice.Between(0.6f, 1.5f), i % 2 ? 0xc8935c : 0xd8a870);
        in.Shelf(North, -15, -6, 0.5f, 2, 4);
    } else if (id == "yak_hall") {
        in.Tatami();
        // A low step of 0.16; the vases below are lifted by the same height.
        in.Box(-33.5f, 175.3f, -28.5f, 176.15f, 0, 0.16f, pal::kDarkWood);
        in.Poster(Sign::Calligraphy, North, -31, 1.1f, 1.6f);
        for (float x : {-33.f, -29.f}) in.Prop("Obj/VaseA", x, 175.7f, 0, true, 0.16f);
    } else if (id == "yak_coffin") { // the bier; the game puts the coffin on it
        in.Box(-14, 170.5f, -11.8f, 171.9f, 0, 0.8f, 0x6a4038);
        for (float x : {-15.f, -10.8f})
            in.m.Ink(0xffc06a, Surface::Lamp)
                .Rod(in.At(x, 171.2f), in.At(x, 171.2f, 1.1f), 0.05f, 0.035f, 6);
        // The middle of the bier, but written out as a point of the world instead of through At.
        // If the bier or the floor moves, this has to be changed by hand.
        in.s.out.places.push_back({"Obake_Kanoke", {-12.91f, 5.81f, 171.216f}, -90, id});
    } else if (id == "yak_office") {
        in.Box(-43.8f, 176.08f, -33.2f, 176.18f, 0.55f, 1.5f, pal::kDarkWood, false);
        // Reaches down to the floor although the panel begins at 0.55, so nobody gets under it.
        in.s.Box(in.At(-43.8f, 176.05f), in.At(-33.2f, 176.2f, 1.5f), Layer::Furniture);
        for (int i = 0; i < 6; ++i)
            in.Box(-43.35f + 1.8f * float(i), 175.83f, -42.65f + 1.8f * float(i), 176.08f, 0.8f,
                   0.85f, 0xd9b45a, false);
        in.Prop("Obj/OfficeDesk", -37.4f, 170, 90);
        in.Sofa(-33, 165, 0, 0x4a3a3a);
        in.Prop("Obj/OfficeChair", -38.4f, 170, 90);
        in.Prop("Obj/Obj_LowTableA", -33, 166.8f);
        in.Shelf(South, -40, -36, 0.4f, 1.8f, 4, pal::kDarkWood);
        in.Plant(-31.7f, 175.4f);
    } else if (id == "yak_corridor")
        in.Rug(-26.5f, 165, -22, 175, 0x5a3024, 0x8a4a3a), in.Sofa(-21.5f, 165, 0, 0x4a3a3a),
            in.Plant(-30.3f, 175.6f), in.Plant(-18.8f, 175.6f);
    else if (id == "yak_boss") {
        in.Rug(-13, 167, -7, 173, 0xd9b45a, 0x8a3a34);
        in.Box(-10.2f, 168.9f, -9.3f, 171.1f, 0, 0.75f, 0x5a3024);
        // The top juts out 0.1 beyond the desk on all four sides and begins exactly where the body
        // ends.
        in.Box(-10.3f, 168.8f, -9.2f, 171.2f, 0.75f, 0.8f, 0x7a4a34, false, Surface::Gloss);
        in.Prop("Obj/SofaB1", -6.5f, 170, -90);
        in.Poster(Sign::Calligraphy, East, 170, 1.15f, 1.5f);
        in.Plant(-5.8f, 164.5f);
        in.Plant(-5.8f, 175.6f);
    } else if (id.starts_with("tower_")) {
        if (id == "tower_lobby") {
            in.Counter(-42, 258, -41.2f, 264, pal::kWhite, 0x3f5a8f, "Tower reception", 90);
            in.Rug(-35, 247, -29, 257, 0x5a8fd0, 0xdfe8f6);
            in.Lounge(-39.5f, 249.5f, 0, 0x3f5a8f, 0xdfe8f6);
            in.Lounge(-24.5f, 249.5f, 0, 0x3f5a8f, 0xdfe8f6);
            in.Lounge(-24.5f, 258.5f, 90, 0x5fb0b8, 0xe8f6f4);
            for (float x : {-42.6f, -28.5f, -21.5f}) in.Plant(x, 245), in.Plant(x, 270.3f);
        } else if (id == "tower_11") {
            in.rugs.push_back(LiftHole(in.s.plan)); // so that no rug and no table comes there
            // Has to come after the lift's hole is entered in the rugs, for the furniture that
            // follows is what must keep clear of it.
            for (float x : {-40.f, -36.f, -26.f, -22.6f}) in.Bed(x, 246, 0);
            in.Prop("Obj/Obj_DiningSet4", -38.5f, 254);
            in.Prop("Obj/SofaBLong", -24, 255, -90);
            in.Against("Obj/Kitchen", West, 263);
            in.Against("Obj/RefrigeratorA", West, 265.4f);
            in.Box(-32.3f, 244.4f, -32.2f, 252, 0, 2.6f, 0xf2ead8);
        } else {
            // The desk is drawn from thin parts, and the one box after it stands for them down to
            // the floor.
            in.Box(-24.6f, 261.3f, -23.4f, 261.75f, 0.66f, 0.70f, pal::kWhite, false,
                   Surface::Satin);
            in.s.Box(in.At(-24.6f, 261.32f), in.At(-23.4f, 261.75f, 0.7f), Layer::Furniture);
            for (float x : {-24.5f, -23.5f})
                in.Box(x - 0.03f, 261.4f, x + 0.03f, 261.7f, 0, 0.66f, pal::kSteel, false);
            in.Box(-24.3f, 261.35f, -23.7f, 261.39f, 0.78f, 1.12f, 0x2c3145, false);
            // The lit picture lies on the side of the case with the greater z, which is where the
            // chair stands.
            in.Box(-24.27f, 261.39f, -23.73f, 261.396f, 0.8f, 1.1f, 0x7fc4f0, false, Surface::Lamp);
            in.Chair(-24, 262, 180, 0xf07a9a);
            // Names the seat that Chair has just added, so no other seat may be added between the
            // two lines. As this is the else of the tower's rooms, a further room that lands here
            // would get a second seat of the same id.
            in.s.out.seats.back().id = "Zeruv_Chair";
            for (float x : {-41.f, -37.f})
                for (float z : {247.f, 251.f, 255.f})
                    in.Table(x, z, 0.45f, pal::kWhite, 2, 90, 0x5a8fd0);
            in.Counter(-42.0f, 264, -41.3f, 270, 0x3f5a8f, pal::kWhite, "Sky bar", 90);
            in.Shelf(West, 264, 270, 0.34f, 1.6f, 4, 0x3f5a8f);
            for (float z : {264.8f, 266.6f, 268.4f}) in.Stool(-40.6f, z, -90, 0.62f, 0x5a8fd0);
            in.Lounge(-28.5f, 249, 0, 0x3f5a8f, 0xdfe8f6);
            in.Lounge(-33.5f, 255.6f, 90, 0x5fb0b8, 0xe8f6f4);
            in.Lounge(-36, 268, 0, 0x8f6ac0, 0xeee4f8);
            in.Lounge(-25.5f, 267.6f, 90, 0xd9a441, 0xfff0d0);
            for (float x : {-42.6f, -32.f, -21.5f}) in.Plant(x, 245), in.Plant(x, 270.3f);
            // A tube that widens and rises towards the outer end, from 1.25 to 1.4, on a thin
            // stand.
            for (float z : {250.f, 264.f})
                in.m.Ink(0xe8ecf2, Surface::Gloss)
                    .Rod(in.At(-21.6f, z, 1.25f), in.At(-21.0f, z, 1.4f), 0.09f, 0.12f, 10),
                    in.m.Ink(pal::kSteel)
                        .Rod(in.At(-21.5f, z), in.At(-21.5f, z, 1.25f), 0.05f, 0.04f, 7);
        }
    } else if (id == "teddy_in") {
        in.Box(-112, -62, -95, -49.6f, 0.002f, 0.014f, 0xe8b070, false);
        in.Box(-112.3f, -62.3f, -94.7f, -62, 0.002f, 0.02f, pal::kGold, false);
        for (float x : {-113.2f, -93.8f}) {
            in.m.Ink(0xc8404a).Rod(in.At(x, -49.4f), in.At(x, -49.4f, 9), 0.9f, 0.8f, 16, false);
            // Solid up to 3 although the column is 9 high, and a little narrower than its foot.
            in.s.Box(in.At(x - 0.7f, -50.1f), in.At(x + 0.7f, -48.7f, 3), Layer::Furniture);
        }
        in.Box(-113, -47.1f, -94, -46.9f, 0, 9, 0xf2d08a, false);
        in.Box(-114.3f, -49.9f, -92.7f, -48.9f, 8.2f, 9.6f, 0xa8323e, false);
        // Each hill stands 0.035 nearer to the guests than the one before. Being 0.028 thick, they
        // overlap like painted boards without their faces meeting.
        for (int i = 0; i < 9; ++i) // painted hills and stars behind the stage
            in.m.Ink(i % 3 ? i % 3 > 1 ? 0x8fd07a : 0x6fbf8a : 0xb0dc84)
                .Ball(in.At(-112 + 2.1f * float(i), -47.12f - 0.035f * float(i), 0.2f),
                      {2.2f, i % 2 ? 2.6f : 1.7f, 0.014f}, 16, 8);
        in.m.Ink(0xffe28a, Surface::Lamp)
            .Ball(in.At(-108, -47.12f, 6.1f), {1.1f, 1.1f, 0.04f}, 18, 8);
        // The sine scatters the stars between about 4.1 and 6.3 without using the dice, so what is
        // drawn by chance stays as it is.
        for (int i = 0; i < 9; ++i)
            in.m.Ink(0xfff6d0, Surface::Lamp)
                .Ball(in.At(-105.4f + 1.35f * float(i), -47.12f,
                            5.2f + 1.1f * std::sin(2.3f * float(i))),
                      {0.16f, 0.16f, 0.03f}, 5, 4);
        constexpr Color drapes[] = {0xe5584a, 0x3f8fd0, 0xffc23a, 0x67b558, 0xa87fd0};
        for (int i = 0; i < 8; ++i)
            for (float x : {q.x0 + 0.02f, q.x1 - 0.05f}) {
                const float z = -84 + 4.4f * float(i);
                // Leaves the walls bare around z = -80 and z = -60. Of the eight places -79.6, -62
                // and -57.6 drop out, so five hangings remain on either wall.
                if (std::abs(z + 80) < 3.4f || std::abs(z + 60) < 2.6f) continue;
                in.Box(x, z - 0.9f, x + 0.03f, z + 0.9f, 1.6f, 5.8f, drapes[i % 5], false);
                // The side that faces the room: the far side of the cloth on the wall with the
                // smaller x, the near side on the other. The -100 merely tells the two walls apart
                // and must stay between them.
                const float f = x < -100 ? x + 0.03f : x;
                in.m.Ink(0xfff0c8).Ball(in.At(f, z, 4.2f), {0.03f, 0.6f, 0.6f}, 12, 8);
                for (float u : {-0.5f, 0.5f})
                    in.m.Ball(in.At(f, z + u, 4.75f), {0.03f, 0.24f, 0.24f}, 9, 6); // a bear's head
            }
        // Four rows from -67 to -74.2, on both sides of an aisle 2.6 wide.
        for (float z = -67; z > -75; z -= 2.4f)
            for (const float middle : {-108.4f, -98.8f}) { // benches for whole families
                const float x0 = middle - 3.5f, x1 = middle + 3.5f;
                in.Box(x0, z - 0.22f, x1, z + 0.22f, 0, 0.42f, 0xd8604a, true, Surface::Satin);
                in.Box(x0, z - 0.34f, x1, z - 0.2f, 0.2f, 0.95f, 0xb84a3a, false, Surface::Satin);
                // Seven seats 0.9 apart reach 2.7 to either side, within the bench's 3.5. Their
                // height is that of the bench, and they look along z to the stage, away from the
                // backrest.
                for (int i = -3; i <= 3; ++i) in.Seat(middle + 0.9f * float(i), z, 0, 0.42f);
            }
        // The stage goes out as a mover and isn't drawn into the room's mesh. It is centred on the
        // carpet laid above, whose middle in x is -103.5.
        in.s.out.movers.push_back(
            {Mover::Stage, "Teddy stage", in.h.id, {{"Stage", -1, in.At(-103.5f, -56), 180}}, {}});
    } else if (id == "obake_in") {
        HauntedHouse(in);
    } else if (id.starts_with("keep_")) {
        if (id == "keep_5") {
            in.Tatami();
            in.Box(-377.2f, 533.9f, -374.4f, 537.1f, 0, 0.014f, 0xc84a44, false);
            in.Cushion(-375.4f, 535.5f, 90, 0x8a3a8a);
            // Two rows of four that look at each other across the middle: the row at 533.2 turns
            // to 0, the one at 538.2 to 180. The single cushion at the end looks down between
            // them.
            for (int i = 0; i < 4; ++i)
                for (float z : {533.2f, 538.2f})
                    in.Cushion(-371.6f + 1.9f * float(i), z, z < 535 ? 0.f : 180.f, 0x3f5fa0);
        } else {
            // The pillars take their height from the room, so they reach the ceiling on floors of
            // different height; their number follows the room's length.
            for (float x = q.x0 + 4; x < q.x1 - 3; x += 5.6f)
                for (float z : {533.7f, 537.3f})
                    in.Box(x - 0.16f, z - 0.16f, x + 0.16f, z + 0.16f, 0, in.r.y1 - in.r.y0,
                           pal::kDarkWood);
            for (float x : {q.x0 + 6.4f, q.x1 - 6.4f}) { // a raised floor of mats with a desk
                in.Box(x - 2.2f, 534.4f, x + 2.2f, 536.6f, 0, 0.14f, 0xb9c48a);
                // Begins at 0.14, the top of the mats.
                in.Box(x - 0.5f, 535, x + 0.5f, 535.6f, 0.14f, 0.42f, pal::kDarkWood, false);
            }
        }
    } else if (id == "eel_in") {
        // The type of the list comes from its first entry, so that one must spell out the pair,
        // with floats; the others can be bare braces.
        for (auto [x, z] : {std::pair{716.f, 1481.f},
                            {721.2f, 1481.f},
                            {716.f, 1483.8f},
                            {721.2f, 1483.8f},
                            {721.2f, 1486.4f}}) {
            in.Prop("Obj/Obj_LowTableA", x, z);
            // The cushions lie 0.65 to either side of the table and are turned to face it.
            in.Cushion(x, z - 0.65f, 0, 0x4f7f4a);
            in.Cushion(x, z + 0.65f, 180, 0x4f7f4a);
        }
        in.Counter(715.6f, 1479.3f, 721.6f, 1479.9f, 0x5a3f2c, pal::kPaleWood, "Clerks[7]", 0);
        in.Shelf(South, 715, 722.4f, 0.34f, 1.8f, 4, pal::kDarkWood);
    } else if (id == "hotel_in") {
        in.Counter(793.6f, 1474, 794.2f, 1480, 0x8f5f3e, pal::kPaleWood, "Clerks[3]", -90);
        in.Shelf(East, 1474, 1480, 0.34f, 1.9f, 4, pal::kWood);
        for (auto [x, z] : {std::pair{787.6f, 1469.3f},
                            {794.6f, 1469.3f},
                            {788.6f + 0.2f, 1474.6f},
                            {788.8f, 1477.4f},
                            {796.4f, 1471.6f}})
            in.Table(x, z, 0.42f, pal::kWhite, 2, 90, 0x8f4f44);
        in.Rug(790, 1467.4f, 792, 1481.2f, 0xe0b860, 0xb83a4a); // from door to door
        in.Fixture("Hotel fireplace", "Scene/Fireplace", South, 794.74f);
        in.Plant(797.3f, 1467.7f);
        in.Plant(785.7f, 1467.7f);
    } else if (id == "farm_in") {
        in.Box(891.6f, 571.2f, 894, 572.2f, 0.68f, 0.74f, pal::kWood, false, Surface::Satin);
        // One box from the floor to the table's top, since top and legs are thin parts.
        in.s.Box(in.At(891.6f, 571.2f), in.At(894, 572.2f, 0.74f), Layer::Furniture);
        for (float x : {891.8f, 893.8f})
            in.Box(x - 0.05f, 571.4f, x + 0.05f, 572, 0, 0.68f, pal::kDarkWood, false);
        // The three chairs on either side, at 892, 892.8 and 893.6, stay within the table's length
        // of 891.6 to 894.
        for (int i = 0; i < 3; ++i)
            in.Chair(892 + 0.8f * float(i), 570.8f, 0, 0xb83a34),
                in.Chair(892 + 0.8f * float(i), 572.6f, 180, 0xb83a34);
        in.Against("Obj/Kitchen", East, 567.4f);
        in.Fixture("Farm stove", "Scene/Stove", East, 570);
        in.Against("Obj/RefrigeratorA", South, 890.2f);
        in.Shelf(North, 889, 892, 0.34f, 1.6f, 4);
    } else if (id.starts_with("momo_")) {
        if (id == "momo_hall") {
            in.Rug(300, 512, 319, 532, 0xc84a7a, 0xffd6e2);
            for (float x : {299.f, 320.f})
                for (float z : {509.5f, 516.f, 528.f, 534.5f})
                    in.Box(x - 0.35f, z - 0.35f, x + 0.35f, z + 0.35f, 0, 4.8f, 0xfff0f4);
            { // a peach on a pedestal, sofas round it
                const Vec3 p = in.At(309.5f, 522, 0);
                in.m.Ink(0xfff0f4, Surface::Satin)
                    .Rod(p + Vec3{0, 0.01f, 0}, p + Vec3{0, 0.35f, 0}, 1.3f, 1.2f, 20);
                in.m.Rod(p + Vec3{0, 0.35f, 0}, p + Vec3{0, 1.1f, 0}, 0.55f, 0.45f, 16);
                // The pedestal ends at 1.1 and the fruit reaches 0.76 below its middle, so 1.84
                // sinks it by 2 cm and no gap shows.
                in.m.Add(Peach(), Move(p + Vec3{0, 1.84f, 0}) * Turn(-90));
                in.s.Box(p - Vec3{1.1f, 0, 1.1f}, p + Vec3{1.1f, 2.4f, 1.1f}, Layer::Furniture);
                // Going backwards from the peach along the direction in which the sofa is turned
                // makes each one face it, with its table 1.6 nearer to the middle.
                for (float a : {0.f, 90.f, 180.f, 270.f}) {
                    const Vec3 q = Away(p, a, -4.2f);
                    in.Prop("Obj/SofaBLong", q.x, q.z, a, false, 0.02f);
                    const Vec3 t = Away(p, a, -2.6f);
                    in.Prop("Obj/Obj_LowTableA", t.x, t.z, a, false, 0.02f);
                }
            }
            // Asks for six places 2.6 apart and hangs a panel just where the wall has room; a
            // place without an answer is skipped. The sizes asked for must stay those of the
            // panel: 1.6 wide and 2.4 high, from 1.2 up to 3.6.
            for (int i = 0; i < 6; ++i)
                if (const auto x =
                        in.BareWallNear(South, 303.8f + 2.6f * float(i), 1.2f, 1.6f, 2.4f))
                    in.Box(*x - 0.8f, 507.05f, *x + 0.8f, 507.1f, 1.2f, 3.6f,
                           i % 2 ? 0xf0609a : 0xffe28a, false);
        } else if (id == "momo_boss") {
            in.Rug(269, 537.4f, 277, 540.4f, 0x8a3a6a, 0xf59bbb);
            in.Box(270.5f, 540.6f, 275.5f, 542.8f, 0, 0.3f, 0xd9a441);
            // The sofa is lifted by the 0.3 of the platform beneath it.
            in.Prop("Obj/SofaBLong", 273, 541.8f, 180, true, 0.3f);
            in.Fixture("Hideout door 2", "Scene/HideoutDoor", West, 529);
            in.Plant(263, 542);
            in.Plant(282.8f, 542);
            in.Lounge(267, 534.5f, 90, 0xc84a7a, 0xffd6e2);
            in.Lounge(279, 534.5f, 90, 0xc84a7a, 0xffd6e2);
            // Five pictures, of which the third alone is shifted: 272.4 becomes 275.1 instead of
            // 272.9. So the middles are 264.5, 268.7, 275.1, 277.1 and 281.3, with the widest gap
            // before the third.
            for (float x = 264; x < 283; x += 4.2f)
                in.Picture(South, x + 0.5f + (x > 270 && x < 275 ? 2.2f : 0), 1.5f, 1.4f, 1.1f);
        } else if (id == "momo_corridor") {
            for (const float x : {276.f, 279.5f}) // where the flames come from
                HotGrate(in, x);
        } else if (id == "momo_store") {
            in.Tatami();
            in.Poster(Sign::Courage, West, 510, 1.3f, 1.7f);
            // Two rows of six, counted like the crates of yak_store, with 0.3 between boxes 1.2
            // wide.
            for (int i = 0; i < 12; ++i)
                in.Box(263 + 1.5f * float(i % 6), 501.6f + 1.5f * float(i / 6),
                       264.2f + 1.5f * float(i % 6), 502.8f + 1.5f * float(i / 6), 0,
                       in.dice.Between(0.7f, 1.7f), i % 2 ? 0xf59bbb : 0xd8a870);
            in.Shelf(East, 502, 516, 0.5f, 2.2f, 4);
        } else if (id == "momo_entry") {
            in.Fixture("Hideout door 1", "Scene/HideoutDoor", South, 290);
            // The peach and the word below go straight into the mesh, so their place on the wall
            // is entered by hand. It must stay the same 290 as theirs.
            in.hung.push_back({North, 290}); // what one sees first
            // Scaled before it is put on the wall, so it is flattened along its own line of sight:
            // a depth of about 0.8 before and behind becomes 0.16, a relief.
            in.m.Add(Peach(), in.OnWall(North, 290, 2.3f) * Mat4::Scaling({1, 1, 0.2f}));
            // Stands 3 cm off the wall and clear of the peach, whose tip ends near 3.2.
            PutWords(in.m, "momo", Apply(in.OnWall(North, 290, 3.5f), {0, 0, 0.03f}),
                     kFacing[North] + 180, 0.8f);
            in.Plant(285, 529), in.Plant(295, 529), in.Plant(285, 515);
        }
    } else if (id == "hut_in")
        in.Bed(912.6f, 555, 180), in.Shelf(South, 910.2f, 911.6f, 0.3f, 1.2f, 3);
    else if (id == "poolhouse_in")
        in.Shelf(West, 148.8f, 155.2f, 0.45f, 1.8f, 4, 0x9fd4ea),
            in.Prop("Obj/ChairBenchPark", 69.6f, 149, 0);
}

} // namespace art::town

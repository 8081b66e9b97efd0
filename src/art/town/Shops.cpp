// Shops, cafes and everybody who sells something.
#include "art/town/Interior.h"
#include "art/town/Trades.h"

namespace art::town {

namespace {

// Half as wide as the opening, so that the seller gets in beside it. Answers its middle.
Vec2 StallCounter(In& in, Color body, Color top, const char* clerk) {
    // Everything hangs on the room's front edge z1 and on the first entrance: the counter starts
    // 0.1 from the west wall and ends 0.15 past the entrance's x. Callers place their goods around
    // the returned middle, whose second number is z.
    const Rect& q = in.r.rect;
    const float z = q.z1 - 0.4f, x0 = q.x0 + 0.1f, x1 = in.h.entrances[0].x + 0.15f;
    in.Counter(x0, z - 0.35f, x1, z + 0.3f, body, top, clerk, 0);
    for (float x = x0 + 0.1f; x < x1 - 0.1f; x += 0.4f) // painted boards
        in.m.Ink(Lighter(body, 0.45f))
            .Box(in.At(x, z + 0.3f, 0.1f), in.At(x + 0.2f, z + 0.315f, 0.86f), kNoBack);
    return {(x0 + x1) / 2, z};
}

// Short cloths under the opening's upper edge.
void StallCurtain(In& in, Color a, Color b) {
    const Rect& q = in.r.rect;
    const float step = 0.42f, z = q.z1 - 0.06f, top = in.r.y1 - in.r.y0 - 0.5f;
    // A cloth is hung only if its whole step fits before the east wall. In a room 3 wide, 0.1 +
    // 0.42 * 6 = 2.62 still fits and 3.04 does not, so six are hung, with gaps of 0.03.
    for (int i = 0; q.x0 + 0.1f + step * float(i + 1) < q.x1; ++i) {
        const float x = q.x0 + 0.1f + step * float(i);
        in.Box(x, z - 0.01f, x + step - 0.03f, z + 0.01f, top - 0.3f, top, i % 2 ? a : b, false);
    }
}

void OctopusBalls(In& in) {
    const Rect& q = in.r.rect;
    const auto [x, z] = StallCounter(in, 0xd8402e, 0xf2dcb0, "Clerks[12]");
    in.Box(x - 1.05f, z - 0.32f, x + 0.55f, z + 0.08f, 0.985f, 1.05f, 0x3a3a42, false,
           Surface::Gloss);
    // Eight columns by three rows: ball 10 lies in column 2, row 1. Every fifth ball is paler, as
    // if just turned.
    for (int i = 0; i < 24; ++i) {
        const Vec3 at =
            in.At(x - 0.95f + 0.2f * float(i % 8), z - 0.25f + 0.13f * float(i / 8), 1.06f);
        in.m.Ink(i % 5 ? 0xc87a34 : 0xe8b468, Surface::Satin).Ball(at, Vec3{0.055f}, 7, 4);
        // The sauce is a second ball inside the first. It is narrower, 0.043 against 0.055, but
        // raised by 0.025, so its top reaches 0.06 and only a dark cap shows.
        in.m.Ink(0x6a3018, Surface::Gloss)
            .Ball(at + Vec3{0, 0.025f, 0}, {0.043f, 0.035f, 0.043f}, 6, 3);
    }
    for (const float u : {0.72f, 0.98f}) { // boats of paper, ready to be handed over
        in.Box(x + u - 0.1f, z - 0.1f, x + u + 0.1f, z + 0.2f, 0.985f, 1.02f, 0xfff0d0, false);
        // Two across and three deep in each boat, by the remainder and the quotient of i by 2.
        for (int i = 0; i < 6; ++i)
            in.m.Ink(i % 2 ? 0xb8662c : 0xc87a34, Surface::Satin)
                .Ball(in.At(x + u - 0.045f + 0.09f * float(i % 2), z - 0.04f + 0.09f * float(i / 2),
                            1.05f),
                      Vec3{0.05f}, 6, 3);
    }
    in.Shelf(South, q.x0 + 0.3f, q.x1 - 0.3f, 0.3f, 1.7f, 3, 0x9a5a3a);
    StallCurtain(in, 0xe5483a, 0xfff6e4);
    in.Poster(Sign::Open, West, q.Middle().y, 1.3f, 0.8f);
    in.Poster(Sign::Map, East, q.Middle().y, 1.3f, 0.8f);
    // Three places for steam, 0.5 apart over the hot plate. They are only noted here, with the
    // room's id, and not drawn into the mesh.
    for (int i = 0; i < 3; ++i)
        in.s.out.places.push_back(
            {"Steam", in.At(x - 0.8f + 0.5f * float(i), z - 0.1f, 1.1f), 0, in.r.id});
}

void SoftIce(In& in) {
    const Rect& q = in.r.rect;
    const auto [x, z] = StallCounter(in, 0xf59bbb, pal::kWhite, "Clerks[8]");
    // Of the five, only the middle one, i = 2, is popcorn. All stand at 0.985, the height used
    // throughout for things on a counter.
    for (int i = 0; i < 5; ++i)
        in.Prop(i % 3 == 2 ? "Obj/PopCorn" : "Obj/Food_FarmSoftcream", x - 0.8f + 0.3f * float(i),
                z + 0.1f, 0, true, 0.985f, 1.3f);
    // The back of the stall is built outwards from this line: cabinet up to 0.9, then machine and
    // jars on top of it.
    const float wall = q.z0 + 0.02f; // the machine, and what is strewn on top
    in.Box(q.x0 + 0.4f, wall, q.x1 - 0.4f, wall + 0.55f, 0, 0.9f, 0xa8dcd4);
    in.Box(x - 0.7f, wall + 0.05f, x + 0.3f, wall + 0.5f, 0.9f, 1.75f, 0xeef2f4, false,
           Surface::Gloss);
    for (const float u : {-0.45f, 0.05f}) {
        in.Box(x + u - 0.13f, wall + 0.5f, x + u + 0.13f, wall + 0.53f, 1.3f, 1.62f, 0xf59bbb,
               false);
        in.m.Ink(0x9aa4ac, Surface::Gloss)
            .Rod(in.At(x + u, wall + 0.56f, 1.12f), in.At(x + u, wall + 0.56f, 1.32f), 0.03f, 0.06f,
                 8);
    }
    for (int i = 0; i < 5; ++i) {
        const float u = x + 0.5f + 0.22f * float(i);
        // The cabinet ends 0.4 before the east wall. A jar is 0.085 thick each way, so stopping at
        // 0.5 keeps it on the cabinet in a narrow room.
        if (u > q.x1 - 0.5f) break;
        in.m.Ink(in.dice.Pick({0xf06a7au, 0x8a5a3au, 0x9fd07au, 0xffd04au, 0x9a7ad8u}),
                 Surface::Gloss)
            .Rod(in.At(u, wall + 0.3f, 0.9f), in.At(u, wall + 0.3f, 1.14f), 0.085f, 0.085f, 9);
    }
    StallCurtain(in, 0xf59bbb, 0xfffaf0);
    in.Poster(Sign::Prices, West, q.Middle().y, 1.3f, 0.7f);
    in.Poster(Sign::Map, East, q.Middle().y, 1.3f, 0.7f);
}

// Whole cakes below, pieces on the ledge behind them. Only the pane towards the guests is drawn:
// several lie over each other like fog.
void CakeCase(In& in) {
    // Fixed places in the town, not measured from the room, so the case does not follow if the
    // room is moved. `low` is the floor the whole cakes stand on, `high` the upper edge of the
    // glass.
    constexpr float x0 = 186.6f, x1 = 187.2f, z0 = -58.4f, z1 = -54.1f, low = 0.64f, high = 1.25f;
    in.Box(x0, z0, x1, z1, 0, 0.6f, 0xf6b8c8);
    in.Box(x0 - 0.03f, z0, x1 + 0.03f, z1, 0.6f, low, pal::kWhite, false);
    for (float z = z0 + 0.12f; z < z1 - 0.3f; z += 0.52f) // panels
        in.Box(x0 - 0.015f, z, x0, z + 0.42f, 0.1f, 0.52f, 0xffdde6, false);
    // The ledge begins 0.32 behind the front, which leaves the space before it open to the full
    // height for the whole cakes, set at 0.2.
    in.Box(x0 + 0.32f, z0, x1, z1, 0.92f, 0.94f, pal::kWhite, false);
    for (const float z : {z0, z1 - 0.03f})
        for (const float x : {x0, x1 - 0.03f})
            in.Box(x, z, x + 0.03f, z + 0.03f, low, high, 0xd9b45a, false, Surface::Gloss);
    for (const float x : {x0 - 0.01f, x1 - 0.03f})
        in.Box(x, z0, x + 0.04f, z1, high, high + 0.03f, 0xd9b45a, false, Surface::Gloss);
    in.Box(x0 + 0.03f, z0, x0 + 0.06f, z1, high - 0.03f, high, 0xfff0d0, false, Surface::Lamp);
    in.c.mesh[Glass]
        .Ink(pal::kGlass)
        .Box(in.At(x0 + 0.01f, z0, low), in.At(x1, z1, high),
             kNoTop | kNoBottom | kNoFront | kNoBack | kNoRight);
    // One obstacle for the entire case. Because it is not made by in.Counter, its clerk's place
    // has to be entered by hand as well, at the case's middle in x and facing west.
    in.s.Box(in.At(x0, z0), in.At(x1, z1, high), Layer::Furniture);
    in.s.out.counters.push_back({"Clerks[10]", in.At(186.9f, -55.5f), -90, in.r.id, high});
    constexpr const char* whole[] = {"Obj/WholeCakeIchigo", "Obj/item_cake_choco_Whole",
                                     "Obj/item_cake_monbran_Whole"};
    // Nine cakes, 0.45 apart, begin 0.35 from one end and so finish 0.35 from the other. Changing
    // the number or the spacing means working this out again.
    for (int i = 0; i < 9; ++i)
        in.Prop(whole[i % 3], x0 + 0.2f, z0 + 0.35f + 0.45f * float(i), 90, true, low);
    constexpr const char* pieces[] = {"Obj/ShortCake", "Obj/CheeseCake", "Obj/Food_ShortCake"};
    // The kinds change after every two pieces: i = 0 and 1 are the first, 2 and 3 the second, 4
    // and 5 the third, then it starts over.
    for (int i = 0; i < 14; ++i)
        in.Prop(pieces[i / 2 % 3], x1 - 0.14f, z0 + 0.25f + 0.29f * float(i), 90, true, 0.94f);
}

} // namespace

// Furnishes one room, chosen by its id. Rooms of the small shops go to Trade, and an id that
// matches no branch is left as it is. Most branches use fixed town coordinates, the others measure
// from `q`; both go through the same In methods, so a moved room needs its fixed numbers changed
// by hand.
void Shops(In& in) {
    const std::string& id = in.r.id;
    if (id.starts_with("shop_")) return Trade(in);
    const Rect q = in.r.rect;
    if (id == "konbini_shop") {
        for (float x : {-18.2f, -16.4f, -14.6f})
            in.Rack(x - 0.34f, -20.7f, x + 0.34f, -17.2f, 1.45f, 4);
        for (int i = 0; i < 5; ++i) { // fridges along the north wall
            // Fridges are 1.4 wide and 1.42 apart, so a slit of 0.02 parts them. Their signs lie
            // 0.01 before the doors, or the two surfaces would coincide.
            const float x = q.x0 + 0.75f + 1.42f * float(i);
            in.Box(x - 0.7f, q.z1 - 0.62f, x + 0.7f, q.z1 - 0.01f, 0, 2.2f, pal::kSteel);
            PutSign(in.m, Sign::Drinks, in.At(x, q.z1 - 0.63f, 0.2f), 180, 1.5f, 0, Surface::Lamp);
        }
        in.Counter(-17.9f, -26.7f, -17.3f, -22.6f, 0x2fa866, pal::kWhite, "Clerks[5]", 90);
        in.Box(-17.75f, -24.9f, -17.4f, -24.45f, 0.985f, 1.25f, pal::kIron, false);
        // Glass goes into a mesh of its own. This is the warm case on the counter, with the lit
        // strip below as its lid.
        in.c.mesh[Glass]
            .Ink(pal::kGlass)
            .Box(in.At(-17.85f, -26.5f, 0.99f), in.At(-17.35f, -25.7f, 1.4f));
        in.Box(-17.87f, -26.52f, -17.33f, -25.68f, 1.4f, 1.48f, 0xffb52e, false, Surface::Lamp);
        in.Box(-17.75f, -23.2f, -17.4f, -22.7f, 0.985f, 1.3f, 0xe0502e, false);
        in.Shelf(West, -26.8f, -22.4f, 0.34f, 2.0f, 5);
        in.Shelf(East, -26.6f, -23.0f, 0.42f, 1.1f, 3);
        in.Poster(Sign::Prices, South, -17, 1.4f, 0.8f);
    } else if (id == "konbini_back") {
        // Four cartons on the floor and three on top: i / 4 is the layer, i % 4 the column. Carton
        // 5 stands on carton 1, from 0.5 to 0.99.
        for (int i = 0; i < 7; ++i)
            in.Box(q.x0 + 0.3f + 0.62f * float(i % 4), q.z0 + 0.2f,
                   q.x0 + 0.85f + 0.62f * float(i % 4), q.z0 + 0.7f, 0.5f * float(i / 4),
                   0.49f + 0.5f * float(i / 4), 0xd8b07a, i < 4);
        in.Shelf(East, q.z0 + 0.3f, q.z1 - 0.6f, 0.45f, 1.9f, 4, 0x9fb0c0);
    } else if (id == "sushi_main") {
        in.Counter(94.2f, -28.5f, 102.2f, -27.85f, pal::kPaleWood, 0xf4d9a8, "Clerks[6]", 0);
        // Eight stools from x = 94.75 to 101.61, all within the counter's length and turned south
        // towards it.
        for (int i = 0; i < 8; ++i) {
            const float x = 94.75f + 0.98f * float(i);
            in.Stool(x, -27.2f, 180, 0.55f, 0x2b4f8c);
        }
        in.Shelf(South, 94.2f, 102, 0.32f, 1.9f, 5, pal::kDarkWood);
        for (float z : {-25.3f, -22.7f}) in.Table(95.2f, z, 0.5f, pal::kWood, 3, 0, 0x2b4f8c);
        in.Table(102.2f, -22.3f, 0.45f, pal::kWood, 2, 90, 0x2b4f8c);
        for (int i = 0; i < 4; ++i) {
            in.m.Ink(0xffd9a0, Surface::Lamp)
                .Ball(in.At(95.5f + 2 * float(i), -27.8f, kAboveEyes), {0.17f, 0.2f, 0.17f}, 9, 6);
            // The cord starts 0.1 above the lamp's middle, inside the ball, so no gap shows where
            // they join.
            in.m.Ink(0x3a3434).Rod(in.At(95.5f + 2 * float(i), -27.8f, kAboveEyes + 0.1f),
                                   in.At(95.5f + 2 * float(i), -27.8f, 3.06f), 0.012f, 0.012f, 4,
                                   false);
        }
        in.Poster(Sign::Sushi, West, -25, 1.5f, 0.4f);
    } else if (id == "sushi_side") {
        in.Tatami();
        in.Prop("Obj/Obj_LowTableA", 106, -25, 90);
        // Two cushions on either side of the table, each pair turned towards the other.
        for (float z : {-25.3f, -24.7f})
            in.Cushion(105.2f, z, 90, 0x2b4f8c), in.Cushion(106.8f, z, -90, 0x2b4f8c);
    } else if (id == "cafe_in") {
        // Stands on the counter that is added at the end of this branch, so the two have to be
        // moved together.
        in.Box(121.5f, -91.8f, 121.9f, -91.2f, 0.985f, 1.4f, pal::kSteel, false, Surface::Gloss);
        in.Shelf(East, -99, -90, 0.34f, 2.0f, 5, pal::kDarkWood);
        // The first entry spells out std::pair so that the type of the whole list can be deduced.
        // Each table gets its cup and its lamp from the same x and z.
        for (auto [x, z] : {std::pair{115.3f, -99.2f},
                            {118.6f, -99.2f},
                            {118.6f, -96.5f},
                            {118.6f, -91.5f},
                            {118.6f, -88.8f},
                            {115.3f, -88.8f}}) {
            in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, 0x6b9c5a);
            in.m.Ink(pal::kWhite, Surface::Gloss)
                .Rod(in.At(x + 0.12f, z, 0.72f), in.At(x + 0.12f, z, 0.80f), 0.035f, 0.045f, 7);
            in.m.Ink(pal::kLamp, Surface::Lamp)
                .Ball(in.At(x, z, kAboveEyes), {0.17f, 0.14f, 0.17f}, 9, 6);
            in.m.Ink(pal::kIron)
                .Rod(in.At(x, z, kAboveEyes + 0.1f), in.At(x, z, 3.06f), 0.012f, 0.012f, 4, false);
        }
        in.Plant(113.7f, -100.6f);
        in.Plant(113.7f, -87.4f);
        in.Poster(Sign::Menu, South, 116.8f, 1.3f, 0.7f);
        in.Counter(121.4f, -98.4f, 122.0f, -90.4f, 0x4f7f6a, pal::kPaleWood, "Clerks[9]", -90);
    } else if (id == "cake_in") {
        CakeCase(in);
        in.Shelf(East, -58.2f, -52.8f, 0.3f, 1.9f, 4, 0xffe4ea);
        in.Table(183.6f, -57.5f, 0.42f, pal::kWhite, 2, 90, 0xf59bbb);
        in.Table(183.6f, -53.5f, 0.42f, pal::kWhite, 2, 90, 0xf59bbb);
    } else if (id == "trade_in") {
        in.Counter(-37, 20.9f, -29, 21.6f, 0x3f5a7a, pal::kPaleWood, "Clerks[11]", 180);
        in.Shelf(North, -40.8f, -25.2f, 0.4f, 1.9f, 4);
        // Six crates on the floor in two rows of three, and three more on the first row, since i /
        // 3 % 2 is 0 again for i = 6 to 8. Crate 7 thus sits on crate 1, from 0.9 to 1.7.
        for (int i = 0; i < 9; ++i)
            in.Box(-40.9f + 0.95f * float(i % 3), 14.1f + 0.95f * float(i / 3 % 2),
                   -40.0f + 0.95f * float(i % 3), 15 + 0.95f * float(i / 3 % 2), i < 6 ? 0 : 0.9f,
                   i < 6 ? 0.89f : 1.7f, i % 2 ? 0xc8935c : 0xd8a870, i < 6);
        in.Prop("Obj/SofaBLong", -27, 15, 0);
        in.Prop("Obj/Obj_LowTableA", -27, 16.9f);
        in.Plant(-25.1f, 23.9f - 1);
        in.Poster(Sign::Map, West, 19, 1.1f, 1.0f);
    } else if (id == "buki_in") {
        in.Counter(190.2f, -248, 190.9f, -243, 0x5a4030, pal::kWood, "Clerks[4]", 90);
        in.Shelf(West, -249, -242, 0.4f, 2.2f, 4, pal::kDarkWood);
        in.Shelf(South, 193, 200.5f, 0.4f, 2.0f, 4, pal::kDarkWood);
        constexpr const char* toys[] = {"Weapon/AssaultRifleFunny", "Weapon/ShotGunFunny",
                                        "Weapon/RocketLauncherFunny", "Weapon/SniperRifleFunny"};
        for (int i = 0; i < 4; ++i) {
            in.Box(194.2f + 1.8f * float(i), -241.45f, 195.4f + 1.8f * float(i), -241.31f, 1.0f,
                   1.8f, 0xf2e0c0, false);
            // Each toy hangs at the middle of its board, 0.6 from the edge and halfway between 1.0
            // and 1.8, and 0.1 before it.
            in.Prop(toys[i], 194.8f + 1.8f * float(i), -241.55f, 90, true, 1.4f);
        }
    } else if (id == "shrine_office_in") {
        in.Counter(-12.3f, -210.1f, -7.2f, -209.55f, 0xc8402e, pal::kPaleWood, "Clerks[13]", 0);
        // Sixteen charms, 0.16 wide and 0.3 apart, end at -7.44, just short of the counter's end
        // at -7.2.
        for (int i = 0; i < 16; ++i)
            in.Box(-12.1f + 0.3f * float(i), -209.95f, -11.94f + 0.3f * float(i), -209.7f, 0.985f,
                   1.0f, in.dice.Pick({0xe5402eu, 0x3f7fc8u, 0xf5c542u, 0xf59bbbu, 0x67b558u}),
                   false);
        in.Shelf(South, -12.3f, -5.7f, 0.34f, 1.8f, 4);
    } else if (id == "takoyaki_in") {
        OctopusBalls(in);
    } else if (id == "softcream_in") {
        SoftIce(in);
    } else if (id == "parkcafe_in" || id == "fish_in" || id == "kyudo_hall_in") {
        // The three ids differ in their first letter, which is all that is looked at here. Another
        // id added to this branch needs a test of its own, or it gets the furniture of the last
        // one.
        if (id[0] == 'p') {
            in.Counter(-117, -28, -104, -27.4f, 0xf2803a, pal::kWhite, "Park kitchen", 180);
            for (float x : {-115.f, -106.f})
                in.Prop("Obj/KitchenNabe", x, -27.7f, 0, true, 0.985f, 1.5f);
            // Of the columns at -115, -111.6, -108.2, -104.8 and -101.4 the middle one is left
            // out, being only 0.2 from -108. That keeps a way through and makes eight tables in
            // two rows.
            for (float x = -115; x < -99; x += 3.4f)
                for (float z : {-33.4f, -30.4f})
                    if (std::abs(x + 108) > 1.4f)
                        in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, 0xf2803a);
        } else if (id[0] == 'f') {
            // Seven racks, from 213 to 231, with 1.3 to walk between them.
            for (float x = 213; x < 234; x += 3)
                in.Rack(x, -247.5f, x + 1.7f, -246.4f, 0.8f, 1, 0xdfeef6);
        } else {
            in.Shelf(South, 66.5f, 70.4f, 0.3f, 1.9f, 3, pal::kDarkWood);
            // Five rods, half a metre apart, whose upper ends are 0.08 further west than their
            // feet, so that they lean.
            for (int i = 0; i < 5; ++i)
                in.m.Ink(pal::kDarkWood)
                    .Rod(in.At(66.5f, 190.8f + 0.5f * float(i), 0.3f),
                         in.At(66.42f, 190.8f + 0.5f * float(i), 2.4f), 0.016f, 0.016f, 5);
        }
    }
}

} // namespace art::town

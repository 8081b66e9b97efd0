// Police, hospital, kindergarten, bath house, workshops.
#include "art/town/Interior.h"

namespace art::town {

namespace {

// A mat, and a curtain that hangs from the ceiling.
void BedBay(In& in, float x, float z) {
    // Heights given to At count from the floor of the room, so the ceiling is at y1 - y0: a room
    // from 4.2 to 7.2 has it at 3.
    const float side = x - 1, top = in.r.y1 - in.r.y0;
    in.Rug(side, z - 1.2f, x + 1.6f, z + 1.7f, 0x7fc8cc, 0xf6ead2);
    in.Box(side - 0.02f, z - 1.2f, side + 0.02f, z + 1.3f, 2.2f, 2.24f, pal::kSteel, false);
    // The rail runs from z - 1.2 to z + 1.3; its two hangers stand 0.05 in from the ends and reach
    // up to the ceiling, however high the room is.
    for (float end : {z - 1.15f, z + 1.25f})
        in.m.Rod(in.At(side, end, 2.2f), in.At(side, end, top), 0.012f, 0.012f, 4, false);
    // Ten folds in two hues, 0.17 apart, go from z - 1.1 to z + 0.43. The rest of the rail stays
    // bare, as with a curtain drawn part of the way.
    for (int i = 0; i < 10; ++i) {
        const float at = z - 1.1f + 0.17f * float(i);
        in.m.Ink(i % 2 ? 0xcfeeee : 0xe8f8f4)
            .Rod(in.At(side, at, 0.3f), in.At(side, at, 2.2f), 0.11f, 0.09f, 4, false);
    }
}

} // namespace

// Chooses the furniture by the id of the room; an id that fits no branch gets none. Plain numbers
// are places in the town, in the same coordinates as the rectangle q, so they have to be changed
// here by hand when the plan moves the room. What is measured from q follows by itself.
void PublicRooms(In& in) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    if (id == "kouban_in") {
        for (float x : {89.f, 94.f}) {
            in.Prop("Obj/OfficeDesk", x, -146.55f, 180);
            in.Box(x - 0.2f, -146.7f, x + 0.1f, -146.4f, 0.72f, 0.76f, pal::kWhite, false);
        }
        // The two numbers after the wall run along it: they are x on the south and north walls,
        // and z on the west wall, as in the bath house and the workshops.
        in.Shelf(South, 87.2f, 90, 0.4f, 1.8f, 4, 0x9fb0c8);
        in.Poster(Sign::Map, West, -147.6f, 1.1f, 1.2f);
        in.Poster(Sign::Posters, East, -147.6f, 1.1f, 0.9f);
        in.Prop("Obj/SofaB1", 95.5f, -151.4f, 0);
        in.Plant(87.2f, -144);
    } else if (id == "hosp_lobby") {
        // Reception takes the western half of the lobby and the drug counter the eastern one, each
        // with its lit sign behind it at a height of 2.2.
        in.Counter(143.4f, -162.2f, 149, -161.5f, pal::kWhite, 0x7fc8cc, "Reception", 0);
        in.Counter(160.5f, -162.2f, 167, -161.5f, pal::kWhite, 0x9fd49a, "Drug counter", 0);
        in.s.Sign(in.c, "reception", in.h.id, in.At(146.2f, -164.95f, 2.2f), 0, 0.5f, 0.03f,
                  Surface::Lamp);
        in.s.Sign(in.c, "drugs", in.h.id, in.At(163.7f, -164.95f, 2.2f), 0, 0.5f, 0.03f,
                  Surface::Lamp);
        in.Shelf(South, 160.5f, 167, 0.4f, 1.9f, 5, pal::kWhite);
        // The split at 155 gives the three western sofas a hue near that of the reception and the
        // three eastern ones a hue near that of the drug counter.
        for (float x : {144.f, 147.f, 150.f, 160.f, 163.f, 166.f})
            in.Sofa(x, -155.4f, 180, x < 155 ? 0x5fb0b8 : 0x8fc48a);
        for (float x : {141.f, 169.f}) in.Plant(x, -154.2f), in.Plant(x, -164.2f);
        for (float x : {147.f, 163.f}) { // seats back to back, nearer to those beside them
            in.Box(x - 2.6f, -159.15f, x + 2.6f, -157.85f, 0.3f, 0.42f, 0x7fc8cc, false,
                   Surface::Satin);
            in.Box(x - 2.6f, -158.7f, x + 2.6f, -158.3f, 0.42f, 0.9f, 0x5fb0b8, false,
                   Surface::Satin);
            for (float u : {-2.3f, 0.f, 2.3f})
                in.Box(x + u - 0.05f, -159, x + u + 0.05f, -158, 0, 0.3f, pal::kSteel, false);
            // One block stands for cushion, back and feet together, up to the top of the back at
            // 0.9.
            in.s.Box(in.At(x - 2.6f, -159.15f), in.At(x + 2.6f, -157.85f, 0.9f), Layer::Furniture);
            // Seven seats on either side, 0.75 apart, reach 2.25 from the middle of a bench that
            // is 2.6 long each way. Their height of 0.42 is the top of the cushion. The comma
            // keeps both rows within the loop.
            for (int i = -3; i <= 3; ++i)
                in.Seat(x + 0.75f * float(i), -158.95f, 180, 0.42f),
                    in.Seat(x + 0.75f * float(i), -158.05f, 0, 0.42f);
        }
        in.Rug(152.4f, -163.5f, 157.6f, -153.8f, 0x9fd4d8, 0xeaf8f8);
    } else if (id == "hosp_er" || id == "hosp_ward" || id == "hotel_up") {
        // The fourth letter tells them apart: "hotel_up" has an e there, both hospital rooms a p.
        const bool hotel = id[3] == 'e';
        // The ward has two rows of four beds, the other rooms one.
        const int n = id == "hosp_ward" ? 8 : 4;
        for (int i = 0; i < n; ++i) {
            const int row = i / 4, k = i % 4;
            // In the hospital the four beds spread evenly between 2.4 from either side wall: a
            // room 24 wide has them at 2.4, 8.8, 15.2 and 21.6. In the hotel they are 2.5 apart
            // from a fixed place. The second row of the ward is 13 from the south wall, and its
            // mats reach to 14.7.
            const float x = hotel ? 789.2f + 2.5f * float(k)
                                  : q.x0 + 2.4f + (q.Width() - 4.8f) * float(k) / 3,
                        z = hotel ? q.z0 + 1.2f
                            : row ? q.z0 + 13
                                  : q.z0 + 1.3f;
            in.Bed(x, z, 0);
            in.Box(x + 0.7f, z - 0.9f, x + 1.1f, z - 0.5f, 0, 0.5f,
                   hotel ? pal::kWood : pal::kWhite);
            if (!hotel) BedBay(in, x, z);
            // A steel pole beside the bed, just past the little cupboard, which ends at z - 0.5.
            if (!hotel)
                in.m.Ink(pal::kSteel)
                    .Rod(in.At(x + 0.75f, z - 0.2f), in.At(x + 0.75f, z - 0.2f, 1.8f), 0.015f,
                         0.015f, 5);
        }
        if (id == "hosp_er") {
            in.Counter(172, -166.4f, 178, -165.7f, pal::kWhite, 0x7fc8cc, "Emergency desk", 0);
            for (float z : {-170.8f, -168.6f}) in.Prop("Obj/ChairBenchPark", 186.8f, z, -90);
            // The mat under the middle bed is lifted by 0.001, so that no face of it lies in the
            // plane of the floor.
            in.Box(179.6f, -171.6f, 183.4f, -168.6f, 0.001f, 0.012f, 0x9fd4d8, false);
            in.Bed(181.5f, -170, 0);
            // Stem and shade of the lamp meet at 2.6 and share the middle of the bed below, so the
            // bed and both rods have to move together.
            in.m.Ink(pal::kSteel, Surface::Satin)
                .Rod(in.At(181.5f, -170, 2.6f), in.At(181.5f, -170, 3.3f), 0.04f, 0.04f, 6);
            in.m.Ink(0xfffdf0, Surface::Lamp)
                .Rod(in.At(181.5f, -170, 2.45f), in.At(181.5f, -170, 2.6f), 0.55f, 0.4f, 14);
            in.Prop("Obj/OfficeDesk", 178.2f, -156.2f, 90);
            in.Prop("Obj/OfficeChair", 178.85f, -156.2f, -90);
            in.Shelf(North, 181, 186.5f, 0.4f, 1.9f, 4, pal::kWhite);
        }
        // The commas bind sofa, table, plant and rug into one statement, so all four depend on the
        // condition.
        if (hotel)
            in.Prop("Obj/SofaBLong", 793, 1480.6f, 180), in.Prop("Obj/Obj_LowTableA", 793, 1479),
                in.Plant(797.4f, 1481.2f), in.Rug(789, 1470, 796, 1474, 0xb83a4a, 0xe8c48a);
    } else if (id == "hosp_offices") {
        // Each chair stands 0.65 north of its desk. The shelf on the south wall fills the gap
        // between the second and third desks.
        for (float x : {143.f, 147.f, 162.f, 166.f})
            in.Prop("Obj/OfficeDesk", x, -174, 180), in.Prop("Obj/OfficeChair", x, -173.35f, 180);
        in.Shelf(South, 149, 160, 0.4f, 1.9f, 5, pal::kWhite);
    } else if (id == "kinder_in") {
        // Everything is low, for children: the table tops end at 0.47 and the stools at 0.26.
        for (float x : {134.f, 138.f, 145.f, 148.5f}) {
            in.Box(x - 0.7f, -90.4f, x + 0.7f, -89.2f, 0.42f, 0.47f, 0xffe28a, false,
                   Surface::Satin);
            for (float u : {-0.6f, 0.6f})
                in.Box(x + u - 0.04f, -89.84f, x + u + 0.04f, -89.76f, 0, 0.42f, pal::kWood, false);
            in.s.Box(in.At(x - 0.7f, -90.4f), in.At(x + 0.7f, -89.2f, 0.47f), Layer::Furniture);
            // Two stools on each long side, 0.25 clear of the table's edge. The hue is picked anew
            // for each stool, not once for the table.
            for (float u : {-0.4f, 0.4f})
                for (float w : {-90.8f, -88.8f})
                    in.Box(x + u - 0.15f, w - 0.15f, x + u + 0.15f, w + 0.15f, 0, 0.26f,
                           in.dice.Pick(
                               {pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kBlossomDeep}));
        }
        in.Shelf(North, 131, 150, 0.4f, 1.0f, 2, 0xffd76a);
        in.Rug(132, -95, 138, -92.4f, 0x7fc8f0, 0xffe28a);
        // The five sheets hang 2.1 apart along the east wall, from z -94.2 to -85.8.
        for (int i = 0; i < 5; ++i)
            in.Poster(Sign::Drawings, East, -94.2f + 2.1f * float(i), 1.1f, 0.8f);
    } else if (id == "sento_hall") {
        // The two signs hang in one line at z -9.96, at x -41 and -30, and the bath counter stands
        // between them.
        in.s.Sign(in.c, "yu_pine", in.h.id, in.At(-41, -9.96f, 2.15f), 0, 0.55f, 0, Surface::Matt);
        in.s.Sign(in.c, "yu_plum", in.h.id, in.At(-30, -9.96f, 2.15f), 0, 0.55f, 0, Surface::Matt);
        in.Counter(-36.9f, -8.3f, -35.1f, -7.8f, pal::kWood, pal::kPaleWood, "Bath counter", 0);
        in.Shelf(West, -8.6f, -5.6f, 0.45f, 1.3f, 4, pal::kWood);
        for (float x : {-42.4f, -29.f}) in.Sofa(x, -5.4f, 180, 0x8fa86a);
    } else if (id.starts_with("sento_bath")) {
        // Serves each room whose id begins this way, so all of it is measured from q. The basin
        // keeps 0.5 from the side walls and is 4.9 deep from z0 to z1.
        const float x0 = q.x0 + 0.5f, x1 = q.x1 - 0.5f, z0 = q.z0 + 0.3f, z1 = q.z0 + 5.2f;
        // The rim is 0.3 thick. The two short sides begin and end inside the long ones, so that no
        // corner is built twice. The first entry names the type for the other three.
        for (auto [a, b, c, d] : {std::tuple{x0, z0, x1, z0 + 0.3f},
                                  {x0, z1 - 0.3f, x1, z1},
                                  {x0, z0 + 0.3f, x0 + 0.3f, z1 - 0.3f},
                                  {x1 - 0.3f, z0 + 0.3f, x1, z1 - 0.3f}})
            in.Box(a, b, c, d, 0, 0.5f, 0xa9c4cc);
        // The water lies at 0.42, below the rim's top at 0.5. Its corners go round so that the
        // cross product of the first two edges points up; the mountain below keeps the same rule
        // and faces the room.
        in.c.mesh[Water]
            .Ink(0x7fd0e4, Surface::Gloss)
            .Quad(in.At(x0 + 0.3f, z1 - 0.3f, 0.42f), in.At(x1 - 0.3f, z1 - 0.3f, 0.42f),
                  in.At(x1 - 0.3f, z0 + 0.3f, 0.42f), in.At(x0 + 0.3f, z0 + 0.3f, 0.42f));
        in.s.Box(in.At(x0 + 0.3f, z0 + 0.3f, 0), in.At(x1 - 0.3f, z1 - 0.3f, 0.42f), Layer::Water);
        in.Box(x0 + 0.3f, z0 + 0.3f, x1 - 0.3f, z1 - 0.3f, 0.001f, 0.02f, 0xbfe4ea, false);
        // As many places as fit: in a room 12 wide the basin is 11 long, and they come at 1.4,
        // 3.5, 5.6, 7.7 and 9.8 from its end.
        for (float x = x0 + 1.4f; x < x1 - 1; x += 2.1f)
            in.Prop("Obj/BathPlace", x, z1 - 0.3f, 180, true);
        // The id is part of the name, so that two baths do not give the same one. The place is
        // over the middle of the basin, a little above the water.
        in.s.out.places.push_back(
            {"Steam " + id, in.At((x0 + x1) / 2, (z0 + z1) / 2, 0.5f), 0, id});
        // the painted mountain above the water
        const float z = q.z0 + 0.03f, m = (x0 + x1) / 2;
        in.Box(x0, q.z0 + 0.01f, x1, z, 1.1f, 3.9f, 0x8fd0f0, false);
        // Sky, mountain and snow each lie 0.01 in front of the one before; in one plane they would
        // flicker. The mountain is 7.2 wide at its foot and 1 at its top.
        const Vec3 a = in.At(m - 3.6f, z + 0.01f, 1.3f), b = in.At(m + 3.6f, z + 0.01f, 1.3f),
                   t = in.At(m + 0.5f, z + 0.01f, 3.5f), u = in.At(m - 0.5f, z + 0.01f, 3.5f);
        in.m.Ink(0x4f7fc0).Quad(a, b, t, u);
        // The snow begins 0.68 of the way up both flanks, at a height of about 2.8, and shares the
        // upper corners, so its edges follow the slopes.
        in.m.Ink(pal::kWhite)
            .Quad(Blend(a, u, 0.68f) + Vec3{0, 0, 0.01f}, Blend(b, t, 0.68f) + Vec3{0, 0, 0.01f},
                  t + Vec3{0, 0, 0.01f}, u + Vec3{0, 0, 0.01f});
    } else if (id == "repair_in" || id == "paint_in") {
        // Both workshops have the same furniture at the same x and differ in hue; along z it is
        // measured from the room.
        in.Shelf(West, q.z0 + 0.5f, q.z1 - 0.5f, 0.45f, 2.0f, 4,
                 id[0] == 'r' ? 0x3f6fa8 : 0xd05a9a);
        in.Counter(-22.6f, q.z1 - 0.75f, -15, q.z1 - 0.1f, 0x9a3a34, pal::kSteel);
        // Four flat discs, each 0.2 high with a gap of 0.01, make a stack that ends at 0.83.
        for (int i = 0; i < 4; ++i)
            in.m.Ink(0x3a3d48).Rod(in.At(-12, q.z1 - 0.5f, 0.21f * float(i)),
                                   in.At(-12, q.z1 - 0.5f, 0.21f * float(i) + 0.2f), 0.32f, 0.32f,
                                   12);
        for (float z : {q.z0 + 2.2f, q.z1 - 3.0f})
            in.Box(-21.5f, z - 0.12f, -11, z + 0.12f, 0.001f, 0.012f, 0xf5c542, false);
        // Middle() gives a point on the flat plan, so its y is the z of the town. The place lies
        // between the yellow lines' ends at -21.5 and -11.
        in.s.out.places.push_back({id == "repair_in" ? "Repair place" : "Paint place",
                                   in.At(-16.2f, q.Middle().y), -90, id});
    } else if (id == "kick_in") {
        // The middle of the ring; mats, posts, ropes and blocks are all measured from it and move
        // with it.
        const float x = -37, z = 92.5f;
        in.Box(x - 3.2f, z - 3.2f, x + 3.2f, z + 3.2f, 0.002f, 0.012f, 0x3f6fa8, false);
        // Its top at 0.02 is above that of the blue mat at 0.012, which therefore shows only as a
        // border 0.3 wide.
        in.Box(x - 2.9f, z - 2.9f, x + 2.9f, z + 2.9f, 0.01f, 0.02f, 0xe8e4dc, false);
        for (float a : {-1.f, 1.f})
            for (float b : {-1.f, 1.f}) {
                // The posts are red on the east side and blue on the west.
                in.m.Ink(a > 0 ? pal::kVermilion : pal::kRoofBlue, Surface::Satin)
                    .Rod(in.At(x + a * 3.1f, z + b * 3.1f), in.At(x + a * 3.1f, z + b * 3.1f, 1.5f),
                         0.1f, 0.1f, 8);
                in.s.Box(in.At(x + a * 3.1f - 0.1f, z + b * 3.1f - 0.1f),
                         in.At(x + a * 3.1f + 0.1f, z + b * 3.1f + 0.1f, 1.5f), Layer::Furniture);
            }
        for (float y : {0.5f, 0.9f, 1.3f}) {
            // The ink is set once for each height and holds for all the ropes drawn after it in
            // this round.
            in.m.Ink(y < 0.6f ? pal::kRoofBlue
                     : y < 1  ? pal::kWhite
                              : pal::kVermilion,
                     Surface::Satin);
            for (float b : {-1.f, 1.f})
                in.m.Rod(in.At(x - 3.1f, z + b * 3.1f, y), in.At(x + 3.1f, z + b * 3.1f, y), 0.025f,
                         0.025f, 5),
                    in.m.Rod(in.At(x - 3.1f, z - 3.1f, y), in.At(x - 3.1f, z + 3.1f, y), 0.025f,
                             0.025f, 5);
            // The rope on the east side comes in two pieces and leaves 1.8 open in the middle as
            // the way in.
            in.m.Rod(in.At(x + 3.1f, z + 0.9f, y), in.At(x + 3.1f, z + 3.1f, y), 0.025f, 0.025f, 5);
            in.m.Rod(in.At(x + 3.1f, z - 3.1f, y), in.At(x + 3.1f, z - 0.9f, y), 0.025f, 0.025f, 5);
        }
        // Blocks as high as the top rope close the north, south and west sides. The east side gets
        // none besides its posts, so the way in stays open.
        for (float b : {-1.f, 1.f})
            in.s.Box(in.At(x - 3.1f, z + b * 3.1f - 0.05f),
                     in.At(x + 3.1f, z + b * 3.1f + 0.05f, 1.3f), Layer::Furniture);
        in.s.Box(in.At(x - 3.15f, z - 3.1f), in.At(x - 3.05f, z + 3.1f, 1.3f), Layer::Furniture);
        // Two bags hang from 0.7 to 2.0 on thin lines. The upper end at 5.26 is a fixed number and
        // not taken from the room, as BedBay does it.
        for (float k : {86.f, 88.5f}) {
            in.m.Ink(0xb83a34, Surface::Satin)
                .Rod(in.At(-44, k, 0.7f), in.At(-44, k, 2.0f), 0.22f, 0.22f, 12);
            in.m.Ink(pal::kIron)
                .Rod(in.At(-44, k, 2.0f), in.At(-44, k, 5.26f), 0.015f, 0.015f, 4, false);
        }
        in.Prop("Obj/ChairBenchPark", -30, 98.8f, 180);
        in.Shelf(North, -44, -39, 0.4f, 1.5f, 3, 0x4a5068);
    } else if (id == "chapel_in") {
        // The carpet fills the aisle: the benches end at x 279.1 on one side and begin at 282.1 on
        // the other.
        in.Box(279.4f, -201.2f, 281.9f, -186.4f, 0.002f, 0.012f, 0xd8404a, false);
        for (int i = 0; i < 5; ++i)
            for (float x : {277.85f, 283.35f}) {
                const float z = -197.4f + 2.1f * float(i);
                in.Box(x - 1.25f, z - 0.2f, x + 1.25f, z + 0.22f, 0.40f, 0.45f, pal::kWood, false,
                       Surface::Satin);
                in.Box(x - 1.25f, z + 0.22f, x + 1.25f, z + 0.28f, 0, 0.95f, pal::kWood, false,
                       Surface::Satin);
                for (float u : {-1.25f, 1.19f})
                    in.Box(x + u, z - 0.2f, x + u + 0.06f, z + 0.22f, 0, 0.4f, pal::kDarkWood,
                           false);
                // The block begins at z + 0.05, behind the line of the seats at z, and covers the
                // back rest. The front of the bench stays outside it, unlike the benches of the
                // hospital lobby.
                in.s.Box(in.At(x - 1.25f, z + 0.05f), in.At(x + 1.25f, z + 0.28f, 0.95f),
                         Layer::Furniture);
                for (float u : {-0.8f, 0.f, 0.8f}) in.Seat(x + u, z, 180, 0.45f);
            }
        // Table, upright and crossbar share the middle x 280.65, as does the carpet. The
        // crossbar's front is 0.005 behind that of the upright, so that the two faces do not fall
        // together where they cross.
        in.Box(279.6f, -203.35f, 281.7f, -202.85f, 0, 1.05f, pal::kWhite);
        in.Box(280.55f, -203.42f, 280.75f, -203.38f, 1.9f, 4.0f, pal::kGold, false, Surface::Gloss);
        in.Box(280.0f, -203.42f, 281.3f, -203.385f, 3.1f, 3.3f, pal::kGold, false, Surface::Gloss);
        for (float x : {277.f, 284.2f}) in.Plant(x, -202.6f);
    } else if (id == "fire_in") {
        for (float x : {342.f, 349.f, 356.f})
            in.Box(x - 0.08f, 33, x + 0.08f, 47, 0.001f, 0.012f, 0xf5c542, false);
        in.Shelf(North, 339, 348, 0.5f, 2.0f, 4, 0xd8402e);
        in.Prop("Obj/ChairBenchPark", 354, 48.9f, 180);
        // The pole ends at a fixed 5.86, so it has to be changed here if the room's height
        // changes.
        in.m.Ink(pal::kSteel, Surface::Gloss)
            .Rod(in.At(358.5f, 47), in.At(358.5f, 47, 5.86f), 0.05f, 0.05f, 8);
    } else if (id.starts_with("grill")) {
        // The comma puts the shelf under the same condition as the counter. This room goes on to
        // the small tables below, because the else belongs to the next question alone.
        if (id == "grill_in")
            in.Counter(402, 47.2f, 410.5f, 47.9f, 0x5a2420, 0xd9a441, "Clerks[2]", 180),
                in.Shelf(North, 401, 411, 0.36f, 2.0f, 4, pal::kDarkWood);
        if (id == "grill_top") {
            in.Box(401.5f, 41.2f, 410.5f, 42.8f, 0.68f, 0.74f, pal::kWhite, false);
            in.s.Box(in.At(401.5f, 41.2f), in.At(410.5f, 42.8f, 0.74f), Layer::Furniture);
            for (float x : {402.5f, 409.5f})
                in.Box(x - 0.1f, 41.6f, x + 0.1f, 42.4f, 0, 0.68f, pal::kDarkWood, false);
            // Seven chairs on either side, 1.25 apart from 402.2 to 409.7, turned to face each
            // other across the long table.
            for (int i = 0; i < 7; ++i)
                in.Chair(402.2f + 1.25f * float(i), 40.75f, 0, 0xb83a4a),
                    in.Chair(402.2f + 1.25f * float(i), 43.25f, 180, 0xb83a4a);
        } else
            for (int i = 0; i < 10; ++i) {
                // Two rows of five. The first three tables are 2.4 apart, at 399.2, 401.6 and 404;
                // the last two are shifted by 2.2 here and 0.4 below, to 409 and 411.4, which
                // leaves an aisle.
                const float x = 399.2f + (i % 5) * 2.4f + (i % 5 > 2 ? 2.2f : 0),
                            z = i < 5 ? 36.2f : 40;
                in.Table(x + (i % 5 > 2 ? 0.4f : 0), z, 0.5f, 0xc8935c, 3, 30, 0xb83a4a);
                // Repeats the shift of 0.4 from the table, so that the dark disc stays in its
                // middle; the two have to change together.
                in.m.Ink(0x3a3434).Rod(in.At(x + (i % 5 > 2 ? 0.4f : 0), z, 0.72f),
                                       in.At(x + (i % 5 > 2 ? 0.4f : 0), z, 0.75f), 0.18f, 0.18f,
                                       10);
            }
    }
}

} // namespace art::town

// The three homes.
#include "art/town/Decor.h"
#include "art/town/Ornaments.h"

namespace art::town {

namespace {

// Both u and fridge are positions along the wall, so on the east side they are z values. The pot
// needs a point in the room rather than on a wall, and its place and turn are worked out for the
// east side only; it stands at 0.93, on the worktop.
void Kitchen(In& in, Side side, float u, float fridge) {
    in.Against("Obj/Kitchen", side, u);
    in.Against("Obj/RefrigeratorA", side, fridge);
    if (side == East) in.Prop("Obj/KitchenNabe", in.r.rect.x1 - 0.38f, u - 0.47f, 90, true, 0.93f);
}

} // namespace

// One branch for each room id; a room with any other id stays as it is. Where a branch uses q, the
// furniture follows the room's rectangle. The plain numbers are world coordinates and must be
// changed by hand when the plan moves a room.
void Homes(In& in) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    // The two halls share this branch because it measures from the rectangle alone.
    if (id == "home_a_hall" || id == "home_b_hall") {
        in.Shelf(West, q.z0 + 0.5f, q.z1 - 0.5f, 0.34f, 0.95f, 3, pal::kWood);
        if (id == "home_a_hall") in.Plant(q.x1 - 0.4f, q.z0 + 0.5f); // elsewhere are stairs
        StandAt(in, UmbrellaStand(in.dice), East, q.z0 + 1.5f);
    } else if (id == "home_a_living") {
        in.Rug(22.5f, -98.2f, 26.3f, -94.6f, 0xf2c8a0, 0xfbe6cc);
        in.Prop("Obj/Obj_Kotatsu", 24.4f, -96.4f);
        in.Against("Obj/TVrack", West, -96.4f);
        // Same wall and position as the rack, raised by 0.44 to stand on it. The other living
        // rooms pair the two in the same way, so they have to be moved together.
        in.Against("Obj/TV", West, -96.4f, 0.44f, true);
        in.Shelf(North, 20.6f, 23.4f, 0.34f, 1.4f, 4);
        in.Prop("Obj/SofaBLong", 26.6f, -100.3f, 0);
        in.Plant(20.6f, -100.4f);
        in.Plant(30.2f, -98.2f);
        in.Shelf(South, 20.9f, 22.9f, 0.36f, 0.9f, 2, pal::kWood);
        in.Picture(South, 26.6f);
        in.Picture(East, -93.9f, 1.3f, 0.9f, 0.6f);
        in.Picture(North, 29.6f, 1.3f, 0.8f, 0.9f);
    } else if (id == "home_a_kitchen") {
        Kitchen(in, East, -98.4f, -96.4f);
        in.Prop("Obj/Obj_DiningSet4", 33.2f, -93.4f, 90);
    } else if (id == "home_a_boku") {
        in.Bed(21, -107.0f, 0);
        in.Against("Obj/OfficeDesk", South, 24.4f);
        in.Prop("Obj/OfficeChair", 24.4f, -106.6f, 180);
        in.Shelf(East, -107.9f, -105.4f, 0.32f, 1.7f, 4);
        in.Rug(22.4f, -105.6f, 25, -103.2f, 0x5a8fd0, 0x8fc4f0);
        in.Poster(Sign::Drawings, West, -104, 1.1f, 0.7f);
    } else if (id == "home_a_bath" || id == "home_b_bath") {
        const float z = q.z0 + 0.5f;
        // The sixth character of the id is the home's letter, as in home_a_bath, and picks the
        // bathtub.
        in.Prop(id[5] == 'a' ? "Obj/BathtubA" : "Obj/BathtubB", q.x0 + 0.95f, z + 0.1f, 0);
        in.Toilet(East, q.z0 + 2.9f);
        // A thin screen, 2.1 high, between the bath and the toilet, which stands 0.64 further on.
        in.Box(q.x1 - 1.15f, q.z0 + 2.2f, q.x1, q.z0 + 2.26f, 0, 2.1f, 0xdfeef2);
        in.Against("Obj/WashingMachineA", West, q.z0 + 2.6f);
        in.Box(q.x0 + 0.02f, q.z0 + 3.2f, q.x0 + 0.5f, q.z0 + 4.2f, 0, 0.78f, pal::kWhite);
        // The basin's pane begins a millimetre above the stand's top at 0.78, so that the two
        // faces don't coincide.
        in.Box(q.x0 + 0.08f, q.z0 + 3.4f, q.x0 + 0.42f, q.z0 + 4.0f, 0.781f, 0.79f, 0x9fd4ea, false,
               Surface::Gloss);
        in.Box(q.x0 + 0.005f, q.z0 + 3.3f, q.x0 + 0.02f, q.z0 + 4.1f, 1.1f, 1.9f, 0xcfeaf6, false,
               Surface::Gloss);
    } else if (id == "home_b_living") {
        in.Rug(41.4f, -48.6f, 44.6f, -45.2f, 0xf0a8b8, 0xffe0e8);
        in.Prop("Obj/SofaBLong", 42.9f, -49.3f, 0);
        in.Prop("Obj/Obj_LowTableA", 42.9f, -47.2f);
        in.Prop("Obj/TVrack", 41.3f, -43.7f, 0);
        // The television is placed freely here instead of against a wall, so it repeats the rack's
        // x and z exactly.
        in.Prop("Obj/TV", 41.3f, -43.7f, 0, true, 0.44f);
        in.Prop("Obj/Obj_DiningSet4", 48.4f, -47.2f, 0);
        in.Plant(40.9f, -49.9f);
        in.Plant(50.9f, -49.9f);
        in.Picture(South, 42.9f, 1.4f);
        in.Picture(South, 49.2f, 1.4f, 0.9f, 0.7f);
        in.Picture(North, 46.2f, 1.3f);
        in.Shelf(North, 44.6f, 46.0f, 0.34f, 0.9f, 2, pal::kWhite);
    } else if (id == "home_b_kitchen") {
        Kitchen(in, East, -40.6f, -38.2f);
        in.Prop("Obj/IslandKitchen", 53.2f, -43.9f, 90, false, 0, 0.8f);
    } else if (id == "home_b_tatami") {
        in.Tatami();
        in.Prop("Obj/Obj_LowTableA", 43, -39.6f);
        // The cushions lie 1 metre before and behind the table's middle at -39.6, and the turns of
        // 0 and 180 make them face each other across it.
        for (auto [x, z, y] : {std::tuple{43.f, -40.6f, 0.f}, {43.f, -38.6f, 180.f}})
            in.Cushion(x, z, y, 0xb83a4a);
        // A low step of 0.12; the vase is lifted by the same amount to stand on it.
        in.Box(45.1f, -38.3f, 45.9f, -37.3f, 0, 0.12f, pal::kDarkWood);
        in.Prop("Obj/VaseA", 45.5f, -37.8f, 0, true, 0.12f);
    } else if (id == "home_b_girl") {
        in.Bed(41.2f, -38.6f, 180);
        in.Against("Obj/OfficeDesk", North, 44.4f);
        in.Prop("Obj/OfficeChair", 44.4f, -38.7f, 0);
        in.Shelf(East, -41, -38.5f, 0.32f, 1.5f, 4, 0xf4c4d0);
        in.Rug(42, -45.6f, 45, -42.4f, 0xf59bbb, 0xffd6e2);
        in.Box(40.42f, -47.08f, 40.5f, -46.28f, 0.3f, 1.9f, 0xe6c26a); // the mirror
        // The glass starts where the frame's front ends, at 40.5, and is smaller all round, which
        // leaves a rim of 6 to 7 centimetres.
        in.Box(40.5f, -47.01f, 40.515f, -46.35f, 0.36f, 1.84f, 0xcfeaf6, false, Surface::Gloss);
        in.Prop("Obj/SofaB1", 45.2f, -47.2f, -90);
        in.Plant(41, -49.8f);
    } else if (id == "home_b_guest") {
        in.Bed(47.2f, -38.6f, 180);
        in.Bed(50.4f, -38.6f, 180);
        in.Prop("Obj/Obj_LowTableA", 49, -44);
        in.Shelf(East, -47, -44.5f, 0.34f, 1.6f, 4);
    } else if (id == "home_b_upper") {
        in.Plant(40.9f, -53.2f);
        in.Shelf(South, 42, 44.4f, 0.32f, 1.1f, 3);
    } else if (id == "home_c_hall") {
        in.Rug(80.2f, -104.8f, 83, -100.6f, 0x7fc8f0, 0xffe28a);
        in.Shelf(North, 80, 83.5f, 0.4f, 0.9f, 2, 0xffd76a);
        // Six toy blocks in two layers of three. The integer remainder gives the column and the
        // integer quotient the layer, so i / 3 must be divided before it becomes a float: block 4
        // is in the second column of the upper layer, from 0.3 to 0.58. The small shift in z with
        // each i keeps the pile untidy.
        for (int i = 0; i < 6; ++i)
            in.Box(81 + 0.34f * float(i % 3), -103 + 0.05f * float(i),
                   81.28f + 0.34f * float(i % 3), -102.72f + 0.05f * float(i),
                   0.02f + 0.28f * float(i / 3), 0.3f + 0.28f * float(i / 3),
                   in.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}), i < 3);
        in.Shelf(South, 86.2f, 88.6f, 0.34f, 0.95f, 3, pal::kWood);
    } else if (id == "home_c_living") {
        in.Box(80.9f, -109.2f, 83.5f, -108.2f, 0.66f, 0.72f, pal::kWood, false, Surface::Satin);
        for (float x : {81.1f, 83.3f})
            for (float z : {-109.05f, -108.35f})
                in.Box(x - 0.04f, z - 0.04f, x + 0.04f, z + 0.04f, 0, 0.66f, pal::kWood, false);
        // The top and the four legs are drawn with false, and this single box stands for the whole
        // table from the floor to 0.72.
        in.s.Box(in.At(80.9f, -109.2f), in.At(83.5f, -108.2f, 0.72f), Layer::Furniture);
        // Three chairs on each side, 0.8 apart. Those at -109.6 look along z and those at -107.8
        // against it, so both rows face the table. The comma makes both calls the body of the
        // loop.
        for (int i = 0; i < 3; ++i)
            in.Chair(81.4f + 0.8f * float(i), -109.6f, 0, 0xf2803a),
                in.Chair(81.4f + 0.8f * float(i), -107.8f, 180, 0x3f8fd0);
        in.Against("Obj/TVrack", East, -108.7f);
        in.Against("Obj/TV", East, -108.7f, 0.44f, true);
        in.Prop("Obj/SofaBLong", 86.4f, -108.7f, 90);
        in.Plant(88.4f, -111.1f);
        in.Plant(88.4f, -106.4f);
        in.Picture(South, 84.6f);
        in.Picture(South, 87.2f, 1.4f, 0.8f, 0.6f);
        in.Picture(North, 79.6f);
        in.Shelf(South, 77.2f, 79.6f, 0.34f, 1.3f, 4);
    } else if (id == "home_c_kitchen") {
        // This kitchen stands at the south wall and is placed directly, without the pot that the
        // helper adds on the east side.
        in.Against("Obj/Kitchen", South, 78.35f);
        in.Against("Obj/RefrigeratorA", South, 81.8f);
        // This home has no bathroom of its own, so a screen 2.2 high parts the bathtub and the
        // toilet from the kitchen.
        in.Box(82.2f, -116.6f, 82.26f, -113.4f, 0, 2.2f, 0xdfeef2);
        in.Prop("Obj/BathtubA", 84.4f, -116.1f, 0);
        in.Toilet(East, -113.6f);
    } else if (id == "home_c_boys") {
        in.Bed(77.0f, -107.1f, 180);
        in.Bed(79.0f, -107.1f, 180);
        in.Against("Obj/OfficeDesk", South, 79.8f);
        in.Prop("Obj/OfficeChair", 79.8f, -112.3f, 180);
        in.Rug(77.6f, -111, 80, -109, 0x67b558, 0xb8f09a);
    } else if (id == "home_c_girls") {
        // The beds stand against opposite ends of the room, with the rug between them and the desk
        // at the north wall. Like the boys' room, this uses world coordinates throughout.
        in.Bed(82.2f, -112.6f, 0);
        in.Bed(88.1f, -112.6f, 0);
        in.Against("Obj/OfficeDesk", North, 85.4f);
        in.Prop("Obj/OfficeChair", 85.4f, -107.5f, 0);
        in.Rug(83.6f, -111.4f, 86.8f, -109, 0xf59bbb, 0xffe28a);
        in.Shelf(East, -109.4f, -107, 0.34f, 1.2f, 3, 0xf4c4d0);
    }
}

} // namespace art::town

// The character of each house: what its rooms have beyond their furniture.
#include "art/town/Decor.h"
#include "art/town/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kTimber = 0x6a4a34, kGilt = 0xe6c26a, kRed = 0xa83a34, kIndigo = 0x2f4a7a;
// Bedroom takes the first wall that has room, so this order is its order of preference.
constexpr Side kWalls[] = {South, East, North, West};

// A prop as an ornament: turned round, since props show their front to -z.
Mesh Borrowed(In& in, const char* path) {
    // Takes just the solid mesh of the prop, into a mesh of its own that Stand, StandAt and the
    // others can place like an ornament.
    Mesh turned;
    turned.Add(in.s.cupboard.Get(path).solid, Turn(180));
    return turned;
}

void Clock(In& in, Side side, float u, float up = 2.05f) {
    constexpr float size = 0.4f;
    // u is a wish: the clock goes to whatever bare place BareWallNear finds for its 0.4 by 0.4,
    // and where there is none the room silently stays without one. It sits 0.03 off the wall.
    if (const auto place = in.BareWallNear(side, u, up, size, size))
        in.s.Clock(in.m, Apply(in.OnWall(side, *place, up), {0, 0, 0.03f}), kFacing[side] + 180,
                   size);
}

void InCorners(In& in, const Mesh& thing, float inset = 0.7f) {
    // Growing by a negative inset shrinks the room's rectangle, so the thing's middle stands that
    // far from both walls of its corner.
    const Rect q = in.r.rect.Grown(-inset);
    for (float x : {q.x0, q.x1})
        for (float z : {q.z0, q.z1}) Stand(in, thing, x, z);
}

void OnTop(In& in, const char* path, float x, float z, float up) {
    // `up` is the caller's to get right: it has to match the top of what stands there, as with
    // 0.985 in the shop and 0.72 in the living rooms.
    in.Prop(path, x, z, 0, true, up);
}

void Timbered(In& in) {
    Beams(in, 1.6f, kTimber, true);
    Band(in, 2.72f, 2.86f, kTimber);
}

void SchoolCorridor(In& in) {
    Beams(in, 4.2f, 0xf0e2c8);
    // These x are in the same coordinates as r.rect, not offsets from the room, so they have to
    // follow if the corridor moves.
    for (float x : {25.f, 48.f, 56.5f, 85.5f, 101.f, 111.f, 136.f})
        Hang(in, NoticeBoard(in.dice), South, x, 1.15f);
    for (float x : {46.3f, 66.7f, 99.1f, 109.3f, 134.f})
        StandAt(in, Lockers(5, 2, 0x9fc4e4), South, x);
    Clock(in, South, 79, 2.3f);
}

void Classroom(In& in) {
    // What hangs in the north follows the middle of the room, while 92.4 and 89.3 are fixed z. The
    // function thus serves several classes side by side along x, but not one in another row.
    Hang(in, NoticeBoard(in.dice), North, in.r.rect.Middle().x, 1.15f);
    Hang(in, Bunting(6), East, 92.4f, 2.35f);
    for (float x : {-3.f, 3.f})
        Hang(in, NameHooks(6, in.dice), North, in.r.rect.Middle().x + x, 0.85f);
    Stand(in, Wardrobe(0xb8c8c8), in.r.rect.x0 + 0.35f, 89.3f, 90);
}

// Where clubs without a room of their own play games.
void ClubRoom(In& in) {
    const float x = in.r.rect.Middle().x;
    Beams(in, 3, 0xffe28a);
    for (float u : {-3.6f, 3.6f}) Hang(in, NoticeBoard(in.dice), North, x + u, 1.15f);
    Hang(in, Bunting(5), North, x, 2.45f);
    Hang(in, Bunting(6), East, 92.4f, 2.35f);
    StandAt(in, ToyBear(0xb8784a), North, x);
}

void Kindergarten(In& in) {
    Beams(in, 2.1f, 0xffd76a);
    for (Side side : kWalls) HangAlong(in, Bunting(3), side, 2.8f, 3.4f);
    Stand(in, GrandPiano(), 148.6f, -93.4f, 200);
    float x = 132.6f;
    for (const Color fur : {0xb8784au, 0xf6d8b8u, 0xf0a8b8u, 0x9fc4e0u}) {
        // The sine gives each bear a slightly different turn within 20 degrees either way, the
        // same on each run: about 12 for the first at x = 132.6.
        in.m.Add(ToyBear(fur), Move(in.At(x, -94.4f, 0.02f)) * Turn(20 * std::sin(x)));
        x += 0.85f;
    }
    for (float z : {-93.f, -87.4f}) Hang(in, NameHooks(8, in.dice), West, z, 0.35f);
    for (float z : {-91.4f, -90.4f, -89.4f}) StandAt(in, WashPlace(), West, z);
    in.Rug(139.2f, -88, 143.4f, -85.6f, 0x8fd48a, 0xfff0b8);
    // A castle of blocks, not quite finished.
    constexpr float block = 0.22f;
    for (int i = 0; i < 7; ++i)
        for (int k = 0; k < (i % 3 == 0 ? 4 : 2); ++k) {
            const float u = 140.5f + block * float(i);
            in.Box(u, -87, u + block - 0.01f, -87 + block, 0.02f + block * float(k),
                   0.01f + block * float(k + 1),
                   in.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}), false,
                   Surface::Satin);
        }
    // One box in Layer::Furniture stands for the whole castle, whose 7 * 0.22 = 1.54 end at
    // 142.04. If the number of blocks changes, this has to change with it.
    in.s.Box(in.At(140.5f, -87), in.At(142.05f, -86.78f, 0.5f), Layer::Furniture);
}

void Store(In& in) {
    Band(in, 2.62f, 2.8f, 0x2fa866);
    Band(in, 2.52f, 2.6f, 0xffb52e);
    in.s.Sign(in.c, "konbini", in.h.id, in.At(in.r.rect.x0 + 0.08f, -24.6f, 2.06f), 90, 0.42f,
              0.04f, Surface::Lamp);
    for (float z : {-21.f, -18.f}) in.Poster(Sign::Prices, West, z, 1.3f, 0.85f);
    in.Rug(-13.9f, -22, -12.6f, -20, 0x2a8a52, 0x5fbf84);
    Clock(in, South, -15.6f);
    for (float z : {-26.32f, -26.1f, -25.88f}) OnTop(in, "Obj/Food_Nikuman", -17.55f, z, 0.985f);
}

void SushiShop(In& in) {
    Beams(in, 1.2f, kTimber);
    Hang(in, MenuTablets(26), South, 98.1f, 2.1f);
    Hang(in, Banner(kIndigo, pal::kWhite, 1.4f), West, -22.8f, 1.2f);
    Hang(in, MenuTablets(9), East, -27, 1.6f);
    StandAt(in, Borrowed(in, "Scene/SakeBarrels"), East, -29.6f);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), East, -26.2f);
    in.c.mesh[Glass].Ink(pal::kGlass).Box(in.At(94.6f, -28.5f, 0.99f), in.At(97, -28.2f, 1.25f));
    // Seven pieces, 0.32 apart, fill the glass case from 94.6 to 97: the last is centred at 96.77
    // and ends at 96.9, so an eighth would stick out.
    for (int i = 0; i < 7; ++i)
        in.m.Ink(in.dice.Pick({0xff8a6au, 0xe8483au, 0xffd23au, 0xffc4b4u}), Surface::Satin)
            .Ball(in.At(94.85f + 0.32f * float(i), -28.35f, 1.03f), {0.13f, 0.06f, 0.08f}, 6, 4);
    in.Rug(97.4f, -25.8f, 100.6f, -21.8f, kIndigo, 0xc9b890);
}

void Cafe(In& in) {
    Beams(in, 1.6f, 0x9a6a44);
    for (float z : {-97.5f, -90.8f}) in.Poster(Sign::Menu, East, z, 2.1f, 0.7f);
    in.s.Sign(in.c, "cafe", in.h.id, in.At(124.38f, -94.3f, 2.2f), -90, 0.5f, 0.04f);
    in.Rug(114.4f, -95.2f, 120.6f, -92.8f, 0x4f7f6a, 0xe8d8b0);
    for (float z : {-96.6f, -91.4f}) Stand(in, Planter(1.9f, in.dice), 115.9f, z);
    in.c.mesh[Glass].Ink(pal::kGlass).Box(in.At(121.42f, -97.7f, 0.99f), in.At(122, -95.3f, 1.4f));
    float z = -97.8f;
    // z moves on before it is used, so the cakes stand at -97.28 to -95.72, within the glass case
    // drawn above.
    for (const char* cake : {"Obj/WholeCakeIchigo", "Obj/Food_CafeApplePie",
                             "Obj/item_cake_choco_Whole", "Obj/CheeseCake"})
        OnTop(in, cake, 121.7f, z += 0.52f, 0.985f);
}

void BathHall(In& in) {
    Beams(in, 1.6f, kTimber, true);
    for (float x : {-44.2f, -38.4f, -33.2f, -27.2f}) StandAt(in, Lockers(5, 4, 0xe2bd8a), South, x);
    Hang(in, MenuTablets(7), South, -35.8f, 1.3f);
    Clock(in, South, -35.8f, 2.15f);
    in.Rug(-37.4f, -7.3f, -34.6f, -5.1f, kIndigo, 0x6f8fc0);
    for (float x : {-36.6f, -36.45f, -36.3f}) OnTop(in, "Obj/TableGlassMilk", x, -8, 0.985f);
    for (float x : {-39.4f, -32.2f}) StandAt(in, Borrowed(in, "Scene/Bonsai"), North, x);
}

void Bath(In& in) {
    const Rect& q = in.r.rect;
    Band(in, 3.25f, 3.45f, 0x6fb4cc);
    for (float z = q.z0 + 6.6f; z < q.z1 - 1.4f; z += 1.1f) {
        for (Side side : {West, East}) StandAt(in, WashPlace(), side, z);
        // The middle row stops earlier than the walls, 4 short of the far end. Its places stand
        // back to back, 0.004 to each side of the middle, so that their backs do not coincide.
        if (z < q.z1 - 4)
            for (float s : {-1.f, 1.f})
                Stand(in, WashPlace(), q.Middle().x + s * 0.004f, z, s * 90);
    }
    // Round the painted mountain: the sun, clouds, and the sea with its islands.
    const auto paint = [&](Color color, float x, float y, float wide, float high, float z) {
        // Flat ellipsoids, 0.006 deep to each side, placed from the middle of the wall at z0. `z`
        // decides what covers what: the sun at 0.04 lies behind the clouds, and the islands at
        // 0.085 stand in front of the sea, whose face is at 0.07.
        in.m.Ink(color).Ball(in.At(q.Middle().x + x, q.z0 + z, y), {wide, high, 0.006f}, 10, 4);
    };
    paint(0xff8a5a, 3.2f, 3.2f, 0.4f, 0.4f, 0.04f);
    // Each cloud gets its own depth from its height, 0.085 for 3.1 and 0.075 for 2.9, so that the
    // two that overlap do not share a plane.
    for (const Vec2 at : {Vec2{-3.2f, 3.1f}, {-2.6f, 2.9f}, {2.3f, 2.6f}})
        paint(pal::kWhite, at.x, at.y, 0.75f, 0.17f, at.y * 0.05f - 0.07f);
    in.Box(q.x0 + 0.49f, q.z0, q.x1 - 0.49f, q.z0 + 0.07f, 0.5f, 1.45f, 0x4fb0dc, false);
    for (float x : {-3.5f, 3.4f}) paint(pal::kDeepLeaf, x, 1.5f, 1, 0.3f, 0.085f);
}

void HospitalLobby(In& in) {
    Band(in, 2.9f, 3.05f, 0x7fc8cc);
    for (float x : {151.f, 159.f})
        Stand(in, Column(in.r.y1 - in.r.y0, pal::kWhite, 0x7fc8cc), x, -160.5f);
    StandAt(in, Aquarium(in.dice), South, 151.3f);
    Hang(in, NoticeBoard(in.dice), South, 158.6f, 1.2f);
    Clock(in, South, 155, 2.4f);
}

void Ward(In& in) {
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    Beams(in, 4, 0xdff2f4);
    in.Lounge(q.x0 + 4, q.z1 - 4, 0, 0x5fb0b8, 0xe8f6f4);
    Stand(in, Aquarium(in.dice), q.x0 + 4, q.z1 - 7.2f);
    // Two kinds of room come here; hosp_er ends with the beams, the lounge and the aquarium, and
    // the counter and tables below are for hosp_ward.
    if (in.r.id == "hosp_er") return;
    in.Counter(x - 1, -157.6f, x + 4, -156.9f, pal::kWhite, 0x7fc8cc);
    for (float u : {-6.f, 0.f, 6.f}) {
        in.Table(x + u, -169, 0.5f, pal::kWhite, 3, 30, 0x7fc8cc);
        Stand(in, Planter(3, in.dice), x + u, -166.2f);
    }
}

void Bedroom(In& in) {
    const Rect& q = in.r.rect;
    // Matches home_b_girl and home_c_girls; the other bedrooms in kRooms get the blue wardrobe and
    // the brown bear.
    const bool isPink = in.r.id.find("girl") != std::string::npos;
    const auto somewhere = [&](const Mesh& thing, bool isTall) {
        // Tries the middle of each wall, then 0.3 and 0.7 along it; from 10 to 20 those are 15, 13
        // and 17. A tall thing must first find the wall bare, and that test has to precede
        // StandAt, which puts the thing down as it answers. If no wall has room, the thing is left
        // out.
        for (Side side : kWalls)
            for (float share : {0.5f, 0.3f, 0.7f}) {
                // Odd sides are East and West, whose walls run along z.
                const float u = side % 2 ? Blend(q.z0, q.z1, share) : Blend(q.x0, q.x1, share);
                if ((!isTall || in.IsBareWall(side, u, 0, 1.3f, 1.9f)) &&
                    StandAt(in, thing, side, u))
                    return;
            }
    };
    somewhere(Wardrobe(isPink ? 0xf4c4d0 : 0x9fc4e0), true);
    somewhere(ToyBear(isPink ? 0xf6d8b8 : 0xb8784a), false);
    for (Side side : {West, South})
        Hang(in, Bunting(2.7f), side, side % 2 ? q.Middle().y : q.Middle().x, 2.25f);
    in.Poster(Sign::Drawings, West, q.Middle().y - 1.5f, 1.2f, 0.7f);
}

void LivingRoom(In& in) {
    Beams(in, 1.6f, pal::kPaleWood);
    Clock(in, North, in.r.rect.Middle().x);
    in.Picture(East, in.r.rect.Middle().y - 2.4f);
    // These heights and places belong to the tables of two particular homes, so home_a_living gets
    // no mandarins.
    if (in.r.id == "home_b_living") OnTop(in, "Obj/Table_Mandarins", 48.4f, -47.2f, 0.72f);
    if (in.r.id == "home_c_living") OnTop(in, "Obj/Table_Mandarins", 82.2f, -108.7f, 0.72f);
}

// Its treasures, like those of the keep, are put in by the game for whoever comes near.
void GangHouse(In& in) {
    const std::string& id = in.r.id;
    Timbered(in);
    InCorners(in, Borrowed(in, "Scene/Andon"), 0.6f);
    // These two stay bare but for the timber and corner lamps; the others get banners as well,
    // dark ones for yak_coffin and red ones elsewhere.
    if (id == "yak_garage" || id == "yak_store") return;
    for (Side side : kWalls)
        HangAlong(in, Banner(id == "yak_coffin" ? 0x33282c : kRed, kGilt, 1.5f), side, 1.15f, 5.5f);
    if (id == "yak_genkan") {
        in.Sofa(-30.3f, 168.4f, 90, 0x4a3a3a);
        StandAt(in, Borrowed(in, "Scene/Bonsai"), East, 168);
    } else if (id == "yak_hall") {
        StandAt(in, GreatDrum(), South, -35);
    } else if (id == "yak_coffin") {
        Stand(in, FoldingScreen(6, 0xe8e4dc), -12.9f, 174.4f, 180);
        for (float x : {-14.4f, -12.9f, -11.4f}) in.Cushion(x, 167.6f, 0, 0x5a3a6a);
    } else if (id == "yak_office") {
        in.Rug(-39.6f, 168, -35.4f, 172, kGilt, 0x4a3a3a);
        StandAt(in, Lockers(4, 4, 0x8a94a4), East, 173.6f);
        StandAt(in, Borrowed(in, "Scene/Bonsai"), East, 167.6f);
    } else if (id == "yak_boss") {
        for (float x : {-12.2f, -7.8f}) in.Sofa(x, 164.5f, 0, 0x4a3a3a);
    }
}

void TowerFloor(In& in) {
    // Only x comes from the lift; the z of the rug, urns and sign are fixed, so those follow the
    // lift when it moves along x and not along z.
    const Vec2 lift = LiftHole(in.s.plan).Middle();
    Beams(in, 4, 0xdfe8f6, true);
    in.Rug(lift.x - 1.3f, 258.6f, lift.x + 1.3f, 261.8f, 0x3f5a8f, 0x8fb0dc);
    for (float s : {-1.f, 1.f}) Stand(in, FlowerUrn(in.dice), lift.x + s * 2.1f, 262.3f);
    if (in.r.id == "tower_lobby") {
        for (float x : {-36.f, -28.f})
            for (float z : {253.3f, 261.f})
                Stand(in, Column(in.r.y1 - in.r.y0, pal::kWhite, 0x3f5a8f), x, z);
        in.s.Sign(in.c, "tower", in.h.id, in.At(lift.x, 261.94f, 3), 180, 0.26f, 0.04f,
                  Surface::Lamp);
        for (float x : {-38.f, -26.f}) Stand(in, Lockers(10, 4, pal::kSteel), x, 267, 180);
        Stand(in, Aquarium(in.dice), -24.5f, 254);
        Stand(in, Planter(4, in.dice), -39.5f, 254.5f);
        in.m.Add(Chandelier(), Move({-32, in.r.y1, 252.5f}));
    } else if (in.r.id == "tower_11") {
        for (float x : {-38.f, -24.3f}) in.Rug(x - 3.2f, 244.9f, x + 3.2f, 249, 0xd9a441, 0xfff0d0);
        for (float z : {246.f, 247.4f, 250.f}) {
            // Two rows of wardrobes back to back, 0.74 apart and turned opposite ways.
            Stand(in, Wardrobe(0xd8c8b0), -32.62f, z, -90);
            Stand(in, Wardrobe(0x9fc4e0), -31.88f, z, 90);
        }
        for (float x : {-39.f, -25.f}) Stand(in, Planter(5, in.dice), x, 251);
        in.Lounge(-25, 266.5f, 0, 0x5fb0b8, 0xe8f6f4);
        in.Prop("Obj/IslandKitchen", -40, 263.5f, 90);
        Stand(in, Aquarium(in.dice), -36.5f, 258.5f);
    } else {
        // Floors that have no case of their own get just a piano beyond the common things.
        Stand(in, GrandPiano(), -27.5f, 253.6f, 200);
    }
}

void Keep(In& in) {
    const Rect& q = in.r.rect;
    const bool isTop = in.r.id == "keep_5";
    // Picked once for the room, so that banners and armour agree: indigo goes with the blue
    // armour, and both other colours with the red.
    const Color clan = in.dice.Pick({kRed, kIndigo, Color(0x5a3a6a)});
    Timbered(in);
    InCorners(in, Borrowed(in, "Scene/Andon"));
    for (Side side : kWalls)
        HangAlong(in, Banner(clan, isTop ? kGilt : pal::kWhite, 1.5f), side, 1.15f, 3.6f);
    // The top floor returns before the armour, which would stand at 535.5 on the west wall, just
    // where its golden screen is.
    if (isTop) {
        StandAt(in, FoldingScreen(6, kGilt), West, 535.5f);
        StandAt(in, GreatDrum(), East, 539);
        return;
    }
    for (float x : {q.x0 + 6.4f, q.x1 - 6.4f})
        Put(in, FoldingScreen(4, in.dice.Pick({kGilt, Color(0xf2e6c8), Color(0xc8d8e0)})), x,
            536.4f, 180, 0.14f);
    for (float z : {533.5f, 535.5f, 537.5f}) {
        StandAt(in, Borrowed(in, clan == kIndigo ? "Scene/ArmourBlue" : "Scene/ArmourRed"), West,
                z);
        StandAt(in, SpearRack(), East, z);
    }
    for (Side side : {South, North}) StandAt(in, GreatDrum(), side, q.x0 + 2.2f);
}

// Sofas round a table on a rug, where there is room for them.
void SitTogether(In& in, float x, float z, float yaw, Color cloth, Color rug) {
    // A square of 4.4 round the middle has to be clear of the taken floor; if any part of it is
    // taken, nothing is put there. Callers get no answer, so a group can be missing without
    // notice.
    const Rect ground = Rect{x, z, x, z}.Grown(2.2f);
    if (std::ranges::none_of(TakenFloor(in, 0.5f),
                             [&](const Rect& taken) { return taken.Meets(ground); }))
        in.Lounge(x, z, yaw, cloth, rug);
}

void PoliceBox(In& in) {
    constexpr Color kNavy = 0x3f5fa0;
    Band(in, 2.55f, 2.68f, kNavy);
    in.Rug(90.1f, -145.7f, 92.9f, -143.8f, kNavy, 0xdfe6f4);
    in.Rug(93.6f, -152, 96.1f, -149.6f, 0x8fb0dc, 0xf2e6d0);
    // The second rug, this table and the screen beside them form one corner, so they have to move
    // together.
    in.Prop("Obj/Obj_LowTableA", 95.4f, -150.2f, 0);
    Stand(in, FoldingScreen(4, 0xeaf0f8), 92.1f, -151, 90);
    StandAt(in, Lockers(4, 2, 0x7f9fd0), West, -150);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), South, 91);
    Hang(in, NoticeBoard(in.dice), East, -145.4f, 1.1f);
    Hang(in, NoticeBoard(in.dice), West, -145.2f, 1.1f);
    StandAt(in, ToyBear(0x9fc4e0), North, 94.6f); // for children who are lost
    Stand(in, Planter(1.6f, in.dice), 95.4f, -144.1f);
    Clock(in, South, 94, 2.1f);
}

// Three groups of desks, a corner to talk in, and screens between them.
void Offices(In& in) {
    constexpr Color kTeal = 0x5fb0b8, kPale = 0xeaf8f8;
    Band(in, 2.7f, 2.84f, 0x9fd4d8);
    for (const float x : {145.f, 164.f}) {
        in.Rug(x - 3.6f, -175.2f, x + 3.6f, -171.6f, 0x9fd4d8, kPale);
        Stand(in, FoldingScreen(6, 0xd4eeee), x, -170.9f, 180);
        Stand(in, Planter(3, in.dice), x, -170.2f);
    }
    SitTogether(in, 154.5f, -170.4f, 90, kTeal, kPale);
    SitTogether(in, 162, -167.8f, 0, 0x8fc48a, 0xf2f6e0);
    for (const float x : {142.5f, 144.6f, 146.7f}) StandAt(in, Wardrobe(0xcfe4e4), North, x);
    Stand(in, Aquarium(in.dice), 149.8f, -168.4f, 90);
    for (const float x : {151.f, 157.f}) Hang(in, NoticeBoard(in.dice), North, x, 1.1f);
    Clock(in, North, 154, 2.2f);
    // Two computers to each rug above, 2 to either side of its middle at 145 or 164, and 0.72 up
    // as on a table.
    for (const float x : {143.f, 147.f, 162.f, 166.f})
        in.Prop("Obj/NotePC", x, -174, 180, true, 0.72f);
}

// Where the feasts are.
void UpperRoom(In& in) {
    const Rect& q = in.r.rect;
    const Vec2 m = q.Middle();
    Beams(in, 3, 0x6a4034, true);
    in.Rug(400, 39.2f, 412, 44.8f, 0xa8343e, 0xe8bc80);
    // Hangs over the middle of the rug, whose z runs from 39.2 to 44.8, while its x follows the
    // room.
    in.m.Add(Chandelier(), Move({m.x, in.r.y1, 42}));
    for (const float x : {400.6f, 411.2f}) SitTogether(in, x, 36.2f, 90, 0xb83a4a, 0xf0d0a0);
    Stand(in, FoldingScreen(6, kGilt), m.x, 38);
    Stand(in, GrandPiano(), 406, 48.6f, 180);
    for (const float x : {403.f, 409.f}) Stand(in, FlowerUrn(in.dice), x, 50.8f);
    for (const float z : {37.f, 41.f, 45.f}) Hang(in, Banner(kRed, kGilt, 1.8f), West, z, 1.3f);
}

// Crates of the morning's catch, rope and nets in the harbour.
void FishHall(In& in) {
    constexpr Color kCrates[] = {0x5fa8d8, 0xf2a04a, 0xeaf2f4, 0x6fc0a8};
    Beams(in, 4, 0x5f88a8);
    for (int i = 0; i < 12; ++i) {
        const float x = 212.6f + 2 * float(i), z = i % 2 ? -249 : -248.8f;
        // The product binds first and then the remainder, so the stacks go 1, 2, 3, 4 and begin
        // again. Adding k to i gives each crate another colour than those above and below it. Only
        // the lowest passes true as the last argument.
        for (int k = 0; k < 1 + i * 5 % 4; ++k)
            in.Box(x - 0.5f, z - 0.35f, x + 0.5f, z + 0.35f, 0.36f * float(k),
                   0.36f * float(k) + 0.34f, kCrates[(i + k) % 4], k == 0);
    }
    for (const float x : {216.f, 224.f, 232.f}) { // coils of rope
        for (int k = 0; k < 3; ++k)
            in.m.Ink(k % 2 ? 0xd8b87a : 0xc8a468)
                .Rod(in.At(x, -240.9f, 0.13f * float(k)),
                     in.At(x, -240.9f, 0.13f * float(k) + 0.12f), 0.42f, 0.42f, 10);
        // One box, 0.8 square and 0.4 high, stands for the whole coil, whose three layers reach
        // 0.38.
        in.s.Box(in.At(x - 0.4f, -241.3f), in.At(x + 0.4f, -240.5f, 0.4f), Layer::Furniture);
    }
    for (float x = 213.6f; x < 234; x += 4) Stand(in, FishTank(in.dice), x, -242.3f);
    for (const float x : {213.f, 218.f, 232.f}) Hang(in, FishingNet(in.dice), North, x, 1.5f);
    for (const float x : {221.f, 227.f}) Hang(in, LifeRing(), North, x, 1.7f);
    in.Rug(211, -245.9f, 233, -244.1f, 0x8fb8c8, 0xb4d0da); // the wet way between
    for (const float x : {215.f, 222.f, 229.f})
        Hang(in, Banner(0x2f6fa8, pal::kWhite, 1.5f), South, x, 2);
    Hang(in, NoticeBoard(in.dice), East, -243, 1.2f);
}

// Boxes with straw along the north wall, saddles and hay along the other.
void Stable(In& in) {
    constexpr float kFront = 69.6f, kWall = 74.7f, kWide = 4;
    Beams(in, 2, kTimber);
    // Walls come at 188, 192 and so on to 220, except at 204. A box needs a wall on both its
    // sides, so none starts at 200 or 220: six remain, with a way 8 wide between 200 and 208.
    for (float x = 188; x < 221; x += kWide) {
        if (std::abs(x - 204) < 3) continue; // the way to the other door
        Put(in, StallWall(kWall - kFront), x, kFront, 0);
        if (x + kWide > 221 || std::abs(x + kWide - 204) < 3) continue;
        Put(in, StallGate(1.5f), x + 0.85f, kFront, 0);
        in.Box(x + 0.1f, kFront + 0.1f, x + kWide - 0.1f, kWall, 0.002f, 0.03f, 0xe6cf7a, false);
        for (int i = 0; i < 4; ++i)
            in.m.Ink(i % 2 ? 0xecd98a : 0xd8be62)
                .Ball(in.At(x + 0.8f + 0.8f * float(i), kWall - 0.6f - 0.5f * float(i % 2), 0.03f),
                      {0.55f, 0.14f, 0.4f}, 7, 3);
        in.Box(x + 1.4f, kWall - 0.4f, x + 2.8f, kWall - 0.02f, 0.5f, 0.85f, 0x8a94a4); // a trough
        // The feed lies on top of the trough, 0.05 inside its ends so that a rim stays visible.
        in.Box(x + 1.45f, kWall - 0.36f, x + 2.75f, kWall - 0.06f, 0.85f, 0.87f, 0xe6cf7a, false);
    }
    constexpr Color kCloths[] = {0xc8402e, 0x3f6fa8, 0x4a8a5a, 0xe0a83a};
    for (int i = 0; i < 4; ++i) {
        StandAt(in, HayBales(i % 2 ? 6 : 4), South, 189.6f + 9.4f * float(i));
        // For i = 0 int(aside) leads to colours 2 and 3, for i = 1 to colours 3 and 0: the two
        // saddles of a pair always differ.
        for (const float aside : {2.4f, 3.5f})
            Stand(in, SaddleStand(kCloths[(i + int(aside)) % 4]), 189.6f + 9.4f * float(i) + aside,
                  64.2f);
    }
    // Skips 202 and 206, which keeps the way through at 204 clear on this side too.
    for (float x = 190; x < 221; x += 4)
        if (std::abs(x - 204) > 3) Hang(in, NameHooks(3, in.dice), South, x, 1.4f);
    for (const float x : {193.f, 215.f}) in.Rug(x - 3, 66.3f, x + 3, 68, 0x8a4a3a, 0xd8a870);
}

// Three clubs share it: each has lockers, a rug and its own things.
void ClubHouse(In& in) {
    constexpr Color kClubs[] = {0x3f8fd0, 0xe0603a, 0x4fa868};
    Beams(in, 2, pal::kPaleWood);
    for (int i = 0; i < 3; ++i) {
        const float x = 112.6f + 8.4f * float(i);
        const Color own = kClubs[i];
        in.Rug(x - 2.6f, 114.2f, x + 2.6f, 117.2f, own, Lighter(own, 0.7f));
        StandAt(in, Lockers(6, 2, Lighter(own, 0.3f)), North, x - 1.2f);
        StandAt(in, BallBin(in.dice), North, x + 1.9f);
        in.Prop("Obj/Obj_LowTableA", x, 115.8f, 0);
        for (const float s : {-1.f, 1.f})
            in.Prop("Obj/ChairBenchPark", x + s * 1.9f, 115.8f, -s * 90);
        Hang(in, Banner(own, pal::kWhite, 1.3f), North, x + 3.4f, 1.3f);
        Hang(in, Bunting(2.7f), South, x, 2.3f);
        // Halfway between two clubs, which are 8.4 apart; the first has none before it, hence the
        // test of i.
        if (i) Stand(in, FoldingScreen(4, Lighter(own, 0.75f)), x - 4.2f, 117.4f, 90);
    }
    Hang(in, NoticeBoard(in.dice), West, 116, 1.1f);
    Hang(in, NoticeBoard(in.dice), East, 116, 1.1f);
}

// Whatever a boat needs.
void HarbourStore(In& in) {
    Beams(in, 2, kTimber);
    in.Rug(192.4f, -247, 199.6f, -243.4f, kIndigo, 0xc9b890);
    Stand(in, Anchor(), 193.6f, -245.4f, 90);
    for (const auto& [x, z] : {std::pair{196.2f, -245.2f}, {197.2f, -244.6f}, {197, -245.8f}})
        Stand(in, Barrel(), x, z);
    for (const float z : {-248.2f, -246.2f, -242.6f}) StandAt(in, Barrel(), East, z);
    for (const float x : {188.4f, 191.6f}) Hang(in, LifeRing(), South, x, 1.4f);
    for (const float z : {-247.6f, -243.6f}) Hang(in, FishingNet(in.dice), East, z, 1.3f);
    Hang(in, FishingNet(in.dice), North, 190.6f, 1.5f);
    StandAt(in, Borrowed(in, "Scene/Andon"), South, 192.4f);
}

void ShrineOffice(In& in) {
    Timbered(in);
    Hang(in, MenuTablets(12), East, -211.6f, 1.3f);
    StandAt(in, FoldingScreen(4, kGilt), East, -211.4f);
    for (const float x : {-11.6f, -6.4f}) StandAt(in, Borrowed(in, "Scene/Andon"), South, x);
    in.Rug(-11, -213.4f, -7.4f, -211.2f, kRed, 0xe8d0a0);
}

// People kneel on both sides of the way from the door to the altar.
void ShrineHall(In& in) {
    const Rect& q = in.r.rect;
    // The hall is laid out along the line of its first entrance: altar, rope, rug and cushions
    // take their z from it. The house therefore needs at least one entrance.
    const float middle = in.h.entrances[0].z;
    Timbered(in);
    StandAt(in, ShrineAltar(), West, middle);
    in.m.Add(StrawRope(5), Move(in.At(q.x0 + 2, middle, 2.95f)) * Turn(90));
    in.Rug(q.x0 + 2.4f, middle - 1, q.x1 - 0.4f, middle + 1, kRed, 0xc8584a);
    // Eighteen cushions in three rows, six to a row. The nearest are 1.9 from the middle line and
    // the rug reaches 1, so the way to the altar stays open.
    for (const float x : {-38.4f, -36.9f, -35.4f})
        for (const float aside : {-4.3f, -3.1f, -1.9f, 1.9f, 3.1f, 4.3f})
            in.Cushion(x, middle + aside, -90, 0x6a4a8a);
    StandAt(in, GreatDrum(), North, -40.4f);
    StandAt(in, Borrowed(in, "Scene/SakeBarrels"), South, -40.4f);
    for (const Side side : {North, South}) {
        StandAt(in, FoldingScreen(6, kGilt), side, -36.6f);
        Hang(in, MenuTablets(20), side, -36.6f, 2); // the names of those who gave
    }
    HangAlong(in, Banner(0x5a3a6a, kGilt, 1.5f), West, 1.15f, 4.6f);
    InCorners(in, Borrowed(in, "Scene/Andon"), 0.6f);
}

void FireStation(In& in) {
    Band(in, 2.9f, 3.1f, kRed);
    for (const float z : {35.f, 38.4f, 45.f}) StandAt(in, Lockers(5, 2, 0xe0584a), West, z);
    for (const float z : {36.f, 40.f}) StandAt(in, Lockers(4, 2, 0xd0d8e0), East, z);
    Hang(in, NoticeBoard(in.dice), North, 350, 1.2f);
    Clock(in, North, 353.4f, 2.3f);
    in.Rug(351.6f, 46.2f, 356.4f, 49.4f, kRed, 0xf0d8b0);
    in.Prop("Obj/Obj_LowTableA", 354, 47.4f, 0);
    Stand(in, HandPump(), 352.5f, 42.6f);
    for (const float z : {40.f, 42.f, 44.f, 46.f}) Stand(in, HoseReel(), 345.5f, z, 90);
    for (const float x : {351.f, 354.f}) in.Prop("Obj/SafetyCone", x, 40.4f);
}

void OldRestaurant(In& in) {
    Timbered(in);
    // A smaller inset than elsewhere puts the lamps closer to the corners.
    InCorners(in, Borrowed(in, "Scene/Andon"), 0.45f);
    Hang(in, MenuTablets(20), South, in.r.rect.Middle().x, 2);
}

void TeaRoom(In& in) {
    Beams(in, 1.6f, kTimber);
    Hang(in, Banner(0xf6ecd2, 0x6f9f5a, 1.5f), West, 90.1f, 0.9f); // the alcove's scroll
    StandAt(in, FoldingScreen(4, kGilt), West, 94.9f);
}

void TeddyTheatre(In& in) { // behind the last row
    HangAlong(in, Banner(kRed, kGilt, 3.4f), South, 2.2f, 5);
    HangAlong(in, Bunting(4.8f), South, 6.4f, 5);
}

// A name that ends in an underscore covers a whole family of rooms, and its function can tell them
// apart by r.id. No name here begins another, so a room gets at most one function and the order of
// the lines does not matter.
constexpr struct {
    const char* room; // or how its name begins
    void (*decorate)(In&);
} kRooms[] = {
    {"corridor", SchoolCorridor},
    {"class_", Classroom},
    {"kurabu", ClubRoom},
    {"kinder_in", Kindergarten},
    {"konbini_shop", Store},
    {"sushi_main", SushiShop},
    {"cafe_in", Cafe},
    {"sento_hall", BathHall},
    {"sento_bath", Bath},
    {"hosp_lobby", HospitalLobby},
    {"hosp_ward", Ward},
    {"hosp_er", Ward},
    {"home_a_boku", Bedroom},
    {"home_b_girl", Bedroom},
    {"home_c_boys", Bedroom},
    {"home_c_girls", Bedroom},
    {"home_a_living", LivingRoom},
    {"home_b_living", LivingRoom},
    {"home_c_living", LivingRoom},
    {"yak_", GangHouse},
    {"tower_", TowerFloor},
    {"keep_", Keep},
    {"eel_in", OldRestaurant},
    {"kouban_in", PoliceBox},
    {"hosp_offices", Offices},
    {"grill_top", UpperRoom},
    {"fish_in", FishHall},
    {"stable_in", Stable},
    {"clubhouse_in", ClubHouse},
    {"buki_in", HarbourStore},
    {"shrine_office_in", ShrineOffice},
    {"shrine_in", ShrineHall},
    {"fire_in", FireStation},
    {"sadou", TeaRoom},
    {"teddy_in", TeddyTheatre},
};

} // namespace

void Decorate(In& in) {
    // The loop does not stop at a match: if a new name began one already listed, both functions
    // would run for that room. Rooms that match nothing stay as they are.
    for (const auto& [room, decorate] : kRooms)
        if (in.r.id.starts_with(room)) decorate(in);
}

} // namespace art::town

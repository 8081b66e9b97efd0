/*
 * Furnishes the five floors of a castle keep and decorates its outside. Storey is the common plan
 * of the lower four: pillars, desks, banners, screens and arms, to which GuardRoom, WeaponRoom and
 * Treasury add their own pieces. LordsRoom follows a plan of its own and shares just the Hall
 * decoration. Outside, Front walks over the parts of the house from bottom to top and adds timber
 * bands, eaves, gables and the roof. It names the first three parts directly, so the house must
 * have at least three.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kPurple = 0x5a3a6a;
constexpr Color kClans[] = {pal::kOldRed, pal::kIndigo, kPurple};
constexpr const char *kRedArmour = "Scene/ArmourRed", *kBlueArmour = "Scene/ArmourBlue",
                     *kGoldenArmour = "Scene/ArmourGold", *kLantern = "Scene/Andon",
                     *kSwords = "Scene/SwordStand", *kChest = "Scene/TreasureChest",
                     *kScreen = "Obj/Obj_Gantan_Kinbyoubu";

Mesh SpearRack() {
    Mesh m;
    m.Ink(pal::kDarkWood).Box({-0.9f, 0, -0.14f}, {0.9f, 0.16f, 0.14f}, kNoBottom);
    m.Box({-0.9f, 1.3f, -0.06f}, {0.9f, 1.38f, -0.02f});
    for (const float x : {-0.85f, 0.85f}) m.Box({x - 0.04f, 0, -0.1f}, {x + 0.04f, 1.45f, -0.025f});
    // Five spears, from -0.6 to 0.6. The limit of 0.7 leaves room for rounding in the float steps,
    // so that the last one is not lost.
    for (float x = -0.6f; x < 0.7f; x += 0.3f) {
        m.Ink(0x8a3a34, Surface::Satin).Rod({x, 0.1f, 0}, {x, 2.3f, 0}, 0.02f, 0.02f, 4, false);
        m.Ink(pal::kSteel, Surface::Gloss).Rod({x, 2.3f, 0}, {x, 2.65f, 0}, 0.045f, 0.003f, 4);
    }
    return m;
}

void Hall(In& in, Color clan, Color crest) {
    Timbered(in);
    InCorners(in, Borrowed(in, kLantern));
    for (const Side side : kAllWalls) HangAlong(in, Banner(clan, crest, 1.5f), side, 1.15f, 3.6f);
}

void Pillars(In& in) {
    constexpr float kHalf = 0.16f;
    const float middle = in.floor.Middle().y;
    // The number of pillar pairs follows the length of the floor. On one from 0 to 26 they stand
    // at 4, 9.6, 15.2 and 20.8; the next would be past the limit of 23.
    for (float x = in.floor.x0 + 4; x < in.floor.x1 - 3; x += 5.6f)
        for (const float z : {middle - 1.8f, middle + 1.8f})
            in.Box(x - kHalf, z - kHalf, x + kHalf, z + kHalf, 0, in.High(), pal::kDarkWood);
}

// Height of the mats, shared by Desk and Screens: the screens are put at this height because they
// stand on the mats.
constexpr float kRaised = 0.14f;

void Desk(In& in, float x0, float x1) { // on a raised floor of mats
    const float x = (x0 + x1) / 2, z = in.floor.Middle().y;
    in.Box(x0, z - 1.1f, x1, z + 1.1f, 0, kRaised, 0xb9c48a);
    in.Box(x - 0.5f, z - 0.5f, x + 0.5f, z + 0.1f, kRaised, 0.42f, pal::kDarkWood, false);
}

void Desks(In& in) {
    constexpr float kNear = 4.199f, kFar = 8.6f; // from the wall; at 4.2 the floor's shade jumps
    Desk(in, in.floor.x0 + kNear, in.floor.x0 + kFar);
    Desk(in, in.floor.x1 - kFar, in.floor.x1 - kNear);
}

void Screens(In& in) { // behind the desks
    // 6.4 is the middle of a mat, which reaches from 4.199 to 8.6 from its wall. The 0.9 in z
    // keeps the screen on the mat too, as that extends 1.1 from the middle.
    for (const float x : {in.floor.x0 + 6.4f, in.floor.x1 - 6.4f}) {
        // The colours are wrapped in Color so that the whole list has one type. The pick is inside
        // the loop, hence the two screens may differ.
        const Color paper = in.dice.Pick({pal::kGilt, Color(0xf2e6c8), Color(0xc8d8e0)});
        Put(in, FoldingScreen(4, paper), x, in.floor.Middle().y + 0.9f, 180, kRaised);
    }
}

void Armoury(In& in, Color clan) {
    // Indigo alone gets blue armour; both red and purple get the red one.
    const char* armour = clan == pal::kIndigo ? kBlueArmour : kRedArmour;
    for (const float aside : {-2.f, 0.f, 2.f}) {
        const float z = in.floor.Middle().y + aside;
        StandAt(in, Borrowed(in, armour), West, z);
        StandAt(in, SpearRack(), East, z);
    }
    for (const Side side : {South, North}) StandAt(in, GreatDrum(), side, in.floor.x0 + 2.2f);
}

void Storey(In& in) {
    Pillars(in);
    Desks(in);
    // Picked once and passed to both Hall and Armoury, so that banners and armour on a floor
    // belong to the same clan.
    const Color clan = in.dice.Pick(kClans);
    Hall(in, clan, pal::kWhite);
    Screens(in);
    Armoury(in, clan);
}

constexpr float kToEast = -90, kToWest = 90, kToNorth = 180;

// The guard stands on both sides of the way from the door.
void GuardRoom(In& in) {
    Storey(in);
    for (const float z : {3.2f, 4.8f}) in.Ornament("Scene/SakeBarrels", 24, z, 0, kToWest);
    in.Ornament(kScreen, 12.7f, 21.7f);
    // Three pairs of armour line the way at x 9.7 and 15.7, and a lantern follows 1 further on in
    // z, halfway to the next pair.
    for (const float z : {2.7f, 4.7f, 6.7f}) {
        in.Ornament(kRedArmour, 9.7f, z, 0, kToEast);
        in.Ornament(kBlueArmour, 15.7f, z, 0, kToWest);
        for (const float x : {9.7f, 15.7f}) in.Ornament(kLantern, x, z + 1);
    }
}

void WeaponRoom(In& in) {
    Storey(in);
    // The first entry spells out std::pair and thereby sets the type of the list; the others can
    // then be plain braces.
    for (const auto& [x, armour] :
         {std::pair{5.7f, kBlueArmour}, {9.7f, kGoldenArmour}, {13.7f, kBlueArmour}}) {
        in.Ornament(armour, x, 19.5f);
        in.Ornament(kSwords, x + 2, 19.5f);
        in.Ornament("Scene/StrawFigure", x + 2, 1.7f);
        in.Ornament(kLantern, x, 1.1f);
    }
}

void Treasury(In& in) {
    Storey(in);
    in.Ornament(kScreen, 19.1f, 4.6f, 0, kToWest);
    in.Ornament(kGoldenArmour, 18.1f, 4.6f, 0, kToWest);
    for (const float x : {8.8f, 11.3f, 13.8f, 16.3f}) {
        in.Ornament(kChest, x, 1.6f, 0, kToNorth);
        // The second number of each bar is its height, not its z. Two bars lie side by side at 1.1
        // and 1.37, and the third rests between them at 0.085.
        for (const Vec2 gold : {Vec2{1.1f, 0}, {1.37f, 0}, {1.23f, 0.085f}})
            in.Ornament("Item/Kinkai", x + gold.x, 1.7f, gold.y);
    }
}

void LordsRoom(In& in) { // the lord sits in the west, before two rows of retainers
    // The lord's z, from which carpet, cushions, screen, drum and swords are measured. Things on
    // the carpet are lifted by its thickness of 0.014.
    constexpr float kLord = 5.89f;
    in.Tatami();
    in.Box(0.1f, kLord - 1.6f, 2.9f, kLord + 1.6f, 0, 0.014f, 0xc84a44, false);
    in.Cushion(1.9f, kLord, 90, 0x8a3a8a);
    for (int i = 0; i < 4; ++i) {
        const float x = 5.7f + 1.9f * float(i);
        in.Cushion(x, kLord - 2.3f, 0, 0x3f5fa0);
        in.Cushion(x, kLord + 2.7f, 180, 0x3f5fa0);
    }
    Hall(in, in.dice.Pick(kClans), pal::kGilt);
    StandAt(in, FoldingScreen(6, pal::kGilt), West, kLord);
    StandAt(in, GreatDrum(), East, kLord + 3.5f);
    in.Ornament(kSwords, 1.1f, kLord - 1, 0.014f, kToEast);
    in.Ornament("Obj/Shiro_Dango", 2.6f, kLord + 0.7f, 0.014f, kToEast);
    for (const float x : {3.f, 7.6f}) in.Ornament(kChest, x, 10.99f);
}

void TimberBands(Outside& out, const Part& storey) {
    constexpr float kOut = 0.05f;
    const Rect& q = storey.rect;
    for (const float up : {0.55f, 3.1f}) {
        const float y0 = storey.y0 + up, y1 = y0 + 0.16f;
        // Receives a wall as a rectangle without thickness. Growing it by 0.05 makes a beam that
        // stands out from the wall and also closes the corners.
        const auto band = [&](const Rect& wall) {
            const Rect r = wall.Grown(kOut);
            out.carpenter.Box({r.x0, y0, r.z0}, {r.x1, y1, r.z1}, 0x4a4e5c);
        };
        for (const float z : {q.z0, q.z1}) band({q.x0, z, q.x1, z});
        for (const float x : {q.x0, q.x1}) band({x, q.z0, x, q.z1});
    }
}

void Eaves(Outside& out, const Part& storey) {
    const Rect& q = storey.rect;
    const Vec2 middle = q.Middle();
    out.carpenter.Skirt({middle.x, storey.y1 - 0.45f, middle.y}, q.Width() / 2, q.Depth() / 2,
                        1.35f, 1.1f, pal::kTile, 1.5f, 0.55f);
}

// In the eaves, on two sides that face each other.
void Gables(Outside& out, const Part& storey, float yaw, float half, float high) {
    const Rect& q = storey.rect;
    const Vec3 middle{q.Middle().x, storey.y1 - 0.5f, q.Middle().y};
    // Half the size of the storey in the direction the gable faces, plus 1 to bring it out into
    // the eaves. Any yaw other than exactly 90 is measured by depth, so pass 0 or 90.
    const float far = (yaw == 90 ? q.Width() : q.Depth()) / 2 + 1;
    for (const float way : {yaw, yaw + 180})
        out.carpenter.Dormer(Away(middle, way, far), way, half, high, 2.6f, pal::kTile);
}

void GoldenFish(Mesh& m, Vec3 ridge, float side) { // its tail is up in the air
    std::vector<Ring> body;
    for (int i = 0; i < 5; ++i) {
        const float u = float(i) / 4;
        // How far the body leans towards the middle of the roof. It starts at 0.1, falls to about
        // 0.04 halfway up and ends at -0.4, so the upper body swings outwards to meet the tail fin
        // at 0.5.
        const float in = 0.25f * u - 0.75f * u * u + 0.1f;
        body.push_back({ridge + Vec3{-side * in, 0.1f + 1.25f * u, 0},
                        {0.24f * (1 - 0.6f * u), 0, 0},
                        {0, 0, 0.17f * (1 - 0.5f * u)}});
    }
    m.Ink(pal::kGold, Surface::Gloss).Loft(body, 8, true, true);
    m.Ball(ridge + Vec3{side * 0.5f, 1.42f, 0}, {0.3f, 0.16f, 0.06f}, 7, 4);
}

void Roof(Outside& out, const Part& top) {
    constexpr float kHigh = 4.2f;
    const Vec3 middle{top.rect.Middle().x, top.y1, top.rect.Middle().y};
    // The same ridge length shapes the roof and places the fish, which keeps them at its two ends.
    const float half = top.rect.Width() / 2, ridge = half * 0.55f;
    out.carpenter.Hip(middle, half, top.rect.Depth() / 2, kHigh, ridge, pal::kTile, 1.6f, 0.8f, 30);
    for (const float side : kSides) GoldenFish(out.m, middle + Vec3{side * ridge, kHigh, 0}, side);
}

void Front(Outside& out) {
    const std::vector<Part>& storeys = out.house.parts;
    for (const Part& storey : storeys) TimberBands(out, storey);
    // The topmost storey is left out because Roof covers it. Adding 1 to i, rather than taking 1
    // from the size, avoids an unsigned wrap when there are no parts.
    for (size_t i = 0; i + 1 < storeys.size(); ++i) Eaves(out, storeys[i]);
    // The gables change direction from storey to storey, so those directly above each other do not
    // face the same way.
    Gables(out, storeys[0], 90, 2.6f, 1.9f);
    Gables(out, storeys[1], 0, 2.9f, 2.1f);
    Gables(out, storeys[2], 90, 2.6f, 1.9f);
    Roof(out, storeys.back());
    for (const float x : {7.f, 19.f}) out.Lamp({x, 3.35f, -3.5f}, 0xffd9a0, 700, 28);
    out.Sign("castle", {16.1f, 1.75f, -0.08f}, 180, 1.7f, 0.06f);
}

constexpr Interior kRooms[] = {
    {"keep_1", GuardRoom},
    {"keep_2", WeaponRoom},
    {"keep_3", Treasury},
    {"keep_4", Storey},
    {.id = "keep_5",
     .furnish = LordsRoom,
     .floor = pal::kTatami,
     .walls = 0xf4e0b0,
     .blind = On(West)},
};

} // namespace

extern const Premises kCastleKeep{"keep", kRooms, Front};

} // namespace art::town

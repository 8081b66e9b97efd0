// What hangs on the buildings and stands before them; puts each building together.
#include "art/town/Houses.h"

#include "art/town/Outdoors.h"
#include "art/town/Paintings.h"

namespace art::town {

namespace {

// The slab's top lies at y and reaches w to either side. Panels in colour c stand 0.72 high on
// three sides, and a white rail from 0.86 to 0.93 runs along the front, with thin posts bridging
// the gap between. MakeSolid repeats these measures by hand, so the two must change together.
void Balcony(Building& b, float w, float y, float deep, Color c) { // its back is z = 0
    Mesh& m = b.solid;
    m.Ink(pal::kWhite).Box({-w, y - 0.14f, 0}, {w, y, deep});
    m.Ink(c).Box({-w, y, deep - 0.06f}, {w, y + 0.72f, deep});
    for (float s : {-1.f, 1.f})
        m.Box({s * w - 0.03f, y, 0}, {s * w + 0.03f, y + 0.72f, deep - 0.06f});
    m.Ink(pal::kWhite)
        .Box({-w - 0.04f, y + 0.86f, deep - 0.08f}, {w + 0.04f, y + 0.93f, deep + 0.02f});
    // The level of detail found here is put back at the end, so what the caller draws next into
    // the same mesh is not limited to the near one.
    const Mesh::Lod keep = m.lod;
    m.lod = Mesh::Near;
    for (float x = -w + 0.2f; x < w; x += 0.5f)
        m.Box({x - 0.015f, y + 0.72f, deep - 0.05f}, {x + 0.015f, y + 0.86f, deep - 0.02f});
    m.lod = keep;
}

// Whoever flies lands on it, and no view looks out of it. `at`: the middle of its back.
void MakeSolid(Site& s, Vec3 at, float yaw, float w, float deep) {
    // `out` and `side` are measured from `at` in the frame turned by yaw. `half` holds half sizes,
    // so a block is given by its centre.
    const auto block = [&](float out, float side, float up, Vec3 half) {
        s.Block(Away(at + Vec3{0, up, 0}, yaw, out, side), half, yaw, Layer::Wall);
    };
    // A centre 0.07 below the floor and a half height of 0.07 give the 0.14 thick slab that
    // Balcony draws, its top level with the floor.
    block(deep / 2, 0, -0.07f, {w, 0.07f, deep / 2});
    // This block is 0.92 high, almost up to the rail's top at 0.93, so the open gap under the rail
    // is closed too. The sides end at 0.72, like the panels.
    block(deep - 0.03f, 0, 0.46f, {w, 0.46f, 0.05f});
    for (const float side : {-w, w}) block(deep / 2, side, 0.36f, {0.05f, 0.36f, deep / 2});
}

// The leaves have a radius of 0.20, so a pot needs that much space around p. It is only drawn
// here; callers block the ground before the wall themselves.
void Pot(Mesh& m, Vec3 p, Chance& dice) {
    m.Ink(0xc9704a).Rod(p, p + Vec3{0, 0.26f, 0}, 0.13f, 0.17f, 7);
    m.Ink(pal::kLeaf).Ball(p + Vec3{0, 0.40f, 0}, {0.20f, 0.18f, 0.20f}, 6, 4);
    const Color bloom =
        dice.Pick({pal::kVermilion, pal::kGold, pal::kBlossomDeep, pal::kWhite, Color(0xa07fe0)});
    // Steps of 2.1 radians are close to a third of a turn (2.094), so the three blossoms spread
    // evenly around the plant.
    for (int i = 0; i < 3; ++i)
        m.Ink(bloom).Ball(
            p + Vec3{0.13f * std::cos(float(i) * 2.1f), 0.50f, 0.13f * std::sin(float(i) * 2.1f)},
            {0.07f, 0.06f, 0.07f}, 5, 3);
}

void AirConditioner(Mesh& m, Vec3 p) { // its back at z = 0
    m.Ink(0xf0f2f0, Surface::Satin).Box(p + Vec3{-0.4f, 0, 0}, p + Vec3{0.4f, 0.6f, 0.38f});
    // The disc ends at 0.392, just before the housing's front at 0.38; at equal depth the two
    // faces would flicker.
    m.Ink(0x9aa4ac).Rod(p + Vec3{0.1f, 0.3f, 0.375f}, p + Vec3{0.1f, 0.3f, 0.392f}, 0.22f, 0.22f,
                        10);
}

constexpr float kOut = 0.5f; // so far from the wall reach pots and air conditioners

void LetterBox(Mesh& m, Vec3 p) { // its slot towards the street
    // Inverting the flag leaves out the faces other than the front. Both plates start in the
    // middle of the box, so just their front at 0.125 shows, 0.005 before the housing's at 0.12.
    constexpr unsigned front = ~unsigned(kNoFront);
    m.Ink(pal::kVermilion, Surface::Satin)
        .Box(p + Vec3{-0.17f, 0, -0.12f}, p + Vec3{0.17f, 0.27f, 0.12f}, kNoBottom | kNoTop);
    m.Box(p + Vec3{-0.2f, 0.27f, -0.15f}, p + Vec3{0.2f, 0.31f, 0.16f});
    const auto lod = std::exchange(m.lod, Mesh::Near);
    m.Ink(pal::kWhite).Box(p + Vec3{-0.13f, 0.04f, 0}, p + Vec3{0.13f, 0.13f, 0.125f}, front);
    m.Ink(0x5a2420).Box(p + Vec3{-0.12f, 0.18f, 0}, p + Vec3{0.12f, 0.215f, 0.125f}, front);
    m.lod = lod;
}

// Two buildings are collected in one local frame: b for what belongs to the front, g for the
// garden wall. Both are added with the same origin and yaw, while collision blocks are placed in
// world coordinates through Away. It serves the kinds "house" and "home", but air conditioner,
// garden wall and letter box are for "house" alone.
void Dwelling(Site& s, const House& h, const Look& look,
              Chance& dice) { // porch, balcony, hedge and letter box
    const Part& p = h.parts[0];
    const Door& d = h.entrances[0];
    const Vec2 mid = p.rect.Middle();
    // At yaw 0 or 180 the cosine is 1 or -1 and the front runs along x; at 90 or 270 it is about 0
    // and the front runs along z. The threshold avoids comparing floats for equality.
    const bool alongX = std::abs(std::cos(Rad(d.yaw))) > 0.5f;
    const float half = (alongX ? p.rect.Width() : p.rect.Depth()) / 2;
    // a frame with the front wall at z = 0, x to the right of somebody who looks at the street
    const Vec3 origin = alongX ? Vec3{mid.x, h.ground, d.z} : Vec3{d.x, h.ground, mid.y};
    // The origin shares the door's coordinate in depth, so `off` lies along the front and its dot
    // product with `right` is the door's signed distance from the middle.
    const Vec3 off = Vec3{d.x, 0, d.z} - Vec3{origin.x, 0, origin.z},
               right = Away({0, 0, 0}, d.yaw, 0, 1);
    const float door = Dot(off, right), floor = d.y - h.ground;
    // On a front 10 wide with the door at 2, there are 3 metres to its right and 7 to its left, so
    // side is -1. A door in the middle gives 1.
    const float side = door > 0 ? -1.f : 1.f; // the wider one
    Building b;
    Mesh& m = b.solid;
    m.lod = Mesh::Both;
    Carpenter(b).Canopy({door - 0.95f, floor + 2.45f, 0}, {door + 0.95f, floor + 2.56f, 1.1f},
                        look.tiles);
    if (h.floors.size() > 1) {
        // With half = 5, w is 2.1 and the centre lies 2.6 from the middle, so the balcony spans
        // 0.5 to 4.7 and ends 0.3 before the corner.
        const float w = half * 0.42f;
        Building k;
        Balcony(k, w, h.floors[1] - h.ground, 1.0f,
                dice.Unit() < 0.5f ? pal::kWhite : Lighter(look.tiles, 0.5f));
        b.Add(k, Move({side * (half - w - 0.3f), 0, 0}));
        // What is drawn uses heights above h.ground, because s.Add moves the building there; the
        // blocks take h.floors[1] as it is. The sideways offset must match the Move above.
        MakeSolid(s, Away({origin.x, h.floors[1], origin.z}, d.yaw, 0, side * (half - w - 0.3f)),
                  d.yaw, w, 1.0f);
        if (dice.Unit() < 0.6f) { // bedding in the sun
            m.lod = Mesh::Near;
            // The two pieces cover -0.7 to -0.1 and 0.05 to 0.65 around the balcony's middle.
            // Their depth of 0.99 to 1.05 straddles the panel's face at 1.0 and their top at 0.97
            // clears the rail, so they seem to hang over it.
            for (int i = 0; i < 2; ++i)
                m.Ink(dice.Pick({pal::kWhite, pal::kRose, pal::kSkyWall, pal::kLemon}))
                    .Box({side * (half - w - 0.3f) - 0.7f + 0.75f * float(i),
                          h.floors[1] - h.ground + 0.35f, 0.99f},
                         {side * (half - w - 0.3f) - 0.1f + 0.75f * float(i),
                          h.floors[1] - h.ground + 0.97f, 1.05f});
        }
    }
    m.lod = Mesh::Near;
    m.Ink(pal::kLamp, Surface::Lamp)
        .Ball({door + 0.85f, floor + 1.95f, 0.08f}, {0.09f, 0.13f, 0.09f}, 7, 5);
    b.lamps.push_back({{door + 0.85f, floor + 1.95f, 0.5f}, pal::kLamp, 25, 5});
    const auto block = [&](float x, float wide) {
        s.BlockBefore(Away(origin, d.yaw, 0, x), d.yaw, wide, 0.6f, kOut);
    };
    if (h.kind == "house") {
        const float x = side * (half - 0.7f);
        AirConditioner(m, {x, 0.05f, 0});
        block(x, 0.8f);
    }
    // The pots stand 1.2, 1.7 and 2.2 from the door and reach 0.2 around, so they fill 1.0 to 2.4.
    // The block below, centred at 1.7 and 1.4 wide, covers just that.
    for (int i = 0; i < 3; ++i) Pot(m, {door + side * (1.2f + 0.5f * float(i)), 0, 0.3f}, dice);
    block(door + side * 1.7f, 1.4f);
    s.Add(s.Shell(h), b, origin, d.yaw);
    // a low wall and shrubs towards the street, open before the door
    Building g;
    float room = 0;
    // Probes outwards from the middle of the front and keeps the last distance before a road. A
    // road met at 3.0 leaves room = 2.75 and puts the wall at z = 2.2; with no road up to 5.75 it
    // stands at 2.8. A road at the first step leaves 0.
    for (float t = 1; t < 6; t += 0.25f) {
        const Vec3 q = Away(origin, d.yaw, t);
        if (s.land.IsRoad(q.x, q.z)) break;
        room = t;
    }
    // By now b has been added, so returning here drops just the garden wall, the shrubs and the
    // letter box.
    if (room < 2.2f || h.kind != "house") return;
    const float z = std::min(room - 0.55f, 2.8f); // the street's poles stand before it
    for (float q : {-1.f, 1.f}) {
        // Each piece runs from 0.2 beyond its corner to one metre from the door's middle, which
        // leaves an opening 2 metres wide.
        const float a = q < 0 ? -half - 0.2f : door + 1.0f, e = q < 0 ? door - 1.0f : half + 0.2f;
        // A door near the corner leaves no space for a piece: half = 3 and door = 2.3 give a = 3.3
        // and e = 3.2, a negative length, so it is skipped.
        if (e - a < 0.5f) continue;
        // The wall reaches 1.2 below the house's ground, so no gap opens under it where the land
        // falls away by less than that.
        g.solid.Ink(pal::kPlaster).Box({a, -1.2f, z - 0.1f}, {e, 0.7f, z + 0.1f}, kNoBottom);
        g.solid.Ink(look.tiles).Box({a - 0.03f, 0.7f, z - 0.14f}, {e + 0.03f, 0.77f, z + 0.14f});
        g.solid.lod = Mesh::Near;
        for (float x = a + 0.4f; x < e - 0.3f; x += 0.95f) {
            const Vec3 spot = Away(origin, d.yaw, z - 0.5f, x);
            // The foot follows the land at the shrub's own spot, turned into a height above
            // h.ground, and is sunk by 0.3 so that a slope does not lay it bare.
            const float foot = s.land.Height(spot.x, spot.z) - h.ground - 0.3f;
            g.solid.Ink(dice.Unit() < 0.3f ? pal::kBlossom
                                           : Mixed(pal::kLeaf, pal::kDeepLeaf, dice.Unit()));
            const float top = dice.Between(1.16f, 1.38f);
            const auto ring = [&](float y, float wide) {
                return FlatRing({x, y, z - 0.5f}, 0.5f * wide, 0.36f * wide);
            };
            // The rings go from the bottom up. With top = 1.2 the bush is widest at 0.7, narrower
            // at 1.07 and almost closed at 1.2.
            const Ring bush[] = {ring(foot, 0.8f), ring(top - 0.5f, 1), ring(top - 0.13f, 0.74f),
                                 ring(top, 0.1f)};
            g.solid.Loft(bush, 7);
        }
        // The next piece starts with its wall again, which has to show at both levels of detail.
        g.solid.lod = Mesh::Both;
        // One block serves wall and shrubs. Its depth runs from z - 0.88 to z + 0.12, while the
        // shrubs reach back to z - 0.86 and the wall's face is at z + 0.1.
        const Vec3 m2 = Away({origin.x, h.ground + 0.35f, origin.z}, d.yaw, z - 0.38f, (a + e) / 2);
        s.Block(m2, {(e - a) / 2, 0.4f, 0.5f}, d.yaw, Layer::Wall);
    }
    LetterBox(g.solid, {door + 1.22f, 0.77f, z});
    s.Add(s.Shell(h), g, origin, d.yaw);
}

// `at` is the foot of the arm on the wall. The light source sits 0.9 farther out and 0.3 lower
// than the drawn bulb, so it meets the picture from the front instead of grazing along the wall.
void PictureLamp(Building& b, Vec3 at) { // on an arm above what it shines on
    const Vec3 head = at + Vec3{0, 0.12f, 0.75f};
    b.solid.Ink(pal::kIron).Rod(at, head, 0.04f, 0.04f, 5);
    b.solid.Ink(pal::kLamp, Surface::Lamp).Ball(head, {0.11f, 0.07f, 0.09f}, 8, 5);
    b.lamps.push_back({head + Vec3{0, -0.3f, 0.9f}, 0xffe2b4, 70, 8});
}

// The front and the back are separate buildings, each with its own wall at z = 0. Width and middle
// are taken along x, so the door has to face along z, at yaw 0 or 180.
void ShopFace(Site& s, const House& h, const Look& look,
              Chance& dice) { // awning, sign, goods outside
    const Door& d = h.entrances[0];
    const Rect r = h.parts[0].rect;
    // The awning hangs 0.55 under the upper floor: a floor 3.5 above the ground gives 2.95, the
    // same as the fixed height for a shop with one storey.
    const float width = r.Width(), mid = r.Middle().x,
                y = h.floors.size() > 1 ? h.floors[1] - h.ground - 0.55f : 2.95f;
    const Vec3 origin{mid, h.ground, d.z};
    constexpr Color stripes[] = {0xe8934a, 0x3f9a86, 0xf07a9c, 0xe0503a, 0x4a86c8, 0x8f6ac0};
    Building b;
    Carpenter c(b);
    const float w = width - 0.8f;
    c.Awning({0, y, 0.03f}, w, 1.15f, dice.Pick(stripes), pal::kWhite);
    b.solid.lod = Mesh::Near;
    for (float x : {-1.f, 1.f}) {
        // The pots stand 0.4 and 0.85 from the corner and fill 0.2 to 1.05 with their leaves,
        // which the block below matches with its centre at 0.62 and width of 0.85.
        for (int i = 0; i < 2; ++i)
            Pot(b.solid, {x * (width / 2 - 0.4f - 0.45f * float(i)), 0, 0.28f}, dice);
        s.BlockBefore(Away(origin, d.yaw, 0, x * (width / 2 - 0.62f)), d.yaw, 0.85f, 0.6f, kOut);
    }
    // A front 8 wide gets boxes at -2 and 1.4; the next would be at 4.8, past the limit of 2.5.
    for (float x = -width / 2 + 2; x < width / 2 - 1.5f; x += 3.4f) { // flower boxes upstairs
        const float f = h.floors.size() > 1 ? h.floors[1] - h.ground : 0;
        // Without an upper floor f is 0, and the loop ends in its first round.
        if (f < 1) break;
        b.solid.Ink(pal::kDarkWood).Box({x - 0.8f, f + 0.22f, 0.06f}, {x + 0.8f, f + 0.40f, 0.32f});
        for (int i = 0; i < 4; ++i)
            b.solid.Ink(dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kLeaf}))
                .Ball({x - 0.6f + 0.40f * float(i), f + 0.46f, 0.19f}, {0.2f, 0.13f, 0.13f}, 6, 3);
    }
    b.solid.Ink(pal::kLamp, Surface::Lamp)
        .Ball({width / 2 - 0.5f, 2.1f, 0.09f}, {0.10f, 0.14f, 0.10f}, 7, 5);
    b.lamps.push_back({{0, 2.6f, 2.2f}, 0xffd49a, 55, 8});
    s.Add(s.Shell(h), b, origin, d.yaw);
    // These two calls are handed the same dice as the rest, so a draw added or removed above can
    // change what they choose, and the colours of the back as well.
    ShopGoods(s, h, dice);
    ShopCorner(s, h, look, dice);
    // the back looks at the avenue or the gardens: a door, small windows, a painted name
    Building k;
    // At yaw 0 the door looks towards larger z, so the back is the z0 wall; at 180 it is the z1
    // wall.
    const float back = d.yaw == 0 ? r.z0 : r.z1;
    const Vec3 backWall{mid, h.ground, back};
    const bool avenue = d.yaw == 180, isPainted = h.id == "shop_game"; // before the school's gate
    constexpr float low = 1.35f;
    if (isPainted) {
        constexpr float kHigh = 3.2f;
        // On a wall 10 wide the picture is 6.6 wide and centred at 1.3, from -2.0 to 4.6. That
        // keeps the left end free for the door, which is centred at -3.5.
        const float wide = width - 3.4f, x = width / 2 - wide / 2 - 0.4f;
        k.solid.Ink(pal::kWhite)
            .Box({x - wide / 2 - 0.1f, 0.25f, -0.02f}, {x + wide / 2 + 0.1f, 0.45f + kHigh, 0.04f},
                 kNoBack);
        // The frame puts the picture at 0.045, just before the board's face at 0.04. It must be
        // cleared before the lamps, which are given in the wall's own coordinates.
        k.solid.frame = Move({x, 0.35f, 0.045f});
        PaintMural(k.solid, wide, kHigh);
        k.solid.frame = {};
        for (const float side : {-0.33f, 0.f, 0.33f})
            PictureLamp(k, {x + side * wide, 0.6f + kHigh, 0});
    }
    // The first round makes the door, the later ones windows. A wall 10 wide gets the door at -3.5
    // and windows at -0.6 and 2.3.
    for (float x = -width / 2 + 1.5f; x < width / 2 - 1; x += 2.9f) {
        const bool door = std::abs(x + width / 2 - 1.5f) < 0.1f;
        // On the painted wall the loop ends after the door, since the picture takes the place of
        // the windows.
        if (isPainted && !door) break;
        const float y0 = door ? 0.1f : low, y1 = door ? 2.15f : 2.35f, w = door ? 0.5f : 0.8f;
        k.solid.Ink(look.frame)
            .Box({x - w - 0.07f, y0 - 0.07f, 0}, {x + w + 0.07f, y1 + 0.07f, 0.04f}, kNoBack);
        if (door)
            k.solid.Ink(dice.Pick({0x4f7f78u, 0x9a5a3cu, 0x5a6fa0u}), Surface::Satin)
                .Box({x - w, y0, 0.02f}, {x + w, y1, 0.06f}, kNoBack);
        else
            Pane(k.solid, look.glass, {x + h.parts[0].rect.x0, 0, h.parts[0].rect.z0})
                .Quad({x - w, y0, 0.045f}, {x + w, y0, 0.045f}, {x + w, y1, 0.045f},
                      {x - w, y1, 0.045f});
    }
    if (avenue && !isPainted) {
        Carpenter(k).Awning({0, 2.62f, 0.03f}, width - 1.2f, 0.95f, dice.Pick(stripes),
                            pal::kWhite);
        for (const float side : {-0.3f, 0.f, 0.3f})
            k.solid.Ink(pal::kLamp, Surface::Lamp)
                .Ball({side * width, 2.25f, 0.8f}, {0.12f, 0.16f, 0.12f}, 7, 5);
        k.lamps.push_back({{0, 2.3f, 2}, 0xffd49a, 55, 8});
    }
    k.solid.lod = Mesh::Near;
    if (avenue) {
        if (!isPainted) {
            AirConditioner(k.solid, {width / 2 - 0.8f, 0.05f, 0});
            // Yaw 0 can be written out here because `avenue` means that the door's yaw is 180, so
            // the back faces the opposite way.
            s.BlockBefore(Away(backWall, 0, 0, width / 2 - 0.8f), 0, 0.8f, 0.6f, kOut);
            for (int i = 0; i < 4; ++i)
                Pot(k.solid, {-width / 2 + 2.8f + 0.5f * float(i), 0, 0.3f}, dice);
            // The four pots stand 2.8 to 4.3 from the left corner. With 0.2 of leaves at both ends
            // that makes 2.6 to 4.5, the width of this block.
            s.BlockBefore(Away(backWall, 0, 0, -width / 2 + 3.55f), 0, 1.9f, 0.6f, kOut);
            // The door and the first window lie 1.5 and 4.4 from the corner, so 2.95 is midway.
            // The step of 5.8 is twice their spacing, so every second gap gets a sign.
            for (float x = -width / 2 + 2.95f; x < width / 2 - 2; x += 5.8f) // between the windows
                PutSign(k.solid, dice.Pick({Sign::Posters, Sign::Drawings, Sign::Map}),
                        {x, 1.35f, 0.006f}, 0, 0.6f);
        }
        // The height is fixed, not taken from the floors. It also clears the painted board, whose
        // top is at 0.45 + 3.2 = 3.65.
        for (float x = -width / 2 + 2; x < width / 2 - 1.5f; x += 3.4f) {
            k.solid.Ink(pal::kWhite).Box({x - 0.8f, 3.72f, 0.06f}, {x + 0.8f, 3.88f, 0.3f});
            for (int i = 0; i < 4; ++i)
                k.solid.Ink(dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kLeaf}))
                    .Ball({x - 0.6f + 0.40f * float(i), 3.94f, 0.18f}, {0.2f, 0.13f, 0.13f}, 6, 3);
        }
    }
    // Half a turn from the door's yaw makes local z point out of the back wall.
    s.Add(s.Shell(h), k, backWall, d.yaw + 180);
    if (avenue && !isPainted)
        s.Sign(s.Shell(h), h.id.c_str(), h.id, {mid, h.ground + 2.72f, back + 0.1f}, 0, 0.6f,
               0.11f);
    s.Sign(s.Shell(h), h.id.c_str(), h.id,
           Away({origin.x, h.ground + y + 0.02f, origin.z}, d.yaw, 0.09f), d.yaw, 0.62f, 0.07f);
}

void Flats(Site& s, const House& h,
           const Look& look) { // balconies on the sunny side, an outer stair
    const Rect r = h.parts[0].rect;
    const Door& d = h.entrances[0];
    Building b;
    for (size_t f = 1; f < h.floors.size(); ++f)
        for (int i = 0; i < 4; ++i) {
            Building k;
            // A front 20 wide is shared by four balconies, 5 metres for each. Half of that less
            // 0.25 gives w = 2.25, which leaves 0.5 between neighbours.
            Balcony(k, r.Width() / 8 - 0.25f, h.floors[f], 1.15f, Lighter(look.outside, 0.5f));
            const Vec3 at{r.x0 + r.Width() * (float(i) + 0.5f) / 4, 0, r.z0};
            // Balcony builds towards larger z, so half a turn is needed to make it stand out from
            // the z0 wall. MakeSolid gets the same 180.
            b.Add(k, Move(at) * Turn(180));
            MakeSolid(s, at + Vec3{0, h.floors[f], 0}, 180, r.Width() / 8 - 0.25f, 1.15f);
        }
    Carpenter(b).Canopy({d.x, 2.6f, d.z - 1.6f}, {d.x + 1.6f, 2.76f, d.z + 1.6f}, pal::kWhite);
    for (float q : {-1.4f, 1.4f})
        b.solid.Rod({d.x + 1.45f, 0, d.z + q}, {d.x + 1.45f, 2.6f, d.z + q}, 0.06f, 0.06f, 6,
                    false);
    s.Add(s.Shell(h), b, {0, 0, 0}, 0);
    s.Sign(s.Shell(h), h.id.c_str(), h.id, {d.x + 1.62f, 2.78f, d.z}, 90, 0.42f, 0.05f);
}

// One case by id adds the details of that building. The bare numbers are world coordinates,
// because b is added at the origin without a turn; moving a house in the plan therefore does not
// move them. An id without a case adds an empty building.
void Extras(Site& s, const House& h, const Look& look, Chance& dice) {
    Cell& c = s.Shell(h);
    auto board = [&](float y, float size, float out = 0.1f,
                     Surface f = Surface::Ink) { // over the entrance
        const Door& d = h.entrances[0];
        // Near the wall the measure after `size` follows the distance, so 0.1 gives 0.11. A board
        // hung far out, like the one at 1.04 for "shrine_office", gets a fixed 0.12.
        s.Sign(c, h.id.c_str(), h.id, Away({d.x, h.ground + y, d.z}, d.yaw, out), d.yaw, size,
               out < 0.2f ? out + 0.01f : 0.12f, f);
    };
    Building b;
    Carpenter k(b);
    const Rect r = h.parts[0].rect;
    if (h.id == "konbini") {
        constexpr Color tones[] = {0xff8a2e, pal::kWhite, 0x2fa866};
        // Each band starts where the one below ends, at 2.95, 3.25 and 3.55, so together they
        // reach 3.85 without a gap.
        for (int i = 0; i < 3; ++i)
            k.Box({r.x1 - 0.08f, 2.95f + 0.3f * float(i), r.z0 - 0.15f},
                  {r.x1 + 0.16f, 3.25f + 0.3f * float(i), r.z1 + 0.15f}, tones[i]);
        s.Sign(c, "konbini", h.id, {r.x1 + 0.24f, 2.9f, -23.2f}, 90, 1.05f, 0.09f, Surface::Lamp);
        constexpr Color bins[] = {0x5a8fd0, 0x67b558, 0xf2a33a};
        for (int i = 0; i < 3; ++i) {
            k.Box({r.x1 + 0.06f, 0, -29.6f + 0.55f * float(i)},
                  {r.x1 + 0.5f, 0.95f, -29.1f + 0.55f * float(i)}, bins[i]);
            // The corners repeat those of the drawn bin, so that what is seen and what is solid
            // agree; change both together.
            s.Box({r.x1 + 0.06f, 0, -29.6f + 0.55f * float(i)},
                  {r.x1 + 0.5f, 0.95f, -29.1f + 0.55f * float(i)}, Layer::Furniture);
        }
        for (const float z : {-26.5f, -18.f}) // so far out that the wall keeps its colours
            b.lamps.push_back({{r.x1 + 3, 3, z}, 0xf4fbff, 120, 12});
    } else if (h.id == "sushi") {
        const float z = r.z1;
        for (float x : {97.5f, 100.5f}) {
            PaperLantern(b.solid, {x, 2.0f, z + 0.45f}, 0.2f, 0xf05a3c);
            // The cord ends at 2.5, the underside of the canopy added below.
            k.Box({x - 0.01f, 2.3f, z + 0.44f}, {x + 0.01f, 2.5f, z + 0.46f}, 0x3a3d48);
            b.lamps.push_back({{x, 2.0f, z + 0.8f}, 0xff9a5a, 60, 7});
        }
        k.Canopy({r.x0 - 0.2f, 2.5f, z}, {r.x1 + 0.2f, 2.62f, z + 1.0f}, pal::kTile);
        s.Sign(c, "sushi", h.id, {99, 2.66f, z + 0.95f}, 0, 0.62f, 0.06f);
    } else if (h.id == "cafe" || h.id == "cake") {
        const float z = h.entrances[0].z, x = r.x0;
        const bool isCafe = h.id == "cafe";
        const auto awning = [&](float at, float wide, Color cloth) {
            // An awning is built facing local z, and the frame turns it to face lower x. It must
            // be cleared again because the pots go into the same mesh in world coordinates.
            b.solid.frame = Move({x - 0.03f, 0, at}) * Turn(-90);
            k.Awning({0, 2.85f, 0}, wide, 1.2f, cloth, pal::kWhite);
            b.solid.frame = {};
        };
        // The two awnings of "cake" are 1.75 wide with their middles 2.02 from the door's, so 2.29
        // stays open between them.
        if (isCafe)
            awning(-89.4f, 4.6f, 0x6b9c5a);
        else
            for (const float side : {-2.02f, 2.02f}) awning(z + side, 1.75f, 0xf59bbb);
        s.Sign(c, h.id.c_str(), h.id, {x - 0.2f, isCafe ? 2.72f : 3.0f, z}, -90,
               isCafe ? 0.7f : 0.55f, 0.21f);
        for (int i = 0; i < 4; ++i) Pot(b.solid, {x - 0.35f, 0, z + 1.5f + 0.5f * float(i)}, dice);
        // The pots stand 1.5 to 3.0 from the door and 0.35 before the wall. Adding 0.2 of leaves
        // gives the width of 1.9 and the reach of 0.55.
        s.BlockBefore({x, 0, z + 2.25f}, -90, 1.9f, 0.6f, 0.55f);
        b.lamps.push_back({{x - 1, 2.6f, z}, 0xffcf8a, 90, 8});
    } else if (h.id == "kouban") {
        board(2.75f, 0.62f);
        b.solid.Ink(0xff3a2e, Surface::Lamp)
            .Ball({91.5f, 4.3f, -142.9f}, {0.22f, 0.3f, 0.22f}, 10, 7);
        k.Box({91.4f, 3.5f, -143.1f}, {91.6f, 4.05f, -142.8f}, pal::kSteel);
        b.lamps.push_back({{91.5f, 4.2f, -142}, 0xff7a6a, 100, 9});
    } else if (h.id == "hospital") {
        k.Canopy({150, 6.35f, -153}, {160, 6.7f, -148.2f}, pal::kWhite);
        for (float x : {150.5f, 159.5f}) {
            // The columns end at 6.4, a little inside the canopy, whose underside is at 6.35, so
            // no slit shows between them.
            b.solid.Ink(pal::kWhite)
                .Rod({x, 2.7f, -148.6f}, {x, 6.4f, -148.6f}, 0.2f, 0.2f, 10, false);
            s.Box({x - 0.2f, 2.7f, -148.8f}, {x + 0.2f, 6.4f, -148.4f});
        }
        s.Sign(c, "hospital", h.id, {155, 6.72f, -148.3f}, 0, 1.0f, 0.08f, Surface::Lamp);
        for (Vec3 p : {Vec3{155, 14.3f, -152.9f}}) {
            k.Box(p + Vec3{-2.4f, -0.3f, -0.2f}, p + Vec3{2.4f, 4.2f, 0.3f}, pal::kWhite);
            k.Box(p + Vec3{-0.5f, 0.6f, 0.3f}, p + Vec3{0.5f, 3.6f, 0.42f}, 0xe0483a,
                  Surface::Lamp);
            // The crossbar ends at 0.41 and the upright at 0.42, because equal depths would
            // flicker where the two cross.
            k.Box(p + Vec3{-1.5f, 1.6f, 0.3f}, p + Vec3{1.5f, 2.6f, 0.41f}, 0xe0483a,
                  Surface::Lamp);
        }
        s.Sign(c, "er", h.id, {188.12f, 6.0f, -165}, 90, 0.8f, 0.05f, Surface::Lamp);
        for (const float x : {152.5f, 157.5f}) // halfway between the ground and the canopy
            b.lamps.push_back({{x, 4.7f, -149.8f}, 0xf0fbff, 90, 14});
    } else if (h.id == "sento") {
        k.Hip({-36, 3.1f, -2.85f}, 2.6f, 1.1f, 1.2f, 1.4f, 0x4d5a78, 0.5f, 0.3f, 12);
        for (float x : {-38.2f, -33.8f}) {
            b.solid.Ink(pal::kDarkWood)
                .Rod({x, 0, -2.1f}, {x, 3.1f, -2.1f}, 0.11f, 0.11f, 8, false);
            s.Box({x - 0.11f, 0, -2.21f}, {x + 0.11f, 3, -1.99f});
        }
        s.Sign(c, "sento", h.id, {-36, 3.33f, -1.9f}, 0, 0.55f, 0.06f);
        b.solid.Ink(0xc9bca8).Rod({-28, 5, -20}, {-28, 16, -20}, 0.75f, 0.55f,
                                  12); // the chimney of every bath house
        // The chimney narrows from 0.75 to 0.55 over 11 metres, so its radius is about 0.586 at
        // height 14 and 0.568 at 15. The band's 0.595 and 0.575 lie just outside and keep it
        // visible.
        b.solid.Ink(0xd8402e).Rod({-28, 14, -20}, {-28, 15, -20}, 0.595f, 0.575f, 12, false);
        s.out.places.push_back({"Chimney", {-28, 16, -20}, 0, h.id});
        b.lamps.push_back({{-36, 2.6f, -2}, 0xffc98a, 120, 9});
    } else if (h.id == "repair" || h.id == "paint") {
        if (h.id == "repair") PlaceBench(s, r.x1 + 0.5f, r.z0 + 1.2f, 90);
        board(4.35f, 0.85f, 0.1f, Surface::Lamp);
        b.lamps.push_back({{r.x1 + 1.5f, 4, h.entrances[0].z}, pal::kLamp, 200, 12});
        for (int i = 0; i < 3; ++i) { // tyres, tins of paint
            const Vec3 p{r.x1 + 0.6f, 0, h.entrances[0].z + 5.6f};
            // The tyres pile up by 0.2 a round, while the tins stand on the ground in a row, 0.35
            // apart.
            if (h.id == "repair")
                b.solid.Ink(0x3a3d48).Rod(p + Vec3{0, 0.2f * float(i), 0},
                                          p + Vec3{0, 0.2f * float(i) + 0.2f, 0}, 0.32f, 0.32f, 12);
            else
                b.solid.Ink(dice.Pick({0xe5483au, 0x3f8fe0u, 0xffc23au}))
                    .Rod(p + Vec3{0, 0, -0.35f * float(i)}, p + Vec3{0, 0.36f, -0.35f * float(i)},
                         0.15f, 0.15f, 10);
        }
    } else if (h.id == "fire") {
        board(5.25f, 0.9f, 0.12f, Surface::Lamp);
        k.Box({355.5f, 11, 45}, {359.5f, 16.5f, 49}, 0xfdf6ee);
        k.Box({355.2f, 16.5f, 44.7f}, {359.8f, 16.9f, 49.3f}, 0xd8402e);
        // One solid box stands for both parts: it has the tower's width and the rim's top, so the
        // rim's overhang of 0.3 is not part of it.
        s.Box({355.5f, 11, 45}, {359.5f, 16.9f, 49});
        for (const float x : {343.5f, 354.5f}) { // lamps on arms light the front and the drive
            const Vec3 foot{x, 10.3f, 32}, bulb{x, 10, 29.8f};
            b.solid.Ink(0x3a3d48, Surface::Satin)
                .Rod(foot, bulb + Vec3{0, 0.34f, 0}, 0.04f, 0.04f, 6);
            b.solid.Rod(bulb, bulb + Vec3{0, 0.34f, 0}, 0.04f, 0.04f, 6, false);
            b.solid.Ink(0xd8402e, Surface::Gloss)
                .Rod(bulb, bulb + Vec3{0, 0.34f, 0}, 0.42f, 0.1f, 10, false);
            b.solid.Ink(pal::kLamp, Surface::Lamp).Ball(bulb, {0.26f, 0.14f, 0.26f}, 9, 4);
            // The light source sits 1.2 below the bulb and 0.4 farther out, clear of the shade,
            // whose rim is level with the bulb.
            b.lamps.push_back({bulb - Vec3{0, 1.2f, 0.4f}, pal::kLamp, 180, 17});
        }
    } else if (h.id == "yakuza") {
        board(4.0f, 0.75f, 0.12f);
        for (float x : {-27.f, -21.f}) {
            b.solid.Ink(0xe8b060, Surface::Lamp)
                .Ball({x, 2.6f, 163.1f}, {0.3f, 0.42f, 0.3f}, 10, 7);
            // The arm's underside is at 3.16 and the lantern's top at 3.02; the cord from 3 to
            // 3.16 joins them.
            b.solid.Ink(0x2a2422).Box({x - 0.04f, 3.16f, 163.06f}, {x + 0.04f, 3.24f, 163.7f});
            b.solid.Box({x - 0.015f, 3, 163.085f}, {x + 0.015f, 3.16f, 163.115f}); // its cord
            b.lamps.push_back({{x, 2.6f, 162.4f}, 0xffc07a, 90, 8});
        }
    } else if (h.id == "teddy" || h.id == "obake" || h.id == "parkcafe") {
        board(h.id == "parkcafe" ? 3.1f : 4.2f, h.id == "teddy" ? 1.3f : 0.9f, 0.14f,
              Surface::Lamp);
        const Door& d = h.entrances[0];
        b.lamps.push_back({Away({d.x, h.ground + 3.4f, d.z}, d.yaw, 2),
                           h.id == "obake" ? 0xb090ffu : 0xffd08au, 220, 13});
        if (h.id == "teddy") // ears and a face on the front
            for (float z : {-73.5f, -60.5f}) {
                // The inner ear is smaller but shifted by 0.4, so its face reaches x = -121.0,
                // past the outer one's -120.7, and shows in front.
                b.solid.Ink(0xa8683e).Ball({-120.1f, 21, z}, {0.6f, 3, 3}, 14, 9);
                b.solid.Ink(0xf2c48a).Ball({-120.5f, 21, z}, {0.5f, 1.7f, 1.7f}, 12, 8);
            }
    } else if (h.id == "gym" || h.id == "kick" || h.id == "trade" || h.id == "buki" ||
               h.id == "office" || h.id == "grill" || h.id == "stable" || h.id == "kyudo_hall" ||
               h.id == "clubhouse" || h.id == "poolhouse" || h.id == "eel" || h.id == "hotel" ||
               h.id == "farm" || h.id == "kinder" || h.id == "fish" || h.id == "shrine_office" ||
               h.id == "takoyaki" || h.id == "softcream" || h.id == "momo") {
        // The height is counted from the door's sill and is larger over wide doors. The plain case
        // below also keeps it 0.5 under the wall's top: on a wall 3 high, 2.72 is cut to 2.5.
        const float y =
            h.entrances[0].y - h.ground + (h.entrances[0].width >= 2.8f ? 2.72f : 2.28f);
        if (h.id == "shrine_office") // low eaves would hide it on the wall
            board(2.62f, 0.52f, 1.04f);
        else if (h.kind == "stand")
            board(h.parts[0].y1 - h.ground - 0.5f, 0.52f, 0.66f);
        else
            board(std::min(y, h.parts[0].y1 - h.ground - 0.5f), h.id == "gym" ? 0.9f : 0.52f);
        const Door& d = h.entrances[0];
        b.lamps.push_back({Away({d.x, d.y + 2.4f, d.z}, d.yaw, 1.2f), pal::kLamp, 90, 8});
        if (h.id == "softcream") { // a giant ice cream on the roof
            const Vec3 p{72.25f, 3.8f, -241.1f};
            b.solid.Ink(0xe0b070).Rod(p, p + Vec3{0, 1.1f, 0}, 0.08f, 0.42f, 12);
            // The radii shrink from 0.5 to 0.17 while the centres rise by 0.28. Each ball is 0.44
            // high, so they overlap and form one closed cone.
            for (int i = 0; i < 4; ++i)
                b.solid.Ink(i % 2 ? 0xfffaf0 : 0xfff0dc)
                    .Ball(p + Vec3{0.02f, 1.2f + 0.28f * float(i), 0},
                          {0.5f - 0.11f * float(i), 0.22f, 0.5f - 0.11f * float(i)}, 12, 6);
        }
        if (h.id == "takoyaki")
            b.solid.Ink(0xe0483a, Surface::Satin).Ball({146, 4.7f, -22}, {0.9f, 0.8f, 0.9f}, 14, 9);
        if (h.id == "farm") BarnFront(b.solid, h);
        if (h.id == "gym") GymWalls(b.solid, h);
        if (h.id == "buki" || h.id == "fish") QuayWalls(b.solid, h);
    }
    s.Add(c, b, {0, 0, 0}, 0);
    if (h.kind == "apartments") Flats(s, h, look);
}

} // namespace

// Each job keeps a reference to a house in w.plan, so the world must outlive the jobs and its list
// of houses must not change before they have run. Most houses go through Frame first, then get
// their outside, extras, furniture and curtains, in that order.
void HouseJobs(const World& w, std::vector<Job>& jobs) {
    for (const House& original : w.plan.houses)
        jobs.push_back([&original](Site& s) {
            // A copy, since heights are corrected below and the plan is shared by the jobs.
            House h = original;
            uint32_t seed = 7;
            // The seed depends on the id alone, so a house keeps its look whatever the order of
            // the jobs. For "ab" it goes from 7 to 7 * 31 + 97 = 314 and then to 314 * 31 + 98 =
            // 9832. Long ids wrap round, which is well defined for unsigned numbers.
            for (char c : h.id) seed = seed * 31 + uint32_t(c);
            Chance dice(seed);
            // Houses that return here get no Frame, and so no extras, furniture or curtains from
            // this job either.
            if (h.kind == "gate") return Gate(s, h);
            if (h.kind == "tunnel") return Tunnel(s, h);
            if (h.id == "coaster_st") return CoasterStation(s, h);
            if (h.id == "breakhouse") return; // a body of its own, see Town::places
            // where the plan's height includes the roof, the walls end below it
            if (h.id == "chapel") h.parts[0].y1 = 13.7f;
            // These corrections must come before LookOf and Frame, which are handed h.
            if (h.id == "shrine") h.parts[0].y1 = 8.1f;
            if (h.id == "obake") h.parts[0].y1 = 15.6f;
            const Look look = LookOf(h, dice);
            Frame f(s, h, look);
            // Commas join the assignments into one statement, so the `if` governs the whole group.
            // A semicolon in place of a comma would let the rest run for every house.
            if (h.id == "home_b")
                f.colors["home_b_tatami"] = {0xcfd29a, 0xf6ead2},
                f.colors["home_b_bath"] = {0xd4ecf4, 0xeaf8fc},
                f.colors["home_b_girl"] = {0xe6c49a, 0xffe9ee};
            if (h.id == "home_a")
                f.colors["home_a_bath"] = {0xcfe6ee, 0xe6f6fa},
                f.colors["home_a_boku"] = {0xd4a874, 0xe4f0fa};
            if (h.id == "home_c")
                f.colors["home_c_boys"] = {0xd9b07a, 0xdff0ff},
                f.colors["home_c_girls"] = {0xe0b888, 0xfff0dc};
            if (h.id == "momo_inside")
                f.colors["momo_corridor"] = {0x6a5a66, 0xe0a89c},
                f.colors["momo_store"] = {0xcfd29a, 0xf6ead2},
                f.colors["momo_boss"] = {0x8a3448, 0xf2d8a4};
            if (h.id == "school") {
                for (const char* r : {"sadou", "syodou"}) f.colors[r] = {0xcfd29a, 0xf2e6cc};
                for (const char* r : {"toilets_1_1", "toilets_2_1", "toilets_1_2", "toilets_2_2",
                                      "toilets_1_3", "toilets_2_3"})
                    f.colors[r] = {0xd4e6ea, 0xeef8fa};
                f.colors["hoken"] = {0xdce9e0, 0xf4fbf6};
                f.colors["genkan"] = {0xc9bfb0, 0xfdf6e6};
            }
            if (h.id == "sushi") f.colors["sushi_side"] = {0xcfd29a, 0xfdf6e6};
            if (h.id == "sento") f.colors["sento_hall"] = {0xd9b080, 0xfaeedb};
            if (h.id == "keep") f.colors["keep_5"] = {0xcfd29a, 0xf4e0b0};
            if (h.id == "yakuza")
                f.colors["yak_hall"] = {0xcfd29a, 0xe9dcc4},
                f.colors["yak_boss"] = {0x8a3a34, 0xf0dfc0},
                f.colors["yak_garage"] = {0xb4b2ae, 0xd8d4cc};
            // Pairs of a room and a number, so a room may come several times, as "buki_in" does
            // with 2, 0 and 3. The list is the same for each house and is filled before Build.
            f.blind = {{"kateika", 3},        {"kurabu", 3},
                       {"home_a_kitchen", 1}, {"home_b_kitchen", 1},
                       {"home_c_kitchen", 0}, {"farm_in", 1},
                       {"chapel_in", 0},      {"fire_in", 2},
                       {"yak_office", 2},     {"hotel_in", 1},
                       {"grill_in", 2},       {"cafe_in", 1},
                       {"trade_in", 2},       {"buki_in", 2},
                       {"buki_in", 0},        {"buki_in", 3},
                       {"hosp_offices", 0},   {"eel_in", 0},
                       {"gym_stage", 2},      {"hut_in", 0},
                       {"yak_garage", 2},     {"yak_store", 2},
                       {"tosyo", 1},          {"keep_5", 3},
                       {"yak_boss", 1},       {"rika", 1}};
            f.windowless = {{"yak_coffin", 1}, {"obake_in", 1}, {"teddy_in", 0}};
            f.Build();
            if (h.kind == "house") Dwelling(s, h, look, dice);
            if (h.kind == "home") Dwelling(s, h, look, dice);
            if (h.kind == "shop" && h.id.starts_with("shop_")) ShopFace(s, h, look, dice);
            if (h.id == "school") SchoolFront(s, h);
            if (h.id == "keep") Keep(s, h);
            if (h.id == "chapel") Chapel(s, h);
            if (h.id == "shrine") Shrine(s, h);
            if (h.id == "palace") Palace(s, h);
            if (h.id == "tower") Tower(s, h);
            if (h.id == "momo") Hideout(s, h);
            // Dwelling and ShopFace have drawn from the same dice by now, so a new draw there can
            // change colours here, though just for this house, as each job has its own dice.
            Extras(s, h, look, dice);
            Furnish(s, h);
            f.HangCurtains();
        });
}

} // namespace art::town

// The street's gateways, and what a shop puts out to say what it sells. Each piece has
// its back at z = 0, the house's wall.
#include "art/shapes/Forms.h"
#include "art/town/Carpenter.h"
#include "art/town/Houses.h"
#include "art/town/Ornaments.h"
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

namespace {

constexpr Color kBright[] = {0xe5483a, 0xffc23a, 0x5fb7e8, 0x67b558, 0xf59bbb, 0xb88ae8};

// Two steps of boxes, each filled by the given hand.
void Stall(Mesh& m, auto fill) {
    // Each step is a height and a distance from the wall: 0.85 at the back, 0.55 before it, so the
    // rear row shows over the front one.
    for (const Vec2 step : {Vec2{0.85f, 0.28f}, {0.55f, 0.68f}}) {
        m.Ink(pal::kDarkWood)
            .Box({-0.9f, 0, step.y - 0.17f}, {0.9f, step.x - 0.16f, step.y + 0.17f}, kNoBottom);
        for (const float x : {-0.62f, 0.f, 0.62f}) {
            // The middle of a tray's upper face. The tray reaches 0.16 down from it, just what the
            // dark box was kept lower by, and `fill` builds its goods upwards from the same point.
            const Vec3 top{x, step.x, step.y};
            m.Ink(pal::kPaleWood).Box(top - Vec3{0.29f, 0.16f, 0.19f}, top + Vec3{0.29f, 0, 0.19f});
            fill(top);
        }
    }
}

// Six balls, three by two. Their centres lie only 0.04 above `top`, so they sink into the surface
// a little and do not float.
void Heap(Mesh& m, Vec3 top, Color color, Vec3 size) {
    for (const float x : {-0.18f, 0.f, 0.18f})
        for (const float z : {-0.09f, 0.09f})
            m.Ink(color, Surface::Satin).Ball(top + Vec3{x, 0.04f, z}, size, 5, 3);
}

void Fruit(Mesh& m, Chance& dice) {
    // The pick happens inside the lambda, so each of the six trays gets its own colour while the
    // balls of one heap share theirs.
    Stall(m, [&](Vec3 top) {
        Heap(m, top, dice.Pick({0xe5483au, 0xff9a2eu, 0x8fd05au, 0xffe04au, 0x7a4a9au}),
             Vec3{0.095f});
    });
}

void Loaves(Mesh& m, Chance& dice) {
    Stall(m, [&](Vec3 top) {
        Heap(m, top, dice.Pick({0xd99a52u, 0xeec27au, 0xb87440u}), {0.08f, 0.06f, 0.1f});
    });
}

void Packets(Mesh& m, Chance& dice) {
    Stall(m, [&](Vec3 top) {
        // Four packets, at -0.26, -0.13, 0 and 0.13. Each is 0.11 wide, and the last ends at 0.24,
        // inside the tray's 0.29.
        for (float x = -0.26f; x < 0.2f; x += 0.13f)
            m.Ink(Lighter(dice.Pick(kBright), 0.2f))
                .Box(top + Vec3{x, 0, -0.12f},
                     top + Vec3{x + 0.11f, dice.Between(0.12f, 0.24f), 0.1f}, kNoBottom);
    });
}

void Bouquets(Mesh& m, Chance& dice) {
    Stall(m, [&](Vec3 top) {
        m.Ink(pal::kLeaf).Rod(top, top + Vec3{0, 0.3f, 0}, 0.1f, 0.2f, 6);
        Heap(m, top + Vec3{0, 0.32f, 0},
             dice.Pick({0xe5483au, 0xffc23au, 0xf59bbbu, 0xb88ae8u, 0xfdfbf5u}), Vec3{0.1f});
    });
}

// Needs no dice, but has to take them: the table of goods holds all pieces as the same type of
// function pointer.
void TeaBench(Mesh& m, Chance&) {
    m.Ink(0xd8402e).Box({-0.9f, 0.3f, 0.2f}, {0.9f, 0.45f, 0.8f});
    for (const float x : {-0.8f, 0.7f})
        m.Ink(pal::kDarkWood).Box({x, 0, 0.25f}, {x + 0.1f, 0.3f, 0.75f});
    for (const float x : {-0.4f, 0.3f})
        m.Ink(0x6b9c5a, Surface::Gloss).Rod({x, 0.45f, 0.5f}, {x, 0.53f, 0.5f}, 0.04f, 0.055f, 7);
}

void CapsuleToys(Mesh& m, Chance& dice) {
    for (const float x : {-0.6f, 0.f, 0.6f}) {
        m.Ink(dice.Pick(kBright), Surface::Gloss)
            .RoundBox({x - 0.24f, 0, 0.15f}, {x + 0.24f, 0.8f, 0.63f}, 0.04f);
        m.Ink(pal::kSteel, Surface::Gloss)
            .Rod({x, 0.55f, 0.62f}, {x, 0.55f, 0.67f}, 0.09f, 0.09f, 8);
        m.Ink(0xe4f4fc, Surface::Gloss).Ball({x, 1.02f, 0.39f}, Vec3{0.25f}, 8, 5);
        // The capsules sit 0.19 out from the globe's middle and measure 0.075, which makes 0.265
        // and lets them break through its 0.25. Further in they would vanish inside it.
        for (const float yaw : {-50.f, 0.f, 50.f})
            m.Ink(dice.Pick(kBright), Surface::Gloss)
                .Ball(Away({x, dice.Between(0.92f, 1.1f), 0.39f}, yaw, 0.19f), Vec3{0.075f}, 5, 3);
    }
}

void ClothesRail(Mesh& m, Chance& dice) {
    const Vec3 rail[] = {
        {-0.85f, 0, 0.45f}, {-0.85f, 1.45f, 0.45f}, {0.85f, 1.45f, 0.45f}, {0.85f, 0, 0.45f}};
    // Four points make three rods, so the loop ends one short of the array because of `i + 1`.
    for (size_t i = 0; i < 3; ++i)
        m.Ink(pal::kSteel, Surface::Gloss).Rod(rail[i], rail[i + 1], 0.02f, 0.02f, 5);
    for (float x = -0.7f; x < 0.7f; x += 0.17f)
        m.Ink(Lighter(dice.Pick(kBright), 0.25f))
            .Box({x, dice.Between(0.5f, 0.8f), 0.22f}, {x + 0.07f, 1.44f, 0.68f});
}

void ParkedBicycle(Mesh& m, Chance& dice) {
    // Has to keep a name: a temporary would be gone before the bicycle is added.
    const Local along(m, Move({0, -0.01f, 0.45f}) * Turn(90));
    m.Add(Bicycle(dice.Pick(kBright)));
}

void MenuBoard(Mesh& m, Chance& dice) {
    for (const float lean : {-12.f, 12.f}) {
        // ShopGoods has already moved the frame to this piece's place. Each board builds on that
        // and puts it back, or the second would be set relative to the first.
        const Mat4 keep = m.frame;
        // Read from the right: tilt, turn sideways, lift the top edge to 1.05. Only the sign of
        // `lean` counts. The board hangs 1.07 down, which tilted by 12 degrees is about 1.047, so
        // its foot just meets the ground.
        m.frame = keep * Move({0, 1.05f, 0.5f}) * Turn(lean > 0 ? 90 : -90) * Euler({-12, 0, 0});
        m.Ink(pal::kWood).Box({-0.32f, -1.07f, 0}, {0.32f, 0, 0.03f});
        m.Ink(0x35504a).Box({-0.27f, -0.8f, 0.03f}, {0.27f, -0.05f, 0.04f}, kNoBack);
        for (float y = -0.2f; y > -0.75f; y -= 0.13f)
            m.Ink(Lighter(dice.Pick(kBright), 0.6f), Surface::Ink)
                .Box({-0.2f, y, 0.04f}, {dice.Between(0, 0.2f), y + 0.04f, 0.046f}, kNoBack);
        m.frame = keep;
    }
}

void BarberPole(Mesh& m, Chance&) {
    constexpr Color kStripes[] = {0xe5483a, pal::kWhite, 0x3f6fd0, pal::kWhite};
    m.Ink(pal::kSteel, Surface::Gloss).Rod({0, 0, 0.5f}, {0, 0.6f, 0.5f}, 0.22f, 0.15f, 10);
    // Takes the steel ink set for the foot. It caps the twelve rings, which climb from 0.6 to 1.8
    // in steps of 0.1.
    m.Ball({0, 1.8f, 0.5f}, Vec3{0.17f}, 8, 5);
    for (int i = 0; i < 12; ++i)
        m.Ink(kStripes[i % 4], Surface::Lamp)
            .Rod({0, 0.6f + 0.1f * float(i), 0.5f}, {0, 0.7f + 0.1f * float(i), 0.5f}, 0.14f, 0.14f,
                 10, false);
}

using Piece = void (*)(Mesh&, Chance&);
struct Goods {
    std::string_view shop;
    Piece left, right;
    Color lantern;
};

constexpr Color kRed = 0xe04a30, kPaper = 0xf0b060;
// Searched from the top by the house's id, so a second row with the same id would never be
// reached.
constexpr Goods kGoods[] = {
    {"shop_yaoya", Fruit, Fruit, kPaper},
    {"shop_niku", Loaves, MenuBoard, kRed},
    {"shop_hana", Bouquets, Bouquets, kPaper},
    {"shop_hon", Packets, Packets, kPaper},
    {"shop_pan", Loaves, MenuBoard, kPaper},
    {"shop_cha", TeaBench, Packets, kRed},
    {"shop_omocha", CapsuleToys, Packets, kPaper},
    {"shop_tokoya", BarberPole, ParkedBicycle, kPaper},
    {"shop_kanamono", Packets, ParkedBicycle, kPaper},
    {"shop_fuku", ClothesRail, ClothesRail, kPaper},
    {"shop_kusuri", Packets, Packets, kPaper},
    {"shop_ramen", MenuBoard, TeaBench, kRed},
    {"shop_okonomi", ParkedBicycle, MenuBoard, kRed},
    {"shop_bunbogu", Packets, CapsuleToys, kPaper},
    {"shop_game", CapsuleToys, CapsuleToys, kRed},
    {"shop_kutsu", Packets, MenuBoard, kPaper},
    {"shop_jitensha", ParkedBicycle, ParkedBicycle, kPaper},
    {"shop_kissa", MenuBoard, Bouquets, kPaper},
};
constexpr Goods kOtherShop{"", MenuBoard, ParkedBicycle, kPaper};

} // namespace

// Builds goods and lanterns as if the door were the origin, then the last Add moves them to the
// door and turns them. The blocks do not go through that Add and work out their own places with
// Away. The house must have at least one entrance.
void ShopGoods(Site& s, const House& h, Chance& dice) {
    const auto row = std::ranges::find(kGoods, h.id, &Goods::shop);
    const Goods& goods = row == std::end(kGoods) ? kOtherShop : *row;
    const Door& d = h.entrances[0];
    const Vec3 door{d.x, h.ground, d.z};
    Building b;
    b.solid.lod = Mesh::Near;
    for (const auto& [x, piece] : {std::pair{-2.25f, goods.left}, {2.25f, goods.right}}) {
        b.solid.frame = Move({x, 0, 0.03f});
        piece(b.solid, dice);
        // Half sizes of the obstacle. Its centre is at `up`, too, so it reaches from the ground to
        // 2 for the pole and to 0.9 for the rest. A new narrow piece has to be named here, or it
        // blocks as widely as a stall.
        const float half = piece == MenuBoard || piece == BarberPole ? 0.25f : 0.9f;
        const float up = piece == BarberPole ? 1 : 0.45f;
        s.Block(Away(door + Vec3{0, up, 0}, d.yaw, 0.45f, x), {half, up, 0.42f}, d.yaw,
                Layer::Furniture);
    }
    // Without this the lanterns would be placed relative to the right-hand piece and stay in the
    // near model only.
    b.solid.frame = {};
    b.solid.lod = Mesh::Both;
    for (const float x : {-3.4f, -1.9f, 1.9f, 3.4f}) { // from the awning
        PaperLantern(b.solid, {x, 2.2f, 0.95f}, 0.15f, goods.lantern);
        b.solid.Ink(0x3a3d48).Box({x - 0.008f, 2.42f, 0.942f}, {x + 0.008f, 2.645f, 0.958f},
                                  kNoTop | kNoBottom);
    }
    s.Add(s.Shell(h), b, door, d.yaw);
}

// Where a side street begins, a shop shows its side, too.
void ShopCorner(Site& s, const House& h, const Look& look, Chance& dice) {
    const Rect r = h.parts[0].rect;
    for (const float side : {-1.f, 1.f}) {
        const float x = side > 0 ? r.x1 : r.x0, yaw = side * 90;
        // Three metres out from the side wall, with a metre left off at both ends. Min and max
        // keep the rectangle upright on the west side, where x = 10 gives 7 to 10. A side where
        // another house's first part meets this strip gets nothing.
        const Rect beside{std::min(x, x + side * 3), r.z0 + 1, std::max(x, x + side * 3), r.z1 - 1};
        if (std::ranges::any_of(s.plan.houses, [&](const House& other) {
                return other.id != h.id && other.parts[0].rect.Meets(beside);
            }))
            continue;
        const Vec3 origin{x, h.ground, r.Middle().y};
        const Color cloth = dice.Pick(kBright);
        Building b;
        Mesh& m = b.solid;
        for (const float floor : h.floors)
            for (const float u : {-r.Depth() * 0.27f, r.Depth() * 0.27f}) {
                // Heights count from the ground, where `origin` lies. A floor level with it gives
                // a window from 0.95 to 2.35, which is low enough for an awning and a block;
                // higher floors get neither.
                const float y0 = floor - h.ground + 0.95f, y1 = y0 + 1.4f, half = 0.9f;
                const bool isLow = y0 < 2;
                m.Ink(look.frame)
                    .Box({u - half - 0.08f, y0 - 0.08f, 0}, {u + half + 0.08f, y1 + 0.08f, 0.05f},
                         kNoBack);
                m.Ink(look.glass, Surface::Window);
                // The panes run from -0.9 to -0.04 and from 0.04 to 0.9, so the frame behind shows
                // between them as a bar.
                for (const float pane : {-half, 0.04f})
                    m.Quad({u + pane, y0, 0.056f}, {u + pane + half - 0.04f, y0, 0.056f},
                           {u + pane + half - 0.04f, y1, 0.056f}, {u + pane, y1, 0.056f});
                if (isLow)
                    Carpenter(b).Awning({u, y1 + 0.25f, 0.03f}, 2.4f, 0.75f, cloth, pal::kWhite);
                m.lod = Mesh::Near;
                m.Ink(pal::kDarkWood).Box({u - 0.85f, y0 - 0.3f, 0}, {u + 0.85f, y0 - 0.1f, 0.32f});
                for (int i = 0; i < 5; ++i)
                    m.Ink(i % 2 ? pal::kLeaf : Lighter(dice.Pick(kBright), 0.2f))
                        .Ball({u - 0.66f + 0.33f * float(i), y0 - 0.04f, 0.19f},
                              {0.2f, 0.14f, 0.13f}, 6, 3);
                // The next window's frame and glass go into the same mesh and must not stay near
                // only.
                m.lod = Mesh::Both;
                if (isLow) s.BlockBefore(Away(origin, yaw, 0, u), yaw, 1.8f, y0, 0.34f);
            }
        b.Add(VendingMachine(dice.Next()), Move({0, 0, 0.82f}));
        s.BlockBefore(origin, yaw, 1.04f, 1.9f, 0.85f);
        s.Add(s.Shell(h), b, origin, yaw);
    }
}

void ShoppingStreet(Site& s) {
    PlaceBench(s, 168, -9.4f, 90); // at the corner where all the news goes by
    // its two gateways
    for (float x : {13.4f, 235.4f}) {
        Building b;
        // Posts stand at their real places in the street, which is why the Add below uses a zero
        // origin and no turn. The comma keeps the post's obstacle inside the loop.
        for (float z : {-19.7f, -12.3f})
            b.solid.Ink(0xf2803a, Surface::Satin).Rod({x, 0, z}, {x, 5.2f, z}, 0.16f, 0.14f, 9),
                s.Box({x - 0.16f, 0, z - 0.16f}, {x + 0.16f, 5, z + 0.16f});
        b.solid.Ink(0xffe28a).Box({x - 0.14f, 4.5f, -19.8f}, {x + 0.14f, 5.5f, -12.2f});
        for (int i = 0; i < 9; ++i)
            b.solid.Ink(i % 2 ? 0xfff6d0 : 0xffb0c0, Surface::Lamp)
                .Ball({x, 5.62f, -19.4f + 0.85f * float(i)}, {0.13f, 0.13f, 0.13f}, 7, 5);
        b.lamps.push_back({{x, 4.2f, -16}, pal::kLamp, 180, 12});
        s.Add(s.Open(x, -16), b, {0, 0, 0}, 0);
        // One sign on each face of the beam, whose sides are 0.14 from its middle.
        for (float yaw : {-90.f, 90.f})
            s.Sign(s.Open(x, -16), "mall", "", {x + (yaw > 0 ? 0.14f : -0.14f), 4.58f, -16}, yaw,
                   0.82f, 0);
    }
}

} // namespace art::town

// For the palace, for halls and for homes.
#include "art/town/rooms/Ornaments.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art::town {

namespace {

constexpr Color kBright[] = {0xf06a55, 0xffc23a, 0x67b558, 0x5a8fd0, 0xf59bbb};

// Strews blossoms over the upper half of a ball with the given radii. Turning by 2.4 radians,
// about the golden angle, keeps them from lining up, and the square root spreads them evenly as
// seen from above. Two blossoms lie 0.5 and 0.87 out, at heights of 0.87 and 0.5. The half added
// to i keeps `out` below 1, so the root of 1 - out * out is defined. To sit on the leaves,
// `spread` must be close to the radii of their ball.
void Blossoms(Mesh& m, Vec3 middle, Vec3 spread, int count, Chance& dice) {
    for (int i = 0; i < count; ++i) {
        const float turn = 2.4f * float(i), out = std::sqrt((float(i) + 0.5f) / float(count));
        m.Ink(dice.Pick({0xff9ab8u, 0xffd84au, 0xfdfbf5u, 0xe5584au}))
            .Ball(middle + spread * Vec3{out * std::cos(turn), std::sqrt(1 - out * out),
                                         out * std::sin(turn)},
                  Vec3{0.09f}, 5, 3);
    }
}

} // namespace

// Its seat is 0.42 m high.
Mesh Sofa(Color cloth) {
    Mesh m;
    m.Ink(pal::kDarkWood).Box({-0.95f, 0, -0.42f}, {0.95f, 0.12f, 0.22f}, kNoBottom);
    // In::Sofa sets its seats at this cushion's top and fits its body to the depth of the mesh, so
    // changed sizes must be carried over there.
    m.Ink(Lighter(cloth, 0.2f), Surface::Satin)
        .RoundBox({-0.9f, 0.12f, -0.35f}, {0.9f, 0.42f, 0.28f}, 0.05f);
    m.Ink(cloth, Surface::Satin).RoundBox({-1, 0.12f, -0.5f}, {1, 0.92f, -0.27f}, 0.07f);
    for (float s : kSides) {
        m.Ink(cloth, Surface::Satin)
            .RoundBox({s * 0.98f - 0.1f, 0.1f, -0.48f}, {s * 0.98f + 0.1f, 0.63f, 0.29f}, 0.06f);
        m.Ink(0xfff0d0).Ball({s * 0.7f, 0.6f, -0.21f}, {0.19f, 0.18f, 0.08f}, 6, 4);
    }
    return m;
}

Mesh Column(float high, Color shaft, Color trim) {
    Mesh m;
    m.Ink(shaft).Rod({0, 0, 0}, {0, high, 0}, 0.36f, 0.32f, 12, false);
    // Base and capital are wider than the shaft and cover its ends. Each is 0.3 m high, so a
    // column should be well over 0.6 m.
    m.Ink(trim, Surface::Satin).Rod({0, 0, 0}, {0, 0.3f, 0}, 0.48f, 0.42f, 12);
    m.Rod({0, high - 0.3f, 0}, {0, high, 0}, 0.34f, 0.48f, 12, false);
    return m;
}

Mesh FlowerUrn(Chance& dice) {
    Mesh m;
    m.Ink(pal::kWhite).Box({-0.26f, 0, -0.26f}, {0.26f, 0.8f, 0.26f}, kNoBottom);
    m.Ink(pal::kGilt, Surface::Satin).Box({-0.3f, 0.8f, -0.3f}, {0.3f, 0.86f, 0.3f});
    const Ring urn[] = {FlatRing({0, 0.86f, 0}, 0.12f, 0.12f), FlatRing({0, 1.1f, 0}, 0.26f, 0.26f),
                        FlatRing({0, 1.32f, 0}, 0.14f, 0.14f)};
    m.Ink(0x4f7fc4, Surface::Gloss).Loft(urn, 8);
    // The leaves reach down to 1.24 m, below the urn's rim at 1.32 m, so no gap shows. The
    // blossoms get the same middle and radii to lie on their surface.
    m.Ink(pal::kLeaf).Ball({0, 1.52f, 0}, {0.34f, 0.28f, 0.34f}, 7, 4);
    Blossoms(m, {0, 1.52f, 0}, {0.34f, 0.28f, 0.34f}, 7, dice);
    return m;
}

// The origin is the point on the ceiling; everything hangs below it, down to -1.15 m.
Mesh Chandelier() {
    Mesh m;
    m.Ink(pal::kGilt, Surface::Gloss).Rod({0, -1.15f, 0}, {0, 0, 0}, 0.05f, 0.02f, 5, false);
    for (const auto& [y, radius, count] : {std::tuple{-1.05f, 0.85f, 10}, {-0.68f, 0.45f, 5}})
        for (int i = 0; i < count; ++i) {
            // An arm is built along z and then turned. It lives for one round of the loop, so the
            // turns do not add up.
            const Local arm(m, Turn(360.f * float(i) / float(count)));
            m.Ink(pal::kGilt, Surface::Gloss)
                .Rod({0, y - 0.1f, 0}, {0, y, radius}, 0.025f, 0.025f, 3, false);
            m.Ink(0xffe9b0, Surface::Lamp)
                .Ball({0, y + 0.11f, radius}, {0.07f, 0.13f, 0.07f}, 5, 3);
        }
    return m;
}

// Its seat is 0.46 m high.
Mesh GrandPiano() {
    constexpr Color kBlack = 0x2a2a34;
    // The outline as seen from above. Its second number runs towards -z once it is laid flat, so
    // the straight edge at -0.7 comes to lie at the keys, and the tail at z = -1.
    constexpr Vec2 kBody[] = {{-0.75f, -0.7f}, {0.75f, -0.7f}, {0.75f, 0.2f},
                              {0.35f, 0.8f},   {-0.3f, 1},     {-0.75f, 0.8f}};
    Mesh m;
    for (const Vec2 leg : {Vec2{-0.6f, 0.5f}, {0.6f, 0.5f}, {0.1f, -0.7f}})
        m.Ink(kBlack).Rod({leg.x, 0, leg.y}, {leg.x, 0.7f, leg.y}, 0.05f, 0.07f, 8);
    m.Box({-0.75f, 0.66f, 0.68f}, {0.75f, 0.73f, 0.9f});
    m.Ink(0xfffaf0).Box({-0.68f, 0.73f, 0.7f}, {0.68f, 0.76f, 0.88f});
    // A prism grows along z; this tilt makes that upwards, so the body fills 0.68 to 0.98 m. The
    // legs end 2 cm inside it.
    const Local flat(m, Move({0, 0.68f, 0}) * Tilt(-90));
    m.Ink(kBlack, Surface::Gloss).Prism(kBody, 0, 0.3f);
    // Read from the right: the long straight side at x = -0.75 is moved to the origin, tilted by
    // 30 degrees and moved back, so the lid turns about that side as on a hinge. It builds on
    // `flat`, which must still be in force.
    const Local lid(m, Move({-0.75f, 0, 0.31f}) * Tilt(0, -30) * Move({0.75f, 0, 0}));
    m.Prism(kBody, 0, 0.03f);
    return m;
}

Mesh Lockers(int columns, int rows, Color doors) {
    constexpr float kPitch = 0.42f;
    Mesh m;
    const float half = kPitch * float(columns) / 2;
    m.Ink(Darker(doors, 0.3f))
        .Box({-half - 0.03f, 0, -0.2f}, {half + 0.03f, 0.15f + kPitch * float(rows), 0.2f},
             kNoBottom);
    for (int i = 0; i < columns * rows; ++i) {
        // Counts along the row first, from the bottom up. With three columns, locker 4 is in
        // column 1 of row 1, at x = 0.42 - 0.63 = -0.21 and y = 0.52. Door and label each lie 5 mm
        // before what is behind them.
        const float x = kPitch * float(i % columns) - half, y = 0.1f + kPitch * float(i / columns);
        Sheet(m.Ink(doors, Surface::Satin), x + 0.02f, y + 0.02f, kPitch - 0.04f, kPitch - 0.04f,
              0.205f);
        Sheet(m.Ink(pal::kWhite), x + 0.06f, y + 0.16f, 0.06f, 0.1f, 0.21f);
    }
    return m;
}

Mesh Aquarium(Chance& dice) {
    Mesh m;
    m.Ink(pal::kDarkWood, Surface::Satin).Box({-1.1f, 0, -0.3f}, {1.1f, 0.75f, 0.3f}, kNoBottom);
    m.Box({-1.1f, 1.6f, -0.3f}, {1.1f, 1.68f, 0.3f});
    m.Ink(0x3f9fc8, Surface::Lamp).Box({-1.06f, 0.75f, -0.26f}, {1.06f, 1.6f, 0.26f}, kNoBottom);
    // A centimetre larger than the water on each side, so the sand shows outside it.
    m.Ink(pal::kSand).Box({-1.07f, 0.75f, -0.27f}, {1.07f, 0.84f, 0.27f});
    for (int i = 0; i < 12; ++i) {
        // The first six fish are on the front and the rest on the back. They and the weeds are
        // flat balls that stand out of the water's faces, as the water is a block.
        const Local side(m, Turn(i < 6 ? 0 : 180));
        const float x = 0.33f * float(i % 6) - 0.85f, y = dice.Between(1.1f, 1.48f);
        m.Ink(pal::kDeepLeaf)
            .Ball({x + 0.1f, 0.92f, 0.262f}, {0.04f, dice.Between(0.1f, 0.17f), 0.01f}, 4, 3);
        m.Ink(dice.Pick({0xff8a3au, 0xffd84au, 0xfdfbf5u}))
            .Ball({x, y, 0.265f}, {0.08f, 0.045f, 0.012f}, 6, 3);
        // The tail has no Ink of its own and takes the fish's colour, so it must follow the fish
        // directly.
        m.Rod({x + 0.06f, y, 0.25f}, {x + 0.14f, y, 0.25f}, 0.01f, 0.045f, 4, false);
    }
    return m;
}

Mesh Planter(float length, Chance& dice) {
    Mesh m;
    m.Ink(pal::kPaleWood, Surface::Satin)
        .Box({-length / 2, 0, -0.3f}, {length / 2, 0.5f, 0.3f}, kNoBottom);
    // A length of 2 m gives bushes at -0.65, -0.1 and 0.45. They are 0.76 m wide and so grow into
    // each other. At 0.65 m or less there is none.
    for (float x = 0.35f - length / 2; x < length / 2 - 0.3f; x += 0.55f) {
        m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, dice.Unit()))
            .Ball({x, 0.62f, 0}, {0.38f, 0.32f, 0.3f}, 6, 4);
        Blossoms(m, {x, 0.62f, 0}, {0.3f, 0.3f, 0.26f}, 2, dice);
    }
    return m;
}

Mesh Wardrobe(Color wood) {
    Mesh m;
    m.Ink(wood).Box({-0.6f, 0, -0.28f}, {0.6f, 1.9f, 0.28f}, kNoBottom);
    for (float s : kSides) {
        // The left edges are -0.56 and 0.02, which leaves 4 cm between the doors. The lower panels
        // keep the colour set here.
        Sheet(m.Ink(Lighter(wood, 0.35f)), s * 0.29f - 0.27f, 0.42f, 0.54f, 1.42f, 0.285f);
        Sheet(m, s * 0.29f - 0.27f, 0.08f, 0.54f, 0.29f, 0.285f);
        m.Ink(pal::kGilt, Surface::Gloss).Ball({s * 0.07f, 1.05f, 0.3f}, Vec3{0.025f}, 5, 3);
    }
    return m;
}

Mesh ToyBear(Color fur) {
    Mesh m;
    m.Ink(fur).Ball({0, 0.24f, 0}, {0.22f, 0.25f, 0.19f}, 8, 5);
    m.Ball({0, 0.6f, 0.02f}, {0.19f, 0.17f, 0.17f}, 8, 5);
    m.Ink(Lighter(fur, 0.6f)).Ball({0, 0.56f, 0.16f}, {0.07f, 0.055f, 0.05f}, 6, 4);
    for (float s : kSides) {
        // The colour is set anew on each side because the muzzle, and then the first eye, have
        // changed it.
        m.Ink(fur).Ball({s * 0.14f, 0.75f, 0}, {0.065f, 0.065f, 0.04f}, 6, 4);
        m.Ball({s * 0.15f, 0.08f, 0.2f}, {0.08f, 0.08f, 0.15f}, 6, 4);
        m.Ball({s * 0.22f, 0.32f, 0.08f}, {0.065f, 0.12f, 0.08f}, 6, 4);
        m.Ink(0x2a2c38, Surface::Gloss).Ball({s * 0.07f, 0.64f, 0.17f}, Vec3{0.02f}, 4, 3);
    }
    return m;
}

Mesh WashPlace() {
    Mesh m;
    m.Ink(0xeef8fa, Surface::Satin).Box({-0.54f, 0, 0}, {0.54f, 1.45f, 0.06f}, kNoBottom | kNoBack);
    // 5 mm wider than the panel on both sides, so their side faces do not share a plane.
    m.Ink(0x6fb4cc, Surface::Satin)
        .Box({-0.545f, 0, 0}, {0.545f, 0.4f, 0.24f}, kNoBottom | kNoBack);
    Sheet(m.Ink(0xb0dcf0, Surface::Gloss), -0.24f, 0.72f, 0.48f, 0.6f, 0.065f);
    for (float s : kSides) {
        m.Ink(s < 0 ? pal::kVermilion : pal::kRoofBlue, Surface::Gloss)
            .Rod({s * 0.1f, 0.56f, 0.05f}, {s * 0.1f, 0.56f, 0.17f}, 0.03f, 0.035f, 5);
        m.Ink(s < 0 ? pal::kRose : pal::kMint, Surface::Satin)
            .Rod({0.36f + s * 0.05f, 0.4f, 0.14f}, {0.36f + s * 0.05f, 0.57f, 0.14f}, 0.04f, 0.03f,
                 5);
    }
    m.Ink(pal::kPaleWood, Surface::Satin).Box({-0.17f, 0, 0.6f}, {0.17f, 0.24f, 0.84f}, kNoBottom);
    m.Ink(0xffd23a, Surface::Satin).Rod({-0.3f, 0, 0.42f}, {-0.3f, 0.13f, 0.42f}, 0.11f, 0.13f, 8);
    return m;
}

Mesh NoticeBoard(Chance& dice) {
    Mesh m;
    m.Ink(pal::kDarkWood).Box({-1.1f, 0, 0}, {1.1f, 1.05f, 0.035f}, kNoBack);
    Sheet(m.Ink(0x7fae84), -1.05f, 0.05f, 2.1f, 0.95f, 0.04f);
    for (int i = 0; i < 10; ++i) {
        // Sheets are 0.4 m apart, 0.27 m wide and shifted by up to 0.06 m, so at least 0.07 m
        // stays between them. The lower row ends at 0.51 m at most, below the upper one at 0.54 m.
        // As none overlap, one depth does for them.
        const float x = 0.4f * float(i % 5) - 0.96f + dice.Between(0, 0.06f),
                    y = (i < 5 ? 0.1f : 0.54f) + dice.Between(0, 0.05f);
        Sheet(m.Ink(dice.Pick({pal::kWhite, pal::kWhite, pal::kLemon, pal::kRose, pal::kSkyWall})),
              x, y, 0.27f, 0.36f, 0.045f);
        // At either height the coloured patch, 0.1 m high, stays within the sheet's 0.36 m.
        Sheet(m.Ink(dice.Pick(kBright)), x + 0.04f, y + dice.Pick({0.06f, 0.22f}), 0.19f, 0.1f,
              0.05f);
    }
    return m;
}

Mesh NameHooks(int count, Chance& dice) {
    constexpr float kPitch = 0.27f;
    const float half = kPitch * float(count) / 2;
    Mesh m;
    m.Ink(pal::kPaleWood).Box({-half, 0.62f, 0}, {half, 0.78f, 0.025f}, kNoBack);
    for (int i = 0; i < count; ++i) {
        const float x = kPitch * (float(i) + 0.5f) - half;
        Sheet(m.Ink(pal::kWhite), x - 0.08f, 0.7f, 0.16f, 0.06f, 0.03f);
        Sheet(m.Ink(0x5a6274), x - 0.05f, 0.72f, 0.1f, 0.018f, 0.033f);
        m.Ink(pal::kSteel, Surface::Gloss)
            .Box({x - 0.01f, 0.63f, 0.02f}, {x + 0.01f, 0.66f, 0.09f});
        // About three hooks in ten stay empty. An empty hook uses one draw and a full one two, so
        // a changed share also changes whatever uses the same dice later.
        if (dice.Unit() < 0.3f) continue;
        const Color cloth = dice.Pick(kBright); // a gym bag, drawn together at the top
        // The tip at 0.64 m lies within the hook's height, 0.63 to 0.66 m, so the bag seems to
        // hang from it. Its 0.22 m fit the pitch of 0.27 m.
        const Vec2 bag[] = {
            {x - 0.1f, 0.1f}, {x + 0.1f, 0.1f}, {x + 0.11f, 0.45f}, {x, 0.64f}, {x - 0.11f, 0.45f}};
        m.Ink(cloth).Prism(bag, 0.03f, 0.12f);
        Sheet(m.Ink(Lighter(cloth, 0.6f)), x - 0.06f, 0.2f, 0.12f, 0.1f, 0.124f);
    }
    return m;
}

Mesh UmbrellaStand(Chance& dice) {
    Mesh m;
    m.Ink(pal::kSteel, Surface::Satin).Box({-0.42f, 0, -0.15f}, {0.42f, 0.06f, 0.15f}, kNoBottom);
    for (float z : {-0.14f, 0.12f}) m.Box({-0.42f, 0.44f, z}, {0.42f, 0.47f, z + 0.02f});
    for (float s : kSides)
        m.Box({s * 0.42f - 0.015f, 0, -0.14f}, {s * 0.42f + 0.015f, 0.47f, 0.14f});
    for (int i = 0; i < 5; ++i) {
        // The foot stays in place, 1 cm above the tray, and only the top leans, by the same amount
        // in x and z. The handle starts from that leaning top, so both use `lean`.
        const float x = 0.17f * float(i - 2), lean = dice.Between(-0.04f, 0.04f);
        m.Ink(dice.Pick(kBright), Surface::Satin)
            .Rod({x, 0.07f, 0}, {x + lean, 0.66f, lean}, 0.015f, 0.055f, 6);
        m.Ink(pal::kDarkWood)
            .Rod({x + lean, 0.66f, lean}, {x + lean, 0.86f, lean}, 0.013f, 0.016f, 5);
    }
    return m;
}

Mesh Bunting(float length) {
    Mesh m;
    // Rounded down, after which the flags are stretched to fill the length: 2 m gives six of 0.33
    // m. Below 0.3 m there are none, and `at` is never called with a count of zero.
    const int count = int(length / 0.3f);
    // The cord hangs from 0.5 m at its ends to 0.25 m in the middle. Flags are 0.25 m long, so the
    // lowest tips come down to about 0. Neighbours share a point on the cord, which leaves no
    // gaps.
    const auto at = [&](float i) {
        return Vec3{(i / float(count) - 0.5f) * length,
                    0.5f - 0.25f * std::sin(kPi * i / float(count)), 0.03f};
    };
    for (int i = 0; i < count; ++i) {
        const Vec3 flag[] = {at(float(i)), at(float(i) + 0.5f) - Vec3{0, 0.25f, 0},
                             at(float(i + 1))};
        m.Ink(kBright[i % 5]).Fan(flag);
    }
    return m;
}

} // namespace art::town

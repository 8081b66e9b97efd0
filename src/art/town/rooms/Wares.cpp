/*
 * Fills rows with goods for sale, one function for each kind. A Row brings the mesh, the dice and
 * its measures: x runs from minus to plus half its width, and things are placed up from y = 0 and
 * forward from z = 0. Each function hands SideBySide a range of widths and a lambda that builds
 * one thing at the place it is given. The mesh keeps its ink until the next Ink call, so parts
 * that follow without one take the colour before them.
 */
#include "art/town/rooms/Wares.h"

#include "art/shapes/Forms.h"

namespace art::town::wares {

namespace {

constexpr Color kBright[] = {0xf06a55, 0xffc23a, 0x67b558, 0x5a8fd0, 0xf59bbb,
                             0xfdfbf5, 0xa87fd0, 0xff9a4a, 0x52c3c0};
constexpr unsigned kHidden = kNoBottom | kNoBack;

// One thing beside the other until the row is full; `put` gets its middle and its width.
template <class Put> void SideBySide(const Row& r, float least, float most, float gap, Put put) {
    const float end = r.wide / 2;
    // The last thing is cut to the space left and may be as narrow as 0.8 of `least`: 0.16 for
    // Cartons. A row narrower than that stays empty. With Packets in a row 1 wide, x goes from
    // -0.5 in steps of 0.15 and ends at 0.4, past the limit of 0.396, after six packets.
    for (float x = -end; x < end - least * 0.8f;) {
        const float wide = std::min(r.dice.Between(least, most), end - x);
        put(x + wide / 2, wide);
        x += wide + gap;
    }
}

// `from` lifts the block, so that several can be piled up.
void Block(Row& r, float x, float wide, float high, Color color, float from = 0) {
    r.m.Ink(color, Surface::Satin)
        .Box({x - wide / 2, from, 0}, {x + wide / 2, from + high, r.deep * 0.9f}, kHidden);
}

// Takes its middle, where Sheet wants the left edge. The 0.004 keeps it off the block's front, as
// two on one plane would flicker; labels on one block must not overlap for the same reason.
void Label(Row& r, float x, float wide, float y, float high, Color color) { // on such a block
    Sheet(r.m.Ink(color), x - wide / 2, y, wide, high, r.deep * 0.9f + 0.004f);
}

} // namespace

void Cartons(Row& r) {
    SideBySide(r, 0.2f, 0.42f, 0.015f, [&](float x, float wide) {
        Block(r, x, wide, r.high * r.dice.Between(0.6f, 1), r.dice.Pick(kBright));
    });
}

void Packets(Row& r) {
    // Kept outside the lambda so that they last from one packet to the next.
    Color color{}, label{};
    float high = 0;
    int left = 0;
    SideBySide(r, 0.13f, 0.13f, 0.02f, [&](float x, float wide) {
        // At 0 a new run begins; the -1 left by the decrement is replaced below. The draw of 1 to
        // 3 counts the packets still to follow, so runs are 2 to 4 long.
        if (!left--) {
            color = r.dice.Pick(kBright);
            label = r.dice.Pick({0xfdfbf5u, 0xffe28au, 0x3a4a70u});
            high = r.high * r.dice.Between(0.5f, 0.95f);
            left = int(r.dice.Next() % 3) + 1;
        }
        Block(r, x, wide, high, color);
        Label(r, x, wide * 0.8f, high * 0.35f, high * 0.4f, label);
    });
}

// Spines in runs of one colour, some taller than others.
void Books(Row& r) {
    // Tall shelves don't get taller books.
    const float high = std::min(r.high, 0.3f);
    SideBySide(r, 0.06f, 0.2f, 0.006f, [&](float x, float wide) {
        // The width still counts, so this leaves a gap among the books.
        if (r.dice.Unit() < 0.08f) return;
        Block(r, x, wide, high * r.dice.Between(0.7f, 1),
              r.dice.Pick(
                  {0xb8584au, 0xe2b85au, 0x5f9468u, 0x55789fu, 0xf2ead8u, 0xf2ead8u, 0x8a6a54u}));
    });
}

void Bottles(Row& r) {
    SideBySide(r, 0.07f, 0.1f, 0.08f, [&](float x, float wide) {
        const float high = r.high * r.dice.Between(0.45f, 0.85f), z = r.deep / 2;
        r.m.Ink(r.dice.Pick({0x7a4a2cu, 0x4f8f5au, 0x9fc8d8u, 0xd89a3au, 0xb8503au}),
                Surface::Gloss)
            .Box({x - wide / 2, 0, z - wide / 2}, {x + wide / 2, high, z + wide / 2}, kHidden);
        Sheet(r.m.Ink(0xfff6e0), x - wide / 2, high * 0.25f, wide, high * 0.4f,
              z + wide / 2 + 0.003f);
    });
}

void Loaves(Row& r) {
    SideBySide(r, 0.24f, 0.42f, 0.05f, [&](float x, float wide) {
        // The centre at 0.07 is less than the half height of 0.09 or 0.12, so the underside sinks
        // into the shelf and the loaf seems to rest flat.
        r.m.Ink(r.dice.Pick({0xe8ae5eu, 0xd9924au, 0xf3cf8cu, 0xc87a3au}), Surface::Satin)
            .Ball({x, 0.07f, r.deep / 2}, {wide / 2, wide < 0.3f ? 0.12f : 0.09f, r.deep * 0.4f}, 6,
                  3);
    });
}

void Pastries(Row& r) {
    SideBySide(r, 0.17f, 0.22f, 0.07f, [&](float x, float wide) {
        const float z = r.deep / 2, high = wide * 0.42f;
        // About a quarter are boxes, with a ribbon that is a label as high as the box.
        if (r.dice.Unit() < 0.25f) {
            Block(r, x, wide, 0.15f, r.dice.Pick({0xffc2d2u, 0xfdfbf5u, 0xbfe4dcu}));
            Label(r, x, 0.03f, 0, 0.15f, 0xe0506a);
            return;
        }
        r.m.Ink(r.dice.Pick({0xfff4e2u, 0xffc8d6u, 0x8a5238u, 0xf3cf8cu}), Surface::Satin)
            .Rod({x, 0, z}, {x, high, z}, wide / 2, wide / 2 - 0.01f, 8);
        r.m.Ink(0xe8394a, Surface::Gloss).Ball({x, high + 0.02f, z}, Vec3{0.032f}, 5, 3);
    });
}

void Vegetables(Row& r) {
    SideBySide(r, 0.62f, 0.7f, 0.05f, [&](float x, float wide) {
        // The crate is closed on top; the balls reach from 0.06 to 0.26, and only what rises above
        // 0.14 shows.
        Block(r, x, wide, 0.14f, 0xc8935c);
        const Color color =
            r.dice.Pick({0xee4b3au, 0xffb52eu, 0x8ccf4eu, 0x9a6ac8u, 0xff8f3au, 0xcfe89au});
        for (float u : {-0.32f, 0.f, 0.32f})
            r.m.Ink(color, Surface::Satin)
                .Ball({x + u * wide, 0.16f, r.deep / 2}, {0.11f, 0.1f, r.deep * 0.42f}, 5, 3);
    });
}

void Meat(Row& r) {
    SideBySide(r, 0.2f, 0.3f, 0.12f, [&](float x, float wide) {
        // Wide ones are a single large piece, narrow ones a string of three. The pieces of the
        // string reach 0.17 of the height either way from centres 0.3 apart, so they join.
        if (wide > 0.25f) {
            r.m.Ink(0xb8604a, Surface::Satin)
                .Ball({x, r.high * 0.5f, r.deep / 2}, {wide / 2, r.high * 0.42f, 0.1f}, 6, 4);
            return;
        }
        for (float up : {0.2f, 0.5f, 0.8f})
            r.m.Ink(0xd8785a, Surface::Gloss)
                .Ball({x, r.high * up, r.deep / 2}, {0.05f, r.high * 0.17f, 0.05f}, 5, 3);
    });
}

void Fish(Row& r) {
    // A bed along the whole row; the fish, reaching down to 0.07, sink 0.03 into it.
    Block(r, 0, r.wide, 0.1f, 0xeaf6fc);
    SideBySide(r, 0.16f, 0.2f, 0.06f, [&](float x, float) {
        r.m.Ink(r.dice.Pick({0x8fb0c8u, 0xe8806au, 0x6f8fb0u}), Surface::Gloss)
            .Ball({x, 0.12f, r.deep * 0.55f}, {0.06f, 0.05f, r.deep * 0.36f}, 5, 4);
        // The tail, in the ink of the body: it starts inside it and widens towards the back.
        r.m.Rod({x, 0.12f, r.deep * 0.24f}, {x, 0.12f, r.deep * 0.08f}, 0.01f, 0.07f, 4, false);
    });
}

void TeaTins(Row& r) {
    SideBySide(r, 0.15f, 0.19f, 0.08f, [&](float x, float wide) {
        const float high = r.high * r.dice.Between(0.5f, 0.75f), z = r.deep / 2;
        r.m.Ink(r.dice.Pick({0x5f8f4au, 0x8a3a34u, 0xd9b45au, 0x2f5a4au}), Surface::Gloss)
            .Rod({x, 0, z}, {x, high, z}, wide / 2, wide / 2, 5);
        Sheet(r.m.Ink(0xfff6e0), x - 0.035f, high * 0.2f, 0.07f, high * 0.5f, z + wide / 2);
    });
}

void Medicine(Row& r) {
    SideBySide(r, 0.12f, 0.24f, 0.03f, [&](float x, float wide) {
        const float high = r.high * r.dice.Between(0.45f, 0.8f);
        // White stands twice in the list to come up more often.
        Block(r, x, wide, high, r.dice.Pick({0xfdfbf5u, 0xfdfbf5u, 0xd8f0e4u, 0xd8ecf8u}));
        Label(r, x, wide, high * 0.3f, high * 0.25f,
              r.dice.Pick({0x2f9f8au, 0xe5605au, 0x4f8fd0u, 0xf0a83au}));
    });
}

void Toys(Row& r) {
    SideBySide(r, 0.26f, 0.34f, 0.08f, [&](float x, float wide) {
        const Color color = r.dice.Pick(kBright);
        const float z = r.deep / 2;
        // Serves all three kinds for their first part; the other blocks and the wheels change it
        // afterwards.
        r.m.Ink(color, Surface::Gloss);
        switch (r.dice.Next() % 3) {
        case 0:
            r.m.Ball({x, 0.13f, z}, Vec3{0.13f}, 7, 5);
            break;
        case 1: // blocks
            r.m.Box({x - 0.12f, 0, z - 0.06f}, {x, 0.12f, z + 0.06f}, kHidden);
            r.m.Ink(r.dice.Pick(kBright), Surface::Gloss)
                .Box({x, 0, z - 0.06f}, {x + 0.12f, 0.12f, z + 0.06f}, kHidden);
            r.m.Ink(r.dice.Pick(kBright), Surface::Gloss)
                .Box({x - 0.06f, 0.12f, z - 0.06f}, {x + 0.06f, 0.24f, z + 0.06f}, kHidden);
            break;
        default: // a car
            r.m.Box({x - wide / 2, 0.03f, z - 0.06f}, {x + wide / 2, 0.11f, z + 0.06f}, kHidden);
            r.m.Box({x - wide / 4, 0.11f, z - 0.05f}, {x + wide / 4, 0.19f, z + 0.05f}, kHidden);
            // Only the wheels in front; with a radius of 0.04 at y = 0.04 they touch the shelf.
            for (float u : kSides)
                r.m.Ink(0x3a3d48).Rod({x + u * wide * 0.28f, 0.04f, z + 0.05f},
                                      {x + u * wide * 0.28f, 0.04f, z + 0.08f}, 0.04f, 0.04f, 6);
        }
    });
}

void Paints(Row& r) {
    SideBySide(r, 0.17f, 0.26f, 0.05f, [&](float x, float wide) {
        const Color color = r.dice.Pick(kBright);
        // Wide things are boxes that show the colour on a label, narrow ones tins in that colour,
        // at most 0.24 high.
        if (wide > 0.22f) {
            Block(r, x, wide, r.high * 0.4f, 0x8a94a4);
            Label(r, x, wide * 0.5f, r.high * 0.1f, r.high * 0.2f, color);
            return;
        }
        const float z = r.deep / 2, high = std::min(r.high * 0.7f, 0.24f);
        r.m.Ink(color, Surface::Gloss).Rod({x, 0, z}, {x, high, z}, wide / 2, wide / 2, 7);
    });
}

void FoldedClothes(Row& r) {
    SideBySide(r, 0.34f, 0.4f, 0.08f, [&](float x, float wide) {
        // Two to four pieces, 0.058 thick and laid 0.062 apart, so a slit of 0.004 parts them.
        const int count = 2 + int(r.dice.Next() % 3);
        for (int i = 0; i < count; ++i)
            Block(r, x, wide, 0.058f, r.dice.Pick(kBright), 0.062f * float(i));
    });
}

void Shoes(Row& r) {
    SideBySide(r, 0.26f, 0.26f, 0.1f, [&](float x, float) {
        const Color color =
            r.dice.Pick({0xe5584au, 0x3f8fd0u, 0x4a3a34u, 0xffc23au, 0xfdfbf5u, 0xf59bbbu});
        for (float s : kSides) {
            const float u = x + s * 0.065f;
            r.m.Ink(color, Surface::Gloss)
                .Ball({u, 0.04f, r.deep * 0.55f}, {0.05f, 0.06f, r.deep * 0.42f}, 4, 3);
            r.m.Box({u - 0.04f, 0.03f, r.deep * 0.12f}, {u + 0.04f, 0.13f, r.deep * 0.5f}, kHidden);
        }
    });
}

void Stationery(Row& r) {
    SideBySide(r, 0.16f, 0.34f, 0.06f, [&](float x, float wide) {
        if (wide > 0.22f) {
            for (int i = 0; i < 2; ++i)
                Block(r, x, wide, 0.07f, r.dice.Pick(kBright), 0.075f * float(i));
            return;
        }
        const float z = r.deep / 2;
        // The pens reach from 0.1 to 0.25 and the pot ends at 0.13, so their lower ends are inside
        // it.
        for (int i = -1; i < 2; ++i)
            Sheet(r.m.Ink(r.dice.Pick(kBright)), x + 0.04f * float(i) - 0.013f, 0.1f, 0.026f, 0.15f,
                  z);
        r.m.Ink(r.dice.Pick(kBright), Surface::Satin)
            .Box({x - 0.07f, 0, z - 0.06f}, {x + 0.07f, 0.13f, z + 0.06f}, kHidden);
    });
}

void Records(Row& r) {
    SideBySide(r, 0.3f, 0.3f, 0.07f, [&](float x, float wide) {
        const Local lean(r.m, Move({x, 0.01f, r.deep * 0.5f}) * Tilt(8));
        Sheet(r.m.Ink(r.dice.Pick(kBright)), -wide / 2, 0, wide, wide, 0);
        // Sleeve, disc and its middle end at 0, 0.006 and 0.01, each before the last.
        r.m.Ink(0x33303c, Surface::Gloss).Rod({0, 0.15f, 0}, {0, 0.15f, 0.006f}, 0.11f, 0.11f, 9);
        r.m.Ink(r.dice.Pick(kBright)).Rod({0, 0.15f, 0}, {0, 0.15f, 0.01f}, 0.04f, 0.04f, 6);
    });
}

void Cameras(Row& r) {
    SideBySide(r, 0.2f, 0.26f, 0.14f, [&](float x, float wide) {
        const float z = r.deep * 0.4f;
        r.m.Ink(r.dice.Pick({0x3a3d48u, 0x8a5a3au, 0xb9c1ceu}), Surface::Satin)
            .Box({x - wide / 2, 0, z - 0.05f}, {x + wide / 2, 0.15f, z + 0.05f}, kHidden);
        r.m.Box({x - 0.05f, 0.15f, z - 0.03f}, {x + 0.05f, 0.19f, z + 0.03f}, kHidden);
        r.m.Ink(0x2a2c38, Surface::Gloss)
            .Rod({x, 0.08f, z + 0.05f}, {x, 0.08f, z + 0.12f}, 0.055f, 0.05f, 8);
    });
}

void Crockery(Row& r) {
    SideBySide(r, 0.13f, 0.24f, 0.09f, [&](float x, float wide) {
        const Color color = r.dice.Pick({0xfdfbf5u, 0xd8402eu, 0x3f5f90u, 0xe8d0a8u});
        const float z = r.deep / 2, high = wide > 0.19f ? 0.17f : 0.11f;
        r.m.Ink(color, Surface::Gloss).Rod({x, 0, z}, {x, high, z}, wide * 0.32f, wide * 0.5f, 7);
    });
}

void Parcels(Row& r) {
    SideBySide(r, 0.26f, 0.5f, 0.06f, [&](float x, float wide) {
        const float high = r.high * r.dice.Between(0.4f, 0.85f);
        Block(r, x, wide, high, r.dice.Pick({0xd8a870u, 0xc8935cu, 0xe2bd8au}));
        Label(r, x, 0.03f, 0, high, 0xf6efe0);
        // Left of the ribbon, which lies on the same plane: it ends 0.11 of the width from the
        // middle, 0.029 on a parcel 0.26 wide, and the ribbon takes only 0.015.
        Label(r, x - wide * 0.26f, wide * 0.3f, high * 0.5f, high * 0.3f, 0xfdfbf5);
    });
}

void Prizes(Row& r) {
    SideBySide(r, 0.28f, 0.36f, 0.12f, [&](float x, float wide) {
        const float z = r.deep / 2, y = wide * 0.42f;
        r.m.Ink(r.dice.Pick({0xff9ab8u, 0x9fd4f4u, 0xffe28au, 0xc8a8f0u, 0xa8e8b0u}))
            .Ball({x, y, z}, {wide / 2, y, r.deep * 0.4f}, 6, 3);
        // Ears go before the eyes, as they use the body's ink.
        for (float s : kSides) Sheet(r.m, x + s * wide * 0.28f - 0.035f, y * 1.6f, 0.07f, 0.13f, z);
        // The eyes lie at the foremost depth of the body, whose half depth is `deep * 0.4`.
        for (float s : kSides)
            Sheet(r.m.Ink(0x2a2c38), x + s * 0.05f - 0.014f, y * 1.1f, 0.028f, 0.035f,
                  z + r.deep * 0.4f);
    });
}

void Helmets(Row& r) {
    SideBySide(r, 0.34f, 0.4f, 0.1f, [&](float x, float wide) {
        const float z = r.deep / 2, y = 0.1f;
        r.m.Ink(0xe8dcc0).Rod({x, 0, z}, {x, y, z}, wide / 2, wide / 2, 9);
        r.m.Ink(r.dice.Pick({0xe0402eu, 0xe0402eu, 0xffc23au}), Surface::Gloss)
            .Rod({x, y, z}, {x, y + 0.02f, z}, 0.17f, 0.17f, 9);
        // Centred on top of the brim, so only the upper half of the ball shows as the crown.
        r.m.Ball({x, y + 0.02f, z}, {0.13f, 0.14f, 0.14f}, 8, 4);
    });
}

} // namespace art::town::wares

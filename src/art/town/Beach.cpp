// The sand and the harbour.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

namespace {

// Builds the beach and the harbour beside it. Shore directs the work: BeachToys and Shore itself
// fill one Building with toys, towels, parasols and the beach house, while Palm draws straight
// into the site's mesh. The harbour and its lighthouse go into a second Building. Both are
// modelled in world coordinates and added with no offset, after their last piece is in. Things on
// the sand ask s.land for the height under them, while the harbour is built on level 0, and solid
// boxes are given to the site separately from the shapes.
void Palm(Site& s, float x, float z, uint32_t seed) {
    Chance dice(seed);
    Mesh& m = s.Open(x, z).mesh[Solid];
    const float y = s.land.Height(x, z), high = dice.Between(4.6f, 6),
                turn = dice.Between(0, 6.28f);
    const Vec3 foot{x, y - 0.2f, z}, lean{std::cos(turn), 0, std::sin(turn)};
    Vec3 top = foot;
    // Five rods make the trunk, with points reckoned from the foot so that no error adds up. The
    // lean grows with the square of t: 0.32 at three fifths of the height, 0.9 at the top. A rod
    // starts 0.008 thicker than the one below it ends, which leaves a small ring at the joint.
    for (int i = 0; i < 5; ++i) {
        const float t = float(i + 1) / 5;
        const Vec3 next = foot + Vec3{0, high * t, 0} + lean * (0.9f * t * t);
        m.Ink(i % 2 ? 0xb08a62 : 0xa07c58)
            .Rod(top, next, 0.2f - 0.022f * float(i), 0.17f - 0.022f * float(i), 8, false);
        top = next;
    }
    for (int i = 0; i < 10; ++i) { // fronds: folded strips that hang
        const float a = turn + 2 * kPi * float(i) / 10, drop = i % 2 ? 1.5f : 0.7f;
        const Vec3 out{std::cos(a), 0, std::sin(a)}, side{-out.z, 0, out.x};
        // At t = 1 the terms in 0.75 cancel, so the tip hangs exactly drop below the crown and 2.5
        // out from it. With a drop of 0.7 the frond first rises by about 0.1, near t = 0.26.
        auto spine = [&](float t) {
            return top + out * (2.5f * t) + Vec3{0, 0.75f * t - (0.75f + drop) * t * t, 0};
        };
        for (int k = 0; k < 4; ++k) {
            // The 0.12 lets a frond start about 0.15 wide to either side instead of at a point,
            // and the tip is set to 0.02. The w1 of one piece is the w0 of the next, so the pieces
            // join without a gap.
            const float t0 = float(k) / 4, t1 = float(k + 1) / 4,
                        w0 = 0.4f * std::sin(kPi * std::min(0.12f + t0, 1.f)),
                        w1 = k == 3 ? 0.02f : 0.4f * std::sin(kPi * std::min(0.12f + t1, 1.f));
            for (float q : {-1.f, 1.f}) {
                const Vec3 p0 = spine(t0), p1 = spine(t1),
                           e0 = p0 + side * (q * w0) - Vec3{0, w0 * 0.45f, 0},
                           e1 = p1 + side * (q * w1) - Vec3{0, w1 * 0.45f, 0};
                m.Ink(q > 0 ? 0x5fb45a : 0x78c866);
                // The same four corners in both windings, so that the leaf has a face above and
                // one below. The outer edges lie lower than the spine by 0.45 of the width, which
                // makes the fold.
                m.Quad(p0, p1, e1, e0);
                m.Quad(e0, e1, p1, p0);
            }
        }
    }
    for (int i = 0; i < 3; ++i)
        m.Ink(0x9a6a44).Ball(top + Vec3{0.17f * std::cos(2.1f * float(i)), -0.16f,
                                        0.17f * std::sin(2.1f * float(i))},
                             {0.13f, 0.14f, 0.13f}, 6, 4);
    s.Box({x - 0.2f, y, z - 0.2f}, {x + 0.2f, y + 3, z + 0.2f});
}

// What people leave on the sand: rings, boards, castles, a net to play over.
void BeachToys(Site& s, Building& b) {
    Mesh& m = b.solid;
    const Color tones[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb};
    // The third number is an index into tones and has to stay below 5.
    for (auto [x, z, k] : {std::tuple{31.f, -249.f, 0},
                           {69.f, -250.f, 1},
                           {-34.f, -254.f, 2},
                           {89.f, -253.f, 4},
                           {-78.f, -256.f, 3},
                           {134.f, -254.f, 1}}) { // swimming rings
        // Raised by the radius of the tube, so that the ring rests on the sand.
        const float y = s.land.Height(x, z) + 0.13f;
        for (int i = 0; i < 10; ++i) {
            const float a = kPi * float(i) / 5, e = kPi * float(i + 1) / 5;
            m.Ink(i % 2 ? pal::kWhite : tones[k], Surface::Gloss)
                .Rod({x + 0.42f * std::cos(a), y, z + 0.42f * std::sin(a)},
                     {x + 0.42f * std::cos(e), y, z + 0.42f * std::sin(e)}, 0.13f, 0.13f, 7, false);
        }
    }
    for (int i = 0; i < 6; ++i) { // surfboards in a rack
        const float x = 74 + 0.55f * float(i), z = -244.6f, y = s.land.Height(x, z);
        // The centre is 1.05 up and the half height 1.15, so the board's lower end is 0.1 deep in
        // the sand. The white ball is moved 0.012 towards the water and comes through on that face
        // as a stripe.
        m.Ink(tones[i % 5], Surface::Gloss).Ball({x, y + 1.05f, z}, {0.24f, 1.15f, 0.05f}, 12, 8);
        m.Ink(pal::kWhite, Surface::Gloss)
            .Ball({x, y + 1.05f, z - 0.012f}, {0.06f, 1.1f, 0.05f}, 8, 6);
    }
    // One height, from under the middle of the bar, keeps the rack level; the posts start 0.2
    // lower to reach the sand where it slopes.
    const float ry = s.land.Height(75.4f, -244.6f);
    m.Ink(pal::kWood)
        .Rod({73.6f, ry + 0.9f, -244.5f}, {77.2f, ry + 0.9f, -244.5f}, 0.035f, 0.035f, 6);
    for (float x : {73.6f, 77.2f})
        m.Rod({x, ry - 0.2f, -244.5f}, {x, ry + 1.3f, -244.5f}, 0.045f, 0.045f, 6);
    s.Box({73.5f, ry, -244.8f}, {77.3f, ry + 2, -244.4f}, Layer::Furniture);
    { // a sand castle
        const float x = 33, z = -253.4f, y = s.land.Height(x, z);
        m.Ink(0xe6cf9a).Box({x - 0.55f, y - 0.1f, z - 0.55f}, {x + 0.55f, y + 0.22f, z + 0.55f},
                            kNoBottom);
        for (float u : {-0.5f, 0.5f})
            for (float w : {-0.5f, 0.5f})
                m.Rod({x + u, y - 0.1f, z + w}, {x + u, y + 0.42f, z + w}, 0.17f, 0.13f, 8);
        m.Rod({x, y + 0.2f, z}, {x, y + 0.62f, z}, 0.24f, 0.16f, 9);
        m.Ink(0xe5483a).Rod({x, y + 0.6f, z}, {x, y + 0.86f, z}, 0.01f, 0.01f, 4);
        m.Box({x, y + 0.76f, z - 0.005f}, {x + 0.15f, y + 0.86f, z + 0.005f});
        m.Ink(0x3f8fe0, Surface::Satin)
            .Rod({x + 0.9f, y, z}, {x + 0.9f, y + 0.22f, z}, 0.1f, 0.13f, 9);
    }
    { // volleyball
        const float x = 6, z0 = -258, z1 = -249, y0 = s.land.Height(x, z0),
                    y1 = s.land.Height(x, z1);
        // Each post starts in its own ground but both end at y0 + 2.5, and the net hangs from y0
        // too, so it stays level on sloping sand. The comma keeps the box inside the loop, which
        // has no braces.
        for (auto [z, y] : {std::pair{z0, y0}, {z1, y1}})
            m.Ink(pal::kSteel, Surface::Satin)
                .Rod({x, y - 0.3f, z}, {x, y0 + 2.5f, z}, 0.05f, 0.05f, 7),
                s.Box({x - 0.1f, y, z - 0.1f}, {x + 0.1f, y + 2.3f, z + 0.1f});
        m.Ink(pal::kWhite);
        for (int i = 0; i < 5; ++i)
            m.Box({x - 0.008f, y0 + 1.5f + 0.23f * float(i), z0},
                  {x + 0.008f, y0 + 1.53f + 0.23f * float(i), z1});
        for (float z = z0 + 0.45f; z < z1; z += 0.45f)
            m.Box({x - 0.006f, y0 + 1.5f, z - 0.01f}, {x + 0.006f, y0 + 2.45f, z + 0.01f});
        m.Ink(0xffd84a, Surface::Satin)
            .Ball({x - 2.4f, s.land.Height(x - 2.4f, -252) + 0.13f, -252}, {0.14f, 0.14f, 0.14f},
                  10, 6);
    }
    { // the beach house: a deck under a straw roof, with tables
        // The floor follows the ground at the landward edge. The planks reach 1 metre down, to
        // cover the gap where the sand falls away towards the water.
        const float x0 = -98, x1 = -88, z0 = -250.8f, z1 = -245.2f,
                    y = s.land.Height(-93, z1) + 0.12f;
        m.Ink(0xd8a870);
        for (int i = 0; i < 10; ++i)
            m.Ink(i % 2 ? 0xd8a870 : 0xcf9c62)
                .Box({x0 + float(i), y - 1, z0}, {x0 + float(i) + 1, y, z1}, kNoBottom);
        s.Box({x0, y - 1, z0}, {x1, y, z1}, Layer::Ground);
        // Centre and half sizes of the ramp: it climbs from y - 1 to y over 1.8 metres, just like
        // the quad drawn below.
        s.Ramp({-93, y - 0.5f, z0 - 0.9f}, {5, 0.5f, 0.9f}, 0);
        m.Ink(0xcf9c62).Quad({x0, y, z0}, {x1, y, z0}, {x1, y - 1, z0 - 1.8f},
                             {x0, y - 1, z0 - 1.8f});
        for (float x : {x0 + 0.2f, -93.f, x1 - 0.2f})
            for (float z : {z0 + 0.2f, z1 - 0.2f})
                m.Ink(pal::kDarkWood).Rod({x, y, z}, {x, y + 2.78f, z}, 0.09f, 0.08f, 7),
                    s.Box({x - 0.1f, y, z - 0.1f}, {x + 0.1f, y + 2.6f, z + 0.1f});
        // The roof is modelled round its own origin in a Building of its own, then moved over the
        // middle of the deck. The posts are 2.78 high and so end inside it, as it sits at 2.6.
        Building roof;
        Carpenter k(roof);
        k.Hip({0, 0, 0}, (x1 - x0) / 2, (z1 - z0) / 2, 1.9f, 2.4f, 0xd9b45a, 0.7f, 0.12f);
        b.Add(roof, Move({(x0 + x1) / 2, y + 2.6f, (z0 + z1) / 2}));
        Carpenter c(b);
        c.Box({x0 + 0.6f, y, z1 - 1.1f}, {x1 - 4, y + 0.95f, z1 - 0.6f}, 0x4fb0dc);
        c.Box({x0 + 0.5f, y + 0.95f, z1 - 1.2f}, {x1 - 3.9f, y + 1.0f, z1 - 0.5f}, pal::kWhite);
        s.Box({x0 + 0.5f, y, z1 - 1.2f}, {x1 - 3.9f, y + 1, z1 - 0.5f}, Layer::Furniture);
        for (int i = 0; i < 4; ++i) {
            const float x = x0 + 1.5f + 2.35f * float(i);
            m.Ink(0xf05a3c, Surface::Lamp)
                .Ball({x, y + 2.1f, z0 + 0.2f}, {0.19f, 0.24f, 0.19f}, 10, 6);
            m.Rod({x, y + 2.3f, z0 + 0.2f}, {x, y + 2.77f, z0 + 0.2f}, 0.012f, 0.012f, 4, false);
            // Tables stand under the first and the last lantern; the middle stays open from the
            // ramp to the bar.
            if (i == 0 || i == 3) {
                c.Box({x - 0.6f, y + 0.34f, z0 + 1.3f}, {x + 0.6f, y + 0.4f, z0 + 2.1f},
                      pal::kWood);
                for (float u : {-0.5f, 0.5f})
                    c.Box({x + u - 0.05f, y, z0 + 1.6f}, {x + u + 0.05f, y + 0.34f, z0 + 1.8f},
                          pal::kDarkWood);
                s.Box({x - 0.6f, y, z0 + 1.3f}, {x + 0.6f, y + 0.4f, z0 + 2.1f}, Layer::Furniture);
            }
        }
        s.Lamp({-93, y + 2.2f, -248}, 0xffd9a0, 120, 9, false);
    }
}

} // namespace

void Shore(Site& s) {
    Building b;
    Carpenter c(b);
    BeachToys(s, b);
    // The seed comes from the place, so a palm keeps its shape when others are added. The 900
    // keeps it positive, as a negative float has no defined conversion to unsigned: -232 gives
    // 668.
    for (float x : {-232.f, -206.f, -178.f, -152.f, -126.f, -104.f, -80.f, -54.f, -32.f, -6.f, 8.f,
                    30.f, 90.f, 106.f, 132.f, 150.f})
        Palm(s, x, -239.6f, uint32_t(x + 900));
    // steps from the promenade to the sand
    for (float x : {-45.f, -20.f, 20.f, 62.f, 120.f, 165.f}) {
        // The sand lies below level 0 here, so -y is the climb: ground at -1.5 asks for steps 1.5
        // high.
        const float y = s.land.Height(x, -241.2f);
        Steps(s, {x, y, -241.2f}, 0, x > 60 && x < 64 ? 4.f : 3.f, 2.6f, -y, 0xe0d8c8);
    }
    for (float z : {-243.5f})
        Steps(s, {83.6f, s.land.Height(84.6f, z + 2), z + 2}, -90, 2.6f, 1.6f,
              -s.land.Height(84.6f, z + 2), 0xe0d8c8);
    const Color tones[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb};
    int k = 0;
    // The counter k is shared with parasol, which reads it before it calls towel. With k at 0 the
    // shade has tone 0 and its towel tone 2; then k moves on. The towels of the party come first,
    // so their number shifts the colours of the rest.
    auto towel = [&](float x, float z) {
        const float y = s.land.Height(x, z);
        const Color tone = tones[(k++ + 2) % 5];
        b.solid.Ink(tone).Box({x + 0.5f, y + 0.005f, z - 1}, {x + 1.3f, y + 0.03f, z + 0.9f});
        b.solid.Ink(Lighter(tone, 0.5f))
            .Box({x + 0.5f, y + 0.03f, z - 1}, {x + 1.3f, y + 0.05f, z - 0.6f});
    };
    auto parasol = [&](float x, float z) {
        const float y = s.land.Height(x, z);
        b.solid.Ink(pal::kWhite)
            .Rod({x, y - 0.2f, z}, {x + 0.12f, y + 2.87f, z}, 0.028f, 0.028f, 6, false);
        // So high that the view passes below.
        Ring shade[] = {FlatRing({x + 0.1f, y + 2.31f, z}, 1.35f, 1.35f),
                        FlatRing({x + 0.1f, y + 2.35f, z}, 1.4f, 1.4f),
                        FlatRing({x + 0.12f, y + 2.87f, z}, 0.03f, 0.03f)};
        for (Ring& r : shade) r.pleat = 0.035f;
        shade[1].crease = true;
        b.solid.Ink(tones[k % 5]).Loft(shade, 16);
        // Just the pole blocks the way; the shade starts at 2.31 and gets no box.
        s.Box({x - 0.05f, y, z - 0.05f}, {x + 0.08f, y + 2, z + 0.05f}, Layer::Furniture);
        towel(x, z);
    };
    // The party's own parasols and grills are bodies of the game.
    for (const Point& p : s.plan.points)
        if (p.id.starts_with("BeachBBQManager.ParasolSet")) towel(p.at.x, p.at.z);
    // The sine scatters the row between z -250 and -255 without dice, so it comes out the same at
    // each start.
    for (float x : {-260.f, -232.f, -205.f, -170.f, -140.f, -110.f, -84.f, -62.f, -30.f, -8.f, 12.f,
                    84.f, 96.f, 110.f, 130.f, 142.f, 158.f, 172.f})
        parasol(x, -250 - 5 * std::abs(std::sin(x)));
    // The gaps in x leave room for the beach house (-98 to -88) and the volleyball net (6). The
    // test is made before the sine moves a parasol by up to 3 metres.
    for (float x = -252; x < 176; x += 14.3f) // a second row, nearer to the water
        if (x < -104 || (x > -84 && x < -2) || (x > 10 && x < 30) || x > 72)
            parasol(x + 3 * std::sin(x), -258.5f + 2 * std::cos(x * 1.7f));
    b.solid.Ink(0xffffff, Surface::Satin)
        .Ball({28, s.land.Height(28, -253) + 0.3f, -253}, {0.3f, 0.3f, 0.3f}, 12, 8);
    { // a guard's high chair
        const float x = 100, z = -258, y = s.land.Height(x, z);
        // The legs lean inwards, from 0.6 off the middle on the sand to 0.36 under the seat. The
        // back rest is on the landward side, so the guard faces the water.
        for (float u : {-0.6f, 0.6f})
            for (float w : {-0.6f, 0.6f})
                b.solid.Ink(pal::kWhite)
                    .Rod({x + u, y - 0.2f, z + w}, {x + u * 0.6f, y + 2.2f, z + w * 0.6f}, 0.05f,
                         0.05f, 5, false);
        c.Box({x - 0.5f, y + 2.2f, z - 0.5f}, {x + 0.5f, y + 2.28f, z + 0.5f}, 0xe5483a);
        c.Box({x - 0.5f, y + 2.28f, z + 0.42f}, {x + 0.5f, y + 3.1f, z + 0.5f}, 0xe5483a);
        c.Box({x - 0.8f, y + 4.0f, z - 0.8f}, {x + 0.8f, y + 4.06f, z + 0.8f}, pal::kWhite);
        for (float u : {-0.45f, 0.45f})
            b.solid.Ink(pal::kWhite)
                .Rod({x + u, y + 2.2f, z + 0.45f}, {x + u, y + 4, z + 0.45f}, 0.03f, 0.03f, 5,
                     false);
        s.Box({x - 0.6f, y, z - 0.6f}, {x + 0.6f, y + 2.2f, z + 0.6f}, Layer::Furniture);
    }
    for (float x = -48; x < 176; x += 24) PlaceBench(s, x + 7, -234.4f, 180);
    s.Sign(s.Open(56, -236), "beach", "", {57.2f, 2.0f, -237.6f}, 0, 0.7f, 0.06f);
    for (float x : {55.7f, 58.7f})
        b.solid.Ink(pal::kWood).Rod({x, 0, -237.66f}, {x, 2.7f, -237.66f}, 0.06f, 0.06f, 6);
    s.Add(s.Open(50, -250), b, {0, 0, 0}, 0);
    // harbour
    Building h;
    Carpenter q(h);
    for (float x = 184; x < 240; x += 7)
        h.solid.Ink(0x3a4458, Surface::Satin)
            .Rod({x, -0.1f, -261.2f}, {x, 0.5f, -261.2f}, 0.2f, 0.24f, 9),
            s.Box({x - 0.2f, 0, -261.4f}, {x + 0.2f, 0.5f, -261}, Layer::Furniture);
    Chance dice(6);
    for (int i = 0; i < 16; ++i) {
        // i % 8 is the column and i / 8, a whole division, the row. Crate 9 stands at 213.5,
        // -252.05 and is 1 metre high, as 9 divides by 3; the solid box repeats the same sum.
        const float x = 212 + 1.5f * float(i % 8), z = -253.3f + 1.25f * float(i / 8);
        q.Box({x, 0, z}, {x + 1.1f, 0.5f + 0.5f * float(i % 3 == 0), z + 0.9f},
              dice.Pick({0x5aa9c4u, 0xf2a33au, 0xe5e0d4u, 0x67b558u}));
        s.Box({x, 0, z}, {x + 1.1f, 0.5f + 0.5f * float(i % 3 == 0), z + 0.9f}, Layer::Furniture);
    }
    const Vec2 l = s.plan.FindThing("lighthouse").rect.Middle();
    // Six drums of 1.9 end at 11.4, where the gallery begins, and the upper radius of one is the
    // lower radius of the next. With another count or height, the parts above have to move too.
    for (int i = 0; i < 6; ++i)
        h.solid.Ink(i % 2 ? 0xe5483a : 0xfdfbf5)
            .Rod({l.x, 1.9f * float(i), l.y}, {l.x, 1.9f * float(i + 1), l.y},
                 1.75f - 0.12f * float(i), 1.75f - 0.12f * float(i + 1), 18, false);
    h.solid.Ink(0x3a4458).Rod({l.x, 11.4f, l.y}, {l.x, 11.7f, l.y}, 1.6f, 1.6f, 18);
    h.solid.Ink(0xfff3c0, Surface::Lamp)
        .Rod({l.x, 11.7f, l.y}, {l.x, 13.1f, l.y}, 0.75f, 0.75f, 12, false);
    h.solid.Ink(0xe5483a).Rod({l.x, 13.1f, l.y}, {l.x, 14.3f, l.y}, 1.1f, 0.05f, 14);
    s.Block({l.x, 6, l.y}, {1.6f, 6, 1.6f}, 0, Layer::Wall);
    // Halfway up the glass, which runs from 11.7 to 13.1.
    s.Lamp({l.x, 12.4f, l.y}, 0xfff0c0, 2500, 60, false);
    s.Add(s.Open(l.x, l.y), h, {0, 0, 0}, 0);
    for (float x : {188.f, 204.f, 222.f, 238.f}) Lamp(s, x, -260, 0);
    for (float z : {-270.f, -284.f}) Lamp(s, 241.3f, z, 90);
}

} // namespace art::town

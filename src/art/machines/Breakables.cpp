/*
 * Builds things that can break, each in two forms: Whole, the unbroken shape in one mesh, and
 * Pieces, the same shape as hidden separate bodies. Piece is the one way in: it draws a fragment
 * once and copies it into Whole, so the two forms match. Slab cuts walls and roofs into such
 * fragments and lets the caller add doors and windows to each; curved and loose fragments call
 * Piece themselves. Solid shapes for the unbroken state go onto Whole last, along with the
 * HouseBreak note on the root that every model here carries.
 */
#include "art/machines/Breakables.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kPane = 0x6fb4d8;

struct Rubble {
    Model v;
    int count = 0;

    Rubble() {
        v.Part("Whole");
        // Only the whole form is visible at first. Both parts must exist before the first Piece,
        // which hangs its fragment under one and adds to the other.
        v.Part("Pieces").hidden = true;
    }
    // One body, drawn where it stands.
    void Piece(Vec3 middle, const std::function<void(Node&)>& draw) {
        // Fragments are numbered in the order they are made. The middle becomes the fragment's
        // origin, so it should lie near its centre of mass for a natural tumble.
        Node& p = v.Part("Piece[" + std::to_string(count++) + "]", middle, "Pieces");
        {
            // Lets draw work in model coordinates while the mesh ends up around its own origin.
            // Draw has to use the plain mesh: dye and clear are not copied into Whole.
            Local at(p.plain, Move(-middle));
            draw(p);
        }
        p.colliders.push_back({Collider::Hull, {0}, {0}, {0}});
        Node& whole = v["Whole"];
        // Labels point to vertices by number, and the fragment's vertices go behind those Whole
        // already has: with 500 there, a label at 12 becomes 512. So this must run before the Add
        // below. The loop works on copies and leaves the fragment's own labels as they are.
        for (Label l : p.labels) {
            l.first += uint32_t(whole.plain.vertices.size());
            whole.labels.push_back(std::move(l));
        }
        // Undoes the shift to the origin, so the copy in Whole stands where it was drawn.
        Local at(whole.plain, Move(middle));
        whole.plain.Add(p.plain);
    }

    // A wall or a roof in a plane (x across, y up, its outside towards +z), cracked into cells that
    // fit into each other.
    using Dress = std::function<void(Node&, int column, int row, Vec2 low, Vec2 high)>;
    // The plane's x is centred on the slab and its y starts at the foot, so a roof or wall is
    // placed by the middle of its lower edge. Without a dress the cells stay bare.
    void Slab(const Mat4& plane, float width, float height, float thick, int columns, int rows,
              Color outside, Color inside, const Dress& dress = {}) {
        auto corner = [&](int c, int r) {
            // The shift depends only on the corner's indices and the slab's size, not on chance:
            // the cells that share a corner all get the same point, and so the cracks fit. Slabs
            // of equal size crack alike.
            const float a = 12.9f * float(c) + 78.2f * float(r) + 3.7f * width + 5.1f * height,
                        reach = 0.16f;
            // Corners inside the slab move by up to 0.16 of a cell; those on the border stay on
            // it, so the outline remains a true rectangle. With a width of 3 and two columns the
            // middle crack strays at most 0.24 from the centre.
            const float x = float(c) + (c && c < columns ? reach * std::sin(a * 7.3f) : 0),
                        y = float(r) + (r && r < rows ? reach * std::cos(a * 3.1f) : 0);
            return Vec2{width * (x / float(columns) - 0.5f), height * y / float(rows)};
        };
        for (int r = 0; r < rows; ++r)
            for (int c = 0; c < columns; ++c) {
                const Vec2 o[] = {corner(c, r), corner(c + 1, r), corner(c + 1, r + 1),
                                  corner(c, r + 1)};
                const Vec2 middle = (o[0] + o[1] + o[2] + o[3]) * 0.25f;
                Piece(Apply(plane, {middle.x, middle.y, 0}), [&](Node& n) {
                    Local at(n.plain, plane);
                    // A skin of 0.02 in the inside colour, the rest in the outside colour. At a
                    // thickness of 0.18 that is -0.09 to -0.07 and -0.07 to 0.09, so the two
                    // layers meet without a gap.
                    n.plain.Ink(inside).Prism(o, -thick / 2, 0.02f - thick / 2);
                    n.plain.Ink(outside).Prism(o, 0.02f - thick / 2, thick / 2);
                    // From here on z = 0 is the outer face, which is what Window and Door expect.
                    Local face(n.plain, Move({0, 0, thick / 2}));
                    // The dress gets the straight bounds of the cell, not the cracked ones, so
                    // windows stay in line however the cracks run.
                    if (dress)
                        dress(n, c, r,
                              {width * (float(c) / float(columns) - 0.5f),
                               height * float(r) / float(rows)},
                              {width * (float(c + 1) / float(columns) - 0.5f),
                               height * float(r + 1) / float(rows)});
                });
            }
    }
    // Comes last and once: it moves the model out and leaves this object empty. The move is
    // written out because the model is a member, which a return would otherwise copy.
    Model Done(Vec3 size, Vec3 middle) {
        v["Whole"].Solid(size, middle);
        v.Root().Note("component", "HouseBreak");
        return std::move(v);
    }
};

// x and y are the middle of the pane. Frame, pane and bar stand out by 0.045, 0.055 and 0.065, and
// the sill by 0.11, so no two faces share a depth and flicker.
void Window(Mesh& m, float x, float y, float w, float h, Color frame = kWhite) {
    m.Ink(frame, Surface::Satin)
        .RoundBox({x - w / 2 - 0.06f, y - h / 2 - 0.06f, -0.02f},
                  {x + w / 2 + 0.06f, y + h / 2 + 0.06f, 0.045f}, 0.015f);
    m.Ink(kPane, Surface::Window).Box({x - w / 2, y - h / 2, 0}, {x + w / 2, y + h / 2, 0.055f});
    m.Ink(frame, Surface::Satin).Box({x - 0.02f, y - h / 2, 0}, {x + 0.02f, y + h / 2, 0.065f});
    m.Box({x - w / 2 - 0.10f, y - h / 2 - 0.10f, 0}, {x + w / 2 + 0.10f, y - h / 2 - 0.04f, 0.11f});
}
// x is the middle and the foot is at y = 0, so it only suits cells of the lowest row.
void Door(Mesh& m, float x, float w, float h, Color c) {
    m.Ink(kWhite, Surface::Satin)
        .Box({x - w / 2 - 0.07f, 0, -0.02f}, {x + w / 2 + 0.07f, h + 0.07f, 0.04f});
    m.Ink(c, Surface::Satin).Box({x - w / 2, 0, 0}, {x + w / 2, h, 0.06f});
    m.Ink(kPane, Surface::Window)
        .Box({x - w * 0.28f, h * 0.55f, 0.01f}, {x + w * 0.28f, h * 0.86f, 0.07f});
    m.Ink(0xf5c542, Surface::Gloss).Ball({x + w * 0.36f, h * 0.46f, 0.09f}, Vec3{0.035f}, 8, 6);
}

// Moves out first and turns after, so half is the distance from the building's centre whatever the
// yaw. Callers pass half the depth less half the thickness, which puts the outer face at the full
// size.
Mat4 Wall(float yaw, float half) { return Turn(yaw) * Move({0, 0, half}); } // 180: the front

} // namespace

Model BreakShop() {
    Rubble b;
    constexpr float W = 3.0f, D = 2.6f, H = 3.2f, T = 0.18f;
    const Color cream = 0xf6e6cb, in = 0xdccbb0;
    // The front is turned by 180, so column 0 comes out on the +x side: the door, at -0.75 in the
    // wall, stands at x = 0.75 in the model.
    b.Slab(Wall(180, D / 2 - T / 2), W, H, T, 2, 2, cream, in,
           [&](Node& n, int c, int r, Vec2 lo, Vec2 hi) {
               const float x = (lo.x + hi.x) / 2;
               if (r == 0 && c == 0) Door(n.plain, x, 0.80f, 1.52f, 0x7a5038);
               if (r == 0 && c == 1) Window(n.plain, x, 0.85f, 0.95f, 0.95f);
           });
    b.Slab(Wall(0, D / 2 - T / 2), W, H, T, 2, 2, cream, in);
    // The side walls are two thicknesses narrower and fit between front and back, so the corners
    // do not overlap.
    for (float s : kSides)
        b.Slab(Wall(s * 90, W / 2 - T / 2), D - 2 * T, H, T, 1, 2, cream, in,
               [&](Node& n, int, int r, Vec2, Vec2) {
                   if (r == 0) Window(n.plain, 0, 0.90f, 0.80f, 0.80f);
               });
    // The tilt lays the slab down with its outside up and its height running from z = 1.45 to
    // -1.45. Raised by half its thickness, it rests exactly on the walls.
    b.Slab(Move({0, H + 0.11f, 1.45f}) * Tilt(-90), 3.3f, 2.9f, 0.22f, 2, 1, 0xdb6f57, 0xb85a48);
    b.Piece({0, 2.62f, -1.42f}, [&](Node& n) {
        n.plain.Ink(kWhite, Surface::Satin)
            .RoundBox({-1.25f, 2.36f, -1.47f}, {1.25f, 2.86f, -1.31f}, 0.03f);
        Words(n, "もも商店", 0.34f, 0xb8283c, kWhite, Move({0, 2.44f, -1.474f}) * Turn(180));
    });
    b.Piece({0, 2.02f, -1.62f}, [&](Node& n) { // a striped awning
        constexpr int Stripes = 10;
        // Ten stripes of 0.29 side by side, from -1.45 to 1.45. Each has a sloping strip and a
        // hanging flap; all of them belong to one fragment and fall together.
        for (int i = 0; i < Stripes; ++i) {
            const float x = -1.45f + 2.9f * float(i) / Stripes, w = 2.9f / Stripes;
            n.plain.Ink(i % 2 ? kWhite : Color(0xf2685c));
            Beam(n.plain, {x + w / 2, 2.22f, -1.30f}, {x + w / 2, 1.94f, -1.95f}, w, 0.035f);
            n.plain.Box({x, 1.80f, -1.965f}, {x + w, 1.96f, -1.935f});
        }
    });
    // The box ends at the walls, z = -1.3; the awning sticks out of it and does not block.
    return b.Done({3.0f, 3.4f, 2.6f}, {0, 1.7f, 0});
}

Model BreakOffice() {
    Rubble b;
    constexpr float W = 5.0f, D = 4.4f, H = 9.0f, T = 0.24f;
    const Color blue = 0xcfe4f5, in = 0xb4c4d4;
    auto panes = [&](Node& n, int, int r, Vec2 lo, Vec2 hi) {
        const float x = (lo.x + hi.x) / 2, w = hi.x - lo.x;
        // Window width leaves 0.45 of wall on each side but stops at 1.5: a cell of 2.5 would
        // allow 1.6 and gets 1.5.
        Window(n.plain, x, lo.y + 1.25f, std::min(w - 0.9f, 1.5f), 1.15f);
        // A ledge between storeys, not on the ground floor. It spans the whole cell, so
        // neighbouring ledges join into one band.
        if (r) n.plain.Ink(0x8a95a8).Box({lo.x, lo.y + 0.24f, 0}, {hi.x, lo.y + 0.38f, 0.05f});
    };
    b.Slab(Wall(180, D / 2 - T / 2), W, H, T, 2, 4, blue, in,
           [&](Node& n, int c, int r, Vec2 lo, Vec2 hi) {
               if (r == 0 && c == 1)
                   Door(n.plain, (lo.x + hi.x) / 2, 1.1f, 1.85f, 0x3f78c4);
               else
                   panes(n, c, r, lo, hi);
           });
    b.Slab(Wall(0, D / 2 - T / 2), W, H, T, 2, 4, blue, in, panes);
    for (float s : kSides)
        b.Slab(Wall(s * 90, W / 2 - T / 2), D - 2 * T, H, T, 1, 4, blue, in, panes);
    b.Slab(Move({0, H + 0.15f, 2.35f}) * Tilt(-90), 5.3f, 4.7f, 0.30f, 2, 1, 0x9aa8ba, 0x808c9e);
    // The tank stands on the roof slab, whose top is at 9 + 0.30. Its legs reach 0.2 up and its
    // body starts at 0.14, so they overlap.
    b.Piece({1.2f, 9.75f, 0.6f}, [&](Node& n) { // a water tank
        Local at(n.plain, Move({1.2f, 9.30f, 0.6f}));
        Lathe(n.plain.Ink(kWhite, Surface::Satin),
              {{0.62f, 0.14f}, {0.66f, 0.20f}, {0.66f, 0.86f}, {0.50f, 1.02f}, {0, 1.08f}}, 16);
        for (float x : kSides)
            for (float z : kSides)
                n.plain.Ink(0x6a7086).Box({x * 0.42f - 0.05f, 0, z * 0.42f - 0.05f},
                                          {x * 0.42f + 0.05f, 0.2f, z * 0.42f + 0.05f});
    });
    // Column 1 of the turned front wall is at x = -1.25, so this sign hangs over the door; its
    // lower edge, 2.02, clears the door frame at 1.92.
    b.Piece({-1.25f, 2.35f, -2.42f}, [&](Node& n) {
        n.plain.Ink(0x3f78c4, Surface::Satin)
            .RoundBox({-2.2f, 2.02f, -2.50f}, {-0.3f, 2.52f, -2.19f}, 0.03f);
        Words(n, "ビル", 0.34f, kWhite, 0x3f78c4, Move({-1.25f, 2.10f, -2.504f}) * Turn(180));
    });
    return b.Done({5.0f, 9.3f, 4.4f}, {0, 4.65f, 0});
}

Model BreakHouse() {
    Rubble b;
    constexpr float W = 5.0f, D = 4.0f, H = 2.9f, T = 0.20f, Rise = 1.55f, Over = 0.42f;
    const Color cream = 0xfff1d6, in = 0xe0cfae, tiles = 0x5b8cc0;
    // A single row, so each crack runs from floor to eaves: the door in the middle fragment and a
    // window on either side.
    b.Slab(Wall(180, D / 2 - T / 2), W, H, T, 3, 1, cream, in,
           [&](Node& n, int c, int, Vec2 lo, Vec2 hi) {
               const float x = (lo.x + hi.x) / 2;
               if (c == 1)
                   Door(n.plain, x, 0.95f, 2.0f, 0x8a5a3c);
               else
                   Window(n.plain, x, 1.45f, 0.95f, 1.0f);
           });
    b.Slab(Wall(0, D / 2 - T / 2), W, H, T, 2, 2, cream, in,
           [&](Node& n, int, int r, Vec2 lo, Vec2 hi) {
               if (r == 0) Window(n.plain, (lo.x + hi.x) / 2, 0.85f, 0.8f, 0.6f);
           });
    for (float s : kSides) {
        b.Slab(Wall(s * 90, W / 2 - T / 2), D - 2 * T, H, T, 2, 1, cream, in,
               [&](Node& n, int c, int, Vec2 lo, Vec2 hi) {
                   if (c == 0) Window(n.plain, (lo.x + hi.x) / 2, 1.45f, 0.8f, 0.9f);
               });
        // The triangle above each side wall is one fragment, in the wall's own plane raised by H.
        // Its base takes the full depth, as it also closes the tops of the front and back walls at
        // the corners.
        b.Piece({s * (W / 2 - T / 2), H + Rise * 0.35f, 0}, [&](Node& n) { // the gable
            const Mat4 plane = Wall(s * 90, W / 2 - T / 2) * Move({0, H, 0});
            Local at(n.plain, plane);
            const Vec2 o[] = {{-D / 2, 0}, {D / 2, 0}, {0, Rise}};
            n.plain.Ink(in).Prism(o, -T / 2, 0.02f - T / 2);
            n.plain.Ink(cream).Prism(o, 0.02f - T / 2, T / 2);
            Local face(n.plain, Move({0, 0, T / 2}));
            n.plain.Ink(kWhite, Surface::Satin)
                .Rod({0, 0.62f, 0}, {0, 0.62f, 0.05f}, 0.27f, 0.27f, 16);
            n.plain.Ink(kPane, Surface::Window)
                .Rod({0, 0.62f, 0}, {0, 0.62f, 0.06f}, 0.21f, 0.21f, 16);
        });
    }
    // With a rise of 1.55 over 2.0 the slope is about 37.8 degrees. The run is the slanted length,
    // 2.53, plus 0.42 of overhang, about 2.95.
    const float slope = std::atan2(Rise, D / 2), run = std::hypot(Rise, D / 2) + Over;
    for (float s : kSides) // two roofs of tiles, from the eaves to the ridge
        b.Slab(
            Turn(s > 0 ? 0.f : 180.f) * Move({0, H + Rise + 0.09f, 0}) *
                Tilt(-90 + slope * 180 / kPi) * Tilt(0, 0, 180) * Move({0, 0, 0}),
            W + 0.7f, run, 0.16f, 2, 1, tiles, 0xc8b48c, [&](Node& n, int, int, Vec2 lo, Vec2 hi) {
                for (int row = 0; row < 6; ++row) {
                    // The courses are spread over the whole run, which works because the slab has
                    // a single row; with more, each fragment would draw them all. They are 0.49
                    // apart and 0.45 high, so a thin line of roof shows between them.
                    const float y = run * (float(row) + 0.5f) / 6;
                    n.plain.Ink(row % 2 ? Lighter(tiles, 0.12f) : Darker(tiles, 0.08f))
                        .Box({lo.x + 0.02f, y - run / 13, 0}, {hi.x - 0.02f, y + run / 13, 0.035f});
                }
            });
    // The foot at 3.55 is below the middle of the roof slab, which is at about 3.65 where the
    // chimney's lower side meets it, so no gap shows.
    b.Piece({1.5f, 4.3f, 0.9f}, [&](Node& n) {
        n.plain.Ink(0xb8705a).Box({1.25f, 3.55f, 0.65f}, {1.75f, 4.75f, 1.15f});
        n.plain.Ink(0x8a5244).Box({1.19f, 4.75f, 0.59f}, {1.81f, 4.90f, 1.21f});
    });
    return b.Done({5.0f, 3.6f, 4.0f}, {0, 1.8f, 0});
}

Model BreakSilos() {
    Rubble b;
    auto silo = [&](Vec3 at, float k) {
        const float R = 1.10f * k, H = 5.2f * k, Dome = 0.95f * k;
        constexpr int Staves = 6, Steps = 4;
        // Makes one curved fragment: profile gives radius and height for t from 0 at the bottom to
        // 1 at the top, and paint a colour for each row of cells.
        auto shell = [&](int s, int rows, const std::function<Vec2(float)>& profile, Vec3 middle,
                         const std::function<Color(int)>& paint, bool hatch) {
            b.Piece(middle, [&](Node& n) {
                Skinning skin(rows + 1, Steps + 1);
                for (int r = 0; r <= rows; ++r)
                    for (int c = 0; c <= Steps; ++c) {
                        // Stave s ends at the angle where s + 1 begins, so neighbours share an
                        // edge and the last closes the ring.
                        const float a = 2 * kPi * (float(s) + float(c) / Steps) / Staves;
                        const Vec2 q = profile(float(r) / float(rows));
                        skin.At(r, c) = at + Vec3{q.x * std::sin(a), q.y, q.x * std::cos(a)};
                    }
                skin.Draw([&](int r, int) {
                    return Skinning::Cell{&n.plain, paint(r), Surface::Satin, 0.10f * k, 0xa88a78};
                });
                // The hatch faces -z, at 180 degrees. That is where stave 2 ends, which covers 120
                // to 180, so the hatch breaks away with that stave.
                if (!hatch) return;
                Local door(n.plain, Move(at + Vec3{0, 0, -R}) * Turn(180));
                n.plain.Ink(0x7a5038, Surface::Satin)
                    .RoundBox({-0.36f * k, 0, -0.10f}, {0.36f * k, 1.5f * k, 0.06f}, 0.03f);
                n.plain.Ink(0xf5c542, Surface::Gloss)
                    .Ball({0.24f * k, 0.75f * k, 0.08f}, Vec3{0.05f * k}, 8, 6);
            });
        };
        // Two rings of six staves, each half the height. The middle is set at 0.9 of the radius,
        // near the shell itself and not on the silo's axis. Rows 2 and 5 of each ring are white,
        // so the bands repeat evenly across the joint.
        for (int tier = 0; tier < 2; ++tier)
            for (int s = 0; s < Staves; ++s) {
                const float a = 2 * kPi * (float(s) + 0.5f) / Staves, low = H * 0.5f * float(tier);
                shell(
                    s, 6,
                    [&](float t) {
                        return Vec2{R, low + t * H * 0.5f};
                    },
                    at + Vec3{R * 0.9f * std::sin(a), low + H * 0.25f, R * 0.9f * std::cos(a)},
                    [](int r) { return r % 3 == 2 ? kWhite : Color(0xc8503e); },
                    tier == 0 && s == 2);
            }
        for (int s = 0; s < Staves; ++s) {
            const float a = 2 * kPi * (float(s) + 0.5f) / Staves;
            shell(
                s, 4,
                [&](float t) {
                    // The 0.98 stops just short of the pole: the top ring keeps a radius of about
                    // 0.036 at full size, so the cells there do not shrink to nothing. The foot is
                    // 5 percent wider than the wall and hangs over it.
                    return Vec2{R * 1.05f * std::cos(t * kPi / 2 * 0.98f),
                                H + Dome * std::sin(t * kPi / 2)};
                },
                at + Vec3{R * 0.5f * std::sin(a), H + Dome * 0.5f, R * 0.5f * std::cos(a)},
                [](int) { return Color(0xe8ecf0); }, false);
        }
    };
    silo({0, 0, 0}, 1);
    silo({2.5f, 0, 0.4f}, 0.86f);
    Node& whole = b.v["Whole"];
    // Written out by hand from R, H and Dome: 1.10 wide and about 5.2 + 0.95 high, and for the
    // small silo the same times 0.86. A change of size or place above must be made here too.
    whole.colliders.push_back({Collider::Pill, {0, 3.0f, 0}, {0}, {1.1f, 6.1f, 0}});
    whole.colliders.push_back({Collider::Pill, {2.5f, 2.6f, 0.4f}, {0}, {0.95f, 5.3f, 0}});
    b.v.Root().Note("component", "HouseBreak");
    return std::move(b.v);
}

Model BreakCampFire() {
    Rubble b;
    for (int i = 0; i < 6; ++i) {
        const float a = kPi / 3 * float(i), s = std::sin(a), c = std::cos(a);
        // The head lies 0.06 beyond the axis on the far side, so the six logs cross near the top
        // and lean on each other.
        const Vec3 foot{0.46f * s, 0.07f, 0.46f * c}, head{-0.06f * s, 0.66f, -0.06f * c};
        b.Piece((foot + head) * 0.5f, [&](Node& n) {
            n.plain.Ink(i % 2 ? 0x8a6248 : 0x9a7050).Rod(foot, head, 0.085f, 0.070f, 9);
            const Vec3 d = Normalize(head - foot);
            // A thin pale disc, 0.006 beyond the end of the log, shows the cut wood.
            n.plain.Ink(0xe8c890).Rod(head, head + d * 0.006f, 0.058f, 0.058f, 9);
        });
    }
    for (int i = 0; i < 9; ++i) {
        // Sines of the index make the ring uneven, yet the same on each build.
        const float a = 2 * kPi * float(i) / 9, r = 0.66f + 0.03f * std::sin(5.f * float(i));
        const Vec3 at{r * std::sin(a), 0.08f, r * std::cos(a)};
        b.Piece(at, [&](Node& n) {
            n.plain.Ink(i % 3 ? 0x9c968e : 0xb0aaa2)
                .Ball(at, Vec3{0.14f, 0.10f, 0.12f} * (0.9f + 0.12f * std::sin(3.f * float(i))), 8,
                      6);
        });
    }
    // Hangs on Whole and is not a Piece, so no flame lies among the fragments.
    Node& fire = b.v.Part("Fire", {0, 0.10f, 0}, "Whole");
    for (int i = 0; i < 7; ++i) {
        // Flame 0 is the tall one in the middle; the others stand 0.12 out. Steps of 2.4 radians,
        // about 137 degrees, keep them from lining up, and their heights stay between 0.32 and
        // 0.52.
        const float a = 2.4f * float(i), r = i ? 0.12f : 0,
                    high = i ? 0.42f + 0.10f * std::sin(4.f * float(i)) : 0.80f,
                    w = i ? 0.085f : 0.15f;
        Local at(fire.plain, Move({r * std::sin(a), 0, r * std::cos(a)}));
        Lathe(fire.plain.Ink(0xff7a20, Surface::Lamp),
              {{w * 0.6f, 0}, {w, high * 0.22f}, {w * 0.62f, high * 0.55f}, {0, high}}, 9);
    }
    // Replaces the ink by height, pale at the foot and orange above, so it must come after the
    // last flame is drawn. Only the middle flame rises past 0.55, where the ramp ends.
    for (Vertex& q : fire.plain.vertices)
        q.color = Mixed(0xfff2a0, 0xff6a20, Ramp(0.05f, 0.55f, q.pos.y));
    b.v.Part("Light", {0, 0.8f, 0}, "Whole").Note("light", "ffb060 6");
    // As the flames stretch upwards they get thinner, and the other way round, so the fire seems
    // to keep its volume.
    b.v.Moves(
        "burn .8 loop\n  Fire by 0 1 1 1  .25 .92 1.12 1.06  .5 1.05 .92 .95  .75 .96 1.08 1\n");
    Node& whole = b.v["Whole"];
    whole.colliders.push_back({Collider::Pill, {0, 0.4f, 0}, {0}, {0.6f, 0.8f, 0}});
    b.v.Root().Note("component", "HouseBreak");
    // The model is a member of a local object, so without the move it would be copied.
    return std::move(b.v);
}

} // namespace art

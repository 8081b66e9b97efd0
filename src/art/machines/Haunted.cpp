// The haunted house's front, and the four seats inside. The game knows the seats by their names.
#include "art/machines/Rides.h"

#include <stdexcept>

namespace art {

namespace {

constexpr Color kWall = 0x7a5f9a, kNight = 0x473a68, kTrim = 0xb99ad8, kBone = 0xf4ecd8,
                kGold = 0xf5c542, kWood = 0x8a5a48, kGhostly = 0xf6f4ff;

void Ghost(Mesh& m, float s) { // s: height
    m.Ink(kGhostly, Surface::Satin);
    std::vector<Ring> rings;
    // x is the height and y the half width, as shares of s; the depth is 0.8 of the width.
    const Vec2 line[] = {{0, 0.36f},     {0.16f, 0.30f}, {0.50f, 0.27f},
                         {0.78f, 0.25f}, {0.94f, 0.15f}, {1.0f, 0.01f}};
    for (Vec2 l : line) {
        rings.push_back(FlatRing({0, l.x * s, 0}, l.y * s, l.y * s * 0.8f));
        // The folds are deepest at the hem, 0.16 * 0.5 = 0.08, fall to 0.16 * 0.34 = 0.054 at the
        // second ring and are gone from half the height up, so the face stays smooth.
        rings.back().pleat = 0.16f * std::max(0.f, 0.5f - l.x);
    }
    m.Loft(rings, 20);
    Eyes(m, {0, 0.70f * s, 0.19f * s}, 0.085f * s, 0.055f * s, 0x2f2a48);
    m.Ink(0xe87a9a, Surface::Ink)
        .Ball({0, 0.55f * s, 0.205f * s}, Vec3{0.045f, 0.055f, 0.02f} * s, 8, 5);
    for (float e : kSides)
        m.Ink(kGhostly, Surface::Satin)
            .Ball({e * 0.29f * s, 0.46f * s, 0.05f * s}, Vec3{0.09f, 0.06f, 0.06f} * s, 8, 5);
}

void Pumpkin(Mesh& m, float r) { // with a face towards +z
    m.Ink(0xff9a3c, Surface::Gloss);
    std::vector<Ring> rings;
    // Seven rings go from pole to pole in steps of 30 degrees. The height is 0.78 r (1 - cos a),
    // so the gourd stands on y = 0 and is 1.56 r tall: 0.97 for r = 0.62. The stalk starts at 1.5
    // r, inside the flesh.
    for (int i = 0; i <= 6; ++i) {
        const float a = kPi * float(i) / 6;
        rings.push_back(
            FlatRing({0, r * 0.78f * (1 - std::cos(a)), 0}, r * std::sin(a), r * std::sin(a)));
        rings.back().pleat = 0.07f;
    }
    m.Loft(rings, 20);
    m.Ink(0x6a9a4a).Rod({0, r * 1.5f, 0}, {r * 0.08f, r * 1.85f, 0}, r * 0.12f, r * 0.09f, 6);
    m.Ink(0xffe07a, Surface::Lamp);
    for (float s : kSides)
        m.Ball({s * r * 0.34f, r * 0.98f, r * 0.86f}, {r * 0.15f, r * 0.17f, r * 0.12f}, 6, 4);
    m.Ball({0, r * 0.52f, r * 0.90f}, {r * 0.36f, r * 0.11f, r * 0.10f}, 9, 4);
}

} // namespace

// 20 m wide; the entrance, 2 m wide, is the mouth of a big friendly ghost. Stands before a plain
// wall, facing +z.
Model HauntedFront() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(kWall);
    // Three boxes leave an opening 2.6 wide and 2.9 high, which the two door leaves of 1.3 each
    // fill further down.
    m.Box({-10, 0, -0.3f}, {-1.3f, 7.2f, 0});
    m.Box({1.3f, 0, -0.3f}, {10, 7.2f, 0});
    m.Box({-1.3f, 2.9f, -0.3f}, {1.3f, 7.2f, 0});
    m.Ink(kTrim, Surface::Satin);
    for (float y : {0.f, 3.9f, 7.0f}) {
        for (float s : kSides)
            m.RoundBox({s > 0 ? 2.9f : -10.1f, y, -0.1f}, {s > 0 ? 10.1f : -2.9f, y + 0.28f, 0.14f},
                       0.05f);
    }
    for (float x : {-9.6f, -5.7f, 5.7f, 9.6f})
        m.RoundBox({x - 0.28f, 0, 0}, {x + 0.28f, 7.2f, 0.22f}, 0.06f);
    for (float x : {-7.7f, 7.7f}) // crooked windows, shutters hanging
        for (float y : {1.5f, 4.9f}) {
            // While w lives, all that goes into m is in the window's own space, so glass, bars,
            // sills and shutter lean together. The shutter's own tilt is added to that: 5 - 14 =
            // -9 degrees on the right.
            Local w(m, Move({x, y, 0.02f}) * Tilt(0, 0, x > 0 ? 5 : -4));
            m.Ink(0xffe27a, Surface::Window).Box({-0.75f, 0, 0}, {0.75f, 1.5f, 0.05f});
            m.Ink(kNight, Surface::Satin);
            m.Box({-0.05f, 0, 0.04f}, {0.05f, 1.5f, 0.09f}),
                m.Box({-0.75f, 0.7f, 0.04f}, {0.75f, 0.8f, 0.09f});
            m.RoundBox({-0.92f, -0.14f, 0}, {0.92f, 0.02f, 0.18f}, 0.04f),
                m.RoundBox({-0.92f, 1.48f, 0}, {0.92f, 1.66f, 0.16f}, 0.04f);
            Local loose(m, Move({x > 0 ? 0.85f : -0.85f, 0.75f, 0.12f}) *
                               Tilt(0, 0, x > 0 ? -14 : 12));
            m.Ink(0x5a4a80, Surface::Satin).Box({-0.36f, -0.75f, 0}, {0.36f, 0.75f, 0.06f});
        }
    for (float x : {-7.7f, 7.7f}) { // pointed roofs, one of them bent
        std::vector<Ring> roof;
        // The rings slide sideways by lean on their way up from 9 to 12. The gold ball has to use
        // the same x + lean, or it would float beside the tip.
        const float lean = x > 0 ? 1.1f : -0.5f;
        for (Vec2 l : {Vec2{7.2f, 2.6f}, Vec2{7.5f, 2.45f}, Vec2{9.0f, 1.35f}, Vec2{10.8f, 0.55f},
                       Vec2{12.0f, 0.04f}})
            roof.push_back(FlatRing({x + lean * Ramp(9, 12, l.x), l.x, -0.2f}, l.y, l.y * 0.6f));
        m.Ink(kNight, Surface::Satin).Loft(roof, 10);
        m.Ink(kGold, Surface::Gloss).Ball({x + lean, 12.05f, -0.2f}, {0.16f, 0.20f, 0.16f}, 8, 6);
    }
    { // the ghost above and around the door
        std::vector<Ring> body;
        // Height, then half width; the depth is 0.36 of that. The body starts at 2.75, at the top
        // of the doorway, and the two rods below stand beside it like legs, so the way in stays
        // open.
        for (Vec2 l : {Vec2{2.75f, 2.3f}, Vec2{3.4f, 2.65f}, Vec2{5.2f, 2.55f}, Vec2{6.9f, 2.2f},
                       Vec2{8.0f, 1.5f}, Vec2{8.5f, 0.8f}, Vec2{8.65f, 0.1f}})
            body.push_back(FlatRing({0, l.x, 0}, l.y, l.y * 0.36f));
        m.Ink(kGhostly, Surface::Satin).Loft(body, 28, true);
        for (float s : kSides) {
            m.Rod({s * 1.75f, 0, 0.12f}, {s * 1.95f, 3.1f, 0.12f}, 0.50f, 0.62f, 14);
            m.Ball({s * 2.75f, 4.0f, 0.5f}, {0.72f, 0.46f, 0.46f}, 12, 8);
        }
        Eyes(m, {0, 6.3f, 0.72f}, 0.78f, 0.52f, 0x2f2a48);
        m.Ink(0xff9ab8, Surface::Satin);
        for (float s : kSides) m.Ball({s * 1.45f, 5.45f, 0.76f}, {0.34f, 0.20f, 0.10f}, 10, 5);
        m.Ink(0xd8587a, Surface::Satin);
        std::vector<Vec3> lip;
        // Half an ellipse over the door, from x = 1.32 round to -1.32, with its top at 2.45 + 0.95
        // = 3.4. There the body is 2.65 * 0.36 = 0.954 deep, so z = 0.96 keeps the lip just in
        // front.
        for (int i = 0; i <= 12; ++i)
            lip.push_back({1.32f * std::cos(kPi * float(i) / 12),
                           2.45f + 0.95f * std::sin(kPi * float(i) / 12), 0.96f});
        m.Tube(lip, 0.17f, 8);
    }
    for (float s : kSides) {
        // The part's origin is the outer edge of the opening and the leaf reaches from there to
        // the middle, so a turn about y swings it on its hinge. The solid is centred half a leaf
        // away, at 0.65, to cover it.
        Node& d =
            v.Part(s < 0 ? "DoorL" : "DoorR", {s * 1.3f, 0, -0.12f}).Note("door", "turn y 95");
        d.plain.Ink(0x5a3a4a, Surface::Satin)
            .Box({s < 0 ? 0.f : -1.3f, 0, -0.05f}, {s < 0 ? 1.3f : 0.f, 2.9f, 0.05f});
        d.plain.Ink(kGold, Surface::Gloss)
            .Ball({s * -1.12f, 1.15f, 0.09f}, {0.07f, 0.07f, 0.07f}, 8, 6);
        d.Solid({1.3f, 2.9f, 0.1f}, {s * -0.65f, 1.45f, 0});
        // Size, then centre: 8.7 about 5.65 covers 1.3 to 10 and leaves the doorway free. The
        // second one stands round the ghost's leg, from 1.3 to 2.3.
        v.Root()
            .Solid({8.7f, 7.2f, 0.3f}, {s * 5.65f, 3.6f, -0.15f})
            .Solid({1, 3.1f, 0.9f}, {s * 1.8f, 1.55f, 0.12f});
        // The mesh follows m.frame by itself, but the solid belongs to the root: its centre is
        // taken through the frame here and its size must be handed over, equal to the scale in
        // force. Call it while the Local that places the pumpkin is alive.
        const auto put = [&](float size) {
            Pumpkin(m, 0.62f);
            v.Root().Solid(Vec3{1, 0.95f, 1} * size, Apply(m.frame, {0, 0.475f, 0}));
        };
        Local side(m, Move({s * 4.2f, 0, 0.9f}) * Turn(s * -14));
        put(1);
        Local top(m, Move({s * 1.05f, 0, 0.35f}) * Mat4::Scaling(Vec3{0.6f}));
        put(0.6f);
    }
    Words(v.Part("Sign", {0, 4.05f, 1.0f}, {}, {-3, 0, 0}), "おばけやしき", 0.62f, 0xfff4d0,
          0x6a3f7a);
    Ghost(v.Part("Ghost", {4.3f, 4.4f, 0.9f}).plain, 1.7f);
    Mesh& bats = v.Part("Bats", {-4.3f, 5.3f, 1.2f}).plain;
    for (int i = 0; i < 3; ++i) {
        Local at(bats, Move({-0.9f + 0.9f * float(i), 0.5f * float(i % 2), 0.2f * float(i)}));
        bats.Ink(0xa48ae0, Surface::Satin).Ball({0}, {0.17f, 0.15f, 0.15f}, 9, 6);
        Eyes(bats, {0, 0.03f, 0.12f}, 0.06f, 0.035f, 0x2a2440);
        for (float s : kSides) {
            bats.Ink(0xc0a8f0, Surface::Satin)
                .Ball({s * 0.10f, 0.15f, 0}, {0.04f, 0.07f, 0.03f}, 6, 4);
            const Vec3 wing[] = {{s * 0.12f, 0.04f, 0},  {s * 0.38f, 0.20f, 0},
                                 {s * 0.60f, 0.08f, 0},  {s * 0.48f, -0.02f, 0},
                                 {s * 0.34f, -0.06f, 0}, {s * 0.14f, -0.05f, 0}};
            std::vector<Vec3> w(std::begin(wing), std::end(wing));
            bats.Fan(w);
            // A fan faces one way. The same outline in reverse order gives the wing its other
            // side.
            std::reverse(w.begin(), w.end());
            bats.Fan(w);
        }
    }
    // A key is a share of the clip's length and three numbers, offsets after at and degrees after
    // turn: at .25 the ghost is 0.5 to the side and 0.5 up. The names must match the parts made
    // above.
    v.Moves("haunt 5 loop\n  Ghost at 0 0 0 0  .25 .5 .5 0  .5 0 .9 0  .75 -.5 .4 0\n  Ghost turn "
            "0 0 20 0  .5 0 -20 0\n  Bats at "
            "0 0 0 0  .2 .5 .4 .3  .5 -.3 -.3 .5  .8 -.6 .3 0\n");
    return v;
}

// Picks a seat by its exact name and throws on any other, the empty one included. Whatever the
// seat, the model gets a part called SitPosition, which carries the place, and where needed the
// turn, of whoever sits there.
Model HauntedSeat(std::string_view which) {
    Model v;
    Mesh& m = v.Root().plain;
    const auto sit = [&](Vec3 hips) { v.Part("SitPosition", hips); };
    if (which == "ObakeIsu") { // a throne with a face and clawed arms
        m.Ink(0x7a4a7e, Surface::Satin)
            .RoundBox({-0.36f, 0.30f, -0.32f}, {0.36f, 0.46f, 0.18f}, 0.05f);
        m.Ink(0xe87a9a, Surface::Satin)
            .RoundBox({-0.30f, 0.43f, -0.26f}, {0.30f, 0.52f, 0.17f}, 0.04f);
        std::vector<Ring> back;
        for (Vec2 l : {Vec2{0.34f, 0.38f}, Vec2{0.95f, 0.42f}, Vec2{1.45f, 0.36f},
                       Vec2{1.75f, 0.14f}, Vec2{1.82f, 0.02f}})
            back.push_back(FlatRing({0, l.x, -0.34f}, l.y, 0.075f, 0, 0.4f));
        m.Ink(0x7a4a7e, Surface::Satin).Loft(back, 16, true);
        Eyes(m, {0, 1.42f, -0.275f}, 0.13f, 0.075f, 0x2a2440);
        m.Ink(0x2f2440, Surface::Ink).Ball({0, 1.16f, -0.265f}, {0.16f, 0.07f, 0.02f}, 12, 5);
        m.Ink(kBone, Surface::Gloss);
        for (float x : {-0.09f, -0.03f, 0.03f, 0.09f})
            m.Rod({x, 1.215f, -0.255f}, {x, 1.165f, -0.245f}, 0.022f, 0.004f, 4);
        for (float s : kSides) {
            m.Ink(kGold, Surface::Gloss)
                .Ball({s * 0.36f, 1.62f, -0.34f}, {0.07f, 0.10f, 0.07f}, 9, 6);
            m.Ink(0x9a6a9e, Surface::Satin);
            Pipe(m,
                 {{s * 0.38f, 0.80f, -0.30f}, {s * 0.42f, 0.78f, 0.10f}, {s * 0.40f, 0.72f, 0.34f}},
                 0.055f, 8, 3);
            for (int i = -1; i <= 1; ++i)
                m.Ink(kBone, Surface::Gloss)
                    .Rod({s * 0.40f + 0.04f * float(i), 0.73f, 0.36f},
                         {s * 0.40f + 0.05f * float(i), 0.66f, 0.46f}, 0.022f, 0.008f, 5);
            m.Ink(kWood, Surface::Satin)
                .Rod({s * 0.38f, 0.40f, 0.12f}, {s * 0.38f, 0.76f, 0.12f}, 0.035f, 0.035f, 7);
            for (float z : {-0.28f, 0.14f})
                m.Rod({s * 0.30f, 0, z}, {s * 0.30f, 0.34f, z}, 0.05f, 0.045f, 8);
        }
        sit({0, 0.52f, 0});
        v.Root()
            .Solid({0.8f, 0.5f, 0.7f}, {0, 0.25f, 0})
            .Solid({0.76f, 1.3f, 0.15f}, {0, 1.1f, -0.34f});
    } else if (which == "ObakeKagami") { // whoever sits down at the mirror is behind its glass
        m.Ink(0xe87a9a, Surface::Satin);
        Lathe(m, {{0.22f, 0.38f}, {0.27f, 0.44f}, {0.24f, 0.52f}, {0, 0.54f}}, 18);
        m.Ink(kWood, Surface::Satin);
        Lathe(m, {{0.22f, 0}, {0.20f, 0.04f}, {0.06f, 0.08f}, {0.05f, 0.39f}}, 14);
        // Where the table stands; mirror, candles, ghost and sitter are all placed from it, so
        // they move together. The stool stays at the origin.
        const float z = 0.95f;
        m.Ink(kWood, Surface::Satin)
            .RoundBox({-0.62f, 0, z - 0.05f}, {0.62f, 0.72f, z + 0.38f}, 0.04f);
        m.Ink(kTrim, Surface::Satin)
            .RoundBox({-0.66f, 0.70f, z - 0.08f}, {0.66f, 0.77f, z + 0.40f}, 0.03f);
        {
            // Hoop and Lathe go round the y axis; the tilt by 90 degrees stands them up to face
            // along z. Ring and glass are in different meshes and need the same placement twice.
            // The pane's edge at 0.53 ends within the ring of 0.56.
            Local frame(m, Move({0, 1.42f, z + 0.20f}) * Tilt(90));
            Hoop(m.Ink(kGold, Surface::Gloss), 0.56f, 0.075f, 28, 8);
            Local glass(v.Root().clear, Move({0, 1.42f, z + 0.20f}) * Tilt(90));
            Lathe(v.Root().clear.Ink(0xa8d8ea, Surface::Gloss),
                  {{0, -0.01f}, {0.53f, -0.01f}, {0.53f, 0.01f}, {0, 0.01f}}, 28);
        }
        {
            Local in(m, Move({0.26f, 1.05f, z + 1.05f}) * Turn(180)); // over the shoulder
            Ghost(m, 0.78f);
        }
        for (float s : kSides) {
            m.Ink(kBone, Surface::Satin)
                .Rod({s * 0.50f, 0.77f, z + 0.10f}, {s * 0.50f, 0.99f, z + 0.10f}, 0.035f, 0.035f,
                     8);
            m.Ink(0xffb84a, Surface::Lamp)
                .Ball({s * 0.50f, 1.06f, z + 0.10f}, {0.03f, 0.06f, 0.03f}, 7, 5);
            m.Ink(kGold, Surface::Gloss)
                .Ball({s * 0.30f, 0.42f, z - 0.07f}, {0.03f, 0.03f, 0.03f}, 6, 4);
        }
        // The sitter is at z = 0.95 + 0.60 = 1.55, behind the glass at 1.15, and turned by 180
        // degrees to look back at the stool.
        v.Part("SitPosition", {0, 0.02f, z + 0.60f}, {}, {0, 180, 0});
        // The table's solid ends at 0.8, below the pane, whose lower edge is at 1.42 - 0.53 =
        // 0.89.
        v.Root()
            .Solid({0.5f, 0.5f, 0.5f}, {0, 0.25f, 0})
            .Solid({1.3f, 0.8f, 0.45f}, {0, 0.4f, z + 0.17f}); // one looks through the glass
    } else if (which == "ObakeKanoke") { // an open coffin; one lies in it, head towards -z
        const Vec2 shape[] = {{-0.24f, 1.02f}, {0.24f, 1.02f},   {0.42f, -0.45f},
                              {0.26f, -1.02f}, {-0.26f, -1.02f}, {-0.42f, -0.45f}};
        Skinning box(2, 6, true);
        // Row 0 is the floor, row 1 the rim at 0.46, where the outline is 1.10 times as wide and
        // 1.03 times as long: the shoulder goes from 0.42 to 0.462, which is where the lid is
        // hinged.
        for (int r = 0; r < 2; ++r)
            for (int c = 0; c < 6; ++c)
                box.At(r, c) = {shape[c].x * (1 + 0.10f * float(r)), 0.46f * float(r),
                                shape[c].y * (1 + 0.03f * float(r))};
        box.Draw([&](int, int) {
            return Skinning::Cell{&m, 0x6a4a5a, Surface::Satin, 0.06f, 0xd8587a};
        });
        Plate(m.Ink(0xe87a9a, Surface::Satin), shape, 0.02f, 0.16f);
        m.Ink(kBone, Surface::Satin)
            .RoundBox({-0.20f, 0.15f, -0.94f}, {0.20f, 0.25f, -0.66f}, 0.045f);
        // Its rest pose is open, turned by -68 degrees about the rim at x = 0.46; the 68 in the
        // note takes it back to 0, flat on the coffin.
        Node& lid = v.Part("Lid", {0.46f, 0.47f, 0}, {}, {0, 0, -68}).Note("door", "turn z 68");
        // Shifts the drawing so that the hinge is at the part's origin and the closed lid lies
        // centred over the box. The solid below is not under this frame and repeats the -0.46.
        lid.plain.frame = Move({-0.46f, 0, 0});
        Plate(lid.plain.Ink(0x7a5668, Surface::Satin),
              {{-0.27f, 1.06f},
               {0.27f, 1.06f},
               {0.47f, -0.46f},
               {0.29f, -1.06f},
               {-0.29f, -1.06f},
               {-0.47f, -0.46f}},
              0, 0.09f, 0.03f);
        {
            Local moon(lid.plain, Move({0, 0.09f, -0.35f}));
            Star(lid.plain.Ink(kGold, Surface::Gloss), 0.20f, 0.085f, 5, 0, 0.025f);
        }
        lid.Solid({0.94f, 0.1f, 2.12f}, {-0.46f, 0.05f, 0}); // no view goes through it
        v.Part("SitPosition", {0, 0.16f, -0.05f});
        v.Root().Solid({0.9f, 0.16f, 2.1f}, {0, 0.08f, 0});
        for (float s : kSides) v.Root().Solid({0.06f, 0.46f, 2}, {s * 0.42f, 0.23f, 0});
    } else if (which == "ObakeMokuba") { // a rocking horse with a bony grin
        // The whole horse hangs on this part, whose origin is on the floor between the runners.
        // SitPosition and the solid are attached to it too, so rider and collider swing with the
        // clip.
        Node& rock = v.Part("Rock");
        Mesh& q = rock.plain;
        q.Ink(kBone, Surface::Gloss);
        Along(q,
              {{-0.52f, 0.66f, 0.08f, 0.08f},
               {-0.42f, 0.64f, 0.20f, 0.19f},
               {-0.10f, 0.61f, 0.15f, 0.17f},
               {0.16f, 0.61f, 0.14f, 0.17f},
               {0.34f, 0.64f, 0.18f, 0.19f},
               {0.44f, 0.68f, 0.08f, 0.08f}},
              12, 0);
        Pipe(q, {{0, 0.66f, 0.30f}, {0, 0.94f, 0.46f}, {0, 1.16f, 0.50f}}, 0.14f, 10, 2, 0.09f);
        Along(q,
              {{0.38f, 1.20f, 0.07f, 0.07f},
               {0.48f, 1.20f, 0.12f, 0.12f},
               {0.70f, 1.06f, 0.085f, 0.085f},
               {0.80f, 1.00f, 0.05f, 0.05f}},
              10, 0);
        Eyes(q, {0, 1.21f, 0.57f}, 0.078f, 0.040f, 0xb8283c, {0, 0, 1});
        q.Ink(0x7a5ab0, Surface::Satin);
        for (int i = 0; i < 6; ++i)
            q.Ball({0, 0.80f + 0.10f * float(i), 0.26f + 0.035f * float(i)},
                   {0.035f, 0.085f, 0.08f}, 7, 4);
        Pipe(q, {{0, 0.70f, -0.50f}, {0, 0.76f, -0.70f}, {0, 0.46f, -0.78f}}, 0.06f, 7, 3, 0.015f);
        Along(q.Ink(0xe87a9a, Surface::Satin),
              {{-0.26f, 0.82f, 0.10f, 0.04f},
               {-0.20f, 0.79f, 0.19f, 0.04f},
               {0.08f, 0.78f, 0.18f, 0.04f},
               {0.14f, 0.82f, 0.10f, 0.04f}},
              10, 0);
        q.Ink(kWood, Surface::Satin)
            .Rod({-0.22f, 1.08f, 0.50f}, {0.22f, 1.08f, 0.50f}, 0.022f, 0.022f, 7);
        for (float s : kSides) {
            q.Ink(kBone, Surface::Gloss);
            q.Rod({s * 0.12f, 0.58f, 0.30f}, {s * 0.24f, 0.12f, 0.46f}, 0.06f, 0.035f, 7);
            q.Rod({s * 0.12f, 0.58f, -0.36f}, {s * 0.24f, 0.12f, -0.50f}, 0.06f, 0.035f, 7);
            q.Ink(0x7a5ab0, Surface::Satin);
            // The runner is lowest in the middle, at 0.04, and has a radius of 0.038, so it comes
            // to 0.002 above the floor.
            Pipe(q,
                 {{s * 0.25f, 0.26f, -0.86f},
                  {s * 0.25f, 0.09f, -0.52f},
                  {s * 0.25f, 0.04f, 0},
                  {s * 0.25f, 0.09f, 0.52f},
                  {s * 0.25f, 0.26f, 0.86f}},
                 0.038f, 7, 4);
        }
        v.Part("SitPosition", {0, 0.80f, -0.08f}, "Rock");
        v["Rock"].Solid({0.5f, 0.8f, 1.3f}, {0, 0.45f, 0});
        v.Moves("rock 1.8 loop\n  Rock turn 0 0 0 0  .25 9 0 0  .5 0 0 0  .75 -9 0 0\n");
    } else
        throw std::runtime_error("no such seat");
    return v;
}

} // namespace art

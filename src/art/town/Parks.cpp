// Nakayoshi Park with its playground, and the shrine above it.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

// Builds the park and the shrine grounds at fixed places in the town, with a few spots such as the
// swings and the sandbox read from the plan. Each function gathers its still shapes in one
// Building in world coordinates and adds it at the origin. What bodies run into is given to s in
// separate calls that repeat the same numbers, so the two must be changed together. Swings and the
// rotating stage are models hung on movers instead. The functions do not depend on each other, and
// each has its own seeded dice.
void Nakayoshi(Site& s) {
    for (auto [x, z, yaw] : {std::tuple{-14.4f, -68.f, 90.f},
                             {-14.4f, -78.f, 90.f},
                             {-37.4f, -84.f, 90.f},
                             {-18.f, -96.f, -90.f},
                             {-14.4f, -112.f, -90.f},
                             {-14.4f, -124.f, -90.f},
                             {-37.f, -150.f, 90.f},
                             {-22.f, -164.4f, 0.f}})
        PlaceBench(s, x, z, yaw);
    for (auto [x, z] : {std::pair{-9.2f, -66.f},
                        {-9.2f, -94.f},
                        {-9.2f, -116.f},
                        {-9.2f, -146.f},
                        {-38.2f, -78.f},
                        {-37.6f, -112.f},
                        {-37.6f, -140.f},
                        {-24.f, -57.4f}})
        Lamp(s, x, z, x > -20 ? -90.f : 90.f);
    Building b;
    Carpenter c(b);
    { // the slide; children start at its top, looking south
        // The slide is measured from this point and runs towards -z. Its chute falls from 2.2 at z
        // - 0.6 to 0.3 at z - 4.6.
        const float x = -6, z = -71, top = 2.2f;
        c.Box({x - 0.85f, top - 0.1f, z - 0.6f}, {x + 0.85f, top, z + 0.8f}, 0xffc23a);
        for (float u : {-0.8f, 0.8f})
            for (float w : {-0.55f, 0.75f})
                b.solid.Ink(0x3f8fd0, Surface::Satin)
                    .Rod({x + u, 0, z + w}, {x + u, top + 0.85f, z + w}, 0.05f, 0.05f, 6);
        for (float u : {-0.8f, 0.8f})
            b.solid.Rod({x + u, top + 0.8f, z - 0.55f}, {x + u, top + 0.8f, z + 0.75f}, 0.035f,
                        0.035f, 5);
        b.solid.Ink(0xff6a5a, Surface::Gloss)
            .Quad({x - 0.4f, top, z - 0.6f}, {x + 0.4f, top, z - 0.6f}, {x + 0.4f, 0.3f, z - 4.6f},
                  {x - 0.4f, 0.3f, z - 4.6f});
        // The underside, 0.08 lower, with its corners in the opposite order so that it faces down.
        b.solid.Quad({x + 0.4f, 0.22f, z - 4.6f}, {x + 0.4f, top - 0.08f, z - 0.6f},
                     {x - 0.4f, top - 0.08f, z - 0.6f}, {x - 0.4f, 0.22f, z - 4.6f});
        for (float u : {-0.42f, 0.42f}) {
            const Vec3 p{x + u, top + 0.04f, z - 0.6f}, q{x + u, 0.34f, z - 4.6f};
            b.solid.Ink(0xffc23a, Surface::Satin).Rod(p, q, 0.05f, 0.05f, 6);
        }
        // Its top is at 0.3 like the chute's end, and it begins 0.05 before that end, so the two
        // join without a gap.
        b.solid
            .Ink(0xff6a5a, Surface::Gloss) // it runs out level, on legs
            .Box({x - 0.4f, 0.22f, z - 5.2f}, {x + 0.4f, 0.3f, z - 4.55f});
        for (float u : {-0.35f, 0.35f})
            b.solid.Ink(0x3f8fd0, Surface::Satin)
                .Rod({x + u, 0, z - 5}, {x + u, 0.24f, z - 5}, 0.05f, 0.05f, 6, false);
        // The middle and half size of the chute: 1.25 high with 0.95 up and down gives 0.3 to 2.2,
        // and 2 either way gives its length of 4.
        s.Ramp({x, (top + 0.3f) / 2, z - 2.6f}, {0.5f, (top - 0.3f) / 2, 2}, 0, Layer::Furniture);
        // The platform is Ground, unlike the furniture around it, since children stand on it.
        s.Box({x - 0.85f, top - 0.15f, z - 0.6f}, {x + 0.85f, top, z + 0.8f}, Layer::Ground);
        // The stairs start at z + 4.4 and run 3.6 back, so they arrive at z + 0.8, the platform's
        // rear edge, at its height.
        Steps(s, {x, 0, z + 4.4f}, 180, 1.7f, 3.6f, top, 0x5fc0a0);
        s.out.places.push_back({"Slide end", {x, 0, z - 5.4f}, 180, "park"});
    }
    const Rect sw = s.plan.FindThing("swings").rect;
    // Two slanting legs at each end meet at the bar, 2.5 up. The commas tie each leg's box to the
    // same loop.
    for (float z : {sw.z0 + 0.4f, sw.z1 - 0.4f})
        for (float q : {-1.f, 1.f})
            b.solid.Ink(0x67b558, Surface::Satin)
                .Rod({-5.5f + q * 1.1f, 0, z}, {-5.5f, 2.5f, z}, 0.06f, 0.06f, 6),
                s.Box({-5.5f + q * 1.1f - 0.08f, 0, z - 0.08f},
                      {-5.5f + q * 1.1f + 0.08f, 2, z + 0.08f}, Layer::Furniture);
    b.solid.Rod({-5.5f, 2.5f, sw.z0 + 0.4f}, {-5.5f, 2.5f, sw.z1 - 0.4f}, 0.06f, 0.06f, 7);
    // The origin is where the ropes hang and the seat is 2 below it, so turning the model about
    // its origin swings it.
    const int seat = s.Model("Swing seat", [](Building& k) {
        k.solid.Ink(0xe5483a, Surface::Satin).Box({-0.12f, -2.02f, -0.25f}, {0.12f, -1.98f, 0.25f});
        for (float z : {-0.22f, 0.22f})
            k.solid.Ink(pal::kSteel).Rod({0, -2, z}, {0, 0, z}, 0.012f, 0.012f, 4, false);
    });
    // These places are fixed while the frame comes from the plan, so moving the swings there means
    // changing them too. The names are cut to whole numbers, Swing 90 and Swing 87, and must stay
    // different.
    for (float z : {-90.3f, -87.7f})
        s.out.movers.push_back({Mover::Stage,
                                "Swing " + std::to_string(int(-z)),
                                "",
                                {{"Swing", -1, {-5.5f, 2.45f, z}, 0, seat}},
                                {}});
    const Rect sb = s.plan.FindThing("sandbox").rect;
    // The two long boards take the corners and the short ones are 0.3 less at each end, so none
    // overlap.
    for (auto r : {Rect{sb.x0, sb.z0, sb.x1, sb.z0 + 0.3f},
                   {sb.x0, sb.z1 - 0.3f, sb.x1, sb.z1},
                   {sb.x0, sb.z0 + 0.3f, sb.x0 + 0.3f, sb.z1 - 0.3f},
                   {sb.x1 - 0.3f, sb.z0 + 0.3f, sb.x1, sb.z1 - 0.3f}})
        c.Box({r.x0, -0.05f, r.z0}, {r.x1, 0.24f, r.z1}, 0xe2b888);
    b.solid.Ink(0xf0dfba).Ball({-6.6f, -0.05f, -99.8f}, {0.8f, 0.4f, 0.7f}, 10, 5);
    b.solid.Ink(0xe5483a).Rod({-5.4f, 0, -98.6f}, {-5.4f, 0.22f, -98.6f}, 0.1f, 0.13f, 8);
    // the rotating stage of the hero show
    const int disc = s.Model("Rotating stage", [](Building& k) {
        k.solid.Ink(0xf6d49a).Rod({0, -0.12f, 0}, {0, 0.02f, 0}, 3.9f, 3.9f, 32);
        for (int i = 0; i < 8; ++i) {
            // Each stripe covers 22.5 degrees and leaves as much free before the next. The extra
            // point in the middle follows the round edge, and going from e back to a makes the
            // face look up.
            const float a = kPi * float(i) / 4, e = a + kPi / 8;
            k.solid.Ink(0xe0604a).Quad(
                {0, 0.024f, 0}, {3.8f * std::cos(e), 0.024f, 3.8f * std::sin(e)},
                {3.8f * std::cos(a + kPi / 16), 0.024f, 3.8f * std::sin(a + kPi / 16)},
                {3.8f * std::cos(a), 0.024f, 3.8f * std::sin(a)});
        }
    });
    Mover stage{
        Mover::Stage, "Rotating stage", "", {{"Stage", -1, {-27, 0.02f, -134}, 0, disc}}, {}};
    stage.nodes[0].turn = 360;
    s.out.movers.push_back(stage);
    for (int i = 0; i < 9; ++i) { // a band shell behind it
        // Nine posts from 200 to 340 degrees, with the fifth at 270, straight behind the stage.
        // Their feet are 4.9 from its centre, 1 clear of the disc, and the tops lean inwards.
        const float a = Rad(200 + 17.5f * float(i));
        b.solid.Ink(i % 2 ? 0x5f8fe0 : 0xfff3d8)
            .Rod({-27 + 4.9f * std::cos(a), 0, -134 + 4.9f * std::sin(a)},
                 {-27 + 4.4f * std::cos(a), 3.6f, -134 + 4.2f * std::sin(a)}, 0.16f, 0.16f, 7);
        s.Box({-27 + 4.9f * std::cos(a) - 0.16f, 0, -134 + 4.9f * std::sin(a) - 0.16f},
              {-27 + 4.9f * std::cos(a) + 0.16f, 3, -134 + 4.9f * std::sin(a) + 0.16f},
              Layer::Furniture);
    }
    // stones round the pond
    Chance dice(5);
    for (const Pond& p : s.plan.ponds)
        if (p.id == "park_pond" || p.id == "swan_pond")
            for (size_t i = 0; i < p.shape.size(); ++i) {
                const Vec2 u = p.shape[i], v = p.shape[(i + 1) % p.shape.size()];
                // An edge shorter than 1.3 gives no stones, and the division by n below is then
                // never reached.
                const int n = int(Length(v - u) / 1.3f);
                for (int k = 0; k < n; ++k) {
                    // The half step keeps stones off the corners, where two edges would each put
                    // one. An edge 4 long gets three, at 0.67, 2 and 3.33.
                    const Vec2 q = u + (v - u) * ((float(k) + 0.5f) / float(n));
                    // Leaves an opening in the bank of the swan pond. Here y of a Vec2 is the
                    // town's z.
                    if (p.id == "swan_pond" && q.x > -183 && q.y > -119 && q.y < -107) continue;
                    // The swan pond lies higher, so its stones are set at 7.8 and not at 0.
                    const float y = p.id == "park_pond" ? 0 : 7.8f, w = dice.Between(0.4f, 0.75f);
                    s.Open(q.x, q.y)
                        .mesh[Solid]
                        .Ink(Mixed(0xcdc6ba, 0x9c968e, dice.Unit()))
                        .Ball({q.x, y - 0.08f, q.y}, {w, dice.Between(0.2f, 0.36f), w}, 7, 4);
                }
            }
    // Open picks where the shapes are kept; they already have their town coordinates, so the
    // offset is zero.
    s.Add(s.Open(-10, -90), b, {0, 0, 0}, 0);
    // lilies
    for (int i = 0; i < 12; ++i) {
        // Uses the dice after the stones, so a change in a pond's outline also moves the lilies.
        // Every third one flowers.
        const float x = -27 + dice.Between(-4, 4), z = -99 + dice.Between(-4, 4);
        Mesh& m = s.Open(x, z).mesh[Solid];
        m.Ink(0x67b558, Surface::Satin).Rod({x, -0.25f, z}, {x, -0.235f, z}, 0.26f, 0.26f, 9);
        if (i % 3 == 0) m.Ink(0xff9ab8).Ball({x, -0.15f, z}, {0.11f, 0.09f, 0.11f}, 7, 4);
    }
}

void ShrineGrounds(Site& s) {
    static const Building kLantern = StoneLantern();
    s.Stand(Torii(6.4f), -11.6f, -171.2f, 0);
    // Boxes for the two posts of the gate alone, 6.4 apart like its width, so people can walk
    // between them.
    for (float x : {-14.8f, -8.4f}) s.Box({x - 0.28f, 0, -171.5f}, {x + 0.28f, 5, -170.9f});
    // The stairs climb 3.905, which is the height y of the precinct below. Change both together.
    Steps(s, {-11.6f, 0, -171.7f}, 180, 6, 11.48f, 3.905f, pal::kStone);
    // Put finds the height of the land, so the lanterns at the foot of the stairs and those above
    // can share one list.
    for (auto [x, z] : {std::pair{-14.6f, -186.f},
                        {-8.6f, -186.f},
                        {-18.f, -192.4f},
                        {-18.f, -197.6f},
                        {-24.f, -192.4f},
                        {-24.f, -197.6f},
                        {-15.6f, -169.f},
                        {-7.6f, -169.f}})
        Put(s, kLantern, x, z, 0, {0.25f, 0.7f, 0.25f});
    PlaceBench(s, -30.7f, -201.6f, 90); // the priest's
    Building b;
    Carpenter c(b);
    const float y = 3.905f;
    const Rect r = s.plan.FindThing("saisen").rect; // the offering box
    c.Box({r.x0, y, r.z0}, {r.x1, y + 0.68f, r.z1}, pal::kWood);
    // Nine slats 0.1 wide, 0.21 apart. The last ends 1.86 from the box's edge whatever size the
    // plan gives it, so a longer or shorter box needs another count.
    for (int i = 0; i < 9; ++i)
        c.Box({r.x0 + 0.04f, y + 0.68f, r.z0 + 0.08f + 0.21f * float(i)},
              {r.x1 - 0.04f, y + 0.72f, r.z0 + 0.18f + 0.21f * float(i)}, pal::kDarkWood);
    s.Box({r.x0, y, r.z0}, {r.x1, y + 0.7f, r.z1}, Layer::Furniture);
    s.out.places.push_back({"Offering box", {r.x0 + 0.5f, y, -195}, 90, "shrine_precinct"});
    // the basin for washing hands, boards with wishes
    c.Box({-22, y, -186.4f}, {-19.6f, y + 0.75f, -185.2f}, pal::kStone);
    s.Box({-22, y, -186.4f}, {-19.6f, y + 0.75f, -185.2f}, Layer::Furniture);
    // The water lies 0.015 above the stone and 0.2 inside its edges, which makes the block look
    // hollow.
    c.Box({-21.8f, y + 0.74f, -186.2f}, {-19.8f, y + 0.765f, -185.4f}, 0x7fd0ea, Surface::Gloss);
    for (float x : {-22.3f, -19.3f})
        for (float z : {-186.7f, -184.9f})
            b.solid.Ink(pal::kDarkWood).Rod({x, y, z}, {x, y + 2.48f, z}, 0.08f, 0.08f, 6, false);
    // The roof starts at 2.3 and the posts go on to 2.48, so they end inside it.
    c.Hip({-20.8f, y + 2.3f, -185.8f}, 1.6f, 1.0f, 0.9f, 0.9f, 0x5a7f78, 0.5f, 0.2f, 12);
    c.Box({-32, y + 0.9f, -183.6f}, {-26, y + 1.9f, -183.5f}, pal::kWood);
    c.Box({-32.2f, y + 2.0f, -183.9f}, {-25.8f, y + 2.1f, -183.2f}, 0x5a7f78);
    for (float x : {-32.f, -26.f})
        c.Box({x - 0.06f, y, -183.61f}, {x + 0.06f, y + 2, -183.49f}, pal::kDarkWood);
    s.Box({-32, y, -183.65f}, {-26, y + 2, -183.45f}, Layer::Furniture);
    Chance dice(8);
    for (int i = 0; i < 26; ++i) {
        // Two rows of 13, the first at 1.45 and the second at 1.0. The last in a row ends at x
        // -26.24, just inside the board's edge at -26.
        const float x = -31.7f + 0.43f * float(i % 13), h = y + (i < 13 ? 1.45f : 1.0f);
        // The back of each plate touches the board's face at -183.6, and its front stands 0.06
        // before it.
        c.Box({x, h, -183.66f}, {x + 0.3f, h + 0.22f, -183.6f},
              dice.Pick({0xf2d8a8u, 0xe8c48au, 0xffe6c0u}));
    }
    s.Add(s.Open(-25, -190), b, {0, 0, 0}, 0);
}

} // namespace art::town

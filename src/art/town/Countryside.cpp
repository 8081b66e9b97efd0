// About the lake hotel and the farm.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

// Nearly everything here stands at positions written in world metres; only the pier takes its
// extent from the plan. If the land or the yard moves, heights such as 23 for the seats, 17.6 for
// the pier and 18.1 for the hay have to move with it.
void Countryside(Site& s) {
    { // tables before the hotel
        static const Building kShade[] = {Parasol(0xe5584a, pal::kWhite),
                                          Parasol(0x3f8fd0, pal::kWhite)};
        for (auto [x, z] :
             {std::pair{779.f, 1461.f}, {786.f, 1458.6f}, {797.5f, 1461.f}, {803.f, 1460.6f}}) {
            // The whole part of x picks the parasol: 779 is odd and gets the blue one, 786 is even
            // and gets the red one. Moving a table by a metre swaps its colour.
            Put(s, kShade[int(x) % 2], x, z, 0, {0.45f, 0.37f, 0.45f});
            for (float a : {0.f, 180.f}) {
                // One metre backwards along the yaw, so that whoever sits there looks at the
                // table.
                const Vec3 p = Away({x, 23, z}, a, -1.0f);
                s.Open(x, z)
                    .mesh[Solid]
                    .Ink(pal::kWood, Surface::Satin)
                    .Rod(p, p + Vec3{0, 0.45f, 0}, 0.17f, 0.2f, 10);
                s.Box(p - Vec3{0.15f, 0, 0.15f}, p + Vec3{0.15f, 0.45f, 0.15f}, Layer::Furniture);
                // The name is made of whole numbers, as in "terrace.779.180", so two tables must
                // not share the whole part of their x.
                s.out.seats.push_back(
                    {"terrace." + std::to_string(int(x)) + "." + std::to_string(int(a)), p, a, "",
                     0.45f});
            }
        }
        for (auto [x, z] : {std::pair{773.f, 1480.f},
                            {773.f, 1470.f},
                            {808.f, 1480.f},
                            {786.4f, 1494.6f},
                            {796.f, 1494.6f},
                            {786.4f, 1499.2f},
                            {796.f, 1499.2f}})
            Put(s, Azalea(uint32_t(x)), x, z, 0, {1, 0.45f, 1});
    }
    // the lake pier, down from the hotel's yard
    const Rect p = s.plan.FindThing("pier").rect;
    Steps(s, {770, 17.6f, 1440}, 0, 3, 12, 5.4f, 0xc8935c);
    Mesh& m = s.Open(770, 1434).mesh[Solid];
    m.Ink(0xd8a870).Box({p.x0, 17.3f, p.z0}, {p.x1, 17.6f, 1440});
    // The ground reaches 0.2 m past the planks, beyond z = 1440 where the steps are put, so that
    // the two overlap.
    s.Box({p.x0, 17.3f, p.z0}, {p.x1, 17.6f, 1440.2f}, Layer::Ground);
    for (float z = p.z0 + 0.3f; z < 1441; z += 3.9f)
        for (float x : {p.x0 + 0.15f, p.x1 - 0.15f})
            m.Ink(pal::kDarkWood).Rod({x, 13, z}, {x, 18.3f, z}, 0.13f, 0.13f, 7);
    for (auto [x, z, yaw] : {std::tuple{778.5f, 1453.f, 180.f},
                             {800.f, 1455.f, 180.f},
                             {808.f, 1470.f, 90.f},
                             {706.f, 1492.f, 0.f},
                             {872.f, 576.f, 90.f}})
        PlaceBench(s, x, z, yaw);
    for (auto [x, z] : {std::pair{786.f, 1488.f},
                        {796.f, 1488.f},
                        {784.f, 1456.f},
                        {714.f, 1491.f},
                        {722.f, 1491.f},
                        {880.f, 574.f},
                        {884.f, 566.f}})
        Lamp(s, x, z, 180);
    s.Sign(s.Open(804, 1494), "lake", "", {806, 24.4f, 1494}, 0, 0.7f, 0.06f);
    // With a radius of 0.06 at z = 1493.94 the posts end at 1494, right behind the sign.
    for (float x : {804.95f, 807.05f})
        s.Open(x, 1494)
            .mesh[Solid]
            .Ink(pal::kWood)
            .Rod({x, 22.9f, 1493.94f}, {x, 25.2f, 1493.94f}, 0.06f, 0.06f, 6);
    for (auto [x, z, y] : {std::tuple{885.4f, 577.4f, 0.f},
                           {886.9f, 577.4f, 0.f},
                           {886.15f, 577.4f, 1.12f},
                           {888.6f, 580.f, 0.f},
                           {870.6f, 563.f, 0.f},
                           {902.f, 574.f, 0.f},
                           {902.f, 575.5f, 0.f}}) { // bales of hay
        // The third bale lies on the first two: it is 0.75 m from either in x and 1.12 m higher,
        // so the centres are 1.35 m apart. That is a little less than two radii of 0.7, and the
        // bales press into each other.
        const Vec3 p{x, 18.1f + 0.66f + y, z};
        s.Open(x, z).mesh[Solid].Ink(0xe6c65a).Rod(p - Vec3{0, 0, 0.6f}, p + Vec3{0, 0, 0.6f}, 0.7f,
                                                   0.7f, 16);
        // The bands are 12 mm thicker than the bale, or they would vanish in it.
        for (float q : {-0.3f, 0.3f})
            s.Open(x, z).mesh[Solid].Ink(0xc9a440).Rod(
                p + Vec3{0, 0, q - 0.04f}, p + Vec3{0, 0, q + 0.04f}, 0.712f, 0.712f, 16);
        s.Box(p - Vec3{0.6f, 0.66f, 0.6f}, p + Vec3{0.6f, 0.6f, 0.6f}, Layer::Furniture);
    }
    for (int i = 0; i < 5; ++i) // vegetables in rows
        for (int k = 0; k < 12; ++k) {
            const float x = 888.6f + 1.2f * float(i), z = 546.5f + 0.8f * float(k);
            Mesh& m = s.Open(x, z).mesh[Solid];
            // One bed serves the whole row and is made with its first plant. It runs from z =
            // 546.0 to 555.8, half a metre past the first plant at 546.5 and the last at 555.3.
            if (!k)
                m.Ink(0x9a6f4a).Box({x - 0.32f, 18.0f, z - 0.5f}, {x + 0.32f, 18.2f, z + 9.3f},
                                    kNoBottom);
            m.Ink(i % 2 ? 0x8fd07a : 0x5fae4a).Ball({x, 18.28f, z}, {0.24f, 0.18f, 0.24f}, 6, 4);
            if (i == 2)
                m.Ink(0xe5483a, Surface::Satin)
                    .Ball({x + 0.1f, 18.44f, z + 0.1f}, {0.07f, 0.07f, 0.07f}, 5, 3);
        }
    s.Sign(s.Open(-25, 286), "mines", "", {-22.2f, 0.5f, 285.9f}, 180, 0.42f, 0.09f);
}

} // namespace art::town

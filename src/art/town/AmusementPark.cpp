// What stands still in the amusement park; its rides are machines.
#include "art/town/Outdoors.h"
#include "art/town/Places.h"

namespace art::town {

// Furnishes the plateau of the park, at height Y, with stairs, a pier, booths, lamps, benches,
// flowers and a railing, and records where the moving rides belong. Pier and booths are gathered
// in the Building b, in world coordinates, and handed over by one s.Add; the path lamps, pennants
// and railing go straight to the site or its meshes. What blocks a walker is declared apart from
// what is drawn, through s.Box and s.Block, so a change of size has to be made in both.
void AmusementPark(Site& s) {
    constexpr float Y = 7.8f;
    for (float z : {-46.7f, -41.3f}) // up to the coaster's platforms
        Steps(s, {-186.63f, Y, z}, -90, 2.3f, 3.4f, 1.4f, 0xf2dcb8);
    // where the rides go
    for (const char* id : {"wheel", "cups", "freefall", "swing", "carousel", "balloon"}) {
        // The place is named after the id, as in "Ride wheel"; the y of the Vec2 is the world's z.
        const Thing& t = s.plan.FindThing(id);
        const Vec2 m = t.rect.Middle();
        s.out.places.push_back({std::string("Ride ") + id, {m.x, Y, m.y}, 0, "yuenchi"});
    }
    // the pier of the swan boats
    Building b;
    Carpenter c(b);
    const Rect pier = s.plan.FindThing("swan_pier").rect;
    c.Slab({pier.x0 - 4, Y - 0.3f, pier.z0 + 2}, {pier.x0, Y + 0.06f, pier.z1 - 2}, 0xd8a870,
           0xb98358);
    s.Box({pier.x0 - 4, Y - 0.3f, pier.z0 + 2}, {pier.x0, Y + 0.06f, pier.z1 - 2}, Layer::Ground);
    for (float z : {pier.z0 + 2.1f, pier.z1 - 2.1f})
        b.solid.Ink(pal::kWhite)
            .Rod({pier.x0 - 3.9f, Y - 1.5f, z}, {pier.x0 - 3.9f, Y + 1, z}, 0.1f, 0.1f, 7);
    // booths, flags, strings of lights, flower rings
    const Color tones[] = {0xff7a8a, 0xffc23a, 0x5fb7e8, 0x8fd07a, 0xb88ae8};
    int k = 0;
    for (auto [x, z, yaw] : {std::tuple{-147.f, -20.f, 0.f},
                             {-123.5f, -38.f, -90.f},
                             {-123.5f, -104.4f, -90.f},
                             {-137.2f, -152.f, 90.f},
                             {-99.6f, -178.6f, 0.f},
                             {-72.f, -52.f, 90.f}}) {
        // A booth is modelled round its own origin and this frame turns and moves it into place.
        // The s.Block and the lamp below do not go through the frame and take world coordinates.
        b.solid.frame = Move({x, Y, z}) * Turn(yaw);
        const Color t = tones[k++ % 5];
        c.Box({-1.3f, 0, -0.9f}, {1.3f, 0.95f, 0.9f}, t);
        c.Box({-1.4f, 0.95f, -0.95f}, {1.4f, 1.02f, 1.05f}, pal::kWhite);
        for (float u : {-1.25f, 1.25f})
            for (float w : {-0.85f, 0.85f})
                b.solid.Ink(pal::kWhite).Rod({u, 1, w}, {u, 2.5f, w}, 0.04f, 0.04f, 5, false);
        const Ring tent[] = {FlatRing({0, 2.4f, 0}, 1.9f, 1.5f, t, 0.8f),
                             FlatRing({0, 2.6f, 0}, 1.9f, 1.5f, pal::kWhite, 0.8f),
                             FlatRing({0, 3.7f, 0}, 0.06f, 0.06f, t, 0)};
        b.solid.Loft(tent, 12, true);
        // k has already moved on, so the first booth, itself in tone 0, shows balls in tones 1, 2,
        // 3, 4 and 0.
        for (int i = 0; i < 5; ++i)
            b.solid.Ink(tones[(k + i) % 5], Surface::Satin)
                .Ball({-1 + 0.5f * float(i), 1.12f, 0.2f}, {0.14f, 0.14f, 0.14f}, 8, 5);
        b.solid.frame = {};
        s.Block({x, Y + 0.5f, z}, {1.4f, 0.5f, 1.0f}, yaw, Layer::Furniture);
        b.lamps.push_back({{x, Y + 2.2f, z}, 0xffe0b0, 90, 8});
    }
    for (const Road& r : s.plan.roads) { // lamps with pennants along the ways
        if (r.id.rfind("yuenchi_", 0) != 0 || r.kind != "path" || r.width < 4.5f) continue;
        // Starting at 9 brings the first pair after 8 metres instead of 17. The sum is tested once
        // per stretch and then dropped to zero, so a long stretch gets one pair, at its start.
        float walked = 9;
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            walked += std::hypot(d.x, d.z);
            if (walked < 17) continue;
            walked = 0;
            const float yaw = std::atan2(d.x, d.z) * 180 / kPi;
            for (float q : {-1.f, 1.f}) {
                const Vec3 v = Away(a, yaw, 0, q * (r.width / 2 + 0.7f));
                // Begins as Height's answer, then is reused to mean that the spot is taken, by a
                // house within 0.8 or a point of the plan within 1.5.
                bool painted = false;
                const float y = s.land.Height(v.x, v.z, &painted);
                if (painted || y < 7.5f) continue;
                for (const House& h : s.plan.houses)
                    painted = painted || h.Bounds().Has(v.x, v.z, 0.8f);
                for (const Point& w : s.plan.points)
                    painted = painted || std::hypot(w.at.x - v.x, w.at.z - v.z) < 1.5f;
                if (painted) continue;
                if (q > 0) {
                    Lamp(s, v.x, v.z, yaw - 90);
                    Mesh& m = s.Open(v.x, v.z).mesh[Solid];
                    // Two corners coincide, which makes the quad a triangle. The second one, wound
                    // the other way and 0.01 behind, is its back.
                    m.Ink(tones[i % 5])
                        .Quad({v.x, y + 2.9f, v.z + 0.05f}, {v.x + 0.7f, y + 2.7f, v.z + 0.05f},
                              {v.x + 0.7f, y + 2.7f, v.z + 0.05f}, {v.x, y + 2.4f, v.z + 0.05f});
                    m.Quad({v.x + 0.7f, y + 2.7f, v.z + 0.04f}, {v.x, y + 2.9f, v.z + 0.04f},
                           {v.x, y + 2.4f, v.z + 0.04f}, {v.x + 0.7f, y + 2.7f, v.z + 0.04f});
                } else
                    PlaceBench(s, v.x, v.z, yaw + 90);
            }
        }
    }
    for (auto [x, z] : {std::pair{-140.f, -26.f}, {-118.f, -108.f}, {-152.f, -160.f}}) {
        bool painted = false;
        s.land.Height(x, z, &painted);
        if (!painted) Flowers(s, {x - 2.5f, z - 2.5f, x + 2.5f, z + 2.5f}, 60, uint32_t(-x));
    }
    s.Add(s.Open(-130, -80), b, {0, 0, 0}, 0);
    // the rim of the plateau
    constexpr float x = -57.4f, from = -234, to = -6;
    // 228 metres in steps of 4 give 57 posts; std::min would cut the last rail at the end if the
    // length were no multiple of 4.
    for (float z = from; z < to; z += 4) {
        Mesh& m = s.Open(x, z).mesh[Solid];
        m.Ink(0xfff3d8).Box({x - 0.12f, Y - 0.1f, z}, {x + 0.12f, Y + 1.1f, z + 0.24f}, kNoBottom);
        m.Ink(0x5f8fe0, Surface::Satin);
        for (float y : {0.5f, 0.95f})
            m.Rod({x, Y + y, z + 0.24f}, {x, Y + y, std::min(z + 4, to)}, 0.035f, 0.035f, 5, false);
    }
    s.Box({x - 0.1f, Y, from}, {x + 0.1f, Y + 1.1f, to});
}

} // namespace art::town

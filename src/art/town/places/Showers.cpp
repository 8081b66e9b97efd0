/*
 * Builds open-air showers in two pairs, each pair in its own colour. The mesh is made around the
 * origin and stood on the land, while the boxes and the named place are worked out again in world
 * positions, so a change of shape has to be made in both.
 */
#include "art/town/Site.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// In the open air, to rinse off sand and pool water. The wall is north of whoever stands there.
void Shower(Site& site, float x, float z, Color color) {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(0xe8f0f2).Box({-0.7f, -0.3f, -0.7f}, {0.7f, 0.05f, 0.85f});
    m.Ink(0xa8d4e4).Box({-0.58f, 0.05f, -0.58f}, {0.58f, 0.06f, 0.6f});
    m.Ink(pal::kWhite, Surface::Satin).Box({-0.32f, 0.05f, 0.66f}, {0.32f, 2.1f, 0.8f});
    for (const float y : {0.3f, 1.62f, 1.86f})
        m.Ink(color, Surface::Satin).Box({-0.33f, y, 0.65f}, {0.33f, y + 0.14f, 0.81f});
    m.Ink(pal::kSteel, Surface::Gloss)
        .Tube(std::vector<Vec3>{{0, 0.05f, 0.62f},
                                {0, 2.3f, 0.62f},
                                {0, 2.44f, 0.45f},
                                {0, 2.44f, 0.1f},
                                {0, 2.32f, 0}},
              0.025f, 6);
    m.Rod({0, 2.25f, 0}, {0, 2.33f, 0}, 0.14f, 0.04f, 12);
    m.Ink(color, Surface::Gloss).Ball({0, 1.1f, 0.57f}, Vec3{0.06f}, 8, 5);
    site.Stand(b, x, z, 0);
    const float y = site.land.Height(x, z);
    site.Box({x - 0.7f, y - 0.3f, z - 0.7f}, {x + 0.7f, y + 0.06f, z + 0.85f}, Layer::Ground);
    // Block takes a middle and half sizes: 1.05 up and down from 1.05 covers the wall's full 2.1,
    // and the depth takes in the pipe before it.
    site.Block({x, y + 1.05f, z + 0.72f}, {0.33f, 1.05f, 0.1f}, 0, Layer::Furniture);
    // The place marks the underside of the shower head, not the floor.
    site.out.places.push_back({"Shower", {x, y + 2.25f, z}, 0, ""});
}

} // namespace

void Showers(Site& site) {
    for (const float x : {68.5f, 70.7f}) Shower(site, x, 170.4f, 0x3f8fe0);
    for (const float x : {55.8f, 58.f}) Shower(site, x, -240.6f, 0xf0685a);
}

} // namespace art::town

// What belongs to no shop of the shopping street.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

constexpr float kMiddle = -16; // z

// An arch across the street at x: two poles, a board between them and a row of lamps on top. All
// is built in world positions, hence the empty offset when it's added.
void Gateway(Site& site, float x) {
    Cell& cell = site.Open(x, kMiddle);
    Structure b;
    for (const float z : {kMiddle - 3.7f, kMiddle + 3.7f}) {
        b.solid.Ink(0xf2803a, Surface::Satin).Rod({x, 0, z}, {x, 5.2f, z}, 0.16f, 0.14f, 9);
        site.Box({x - 0.16f, 0, z - 0.16f}, {x + 0.16f, 5, z + 0.16f});
    }
    b.solid.Ink(0xffe28a).Box({x - 0.14f, 4.5f, kMiddle - 3.8f}, {x + 0.14f, 5.5f, kMiddle + 3.8f});
    // Nine lamps, up to 3.4 either side of the middle, sunk 0.01 into the board's top.
    for (int i = 0; i < 9; ++i)
        b.solid.Ink(i % 2 ? 0xfff6d0 : 0xffb0c0, Surface::Lamp)
            .Ball({x, 5.62f, kMiddle + 0.85f * float(i - 4)}, Vec3{0.13f}, 7, 5);
    b.lamps.push_back({{x, 4.2f, kMiddle}, pal::kLamp, 180, 12});
    site.Add(cell, b, {}, 0);
    // One sign for each direction, moved out by 0.14, half the board's thickness, to lie on its
    // face.
    for (const float yaw : {-90.f, 90.f})
        site.Sign(cell, "mall", "", Away({x, 4.58f, kMiddle}, yaw, 0.14f), yaw, 0.82f, 0);
}

} // namespace

void ShoppingStreet(Site& site) {
    PlaceBench(site, 168, -9.4f, 90); // at the corner where all the news goes by
    for (const float x : {13.4f, 235.4f}) Gateway(site, x);
}

} // namespace art::town

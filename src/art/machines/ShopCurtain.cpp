// The short curtain over the door of an old shop. It hangs from y = 0, looks along +z and parts in
// the middle.
#include "art/machines/Rides.h"

namespace art {

Model ShopCurtain(const char* sign, Color cloth) {
    constexpr float drop = 0.72f, wide = 0.47f;
    constexpr Color white = 0xfdfbf5;
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xc8a468, Surface::Satin).Rod({-1.15f, 0, 0}, {1.15f, 0, 0}, 0.022f, 0.022f, 7);
    for (float s : kSides)
        m.Ink(0x5a4030).Box({s * 1.05f - 0.02f, -0.05f, -0.2f}, {s * 1.05f + 0.02f, -0.02f, 0.04f});
    // The flaps hang 0.49 apart, at x = -0.735 to 0.735. The two inner ones hang 12 mm forward and
    // the outer ones 12 mm back, so that neighbours can pass each other when they swing.
    for (int i = 0; i < 4; ++i) {
        const bool isInner = i == 1 || i == 2;
        Node& flap = v.Part("Flap" + std::to_string(i),
                            {(float(i) - 1.5f) * (wide + 0.02f), 0, isInner ? 0.012f : -0.012f});
        flap.plain.Ink(cloth).Box({-wide / 2, -drop, -0.004f}, {wide / 2, 0.02f, 0.004f});
        flap.plain.Ink(white).Box({-wide / 2, 0.06f - drop, -0.006f},
                                  {wide / 2, 0.09f - drop, 0.006f});
        if (isInner) Words(flap, sign, 0.36f, white, cloth, Move({0, -0.5f, 0.007f}), 0.36f);
    }
    // The names must match the Flap parts above. A row pairs times, as shares of the length, with
    // three angles. Close begins with the angles where Open ends, or the cloth would jump, then
    // swings past zero and settles.
    v.Moves("Open .35\n"
            "  Flap0 turn 0 0 0 0  1 -10 0 -10\n  Flap1 turn 0 0 0 0  1 -30 0 -42\n"
            "  Flap2 turn 0 0 0 0  1 -30 0 42\n  Flap3 turn 0 0 0 0  1 -10 0 10\n"
            "Close 1.4\n"
            "  Flap0 turn 0 -10 0 -10  .35 4 0 2  1 0 0 0\n"
            "  Flap1 turn 0 -30 0 -42  .3 10 0 4  .65 -5 0 -3  1 0 0 0\n"
            "  Flap2 turn 0 -30 0 42  .33 10 0 -4  .68 -5 0 3  1 0 0 0\n"
            "  Flap3 turn 0 -10 0 10  .38 4 0 -2  1 0 0 0\n");
    return v;
}

} // namespace art

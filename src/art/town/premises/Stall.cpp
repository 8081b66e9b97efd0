/*
 * Builds what the stalls share, measured from the room's own floor and height, so that it fits
 * rooms of different size.
 */
#include "art/town/premises/Stall.h"

namespace art::town {

Vec2 StallCounter(In& in, Color body, Color top, const char* clerk) {
    // The seller gets in beside it.
    const float z = in.floor.z1 - 0.399f, x0 = 0.1f, x1 = in.floor.Middle().x + 0.15f;
    in.Counter(x0, z - 0.35f, x1, z + 0.3f, body, top, clerk, 0);
    for (float x = x0 + 0.1f; x < x1 - 0.1f; x += 0.4f) // painted boards
        in.m.Ink(Lighter(body, 0.45f))
            .Box(in.At(x, z + 0.3f, 0.1f), in.At(x + 0.2f, z + 0.315f, 0.86f), kNoBack);
    // z is the counter's reference line, not its middle: the body reaches from z - 0.35 to z +
    // 0.3.
    return {(x0 + x1) / 2, z};
}

void StallCurtain(In& in, Color a, Color b) {
    constexpr float kStep = 0.42f, kAside = 0.1f;
    const float z = in.floor.z1 - 0.06f, top = in.High() - 0.5f;
    // Tests the right edge, so a cloth that would pass the wall is left out.
    for (int i = 0; kAside + kStep * float(i + 1) < in.floor.x1; ++i) {
        const float x = kAside + kStep * float(i);
        in.Box(x, z - 0.01f, x + kStep - 0.03f, z + 0.01f, top - 0.3f, top, i % 2 ? a : b, false);
    }
}

void StallFront(Outside& out) {
    out.Name(out.house.parts[0].y1 - 0.5f, 0.52f, 0.66f);
    out.DoorLamp();
}

} // namespace art::town

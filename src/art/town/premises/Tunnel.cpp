// The road to the next town. It ends in the dark, behind a barrier.
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr float kMiddle = 6, kWide = 12, kLong = 52, kDeep = 53.5f; // metres
constexpr float kRoad = 1.5f;                                       // its wall is so thick
constexpr float kSpring = 2.9f, kCeiling = 5.6f, kTop = 7.8f;       // heights
constexpr int kStones = 10;                                         // of an arch

Vec3 OnArch(int stone, float z) {
    // Stone 0 is the east foot at x = 10.5, stone 5 the crown at 5.6 and stone kStones the west
    // foot at 1.5. The feet thus meet the side walls and the crown meets kCeiling; 4.5 and 2.7
    // must be changed along with these.
    const float turn = kPi * float(stone) / kStones;
    return {kMiddle + 4.5f * std::cos(turn), kSpring + 2.7f * std::sin(turn), z};
}

void Hill(Outside& out) { // its outside keeps the sun out
    for (const Part& part : out.house.parts) out.Solid(part.rect, part.y0 - 1, part.y1);
    out.Solid({0, kCeiling, 0}, {kWide, kTop, kDeep}, Layer::Ground);
    out.carpenter.Box({1.1f, -0.2f, 0.5f}, {10.9f, 6, 52.3f}, pal::kStone, Surface::Matt,
                      kNoBack | kNoBottom);
    FaceUp(out.m.Ink(0x86c45c), {-1.4f, 0.3f, 13.4f, 54.5f}, kTop);
}

void Vault(Outside& out) {
    constexpr float kSection = 4;
    Mesh& m = out.m;
    // Thirteen sections, as 52 is a multiple of 4; with another length the last one could run past
    // kLong.
    for (int k = 0; float(k) * kSection < kLong; ++k) {
        const float from = kSection * float(k), to = from + kSection;
        m.Ink(k % 2 ? 0xd8d2c4 : 0xe6e0d2);
        // The corners go round so that the faces look down into the tunnel. The side walls below
        // have mirrored orders for the same reason: both must face the road.
        for (int i = 0; i < kStones; ++i)
            m.Quad(OnArch(i + 1, from), OnArch(i, from), OnArch(i, to), OnArch(i + 1, to));
    }
    m.Ink(0xcfc8ba);
    const float west = kRoad, east = kWide - kRoad;
    m.Quad({west, kSpring, 0}, {west, kSpring, kLong}, {west, 0, kLong}, {west, 0, 0});
    m.Quad({east, 0, 0}, {east, 0, kLong}, {east, kSpring, kLong}, {east, kSpring, 0});
    out.carpenter.Box({1.4f, 0, 51.9f}, {10.6f, 5.7f, 52.1f}, 0x3a4048);
}

void Walkways(Outside& out) {
    for (const float x : {1.51f, 9.5f})
        out.carpenter.Box({x, -0.1f, 0.5f}, {x + 0.99f, 0.06f, 51.8f}, pal::kCurb);
}

void Barrier(Outside& out) { // its warning lights say why the road ends
    for (const float y : {0.5f, 0.95f}) {
        out.carpenter.Box({2.5f, y, 50.9f}, {9.5f, y + 0.25f, 51}, 0xffc83a);
        // The stripes stand out 0.01 above and below and 0.02 in front, so that they cover the
        // yellow board.
        for (const float x : {3.4f, 5.4f, 7.4f})
            out.carpenter.Box({x, y - 0.01f, 50.88f}, {x + 1, y + 0.26f, 50.99f}, 0x2c3145);
    }
    for (const float x : {2.9f, kMiddle, 9.1f}) {
        // Begins 0.001 behind the boards, so the faces do not coincide.
        out.carpenter.Box({x - 0.05f, 0, 51.001f}, {x + 0.05f, 1.3f, 51.1f}, pal::kStone);
        out.m.Ink(0xff5a3a, Surface::Lamp).Ball({x, 1.38f, 51.05f}, {0.1f, 0.1f, 0.1f}, 6, 4);
    }
    // Reaches from wall to wall, wider than the boards, and back to the end of the tunnel, so
    // there is no way round the barrier.
    out.Solid({kRoad, 0, 50.9f}, {kWide - kRoad, 1.4f, kLong});
}

void Portal(Outside& out) {
    constexpr float kFront = -0.1f;
    constexpr Color kStone = 0xd6cab2;
    // Moves a point of the arch outwards: the foot at (10.5, 2.9) goes to (12.3, 4.1), and the
    // crown rises from 5.6 to 6.8.
    const auto outer = [](Vec3 p) { // of the ring of stones round the arch
        return Vec3{kMiddle + 1.4f * (p.x - kMiddle), std::min(p.y + 1.2f, kTop), p.z};
    };
    for (int i = 0; i < kStones; ++i) {
        const Vec3 p = OnArch(i, kFront), q = OnArch(i + 1, kFront);
        out.m.Ink(i % 2 ? 0xc9bca4 : 0xdccfb6).Quad(outer(p), outer(q), q, p);
    }
    constexpr float kHigh = kTop + 0.7f;
    // The three blocks leave a rectangular opening up to 5.8. The ring at -0.1 lies behind their
    // face and fills the corners between this opening and the arch.
    out.carpenter.Box({-1.1f, 0, -0.4f}, {1.47f, kHigh, 0.4f}, kStone);
    out.carpenter.Box({10.53f, 0, -0.4f}, {13.1f, kHigh, 0.4f}, kStone);
    out.carpenter.Box({1.47f, 5.8f, -0.4f}, {10.53f, kHigh, 0.4f}, kStone);
    out.carpenter.Box({-1.4f, kHigh, -0.6f}, {13.4f, kHigh + 0.3f, 0.7f}, 0xb8ab94);
    out.Sign("tunnel", {kMiddle, 6.3f, -0.45f}, 180, 0.9f, 0.06f);
}

void Lamps(Outside& out) {
    // Six lamps, at 4, 12 and so on to 44. The light hangs under the middle of the lamp's length
    // of 1.6.
    for (float z = 4; z < 50; z += 8) {
        out.m.Ink(0xffc87a, Surface::Lamp)
            .Box({kMiddle - 0.4f, kCeiling - 0.1f, z}, {kMiddle + 0.4f, kCeiling, z + 1.6f});
        out.Lamp({kMiddle, 5, z + 0.8f}, 0xffb868, 140, 11);
    }
}

void Front(Outside& out) {
    Hill(out);
    Vault(out);
    Walkways(out);
    Barrier(out);
    Portal(out);
    Lamps(out);
}

} // namespace

// There are no rooms here: the road runs through what Front builds.
extern const Premises kTunnel{.id = "tunnel", .front = Front, .hasWalls = false};

} // namespace art::town

/*
 * Lights a room in two passes over the same floor plan. Spread calls back at the middle of each
 * field of a grid; the first grid hangs visible lamps in the style of the look, and the second,
 * equal or coarser, places the lights that shine. The finer grid has one or three fields for each
 * light along a side, so a lamp's place falls on each light. Lamps hang from the ceiling point
 * given to them, and HangLamp works out how low they may come.
 */
#include "art/town/frame/Parts.h"

namespace art::town {

namespace {

constexpr float kAboveHeads = 2.25f;

// Measured from the floor. In a room 3 high a cord of 0.5 gives 2.5, while one of 1 would give 2
// and is held at 2.25.
float LampHeight(const Look& look, float tall) { return std::max(kAboveHeads, tall - look.cord); }

// `to` is the height of the lower end, not a length.
void Cord(Mesh& m, Vec3 from, float to) {
    m.Ink(0x4a4038).Rod({from.x, to, from.z}, from, 0.012f, 0.012f, 4, false);
}

void Strip(Mesh& m, Vec3 at) {
    m.Ink(0xfffaf0, Surface::Lamp)
        .Box(at + Vec3{-0.55f, -0.07f, -0.11f}, at + Vec3{0.55f, -0.012f, 0.11f}, kNoTop);
}

void Lantern(Mesh& m, Vec3 at) {
    m.Ink(0x5a3f2c).Box(at + Vec3{-0.42f, -0.16f, -0.42f}, at + Vec3{0.42f, -0.012f, 0.42f},
                        kNoTop);
    // Narrower than the frame but 0.03 lower, so the frame shows as a rim around the light.
    m.Ink(0xfff0cc, Surface::Lamp)
        .Box(at + Vec3{-0.37f, -0.19f, -0.37f}, at + Vec3{0.37f, -0.10f, 0.37f}, kNoTop);
}

void Globe(Mesh& m, Vec3 at, float tall) {
    // Above 3.4 a round globe hangs on a rod that ends inside it; in lower rooms a flat one sits
    // 0.01 under the ceiling.
    const float drop = tall > 3.4f ? 0.9f : 0.12f;
    if (drop > 0.5f)
        m.Ink(pal::kGold, Surface::Gloss)
            .Rod(at - Vec3{0, drop - 0.1f, 0}, at, 0.018f, 0.018f, 5, false);
    m.Ink(0xffecc0, Surface::Lamp)
        .Ball(at - Vec3{0, drop, 0},
              drop > 0.5f ? Vec3{0.22f, 0.22f, 0.22f} : Vec3{0.30f, 0.11f, 0.30f}, 10, 4);
}

void Pendant(Mesh& m, Vec3 at, float y, Color shade) { // an enamel hat over a bulb
    // Ends inside the shade, which hides the join. The glowing disc below sticks out 0.01 under
    // the rim, or it would not be seen from the side.
    Cord(m, at, y + 0.25f);
    m.Ink(shade, Surface::Gloss)
        .Rod({at.x, y + 0.04f, at.z}, {at.x, y + 0.27f, at.z}, 0.30f, 0.07f, 9, false);
    m.Ink(0xffe2ac, Surface::Lamp)
        .Rod({at.x, y + 0.03f, at.z}, {at.x, y + 0.05f, at.z}, 0.26f, 0.27f, 9);
}

void PaperBall(Mesh& m, Vec3 at, float y, Color paper) {
    Cord(m, at, y + 0.2f);
    m.Ink(paper, Surface::Lamp).Ball({at.x, y, at.z}, {0.31f, 0.25f, 0.31f}, 10, 6);
}

void Spots(Mesh& m, Vec3 at, Color light) { // three on a rail
    m.Ink(0x3a3d48).Box(at + Vec3{-0.7f, -0.05f, -0.02f}, at + Vec3{0.7f, 0, 0.02f}, kNoTop);
    for (const float x : {-0.5f, 0.f, 0.5f}) {
        // The outer two lean away from the middle, from 0.5 at the rail to 0.58 at the lens.
        const Vec3 foot = at + Vec3{x, -0.05f, 0}, lens = at + Vec3{x * 1.16f, -0.24f, 0.05f};
        m.Ink(0x3a3d48, Surface::Satin).Rod(lens, foot, 0.075f, 0.05f, 8, false);
        m.Ink(light, Surface::Lamp).Ball(lens, {0.066f, 0.03f, 0.066f}, 8, 3);
    }
}

void HangLamp(Mesh& m, const Look& look, Vec3 ceiling, float tall) {
    // Ceiling less height is the floor, so this is a height in the building: with the ceiling at
    // 6, a room 3 high and a cord of 0.6, it is 5.4.
    const float low = ceiling.y - tall + LampHeight(look, tall);
    switch (look.light) {
    case Look::Strips:
        return Strip(m, ceiling);
    case Look::Lanterns:
        return Lantern(m, ceiling);
    case Look::Globes:
        return Globe(m, ceiling, tall);
    case Look::Pendants:
        return Pendant(m, ceiling, low, look.shade);
    case Look::PaperBalls:
        // `y` is the centre of the ball, which reaches 0.25 down, so its underside stays just
        // above `low`.
        return PaperBall(m, ceiling, low + 0.26f, look.shade);
    case Look::Spots:
        return Spots(m, ceiling, look.shade);
    case Look::Unlit:
        return;
    }
}

constexpr float kLightDrop = 1.15f, // nearer ones burn the ceiling,
    kAboveFaces = 2.15f;            // and lower ones whoever stands there

// In the middles of as many fields, so many to the east and so many to the north.
template <class Use>
void Spread(const Frame& frame, const Frame::Space& room, int east, int north, Use use) {
    // In a stall they hang before the keeper, above the counter.
    const Rect& r = room.rect;
    const float forward = frame.house.kind == "stand" ? r.Depth() / 2 - 0.55f : 0;
    // A width of 18 with two fields puts them 4.5 and 13.5 from the west wall.
    for (int i = 0; i < east; ++i)
        for (int k = 0; k < north; ++k)
            use(r.x0 + r.Width() * (float(i) + 0.5f) / float(east),
                r.z0 + r.Depth() * (float(k) + 0.5f) / float(north) + forward);
}

bool IsOpenAbove(const Frame& frame, const Frame::Space& room, float x, float z) {
    return std::ranges::any_of(frame.shafts, [&](const Frame::Shaft& shaft) {
        // A shaft that starts at this floor leaves the ceiling open above it, so a lamp there, or
        // within 0.6 of it, would hang from nothing.
        return std::abs(shaft.y0 - room.y0) < 0.3f && shaft.rect.Has(x, z, 0.6f);
    });
}

} // namespace

// Only some lamps shine; one hangs wherever light comes from, and in a wide gap two more beside it.
void HangLamps(const Frame& frame, const Frame::Space& room) {
    const Rect& r = room.rect;
    const float tall = room.y1 - room.y0;
    // About one light for each 9 metres, rounded: 20 wide gives 2, each with a field of 10.
    const int east = std::clamp(int(r.Width() / 9 + 0.5f), 1, 6),
              north = std::clamp(int(r.Depth() / 9 + 0.5f), 1, 4), lights = east * north;
    const auto lampsFor = [&](float length, int count) {
        // Three, not two, since the middle one of three falls on the light. Fields of 10 are over
        // 8.9, so 2 lights become 6 lamps in that direction; with 9 lights or more it stays at one
        // each.
        return count * (length / float(count) > 8.9f && lights < 9 ? 3 : 1);
    };
    Spread(frame, room, lampsFor(r.Width(), east), lampsFor(r.Depth(), north),
           [&](float x, float z) {
               if (IsOpenAbove(frame, room, x, z)) return;
               frame.site.onCeilings.push_back({x, room.y1, z});
               HangLamp(frame.Inside(room), frame.look, {x, room.y1, z}, tall);
           });
    // A room 2.8 high lowers the light by 0.65, one 4 high by the full 1.15, and never by less
    // than 0.5. Strength shrinks with the drop to spare the near ceiling: a field of 9 by 9 has
    // 124.8 at full drop and about 70 at 0.65.
    const float drop = std::min(kLightDrop, std::max(tall - kAboveFaces, 0.5f)),
                area = r.Width() * r.Depth() / float(lights),
                candela = (60 + area * 0.8f) * drop / kLightDrop,
                reach = 5 + 0.7f * std::hypot(r.Width() / float(east), r.Depth() / float(north));
    const Color color = frame.look.light == Look::Strips ? 0xfff4e0 : 0xffd8a0;
    Spread(frame, room, east, north, [&](float x, float z) {
        frame.site.Lamp({x, room.y1 - drop, z}, color, candela, reach, true);
    });
}

} // namespace art::town

// What large walls carry, so that none of them is bare.
#include "art/shapes/Forms.h"
#include "art/town/Houses.h"

namespace art::town {

namespace {

constexpr float kWallSide = 0.05f; // over the wall and its plinth, below its pilasters

struct Wall { // in a frame with the wall at z = 0
    float half;
    Mat4 frame;
};

// Measures the first part of the house only, and takes quarter turns as yaw. In the frame that
// comes back, x = 0 is the middle of the wall, y = 0 the ground and z points outwards; half is
// half the wall's length.
Wall WallOf(const House& h, float yaw) {
    const Rect& r = h.parts[0].rect;
    const bool alongX = int(yaw) % 180 == 0;
    const Vec3 middle{r.Middle().x, h.ground, r.Middle().y};
    return {(alongX ? r.Width() : r.Depth()) / 2,
            Move(Away(middle, yaw, (alongX ? r.Depth() : r.Width()) / 2)) * Turn(yaw)};
}

// Along the foot of a wall, open at its doors.
void PaintBand(Mesh& m, const House& h, float yaw, Color color) {
    constexpr float kHigh = 1.05f, kFrame = 0.2f;
    const Wall wall = WallOf(h, yaw);
    const Local here(m, wall.frame);
    const float low = h.floors[0] - h.ground;
    const auto paint = [&](float from, float to) {
        m.Ink(color).Box({from, low, 0}, {to, low + kHigh, kWallSide}, kNoBack | kNoBottom);
        m.Ink(pal::kWhite).Box({from, low + kHigh, 0}, {to, low + kHigh + 0.08f, 0.08f}, kNoBack);
    };
    for (const Door& door : h.entrances) {
        // Compared through GroundYaw, because callers also pass sums such as door + 180, which may
        // name the same wall by another angle.
        if (GroundYaw(door.yaw) != GroundYaw(yaw)) continue;
        const Vec2 middle = h.parts[0].rect.Middle();
        // The door's distance from the middle of the house, measured along the wall. A door 2 m
        // wide leaves a gap of 1.2 m to either side of that point. A wall is taken to have one
        // door at most: the first one found splits the band and ends the method.
        const float at = Dot(Vec3{door.x - middle.x, 0, door.z - middle.y}, Away({}, yaw, 0, 1)),
                    half = door.width / 2 + kFrame;
        paint(-wall.half, at - half);
        return paint(at + half, wall.half);
    }
    paint(-wall.half, wall.half);
}

void Disc(Mesh& m, Vec3 at, float radius, float thick, int sides) {
    m.Rod(at, at + Vec3{0, 0, thick}, radius, radius * 0.94f, sides);
}

void Porthole(Mesh& m, Vec3 at) {
    Disc(m.Ink(0xf6ecd8, Surface::Satin), at, 0.56f, 0.08f, 14);
    // The pane starts where the rim ends, 8 cm out, and is smaller than the rim's front, so that a
    // ring of it stays visible.
    Disc(m.Ink(0x8fc4dc, Surface::Window), at + Vec3{0, 0, 0.08f}, 0.42f, 0.006f, 14);
}

void Lifebelt(Mesh& m, Vec3 at) {
    constexpr int kSides = 12;
    for (int i = 0; i < kSides; ++i) {
        const auto on = [&](int k) {
            const float a = 2 * kPi * float(k) / kSides;
            return at + Vec3{0.34f * std::cos(a), 0.34f * std::sin(a), 0.1f};
        };
        // Every third of the twelve pieces is white, which makes four white marks. The last piece
        // ends at the angle of a full turn and so closes the ring.
        m.Ink(i % 3 ? 0xf0643a : pal::kWhite).Rod(on(i), on(i + 1), 0.09f, 0.09f, 5, false);
    }
}

void BigBall(Mesh& m, Vec3 at, Color skin, Color seam) {
    const Local here(m, Move(at));
    Disc(m.Ink(skin, Surface::Satin), {}, 1.1f, 0.07f, 24);
    const auto line = [&](Vec2 a, Vec2 b) {
        Beam(m.Ink(seam), {a.x, a.y, 0.07f}, {b.x, b.y, 0.07f}, 0.06f, 0.02f, {0, 0, 1});
    };
    line({-1.04f, 0}, {1.04f, 0});
    line({0, -1.04f}, {0, 1.04f});
    for (const float side : {-1.f, 1.f})
        for (int i = -3; i < 3; ++i) {
            const auto on = [&](int k) {
                const float a = Rad(15.f * float(k));
                // A seam belongs to a circle of radius 1 around a point 1.5 beside the middle. It
                // passes the middle at 0.5 and ends at 45 degrees at (0.79, 0.71), which is 1.06
                // from the middle and so at the rim.
                return Vec2{side * (1.5f - std::cos(a)), std::sin(a)};
            };
            line(on(i), on(i + 1));
        }
}

void Anchor(Mesh& m, Vec3 at, float size) {
    // Only height and width grow with the size; how far it stands out from the wall does not.
    const Local here(m, Move(at) * Mat4::Scaling(Vec3{size, size, 1}));
    m.Ink(0xfff6e4);
    const auto bow = [&](Vec3 middle, float radius, float from, float to, float thick) {
        std::vector<Vec3> line;
        for (int i = 0; i <= 10; ++i) {
            const float a = Rad(Blend(from, to, float(i) / 10));
            line.push_back(middle + Vec3{radius * std::cos(a), radius * std::sin(a), 0});
        }
        m.Tube(line, thick, 6);
    };
    bow({0, 0.95f, 0}, 0.16f, -90, 270, 0.05f);
    // The lowest point of this bow is 0.1 - 0.72 = -0.62, where the shaft ends; whoever changes
    // one must change the other.
    bow({0, 0.1f, 0}, 0.72f, 195, 345, 0.08f);
    m.Rod({0, 0.8f, 0}, {0, -0.62f, 0}, 0.07f, 0.08f, 6);
    m.Rod({-0.36f, 0.52f, 0}, {0.36f, 0.52f, 0}, 0.06f, 0.06f, 6);
    for (const float side : {-1.f, 1.f})
        m.Rod({side * 0.7f, -0.12f, 0}, {side * 0.78f, 0.18f, 0}, 0.17f, 0.01f, 6);
}

} // namespace

void GymWalls(Mesh& m, const House& h) {
    for (const float yaw : {0.f, 90.f, 180.f, -90.f}) PaintBand(m, h, yaw, 0x8fb4e0);
    // The house needs an entrance here; the balls hang 8 m to both sides of the middle of its
    // wall.
    const Local here(m, WallOf(h, h.entrances[0].yaw).frame);
    BigBall(m, {-8, 2.9f, 0}, 0xf2903a, 0x6a4038);
    BigBall(m, {8, 2.9f, 0}, 0xffd76a, 0x3f6fc0);
}

void QuayWalls(Mesh& m, const House& h) {
    const bool isStore = h.id == "buki";
    const float door = h.entrances[0].yaw;
    // These are four different walls only if the door faces east or west; otherwise two would be
    // painted twice.
    for (const float yaw : {0.f, 180.f, door, door + 180}) {
        PaintBand(m, h, yaw, isStore ? 0x4f8f9a : 0x8fc0dc);
        if (yaw == door) continue;
        const Wall wall = WallOf(h, yaw);
        const Local here(m, wall.frame);
        // About one thing for 5.5 m of wall. With half = 8.25 there are three, at -5.5, 0 and 5.5,
        // which is halfway between pilasters that divide the same wall by the same measure.
        const int bays = std::max(1, int(std::round(wall.half / 2.75f)));
        for (int i = 0; i < bays; ++i) {
            const float x = wall.half * (2 * (float(i) + 0.5f) / float(bays) - 1);
            if (isStore)
                Porthole(m, {x, 2.35f, 0});
            else
                Lifebelt(m, {x, 1.95f, 0});
        }
        if (isStore && yaw == door + 180) Anchor(m, {0, 4.6f, 0.24f}, 1.25f);
    }
}

void BarnFront(Mesh& m, const House& h) {
    const Wall wall = WallOf(h, h.entrances[0].yaw);
    const Local here(m, wall.frame);
    const float top = h.parts[0].y1 - h.ground, belt = 3.15f;
    m.Ink(Darker(0xc8543e, 0.2f)); // boards above the windows
    for (float x = -wall.half + 0.75f; x < wall.half - 0.5f; x += 0.5f)
        Sheet(m, x, belt, 0.035f, top - belt, 0.012f);
    m.Ink(pal::kWhite).Box({-wall.half, belt - 0.14f, 0}, {wall.half, belt, 0.06f}, kNoBack);
    constexpr float kHalf = 1.05f, kLow = 3.5f, kHigh = 5.1f, kOut = 0.05f; // the hay loft's door
    m.Ink(0xa8402e).Box({-kHalf, kLow, 0}, {kHalf, kHigh, kOut}, kNoBack);
    const auto plank = [&](Vec2 a, Vec2 b, float out) {
        // The planks cross each other, so each group below lies 1 cm farther out than the one
        // before; in one plane they would flicker.
        Beam(m.Ink(pal::kWhite), {a.x, a.y, out}, {b.x, b.y, out}, 0.13f, 0.05f, {0, 0, 1});
    };
    for (const float side : {-1.f, 1.f}) {
        const float in = side * 0.07f, out = side * kHalf;
        plank({in, kLow}, {out, kHigh}, kOut);
        plank({in, kHigh}, {out, kLow}, kOut + 0.01f);
        for (const float x : {in, out}) plank({x, kLow}, {x, kHigh}, kOut + 0.02f);
    }
    for (const float y : {kLow, kHigh})
        plank({-kHalf - 0.06f, y}, {kHalf + 0.06f, y}, kOut + 0.03f);
    m.Ink(pal::kWood).Box({-0.09f, top - 0.42f, 0}, {0.09f, top - 0.24f, 0.95f}, kNoBack);
    // The rope ends at 4.35 m, inside the hook, whose middle is at 4.3 m and which reaches 0.1 m
    // up.
    m.Ink(0xd8c49a).Rod({0, top - 0.42f, 0.8f}, {0, kHigh - 0.75f, 0.8f}, 0.025f, 0.025f, 5);
    m.Ink(pal::kSteel, Surface::Gloss).Ball({0, kHigh - 0.8f, 0.8f}, {0.07f, 0.1f, 0.04f}, 7, 5);
}

} // namespace art::town

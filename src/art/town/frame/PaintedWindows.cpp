// Panes and doors laid on the wall where nothing is behind it.
#include "art/town/frame/FrontDoor.h"
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

// In a frame whose origin is its foot.
void DrawBorder(Mesh& m, float wide, float high, Color color) {
    // The border is a full slab that ends 0.035 before the wall. Glass at 0.042, curtains at 0.047
    // and the bar at 0.07 lie in front of it in that order; bringing two of them into one plane
    // would make them flicker.
    constexpr float kWide = 0.07f;
    const float half = wide / 2;
    m.Ink(color).Box({-half - kWide, -kWide, -0.02f}, {half + kWide, high + kWide, 0.035f},
                     kNoBack);
}

void PaintCurtains(Mesh& m, float wide, float high) {
    constexpr float kFront = 0.047f;
    // Takes the edges as fractions of the width, first at the bottom, then at the top. On a window
    // 1 wide the left curtain is 0.16 broad below and 0.08 above, as if drawn aside.
    const auto curtain = [&](float low0, float low1, float high0, float high1) {
        m.Quad({wide * low0, 0, kFront}, {wide * low1, 0, kFront}, {wide * high1, high, kFront},
               {wide * high0, high, kFront});
    };
    m.Ink(0xfffaf0);
    curtain(-0.5f, -0.34f, -0.5f, -0.42f);
    curtain(0.36f, 0.5f, 0.43f, 0.5f);
}

void PaintWindow(const Frame& frame, Vec3 foot, float yaw, float high) {
    constexpr float kSeenFromBelow = 16; // metres up to which its bars and sill are
    constexpr float kFront = 0.042f;
    const float wide = frame.look.window, half = wide / 2;
    Mesh& m = frame.Shell();
    const Local here(m, Move(foot) * Turn(yaw));
    DrawBorder(m, wide, high, frame.look.frame);
    Sheet(Pane(m, frame.look.glass, foot), -half, 0, wide, high, kFront);
    // Comes after border and glass, so these stay visible from afar, while what follows is drawn
    // for near views.
    const Seen near(m, Mesh::Near);
    PaintCurtains(m, wide, high);
    if (foot.y < frame.house.ground + kSeenFromBelow) {
        m.Ink(frame.look.frame).Box({-0.025f, 0, 0.03f}, {0.025f, high, 0.07f}, kNoBack);
        m.Box({-half - 0.12f, -0.11f, 0}, {half + 0.12f, -0.05f, 0.13f}, kNoBack);
    }
}

void PaintDoor(const Frame& frame, const Door& entrance) {
    // Taken from the position, so a door has the same colour each time: x = 3 gives 21, odd, and
    // the first colour; x = 4 gives 28 and the second.
    const Color color = int(entrance.x * 7) & 1 ? 0x4f7f78u : 0x9a5a3cu;
    const FrontDoor door{entrance.width, 2.1f, color, frame.look.glass};
    Mesh& m = frame.Shell();
    const Local here(m, Move({entrance.x, entrance.y, entrance.z}) * Turn(entrance.yaw));
    DrawBorder(m, door.width, door.height, Darker(frame.look.frame, 0.1f));
    Draw(m, door);
    if (!frame.house.home.empty()) AddLeaf(frame.site, frame.house, entrance, door);
}

bool IsFree(const Frame& frame, const Wall& wall, Vec3 foot, float floor) {
    // Looks 0.1 before the wall, where another part of the building may stand.
    const Vec3 before = foot + wall.Normal() * 0.1f;
    return !frame.Has(before.x, before.z, before.y) &&
           std::ranges::none_of(frame.house.entrances, [&](const Door& door) {
               // Compares with the floor, not with the foot of the window, which is higher by the
               // sill. Beside a door 1 wide, a window 1.2 wide must be centred at least 0.5 + 0.6
               // + 0.4 = 1.5 away.
               return std::abs(door.y - floor) < 1 &&
                      std::hypot(door.x - foot.x, door.z - foot.z) <
                          door.width / 2 + frame.look.window / 2 + 0.4f;
           });
}

void PaintStorey(const Frame& frame, const Part& part, float y, float ceiling) {
    const Look& look = frame.look;
    // In a storey 3 high a sill of 0.9 and a head of 2.2 stay as they are, giving 1.3 of glass. In
    // one 2.2 high they drop to 0.6 and 1.75.
    const float sill = std::min(look.sill, ceiling - y - 1.6f),
                high = std::min(look.head, ceiling - y - 0.45f) - sill;
    for (const Side side : kAllWalls) {
        const Wall wall = WallOf(part.rect, side);
        const float length = wall.hi - wall.lo;
        // At least one is tried on each wall, however short; IsFree may still refuse it.
        const int count = std::max(1, int((length - 0.6f) / (look.window + look.gap)));
        for (int i = 0; i < count; ++i) {
            const float u = wall.lo + length * (float(i) + 0.5f) / float(count);
            const Vec3 foot = wall.At(u, y + sill);
            if (IsFree(frame, wall, foot, y)) PaintWindow(frame, foot, kFacing[side], high);
        }
    }
}

bool HasRooms(const Frame& frame, float floor) {
    // The margin allows for rooms whose floor lies some steps above or below that of the storey.
    return std::ranges::any_of(
        frame.spaces, [&](const Frame::Space& room) { return std::abs(room.y0 - floor) < 1.2f; });
}

} // namespace

void DrawPainted(const Frame& frame) {
    const std::vector<float>& floors = frame.house.floors;
    // Before the test for windows, as a closed house without any still needs its doors.
    if (frame.IsClosed())
        for (const Door& door : frame.house.entrances) PaintDoor(frame, door);
    if (frame.look.window <= 0) return;
    for (size_t i = 0; i < floors.size(); ++i) {
        // One room is enough to leave out the whole storey, whose windows FindWindows handles.
        if (HasRooms(frame, floors[i])) continue;
        // A part takes the storey if it starts no more than 0.6 above the floor and rises at least
        // 2 over it. The windows fit under the next floor, or under the part's top in the last
        // storey.
        for (const Part& part : frame.house.parts)
            if (floors[i] >= part.y0 - 0.6f && floors[i] + 2 <= part.y1)
                PaintStorey(frame, part, floors[i],
                            i + 1 < floors.size() ? floors[i + 1] : part.y1);
    }
}

} // namespace art::town

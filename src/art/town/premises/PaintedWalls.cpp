/*
 * Decorates the four outer walls of a building's first part. WallTowards gives each wall a frame
 * of its own, with x along the wall from its middle and z away from the building, and a Local puts
 * that frame on the mesh while it is in scope. The drawing code can thus treat all walls alike.
 * DoorIn decides where a band is interrupted and which walls get no emblems.
 */
#include "art/town/premises/PaintedWalls.h"

namespace art::town {

namespace {

void PaintBand(Mesh& m, float from, float to, float low, Color color) {
    constexpr float kOut = 0.05f; // over the wall and its plinth, below its pilasters
    const float high = low + 1.05f;
    m.Ink(color).Box({from, low, 0}, {to, high, kOut}, kNoBack | kNoBottom);
    m.Ink(pal::kWhite).Box({from, high, 0}, {to, high + 0.08f, 0.08f}, kNoBack);
}

// Takes the first door listed for that side, or null. The pointer leads into `out` and lasts no
// longer than it.
const Door* DoorIn(const Outside& out, Side side) {
    const std::vector<Door>& doors = out.house.entrances;
    const auto door =
        std::ranges::find(doors, side, [](const Door& d) { return SideFacing(d.yaw); });
    return door == doors.end() ? nullptr : &*door;
}

} // namespace

OuterWall WallTowards(const Outside& out, Side side) {
    const auto [lo, hi] = EndsOf(out.walls, side);
    const Vec3 foot = OnEdge(out.walls, side, (lo + hi) / 2);
    return {(hi - lo) / 2, Move(foot) * Turn(kFacing[side])};
}

void PaintBands(Outside& out, Color color) {
    constexpr float kFrame = 0.2f;
    Mesh& m = out.m;
    for (const Side side : kAllWalls) {
        const auto [half, frame] = WallTowards(out, side);
        const Local wall(m, frame);
        const Door* door = DoorIn(out, side);
        if (!door) {
            PaintBand(m, -half, half, out.house.floors[0], color);
            continue;
        }
        // The inverse frame turns the door's place into a distance from the wall's middle. With
        // half 6, a door at 1 and 1.6 wide, `open` is 1, and the band covers -6 to 0 and 2 to 6.
        const float at = Apply(Inverse(frame), {door->x, 0, door->z}).x,
                    open = door->width / 2 + kFrame;
        PaintBand(m, -half, at - open, out.house.floors[0], color);
        PaintBand(m, at + open, half, out.house.floors[0], color);
    }
}

void HangEmblems(Outside& out, void (*emblem)(Mesh&), float up) {
    constexpr float kBay = 5.5f;
    Mesh& m = out.m;
    for (const Side side : kAllWalls) {
        if (DoorIn(out, side)) continue;
        const auto [half, frame] = WallTowards(out, side);
        const Local wall(m, frame);
        // Bays come out near 5.5 m, and a short wall still gets one. A wall of 20 m has 4.
        const int bays = std::max(1, int(std::round(2 * half / kBay)));
        for (int i = 0; i < bays; ++i) {
            // Puts the emblem in the middle of its bay: for 20 m and 4 bays at -7.5, -2.5, 2.5 and
            // 7.5. This frame stacks on the wall's and ends with each pass.
            const Local bay(m, Move({half * (float(2 * i + 1) / float(bays) - 1), up, 0}));
            emblem(m);
        }
    }
}

} // namespace art::town

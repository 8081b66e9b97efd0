// What one stands on, and what is solid between the rooms.
#include "art/town/frame/Parts.h"

namespace art::town {

namespace {

bool HasFloor(const Frame& frame, float y) {
    // The lowest floor counts even without a space; y comes from the same list, so == is exact.
    // The list must not be empty.
    return y == frame.house.floors[0] ||
           std::ranges::any_of(frame.spaces, [&](const Frame::Space& space) {
               return std::abs(space.y0 - y) < 0.1f;
           });
}

void LayFloorsOf(const Frame& frame, const Part& part) {
    for (const float y : frame.house.floors) {
        // In a part from 0 to 6.5 with floors at 0, 3 and 6 the last is left out, being less than
        // 1 below the top.
        if (y < part.y0 - 0.6f || y > part.y1 - 1 || !HasFloor(frame, y)) continue;
        std::vector<Rect> parts{part.rect};
        // A shaft opens the floor it ends at: stairs from 0 to 3 cut the floor at 3 and not the
        // one at 0.
        for (const Frame::Shaft& shaft : frame.shafts)
            if (std::abs(shaft.y1 - y) < 0.3f) parts = Without(parts, shaft.rect);
        const float below = y == frame.house.floors[0] ? part.y0 - 0.5f : y - 0.2f;
        for (const Rect& r : parts)
            frame.site.Box({r.x0, below, r.z0}, {r.x1, y, r.z1}, Layer::Ground);
    }
}

void LayRaisedFloor(const Frame& frame, const Frame::Space& space) { // such as a stage
    const bool isStorey = std::ranges::any_of(
        frame.house.floors, [&](float floor) { return std::abs(space.y0 - floor) < 0.1f; });
    // LayFloorsOf sees to the storeys; a stage at 0.8 between floors at 0 and 3 gets a slab from
    // -0.2 to 0.8.
    if (isStorey || space.kind == Frame::Space::Terrace ||
        std::abs(space.y0 - frame.house.roof) <= 0.2f)
        return;
    const Rect r = space.rect.Grown(0.2f);
    frame.site.Box({r.x0, space.y0 - 1, r.z0}, {r.x1, space.y0, r.z1}, Layer::Ground);
}

void LayStep(const Frame& frame, const Door& door, float ground, float deep, float top) {
    const float half = door.width / 2 + 0.25f;
    // The yaw may swap the corners, hence Min and Max below.
    const Vec3 a = Away({door.x, ground - 0.3f, door.z}, door.yaw, 0, -half),
               b = Away({door.x, top, door.z}, door.yaw, deep, half);
    frame.Shell().Ink(pal::kStone).Box(Min(a, b), Max(a, b), kNoBottom);
    frame.site.Box(Min(a, b), Max(a, b), Layer::Ground);
}

void LayDoorstep(const Frame& frame, const Door& door) { // where the threshold is high
    const Vec3 before = Away({door.x, 0, door.z}, door.yaw, 0.8f);
    const float ground = frame.site.land.Height(before.x, before.z), rise = door.y - ground;
    if (rise <= 0.22f || rise >= 0.7f) return;
    // With the ground at 0.1 and the door at 0.5, a step 0.45 deep ends at 0.488, and a lower one,
    // 0.85 deep, at 0.3.
    LayStep(frame, door, ground, 0.45f, door.y - rise * 0.02f - 0.004f);
    LayStep(frame, door, ground, 0.85f, ground + rise * 0.5f);
}

} // namespace

void LayFloors(const Frame& frame) {
    if (!frame.IsClosed())
        for (const Part& part : frame.house.parts) LayFloorsOf(frame, part);
    for (const Frame::Space& space : frame.spaces) LayRaisedFloor(frame, space);
    for (const Door& door : frame.house.entrances) LayDoorstep(frame, door);
}

// Fills the parts, storey by storey, with solid boxes where there is no space or shaft, and keeps
// kWall free round those. The floors must ascend, since the next one serves as the ceiling.
void FillStoreys(const Frame& frame) {
    constexpr float kWall = 0.3f, kSliver = 0.5f;
    const std::vector<float>& floors = frame.house.floors;
    for (const Part& part : frame.house.parts)
        for (size_t i = 0; i < floors.size(); ++i) {
            const float y0 = floors[i],
                        y1 = i + 1 < floors.size() ? std::min(floors[i + 1], part.y1) : part.y1;
            if (y0 < part.y0 - 0.5f || y1 - y0 < 1) continue;
            // In a storey from 0 to 3 a room from 0 to 2.8 is here, while one that begins at 2.8
            // is not.
            const auto isHere = [&](const auto& it) { return it.y0 < y1 - 0.5f && it.y1 > y0; };
            std::vector<Rect> rest{part.rect};
            for (const Frame::Space& space : frame.spaces)
                if (isHere(space)) rest = Without(rest, space.rect.Grown(kWall));
            for (const Frame::Shaft& shaft : frame.shafts)
                if (isHere(shaft)) rest = Without(rest, shaft.rect.Grown(kWall));
            for (const Rect& r : rest)
                if (std::min(r.Width(), r.Depth()) > kSliver)
                    frame.site.Box({r.x0, y0 - 0.5f, r.z0}, {r.x1, y1, r.z1});
        }
}

} // namespace art::town

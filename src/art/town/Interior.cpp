/*
 * Finds places in one room: it turns a wall and a position along it into world coordinates and
 * keeps wall pieces, furniture and doorways out of each other's way. BareWallNear tries spots with
 * IsBareWall and records the one it takes in s.onWalls, which later searches read, so earlier
 * calls get the better places. Prop asks Doorways which floor must stay free and silently drops a
 * piece standing there unless `free` is set. Sofa is placed without that check.
 */
#include "art/town/Interior.h"

#include "art/town/Ornaments.h"

namespace art::town {

Mat4 In::OnWall(Side side, float u, float up) const {
    const Rect& q = r.rect;
    const Vec3 at =
        side % 2 ? At(side == West ? q.x0 : q.x1, u, up) : At(u, side == South ? q.z0 : q.z1, up);
    return Move(at) * Turn(kFacing[side] + 180);
}

Bounds In::WallPatch(Side side, float u, float up, float wide, float high) const {
    const Mat4 wall = OnWall(side, u, up);
    const Vec3 a = Apply(wall, {-wide / 2, 0, 0}), b = Apply(wall, {wide / 2, high, 0.1f});
    return {Min(a, b), Max(a, b)};
}

bool In::IsBareWall(Side side, float u, float up, float wide, float high) const {
    const Bounds patch = WallPatch(side, u, up, wide, high);
    const Rect room = r.rect.Grown(0.01f);
    return room.Has(patch.lo.x, patch.lo.z) && room.Has(patch.hi.x, patch.hi.z) &&
           std::ranges::none_of(s.onWalls, [&](const Bounds& other) {
               // Two patches collide if they overlap on all three axes; edges that merely touch do
               // not count.
               const Vec3 shared = Min(patch.hi, other.hi) - Max(patch.lo, other.lo);
               return shared.x > 0 && shared.y > 0 && shared.z > 0;
           });
}

std::optional<float> In::BareWallNear(Side side, float u, float up, float wide, float high) {
    for (float by = 0; by < 1.8f; by += 0.1f)
        for (const float place : {u + by, u - by})
            if (IsBareWall(side, place, up, wide + 0.1f, high)) {
                // The test asks for 0.1 more width than the thing has, and the patch kept is 0.2
                // wider, so neighbours stay a little apart.
                s.onWalls.push_back(WallPatch(side, place, up, wide + 0.2f, high));
                hung.push_back({side, place});
                return place;
            }
    return {};
}

std::vector<Rect> In::Doorways(float beside) const {
    constexpr float kAhead = 1.4f, kMoreFromOutside = 0.5f;
    std::vector<Rect> ways;
    const auto keepFree = [&](const Door& d, float more) {
        if (std::abs(d.y - r.y0) >= 1.5f) return;
        // Entrances pass more = 0.5, which makes `ahead` at least 1.9 instead of 1.4. The
        // rectangle is centred on the door, so it keeps both sides free.
        const float aside = d.width / 2 + beside + more, ahead = std::max(kAhead + more, aside);
        const Vec3 half = Abs(Away({}, d.yaw, ahead, aside));
        ways.push_back({d.x - half.x, d.z - half.z, d.x + half.x, d.z + half.z});
    };
    for (const Room& room : s.plan.rooms)
        if (room.building == h.id)
            for (const Door& d : room.doors) keepFree(d, 0);
    for (const Door& d : h.entrances) keepFree(d, kMoreFromOutside);
    return ways;
}

void In::Prop(const char* path, float x, float z, float yaw, bool free, float up, float scale) {
    const Furniture& f = s.cupboard.Get(path);
    const Vec3 a = Away(At(x, z), yaw, f.lo.z * scale, f.lo.x * scale),
               b = Away(At(x, z), yaw, f.hi.z * scale, f.hi.x * scale);
    const Rect ground{std::min(a.x, b.x), std::min(a.z, b.z), std::max(a.x, b.x),
                      std::max(a.z, b.z)};
    if (!free &&
        std::ranges::any_of(Doorways(), [&](const Rect& way) { return way.Meets(ground); }))
        return;
    s.Prop(c, path, At(x, z, up), yaw, r.id, free, scale);
}

void In::Sofa(float x, float z, float yaw, Color cloth) {
    m.Add(town::Sofa(cloth), Move(At(x, z)) * Turn(yaw));
    s.Block(Away(At(x, z, 0.45f), yaw, -0.11f), {1.05f, 0.45f, 0.39f}, yaw, Layer::Furniture);
    for (float right : {-0.45f, 0.45f}) {
        const Vec3 at = Away(At(x, z), yaw, 0.03f, right);
        Seat(at.x, at.z, yaw, 0.42f);
    }
}

} // namespace art::town

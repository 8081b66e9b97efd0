#include "world/weather/RoofMap.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <tuple>

namespace {

constexpr float kClouds = 600, kDepths = -100;
constexpr int kHalf = RoofMap::kPoints / 2;

int Nearest(float metres) { return int(std::lround(metres / RoofMap::kGap)); }

float TopAt(int x, int z, const std::vector<Bounds>& rooms) {
    const Vec3 from{float(x) * RoofMap::kGap, kClouds, float(z) * RoofMap::kGap};
    const auto hit = Game::Instance().physics.Raycast(
        from, {0, -1, 0}, kClouds - kDepths,
        {.mask = Layer::Bit(Layer::Default) | Layer::Bit(Layer::Water), .triggers = true});
    float top = hit ? hit->point.y : kDepths;
    for (const Bounds& room : rooms)
        if (room.hi.y > top && room.Has({from.x, room.Center().y, from.z})) top = room.hi.y;
    return top;
}

// Roofs that nobody can climb have no collider.
std::vector<Bounds> RoomsAround(Vec3 place) {
    std::vector<Bounds> near;
    for (const Bounds& room : System().lighting->Rooms) {
        const Vec3 gap = Abs(room.Center() - place) - room.Half();
        if (std::max(gap.x, gap.z) < RoofMap::kWidth / 2 + 1) near.push_back(room);
    }
    return near;
}

} // namespace

size_t RoofMap::IndexOf(int x, int z) {
    return unsigned(z) % kPoints * kPoints + unsigned(x) % kPoints;
}

bool RoofMap::MoveTo(Vec3 place) {
    const std::tuple middle{Nearest(place.x), Nearest(place.y), Nearest(place.z)};
    if (!points_.empty() && middle == std::tie(x_, y_, z_)) return false;
    std::tie(x_, y_, z_) = middle;
    const std::vector<Bounds> rooms = RoomsAround(place);
    points_.resize(kPoints * kPoints);
    for (int z = z_ - kHalf; z < z_ + kHalf; ++z)
        for (int x = x_ - kHalf; x < x_ + kHalf; ++x)
            if (Point& point = points_[IndexOf(x, z)]; point.x != x || point.z != z)
                point = {x, z, TopAt(x, z, rooms)};
    return true;
}

Vec3 RoofMap::Middle() const { return Vec3{float(x_) - 0.5f, float(y_), float(z_) - 0.5f} * kGap; }

bool RoofMap::IsRoofed(Vec3 place) const {
    return points_[IndexOf(Nearest(place.x), Nearest(place.z))].top > place.y;
}

void RoofMap::Paint(TextureData& picture) const {
    picture.width = picture.height = kPoints;
    picture.rgba.clear();
    for (int z = z_ - kHalf; z < z_ + kHalf; ++z)
        for (int x = x_ - kHalf; x < x_ + kHalf; ++x) {
            const float share = (points_[IndexOf(x, z)].top - Middle().y) / kHeight + 0.5f;
            picture.rgba.resize(picture.rgba.size() + 4,
                                uint8_t(std::clamp(share, 0.f, 1.f) * 255));
        }
    ++picture.version;
}

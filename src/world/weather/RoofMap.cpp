/*
 * Casts rays straight down to find the highest thing at each point of a square grid, and paints
 * the heights into a picture. MoveTo must come first: it sizes the grid and fills it, while
 * IsRoofed, Paint and PaintWide only read it. A point keeps its cell while it is within the
 * square, so a move casts only for those that come in at the edge.
 */
#include "world/weather/RoofMap.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <tuple>

namespace {

constexpr float kClouds = 600, kDepths = -100;
// A map of 64 points a side is filled in one call, one of 128 in four, if it stays in place.
constexpr int kMostAtOnce = RoofMap::kPoints * RoofMap::kPoints; // some milliseconds

float WayTo(const Bounds& house, Vec3 place) { // on the ground
    const Vec3 gap = Abs(house.Center() - place) - house.Half();
    return std::max(gap.x, gap.z);
}

// The gang's rooms float above their yard, and are there only for whoever is in them.
float SkyOver(Vec3 place, float reach) {
    constexpr std::string_view kUnseen = "HideoutRooms";
    const auto* map = TownMap::Instance();
    if (!map || !map->Has(kUnseen)) return kClouds;
    const Bounds rooms = map->BoundsOf(kUnseen);
    // With the rooms' floor at 50, rain for a place close below comes from 49, so that the rooms
    // do not count as its roof.
    return place.y < rooms.lo.y && WayTo(rooms, place) < reach ? rooms.lo.y - 1 : kClouds;
}

float TopAt(float x, float z, float sky, const std::vector<Bounds>& rooms) {
    const Vec3 from{x, sky, z};
    const auto hit = Game::Instance().physics.Raycast(
        from, {0, -1, 0}, sky - kDepths,
        {.mask = Layer::Bit(Layer::Default) | Layer::Bit(Layer::Water), .triggers = true});
    float top = hit ? hit->point.y : kDepths;
    for (const Bounds& room : rooms)
        if (room.hi.y > top && room.Has({from.x, room.Center().y, from.z})) top = room.hi.y;
    return top;
}

// Roofs that nobody can climb have no collider.
std::vector<Bounds> RoomsAround(Vec3 place, float reach, float sky) {
    std::vector<Bounds> near;
    for (const Bounds& room : System().lighting->Rooms)
        if (WayTo(room, place) < reach && room.lo.y < sky) near.push_back(room);
    return near;
}

} // namespace

size_t RoofMap::IndexOf(int x, int z) const {
    // The side has to be a power of two, or the unsigned wrap would break the pattern at 0: with
    // 64, -1 lands in 63, just as 63 itself does.
    const unsigned side = unsigned(side_);
    return unsigned(z) % side * side + unsigned(x) % side;
}

float RoofMap::TopOf(int x, int z) const {
    const Point& point = points_[IndexOf(x, z)];
    return point.IsAt(x, z) ? point.top : kDepths;
}

int RoofMap::Nearest(float metres) const { return int(std::lround(metres / gap_)); }

bool RoofMap::MoveTo(Vec3 place) {
    const std::tuple middle{Nearest(place.x), Nearest(place.y), Nearest(place.z)};
    const float reach = Width() / 2 + 1, sky = SkyOver(place, reach);
    // The old heights were cast from another sky, so none of them can stay.
    if (std::exchange(sky_, sky) != sky) points_.clear(), isWhole_ = false;
    if (isWhole_ && middle == std::tie(x_, y_, z_)) return false;
    std::tie(x_, y_, z_) = middle;
    const std::vector<Bounds> rooms = RoomsAround(place, reach, sky);
    points_.resize(size_t(side_ * side_));
    int left = kMostAtOnce;
    // Square rings from the middle outwards: ring 0 spans -1 to 0, ring 1 spans -2 to 1. Rows
    // between a ring's edges step by 2 * ring + 1, straight from its one side to the other.
    for (int ring = 0; ring < side_ / 2; ++ring)
        for (int z = z_ - ring - 1; z <= z_ + ring; ++z) {
            const bool isEdge = z == z_ - ring - 1 || z == z_ + ring;
            for (int x = x_ - ring - 1; x <= x_ + ring; x += isEdge ? 1 : 2 * ring + 1) {
                Point& point = points_[IndexOf(x, z)];
                if (point.IsAt(x, z)) continue;
                // Only casts count against the limit. Once it is used up the call ends, still
                // true, and the next one passes over what is done and goes further out.
                isWhole_ = left-- > 0;
                if (!isWhole_) return true;
                point = {x, z, TopAt(float(x) * gap_, float(z) * gap_, sky, rooms)};
            }
        }
    isWhole_ = true;
    return true;
}

// A side of 64 runs from -32 to 31, whose middle is -0.5.
Vec3 RoofMap::Middle() const { return Vec3{float(x_) - 0.5f, float(y_), float(z_) - 0.5f} * gap_; }

bool RoofMap::IsRoofed(Vec3 place) const {
    return TopOf(Nearest(place.x), Nearest(place.z)) > place.y;
}

template <class F> void RoofMap::PaintTops(TextureData& picture, F topAt) const {
    const int half = side_ / 2;
    const float height = kHeight * gap_ / kGap;
    picture.width = picture.height = side_;
    picture.rgba.clear();
    for (int z = z_ - half; z < z_ + half; ++z)
        for (int x = x_ - half; x < x_ + half; ++x) {
            // A top level with the middle gives 0.5, stored as 127; what lies beyond the height is
            // clamped. That height grows with the gap: 24 metres at 0.6, 48 at 1.2.
            const float share = (topAt(x, z) - Middle().y) / height + 0.5f;
            picture.rgba.resize(picture.rgba.size() + 4,
                                uint8_t(std::clamp(share, 0.f, 1.f) * 255));
        }
    ++picture.version;
}

void RoofMap::Paint(TextureData& picture, std::optional<Vec3> cabin) const {
    constexpr float kAround = 2.2f; // metres
    PaintTops(picture, [&](int x, int z) {
        const float top = TopOf(x, z);
        if (!cabin) return top;
        const Vec3 away = Abs(Vec3{float(x), 0, float(z)} * gap_ - *cabin);
        // Only ever raises a point: a higher roof over the cabin still counts.
        return std::max(away.x, away.z) < kAround ? std::max(top, cabin->y) : top;
    });
}

void RoofMap::PaintWide(TextureData& picture) const {
    PaintTops(picture, [this](int x, int z) {
        // The lowest of four neighbours, so that what covers a single point vanishes.
        return std::min({TopOf(x, z), TopOf(x + 1, z), TopOf(x, z + 1), TopOf(x + 1, z + 1)});
    });
}

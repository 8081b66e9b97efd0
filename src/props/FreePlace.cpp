/*
 * Searches the surfaces in a box before a seat for a level spot. The constructor gathers their
 * heights once; Find then tries spots row by row, lets Look judge each one and keeps the least
 * uneven.
 */
#include "props/FreePlace.h"

#include "engine/objects/Object.h"

namespace {

// Metres from a seat's middle.
constexpr float kWide = 0.6f, kDeep = 1.3f, kLowest = 0.12f, kHighest = 0.8f;
constexpr float kNearest = 0.16f, kFarthest = 0.95f, kStep = 0.03f;
constexpr float kUneven = 0.003f;

} // namespace

FreePlace::FreePlace(const Object& seat, float x, const Object& without)
    : x_(x), tops_(seat, {{x - kWide, kLowest, 0}, {x + kWide, kHighest, kDeep}}, &without) {}

// It must not stick out over an edge.
std::optional<FreePlace::Spot> FreePlace::Look(float x, float z, Vec2 half) const {
    std::optional<float> least, most = tops_.At(x, z);
    least = most;
    for (int i = 0; i < 8 && most; ++i) {
        const float angle = float(i) * kPi / 4;
        const auto top = tops_.At(x + half.x * std::sin(angle), z + half.y * std::cos(angle));
        if (!top) return {};
        least = std::min(*least, *top), most = std::max(*most, *top);
    }
    // The thing rests on the highest of the nine samples: tops from 0.70 to 0.72 give a height of
    // 0.72 and an unevenness of 0.02.
    return most ? std::optional(Spot{*most, *most - *least}) : std::nullopt;
}

std::optional<Vec3> FreePlace::Find(Vec2 half, float aside) const {
    std::optional<Vec3> best;
    float least = 1;
    for (const float shift : {0.f, 0.1f, -0.1f, 0.2f, -0.2f})
        for (float z = kNearest + half.y; z < kFarthest; z += kStep) {
            const float x = x_ + aside + shift;
            const auto spot = Look(x, z, half);
            // Of equally uneven spots the first one tried stays: small shifts come before large
            // ones, and near before far.
            if (!spot || spot->unevenness >= least) continue;
            best = {x, spot->height, z};
            if (spot->unevenness < kUneven) return best;
            least = spot->unevenness;
        }
    return best;
}

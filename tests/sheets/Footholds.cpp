// Finds where shoes are in the ground, or over it: places to walk on at which feet look for another
// height than the one that is drawn.
//   build/release/tests/Footholds X0 Z0 X1 Z1 0.5      every half metre
#include "DrawnTown.h"
#include "LivingTown.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <set>

namespace {

constexpr float kReach = 0.4f, kOff = 0.04f; // metres
constexpr float kLeaf = 0.05f;               // square metres: what is smaller carries nobody
constexpr float kBeside = 0.013f;            // edges lie on round numbers
constexpr uint32_t kFeet = Layer::kGround | Layer::Bit(Layer::Steps);

// None: it is beside the place, or steep.
std::optional<float> HeightAt(const Piece& piece, float x, float z) {
    const Vec3 across = Cross(piece.b - piece.a, piece.c - piece.a), normal = Normalize(across);
    if (normal.y < 0.5f || Length(across) / 2 < kLeaf) return {};
    const auto side = [&](Vec3 from, Vec3 to) {
        return (to.x - from.x) * (z - from.z) - (to.z - from.z) * (x - from.x);
    };
    const float u = side(piece.a, piece.b), v = side(piece.b, piece.c), w = side(piece.c, piece.a);
    if (std::min({u, v, w}) < 0 && std::max({u, v, w}) > 0) return {};
    const Vec3 from = piece.a;
    return from.y - (normal.x * (x - from.x) + normal.z * (z - from.z)) / normal.y;
}

} // namespace

int main(int count, char** words) {
    if (count < 6) return std::puts("Footholds X0 Z0 X1 Z1 METRES"), 1;
    const DrawnTown drawn(words + 1, 0.05f);
    const art::town::Rect& area = drawn.area;
    const float apart = float(std::atof(words[5]));
    LivingTown game;
    std::map<std::tuple<int, int, int>, std::pair<float, Vec3>> found; // the worst of each 3 m
    for (float x = area.x0 + kBeside; x < area.x1; x += apart)
        for (float z = area.z0 + kBeside; z < area.z1; z += apart) {
            std::set<float> heights;
            for (const Piece& piece : drawn.At(x, z))
                if (const auto height = HeightAt(piece, x, z)) heights.insert(*height);
            for (const float height : heights) {
                const auto above = heights.upper_bound(height);
                if (above != heights.end() && *above < height + kReach) continue; // it is covered
                const auto way = game.navigation.Nearest({x, height, z}, 0.3f);
                if (!way || Length(Level(*way - Vec3{x, 0, z})) > 0.02f) continue;
                const auto foot = game.physics.Raycast({x, height + kReach, z}, {0, -1, 0},
                                                       2 * kReach, {.mask = kFeet});
                const float off = height - (foot ? foot->point.y : height - kReach);
                auto& worst = found[{int(std::floor(x / 3)), int(std::floor(height / 3)),
                                     int(std::floor(z / 3))}];
                if (std::abs(off) > std::max(std::abs(worst.first), kOff))
                    worst = {off, {x, height, z}};
            }
        }
    int places = 0;
    for (const auto& [place, worst] : found)
        if (worst.first != 0)
            std::printf("%5.2f at %.2f %.2f %.2f\n", worst.first, worst.second.x, worst.second.y,
                        worst.second.z),
                ++places;
    std::printf("%d places\n", places);
}

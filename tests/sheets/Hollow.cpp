// Finds what looks solid and is not: places where the player has room to stand, and part of the
// town is drawn right within the body.
//   build/release/tests/Hollow X0 Z0 X1 Z1
#include "DrawnTown.h"
#include "LivingTown.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <cstdio>

namespace {

// Goes over a grid of points in the given rectangle and prints those where a body has floor and
// room, yet a drawn piece reaches into its core. DrawnTown supplies the pieces at a point, and a
// running LivingTown the navigation and the colliders. Piece heights suggest where a floor may be,
// a ray finds its exact height, and a box tests for room. IsWithin then looks for a piece in the
// way.
constexpr float kApart = 0.25f, kWide = 0.56f, kCore = 0.15f;             // metres
constexpr float kStep = 0.37f, kKnee = 0.45f, kHead = 1.4f, kTall = 1.7f; // above the ground

// Some points of it are enough.
bool IsWithin(const Piece& p, Vec3 feet) {
    const float size = std::max({Distance(p.a, p.b), Distance(p.b, p.c), Distance(p.c, p.a)});
    // Samples lie about 8 cm apart: a longest edge of 1 m gives 12 steps. From 4.8 m on the 60
    // steps are stretched, so a 12 m edge is sampled each 20 cm. The lower limit of 1 keeps the
    // division below from being by zero.
    const int steps = std::clamp(int(size / 0.08f), 1, 60);
    for (int i = 0; i <= steps; ++i)
        for (int k = 0; k <= steps - i; ++k) {
            const Vec3 at = p.a + (p.b - p.a) * (float(i) / float(steps)) +
                            (p.c - p.a) * (float(k) / float(steps)) - feet;
            if (at.y > kKnee && at.y < kHead && Length(Level(at)) < kCore) return true;
        }
    return false;
}

} // namespace

int main(int count, char** words) {
    if (count < 5) return std::puts("Hollow X0 Z0 X1 Z1"), 1;
    const DrawnTown drawn(words + 1, kCore);
    const art::town::Rect& area = drawn.area;
    LivingTown game;
    int found = 0;
    for (float x = area.x0; x < area.x1; x += kApart)
        for (float z = area.z0; z < area.z1; z += kApart) {
            const std::vector<Piece>& pieces = drawn.At(x, z);
            std::vector<float> floors;
            for (const Piece& piece : pieces) { // beside a way on the same height
                // A piece whose first corner is at 1.6 m makes it look for ground around 0.6 m.
                const Vec3 near{x, piece.a.y - 1, z};
                const auto ground = game.navigation.Nearest(near, 1);
                // Many pieces lead to the same floor. Heights less than half a metre apart count
                // as one, so a place is not tested or counted again for each piece.
                if (!ground || std::ranges::any_of(
                                   floors, [&](float y) { return std::abs(y - ground->y) < 0.5f; }))
                    continue;
                floors.push_back(ground->y);
                // The ground found may lie to the side of the point, so the ray asks for the floor
                // at x and z themselves, up to 0.45 m above or below that height.
                const auto below = game.physics.Raycast({x, ground->y + kKnee, z}, {0, -1, 0},
                                                        2 * kKnee, {.mask = Layer::kGround});
                if (!below) continue;
                const Vec3 feet = below->point;
                // The box is 1.33 m high around a middle at 1.035 m, so it spans 0.37 to 1.7 m
                // above the feet, and the floor and low steps do not count as obstacles.
                const Vec3 body{kWide, kTall - kStep, kWide};
                const auto isTaken = [&](const Query& by) {
                    const Vec3 middle = feet + Vec3{0, (kStep + kTall) / 2, 0};
                    return !game.physics.OverlapBox(middle, body, {}, by).empty();
                };
                if (isTaken({.mask = Layer::kGround}) ||
                    isTaken({.mask = Layer::Bit(Layer::Prop), .triggers = true})) // azaleas
                    continue;
                const auto within =
                    std::ranges::find_if(pieces, [&](const Piece& p) { return IsWithin(p, feet); });
                if (within == pieces.end()) continue;
                ++found;
                std::printf("%.2f %.2f %.2f in %s %06x %.2f %.2f %.2f\n", x, feet.y, z,
                            within->cell->building.c_str(), within->color & 0xffffff, within->a.x,
                            within->a.y, within->a.z);
            }
        }
    std::printf("%d places\n", found);
}

/*
 * Builds roofs, slabs and awnings as quads and fans in a mesh, and beside them the faces one can
 * land on. A roof method moves the mesh's frame to its own middle, shapes its parts in those local
 * coordinates and passes the faces to Hold, which applies the frame and appends the corners to
 * work.roof. Drawing and holding are separate, so a new shape needs its own call of Hold, made
 * while the frame is still set. The curved roofs describe one side as a Slope and turn the frame
 * by 90 degrees for the next.
 */
#include "art/town/Carpenter.h"

#include "art/shapes/Forms.h"

#include <algorithm>
#include <array>
#include <functional>

namespace art {

namespace {

// DrawGableHalf lifts the tiles by this above the underside and Gable lifts the ridge cap by it,
// so both have to read the same value.
constexpr float kGableThick = 0.11f;

// Where a part of a stretch from -1 to 1 begins.
float Part(int i, int parts) { return 2 * float(i) / float(parts) - 1; }

// Seen from outside, the corners of each face run the same way round: a wall goes from the next
// foot back to the current one, and the top takes the feet in reverse. Another order would turn a
// face inwards.
void HoldBox(Carpenter& to, Vec3 lo, Vec3 hi) { // all but its bottom
    const Vec3 up{0, hi.y - lo.y, 0};
    const Vec3 foot[] = {lo, {hi.x, lo.y, lo.z}, {hi.x, lo.y, hi.z}, {lo.x, lo.y, hi.z}};
    for (size_t i = 0; i < 4; ++i) {
        const Vec3 a = foot[(i + 1) % 4], b = foot[i];
        to.Hold(a, b, b + up, a + up);
    }
    to.Hold(foot[3] + up, foot[2] + up, foot[1] + up, foot[0] + up);
}

// One side of a roof with curved edges, seen looking along z: s leads along it from -1 to 1, t from
// the eaves (0) to its upper end (1).
struct Slope {
    Vec2 eaves, top; // half as long as it is there, and how far from the middle
    int rows;
    std::function<float(float s, float t)> height;

    // Length and distance from the middle change evenly with t, so only the height is curved.
    // Where top.x is 0, as at the ends of a hip roof, the highest fields shrink to triangles.
    Vec3 At(float s, float t) const {
        const Vec2 at = eaves + (top - eaves) * t;
        return {s * at.x, height(s, t), at.y};
    }
    std::array<Vec3, 4> Field(int row, int column, int columns) const {
        const float s0 = Part(column, columns), s1 = Part(column + 1, columns),
                    t0 = float(row) / float(rows), t1 = float(row + 1) / float(rows);
        return {At(s0, t0), At(s1, t0), At(s1, t1), At(s0, t1)};
    }
};

// Its columns are independent of the drawn ribs, so what one lands on can be much coarser than
// what is seen.
void HoldSlope(Carpenter& to, const Slope& slope, int columns) {
    for (int row = 0; row < slope.rows; ++row)
        for (int i = 0; i < columns; ++i) {
            const auto [a, b, c, d] = slope.Field(row, i, columns);
            to.Hold(a, b, c, d);
        }
}

// In ribs, every second one darker; `light` brightens the others towards the ridge.
void TileSlope(Mesh& m, const Slope& slope, int ribs, Color tiles, float light) {
    for (int row = 0; row < slope.rows; ++row) {
        const Color bright = Lighter(tiles, light * float(row) / float(slope.rows));
        for (int i = 0; i < ribs; ++i) {
            const auto [a, b, c, d] = slope.Field(row, i, ribs);
            m.Ink(i % 2 ? Darker(tiles, 0.12f) : bright).Quad(a, b, c, d);
        }
    }
}

struct Eaves {
    float thick;
    Color odd, even; // of their ribs
    Color below;
};
// wall(s) is where one comes to the wall below them.
void DrawEaves(Mesh& m, const Slope& slope, int ribs, const Eaves& eaves, auto&& wall) {
    const Vec3 down{0, -eaves.thick, 0};
    for (int i = 0; i < ribs; ++i) {
        const float s0 = Part(i, ribs), s1 = Part(i + 1, ribs);
        const Vec3 a = slope.At(s0, 0), b = slope.At(s1, 0);
        m.Ink(i % 2 ? eaves.odd : eaves.even).Quad(a + down, b + down, b, a);
        m.Ink(eaves.below).Quad(b + down, a + down, wall(s0), wall(s1));
    }
}

// Follows the edge s = 1 of the front slope and mirrors it to the four corners, so it is called in
// the roof's own frame and not in one turned to a side.
void DrawCornerRidges(Mesh& m, const Slope& front) {
    const Vec3 up{0, 0.03f, 0};
    for (const float east : kSides)
        for (const float north : kSides)
            for (int row = 0; row < front.rows; ++row) {
                const auto at = [&](int row) {
                    const Vec3 p = front.At(1, float(row) / float(front.rows));
                    return Vec3{p.x * east, p.y, p.z * north} + up;
                };
                m.Rod(at(row), at(row + 1), 0.075f, 0.075f, 5, row == 0);
            }
}

// Seen looking along z. On both halves the ribs count from the same end.
void DrawGableHalf(Carpenter& to, Vec2 half, float foot, float ridge, Color tiles, bool isBack) {
    Mesh& m = to.m;
    const float x = half.x, z = half.y, low = foot + kGableThick, high = ridge + kGableThick;
    const int ribs = std::max(4, int(x * 2 / 0.55f));
    for (int i = 0; i < ribs; ++i) {
        const float a = x * Part(i, ribs), b = x * Part(i + 1, ribs);
        // The back half is drawn turned by 180 degrees, which would run its ribs the other way.
        // With 10 ribs its first becomes rib 9, so both halves show the same tone where they meet
        // at the ridge.
        const int rib = isBack ? ribs - 1 - i : i;
        m.Ink(rib % 2 ? Darker(tiles, 0.1f) : tiles)
            .Quad({a, low, z}, {b, low, z}, {b, high, 0}, {a, high, 0});
    }
    to.Hold({-x, low, z}, {x, low, z}, {x, high, 0}, {-x, high, 0});
    m.Ink(pal::kWhite).Quad({-x, foot, z}, {x, foot, z}, {x, low, z}, {-x, low, z});
    m.Quad({x, foot, z}, {-x, foot, z}, {-x, ridge, 0}, {x, ridge, 0});
    m.Quad({x, foot, z}, {x, low, z}, {x, high, 0}, {x, ridge, 0}); // its ends
    m.Quad({-x, ridge, 0}, {-x, high, 0}, {-x, low, z}, {-x, foot, z});
}

// Across a barrel roof.
struct Arch {
    static constexpr int kSteps = 14;
    static constexpr float kThick = 0.3f;
    float half, height;
    Vec3 At(int step, float x, float in) const { // in: below its outside
        // Step 0 lies at +z, step 7 at the top and step 14 at -z; `in` shortens both half axes, so
        // the inside is a smaller ellipse with the same centre.
        const float turn = kPi * float(step) / kSteps;
        return {x, std::sin(turn) * (height - in), std::cos(turn) * (half - in)};
    }
};

// Closes just the +x end: a gable wall whose rim lies 0.1 below the outside and so within the
// roof's thickness of 0.3, then the ring that shows that thickness at the overhanging end.
void CloseBarrel(Carpenter& to, const Arch& arch, float wall, float end) {
    const Vec3 hub{wall, 0, 0};
    for (int i = 0; i < Arch::kSteps; ++i) {
        const Vec3 a = arch.At(i, wall, 0.1f), b = arch.At(i + 1, wall, 0.1f);
        to.m.Fan(std::array{hub, b, a});
        to.Hold(hub, b, a, a);
        to.m.Quad(arch.At(i, end, 0), arch.At(i, end, Arch::kThick),
                  arch.At(i + 1, end, Arch::kThick), arch.At(i + 1, end, 0));
    }
}

} // namespace

Color UnderEaves(Color wall, float share) { return Mixed(wall, 0x5a5f96, 0.20f * share); }

void Carpenter::Slab(Vec3 lo, Vec3 hi, Color top, Color rest) {
    // A `rest` of 0 means the colour of the top, so black cannot be asked for there. The box is
    // drawn twice, first without its top and then with nothing else, since each has its own ink.
    Box(lo, hi, rest ? rest : top, Surface::Matt, kNoTop);
    Box(lo, hi, top, Surface::Matt, ~kNoTop);
}

void Carpenter::Canopy(Vec3 lo, Vec3 hi, Color c) {
    Box(lo, hi, c);
    Hold({lo.x, hi.y, hi.z}, {hi.x, hi.y, hi.z}, {hi.x, hi.y, lo.z}, {lo.x, hi.y, lo.z});
}

void Carpenter::Awning(Vec3 middle, float width, float depth, Color stripes, Color cloth) {
    constexpr float kInWall = -0.04f;
    const Vec3 below{0, -0.01f, 0}, behind{0, 0, -0.01f};
    const Local here(m, Move(middle));
    const int count = int(width / 0.32f);
    const float half = width / 2, edge = -depth * 0.42f;
    for (int i = 0; i < count; ++i) {
        const float x0 = half * Part(i, count), x1 = half * Part(i + 1, count);
        const Vec3 a{x0, edge, depth}, b{x0, edge - 0.14f, depth},
            c{(x0 + x1) / 2, edge - 0.2f, depth}, d{x1, edge - 0.14f, depth}, e{x1, edge, depth},
            left{x0, 0, kInWall}, right{x1, 0, kInWall};
        m.Ink(i % 2 ? stripes : cloth).Quad(a, e, right, left);
        // The underside lies 0.01 lower with its corners reversed, so the cloth shows from both
        // sides and the two faces do not coincide.
        m.Quad(e + below, a + below, left + below, right + below);
        m.Fan(std::array{a, b, c, d, e});
        m.Fan(std::array{e + behind, d + behind, c + behind, b + behind, a + behind});
    }
    Hold({-half, edge, depth}, {half, edge, depth}, {half, 0, kInWall}, {-half, 0, kInWall});
}

// Corners count in the mesh's current frame. A triangle is given by repeating its last corner, so
// that work.roof stays in groups of four.
void Carpenter::Hold(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    for (const Vec3 corner : {a, b, c, d}) work.roof.push_back(Apply(m.frame, corner));
}

// Each pair of neighbouring outline points makes a ring of 8 faces, so three points give 16. The
// points have to go upwards, or the faces turn inwards; a radius of 0 closes the tip with
// triangles.
void Carpenter::HoldRound(Vec3 middle, std::initializer_list<Vec2> outline) {
    constexpr int kParts = 8;
    const auto at = [&](Vec2 spot, int part) {
        const float turn = 2 * kPi * float(part) / kParts;
        return middle + Vec3{spot.x * std::cos(turn), spot.y, spot.x * std::sin(turn)};
    };
    for (const Vec2* low = outline.begin(); low + 1 < outline.end(); ++low)
        for (int i = 0; i < kParts; ++i)
            Hold(at(low[0], i + 1), at(low[0], i), at(low[1], i), at(low[1], i + 1));
}

void Carpenter::Flat(Vec3 middle, float x, float z, Color rim, float rise) {
    constexpr float kIn = 0.18f, kOut = 0.08f; // of the wall's face
    const Local here(m, Move(middle));
    Box({-x, 0, -z}, {x, 0.04f, z}, 0xd4d2cc, Surface::Matt, ~kNoTop);
    const auto edge = [&](float x0, float z0, float x1, float z1) {
        const Vec3 lo{x0, -0.12f, z0}, hi{x1, rise, z1};
        Box(lo, hi, rim);
        HoldBox(*this, lo, hi);
    };
    edge(-x - kOut, z - kIn, x + kOut, z + kOut);
    edge(-x - kOut, -z - kOut, x + kOut, -z + kIn);
    edge(-x - kOut, -z + kIn, -x + kIn, z - kIn);
    edge(x - kIn, -z + kIn, x + kOut, z - kIn);
}

void Carpenter::Gable(Vec3 middle, float x, float z, float height, Color tiles, float eaves) {
    const Local here(m, Move(middle));
    const float end = x + 0.7f * eaves, ridge = height + kGableThick;
    for (const bool isBack : {false, true}) {
        const Local half(m, Turn(isBack ? 180 : 0));
        // The roof runs on past the wall at the same pitch, so its foot lies below the wall's top:
        // height 2, z 4 and eaves 0.45 give -0.225. This divides by z, which must not be 0.
        DrawGableHalf(*this, {end, z + eaves}, -height / z * eaves, height, tiles, isBack);
        const Vec3 wall[] = {{x, 0, z}, {x, 0, -z}, {x, height, 0}};
        m.Ink(UnderEaves(outside)).Fan(wall);
        Hold(wall[0], wall[1], wall[2], wall[2]);
    }
    Box({-end - 0.03f, ridge - 0.05f, -0.13f}, {end + 0.03f, ridge + 0.09f, 0.13f},
        Darker(tiles, 0.25f));
}

void Carpenter::Hip(Vec3 middle, float x, float z, float height, float ridge, Color tiles,
                    float eaves, float curl, int ribs) {
    constexpr int kRows = 5;
    const Local here(m, Move(middle));
    const Vec2 foot{x + eaves, z + eaves};
    // At t = 1 this is exactly `height`; halfway up the middle of a side it is 0.325 of that less
    // half the drop, so the roof is flatter at the eaves and steeper at the ridge. The curl grows
    // with the cube of s and fades upwards. Front and end slopes share the function, so their
    // edges meet at the corners.
    const auto up = [=](float s, float t) {
        const float drop = height * eaves / foot.y * 0.35f;
        return height * (0.3f * t + 0.7f * t * t) - drop * (1 - t) +
               curl * std::pow(std::abs(s), 3.f) * (1 - t) * (1 - t);
    };
    const Slope front{foot, {ridge, 0}, kRows, up}, end{{foot.y, foot.x}, {0, ridge}, kRows, up};
    const int endRibs = std::max(4, int(float(ribs) * foot.y / foot.x));
    const Color board = Lighter(tiles, 0.3f);
    for (int side = 0; side < 4; ++side) {
        const Local turned(m, Turn(90 * float(side)));
        const Slope& slope = side % 2 ? end : front;
        const int count = side % 2 ? endRibs : ribs;
        // Without curl the height does not depend on s and each row is flat, so one column is
        // exact.
        HoldSlope(*this, slope, curl > 0 ? 6 : 1);
        TileSlope(m, slope, count, tiles, 0.06f);
        DrawEaves(m, slope, count, {0.14f, board, board, pal::kWhite}, [&](float s) {
            const Vec2 wall = slope.eaves - eaves;
            return Vec3{s * wall.x, up(s, 0) - 0.14f, wall.y};
        });
    }
    m.Ink(Darker(tiles, 0.25f));
    DrawCornerRidges(m, front);
    m.Box({-ridge - 0.15f, height - 0.06f, -0.13f}, {ridge + 0.15f, height + 0.16f, 0.13f});
}

void Carpenter::Barrel(Vec3 middle, float x, float z, float height, Color tiles) {
    const Local here(m, Move(middle));
    const Arch arch{z + 0.45f, height};
    const float end = x + 0.5f;
    const int ribs = std::max(6, int(end / 1.4f));
    for (int i = 0; i < Arch::kSteps; ++i) {
        const auto strip = [&](float from, float to, float in) {
            return std::array{arch.At(i, from, in), arch.At(i, to, in), arch.At(i + 1, to, in),
                              arch.At(i + 1, from, in)};
        };
        const auto [a, b, c, d] = strip(-end, end, 0);
        Hold(a, b, c, d);
        for (int rib = 0; rib < ribs; ++rib)
            m.Ink(rib % 2 ? tiles : Lighter(tiles, 0.12f))
                .Fan(strip(end * Part(rib, ribs), end * Part(rib + 1, ribs), 0));
        // With its ends swapped the strip faces into the arch.
        m.Ink(pal::kWhite).Fan(strip(end, -end, Arch::kThick));
    }
    for (const float yaw : {0.f, 180.f}) {
        const Local turned(m, Turn(yaw));
        CloseBarrel(*this, arch, x, end);
    }
}

void Carpenter::Skirt(Vec3 middle, float x, float z, float in, float rise, Color tiles, float eaves,
                      float curl) {
    const Local here(m, Move(middle));
    // The eaves hang 0.45 of `rise` below the foot and the upper edge ends at `rise`, where the
    // slope has come in as far as the smaller storey above.
    const auto up = [=](float s, float t) {
        return Blend(-0.45f * rise, rise, 0.45f * t + 0.55f * t * t) +
               curl * std::pow(std::abs(s), 4.f) * (1 - t) * (1 - t);
    };
    for (int side = 0; side < 4; ++side) {
        const Local turned(m, Turn(90 * float(side)));
        const Vec2 wall = side % 2 ? Vec2{z, x} : Vec2{x, z};
        const Slope slope{wall + eaves, wall - in, 3, up};
        const int ribs = std::max(8, int(slope.eaves.x * 2.6f));
        HoldSlope(*this, slope, 6);
        TileSlope(m, slope, ribs, tiles, 0);
        DrawEaves(m, slope, ribs, {0.24f, Darker(tiles, 0.2f), Darker(tiles, 0.08f), 0xe2dccf},
                  [&](float s) {
                      return Vec3{s * wall.x, -0.15f, wall.y};
                  });
    }
}

void Carpenter::Dormer(Vec3 foot, float yaw, float half, float height, float depth, Color tiles) {
    constexpr int kSteps = 3; // from the eaves to the ridge
    constexpr float kFront = 0.25f, kThick = 0.16f;
    const Local here(m, Move(foot) * Turn(yaw));
    // Both sides come to x = 0 at step 3 and share the ridge there. At step 1 the height is about
    // 0.27 of the whole, before the eaves' small drop.
    const auto at = [&](float side, int step, float z, float up) {
        const float t = float(step) / kSteps, eaves = half * 0.16f;
        return Vec3{side * (half + eaves) * (1 - t),
                    eaves * -0.5f * (1 - t) + height * (0.72f * t + 0.28f * t * t) + up, z};
    };
    m.Ink(pal::kWhite)
        .Fan(std::array{Vec3{}, Vec3{half, 0, 0}, at(1, 1, 0, kThick), at(1, 2, 0, kThick),
                        at(1, 3, 0, kThick), at(-1, 2, 0, kThick), at(-1, 1, 0, kThick),
                        Vec3{-half, 0, 0}});
    Hold({-half, 0, 0}, {half, 0, 0}, {0, height, 0}, {0, height, 0});
    m.Ink(pal::kGold, Surface::Gloss)
        .Ball({0, height * 0.4f, 0.02f}, {half * 0.09f, half * 0.12f, 0.05f}, 8, 4);
    for (const float side : kSides)
        for (int i = 0; i < kSteps; ++i) {
            const Vec3 a = at(side, i, kFront, kThick), b = at(side, i + 1, kFront, kThick),
                       c = at(side, i + 1, -depth, kThick), d = at(side, i, -depth, kThick);
            // On the other side x is mirrored, which would turn the face over; swapping two
            // corners keeps it outwards.
            const Vec3 left = side > 0 ? d : b, right = side > 0 ? b : d;
            m.Ink(i % 2 ? Darker(tiles, 0.08f) : tiles).Quad(a, left, c, right);
            Hold(a, left, c, right);
            const Vec3 low = at(side, i, kFront, 0), high = at(side, i + 1, kFront, 0);
            m.Ink(Lighter(tiles, 0.35f));
            side > 0 ? m.Quad(low, a, b, high) : m.Quad(a, low, high, b);
        }
}

} // namespace art

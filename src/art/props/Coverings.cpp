/*
 * Paints coverings as square pictures by arithmetic and gives meshes the uv to wear them.
 * FindCovering picks a table entry by name; Paint then asks its painter for the colour at each
 * pixel, or repeats the tint where there is no painter. Painters build on Cloud, Nearest and Laid,
 * which draw their variety from Chance, a pure function of cell and kind, so a picture comes out
 * the same each time. Whole cell counts and wrapped neighbours let opposite edges meet.
 */
#include "art/props/Coverings.h"

#include <algorithm>
#include <cmath>

namespace art {

namespace {

// All of these repeat after 1.

float Chance(int x, int y, int kind) {
    // Unsigned arithmetic may overflow here without harm. The last 16 bits give 0 to 1, both ends
    // included, and another kind gives the same cell another value.
    uint32_t n = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u + uint32_t(kind) * 2246822519u;
    n = (n ^ n >> 13) * 1274126177u;
    return float((n ^ n >> 16) & 0xffff) / 0xffff;
}

// A remainder keeps the sign of a negative number, hence the second step: -1 of 4 gives -1, then
// 3.
int Wrapped(int i, int count) { return (i % count + count) % count; }

// Blends the chances of the four grid crossings around a place. Past the last column comes the
// first: with 4 columns, 0.9 lies between columns 3 and 0.
float Cloud(Vec2 at, int columns, int rows, int kind) {
    const float x = at.x * float(columns), y = at.y * float(rows);
    const int x0 = int(std::floor(x)), y0 = int(std::floor(y));
    const auto soft = [](float t) { return t * t * (3 - 2 * t); };
    const float u = soft(x - float(x0)), v = soft(y - float(y0));
    const auto corner = [&](int i, int k) {
        return Chance(Wrapped(x0 + i, columns), Wrapped(y0 + k, rows), kind);
    };
    return Blend(Blend(corner(0, 0), corner(1, 0), u), Blend(corner(0, 1), corner(1, 1), u), v);
}

float Clouds(Vec2 at, int cells, int kind) {
    return 0.5f * Cloud(at, cells, cells, kind) + 0.3f * Cloud(at, cells * 2, cells * 2, kind + 1) +
           0.2f * Cloud(at, cells * 5, cells * 5, kind + 2);
}

// Pebbles, leaves: how far the place is from the middle of the nearest, and its own chance.
struct Pebble {
    float away, chance;
};
Pebble Nearest(Vec2 at, int cells, int kind) {
    const Vec2 p{at.x * float(cells), at.y * float(cells)};
    const int x0 = int(std::floor(p.x)), y0 = int(std::floor(p.y));
    Pebble nearest{9, 0};
    for (int x = x0 - 1; x <= x0 + 1; ++x)
        for (int y = y0 - 1; y <= y0 + 1; ++y) {
            // Chance takes the wrapped cell, but the middle stays at the unwrapped one, so a
            // pebble cut by the edge goes on at the opposite edge.
            const int i = Wrapped(x, cells), k = Wrapped(y, cells);
            const Vec2 middle{float(x) + 0.2f + 0.6f * Chance(i, k, kind),
                              float(y) + 0.2f + 0.6f * Chance(i, k, kind + 1)};
            const float away = std::hypot(p.x - middle.x, p.y - middle.y);
            if (away < nearest.away) nearest = {away, Chance(i, k, kind + 2)};
        }
    return nearest;
}

// Bricks, tiles and boards: 0 in the joint, 1 on the piece, and the piece's own chance.
struct Piece {
    float face, chance;
    int column, row;
};
// Shift moves the odd rows and needs an even number of rows, or two unshifted ones would meet at
// the repeat. Rows are not wrapped, so at.y has to stay within 0..1, as Paint keeps it.
Piece Laid(Vec2 at, int columns, int rows, float joint, float shift = 0) {
    const float y = at.y * float(rows);
    const int row = int(std::floor(y));
    const float x = at.x * float(columns) + (row % 2 ? shift : 0);
    const int column = Wrapped(int(std::floor(x)), columns);
    const float u = x - std::floor(x), v = y - float(row);
    const float edge =
        std::min(std::min(u, 1 - u) / float(columns), std::min(v, 1 - v) / float(rows));
    // A soft step, 0.004 wide: with a joint of 0.005 the face is 0 up to 0.003 from the border and
    // 1 from 0.007. Both neighbours add their side, so the joint between them is twice as wide.
    return {std::clamp((edge - joint) / 0.004f + 0.5f, 0.f, 1.f), Chance(column, row, 3), column,
            row};
}

Vec3 Mix(Color one, Color other, float share) {
    return Blend(Channels(one), Channels(other), std::clamp(share, 0.f, 1.f));
}

Vec3 Rock(Vec2 at) {
    const float crack = std::abs(Clouds(at, 3, 20) - 0.5f);
    return Mix(0x55514c, 0x9a948a, Clouds(at, 4, 10) * 1.3f - 0.1f) * (crack < 0.02f ? 0.72f : 1.f);
}
Vec3 Concrete(Vec2 at) {
    const float pore = Nearest(at, 12, 5).away;
    return Mix(0xa9a8a4, 0xc6c5c0, Clouds(at, 4, 30)) * (pore < 0.06f ? 0.85f : 1.f);
}

Vec3 TilesA(Vec2 at) {
    const Piece tile = Laid(at, 4, 4, 0.005f);
    return Blend(Channels(0xb9c3c8), Mix(0xe9f1f4, 0xffffff, tile.chance), tile.face);
}
Vec3 TilesB(Vec2 at) {
    const Piece tile = Laid(at, 4, 4, 0.004f);
    const Color clay = (tile.column + tile.row) % 2 ? 0xc97f58 : 0xf3e3c6;
    return Blend(Channels(0x9a8672), Channels(clay) * (0.95f + 0.05f * tile.chance), tile.face);
}
Vec3 TilesC(Vec2 at) {
    const Piece tile = Laid(at, 10, 10, 0.005f);
    return Blend(Channels(0xeaf4f2), Mix(0x3f9fb0, 0x9fdcd6, tile.chance), tile.face);
}

Vec3 HouseWall(Vec2 at) {
    const float board = at.y * 6 - std::floor(at.y * 6);
    return Mix(0xeadfc6, 0xf6eedb, Cloud(at, 4, 60, 40)) *
           (board > 0.94f ? 0.74f : 0.94f + 0.06f * board);
}
Vec3 Bricks(Vec2 at, Color joint, Color one, Color other) {
    const Piece brick = Laid(at, 4, 12, 0.006f, 0.5f);
    const Vec3 face = Mix(one, other, brick.chance) * (0.92f + 0.12f * Clouds(at, 16, 50));
    return Blend(Channels(joint), face, brick.face);
}
Vec3 BrickA(Vec2 at) { return Bricks(at, 0xcfc4b4, 0x9c4b38, 0xc06a4c); }
Vec3 BrickB(Vec2 at) { return Bricks(at, 0x9d9a94, 0xd9d3c6, 0xf1ece0); }

Vec3 Marble(Vec2 at) {
    const float bent = Clouds(at, 3, 60) * 3.2f;
    // Across the picture the angle grows by half a turn, which flips the sine; abs hides that, so
    // veins meet at the edges. The power below lifts 0.1 to about 0.45, leaving narrow dark veins.
    const float vein = std::abs(std::sin((at.x + at.y + bent) * kPi));
    return Mix(0xa7a9b2, 0xf7f5f1, std::pow(vein, 0.35f));
}

float Weave(Vec2 at, int threads) {
    const float x = std::sin(at.x * float(threads) * 2 * kPi),
                y = std::sin(at.y * float(threads) * 2 * kPi);
    return 0.5f + 0.5f * x * y;
}
Vec3 CarpetA(Vec2 at) {
    const float x = std::abs(at.x * 4 - std::floor(at.x * 4) - 0.5f),
                y = std::abs(at.y * 4 - std::floor(at.y * 4) - 0.5f), diamond = x + y;
    const Color thread = diamond < 0.14f ? 0xf0cf7a : diamond < 0.36f ? 0x8e2433 : 0xb23a45;
    return Channels(thread) * (0.86f + 0.14f * Weave(at, 48));
}
Vec3 CarpetB(Vec2 at) {
    const int stripe = Wrapped(int(std::floor(at.x * 8)), 4);
    constexpr Color threads[] = {0x2f5f7d, 0x4f8fa6, 0xe6dcc0, 0x4f8fa6};
    return Channels(threads[stripe]) * (0.86f + 0.14f * Weave(at, 48));
}
Vec3 Cotton(Vec2 at) { return Mix(0xe4ddcf, 0xfbf7ee, Weave(at, 40)); }

Vec3 Gravel(Vec2 at) {
    const Pebble stone = Nearest(at, 16, 70);
    return Mix(0x8c877f, 0xd0cbc1, stone.chance) *
           std::clamp(1.25f - stone.away * 0.95f, 0.45f, 1.f);
}
Vec3 Asphalt(Vec2 at) {
    const Pebble grain = Nearest(at, 40, 75);
    return Mix(0x4a4b50, 0x74757a, 0.6f * grain.chance + 0.4f * Clouds(at, 5, 78));
}
Vec3 Sand(Vec2 at) {
    const float ripple = std::sin((at.y * 9 + Cloud(at, 4, 4, 80)) * 2 * kPi);
    return Mix(0xdcc294, 0xf2dfb6, 0.45f + 0.18f * ripple + 0.35f * (Cloud(at, 90, 90, 82) - 0.5f));
}

Vec3 Wood(Vec2 at, Color dark, Color light) {
    // With the axes swapped, Laid's five rows become boards side by side along at.x, each as long
    // as the picture is high.
    const Piece board = Laid({at.y, at.x}, 1, 5, 0.0015f);
    const Vec2 along{at.x, at.y + board.chance};
    const float bent = Cloud({along.x, along.y - std::floor(along.y)}, 10, 2, 90) * 3;
    const float grain = 0.5f + 0.5f * std::sin((at.x * 22 + bent) * 2 * kPi);
    const Vec3 face = Mix(dark, light, 0.35f + 0.35f * grain + 0.4f * (board.chance - 0.4f));
    return Blend(Channels(dark) * 0.6f, face, board.face);
}
Vec3 WoodA(Vec2 at) { return Wood(at, 0xb98550, 0xe3bd86); }
Vec3 WoodB(Vec2 at) { return Wood(at, 0x5a3822, 0x8e5f3c); }

Vec3 Hedge(Vec2 at) {
    const Pebble leaf = Nearest(at, 18, 100);
    return Mix(0x2f6b35, 0x76b451, leaf.chance) * std::clamp(1.3f - leaf.away * 1.1f, 0.4f, 1.05f);
}
Vec3 Grass(Vec2 at) {
    return Mix(0x4f8f3c, 0x93c964, 0.5f * Cloud(at, 70, 14, 110) + 0.5f * Clouds(at, 6, 112));
}

Vec3 Metal(Vec2 at) { return Mix(0xa6adb5, 0xdfe4e8, Cloud(at, 3, 120, 120)); }

Vec3 SolarPanel(Vec2 at) {
    const Piece cell = Laid(at, 5, 5, 0.004f);
    const float wire = at.x * 15 - std::floor(at.x * 15);
    const Vec3 face = Mix(0x16305e, 0x24508e, cell.chance) + Vec3{wire < 0.06f ? 0.18f : 0.f};
    return Blend(Channels(0xd5dde4), face, cell.face);
}

// Entries are found by their exact name. Without a painter the tint is the whole picture; with
// one, Paint ignores the tint.
constexpr Covering kCoverings[] = {
    {"InterRockA", Rock},
    {"Concrete01", Concrete},
    {"Tile01", TilesA, 0xffffff, Surface::Gloss},
    {"Tile02", TilesB, 0xffffff, Surface::Gloss},
    {"Tile04", TilesC, 0xffffff, Surface::Gloss},
    {"WallGaiheki01", HouseWall},
    {"MarbleDairiseki", Marble, 0xffffff, Surface::Gloss},
    {"CarpetJuutan01", CarpetA},
    {"CarpetJuutan09", CarpetB},
    {"CarpetCotton", Cotton},
    {"GravelJari", Gravel},
    {"WoodMokume03", WoodA, 0xffffff, Surface::Satin},
    {"WoodMokume04", WoodB, 0xffffff, Surface::Satin},
    {"BlockGaiheki03", BrickA},
    {"BlockGaiheki03_02", BrickB},
    {"GlassA", nullptr, 0xbfe3f2, Surface::Gloss, true},
    {"GrassKakine", Hedge},
    {"GrassJimen", Grass},
    {"SandJimen02", Sand},
    {"AsphaltJimen04", Asphalt},
    {"Metalic", Metal, 0xffffff, Surface::Gloss},
    {"Plastic", nullptr, 0xf4f6f8, Surface::Gloss},
    {"SolarPanel", SolarPanel, 0xffffff, Surface::Gloss},
    {"Normal", nullptr, 0xffffff, Surface::Matt},
};

} // namespace

std::span<const Covering> Coverings() { return kCoverings; }

const Covering* FindCovering(std::string_view name) {
    const auto* found = std::ranges::find(kCoverings, name, &Covering::name);
    return found == std::end(kCoverings) ? nullptr : found;
}

std::vector<uint8_t> Paint(const Covering& covering, int size) {
    std::vector<uint8_t> rgba;
    rgba.reserve(size_t(size * size * 4));
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Sampled at pixel middles: size 4 gives 0.125 to 0.875 in steps of 0.25, and the step
            // across the repeat is 0.25 too.
            const Vec2 at{(float(x) + 0.5f) / float(size), (float(y) + 0.5f) / float(size)};
            const Vec3 color = covering.paint ? covering.paint(at) : Channels(covering.tint);
            for (const size_t i : {0, 1, 2})
                rgba.push_back(uint8_t(std::clamp(color[i], 0.f, 1.f) * 255 + 0.5f));
            // Opaque even for a clear covering, as isClear is not written into the picture.
            rgba.push_back(255);
        }
    return rgba;
}

// Each vertex is projected along the axis its normal leans to most, ties going to y, then x. The
// signs let opposite walls read the picture in the same direction. A normal of (1, 0, 0) at (2, 1,
// 0.5) gives uv (0.5, -1).
MeshData Uncovered(const MeshData& mesh, Surface surface) {
    MeshData bare;
    for (size_t i = 0; i < mesh.VertexCount(); ++i) {
        Vertex vertex = mesh.VertexAt(i);
        const Vec3 n = vertex.normal, p = vertex.pos;
        const Vec3 size{std::abs(n.x), std::abs(n.y), std::abs(n.z)};
        vertex.uv = size.y >= size.x && size.y >= size.z ? Vec2{p.x, -p.z}
                    : size.x >= size.z                   ? Vec2{n.x > 0 ? p.z : -p.z, -p.y}
                                                         : Vec2{n.z > 0 ? -p.x : p.x, -p.y};
        vertex.color = 0xffffff;
        vertex.surface = surface;
        bare.vertices.push_back(vertex);
    }
    // The lists fit as they are because the vertices have kept their number and order.
    std::ranges::copy(mesh.lists, bare.lists);
    return bare;
}

} // namespace art

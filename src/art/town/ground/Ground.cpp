// The ground's cells, the hills beyond the map and the last fence before them.
#include "art/town/Jobs.h"

namespace art::town {

namespace {

// Beyond the raster the land rises into wooded hills that fade into the sky.
struct Hills {
    // Both references point into the site, so a Hills must not outlive it.
    const Plan& plan;
    const Land& land;
    // Spans the raster's points, of which there is one more than cells: 5 points 10 m apart make
    // 40 m.
    const Rect raster;

    explicit Hills(const Site& site)
        : plan(site.plan), land(site.land), raster{plan.gridX, plan.gridZ,
                                                   plan.gridX + plan.cell * float(plan.nx - 1),
                                                   plan.gridZ + plan.cell * float(plan.nz - 1)} {}

    float Height(float x, float z) const;
    Color ColorAt(Vec3 at) const;
    void Draw(Mesh& m, const Rect& piece, bool isTurned) const;
};

// Blends from the map's height at the nearest spot of the raster to the free hills 500 m away. On
// or within the raster `away` is 0 and the raster's own height comes back, so the innermost pieces
// start flush with the map's edge.
float Hills::Height(float x, float z) const {
    const float nearX = std::clamp(x, raster.x0, raster.x1),
                nearZ = std::clamp(z, raster.z0, raster.z1),
                away = std::hypot(x - nearX, z - nearZ);
    const float edge = land.RasterHeight(nearX, nearZ), t = Ramp(0, 500, away);
    // The waves sum to something between -13 and 153. Once scaled below, whatever stays under 4 is
    // cut to nothing, which leaves level ground between the hills.
    float hills = 70 + 45 * std::sin(x * 0.0041f + 1.1f) * std::cos(z * 0.0037f) +
                  26 * std::sin(x * 0.011f + z * 0.009f) + 12 * std::sin(x * 0.023f - z * 0.019f);
    // The sea stays open, behind a shore with bays.
    const float shore = plan.shore + 70 * std::sin(x * 0.0043f) + 32 * std::sin(x * 0.013f + 2);
    const float low = plan.IsInland() ? 4 : Blend(-30.f, 3.f, Ramp(shore - 70, shore + 30, z));
    hills *= plan.IsInland() ? 0.5f : Ramp(shore, shore + 420, z);
    // Off the raster the ground sinks by up to half a metre, a drop that fades with t. At `away` 0
    // it is left out, or the border corners would part from the map.
    return Blend(edge, low + std::max(hills - 4, 0.f), t) - (away > 0 ? 0.5f * (1 - t) : 0);
}

Color Hills::ColorAt(Vec3 at) const {
    const float deep = -at.y; // like the bed within the map
    // Returns before the haze is mixed in, so the sea bed keeps its colour at whatever distance.
    if (deep > 1.5f) return Mixed(0xece0b8, 0x6fc0cc, Ramp(2.2f, 7, deep));
    const Color meadow =
        Mixed(0x6fae5c, 0x86bf68, 0.5f + 0.5f * std::sin(at.x * 0.03f) * std::cos(at.z * 0.027f));
    const float woods = 0.6f * Ramp(-0.25f, 0.45f, Woodedness(at.x, at.z));
    // How far the spot lies past the side it exceeds most; negative within the raster. From 1100 m
    // on, the sky's colour makes up 62 percent.
    const float far =
        Ramp(0, 1100,
             std::max({raster.x0 - at.x, at.x - raster.x1, raster.z0 - at.z, at.z - raster.z1}));
    return Mixed(Mixed(meadow, 0x55853f, woods), 0x9cc6dc, far * 0.62f);
}

void Hills::Draw(Mesh& m, const Rect& piece, bool isTurned) const {
    constexpr float kOff = 12;
    const uint32_t first = uint32_t(m.vertices.size()), turn = isTurned;
    for (const auto& [x, z] : {Vec2{piece.x0, piece.z0},
                               {piece.x1, piece.z0},
                               {piece.x1, piece.z1},
                               {piece.x0, piece.z1}}) {
        const Vec3 at{x, Height(x, z), z};
        // Height differences over 24 m, with the same 24 as the upward part: a fall of 6 m across
        // it tilts the normal by 6 in 24.
        const Vec3 normal{Height(x - kOff, z) - Height(x + kOff, z), 2 * kOff,
                          Height(x, z - kOff) - Height(x, z + kOff)};
        m.Put(at, normal, ColorAt(at));
    }
    // `turn` moves the diagonal. At 0 it runs from corner 0 to 2, at 1 from corner 1 to 3, where
    // the remainder below wraps the last corner round to 0.
    m.Tri(first + turn, first + 2 + turn, first + 1 + turn);
    m.Tri(first + turn, first + (3 + turn) % 4, first + 2 + turn);
}

// As fine as the woods and the shore, for the map shows them from above.
std::vector<float> GridLines(float from, float to) {
    constexpr float kGrain = 50, kWide = 1000, kFarther[] = {1200, 1500};
    // Rounded down, so steps are 50 m or a little more: 720 m gives 14 steps of 51.4 m. The span
    // must hold at least one grain, for `inside` is a divisor below.
    const int inside = int((to - from) / kGrain);
    std::vector<float> lines;
    for (int i = 0; i <= inside; ++i) lines.push_back(Blend(from, to, float(i) / float(inside)));
    const auto addPair = [&](float out) {
        lines.push_back(from - out);
        lines.push_back(to + out);
    };
    for (float out = kGrain; out <= kWide; out += kGrain) addPair(out);
    for (const float out : kFarther) addPair(out);
    // The pairs came in from both sides in turn, but Horizon takes neighbours in the list as the
    // two sides of a piece.
    std::ranges::sort(lines);
    return lines;
}

// Lays one grid over the map and its surroundings and draws the pieces that lie outside the
// raster; those inside are left to DrawLand. All of it goes into a single cell, and no surface or
// collider is added here.
void Horizon(Site& site) {
    const Hills hills(site);
    const Rect& r = hills.raster;
    const std::vector<float> xs = GridLines(r.x0, r.x1), zs = GridLines(r.z0, r.z1);
    Cell& cell = site.cells["horizon"];
    cell.near = 60;
    for (size_t i = 0; i + 1 < xs.size(); ++i)
        for (size_t k = 0; k + 1 < zs.size(); ++k) {
            const Rect piece{xs[i], zs[k], xs[i + 1], zs[k + 1]};
            const bool isInside =
                piece.x0 >= r.x0 && piece.x1 <= r.x1 && piece.z0 >= r.z0 && piece.z1 <= r.z1;
            // Slopes would all seem to run one way.
            if (!isInside) hills.Draw(cell.mesh[Ground], piece, (i + k) % 2);
        }
}

// Sets the post at `from` and the rails to `to`, whose own post comes with the next bay. Each end
// carries its own ground height, so the rails follow the slope. The post starts 0.4 m down to keep
// its foot covered on uneven ground.
void FenceBay(Site& site, Vec3 from, Vec3 to) {
    Mesh& m = site.Open(from.x, from.z).mesh[Solid];
    const Seen near(m, Mesh::Near);
    m.Ink(0x9a6f4a).Rod(from - Vec3{0, 0.4f, 0}, from + Vec3{0, 1.15f, 0}, 0.11f, 0.09f, 4, false);
    for (const float up : {0.5f, 0.95f})
        m.Ink(0xb98a5e).Rod(from + Vec3{0, up, 0}, to + Vec3{0, up, 0}, 0.05f, 0.05f, 3, false);
}

// Where the map ends inland, the meadows do, too. Nobody climbs or flies over the fence.
void LastFence(Site& site) {
    constexpr float kBay = 9, kWall = 300;
    const Rect& all = site.plan.bounds;
    // Four corners make three sides: from the shore inland, across, and back to the shore. The
    // side towards the sea stays open.
    const Vec2 corners[] = {
        {all.x0, site.plan.shore}, {all.x0, all.z1}, {all.x1, all.z1}, {all.x1, site.plan.shore}};
    for (size_t i = 0; i < 3; ++i) {
        const Vec2 from = corners[i], way = corners[i + 1] - from;
        // Rounded down, so bays stretch rather than shrink: 100 m gives 11 bays of 9.09 m.
        const int bays = int(Length(way) / kBay);
        const auto at = [&](int post) {
            const Vec2 p = from + way * (float(post) / float(bays));
            return site.land.At(p.x, p.y);
        };
        for (int post = 0; post < bays; ++post) FenceBay(site, at(post), at(post + 1));
        const Rect line = BoxOf(std::span(corners).subspan(i, 2)).Grown(0.3f);
        site.Box({line.x0, -20, line.z0}, {line.x1, kWall, line.z1});
    }
}

// A square of so many cells is one job.
constexpr int kCells = 12;

// The last block of a row or column may be smaller: of 30 columns, the job that starts at 24 draws
// 6. What one sees is spread over the site's cells, while what one walks on becomes one body for
// the whole block.
void DrawLand(Site& site, int firstColumn, int firstRow) {
    const Plan& plan = site.plan;
    SurfaceMesh body;
    const int endRow = std::min(firstRow + kCells, site.land.CellsZ()),
              endColumn = std::min(firstColumn + kCells, site.land.CellsX());
    for (int row = firstRow; row < endRow; ++row)
        for (int column = firstColumn; column < endColumn; ++column) {
            // Asks by the middle of the square, for its corners lie on the border with its
            // neighbours.
            Cell& cell = site.Open(plan.gridX + (float(column) + 0.5f) * plan.cell,
                                   plan.gridZ + (float(row) + 0.5f) * plan.cell);
            site.land.Draw(column, row, cell.mesh[Ground], body);
        }
    site.out.surfaces.push_back(std::move(body));
    site.out.colliders.push_back({Collider::Surface, Layer::Ground});
}

} // namespace

void GroundJobs(const World& world, std::vector<Job>& jobs) {
    // Column and row are captured by value, since the jobs run after these loops have ended.
    for (int row = 0; row < world.land.CellsZ(); row += kCells)
        for (int column = 0; column < world.land.CellsX(); column += kCells)
            jobs.push_back([column, row](Site& site) { DrawLand(site, column, row); });
    jobs.push_back(DrawWaters);
    jobs.push_back(Horizon);
    if (!world.plan.IsInland()) jobs.push_back(LastFence);
}

} // namespace art::town

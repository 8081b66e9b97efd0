/*
 * Turns the triangles and boxes of one tile into the bytes of a Detour tile, by way of Recast's
 * cells. Everything solid is first drawn into columns of cells; these are filtered and condensed
 * into open floors, on which regions are marked and the surroundings of boxes closed. Polygons are
 * made from what is left and packed, and at last their heights are taken from the geometry again.
 * BuildTile chooses the width of the cells and uses one Builder for each tile. An empty result
 * means that there is no ground or that a step failed.
 */
#include "engine/navigation/TileBuilder.h"

#include "engine/navigation/Columns.h"

#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <cstring>

namespace {

// Serves for one call of Build, as each step fills a member that the next one reads. The geometry
// is only referred to and must outlive it.
class Builder {
public:
    Builder(TilePlace place, const TileGeometry& tile, const NavSettings& settings, int coarse);
    std::vector<unsigned char> Build();

private:
    void AddTriangles();
    template <class F> void ForCells(const NavBox& box, float wider, F use) const;
    float LevelOf(float y) const; // in cells
    const rcSpan* GroundOfObstacle(int x, int z, int top) const;
    void AddBox(const NavBox& box);
    void KeepFrom(const NavBox& box);
    void Mark(const NavBox& region);
    void Filter();
    bool MakePolygons();
    std::vector<unsigned char> Packed();
    void SetHeights(std::vector<unsigned char>& data) const;
    float GroundAt(float x, float y, float z) const;

    const TilePlace place_;
    const TileGeometry& tile_;
    // Must stay ahead of the figures below, which are worked out from it in the order of their
    // declaration, as border_ is from margin_.
    const NavSettings s_;
    // In metres: what one steps onto, what is kept from boxes, how far an edge may be off.
    const float step_, clearance_, roughness_;
    const int margin_, border_, tall_, climb_; // in cells; margin: kept from any edge
    const float levelness_;                    // of the steepest ground, as the normal's height
    rcContext context_{false};
    rcHeightfield solid_;
    rcCompactHeightfield open_;
    rcPolyMesh polygons_;
    // Detour's own type has no destructor.
    std::unique_ptr<rcPolyMeshDetail, void (*)(rcPolyMeshDetail*)> detail_{rcAllocPolyMeshDetail(),
                                                                           rcFreePolyMeshDetail};
};

// Rounds up, but forgives a hundredth of a cell: 0.6 by 0.2 is 3 even if the division comes out
// slightly above, while 0.5 by 0.2 is 3 as well.
int Cells(float length, float cell) { return int(std::ceil(length / cell - 0.01f)); }

// A slope rises more from one wide cell to the next.
NavSettings Coarser(NavSettings s, int times) {
    s.cell *= float(times);
    s.climb *= float(times);
    // The tile must keep its width: 60 cells of 0.2 become 30 of 0.4. Times has to divide the
    // number of cells, or the tile would end short of its neighbour.
    s.tileCells /= times;
    return s;
}

// Nothing here is lost between wide cells: there is no wall, no door and no second floor.
bool IsOpenLand(const TileGeometry& tile, const NavSettings& s) {
    const auto isWall = [&](const NavTriangle& t) {
        const auto [low, high] = std::minmax({t.a.y, t.b.y, t.c.y});
        // A wall is higher than a step and steeper than about 73 degrees. Triangles that face down
        // count as well, their normal having a negative height.
        return high - low > s.climb && Normalize(Cross(t.b - t.a, t.c - t.a)).y < 0.3f;
    };
    const auto isPost = [](const NavBox& box) {
        // Blocked boxes less than a metre wide both ways do no harm here, however high they are;
        // any other box rules out wide cells.
        return box.area == kNavBlocked && std::max(box.half.x, box.half.z) < 0.5f;
    };
    const auto isDoor = [](const NavBox& region) { return region.area == kNavThreshold; };
    return std::ranges::all_of(tile.boxes, isPost) && std::ranges::none_of(tile.regions, isDoor) &&
           std::ranges::none_of(tile.triangles, isWall);
}

// Step and roughness stay those of the fine cells. The clearance grows by half the difference in
// cell width: radius 0.3 and cells of 0.1 give 0.31, three times wider cells 0.41. The height
// needed is rounded up and the climb down, so rounding lets nobody through where there is too
// little room or too high a step.
Builder::Builder(TilePlace place, const TileGeometry& tile, const NavSettings& fine, int coarse)
    : place_(place), tile_(tile), s_(Coarser(fine, coarse)), step_(fine.climb),
      clearance_(s_.radius + fine.cell / 10 + (s_.cell - fine.cell) / 2),
      roughness_(1.3f * fine.cell), margin_(Cells(s_.radius - s_.cell / 2, s_.cell)),
      border_(margin_ + 3), tall_(Cells(s_.height, s_.cellHeight)),
      climb_(int(s_.climb / s_.cellHeight + 0.01f)), levelness_(std::cos(Rad(s_.slope))) {
    const NavSettings& s = s_;
    // Without any geometry low would stay above high; BuildTile turns such tiles away beforehand.
    float low = 1e9f, high = -1e9f;
    const auto grow = [&](float from, float to) {
        low = std::min(low, from);
        high = std::max(high, to);
    };
    for (const NavTriangle& t : tile.triangles)
        grow(std::min({t.a.y, t.b.y, t.c.y}), std::max({t.a.y, t.b.y, t.c.y}));
    for (const NavBox& box : tile.boxes) {
        const float half = HalfAround(box).y;
        grow(box.centre.y - half, box.centre.y + half);
    }
    // All tiles count heights from the same zero, or floors would not meet at the borders.
    low = (std::floor(low / s.cellHeight) - 5) * s.cellHeight;
    // The grid reaches beyond the tile on each side, so that walls next door take their share of
    // the ground here too. Recast takes the rim of the grid for a ledge, and the border keeps that
    // out of the tile: 60 cells with a border of 6 make 72.
    const float wide = s.cell * float(s.tileCells), rim = s.cell * float(border_);
    const int cells = s.tileCells + border_ * 2;
    const Vec3 from{float(place.first) * wide - rim, low, float(place.second) * wide - rim};
    const Vec3 to = from + Vec3{float(cells) * s.cell, high + 3 - low, float(cells) * s.cell};
    rcCreateHeightfield(&context_, solid_, cells, cells, &from.x, &to.x, s.cell, s.cellHeight);
}

void Builder::AddTriangles() {
    std::vector<Vec3> corners;
    std::vector<unsigned char> areas;
    for (const NavTriangle& t : tile_.triangles) {
        const Vec3 out = Normalize(Cross(t.b - t.a, t.c - t.a));
        corners.insert(corners.end(), {t.a, t.b, t.c});
        // Ground that is too steep is still drawn, as it stands in the way. The order of the
        // corners matters: a triangle that faces down has a negative height here and is blocked.
        areas.push_back(out.y > levelness_ ? t.area : kNavBlocked);
    }
    // A tile may consist of boxes alone, and then there is no first corner to point to.
    if (!areas.empty())
        rcRasterizeTriangles(&context_, &corners[0].x, areas.data(), int(areas.size()), solid_,
                             climb_);
}

// Calls it with every cell that a box covers, and the box's part there.
template <class F> void Builder::ForCells(const NavBox& box, float wider, F use) const {
    const Vec3 half = HalfAround(box) + wider, low = box.centre - half, high = box.centre + half;
    const auto cell = [&](float at, int axis, int count) {
        // What reaches beyond the grid is cut off at its edge.
        return std::clamp(int((at - solid_.bmin[axis]) / s_.cell), 0, count - 1);
    };
    const Columns columns(box, wider);
    // A cell is judged by its middle, hence the added half.
    for (int z = cell(low.z, 2, solid_.height); z <= cell(high.z, 2, solid_.height); ++z)
        for (int x = cell(low.x, 0, solid_.width); x <= cell(high.x, 0, solid_.width); ++x)
            if (const auto column = columns.At(solid_.bmin[0] + (float(x) + 0.5f) * s_.cell,
                                               solid_.bmin[2] + (float(z) + 0.5f) * s_.cell))
                use(x, z, *column);
}

float Builder::LevelOf(float y) const { return (y - solid_.bmin[1]) / s_.cellHeight; }

// Something low that stands on the ground already found there, such as a bench, is no step.
const rcSpan* Builder::GroundOfObstacle(int x, int z, int top) const {
    // The spans of a column are linked from the bottom up.
    const rcSpan* span = solid_.spans[x + z * solid_.width];
    const auto isBelow = [&](const rcSpan& ground) {
        const int height = top - int(ground.smax);
        // In whole numbers: with a climb of 4 cells only a height of 4 counts, with 10 it is 8 to
        // 10.
        return ground.area != kNavBlocked && height > climb_ * 3 / 4 && height <= climb_;
    };
    while (span && !isBelow(*span)) span = span->next;
    return span;
}

// As full columns: that is cheaper than triangles, and leaves no floor inside a closed house.
void Builder::AddBox(const NavBox& box) {
    // A quarter of a cell wider, so that a box which ends just short of a cell's middle still
    // fills that cell.
    ForCells(box, s_.cell / 4, [&](int x, int z, const Column& column) {
        const int bottom = std::clamp(int(LevelOf(column.low) + 0.01f), 0, RC_SPAN_MAX_HEIGHT - 1);
        // The hundredth keeps a top at level 7.001 from taking up an eighth cell. At least one
        // cell is filled, however flat the box.
        const int top = std::clamp(int(std::ceil(LevelOf(column.high) - 0.01f)), bottom + 1,
                                   RC_SPAN_MAX_HEIGHT);
        const int area = column.upness > levelness_ ? box.area : kNavBlocked;
        const rcSpan* ground = area == kNavBlocked ? GroundOfObstacle(x, z, top) : nullptr;
        // Recast joins spans that touch and, if their tops differ by no more than the last
        // argument, may keep the area of the ground. Starting right at the ground's top with 0
        // makes one blocked span of both. With a gap between them, Filter would see a low thing
        // above walkable ground and make its top walkable.
        rcAddSpan(&context_, solid_, x, z, uint16_t(ground ? ground->smax : bottom), uint16_t(top),
                  area, ground ? 0 : climb_);
    });
}

// Whole cells are a coarse measure for the distance to walls: narrow doors would be lost. In known
// doorways people pass closer.
void Builder::KeepFrom(const NavBox& box) {
    ForCells(box, clearance_, [&](int x, int z, const Column& column) {
        const float low = LevelOf(column.low), high = LevelOf(column.high);
        const rcCompactCell& cell = open_.cells[x + z * open_.width];
        // The floors of one column lie side by side in the list, from the lowest up.
        for (int i = cell.index; i < int(cell.index + cell.count); ++i) {
            const float floor = open_.spans[i].y;
            // A box matters if it rises more than a step and half a cell above the floor and
            // begins below head height. With a step of 3 cells, a height of 18 and a floor at 10,
            // a top at 13 does not matter and one at 14 does, while a box that begins at 28 hangs
            // overhead.
            const bool isInTheWay =
                high > floor + step_ / s_.cellHeight + 0.5f && low < floor + float(tall_);
            if (isInTheWay && open_.areas[i] != kNavThreshold) open_.areas[i] = RC_NULL_AREA;
        }
    });
}

void Builder::Filter() {
    // The first three work on the solid columns and must come before these are condensed into open
    // floors; the last needs those floors. Low things on walkable ground become walkable first, so
    // that ledges are judged with them.
    rcFilterLowHangingWalkableObstacles(&context_, climb_, solid_);
    rcFilterLedgeSpans(&context_, tall_, climb_, solid_);
    rcFilterWalkableLowHeightSpans(&context_, tall_, solid_);
    rcBuildCompactHeightfield(&context_, tall_, climb_, solid_, open_);
    rcErodeWalkableArea(&context_, margin_, open_);
}

void Builder::Mark(const NavBox& region) {
    // Thinner ones could slip between the cells.
    const float least = s_.cell * 0.75f;
    // The sides turn with the region, but its height is used as it is, so it should be turned
    // about the upright axis only. Recast leaves closed cells closed, so marking does not bring
    // back what Filter has taken away.
    const Vec3 x = region.rotation * Vec3{std::max(region.half.x, least), 0, 0};
    const Vec3 z = region.rotation * Vec3{0, 0, std::max(region.half.z, least)};
    const Vec3 corners[] = {region.centre - x - z, region.centre + x - z, region.centre + x + z,
                            region.centre - x + z};
    rcMarkConvexPolyArea(&context_, &corners[0].x, 4,
                         region.centre.y - region.half.y - s_.cellHeight,
                         region.centre.y + region.half.y, region.area, open_);
}

bool Builder::MakePolygons() {
    // The regions by layers, another choice here, forget the areas.
    rcBuildRegionsMonotone(&context_, open_, border_, 64, 400);
    rcContourSet contours;
    // The roughness is given in cells, so on wider ones it is a smaller number for the same
    // metres: 1.3 becomes about 0.43 on cells three times as wide. Edges are split at about 12
    // metres.
    rcBuildContours(&context_, open_, roughness_ / s_.cell, Cells(12, s_.cell), contours);
    // Each step needs the result of the one before, so the chain ends at the first that yields
    // nothing. Polygons have at most 6 corners.
    return contours.nconts && rcBuildPolyMesh(&context_, contours, 6, polygons_) &&
           polygons_.npolys &&
           rcBuildPolyMeshDetail(&context_, polygons_, open_, s_.cell * 8, s_.cellHeight, *detail_);
}

std::vector<unsigned char> Builder::Packed() {
    // Pathfinder's filters let nobody onto a polygon without a flag, so all of them start open to
    // every kind.
    std::fill_n(polygons_.flags, polygons_.npolys, kNavEverybody);
    // Whatever is not set below stays zero, such as the number of links that lead off the mesh.
    dtNavMeshCreateParams p{};
    p.verts = polygons_.verts;
    p.vertCount = polygons_.nverts;
    p.polys = polygons_.polys;
    p.polyAreas = polygons_.areas;
    p.polyFlags = polygons_.flags;
    p.polyCount = polygons_.npolys;
    p.nvp = polygons_.nvp;
    p.detailMeshes = detail_->meshes;
    p.detailVerts = detail_->verts;
    p.detailVertsCount = detail_->nverts;
    p.detailTris = detail_->tris;
    p.detailTriCount = detail_->ntris;
    p.walkableHeight = s_.height;
    p.walkableRadius = s_.radius;
    p.walkableClimb = s_.climb;
    p.cs = s_.cell;
    p.ch = s_.cellHeight;
    p.buildBvTree = true;
    p.tileX = place_.first;
    // Detour's second tile number runs along z, not upwards.
    p.tileY = place_.second;
    std::copy_n(polygons_.bmin, 3, p.bmin);
    std::copy_n(polygons_.bmax, 3, p.bmax);
    unsigned char* made = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&p, &made, &size)) return {};
    // The bytes belong to Detour's allocator, so they are copied and handed back to it.
    std::vector<unsigned char> data(made, made + size);
    dtFree(made);
    return data;
}

// The cells know heights to a tenth of a metre only: feet would float or sink.
void Builder::SetHeights(std::vector<unsigned char>& data) const {
    const auto* header = reinterpret_cast<const dtMeshHeader*>(data.data());
    const auto correct = [&](size_t offset, int count) {
        auto* points = reinterpret_cast<Vec3*>(data.data() + offset);
        for (Vec3* p = points; p != points + count; ++p) p->y = GroundAt(p->x, p->y, p->z);
    };
    // Detour lays out header, corners, polygons, links, detail meshes and detail corners one after
    // the other, each part rounded up to 4 bytes. The sums below follow that order and must change
    // with it; 10 corners, say, take 120 bytes.
    const auto after = [](size_t size, int count) { return size_t(dtAlign4(int(size) * count)); };
    const size_t corners = after(sizeof(dtMeshHeader), 1);
    correct(corners, header->vertCount);
    correct(corners + after(sizeof(Vec3), header->vertCount) +
                after(sizeof(dtPoly), header->polyCount) +
                after(sizeof(dtLink), header->maxLinkCount) +
                after(sizeof(dtPolyDetail), header->detailMeshCount),
            header->detailVertCount);
}

float Builder::GroundAt(float x, float y, float z) const {
    // The nearest surface within a climb wins. For a corner at 1.0 with a climb of 0.3, surfaces
    // at 1.25 and 1.08 give 1.08, and a floor at 2.0 is ignored. If none is near enough, the
    // height stays.
    float best = y, off = s_.climb;
    const auto offer = [&](float height) {
        if (std::abs(height - y) >= off) return;
        off = std::abs(height - y);
        best = height;
    };
    // Not widened here: a corner beside a box must not be lifted onto it.
    for (const NavBox& box : tile_.boxes)
        if (const auto column = Columns(box).At(x, z)) offer(column->high);
    for (const NavTriangle& t : tile_.triangles) {
        float height;
        const Vec3 point{x, y, z};
        if (dtClosestHeightPointTriangle(&point.x, &t.a.x, &t.b.x, &t.c.x, height)) offer(height);
    }
    return best;
}

std::vector<unsigned char> Builder::Build() {
    AddTriangles();
    // Ground goes in before what blocks it, because GroundOfObstacle looks for ground that is
    // already there.
    for (const bool isGround : {true, false})
        for (const NavBox& box : tile_.boxes)
            if ((box.area != kNavBlocked) == isGround) AddBox(box);
    Filter();
    // Doorways are marked first, since KeepFrom spares only cells that already bear the mark.
    for (const NavBox& region : tile_.regions) Mark(region);
    for (const NavBox& box : tile_.boxes) KeepFrom(box);
    if (!MakePolygons()) return {};
    std::vector<unsigned char> data = Packed();
    // Reads the header, so there has to be one.
    if (!data.empty()) SetHeights(data);
    return data;
}

} // namespace

std::vector<unsigned char> BuildTile(TilePlace place, const TileGeometry& tile,
                                     const NavSettings& settings) {
    if (tile.triangles.empty() && tile.boxes.empty()) return {};
    // Open land gets cells wider by openCells, so there are fewer to work through.
    return Builder(place, tile, settings, IsOpenLand(tile, settings) ? settings.openCells : 1)
        .Build();
}

/*
 * Answers which height, colour and soil the ground has at a spot. The constructor turns river,
 * ponds, roads and flats into a list of shapes in order of precedence, takes the paints sorted by
 * rank, and notes for each raster cell which of them may touch it. A lookup picks the cell and
 * then the first shape or paint that holds the spot; where there is none, the raster's heights and
 * a computed grass colour serve. The plan is kept by reference and shapes refer to it by index, so
 * it must outlive the Land and keep its order.
 */
#include "art/town/ground/Land.h"

#include "art/town/ground/Lines.h"
#include "art/town/ground/Soils.h"

namespace art::town {

namespace {

constexpr float kKerb = 0.08f, kHalfRiver = 7.5f, kRiverDepth = 1.6f; // metres

float Wave(float x, float z) { // large soft patches, 0..1
    return 0.5f + 0.25f * (std::sin(x * 0.031f + 1.3f * std::sin(z * 0.017f)) +
                           std::sin(z * 0.043f + 1.7f * std::sin(x * 0.023f + 2)));
}

// A stretch of a line and those before and after it.
std::span<const Vec3> About(const std::vector<Vec3>& line, int segment) {
    // Segment 4 gives points 3 to 6, segment 0 points 0 to 2. With so short a stretch, another
    // part of the line that passes close by cannot lend its height.
    const size_t from = size_t(std::max(segment - 1, 0)),
                 to = std::min(size_t(segment) + 3, line.size());
    return std::span(line).subspan(from, to - from);
}

} // namespace

// The order of the steps is the precedence: river, ponds, roads, flats. The bins come last, for
// they hold indices into the finished lists.
Land::Land(const Plan& plan) : plan_(plan), paints_(PaintsOf(plan)) {
    for (const Band& band : BandsAlong(plan.river, -kHalfRiver, kHalfRiver))
        AddForm(band.poly, Rule::River, 0, band.segment);
    for (size_t i = 0; i < plan.ponds.size(); ++i) AddPond(int(i));
    AddRoads();
    // Backwards, so that of two flats that overlap the later one wins.
    for (size_t i = plan.flats.size(); i-- > 0;)
        AddForm(RectPoly(plan.flats[i].rect), Rule::Flat, int(i));
    formBin_ = BinsOf(forms_);
    paintBin_ = BinsOf(paints_);
}

void Land::AddForm(const Poly& poly, Rule rule, int index, int segment, float lift) {
    forms_.push_back({Oriented(poly), poly.Box(), rule, index, segment, lift});
}

void Land::AddPond(int index) {
    const Pond& pond = plan_.ponds[size_t(index)];
    const std::vector<Vec2>& shape = pond.shape;
    // Noted even if nothing is dug, because Grass needs the surface to colour the shore.
    if (pond.kind == "lake") lakes_.push_back({BoxOf(shape).Grown(10), pond.surface});
    if (!pond.dig) return;
    if (shape.size() == 4)
        return AddForm(PolyOf({shape[0], shape[1], shape[2], shape[3]}), Rule::Pond, index);
    for (size_t i = 0; i < shape.size(); ++i) // round ponds: a fan about the middle
        AddForm(PolyOf({MiddleOf(shape), shape[i], shape[(i + 1) % shape.size()]}), Rule::Pond,
                index);
}

void Land::AddRoads() {
    // The index is the road's distance from the start of the plan's list, so `road` must be an
    // element of that list and not a copy.
    const auto add = [&](const Road& road, float from, float to, float lift) {
        for (const Band& band : BandsAlong(road.line, from, to, road.bridges))
            AddForm(band.poly, Rule::Road, int(&road - plan_.roads.data()), band.segment, lift);
    };
    // One kind after the other, so at a crossing a road wins over a lane and a lane over a mall.
    // Paths get no shape here and follow the open land.
    for (const char* kind : {"road", "lane", "mall"})
        for (const Road& road : plan_.roads)
            if (road.kind == kind) add(road, -road.width / 2, road.width / 2, 0);
    // Pavements follow after all carriageways, or they would run across the junctions. With a
    // width of 6 and a walk of 2, a side of 1 gives the band from 3 to 5, and -1 that from -3 to
    // -5.
    for (const Road& road : plan_.roads) {
        if (road.kind == "path" || road.walk <= 0) continue;
        for (const float side : kSides)
            add(road, side * road.width / 2, side * (road.width / 2 + road.walk), kKerb);
    }
}

std::vector<Land::Indices> Land::BinsOf(const auto& list) const {
    constexpr float kRim = 0.1f;
    std::vector<Indices> bins(size_t(CellsX() * CellsZ()));
    // Items enter each bin in rising order, which keeps the precedence of the list. Indices have
    // 16 bits, so a list may hold 65536 items at most.
    for (size_t item = 0; item < list.size(); ++item) {
        // The rim makes a shape that ends at a border known to the cells on both sides. It must
        // exceed the 0.02 m that Kerbside allows and the 0.012 m by which the drawing looks past
        // an edge.
        const Rect box = list[item].box.Grown(kRim);
        for (int row = Row(box.z0); row <= Row(box.z1); ++row)
            for (int column = Column(box.x0); column <= Column(box.x1); ++column)
                bins[size_t(row * CellsX() + column)].push_back(uint16_t(item));
    }
    return bins;
}

// A spot off the raster counts as part of the outermost cell, so the index fits the bins.
int Land::Column(float x) const {
    return std::clamp(int(std::floor((x - plan_.gridX) / plan_.cell)), 0, CellsX() - 1);
}

int Land::Row(float z) const {
    return std::clamp(int(std::floor((z - plan_.gridZ) / plan_.cell)), 0, CellsZ() - 1);
}

size_t Land::Bin(float x, float z) const { return size_t(Row(z) * CellsX() + Column(x)); }

const Land::Form* Land::FormAt(float x, float z) const {
    for (const uint16_t i : formBin_[Bin(x, z)])
        if (forms_[i].box.Has(x, z) && forms_[i].poly.Holds({x, z})) return &forms_[i];
    return nullptr;
}

const Paint* Land::PaintAt(float x, float z) const {
    for (const uint16_t i : paintBin_[Bin(x, z)])
        if (paints_[i].poly.Holds({x, z})) return &paints_[i];
    return nullptr;
}

float Land::RasterHeight(float x, float z) const {
    // Stops just short of the last point, so that i + 1 still exists: with nx = 5, u ends at 3.999
    // and i at 3. Spots outside get the height of the border.
    const float u = std::clamp((x - plan_.gridX) / plan_.cell, 0.f, float(plan_.nx) - 1.001f),
                v = std::clamp((z - plan_.gridZ) / plan_.cell, 0.f, float(plan_.nz) - 1.001f);
    const int i = int(u), k = int(v);
    const float a = u - float(i), b = v - float(k);
    const auto at = [&](int column, int row) {
        return plan_.heights[size_t(row * plan_.nx + column)];
    };
    return (at(i, k) * (1 - a) + at(i + 1, k) * a) * (1 - b) +
           (at(i, k + 1) * (1 - a) + at(i + 1, k + 1) * a) * b;
}

// Without its kerb.
float Land::RoadHeight(const Form& road, Vec2 at) const {
    return NearestOn(About(plan_.roads[size_t(road.index)].line, road.segment), at.x, at.y).height;
}

// Beside a road the open land starts at the road's height.
std::optional<float> Land::Kerbside(Vec2 at, const Indices& near) const {
    for (const uint16_t i : near) {
        const Form& form = forms_[i];
        // Pavements count as well, but their lift is left out: the open land meets them at the
        // carriageway's level, which leaves the kerb standing above it.
        if (form.rule == Rule::Road && form.poly.Holds(at, 0.02f)) return RoadHeight(form, at);
    }
    return {};
}

// Of a spot on the border of a cell, along which the land goes straight from road to road.
float Land::BetweenRoads(Vec2 at, size_t along, const Indices& near) const {
    const size_t across = 1 - along;
    const float origin = along ? plan_.gridZ : plan_.gridX;
    Vec2 from = at, to = at;
    // Starts with the two ends of the cell's side and then draws them in to the nearest road edges
    // before and after the spot.
    from[along] = origin + std::floor((at[along] - origin) / plan_.cell) * plan_.cell;
    to[along] = from[along] + plan_.cell;
    for (const uint16_t i : near) {
        const Poly& road = forms_[i].poly;
        for (int edge = 0; edge < road.n; ++edge) {
            const Vec2 corner = road.p[edge], way = road.p[(edge + 1) % road.n] - corner;
            const float share = (at[across] - corner[across]) / way[across];
            // An edge that runs parallel to the border divides by 0 and gives infinity or NaN. Put
            // this way round, the test skips both.
            if (!(share >= 0 && share <= 1)) continue;
            const float crossing = corner[along] + way[along] * share;
            if (crossing <= at[along])
                from[along] = std::max(from[along], crossing);
            else
                to[along] = std::min(to[along], crossing);
        }
    }
    const auto height = [&](Vec2 end) {
        return Kerbside(end, near).value_or(RasterHeight(end.x, end.y));
    };
    // With a side from 0 to 10, a road edge at 7 and the spot at 4, the height lies 4/7 of the way
    // from the raster's at 0 to the road's at 7.
    return Blend(height(from), height(to), (at[along] - from[along]) / (to[along] - from[along]));
}

// Where two cells meet, one may have a corner that the other lacks. So the land goes straight
// there.
float Land::OpenHeight(Vec2 at, const Indices& near) const {
    if (const auto road = Kerbside(at, near)) return *road;
    const auto isRoad = [&](uint16_t i) { return forms_[i].rule == Rule::Road; };
    if (!std::ranges::all_of(near, isRoad)) return RasterHeight(at.x, at.y); // walls stand there
    const Vec2 cells = (at - Vec2{plan_.gridX, plan_.gridZ}) / plan_.cell;
    // A spot within 1 mm of a grid line is on a border. If its x is on the line, the border runs
    // along z, hence 1 - across.
    for (const size_t across : {0, 1})
        if (std::abs(cells[across] - std::round(cells[across])) * plan_.cell <= 1e-3f)
            return BetweenRoads(at, 1 - across, near);
    return RasterHeight(at.x, at.y);
}

// `near` must be the bin of the cell being worked on. A spot on a border belongs to two cells, so
// the bin cannot be told from the spot alone. No form means open land.
float Land::HeightOf(const Form* form, Vec2 at, const Indices& near) const {
    switch (form ? form->rule : Rule::Raster) {
    case Rule::Raster:
        break;
    case Rule::Flat: {
        const Flat& flat = plan_.flats[size_t(form->index)];
        if (!flat.IsSlope()) return flat.y;
        // The y of `at` is the map's z. From 2 up to 5 over 6 m, a spot 2 m in has a share of 1/3
        // and lies at 3.
        const float share = flat.axis == Flat::X ? (at.x - flat.rect.x0) / flat.rect.Width()
                                                 : (at.y - flat.rect.z0) / flat.rect.Depth();
        return Blend(flat.y, flat.y1, std::clamp(share, 0.f, 1.f));
    }
    case Rule::Road:
        return RoadHeight(*form, at) + form->lift;
    case Rule::Pond:
        return plan_.ponds[size_t(form->index)].bed;
    case Rule::River:
        return NearestOn(About(plan_.river, form->segment), at.x, at.y).height - kRiverDepth;
    }
    return OpenHeight(at, near);
}

float Land::Height(float x, float z) const {
    return HeightOf(FormAt(x, z), {x, z}, formBin_[Bin(x, z)]);
}

bool Land::IsPainted(float x, float z) const {
    const Paint* paint = PaintAt(x, z);
    return paint && paint->rank < Rank::Yard;
}

// SoilOf tells the soil from the colour, so a new colour here can also change where IsLawn and
// LawnAt say yes. The woods and the deep sea use the same tints as Hills::ColorAt, which carries
// them on across the map's edge.
Color Land::Grass(float x, float z, float y) const {
    const float wave = Wave(x, z);
    if (z < -233 && y < -0.25f) // the sea bed turns blue with the depth
        return Mixed(Mixed(0xf3e3bd, y < -1.8f ? 0xe6dcb4 : 0xfbeecb, wave), 0x6fc0cc,
                     Ramp(2.2f, 7, -y));
    for (const auto& [around, surface] : lakes_)
        if (y < surface + 0.3f && around.Has(x, z))
            return Mixed(Mixed(0xe9dcb2, 0xdccd9e, wave), 0x6fa8a8, Ramp(0.5f, 4, surface - y));
    Color color = Mixed(0x9bd26d, 0x86c45c, wave);
    if (z > 352 || x < -280 || x > 530) {
        color = Mixed(color, 0x6fb25a, 0.35f + 0.3f * wave);
        color = Mixed(color, 0x55853f, 0.6f * Ramp(-0.25f, 0.45f, Woodedness(x, z))); // moss
    }
    // Sums the height differences over 8 m along x and along z. Above 7 the bare colour comes in:
    // 12 gives a share of 0.45, and 0.7 is the most.
    const float steep = std::abs(RasterHeight(x + 4, z) - RasterHeight(x - 4, z)) +
                        std::abs(RasterHeight(x, z + 4) - RasterHeight(x, z - 4));
    return steep > 7 ? Mixed(color, 0xb7ac8e, std::min((steep - 7) * 0.09f, 0.7f)) : color;
}

bool Land::IsRoad(float x, float z) const {
    const Paint* paint = PaintAt(x, z);
    // Relies on the order of Rank: everything up to Pavement counts, malls too, but paths do not.
    return paint && paint->rank <= Rank::Pavement;
}

bool Land::IsLawn(float x, float z) const {
    const Paint* paint = PaintAt(x, z);
    return SoilOf(paint ? paint->color : Grass(x, z, Height(x, z))) == kLawn;
}

bool Land::IsSoft(Vec3 at) const {
    if (std::abs(Height(at.x, at.z) - at.y) > 0.1f) return false; // on a floor or a bridge
    // The second half lets in unpainted sand, which is no lawn.
    return IsLawn(at.x, at.z) || !PaintAt(at.x, at.z);
}

bool Land::IsBelowBridge(float x, float z) const {
    return std::ranges::any_of(plan_.roads, [&](const Road& road) {
        return std::ranges::any_of(road.bridges, [&](const Vec3& bridge) {
            // Here a bridge's x and y are its place on the map and z its length. The radius is
            // half the deck's diagonal: 20 m by 8 m gives 10.8 m. The road test then trims the
            // circle to the road's width.
            return std::hypot(bridge.x - x, bridge.y - z) < std::hypot(bridge.z, road.width) / 2 &&
                   IsNear(road, x, z, 0);
        });
    });
}

std::optional<float> Land::LawnAt(float x, float z) const {
    if (IsBelowBridge(x, z)) return {};
    const Form* form = FormAt(x, z);
    if (form && (form->rule != Rule::Flat || plan_.flats[size_t(form->index)].IsSlope()))
        return {}; // steps cover slopes
    const Paint* paint = PaintAt(x, z);
    if (paint && paint->rank < Rank::Verge) return {};
    // Reuses the form found above instead of going through Height, which would search for it
    // again.
    const float y = HeightOf(form, {x, z}, formBin_[Bin(x, z)]);
    if (SoilOf(Grass(x, z, y)) != kLawn) return {};
    return y;
}

} // namespace art::town

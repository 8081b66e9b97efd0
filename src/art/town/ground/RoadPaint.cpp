// The colours of roads and paths, and what is marked on them.
#include "art/shapes/Chance.h"
#include "art/shapes/Palette.h"
#include "art/town/ground/GroundPaint.h"
#include "art/town/ground/Lines.h"

namespace art::town {

namespace {

// A kind of road that is painted in one colour over its full width; paths have their own function.
struct Surfacing {
    const char* kind;
    Rank rank;
    Color color;
};
constexpr Surfacing kSurfacings[] = {{"road", Rank::Carriageway, pal::kAsphalt},
                                     {"lane", Rank::Lane, 0xb7b3ae},
                                     {"mall", Rank::Mall, 0xe6cdb4}};

// Where two paths meet at an angle, a round joint fills the notch between their ends.
bool GoesOnFrom(Vec3 end, const Road& path, const Plan& plan) {
    // The path itself is told apart by its address, so it must be the one in plan.roads and not a
    // copy. Another path counts if either of its ends is within 1 metre.
    return std::ranges::any_of(plan.roads, [&](const Road& other) {
        return &other != &path && other.kind == "path" &&
               std::min(Distance(other.line.front(), end), Distance(other.line.back(), end)) < 1;
    });
}

void PaintPath(Paints& paints, const Plan& plan, const Road& path) {
    const Color color = path.width > 4.5f ? 0xecdfc8 : pal::kPavement;
    const float half = path.width / 2;
    paints.Along(path, -half, half, color, Rank::Path);
    // The verge carries the path's index in plan.roads, worked out from its address; a copy of the
    // path would give nonsense.
    paints.Along(path, -half - kVerge, half + kVerge, pal::kGrass, Rank::Verge,
                 int(&path - plan.roads.data()));
    for (const Vec3 end : {path.line.front(), path.line.back()})
        if (GoesOnFrom(end, path, plan)) paints.Round({end.x, end.z}, half, color, Rank::Path, 10);
}

// A straight piece of a road.
struct Stretch {
    // Places are given as metres along the piece and metres to its right. Its ends have to differ
    // on the plane, since the direction is divided by their distance.
    Vec2 from, way, right;
    float length;
    Stretch(Vec3 a, Vec3 b) : from(a.x, a.z), length(std::hypot(b.x - a.x, b.z - a.z)) {
        way = {(b.x - a.x) / length, (b.z - a.z) / length};
        right = {way.y, -way.x};
    }
    Vec2 At(float along, float aside = 0) const { return from + way * along + right * aside; }
};

// The smaller disc comes first: at one rank the order counts on earlier paint staying on top,
// which leaves a darker rim 0.07 m wide.
void Lid(Paints& paints, Vec2 at) {
    paints.Round(at, 0.29f, 0x8f8c90, Rank::Marking, 8);
    paints.Round(at, 0.36f, 0x706d74, Rank::Marking, 8);
}

void Patch(Paints& paints, const Stretch& road, Vec2 at, Vec2 half) {
    const Vec2 along = road.way * half.x, across = road.right * half.y;
    paints.Add(PolyOf({at - along - across, at + along - across, at + along + across,
                       at - along + across}),
               0x9d9a9c, Rank::Mended);
}

// Where the road was opened: lids, and patches that are younger than the rest.
void Mend(Paints& paints, const Road& road, Chance& dice) {
    // The distance to the next spot, counted from the start of the current stretch. All roads
    // share the dice, so one more draw here moves everything that is mended after it.
    float next = dice.Between(8, 30);
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        const Stretch stretch(road.line[i], road.line[i + 1]);
        for (; next < stretch.length; next += dice.Between(18, 46)) {
            // At most 0.3 of the width to either side of the middle, which keeps the spots off the
            // edges of the road.
            const Vec2 at = stretch.At(next, road.width * dice.Between(-0.3f, 0.3f));
            if (dice.Unit() < 0.5f) {
                Lid(paints, at);
                continue;
            }
            const float along = dice.Between(0.7f, 2.2f), across = dice.Between(0.5f, 0.9f);
            Patch(paints, stretch, at, {along, across});
        }
        // Carries the remainder over a bend: a spot due at 50 m on a stretch of 40 m comes 10 m
        // into the next.
        next -= stretch.length;
    }
}

void Zebra(Paints& paints, const Rect& r) {
    constexpr float kBar = 0.45f;
    const bool isAcrossZ = r.Depth() > 6.5f; // the road runs along x
    // Seven bars with gaps of the same width: the first starts at 0.45 m and the last ends at 6.3
    // m. The 7 metres are fixed and not taken from the rectangle.
    for (float t = kBar; t + kBar < 7; t += 2 * kBar)
        paints.Fill(isAcrossZ ? Rect{r.x0, r.z0 + t, r.x1, r.z0 + t + kBar}
                              : Rect{r.x0 + t, r.z0, r.x0 + t + kBar, r.z1},
                    pal::kPaint, Rank::Marking);
}

// Nothing is marked where another carriageway or a crossing is.
bool IsBusy(const Plan& plan, const Road& own, Vec2 at) {
    // The road's own carriageway is skipped by its address, or every spot on it would be busy.
    // Paths don't interrupt markings; other roads do up to 1.4 m beyond their edge.
    const auto isOn = [&](const Rect& zebra) { return zebra.Has(at.x, at.y, 2.2f); };
    const auto isOther = [&](const Road& road) {
        return &road != &own && road.kind != "path" && IsNear(road, at.x, at.y, 1.4f);
    };
    return std::ranges::any_of(plan.zebras, isOn) || std::ranges::any_of(plan.roads, isOther);
}

struct Marker {
    Paints& paints;
    const Plan& plan;
    const Road& road;

    // From and to are metres along the stretch; the middle is metres to the right of the road's
    // line, negative to the left.
    void Bar(const Stretch& on, float from, float to, float middle, float half, Color color) const {
        const float left = middle - half, right = middle + half;
        paints.Add(
            PolyOf({on.At(from, left), on.At(to, left), on.At(to, right), on.At(from, right)}),
            color, Rank::Marking);
    }

    void Dashes(const Stretch& on, float walked) const {
        constexpr float kStep = 7.5f, kDash = 3;
        // Keeps the rhythm over bends: after 20 m walked the first dash starts at 2.5 m, which is
        // 22.5 m or three steps from the start. A dash that would pass the end of its stretch is
        // left out.
        for (float t = kStep - std::fmod(walked, kStep); t + kDash < on.length; t += kStep)
            if (!IsBusy(plan, road, on.At(t + kDash / 2)))
                Bar(on, t, t + kDash, 0, 0.07f, pal::kPaint);
    }

    void Edges(const Stretch& on) const {
        constexpr float kPiece = 5;
        // Short pieces, so that a junction interrupts the lines just around itself. Each is judged
        // by its middle, and the last may be shorter: 12 m gives 5, 5 and 2.
        for (float from = 0; from < on.length; from += kPiece) {
            const float to = std::min(from + kPiece, on.length);
            if (IsBusy(plan, road, on.At((from + to) / 2))) continue;
            for (const float side : kSides) {
                // The white line runs 0.32 m inside the edge of the carriageway, and the blocks
                // 0.42 of the pavement's width outside it.
                Bar(on, from, to, side * (road.width / 2 - 0.32f), 0.06f, pal::kPaint);
                // Guide blocks for the blind.
                Bar(on, from, to, side * (road.width / 2 + road.walk * 0.42f), 0.15f, 0xf2cf5a);
            }
        }
    }
};

void MarkRoad(Paints& paints, const Plan& plan, const Road& road) {
    const Marker marker{paints, plan, road};
    float walked = 0;
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        const Stretch stretch(road.line[i], road.line[i + 1]);
        marker.Dashes(stretch, walked);
        if (road.walk > 0) marker.Edges(stretch);
        // Added after the dashes, which need the distance up to the start of their stretch.
        walked += stretch.length;
    }
}

} // namespace

void PaintRoads(Paints& paints, const Plan& plan) {
    // Kinds on the outside, so that all roads of one kind are painted before the next kind begins.
    for (const auto& [kind, rank, color] : kSurfacings)
        for (const Road& road : plan.roads)
            if (road.kind == kind) paints.Along(road, -road.width / 2, road.width / 2, color, rank);
    // References, since PaintPath works with the road's address.
    for (const Road& road : plan.roads) {
        const float half = road.width / 2;
        if (road.kind == "path")
            PaintPath(paints, plan, road);
        else if (road.walk > 0)
            for (const float side : kSides)
                paints.Along(road, side * half, side * (half + road.walk), pal::kPavement,
                             Rank::Pavement);
    }
}

void PaintMarkings(Paints& paints, const Plan& plan) {
    // A fixed seed, so the same plan is mended in the same places each time.
    Chance dice(77);
    for (const Road& road : plan.roads)
        if (road.kind == "road" || road.kind == "lane") Mend(paints, road, dice);
    for (const Rect& zebra : plan.zebras) Zebra(paints, zebra);
    // Lanes are mended above but get neither dashes nor edge lines.
    for (const Road& road : plan.roads)
        if (road.kind == "road") MarkRoad(paints, plan, road);
}

} // namespace art::town

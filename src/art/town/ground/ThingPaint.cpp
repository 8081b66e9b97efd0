// The colours and lines of what is played and parked on, a function for each kind.
#include "art/shapes/Palette.h"
#include "art/town/ground/Fields.h"
#include "art/town/ground/GroundPaint.h"

namespace art::town {

namespace {

constexpr float kLine = 0.12f; // metres

// Parking places along both long sides.
void Bays(Paints& paints, const Rect& r) {
    constexpr float kWide = 2.7f, kHalfLine = 0.06f;
    const bool alongZ = r.Depth() > r.Width();
    // At most 36 % of the width for each row, so a way stays free between them: 12 m across gives
    // bays of 4.32 m and 3.36 m to drive.
    const float length = alongZ ? r.Depth() : r.Width(), across = alongZ ? r.Width() : r.Depth(),
                deep = std::min(5.f, across * 0.36f);
    for (float t = 0.6f; t < length; t += kWide)
        for (const float from : {0.f, across - deep}) {
            // Below 9 m across there is just the row at the low side.
            if (from > 0 && across < 9) continue;
            const float x = r.x0 + (alongZ ? from : t), z = r.z0 + (alongZ ? t : from);
            paints.Fill(alongZ ? Rect{x, z - kHalfLine, x + deep, z + kHalfLine}
                               : Rect{x - kHalfLine, z, x + kHalfLine, z + deep},
                        pal::kPaint, Rank::Line);
        }
}

void PlazaBorder(Paints& paints, const Rect& r) { paints.Outline(r, 0.35f, 0xd9a878); }

void TennisCourts(Paints& paints, const Rect& r) {
    // Two courts at fixed places, 1.3 to 12.3 m and 14.7 to 25.7 m from x0. Nothing is scaled, so
    // the rectangle has to be large enough for both.
    for (const float x : {r.x0 + 1.3f, r.x0 + 14.7f}) {
        const Rect court{x, r.z0 + 6, x + 11, r.z0 + 6 + 23.8f},
            inner{court.x0 + 1.4f, court.z0 + 5.5f, court.x1 - 1.4f, court.z1 - 5.5f};
        paints.Outline(court, kLine, pal::kPaint);
        paints.Outline(inner, 0.10f, pal::kPaint);
        paints.Fill({court.x0 + 5.45f, inner.z0, court.x0 + 5.55f, inner.z1}, pal::kPaint,
                    Rank::Line);
        // After its lines, which have the same rank: painted first, it would take their place.
        paints.Fill(court, 0x4f8fd0, Rank::Line);
    }
}

void ShootingLine(Paints& paints, const Rect& r) {
    // A strip 3.4 m wide that stops 1 m short of both ends.
    paints.Fill({r.x0 + 5, r.z0 + 1, r.x0 + 8.4f, r.z1 - 1}, 0xe6dcc4, Rank::Line);
}

// Home plate in the north-west; grass outfield, clay infield.
void BaseballField(Paints& paints, const Rect& r) {
    constexpr float kBase = 27.4f, kMound = kBase / 2;
    const Vec2 plate{r.x0 + 12, r.z1 - 12}; // as the club's positions have it
    // The plate is the first of the four; the others lie towards higher x and lower z, as the foul
    // lines below do.
    for (const Vec2 base : {Vec2{0, 0}, {kBase, 0}, {kBase, -kBase}, {0, -kBase}}) {
        const Vec2 at = plate + base;
        paints.Fill({at.x - 0.3f, at.y - 0.3f, at.x + 0.3f, at.y + 0.3f}, 0xffffff, Rank::Marking);
    }
    paints.Fill({plate.x, plate.y - 0.05f, r.x1 - 3, plate.y + 0.05f}, pal::kPaint, Rank::Line);
    paints.Fill({plate.x - 0.05f, r.z0 + 3, plate.x + 0.05f, plate.y}, pal::kPaint, Rank::Line);
    const Vec2 mound = plate + Vec2{kMound, -kMound};
    // Before the grass of the infield, which has the same rank and would cover it.
    paints.Round(mound, 2.6f, 0xd9a878, Rank::Line);
    // From 3 to 24.4 m off the plate, which leaves 3 m of clay inside each side of the 27.4 m
    // square.
    paints.Fill({plate.x + 3, plate.y - 24.4f, plate.x + 24.4f, plate.y - 3}, 0x9fd672, Rank::Line);
    // The bases are 19.4 m from the mound, so the clay reaches 4.6 m beyond them.
    paints.Round(mound, 24, 0xdfb386, Rank::Field);
    paints.Mow(r, 8);
}

// Goals at its western and eastern ends.
void Pitch(Paints& paints, const Rect& r) {
    const Vec2 m = r.Middle();
    // Depth, then half the width: the boxes are 4 by 12 m and 11 by 24 m.
    for (const auto& [deep, wide] : {std::pair{4.f, 6.f}, {11.f, 12.f}})
        for (const Rect& box : {Rect{r.x0, m.y - wide, r.x0 + deep, m.y + wide},
                                {r.x1 - deep, m.y - wide, r.x1, m.y + wide}})
            paints.Outline(box, kLine, pal::kPaint);
    paints.Outline(r, kLine, pal::kPaint);
    // Before the circle, so that the line runs on through it.
    paints.Fill({m.x - kLine / 2, r.z0, m.x + kLine / 2, r.z1}, pal::kPaint, Rank::Line);
    // The grass comes first and the larger white disc after it, of which a ring as wide as a line
    // remains.
    paints.Round(m, 6 - kLine, 0x9bd56e, Rank::Line);
    paints.Round(m, 6, pal::kPaint, Rank::Line);
    // At the rank of the lines and not the default, so that the rings RunningTrack paints later
    // leave the pitch alone.
    paints.Mow(r, 12, Rank::Line);
}

// White lines by painting rings from the inside out.
void RunningTrack(Paints& paints, const Rect& r) {
    constexpr int kLanes = 6;
    constexpr float kInside = 8, kLane = 1.25f;
    const float half = r.Depth() / 2, middle = r.Middle().y;
    const float west = r.x0 + half, east = r.x1 - half; // where the straights begin
    // Two discs joined by a box, `in` metres inside the outer edge all the way round.
    const auto ring = [&](float in, Color color) {
        const float radius = half - in;
        for (const float x : {west, east}) paints.Round({x, middle}, radius, color, Rank::Line, 20);
        paints.Fill({west, middle - radius, east, middle + radius}, color, Rank::Line);
    };
    // First of all, as the innermost ring is a full area of grass that would cover it.
    Pitch(paints, {west - 2, middle - 19, east + 2, middle + 19});
    // Seven lines bound the six lanes: `in` goes from 8 m at lane 0 down to 0.5 m at lane 6.
    for (int lane = 0; lane <= kLanes; ++lane) {
        const float in = kInside - kLane * float(lane);
        // The fill is 0.10 m smaller than the white ring after it, and that difference is the
        // line. Lane 0 is filled with grass, since it bounds the inside.
        ring(in + 0.10f, lane ? 0xde8b6a : 0x9bd56e);
        ring(in, pal::kPaint);
    }
}

void PaddockBorder(Paints& paints, const Rect& r) { paints.Outline(r, 1.2f, 0xe6cfa4); }

void FlowerBeds(Paints& paints, const Rect& r) {
    for (const Rect& bed : FlowerBedsIn(r)) paints.Fill(bed, 0x9a7256, Rank::Line);
}

void HeroLawn(Paints& paints, const Rect& r) { paints.Mow(r, 8); }

void Arena(Paints& paints, const Rect& r) {
    // Four frames, the outermost on the edge and each of the others 1.6 m further in.
    for (int i = 0; i < 4; ++i) paints.Outline(r.Grown(-float(i) * 1.6f), 0.25f, 0xffe7b8);
}

void Lookout(Paints& paints, const Rect& r) {
    paints.Round(r.Middle(), 4.5f, pal::kPavement, Rank::Field);
}

void BelowStage(Paints& paints, const Rect& r) {
    paints.Round(r.Middle(), 4, pal::kPavement, Rank::Field);
}

void DanceFloor(Paints& paints, const Rect& r) {
    constexpr Color kTones[] = {0xff9ab8, 0xffd76a, 0x8fd8ff, 0xb8f09a, 0xd8b0ff};
    constexpr float kTile = 2;
    // Always 16 by 16 m from the low corner, whatever the size of the rectangle.
    for (int i = 0; i < 8; ++i)
        for (int k = 0; k < 8; ++k) {
            const float x = r.x0 + kTile * float(i), z = r.z0 + kTile * float(k);
            // A step in x adds 2 and a step in z adds 3, so tiles that share an edge differ in
            // tone.
            paints.Fill({x, z, x + kTile, z + kTile}, kTones[(i * 2 + k * 3) % 5], Rank::Field);
        }
}

void BelowRide(Paints& paints, const Rect& r) {
    const Vec2 half{r.Width() / 2, r.Depth() / 2};
    // An ellipse if the rectangle isn't square. The rim after it is 0.6 m wide, and both reach
    // beyond the rectangle.
    paints.Round(r.Middle(), half + 1.5f, 0xffead1, Rank::Line);
    paints.Round(r.Middle(), half + 2.1f, 0xff9fb4, Rank::Field);
}

void RoundTheCatGod(Paints& paints, const Rect& r) {
    paints.Round(r.Middle(), 9, 0xf2e4c6, Rank::Line);
    paints.Round(r.Middle(), 10, 0xd9cbb0, Rank::Field);
}

void RiceFields(Paints& paints, const Rect& r) {
    constexpr float kDike = 0.5f;
    for (const Rect& field : RiceFieldsIn(r)) {
        const Rect inner = field.Grown(-kDike);
        // Clipped at the eastern edge of the thing. The whole field is painted after it, and what
        // shows of that is the dike, 0.5 m on each side.
        paints.Fill({inner.x0, inner.z0, std::min(inner.x1, r.x1), inner.z1},
                    IsFlooded(field) ? 0x9fd2d0 : 0x9ccc62, Rank::Line);
        paints.Fill(field, 0xb89a6a, Rank::Field);
    }
}

// With no function there is just the ground. As 0 stands for grass, pure black can't be a ground
// colour.
struct Coloring {
    std::string_view name; // the id of a thing, or its kind
    Color ground;          // 0: grass
    void (*paint)(Paints&, const Rect&) = nullptr;
};
constexpr Color kTar = 0xb9b7b4;
constexpr Coloring kColorings[] = {
    {"car park", kTar, Bays},
    {"car park and garden", kTar, Bays},
    {"car park of the amusement park", kTar, Bays},
    {"ambulance car park", kTar, Bays},
    {"bicycle park", kTar, Bays},
    {"drive", 0xd3cdc2},
    {"plaza", 0xf0dfc4, PlazaBorder},
    {"tennis", 0x5f9fc4, TennisCourts},
    {"archery", 0xa6d97a, ShootingLine},
    {"baseball", 0, BaseballField},
    {"track", 0, RunningTrack},
    {"paddock", 0xdcc294, PaddockBorder},
    {"kinder_yard", 0xf0dfba},
    {"sandbox", 0xf0dfba},
    {"flowerbeds", 0xe9dfcd, FlowerBeds},
    {"mine_lot", 0xd8c49a},
    {"park_lawn", 0, HeroLawn},
    {"stage", 0, BelowStage},
    {"arena", 0xe8b8a0, Arena},
    {"demolition", 0xd9c29a},
    {"lookout", 0, Lookout},
    {"dance", 0, DanceFloor},
    {"carousel", 0, BelowRide},
    {"cups", 0, BelowRide},
    {"swing", 0, BelowRide},
    {"balloon", 0, BelowRide},
    {"freefall", 0, BelowRide},
    {"neko_park", 0, RoundTheCatGod},
    {"pasture", 0xa8dc70},
    {"rice_w", 0, RiceFields},
    {"rice_e", 0, RiceFields},
};

} // namespace

void PaintThings(Paints& paints, const Plan& plan) {
    for (const Thing& thing : plan.things)
        for (const auto& [name, ground, paint] : kColorings) {
            // There is no stop at the first match: a thing whose id and kind are in different rows
            // gets both, in the order of the table.
            if (name != thing.id && name != thing.kind) continue;
            // Details before the ground: some share its rank, and the ground may only fill what
            // they leave.
            if (paint) paint(paints, thing.rect);
            if (ground) paints.Fill(thing.rect, ground, Rank::Field);
        }
}

} // namespace art::town

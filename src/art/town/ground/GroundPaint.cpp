/*
 * Gathers the coloured shapes of the ground and puts them in order of rank. The helpers turn
 * roads, rectangles and stripes into polygons that all end in Add, which stores each one oriented
 * and with its bounding box. PaintsOf lets the painters fill one list in turn and then sorts it.
 */
#include "art/town/ground/GroundPaint.h"

namespace art::town {

void Paints::Add(const Poly& poly, Color color, Rank rank, int path) {
    all.push_back({Oriented(poly), poly.Box(), color, rank, path});
}

void Paints::Along(const Road& road, float from, float to, Color color, Rank rank, int path) {
    for (const Band& band : BandsAlong(road.line, from, to, road.bridges))
        Add(band.poly, color, rank, path);
}

void Paints::Outline(const Rect& r, float width, Color color) {
    for (const Rect& side : {Rect{r.x0, r.z0, r.x1, r.z0 + width},
                             {r.x0, r.z1 - width, r.x1, r.z1},
                             {r.x0, r.z0, r.x0 + width, r.z1},
                             {r.x1 - width, r.z0, r.x1, r.z1}})
        Fill(side, color, Rank::Line);
}

void Paints::Mow(const Rect& r, int stripes, Rank rank) {
    // Neighbouring stripes compute their common edge from the same i, so no gap opens between
    // them.
    const auto edge = [&](int i) { return Blend(r.x0, r.x1, float(i) / float(stripes)); };
    for (int i = 0; i < stripes; ++i)
        Fill({edge(i), r.z0, edge(i + 1), r.z1}, i % 2 ? 0x96cf68 : 0xa4d977, rank);
}

std::vector<Paint> PaintsOf(const Plan& plan) {
    Paints paints;
    for (const auto paint : {PaintRoads, PaintMarkings, PaintThings, PaintYards, PaintHouses})
        paint(paints, plan);
    // Stable, so within a rank the paint added first stays first, and it is the one that lookups
    // find.
    std::ranges::stable_sort(paints.all, {}, &Paint::rank);
    return std::move(paints.all);
}

} // namespace art::town

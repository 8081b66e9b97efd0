// What the ground is coloured with. Of paints that overlap, the one of the lowest rank shows.
#pragma once
#include "art/town/Plan.h"
#include "art/town/ground/Polygon.h"
#include "math/Color.h"

namespace art::town {

enum class Rank {
    Marking,
    Mended,
    Carriageway,
    Lane,
    Mall,
    Pavement,
    Path,
    Line,
    Field,
    Way,    // to a door
    Border, // round a house
    Yard,
    Verge
};
constexpr float kVerge = 0.5f; // metres

struct Paint {
    Poly poly;
    Rect box;
    Color color;
    Rank rank;
    int path; // the one whose worn edge this is; -1: none
};

class Paints {
public:
    std::vector<Paint> all;

    void Add(const Poly& poly, Color color, Rank rank, int path = -1);
    void Fill(const Rect& r, Color color, Rank rank) { Add(RectPoly(r), color, rank); }
    void Round(Vec2 middle, Vec2 radius, Color color, Rank rank, int corners = 18) {
        Add(Disc(middle, radius, corners), color, rank);
    }
    // Beside the middle of a road, from `from` to `to` metres to its right.
    void Along(const Road& road, float from, float to, Color color, Rank rank, int path = -1);
    void Outline(const Rect& r, float width, Color color);
    void Mow(const Rect& r, int stripes, Rank rank = Rank::Field);
};

void PaintRoads(Paints& paints, const Plan& plan);
void PaintMarkings(Paints& paints, const Plan& plan); // on roads
void PaintThings(Paints& paints, const Plan& plan);   // courts, plazas, car parks
void PaintYards(Paints& paints, const Plan& plan);
void PaintHouses(Paints& paints, const Plan& plan); // round them, and a way from each door

std::vector<Paint> PaintsOf(const Plan& plan); // by rank

} // namespace art::town

// The town's roads, for whoever drives from anywhere to anywhere.
//   for (const RoadNet::Stop& corner : RoadNet::Instance()->Way(here, car.Forward(), there)) ...
#pragma once

#include "core/Manager.h"
#include "math/Vec.h"

Vec3 ClosestOn(Vec3 a, Vec3 b, Vec3 to); // the line between the two

class RoadNet : public ManagerOf<RoadNet> {
public:
    struct Stop {
        Vec3 at;         // in the middle of the road
        float width = 0; // of the road that leads here
    };

    void Add(Vec3 from, Vec3 to, float width); // a straight piece; where two cross, one can turn

    // From the road next to the one place to that next to the other. Turning round costs a detour.
    // Empty: there are no roads.
    std::vector<Stop> Way(Vec3 from, Vec3 heading, Vec3 to) const;

private:
    struct Piece {
        size_t from, to; // corners
        float width;
    };
    struct Place { // on a piece
        size_t piece = 0;
        Vec3 at;
    };
    size_t CornerAt(Vec3 at);
    void Cut(size_t piece, size_t corner);
    Place Nearest(Vec3 to) const;

    std::vector<Vec3> corners_;
    std::vector<Piece> pieces_;
};

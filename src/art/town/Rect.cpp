/*
 * Cuts a hole out of a list of rectangles: each one that the hole reaches into by more than 0.001
 * gives way to up to four pieces round it, the others pass unchanged.
 */
#include "art/town/Rect.h"

namespace art::town {

std::vector<Rect> Without(const std::vector<Rect>& list, const Rect& hole) {
    std::vector<Rect> rest;
    for (const Rect& r : list) {
        if (!r.Meets(hole, -0.001f)) {
            rest.push_back(r);
            continue;
        }
        const float x0 = std::max(r.x0, hole.x0), x1 = std::min(r.x1, hole.x1);
        // The side pieces take the full depth, so the next two span only x0 to x1 and no pieces
        // overlap.
        if (x0 > r.x0) rest.push_back({r.x0, r.z0, x0, r.z1});
        if (x1 < r.x1) rest.push_back({x1, r.z0, r.x1, r.z1});
        if (hole.z0 > r.z0) rest.push_back({x0, r.z0, x1, hole.z0});
        if (hole.z1 < r.z1) rest.push_back({x0, hole.z1, x1, r.z1});
    }
    return rest;
}

} // namespace art::town

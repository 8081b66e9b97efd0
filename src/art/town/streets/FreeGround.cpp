/*
 * Answers whether a plant may stand at a place. The constructor gathers all that is taken, as
 * rectangles with a margin for their kind, and sorts the plan's points into a grid of cells. Has
 * then checks a place against both, and against painted ground and the river, which it asks for
 * each time. The plan and the land are held by reference, so the World must outlive the object.
 */
#include "art/town/streets/FreeGround.h"

#include "art/town/streets/Streets.h"

namespace art::town {

namespace {

// IsByPoint looks only one cell around, so kByPoint must not grow beyond kCell.
constexpr float kCell = 4, kByPoint = 2, kByRiver = 12; // metres

} // namespace

FreeGround::FreeGround(const World& world) : plan_(world.plan), land_(world.land) {
    for (const Point& p : plan_.points) points_[KeyOf(p.at.x, p.at.z)].push_back({p.at.x, p.at.z});
    for (const Thing& thing : plan_.things)
        if (thing.id != "park_lawn") Take(thing.rect, 0.8f);
    for (const Flat& flat : plan_.flats)
        if (flat.IsSlope() || flat.kind == "water bed") Take(flat.rect, 1.2f);
    for (const Pond& pond : plan_.ponds)
        if (pond.kind != "lake") Take(BoxOf(pond.shape), 1);
    for (const Volume& v : plan_.volumes) // where somebody is to walk into one
        if (v.id.find("Trigger") != std::string::npos && v.hi.x - v.lo.x < 25 && v.lo.y < 8)
            Take({v.lo.x, v.lo.z, v.hi.x, v.hi.z});
    TakeHouses();
    TakeFences();
    TakeCoaster();
    TakeVendingMachines();
    Take({286, 12, 296, 137}); // the waterway
    Take({484, 55, 538, 65});  // the footbridge
    Take({-18, 253, 2, 259});  // a car's way into the shop at the tower's foot
}

void FreeGround::TakeHouses() {
    // Goes by the parts, so that the yard of an angled house stays free.
    for (const House& house : plan_.houses)
        for (const Part& part : house.parts) Take(part.rect, house.kind == "tower" ? 3.5f : 2.4f);
}

void FreeGround::TakeFences() {
    // A stretch takes the box round its two ends, so a slanting one takes much more than its line.
    for (const Plan::Fence& fence : plan_.fences)
        for (size_t i = 0; i + 1 < fence.line.size(); ++i)
            Take(BoxOf(std::span(fence.line).subspan(i, 2)), 0.9f);
}

// Where its track is as low as a tree.
void FreeGround::TakeCoaster() {
    const std::vector<Vec3>& track = plan_.coaster;
    // The track is a ring: the last point leads to the first. Ten squares mark each piece, every
    // one reaching 6 m from its point.
    for (size_t i = 0; i < track.size(); ++i)
        for (float t = 0; t < 1; t += 0.1f) {
            const Vec3 p = Blend(track[i], track[(i + 1) % track.size()], t);
            if (p.y < 20) Take({p.x, p.z, p.x, p.z}, 6);
        }
}

void FreeGround::TakeVendingMachines() {
    for (const auto& [x, z, yaw] : kVendingMachines) {
        const Vec3 buyer = Away({x, 0, z}, yaw, 0.9f);
        Take({buyer.x, buyer.z, buyer.x, buyer.z}, 2.2f);
    }
}

FreeGround::Key FreeGround::KeyOf(float x, float z) {
    // Rounds down also below zero. A plain cast would put -1 and 1 into the same cell.
    return {int(std::floor(x / kCell)), int(std::floor(z / kCell))};
}

bool FreeGround::IsByPoint(float x, float z) const {
    for (const float east : {-kCell, 0.f, kCell})
        for (const float north : {-kCell, 0.f, kCell}) {
            const auto cell = points_.find(KeyOf(x + east, z + north));
            if (cell == points_.end()) continue;
            for (const Vec2 p : cell->second)
                if (std::hypot(p.x - x, p.y - z) < kByPoint) return true;
        }
    return false;
}

bool FreeGround::Has(float x, float z, float room) const {
    const auto isIn = [&](const Rect& r) { return r.Has(x, z); };
    const auto isBy = [&](Vec3 p) { return std::hypot(p.x - x, p.z - z) < kByRiver; };
    if (std::ranges::any_of(taken_, isIn) || IsByPoint(x, z) || land_.IsPainted(x, z)) return false;
    // Five places round the middle, 72 degrees apart, so that a plant with some width doesn't hang
    // over painted ground.
    for (int i = 0; i < 5; ++i) {
        const float turn = float(i) * 1.257f;
        if (land_.IsPainted(x + room * std::cos(turn), z + room * std::sin(turn))) return false;
    }
    return std::ranges::none_of(plan_.river, isBy);
}

} // namespace art::town

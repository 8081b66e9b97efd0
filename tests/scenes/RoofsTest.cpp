// Does one stand on roofs where they are drawn?
#include "art/town/Plan.h"
#include "art/town/frame/Frame.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "scenes/Town.h"
#include "scenes/Townscape.h"

#include <set>

using namespace art::town;

namespace {

// Compares what is drawn of the town's houses with what physics rays hit. The fixture builds the
// plan and the town from the same texts, and TopsOf lays a house's shell cells on a half-metre
// grid, keeping the highest upward face at a spot. The tests then cast rays on the ground layer:
// down onto the roofs, down onto whatever juts out low beyond the walls, and up at the ceilings.
// The first two match cells to houses by id, while the third needs only the rooms of the plan.
class Roofs : public TownTest {
protected:
    static constexpr float kStep = 0.5f;

    // How high a house is at each spot, as one looks down on it; steep faces are none.
    std::map<std::pair<int, int>, float> TopsOf(const House& house) const {
        std::map<std::pair<int, int>, float> tops;
        const Rect all = house.Bounds();
        for (const Cell& cell : town.cells)
            if (cell.kind == Cell::Shell && cell.building == house.id) {
                const art::Mesh& mesh = cell.mesh[Solid];
                for (const auto list : {art::Mesh::Near, art::Mesh::Both})
                    for (size_t i = 0; i < mesh.lists[list].size(); i += 3) {
                        const auto at = [&](size_t k) {
                            return mesh.vertices[mesh.lists[list][i + k]].pos;
                        };
                        Draw(tops, all, at(0), at(1), at(2));
                    }
            }
        return tops;
    }

    const Texts texts = TownTexts();
    const Plan plan{texts.plan, texts.timetables};
    const art::town::Town town = Build(texts);

private:
    static void Draw(std::map<std::pair<int, int>, float>& tops, const Rect& all, Vec3 a, Vec3 b,
                     Vec3 c) {
        const Vec3 normal = Cross(b - a, c - a);
        // The normal's share of y is the cosine of the slope, so faces steeper than about 66
        // degrees are dropped, and so are those that look down.
        if (normal.y < 0.4f * Length(normal)) return;
        const Vec3 lo = Min(a, Min(b, c)), hi = Max(a, Max(b, c));
        // Spots are whole multiples of kStep, so triangles that meet agree on the same keys. With
        // lo.x at 1.2 the quotient is 2.4, i starts at 3, and the first spot lies at 1.5 metres.
        for (int i = int(std::ceil(lo.x / kStep)); float(i) * kStep <= hi.x; ++i)
            for (int k = int(std::ceil(lo.z / kStep)); float(k) * kStep <= hi.z; ++k) {
                const float x = float(i) * kStep, z = float(k) * kStep;
                const auto isInside = [&](Vec3 p, Vec3 q) {
                    // For a face that looks up this is positive on the inner side of each edge.
                    // Zero counts as inside, so a spot on an edge shared by two triangles is not
                    // lost between them.
                    return (q.z - p.z) * (x - p.x) - (q.x - p.x) * (z - p.z) >= 0;
                };
                if (!all.Has(x, z) || !isInside(a, b) || !isInside(b, c) || !isInside(c, a))
                    continue;
                // The plane through a, solved for y: the normal is at right angles to every way
                // from a to a point of the face.
                const float y = a.y - (normal.x * (x - a.x) + normal.z * (z - a.z)) / normal.y;
                // A new spot starts with its own height and not with 0, so roofs below zero are
                // kept right as well. A known one keeps its old height until the next line
                // compares the two.
                float& top = tops.try_emplace({i, k}, y).first->second;
                top = std::max(top, y);
            }
    }
};

TEST_F(Roofs, AreSolidWhereTheyAreDrawn) {
    int sound = 0;
    for (const House& house : plan.houses) {
        int spots = 0, off = 0;
        float worst = 0;
        Vec3 where;
        std::string on;
        for (const auto& [spot, y] : TopsOf(house)) {
            if (y < house.ground + 2) continue;
            const Vec3 at{float(spot.first) * kStep, y, float(spot.second) * kStep};
            // The ray starts 3 metres above the drawing, so that a collider that is too high is
            // noticed as well as one that is too low. A miss counts as 99 metres too low, which
            // makes it both off and the worst.
            const auto hit =
                game.physics.Raycast(at + Vec3{0, 3, 0}, {0, -1, 0}, 200, {.mask = Layer::kGround});
            const float by = hit ? hit->point.y - y : -99;
            ++spots;
            off += std::abs(by) > 0.25f;
            if (std::abs(by) > std::abs(worst)) {
                worst = by, where = at;
                on = hit ? hit->collider->object->name : "nothing";
            }
        }
        // Ornaments on top need not hold anybody.
        sound += off * 5 <= spots;
        // One spot in five may be off: 2 of 10 pass, 3 of 10 do not. A house without spots passes,
        // as both sides are 0.
        EXPECT_LE(off * 5, spots) << house.id << ": " << off << " of " << spots
                                  << " spots, worst by " << worst << " at " << where.x << ' '
                                  << where.y << ' ' << where.z << " on " << on;
    }
    std::printf("%d of %zu houses\n", sound, plan.houses.size());
}

// Whoever parks with their back to a house sees no awning from within.
TEST_F(Roofs, AreSolidOverDoorsAndShopWindows) {
    constexpr float kLow = 2, kHigh = 5, kBeside = 0.3f, kOrnament = 0.3f; // metres
    const std::set<std::string> kinds{"house", "home", "shop", "apartments", "hospital"};
    for (const Cell& cell : town.cells) {
        if (cell.kind != Cell::Shell) continue;
        const House& house = plan.FindHouse(cell.building);
        if (!kinds.contains(house.kind)) continue;
        const art::Mesh& mesh = cell.mesh[Solid];
        const auto& corners = mesh.lists[art::Mesh::Both];
        float hollow = 0; // square metres
        Vec3 where;
        for (size_t i = 0; i < corners.size(); i += 3) {
            const auto at = [&](size_t k) { return mesh.vertices[corners[i + k]].pos; };
            const Vec3 middle = (at(0) + at(1) + at(2)) / 3;
            // Half the y of the cross product is the area as seen on the ground, with a sign.
            // Faces that look down come out negative and are dropped by the next check.
            const float area = Cross(at(1) - at(0), at(2) - at(0)).y / 2; // from above
            // What remains is at least 0.15 square metres, has its middle 2 to 5 metres above the
            // house's ground, and lies beyond all parts of the house.
            if (area < kOrnament / 2 || middle.y < house.ground + kLow ||
                middle.y > house.ground + kHigh ||
                std::ranges::any_of(house.parts, [&](const Part& part) {
                    return part.rect.Has(middle.x, middle.z, kBeside);
                }))
                continue;
            // From 0.3 above the middle to 0.3 below it, so a floor or a roof further off does not
            // pass for the awning.
            if (game.physics.Raycast(middle + Vec3{0, 0.3f, 0}, {0, -1, 0}, 0.6f,
                                     {.mask = Layer::kGround}))
                continue;
            hollow += area;
            where = middle;
        }
        // The place named is that of the last hollow triangle, while the area is the sum over the
        // whole cell.
        EXPECT_LT(hollow, kOrnament)
            << house.id << " at " << where.x << ' ' << where.y << ' ' << where.z;
    }
}

// Between a ceiling and the roof above it a view would find the house open.
TEST_F(Roofs, CeilingsAreSolidWhereTheyAreDrawn) {
    // Lift and stairs need holes in the ceilings, so spots over them are left out.
    std::vector<Rect> shafts{LiftHole(plan)};
    for (const Stairs& stairs : plan.stairs) shafts.push_back(StairHole(stairs));
    for (const art::town::Room& room : plan.rooms) {
        if (room.id == "roof") continue;
        int open = 0;
        // Spots are a metre apart and begin half a metre from the wall: a room from 0 to 4 is
        // tried at 0.5, 1.5, 2.5 and 3.5. The ray starts 0.5 below the ceiling and ends 0.05 above
        // it, so the floor of a storey further up cannot stand in for a missing ceiling.
        for (float x = room.rect.x0 + 0.5f; x < room.rect.x1 - 0.2f; ++x)
            for (float z = room.rect.z0 + 0.5f; z < room.rect.z1 - 0.2f; ++z)
                if (std::ranges::none_of(shafts, [&](const Rect& r) { return r.Has(x, z, 0.1f); }))
                    open += !game.physics.Raycast({x, room.y1 - 0.5f, z}, {0, 1, 0}, 0.55f,
                                                  {.mask = Layer::kGround});
        EXPECT_EQ(open, 0) << room.id;
    }
}

} // namespace

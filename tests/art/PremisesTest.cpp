/*
 * Builds the town from its plan and again with every building moved by the same step, then expects
 * what is in the buildings to have moved along. Both lists are gathered in the same order and
 * compared by index, so a thing that is lost or changes its place in the order fails too.
 */
#include "art/town/Town.h"
#include "engine/Data.h"

#include <nlohmann/json.hpp>

namespace art::town {

namespace {

using nlohmann::json;

constexpr Vec3 kBy{3, 5, -2}; // up into the air, where nothing is in the way

std::string WithMovedBuildings(const std::string& text) {
    json plan = json::parse(text);
    for (json& building : plan["buildings"]) {
        json& at = building["at"];
        // A building at 10, 0, 4 goes to 13, 5, 2.
        at = {double(at[0]) + kBy.x, double(at[1]) + kBy.y, double(at[2]) + kBy.z};
    }
    return plan.dump();
}

struct Thing {
    std::string name;
    Vec3 at;
};

std::vector<Thing> InBuildings(const std::string& plan) {
    const Town town = Build({plan, ReadData("town/timetables.json"), ReadData("props.txt"), ""});
    std::vector<Thing> things;
    for (const auto list :
         {&Town::seats, &Town::beds, &Town::lecterns, &Town::boards, &Town::counters})
        for (const Spot& spot : town.*list)
            if (town.contents.corners.contains(spot.room)) things.push_back({spot.id, spot.at});
    for (const Mover& mover : town.movers)
        if (!mover.building.empty()) things.push_back({mover.id, mover.nodes[0].at});
    for (const RoomBox& room : town.rooms) things.push_back({room.id, room.lo});
    for (const Ornament& thing : town.contents.ornaments) things.push_back({thing.path, thing.at});
    return things;
}

} // namespace

TEST(Premises, TakeAlongWhatIsInThem) {
    const std::string plan = ReadData("town/town.json");
    const std::vector<Thing> before = InBuildings(plan),
                             after = InBuildings(WithMovedBuildings(plan));
    ASSERT_EQ(before.size(), after.size());
    for (size_t i = 0; i < before.size(); ++i) {
        EXPECT_EQ(before[i].name, after[i].name);
        EXPECT_LT(Distance(before[i].at + kBy, after[i].at), 0.01f) << before[i].name;
    }
}

} // namespace art::town

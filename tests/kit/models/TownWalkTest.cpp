// Can everything in the town be reached on foot, as the game's people walk?
#include "art/town/Plan.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/Layers.h"
#include "kit/models/TownPieces.h"

using namespace art::town;

namespace {

// Unit direction on the ground for a yaw in degrees: 0 points along +z, 90 along +x.
Vec3 WayTo(float yaw) { return {std::sin(Rad(yaw)), 0, std::cos(Rad(yaw))}; }

class TownWalkSlow : public testing::Test {
protected:
    // Search radius for ground around a probed spot. The outer ring in IsReached is drawn in by as
    // much, so with a reach of 1.6 the probes lie at most 1 m away and the ground found at most
    // 1.6.
    static constexpr float kNear = 0.6f;

    // The town is copied before AddTown takes it over, because the tests still read its points,
    // seats, beds and movers. Each stop of a mover adds a start 2.2 m to the -z side of its first
    // node, so a floor counts as reached if one can walk there from the lift.
    TownWalkSlow() {
        Town built = Build(texts);
        town = built;
        AddTown(game.world.Add("Town"), std::move(built));
        game.world.Add("Ground").Add<NavGround>([](NavGround& g) { g.Layers = Layer::kGround; });
        for (const Mover& mover : town.movers)
            for (const float floor : mover.stops) // one steps out of the lift
                starts.push_back({mover.nodes[0].at.x, floor, mover.nodes[0].at.z - 2.2f});
    }

    // One complete path to any of the starts is enough; a partial one does not count.
    bool IsReached(Vec3 ground) const {
        return std::ranges::any_of(starts, [&](Vec3 start) {
            return game.navigation.PathBetween(ground, start).status == NavStatus::Complete;
        });
    }
    // Some ground within so many metres is enough.
    bool IsReached(Vec3 place, float reach) const {
        // Tries the place itself, then twelve directions on each of two rings. With a reach of
        // kNear the last ring shrinks to the place again.
        for (const float away : {0.f, reach / 2, reach - kNear})
            for (float turn = 0; turn < (away > 0 ? 360 : 1); turn += 30) {
                const auto ground = game.navigation.Nearest(place + WayTo(turn) * away, kNear);
                if (ground && IsReached(*ground)) return true;
            }
        return false;
    }
    void Expect(Vec3 place, float reach, const std::string& name) const {
        EXPECT_TRUE(IsReached(place, reach)) << name;
    }
    bool IsEntered(const Room& room) const;
    void ExpectStairs() const;
    void ExpectWaysToSchool() const;

    // The order of these members matters: plan reads texts, and starts asks plan for a point.
    const Texts texts{ReadData("town/town.json"), ReadData("town/timetables.json"),
                      ReadData("props.txt"), ""};
    const Plan plan{texts.plan, texts.timetables};
    Town town;
    Game game;
    std::vector<Vec3> starts{{82, 0, 20}, plan.FindPoint("WarpPointMomogumiInside").at};
};

// Tries fifteen spots at floor height, the middle first, so furniture in one place does not make a
// room count as closed.
bool TownWalkSlow::IsEntered(const Room& room) const {
    const Rect& r = room.rect;
    for (const float x : {0.5f, 0.2f, 0.8f})
        for (const float z : {0.5f, 0.2f, 0.35f, 0.65f, 0.8f})
            if (IsReached({r.x0 + r.Width() * x, room.y0, r.z0 + r.Depth() * z}, kNear))
                return true;
    return false;
}

void TownWalkSlow::ExpectStairs() const {
    for (const Stairs& s : plan.stairs) {
        const Vec3 way = WayTo(s.yaw), middle{s.rect.Middle().x, 0, s.rect.Middle().y};
        // Half the length along the climb: the depth if the stairs run along z, otherwise the
        // width.
        const float half = (std::abs(way.z) > 0.5f ? s.rect.Depth() : s.rect.Width()) / 2;
        // Measured back from the middle, like the foot. With half = 3 and a run of 4 it is -1.5,
        // which is half a metre past the last step. Stairs that turn back end beside their foot
        // instead.
        const float top = s.back ? half - 0.3f : half - s.run - 0.5f;
        Expect(middle - way * half + Vec3{0, s.y0, 0}, 1.6f, "foot of " + s.id);
        Expect(middle - way * top + Vec3{0, s.y1, 0}, 1.6f, "top of " + s.id);
    }
}

void TownWalkSlow::ExpectWaysToSchool() const {
    int homes = 0;
    for (const House& house : plan.houses) {
        constexpr std::string_view kinds[] = {"house", "home", "apartments", "tower"};
        // Only dwellings have to lead to the classrooms; the count below keeps the test from
        // passing when no kind matches.
        if (std::ranges::find(kinds, house.kind) == std::end(kinds)) continue;
        ++homes;
        const Door& door = house.entrances[0];
        // The path begins 1.2 m in front of the first entrance, so a dwelling needs at least one.
        const Vec3 outside = Vec3{door.x, house.ground, door.z} + WayTo(door.yaw) * 1.2f;
        for (const char* room :
             {"Room_1_1", "Room_1_2", "Room_2_1", "Room_2_2", "Room_3_1", "Room_3_2"})
            EXPECT_EQ(game.navigation.PathBetween(outside, plan.FindPoint(room).at).status,
                      NavStatus::Complete)
                << house.id << " to " << room;
    }
    EXPECT_GT(homes, 50);
}

bool IsInTheAir(const std::string& point) { // or on the water, on walls, on tracks
    constexpr const char* parts[] = {"UFO",           "JetCoaster", "MovePoints",
                                     "GaAI",          "Itagaki",    "SwanS[",
                                     "YakuzaWeapons", "KyudoMato",  "MomogumiPoints["};
    // A part may stand anywhere in the id, not just at its start.
    return std::ranges::any_of(parts, [&](auto part) { return point.find(part) != point.npos; });
}

TEST_F(TownWalkSlow, LeadsEverywhere) {
    // The roof is left out here and probed at a fixed spot below.
    for (const Room& room : plan.rooms)
        EXPECT_TRUE(room.id == "roof" || IsEntered(room)) << room.id;
    Expect({82, 10.7f, 95}, 1, "the roof of the school");
    ExpectStairs();
    for (const Spot& point : town.points)
        if (!IsInTheAir(point.id) && !(point.id.starts_with("Kyodan") && point.at.z == 80))
            Expect(point.at, 1.4f, "point " + point.id);
    // Nobody can stand on the seat or bed itself, so ground beside it will do, a little farther
    // off for beds.
    for (const Spot& seat : town.seats) Expect(seat.at, 1.3f, "seat " + seat.id);
    for (const Spot& bed : town.beds) Expect(bed.at, 1.9f, "bed " + bed.id);
    ExpectWaysToSchool();
}

} // namespace

// Can everything in the town be reached on foot, as the game's people walk?
#include "art/town/Plan.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "scenes/Town.h"
#include "scenes/Townscape.h"
#include "world/water/Water.h"

using namespace art::town;

namespace {

// A yaw of 0 points along +z and 90 along +x, so WayTo(90) is about {1, 0, 0}. The result is level
// and one unit long, which lets callers multiply it by metres.
Vec3 WayTo(float yaw) { return {std::sin(Rad(yaw)), 0, std::cos(Rad(yaw))}; }

// A place counts as reached when a complete path joins ground near it to one of the starts. The
// members depend on their order: plan reads texts, town is built from texts, and starts asks plan
// for a point. Only then does the constructor's body add the lift stops.
class TownWalkSlow : public TownTest {
protected:
    static constexpr float kNear = 0.6f;

    TownWalkSlow() {
        // Each stop becomes a start of its own, 2.2 m towards -z from the first node and at the
        // height of that floor. A floor that is joined to the rest only by the lift therefore
        // still counts.
        for (const Mover& mover : town.movers)
            for (const float floor : mover.stops) // one steps out of the lift
                starts.push_back({mover.nodes[0].at.x, floor, mover.nodes[0].at.z - 2.2f});
    }

    bool IsReached(Vec3 ground) const {
        // One start is enough, but the path must be Complete; one that merely gets close does not
        // count.
        return std::ranges::any_of(starts, [&](Vec3 start) {
            return game.navigation.PathBetween(ground, start).status == NavStatus::Complete;
        });
    }
    // Some ground within so many metres is enough.
    bool IsReached(Vec3 place, float reach) const {
        // Tries the place itself once, then twelve directions 30 degrees apart on two rings. The
        // outer ring stops kNear short because the search for ground adds that much again: a reach
        // of 1.4 gives rings at 0.7 and 0.8 m, and 0.8 + 0.6 is 1.4.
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
    std::optional<RayHit> GroundBelow(Vec3 point) const {
        return game.physics.Raycast(point, {0, -1, 0}, 400, {.mask = Layer::kGround});
    }
    // The sphere spans 0.7 to 1.3 m above the feet, so level ground under them does not count as a
    // wall.
    bool IsInWall(Vec3 feet) const { // there is no room for a body
        return !game.physics.OverlapSphere(feet + Vec3{0, 1, 0}, 0.3f, {.mask = Layer::kGround})
                    .empty();
    }
    RigidBody& AddFaller();
    bool IsEntered(const art::town::Room& room) const;
    void ExpectStairs() const;
    std::vector<Spot> Doorsteps() const;

    const Texts texts = TownTexts();
    const Plan plan{texts.plan, texts.timetables};
    const Town town = Build(texts);
    std::vector<Vec3> starts{{82, 0, 20}, plan.FindPoint("WarpPointMomogumiInside").at};
};

// The centre lies at half the height, so the object's position is that of the feet. The body is
// fetched only after the controller has been added, since nothing here adds one directly.
RigidBody& TownWalkSlow::AddFaller() {
    Object& faller = game.world.Add("faller");
    faller.SetLayer(Layer::Player);
    faller.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
        capsule.Radius = 0.25f;
        capsule.Height = 1.6f;
        capsule.Center = {0, 0.8f, 0};
    });
    faller.Add<CharacterController>();
    return *faller.Get<RigidBody>();
}

// Tries the middle first and then fourteen other spots at fixed shares of the width and depth, so
// furniture on one spot does not close the room. The first success ends the search.
bool TownWalkSlow::IsEntered(const art::town::Room& room) const {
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
        // The length is taken along the way of the stairs: at a yaw of 0 or 180 that is the depth,
        // at 90 the width.
        const float half = (std::abs(way.z) > 0.5f ? s.rect.Depth() : s.rect.Width()) / 2;
        // Measured back from the middle. Stairs that turn back end 0.3 m from the edge where they
        // began; the others end half a metre past their run. With half = 3 and run = 4, top is
        // -1.5, which is 1.5 m beyond the middle.
        const float top = s.back ? half - 0.3f : half - s.run - 0.5f;
        Expect(middle - way * half + Vec3{0, s.y0, 0}, 1.6f, "foot of " + s.id);
        Expect(middle - way * top + Vec3{0, s.y1, 0}, 1.6f, "top of " + s.id);
    }
}

// Takes the first entrance of each dwelling and steps 1.2 m out of it. The check on the number
// matters because with an empty list the walk to the classrooms would pass without a single
// walker.
std::vector<Spot> TownWalkSlow::Doorsteps() const {
    std::vector<Spot> steps;
    for (const House& house : plan.houses) {
        constexpr std::string_view kinds[] = {"house", "home", "apartments", "tower"};
        if (std::ranges::find(kinds, house.kind) == std::end(kinds)) continue;
        const Door& door = house.entrances[0];
        steps.push_back({house.id, Vec3{door.x, house.ground, door.z} + WayTo(door.yaw) * 1.2f});
    }
    EXPECT_GT(steps.size(), 50u);
    return steps;
}

// Matches a part anywhere in the name, with case. A new point whose name contains one of these is
// left out of the walk as well.
bool IsInTheAir(const std::string& point) { // or on the water, on walls, on tracks
    constexpr const char* parts[] = {
        "UFO",           "JetCoaster", "MovePoints",      "GaAI",      "Itagaki", "SwanS[",
        "YakuzaWeapons", "KyudoMato",  "MomogumiPoints[", "Lane_near", "Lane_far"};
    return std::ranges::any_of(parts, [&](auto part) { return point.find(part) != point.npos; });
}

TEST_F(TownWalkSlow, LeadsEverywhere) {
    for (const art::town::Room& room : plan.rooms)
        EXPECT_TRUE(room.id == "roof" || IsEntered(room)) << room.id;
    Expect({82, 10.7f, 95}, 1, "the roof of the school");
    ExpectStairs();
    for (const Spot& point : town.points)
        if (!IsInTheAir(point.id) && !(point.id.starts_with("Kyodan") && point.at.z == 80))
            Expect(point.at, 1.4f, "point " + point.id);
    for (const Spot& seat : town.seats) Expect(seat.at, 1.3f, "seat " + seat.id);
    for (const Spot& bed : town.beds) Expect(bed.at, 1.9f, "bed " + bed.id);
}

// Six walkers start on the same doorstep, one for each classroom, so more than 50 homes give over
// 300 of them at once. This tries crowding as well as paths.
TEST_F(TownWalkSlow, FromEveryHomeOneArrivesInEveryClassroom) {
    std::vector<std::pair<NavAgent*, Vec3>> walkers;
    for (const Spot& home : Doorsteps())
        for (const char* room : {"1_1", "1_2", "2_1", "2_2", "3_1", "3_2"}) {
            Object& walker = game.world.Add(home.id + " to " + room, home.at);
            NavAgent& agent = walker.Add<NavAgent>();
            agent.Speed = 2.8f;
            // The goal is kept beside the agent because arrival is judged here, by a distance
            // below 1 m, and not by what the agent reports.
            walkers.push_back({&agent, plan.FindPoint(std::string("Room_") + room).at});
            agent.SetDestination(walkers.back().second);
        }
    // Who is there makes room for the others.
    const auto leavesOnArrival = [](const std::pair<NavAgent*, Vec3>& walker) {
        Object& object = *walker.first->object;
        if (Distance(object.Position(), walker.second) < 1) object.SetActive(false);
        return !object.IsOwnActive();
    };
    // Up to 400 seconds in steps of a thirtieth. Only the navigation is advanced, not the whole
    // game, and whoever is still in the list afterwards has failed.
    for (int frame = 0; frame < 400 * 30 && !walkers.empty(); ++frame) {
        game.navigation.Advance(1 / 30.f);
        std::erase_if(walkers, leavesOnArrival);
    }
    for (const auto& [agent, goal] : walkers) {
        const Vec3 at = agent->object->Position();
        ADD_FAILURE() << agent->object->name << " ends at " << at.x << ' ' << at.y << ' ' << at.z;
    }
}

TEST_F(TownWalkSlow, TheRiverIsCrossedByABridge) {
    const NavPath path = game.navigation.PathBetween({82, 0, 20}, plan.FindPoint("warp.farm").at);
    ASSERT_EQ(path.status, NavStatus::Complete);
    // Looks for the first corner east of x = 505 and blends z between it and the corner before.
    // From (500, 450) to (510, 456) the share is 0.5 and z is 453. The step back needs an earlier
    // corner, which the start at x = 82 is meant to provide.
    const auto east = std::ranges::find_if(path.corners, [](Vec3 at) { return at.x > 505; });
    ASSERT_NE(east, path.corners.end());
    const Vec3 west = east[-1];
    const float z = Blend(west.z, east->z, (505 - west.x) / (east->x - west.x));
    EXPECT_TRUE(std::abs(z - 453) < 8 || std::abs(z - 60) < 1.3f) << z;
}

TEST_F(TownWalkSlow, NobodyWalksOverBenches) {
    int benches = 0;
    for (const Spot& seat : town.seats)
        if (seat.id.starts_with("bench.")) {
            const Vec3 ahead = WayTo(seat.yaw) * 0.8f;
            // The ray runs from 0.8 m before the seat to 0.8 m behind it and has to be stopped on
            // the way.
            EXPECT_FALSE(game.navigation.Ray(seat.at + ahead, seat.at - ahead).isFree) << seat.id;
            ++benches;
        }
    // Without this the test would also pass if no seat had such a name.
    EXPECT_GT(benches, 100);
}

// As large as a pupil and as fast as after a fall from a roof.
TEST_F(TownWalkSlow, NobodyFallsThroughTheGround) {
    constexpr int kBodies = 500, kRounds = 200;
    game.world.Find("People")->SetActive(false);
    // The bodies ignore each other, so several may be dropped on one spot and none rests on
    // another.
    game.physics.IgnoreLayers(Layer::Player, Layer::Player, true);
    std::vector<RigidBody*> bodies;
    for (int i = 0; i < kBodies; ++i) bodies.push_back(&AddFaller());
    const Rect land = plan.bounds.Grown(-2);
    for (int round = 0; round < kRounds && !HasFailure(); ++round) {
        for (RigidBody* body : bodies) {
            // Draws again while the spot is inside a wall. A spot without any ground ends the loop
            // too and fails the assertion below.
            std::optional<RayHit> ground;
            do
                ground = GroundBelow({game.random.Range(land.x0, land.x1), 250,
                                      game.random.Range(land.z0, land.z1)});
            while (ground && IsInWall(ground->point));
            ASSERT_TRUE(ground);
            Vec3 at = ground->point;
            // Under water the drop starts from the height of the surface instead of from the
            // bottom.
            if (const auto* water = ::Water::At(at + Vec3{0, 0.05f, 0})) at.y = water->FogHeight;
            body->object->SetPosition(at + Vec3{0, game.random.Range(0.2f, 0.7f), 0});
            body->SetVelocity({0, -15, 0});
        }
        // At 15 m/s six frames are enough for about 3 m, far more than the 0.7 m at most that
        // separates a body from the ground.
        Frames(6);
        for (const RigidBody* body : bodies) {
            const Vec3 at = body->Position();
            // The ray starts 0.3 m above the body, so one that has sunk in a little still finds
            // its ground, while one that fell through finds none.
            EXPECT_TRUE(GroundBelow(at + Vec3{0, 0.3f, 0})) << at.x << ' ' << at.y << ' ' << at.z;
        }
    }
}

} // namespace

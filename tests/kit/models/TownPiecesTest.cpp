/*
 * Checks that pieces of a town work once they are objects in a game: they are drawn, can be stood
 * on, have doors that open and stairs that can be climbed. The first test builds a part of the
 * real town and probes it with rays; the others use small scenes made by hand, one for the trees
 * that turn round near the camera and one for finding a way up a house.
 */
#include "kit/models/TownPieces.h"

#include "art/town/Rect.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Opening.h"
#include "kit/models/RoundTrees.h"

namespace town = art::town;

TEST(TownPieces, CanBeSeenWalkedOnAndOpened) {
    Game game;
    town::Town piece = town::BuildPiece(
        {ReadData("town/town.json"), ReadData("town/timetables.json"), ReadData("props.txt"), ""},
        {-20, 60, 180, 180});
    // AddTown takes the piece by move, so a copy is kept for the seats and the triangle count.
    const town::Town plan = piece;
    AddTown(game.world.Add("Town"), std::move(piece));
    game.Advance(0.02f);

    size_t triangles = 0;
    for (const MeshRenderer* part : game.world.FindAll<MeshRenderer>())
        if (!part->object->GetAbove<Opening>() && part->SharedMaterial()->look != Look::Halo)
            triangles += part->Mesh()->Triangles();
    EXPECT_GT(triangles, 10'000u);
    EXPECT_LE(triangles, plan.Triangles());

    ASSERT_GT(plan.seats.size(), 50u);
    for (const town::Spot& seat : plan.seats) {
        // The ray runs from 0.1 above the seat's place to 0.2 below it, so a floor slightly off
        // still counts.
        const auto floor = game.physics.Raycast(seat.at + Vec3{0, 0.1f, 0}, {0, -1, 0}, 0.3f);
        EXPECT_TRUE(floor) << seat.id;
    }
    // A line through the middle of a closed leaf, 0.3 to either side. Its ends are stored and do
    // not turn with the door, so the same line can be tried again once it is open; hitting
    // something else then does no harm.
    struct Panel {
        const Collider* collider;
        Vec3 from, to;
        bool IsInTheWay() const {
            const auto hit = Game::Instance().physics.Linecast(from, to);
            return hit && hit->collider == collider;
        }
    };
    std::vector<Panel> panels;
    for (const Opening* door : game.world.FindAll<Opening>())
        for (const Ref<Object>& leaf : {door->DoorL, door->DoorR})
            if (const Collider* panel = leaf ? leaf->GetBelow<Collider>() : nullptr) {
                const Vec3 middle = panel->Bounds().Center(), way = leaf->Forward() * 0.3f;
                panels.push_back({panel, middle - way, middle + way});
                EXPECT_TRUE(panels.back().IsInTheWay()) << door->Id;
            }
    EXPECT_GT(panels.size(), 20u);
    for (Opening* door : game.world.FindAll<Opening>()) door->SetOpen(1);
    game.Advance(0.04f);
    for (const Panel& panel : panels) EXPECT_FALSE(panel.IsInTheWay());
}

TEST(TownPieces, OnlyTreesNearTheEyeAreRound) {
    Game game;
    Object &wood = game.world.Add("Wood"), &eye = game.world.Add("Eye");
    eye.Add<Camera>();
    wood.Add<RoundTrees>([](RoundTrees& round) {
        round.Leaves = std::make_shared<Material>("leaves");
        round.Trees = {{.at = {0, 0, 10}, .size = 2}, {.at = {0, 0, 500}}};
        round.Kinds.emplace_back().Ball({0, 3, 0}, Vec3{1}, 6, 4);
    });
    // Gives the middle of the round trees, or zero when none are drawn.
    const auto grove = [&](float z) {
        eye.SetPosition({0, 0, z});
        game.Advance(0.02f);
        const auto* trees = wood.GetBelow<MeshRenderer>();
        return trees ? trees->WorldBounds().Center() : Vec3{0};
    };
    // The ball's centre is 3 up, so the tree of size 2 has it at 6 and the other at 3. From 250
    // the trees are 240 and 250 away, and neither is round.
    EXPECT_LT(Distance(grove(0), {0, 6, 10}), 0.1f);
    EXPECT_LT(Distance(grove(490), {0, 3, 500}), 0.1f);
    EXPECT_EQ(grove(250), Vec3{0});
}

TEST(TownPieces, OneFitsBetweenTwoFlightsOfStairs) {
    using town::Collider;
    // Half sizes: the lower ramp climbs from 0 to 1.65 between z = -2.2 and 2.2, where the landing
    // begins with its top at 1.65. The upper ramp starts at 3.3, right above the lower one, so the
    // way up has to fit between them.
    const Vec3 flight{1.3f, 0.825f, 2.2f};
    town::Town house;
    house.colliders = {{.kind = Collider::Box, .at = {0, -0.5f, 0}, .half = {9, 0.5f, 9}},
                       {.kind = Collider::Ramp, .at = {0, 0.825f, 0}, .half = flight},
                       {.kind = Collider::Box, .at = {0, 1.55f, 3.5f}, .half = {1.3f, 0.1f, 1.3f}},
                       {.kind = Collider::Ramp, .at = {0, 4.125f, 0}, .half = flight}};
    for (Collider& collider : house.colliders) collider.layer = town::Layer::Ground;
    Game game;
    AddTown(game.world.Add("House"), std::move(house));
    // Comes after the house, because the path is asked for at once, without a step of the game in
    // between.
    game.world.Add("Ground").Add<NavigationBuilder>();
    const NavPath up = game.navigation.PathBetween({0, 0, -5}, {0, 1.65f, 3.5f});
    EXPECT_EQ(up.status, NavStatus::Complete);
}

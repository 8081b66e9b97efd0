/*
 * Checks that a pool hands returned objects out again as good as new, survives the death of one at
 * rest and keeps none for a deleted template, and that a table of surfaces is read from the top.
 */
#include "kit/services/ObjectPool.h"

#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/objects/World.h"
#include "kit/services/Surfaces.h"

#include <gtest/gtest.h>

namespace {

TEST(ObjectPool, ThingsAreUsedAgainAndMayEndElsewhere) {
    Game game;
    Object& arrow = game.world.Templates().Add("Arrow");
    Object& first = ObjectPool::Take(arrow, {1, 0, 0});
    ObjectPool::Return(first);
    EXPECT_FALSE(first.IsActive());
    // A change made at rest must be gone after the next Take: the scale is back at 1.
    first.SetLocalScale(Vec3{3});
    EXPECT_EQ(&ObjectPool::Take(arrow, {2, 0, 0}), &first);
    EXPECT_TRUE(first.IsActive());
    EXPECT_EQ(first.Position(), Vec3(2, 0, 0));
    EXPECT_EQ(first.LocalScale(), Vec3{1});

    Object& target = game.world.Add("Target");
    Object& stuck = ObjectPool::Take(arrow, {});
    ObjectPool::Return(stuck);
    // Returned twice and then destroyed along with its new parent, it must not be handed out
    // again.
    ObjectPool::Return(stuck);
    stuck.SetParent(&target);
    target.DestroyNow();
    Object& next = ObjectPool::Take(arrow, {});
    EXPECT_TRUE(next.IsActive());

    // Delete ends the resting arrow by the next frame. The flying one lives on until it is
    // returned, and then goes too instead of being kept.
    const Ref<Object> resting = ObjectPool::Take(arrow, {}), flying = next;
    ObjectPool::Return(*resting);
    ObjectPool::Delete(arrow);
    game.Advance(0.02f);
    EXPECT_FALSE(resting);
    EXPECT_TRUE(flying);
    ObjectPool::Return(*flying);
    game.Advance(0.02f);
    EXPECT_FALSE(flying);
}

TEST(Surfaces, TheFirstRowThatFitsCounts) {
    // The first row names no tag, so it fits Wood as well, for either of its two hitters. The
    // second names no hitter and so catches Sword before the third row can.
    const Surfaces surfaces(Table("surfaces.tsv", "tag\thitter\tdecal\tdust\tspark\tsound\n"
                                                  "\tWater Rain\t\t\t\tDrip\n"
                                                  "Wood\t\t\t\t\tKnock\n"
                                                  "Wood\tSword\t\t\t\tnever\n"));
    EXPECT_EQ(surfaces.Find("Wood", "Water")->sound, "Drip");
    EXPECT_EQ(surfaces.Find("Wood", "Rain")->sound, "Drip");
    EXPECT_EQ(surfaces.Find("Wood", "Sword")->sound, "Knock");
    EXPECT_EQ(surfaces.Find("Straw", "Sword"), nullptr);
}

} // namespace

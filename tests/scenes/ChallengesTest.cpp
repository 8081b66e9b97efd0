// The prank bombs on the vacant lot, and the archery range.
#include "Town.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "engine/objects/World.h"
#include "events/challenges/JiraiEventManager.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Projectile.h"

namespace {

using Challenges = TownTest;

bool Has(Trophy::ID trophy) { return TrophyManager::Instance()->MissionCheck(trophy); }

TEST_F(Challenges, TheLastPrankBombPaysAndNewOnesLieThereTheNextDay) {
    const auto& bombs = JiraiEventManager::Instance()->Jirais1;
    const auto left = [&] {
        return std::ranges::count_if(bombs, [](const auto& bomb) { return bomb->IsActive(); });
    };
    ASSERT_EQ(bombs.size(), 30u);
    // Starts 1.5 short of the first bomb and faces it along x, so that the short walk leads onto
    // it.
    Put(bombs[0]->Position() - Vec3{1.5f, 0, 0}, 90);
    EXPECT_EQ(left(), 30);
    Walk(1);
    EXPECT_EQ(left(), 29) << "stepped on one";
    bombs[1]->Get<Health>()->Damage({.amount = 5});
    EXPECT_EQ(left(), 28) << "shot one";
    bombs[0]->Parent()->SetActive(false); // as if the lot were out of sight
    bombs[0]->Parent()->SetActive(true);
    EXPECT_EQ(left(), 28);
    // Bombs 0 and 1 are gone by now. The trophy is looked for before each step, which proves that
    // it comes with the last bomb and not sooner.
    for (size_t i = 2; i < bombs.size(); ++i) {
        EXPECT_FALSE(Has(Trophy::ID::JiraiJokyo));
        Put(bombs[i]->Position(), 0);
    }
    EXPECT_TRUE(Has(Trophy::ID::JiraiJokyo));
    EXPECT_TRUE(System().m_Character->Get<Health>()->IsAlive());
    Put({0, 0, 281}, 0);
    // A whole day, counted from the present hour, while the player is away from the lot.
    System().clock->JumpBy(At(24));
    Frames(2 * SystemManager::kFrameSlots);
    EXPECT_EQ(left(), 30);
}

TEST_F(Challenges, AnArrowHitsTheTarget) {
    Put({73.2f, 0, 188}, 90);
    // The start is the same each time; only the missile and its way differ. A trophy once won
    // would hide later misses, so the dart and the high arrow come before the arrow that hits.
    const auto shoot = [&](const char* what, Vec3 way) {
        Projectile::Launch(what, {74, 1.4f, 188}, way, System().m_Character.Get());
        Frames(60);
    };
    shoot("Shot/Dart", {34, 0, 0});
    EXPECT_FALSE(Has(Trophy::ID::KyudoMato));
    shoot("Shot/Arrow", {34, 6, 0}); // over the roof
    EXPECT_FALSE(Has(Trophy::ID::KyudoMato));
    shoot("Shot/Arrow", {34, 0.8f, 0});
    EXPECT_TRUE(Has(Trophy::ID::KyudoMato));
}

} // namespace

/*
 * Checks how eating sushi changes health and mood, by calling the animation events by hand in the
 * order a bite needs them.
 */
#include "characters/Palate.h"

#include "game/Centre.h"
#include "kit/characters/Health.h"

namespace {

using enum CharacterRecord::SushiType;

struct Sushi : CentreTest {
    Sushi() {
        status.m_Health = player.Add<Health>([](Health& it) { it.m_MaxHealth = 200; });
        // Starting at 100 of 200 leaves room to heal: a gain of 60 ends at 160, clear of the
        // maximum.
        status.m_Health->SetHealthAmount(100);
    }
    float Healed() const { return status.m_Health->m_CurrentHealth - 100; }

    Palate& bite = player.Add<Palate>();
};

TEST_F(Sushi, GoodOnesArePraisedAtOnce) {
    status.Event_EatType = Nami;
    bite.OnAnimeEat();
    EXPECT_EQ(Healed(), 60);
    EXPECT_EQ(status.isMood, 3);
}

TEST_F(Sushi, WasabiTakesThreeHeadButtsAndThreeBangs) {
    status.Event_EatType = WasabiGunkan;
    for (int bites = 1; bites <= 2; ++bites) {
        bite.OnAnimeEat();
        for (int i = 0; i < 3; ++i) bite.OnAnimeAttackEffect_HeadButt();
        for (int i = 0; i < 2; ++i) bite.OnAnimeAttackEffect_TukueBanban();
        // Two bangs are not enough. In the second round the gain is still 7 here, and the third
        // bang makes it 14 with a mood of -4.
        EXPECT_EQ(Healed(), 7 * (bites - 1));
        bite.OnAnimeAttackEffect_TukueBanban();
        EXPECT_EQ(Healed(), 7 * bites);
        EXPECT_EQ(status.isMood, -2 * bites);
    }
}

} // namespace

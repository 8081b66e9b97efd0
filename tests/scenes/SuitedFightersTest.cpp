// Fighters in suits rehearse a dance in the promenade park.
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/light/Lighting.h"
#include "core/trophies/TrophyManager.h"
#include "engine/animation/Animator.h"
#include "events/suits/BlackSheckersManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr Vec3 kSeats{389, 6.3f, 208}, kAway{82, 0, -60};

class SuitedFightersTest : public TownTest {
protected:
    // The references further down have default initialisers, which run before this body, so
    // `player` can already be used here. With `m_Muteki` on, the fighters can be watched for as
    // long as a test likes; only the knock-out case turns it off.
    SuitedFightersTest() {
        game.JumpTo("Mon 15:30");
        player.Get<Health>()->m_Muteki = true;
    }
    void Watch() {
        Put(kSeats, 0);
        Frames(90);
    }
    int Dancing() const {
        return int(std::ranges::count_if(show.cast.members, [](const Ref<Object>& one) {
            return one->Get<Animator>()->State() == "dance_shecker";
        }));
    }
    void Hit(const Ref<Object>& one, float amount) {
        one->Get<Health>()->Damage(
            {.amount = amount, .position = one->Position(), .attacker = &player});
    }
    void BeatAll() {
        // Loops over a copy, since the fights change `members`: five dancers become nine fighters
        // after the first round. Whoever joins meanwhile is left for the next call.
        for (const Ref<Object>& one : std::vector(show.cast.members)) Hit(one, 1000);
        Frames(90);
    }
    static bool IsLit() {
        const Lighting& light = *System().lighting;
        return light.LightChanged() && light.SpotLightShow && light.SpotLightShow->IsActive();
    }
    static bool HasWon() {
        return TrophyManager::Instance()->MissionCheck(Trophy::ID::BlackSheckerLV1);
    }

    BlackSheckersManager& show = *BlackSheckersManager::Instance();
    Object& player = *System().m_Character;
};

TEST_F(SuitedFightersTest, TheyDanceInTimeUntilOneIsHitAndTheirFriendsComeFromTheSky) {
    Watch();
    ASSERT_EQ(Dancing(), 5);
    // Keeps only the fraction of the animation's time, so whole loops don't matter: 3.25 and 7.25
    // both give 0.25 and count as in time.
    const auto beat = [](const Ref<Object>& one) {
        const float time = one->Get<Animator>()->NormalizedTime();
        return time - std::floor(time);
    };
    for (const Ref<Object>& one : show.cast.members)
        EXPECT_NEAR(beat(one), beat(show.cast.members[0]), 0.04f);
    EXPECT_TRUE(IsLit());

    Hit(show.cast.members[2], 1);
    Frames(30);
    EXPECT_EQ(Dancing(), 0);
    EXPECT_FALSE(IsLit());
    BeatAll();
    EXPECT_EQ(show.cast.members.size(), 9u);
    EXPECT_FALSE(HasWon());
    Frames(60);
    for (const Ref<Object>& one : show.cast.members) {
        EXPECT_LT(one->Position().y, 7) << "has landed";
        EXPECT_TRUE(one->Get<CharacterAI>()->isAttacker());
    }
    // Read after the first round is beaten, so the difference below is what the second round pays.
    const int money = player.Get<CharacterStatus>()->Money;
    BeatAll();
    EXPECT_TRUE(HasWon());
    EXPECT_EQ(player.Get<CharacterStatus>()->Money, money + 50'000);
    Frames(120);
    EXPECT_TRUE(show.cast.members.empty());
    game.JumpTo("Tue 15:30");
    Watch();
    EXPECT_TRUE(show.cast.members.empty()) << "once in a game";
}

TEST_F(SuitedFightersTest, WhateverInterruptsThemTheyDanceAgain) {
    // The cases run one after another in the same show, each starting from the dance that the
    // `Watch` before it has brought back. An interruption must therefore leave the town in a state
    // from which `Watch` alone can restart them.
    const std::pair<const char*, std::function<void()>> kInterruptions[] = {
        {"the player leaves", [&] { Put(kAway, 0); }},
        {"a night passes", [&] { game.JumpTo("Tue 12:00"); }},
        {"the player is knocked out",
         [&] {
             player.Get<Health>()->m_Muteki = false;
             Hit(show.cast.members[1], 1);
             player.Get<Health>()->InstantDeath();
             Frames(60);
             player.Get<CharacterRespawner>()->Spawn();
             Put(kAway, 0);
         }},
        {"there are no enemies",
         [&] {
             SettingManager::Instance()->EnemyOFF = true;
             Frames(60);
             EXPECT_FALSE(IsLit());
             // Switched back before the lambda ends, because the check after it already expects
             // the light to be on again.
             SettingManager::Instance()->EnemyOFF = false;
         }},
    };
    Watch();
    for (const auto& [name, interrupt] : kInterruptions) {
        SCOPED_TRACE(name);
        interrupt();
        Frames(60);
        // The player's place decides what is expected: `kAway` lies about 400 from the seats, so
        // it is dark there, while someone still at the seats sees the light return before `Watch`
        // is called.
        EXPECT_EQ(IsLit(), Distance(player.Position(), kSeats) < 5);
        Watch();
        EXPECT_EQ(Dancing(), 5);
        EXPECT_TRUE(IsLit());
    }
}

TEST_F(SuitedFightersTest, WhoeverWasHurtIsAsWholeTheNextDayAsWhoeverWasBeaten) {
    Watch();
    // Copies of the references, so both fighters can still be asked for their health once the list
    // has changed.
    const Ref<Object> hurt = show.cast.members[1], beaten = show.cast.members[2];
    Hit(hurt, 10);
    Hit(beaten, 1000);
    Put(kAway, 0);
    // `JumpBy` takes a length of time, so this adds 22 hours: Monday 15:30 becomes Tuesday 13:30.
    System().clock->JumpBy(At(22));
    Frames(60);
    for (const Ref<Object>& one : {hurt, beaten})
        EXPECT_EQ(one->Get<Health>()->m_CurrentHealth, one->Get<Health>()->m_MaxHealth);
}

} // namespace

// Who stands up to the player, who runs, and how it ends.
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Fighting.h"

namespace {

constexpr Vec3 kStreet{82, 0, -60};
constexpr int kTrader = 134, kTimid = 1;

class FightsTest : public TownTest {
protected:
    FightsTest() : player(System().m_Character) {}

    CharacterAI& Person(int id) {
        for (CharacterStatus* each : game.world.FindAll<CharacterStatus>(Among::All))
            if (each->ID == id) return *each->object->Get<CharacterAI>();
        throw std::out_of_range("nobody has the number");
    }
    // Face to face in a quiet street.
    CharacterAI& Meet(int id, Vec3 aside = {}) {
        CharacterAI& who = Person(id);
        who.object->SetActive(true);
        Put(kStreet, 0);
        who.MoveWithNavMesh(kStreet + aside + Vec3{0, 0, 1});
        who.ResetAim(); // of what others have called
        InterruptFor(who, 1);
        Frames(10);
        return who;
    }
    void Hit(CharacterAI& who, float amount = 10) {
        who.m_Health->Damage(
            {.amount = amount, .position = who.object->Position(), .attacker = player.Get()});
    }
    void Like(CharacterAI& who, int liking) {
        who.m_CharacterStatus->Likability[size_t(player->Get<CharacterStatus>()->ID)] =
            int16_t(liking);
    }

    Ref<Object> player;
};

TEST_F(FightsTest, WhoeverIsHitHitsBackOrRunsOrForgives) {
    const struct {
        int id, liking;
        MoveMode answer;
    } kCases[] = {{kTrader, 0, MoveMode::Attack},
                  {kTimid, 0, MoveMode::Runaway},
                  {kTrader, 60, MoveMode::None},
                  {kTimid, 60, MoveMode::None}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        CharacterAI& who = Meet(each.id);
        Like(who, each.liking);
        Hit(who);
        Frames(60);
        const bool isAngry = who.isAttacker(), isAfraid = who.isMoveMode == MoveMode::Runaway;
        EXPECT_EQ(isAngry, each.answer == MoveMode::Attack);
        EXPECT_EQ(isAfraid, each.answer == MoveMode::Runaway);
    }
}

TEST_F(FightsTest, AnAngryOneStrikesUntilThePlayerHasRunAway) {
    CharacterAI& trader = Meet(kTrader);
    const Health& health = *player->Get<Health>();
    const float whole = health.m_CurrentHealth;
    Hit(trader);
    Frames(30 * 6);
    EXPECT_LT(health.m_CurrentHealth, whole);
    EXPECT_TRUE(trader.isAttacker());
    Put(kStreet, 180);
    Walk(12);
    EXPECT_FALSE(trader.isAttacker());
    EXPECT_FALSE(IsInterrupted(trader));
}

} // namespace

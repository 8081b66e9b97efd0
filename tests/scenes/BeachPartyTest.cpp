// The neighbours complain, the party goes on.
#include "Guide.h"
#include "actions/Die.h"
#include "actions/GenericAnime.h"
#include "core/trophies/TrophyManager.h"
#include "engine/physics/RigidBody.h"
#include "events/beach/BeachBBQManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "scenes/Town.h"

namespace {

constexpr Vec3 kSand{48, -1.1f, -250.5f}, kHome{82, 0, -60};
constexpr size_t kGuests = 12, kAtOnce = 2;
// A handicap added to the distance of whoever is not fighting yet; see Next.
constexpr float kFirst = 20; // metres

class BeachPartyTest : public TownTest {
protected:
    // Arrives on the sand at the given hour and lets the party get going before anything is
    // checked.
    void Come(const char* when) {
        game.JumpTo(when);
        Put(kSand, 180);
        Live(5, 0.05f);
    }
    void Strike(Object& who, float amount) {
        // The player is named as the attacker, so the guests know whom to turn on.
        who.Get<Health>()->Damage(
            {.amount = amount, .position = who.Position(), .attacker = System().m_Character.Get()});
    }
    template <class Is> size_t Count(Is is) const {
        return size_t(std::ranges::count_if(party.cast.members,
                                            [&](const Ref<Object>& one) { return is(*one); }));
    }
    // Whoever has been knocked down no longer counts, even if still marked as an attacker.
    size_t Angry() const {
        return Count([](const Object& one) {
            const auto& mind = *one.Get<CharacterAI>();
            return mind.IsAlive() && mind.isAttacker();
        });
    }

    // Whoever fights already, and then whoever is near.
    const Object* Next() const {
        const Object* next = nullptr;
        float least = std::numeric_limits<float>::max();
        for (const Ref<Object>& one : party.cast.members) {
            const auto& mind = *one->Get<CharacterAI>();
            // An attacker 15 metres away comes before a bystander at 1 metre, who counts as 21.
            // Only beyond 20 metres more does a bystander win. When nobody is left standing the
            // result is null.
            const float far =
                Distance(one->Position(), System().cPos) + (mind.isAttacker() ? 0 : kFirst);
            if (!mind.IsAlive() || far > least) continue;
            next = one.Get();
            least = far;
        }
        return next;
    }

    // Bound when the fixture is made, after its base class, so the town must already be loaded by
    // then.
    BeachBBQManager& party = *BeachBBQManager::Instance();
};

TEST_F(BeachPartyTest, TheyFightAFewAtATimeAndDanceOn) {
    Come("Mon 17:40");
    ASSERT_EQ(party.cast.members.size(), kGuests);
    const auto dances = [](const Object& one) { return one.Get<GenericAnime>()->m_Active; };
    EXPECT_GE(Count(dances), kGuests - 2);
    System().m_Character->Get<Health>()->m_Muteki = true;
    size_t most = 0;
    // Ends with the party's own Clear or after 600 blows, so a fight that cannot be won fails
    // instead of hanging.
    for (int blow = 0; blow < 600 && !party.Clear; ++blow) {
        if (const Object* foe = Next()) Guide{game}.LeadTo(foe->Position(), 1.2f);
        Press("Fire");
        Frames(9);
        // The peak is taken after each blow, since the number of attackers falls again as they go
        // down.
        most = std::max(most, Angry());
    }
    EXPECT_GE(most, 2u);
    EXPECT_LE(most, kAtOnce + 1) << "whoever is struck hits back, too";
    Live(2, 0.05f);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_PartyPeople));
    Live(25, 0.05f);
    EXPECT_EQ(Angry(), 0u);
    EXPECT_GE(Count(dances), kGuests - 2);
}

TEST_F(BeachPartyTest, WhatWasKnockedOverStandsAgainWithTheNextParty) {
    // Lets the things come to rest first, so that none counts as fallen merely for settling.
    Live(2);
    std::vector<Ref<Object>> things = party.ParasolSet;
    things.insert(things.end(), party.KusiSet.begin(), party.KusiSet.end());
    const auto fallen = [&] {
        // An upright thing has an Up().y of 1; below 0.7 it leans by more than about 45 degrees.
        return std::ranges::count_if(things, [](const auto& one) { return one->Up().y < 0.7f; });
    };
    EXPECT_EQ(fallen(), 0);
    // The impulse grows with the mass, so light and heavy things get the same 4 metres per second.
    // Applied 1.2 up, it tips them over instead of just sliding them.
    for (const Ref<Object>& one : things)
        one->Get<RigidBody>()->AddForceAt({4 * one->Get<RigidBody>()->Mass(), 0, 0},
                                          one->ToWorld({0, 1.2f, 0}), Push::Impulse);
    Live(4);
    EXPECT_GE(fallen(), 6);
    Come("Mon 18:00");
    EXPECT_EQ(fallen(), 0);
    Put(kHome, 0);
    game.JumpTo("Mon 21:05");
    Live(2, 0.05f);
    EXPECT_FALSE(party.Showed);
    // The things and one more child are all that may remain once the party is over, so no guests
    // pile up from day to day.
    EXPECT_EQ(party.object->Children().size(), things.size() + 1);
}

TEST_F(BeachPartyTest, AnUnfinishedFightIsForgottenTheNextDay) {
    Come("Mon 17:40");
    // The first guest is knocked out and the second only provoked, which leaves both kinds of
    // unfinished business behind.
    Strike(*party.cast.members[0], 1000);
    Strike(*party.cast.members[1], 10);
    System().m_Character->Get<Health>()->InstantDeath();
    Live(10, 0.05f);
    EXPECT_EQ(Angry(), 0u) << "the player is down";
    EXPECT_TRUE(party.cast.members[0]->Get<Die>()->IsDazed()) << "sits there and sees stars";
    game.JumpTo("Tue 18:00");
    Live(6, 0.05f);
    // The next day's party may or may not be showing. If it is, all twelve are on their feet
    // again; if not, nobody is counted.
    EXPECT_EQ(Count([](const Object& one) { return one.Get<CharacterAI>()->IsAlive(); }),
              party.Showed ? kGuests : 0);
}

} // namespace

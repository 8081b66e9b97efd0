// What a hit takes, what grows back, and what is left of whoever has lost everything.
#include "kit/characters/Health.h"

#include "GameTest.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "kit/characters/items/Explosion.h"

namespace {

// Writes down what the event hub reports about its object. The order of the entries in seen
// matters, as the tests compare the whole list.
class Witness : public ComponentOf<Witness> {
public:
    std::vector<std::string> seen;
    // Starts below zero so that a hit reported with amount 0 can be told from no report at all.
    float lastAmount = -1;
    Ref<Object> attacker, killer;

    void Created() override {
        EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Witness::Hurt);
        EventHub::Register(*object, events::OnDeath, *this, &Witness::Died);
        EventHub::Register(*object, events::OnDeathDetails, *this, &Witness::Details);
    }
    void Hurt(float amount, Vec3, Vec3, Object* by) {
        seen.push_back("hit");
        attacker = by;
        lastAmount = amount;
    }
    void Died() { seen.push_back("death"); }
    void Details(Vec3, Vec3, Object* by) {
        seen.push_back("details");
        killer = by;
    }
};

class HealthTest : public GameTest {
protected:
    Object& owner = game.world.Add("Dummy", {3, 0, 0});
    // Members are built in this order, so the witness is already listening when Health arrives.
    // The shield limit is set in the setup callback, and the shield starts out full at 20.
    Witness& witness = owner.Add<Witness>();
    Health& health = owner.Add<Health>([](Health& h) { h.m_MaxShield = 20; });
};

using Seen = std::vector<std::string>;

TEST_F(HealthTest, ShieldGoesFirstAndDeathComesOnce) {
    Object& attacker = game.world.Add("Ball");
    // The shield of 20 takes its part first: 50 - 20 = 30 gets through, and 100 - 30 leaves 70.
    health.Damage({.amount = 50, .attacker = &attacker});
    EXPECT_EQ(health.m_CurrentShield, 0);
    EXPECT_EQ(health.m_CurrentHealth, 70);
    EXPECT_EQ(witness.lastAmount, 30) << "what the shield let through";
    health.Damage({.amount = 500, .attacker = &attacker});
    // Neither this nor InstantDeath may add to the list or replace the killer, since the body is
    // dead already.
    health.Damage({.amount = 500});
    health.InstantDeath();
    EXPECT_EQ(witness.seen, (Seen{"hit", "hit", "death", "details"}));
    EXPECT_EQ(witness.killer, &attacker);
    EXPECT_FALSE(health.IsAlive());
}

TEST_F(HealthTest, EachPartOfTheBodyHasItsMeasure) {
    Object &head = owner.AddChild("head"), &foot = owner.AddChild("foot");
    // For a part listed twice the first entry counts: 10 * 2 = 20 takes the health from 100 to 80,
    // where the 9 would have left 10. The foot then costs 10 * 0.5 = 5.
    health.m_DamageMultipliers = {{head, 2}, {head, 9}, {foot, 0.5f}};
    // Without a shield the whole amount shows up in the health.
    health.SetShieldAmount(0);
    health.Damage({.amount = 10, .part = &head});
    EXPECT_EQ(health.m_CurrentHealth, 80);
    health.Damage({.amount = 10, .part = &foot}); // listed behind a part that is there twice
    EXPECT_EQ(health.m_CurrentHealth, 75);
    // With a radius the multiplier of the part is left out, so this costs 10 and not 20.
    health.Damage({.amount = 10, .radius = 4, .part = &head}); // a blast goes for all of it
    EXPECT_EQ(health.m_CurrentHealth, 65);
}

TEST_F(HealthTest, ShieldGrowsBackSomeTimeAfterTheLastHit) {
    health.Damage({.amount = 10});
    Live(1.8f);
    // The second hit starts the wait anew. 3.6 seconds after the first one the shield is still at
    // 20 - 10 - 5 = 5.
    health.Damage({.amount = 5});
    Live(1.8f);
    EXPECT_EQ(health.m_CurrentShield, 5);
    Live(5);
    EXPECT_GT(health.m_CurrentShield, 6.5f);
    // Lies above m_MaxShield, which is 20 here. Growing back must not cut such a shield down to
    // the limit.
    health.SetShieldAmount(100); // a thick coat, more than it can grow by itself
    Live(1);
    EXPECT_EQ(health.m_CurrentShield, 100);
    EXPECT_EQ(health.m_CurrentHealth, 100);
}

TEST_F(HealthTest, WhoCannotBeHurtFeelsItAllTheSameUnlessNothingReachesHim) {
    // m_Muteki still reports the hit, with amount 0, and also holds off InstantDeath. m_Invincible
    // and the time after spawning let not even the report through, so the list stays at one entry.
    health.m_Muteki = true;
    health.Damage({.amount = 500});
    health.InstantDeath();
    EXPECT_EQ(witness.seen, Seen{"hit"});
    EXPECT_EQ(witness.lastAmount, 0);
    health.m_Muteki = false;
    health.m_Invincible = true;
    health.Damage({.amount = 500});
    health.m_Invincible = false;
    health.m_TimeInvincibleAfterSpawn = 1;
    health.Damage({.amount = 500});
    EXPECT_EQ(witness.seen.size(), 1u);
    // Outlasts the one second of protection, after which the same blow kills.
    Live(1.1f);
    health.Damage({.amount = 500});
    EXPECT_FALSE(health.IsAlive());
}

TEST_F(HealthTest, BlowsPushByTheWeight) {
    for (const float weight : {50.f, 1000.f}) {
        // The weight doubles as the height, which keeps the two things apart. Falling changes only
        // y, so x shows the push alone: 100 / 50 = 2 and 100 / 1000 = 0.1.
        Object& thing = game.world.Add("Thing", {0, weight, 0});
        auto& body = thing.Add<RigidBody>([&](RigidBody& b) { b.SetMass(weight); });
        thing.Add<Health>().Damage({.amount = 1, .position = thing.Position(), .force = {2, 0, 0}});
        Live(0.05f);
        EXPECT_NEAR(body.Velocity().x, 100 / weight, 0.01f);
    }
}

TEST_F(HealthTest, DeathLeavesThingsBehindAndRespawnUndoesTheRest) {
    Object& flower = game.world.Add("Flower", {0, 0.5f, 0});
    flower.SetActive(false); // a template
    owner.SetLayer(7);
    Object& hat = game.world.Add("Hat");
    health.m_SpawnedObjectsOnDeath = {flower};
    health.m_DestroyedObjectsOnDeath = {hat};
    health.m_DeathLayer = 11;
    health.m_DeactivateOnDeath = true;
    health.m_DeactivateOnDeathDelay = 1;
    health.InstantDeath();
    Live(0.1f);
    EXPECT_FALSE(game.world.Find("Hat"));
    ASSERT_TRUE(game.world.Find("Flower(Clone)"));
    // The clone stands at the place of the dead plus the template's own position: {3, 0, 0} + {0,
    // 0.5, 0}. It is found although the template is inactive.
    EXPECT_EQ(game.world.Find("Flower(Clone)")->Position(), (Vec3{3, 0.5f, 0}));
    EXPECT_EQ(owner.Layer(), 11);

    // Comes 0.1 seconds after death, while the deactivation is still waiting for its one second.
    // Respawning must call that off, or the owner would vanish during the next 1.5 seconds.
    EventHub::Execute(owner, events::OnRespawn);
    EXPECT_EQ(owner.Layer(), 7);
    EXPECT_EQ(health.m_CurrentHealth + health.m_CurrentShield, 120);
    Live(1.5f);
    EXPECT_TRUE(owner.IsActive());
    health.InstantDeath();
    Live(1.5f);
    EXPECT_FALSE(owner.IsActive());
}

TEST_F(HealthTest, WhatBurstsAtTheEndHurtsForTheOneWhoBurst) {
    Object& bomb = game.world.Add("Bomb");
    bomb.Add<Explosion>().m_Radius = 5;
    // The clone appears at the owner, x = 3, which is 1 away from the neighbour and well within
    // the radius of 5. The blame goes to the owner, not to the bomb.
    health.m_SpawnedObjectsOnDeath = {bomb};
    Object& other = game.world.Add("Neighbour", {4, 0, 0});
    other.Add<SphereCollider>();
    const auto& its = other.Add<Health>();
    Witness& neighbour = other.Add<Witness>();
    Live(0.1f);
    health.InstantDeath();
    EXPECT_LT(its.m_CurrentHealth, 100);
    EXPECT_EQ(neighbour.attacker, &owner);
}

TEST_F(HealthTest, ShrinkingAwayTakesAsLongAtAnyFrameRate) {
    // 0.3 seconds are about 6 long frames or 43 short ones, and the size must come out alike.
    // After 0.7 seconds the object is gone, which the Ref shows by turning false.
    for (const float frame : {1 / 20.f, 1 / 144.f}) {
        const Ref<Object> thing = game.world.Add("Thing");
        thing->SetLocalScale(Vec3{2});
        auto& its = thing->Add<Health>(
            [](Health& h) { h.m_DeactivateOnDeath = h.SmallAnimeOnDestroy = true; });
        its.InstantDeath();
        Live(0.3f, frame);
        EXPECT_NEAR(thing->LocalScale().y, 0.6f, 0.12f);
        Live(0.4f, frame);
        EXPECT_FALSE(thing);
    }
}

} // namespace

/*
 * Lets people on an open field strike, kick and be caught in blasts, and reads from their health
 * who was hit. AddPerson gives each an inventory that knows one item, a fist, which the function
 * registered in the constructor builds with the attack named in `move`; tests that want a kick
 * therefore set `move` before they add anybody. Strike asks the item handler to use the fist, Live
 * lets the time pass in which the blow travels, and Lost tells the damage. Several tests look
 * twice, before and after the moment of impact.
 */
#include "Girl.h"
#include "OpenField.h"
#include "actions/CharacterHealth.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/combat/CharacterItemHandler.h"
#include "actions/combat/CharacterMelee.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "actions/combat/EnemyReplaceTrigger.h"
#include "actions/combat/ImpulseTrigger.h"
#include "actions/combat/Kicks.h"
#include "actions/combat/Sparks.h"
#include "characters/CharacterStatus.h"
#include "engine/Table.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Speakers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/items/Inventory.h"
#include "kit/sounds/GameClips.h"

#include <thread>

namespace {

using namespace std::chrono_literals;

class CombatTest : public OpenField {
protected:
    CombatTest() {
        // The function reads `types` and `move` when it is called, not when it is registered, so a
        // test can still change `move` in its first line.
        game.resources.Register("Item/Fist", [this](Object& thing) {
            thing.Add<CharacterMelee>([&](CharacterMelee& fist) {
                fist.m_ItemType = types->Find("Fist");
                fist.StandingUse = {{{move}}};
                fist.m_SingleHit = true;
            });
        });
    }
    Object& AddPerson(const char* tag, Vec3 at, const char* name = "Hana") {
        Object& person = game.world.Copy(Girl(), {.position = at});
        // Switched off while it is put together, so that the parts come to life with the name, the
        // tag and one another already there.
        person.SetActive(false);
        person.name = name;
        person.tag = tag;
        person.Add<AnimatorMonitor>();
        person.Add<Inventory>().Types = types;
        person.Add<CharacterItemHandler>();
        person.Add<KickAttackStartEnd>();
        person.Add<RigidbodyCharacterController>();
        person.Add<CharacterHealth>();
        person.Add<CharacterStatus>([](CharacterStatus& status) {
            status.ArmStrength = 15;
            status.LegStrength = 30;
        });
        person.SetActive(true);
        return person;
    }
    // Counts from a full health of 100 and needs nothing but Health, so it serves for the desk and
    // the octopus too.
    static float Lost(const Object& who) { return 100 - who.Get<Health>()->m_CurrentHealth; }
    static bool Strike(Object& who) { return who.Get<CharacterItemHandler>()->TryUse(); }

    const char* move = "Attack Left";
    const std::shared_ptr<const ItemTypes> types = std::make_shared<ItemTypes>(
        Table("items.tsv",
              "number\tname\tkind\tthing\tammunition\tclip\n1\tFist\tprimary\tItem/Fist\t\t\n"));
};

TEST_F(CombatTest, StrongArmsAndLegsAndACostumeHitHarder) {
    move = "kick";
    Object &hana = AddPerson("Player", {}, "Hana KickBoxer"),
           &other = AddPerson("Enemy", {0, 0, 1});
    ASSERT_TRUE(Strike(hana));
    Live(0.2f);
    EXPECT_EQ(Lost(other), 0) << "the foot is still on its way";
    Live(1);
    // The 30 is the LegStrength from AddPerson: 30 / 3 = 10, and 10 * 1.2 = 12 on top, 22 in all.
    EXPECT_FLOAT_EQ(Lost(other), 30 / 3.f + 10 * 1.2f);
    EXPECT_FALSE(hana.Get<CharacterStatus>()->isKickAttack);
}

TEST_F(CombatTest, ADancerStrikesWithAPirouette) {
    // The attack is still "Attack Left" here; only the name sets this attacker apart, so the spin
    // has to come from it.
    Object &hana = AddPerson("Player", {}, "Hana Hakutyo"), &other = AddPerson("Enemy", {0, 0, 1});
    ASSERT_TRUE(Strike(hana));
    Live(0.5f);
    EXPECT_TRUE(hana.Get<Animator>()->IsIn("Attack Spin"));
    EXPECT_GT(Lost(other), 0);
}

TEST_F(CombatTest, AnInterruptedKickHitsNobodyAnyMore) {
    move = "kick";
    // At a distance of 4 the kick cannot reach the other, who is moved to 1 only after EndUse.
    // There the kick of the first test does land, so an unharmed foe shows that this one was
    // really called off.
    Object &hana = AddPerson("Player", {}), &other = AddPerson("Enemy", {0, 0, 4});
    Strike(hana);
    Live(0.45f);
    ASSERT_TRUE(hana.Get<CharacterStatus>()->isKickAttack);
    hana.Get<CharacterItemHandler>()->EndUse();
    Live(0.1f);
    EXPECT_FALSE(hana.Get<CharacterStatus>()->isKickAttack);
    other.Get<RigidbodyCharacterController>()->SetPosition({0, 0, 1});
    Live(0.5f);
    EXPECT_EQ(Lost(other), 0);
}

TEST_F(CombatTest, OthersShowABlowBeforeItHitsAndHitWhomTheyMean) {
    // The guest is nearer to the thug, at 0.94, than Hana at 1, so going by distance would hit the
    // wrong one. Target has to decide.
    Object &hana = AddPerson("Player", {0, 0, 1}), &thug = AddPerson("Enemy", {}),
           &guest = AddPerson("Character 1", {0.5f, 0, 0.8f});
    thug.Get<CharacterItemHandler>()->Target = hana;
    Strike(thug);
    Live(0.35f);
    EXPECT_EQ(Lost(hana), 0) << "she could still step aside";
    Live(0.6f);
    EXPECT_GT(Lost(hana), 10);
    EXPECT_EQ(Lost(guest), 0);
}

TEST_F(CombatTest, ThePlayersFistsTurnToWhoIsInReachFoesFirst) {
    Object& hana = AddPerson("Player", {});
    EnemyHitTrigger::AddTo(hana);
    auto& reach = *hana.GetBelow<EnemyHitTrigger>();
    Object& guest = AddPerson("Character 1", {0, 0, 1.2f});
    Live(0.1f);
    EXPECT_EQ(reach.Target(), &guest);
    // The foe is further off than the guest, 1.3 against 1.2, and stands to the side, yet takes
    // over as the one who is meant.
    Object& thug = AddPerson("Enemy", {-1.3f, 0, 0});
    Live(0.1f);
    EXPECT_EQ(reach.Enemy.size(), 1) << "the guest is no longer meant";
    Strike(hana);
    Live(0.5f);
    EXPECT_GT(Lost(thug), 0);
    EXPECT_EQ(Lost(guest), 0);
    thug.Get<RigidbodyCharacterController>()->SetPosition({-9, 0, 0});
    Live(0.1f);
    // The guest is still 1.2 away, but does not become a target the moment the foe has gone.
    EXPECT_TRUE(reach.Enemy.empty());
}

TEST_F(CombatTest, TheyTurnToABeastWhoseSideIsInReach) {
    Object& hana = AddPerson("Player", {});
    EnemyHitTrigger::AddTo(hana);
    Object& octopus = game.world.Add("Octopus", {-2.6f, 0, 0});
    octopus.tag = "Enemy";
    octopus.Add<Health>();
    // The middle is 2.6 away, but with a radius of 1.5 the side is only 1.1 from Hana. The
    // collider sits on a child while the health is on the parent, so a hit has to find its way up.
    octopus.AddChild("Body", {0, 1, 0}).Add<SphereCollider>().Radius = 1.5f;
    Live(0.1f);
    Strike(hana);
    Live(0.5f);
    EXPECT_GT(Lost(octopus), 0);
}

TEST_F(CombatTest, ABlowForAFoeSparesWhoeverStandsInItsWay) {
    Object& hana = AddPerson("Player", {});
    EnemyHitTrigger::AddTo(hana);
    Object& thug = AddPerson("Enemy", {0, 0, 1.1f});
    // At 0.67 the guest is much nearer than the foe at 1.1, and almost in the line of the blow.
    Object& guest = AddPerson("Character 1", {0.3f, 0, 0.6f});
    Live(0.1f);
    Strike(hana);
    Live(0.5f);
    EXPECT_GT(Lost(thug), 0);
    EXPECT_EQ(Lost(guest), 0);
    thug.Get<Health>()->InstantDeath();
    // Struck right after the foe has died, when the guest is the only one left in reach. The guest
    // is spared for now; only after the further wait does the same blow count as meant for him.
    Strike(hana);
    Live(0.8f);
    EXPECT_EQ(Lost(guest), 0) << "a blow too many";
    Live(2);
    Strike(hana);
    Live(0.5f);
    EXPECT_GT(Lost(guest), 0) << "where there is no fight, the player begins one";
}

TEST_F(CombatTest, NeitherADeskNorWhoeverIsDownShieldsAFoe) {
    Object& hana = AddPerson("Player", {});
    EnemyHitTrigger::AddTo(hana);
    // The foe who is down lies 0.76 away, nearer than the thug at 1.2. The desk below is nearer
    // too, and has Health, so that a blow wasted on it would show.
    Object &down = AddPerson("Enemy", {0.3f, 0, 0.7f}), &thug = AddPerson("Enemy", {0, 0, 1.2f});
    down.Get<Health>()->InstantDeath();
    Object& desk = game.world.Add("Desk", {-0.2f, 0.9f, 0.6f});
    desk.Add<BoxCollider>().Size = Vec3{0.3f};
    desk.Add<Health>();
    Live(0.1f);
    Strike(hana);
    Live(0.5f);
    EXPECT_GT(Lost(thug), 0);
    EXPECT_EQ(Lost(desk), 0);
}

TEST_F(CombatTest, ABlastHurtsOnlyWhoComesIntoItAtOnce) {
    Object &hana = AddPerson("Player", {}), &late = AddPerson("Character 1", {9, 0, 0});
    Object& blast = game.world.Add("Blast", {0, 1, 1});
    blast.Add<SphereCollider>([](SphereCollider& sphere) {
        // Hana is 1.41 from the middle of the blast, well within 2. The other is put at that same
        // distance later on, so only the time differs, not the place.
        sphere.Radius = 2;
        sphere.SetTrigger(true);
    });
    blast.Add<ImpulseTrigger>([&](ImpulseTrigger& trigger) {
        trigger.DisableTriggerAfterStart = true;
        trigger.DamageAmount = 5;
        trigger.Attacker = late;
    });
    Live(0.5f);
    EXPECT_EQ(Lost(hana), 5);
    late.Get<RigidbodyCharacterController>()->SetPosition({0, 0, 2});
    Live(0.2f);
    EXPECT_EQ(Lost(late), 0);
}

TEST_F(CombatTest, AFoeTakesThePlaceOfItsStandInWhenThePlayerComes) {
    Object &foe = game.world.Add("Foe"), &standIn = game.world.Add("Stand-in", {0, 1, 0});
    foe.SetActive(false);
    standIn.Add<SphereCollider>().SetTrigger(true);
    auto& trigger = standIn.Add<EnemyReplaceTrigger>();
    trigger.ReplaceEnemy = foe;
    Object& hana = AddPerson("Player", {});
    Live(0.1f);
    EXPECT_FALSE(foe.IsActive()) << "nobody has armed it";
    // She has to leave before the trigger is armed, because what is tested is her coming in, not
    // her being there already.
    hana.Get<RigidbodyCharacterController>()->SetPosition({9, 0, 0});
    Live(0.1f);
    trigger.ON = true;
    hana.Get<RigidbodyCharacterController>()->SetPosition({});
    Live(0.1f);
    EXPECT_TRUE(foe.IsActive() && !standIn.IsActive());
    trigger.Reset();
    EXPECT_TRUE(!foe.IsActive() && standIn.IsActive());
    EXPECT_EQ(foe.Position(), standIn.Position());
}

TEST_F(CombatTest, ABlowIsHeardFromWhereItFalls) {
    auto memory = Speakers::Open(Speakers::Into::Memory);
    // Taken before the pointer is moved away; the reference stays good because the speakers
    // themselves live on in game.audio.
    Speakers& speakers = *memory;
    game.audio.SetSpeakers(std::move(memory));
    game.audio.SetClips(GameClips());
    // Plays a blow that far along z, runs the game for 0.05 seconds and looks for a sample above
    // 0.01 in what was recorded.
    const auto isHeard = [&](float metres) {
        ShowBlow({0, 0, metres}, "hit1");
        game.Advance(0.05f);
        return std::ranges::any_of(speakers.Record(0.05f), [](float x) { return x > 0.01f; });
    };
    int tries = 0; // the clip is made meanwhile
    // Each try plays the blow anew and then sleeps for a millisecond, which gives the clip at
    // least two seconds of real time to get ready.
    for (; tries < 2000 && !isHeard(3); ++tries) std::this_thread::sleep_for(1ms);
    EXPECT_LT(tries, 2000);
    // The near blows must die away and leave the recording, or their rest would be taken for the
    // far one.
    Live(1);
    speakers.Record(1);
    EXPECT_FALSE(isHeard(100));
}

} // namespace

// Being hit, going down and coming back.
#include "Girl.h"
#include "OpenField.h"
#include "actions/CharacterHealth.h"
#include "actions/CharacterRespawner.h"
#include "actions/DamageVisualization.h"
#include "actions/Die.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/RagdollTemplate.h"
#include "conversation/ChatEvent.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/Events.h"
#include "kit/figures/Gait.h"
#include "persistence/settings/SettingManager.h"

namespace {

class HitsTest : public OpenField {
protected:
    HitsTest() {
        hana = game.world.Copy(Girl(), {.position = Vec3{5, 0, 5}});
        // Switched off until everything is added, so that no part wakes up before the ones it
        // works with; the tag is set by then as well.
        hana->SetActive(false);
        hana->tag = "Character 1";
        hana->Add<Gait>();
        hana->Add<AnimatorMonitor>();
        hana->Add<Die>();
        hana->Add<DamageVisualization>();
        hana->Add<GenericAnime>();
        hana->Add<Sit>();
        controller = hana->Add<RigidbodyCharacterController>();
        status = hana->Add<CharacterStatus>();
        health = hana->Add<CharacterHealth>();
        hana->Add<CharacterRespawner>();
        hana->SetActive(true);
        animator = hana->Get<Animator>();
        animator->PosesUnseen = true;
        reaction = hana->Get<DamageVisualization>();
        Live(0.3f);
    }
    // `side` is an offset from a point 1.2 above her position, not a direction: {0, 0, 0.3}
    // strikes just in front of her, {0, 0, -0.3} just behind. Without a force the blow hurts but
    // does not push. The attacker is a plain object whose tag the tests change to say who struck.
    void HitFrom(Vec3 side, float amount = 10, Vec3 force = {}) {
        health->Damage({.amount = amount,
                        .position = hana->Position() + Vec3{0, 1.2f, 0} + side,
                        .force = force,
                        .attacker = &attacker});
    }
    // Builds the template from a second, inactive copy of the girl and enters it with the manager
    // before Hana gets her generater. Without a template a hard blow only pushes her, as another
    // test shows.
    RagdollGenerater& LetTopple() {
        Object& body = game.world.Copy(Girl());
        body.SetActive(false);
        MakeRagdollTemplate(body, 50);
        game.world.Add("Ragdolls").Add<RagdollManager>().RagdollBoy = body;
        return hana->Add<RagdollGenerater>();
    }
    // Empty when the additive layer, which plays on top of the other animation, shows nothing.
    std::string_view Jolt() const { return animator->State(AnimationLayer::Additive); }

    Object& attacker = game.world.Add("Ball");
    Ref<Object> hana;
    Ref<RigidbodyCharacterController> controller;
    Ref<CharacterStatus> status;
    Ref<CharacterHealth> health;
    Ref<Animator> animator;
    Ref<DamageVisualization> reaction;
};

TEST_F(HitsTest, JoltShowsTheSideMovesTheBodyAndEnds) {
    for (const auto& [side, state] : {std::pair{Vec3{0, 0, 0.3f}, "Front Damage"},
                                      std::pair{Vec3{0, 0, -0.3f}, "Back Damage"}}) {
        const Object& head = *animator->Bone(HumanBone::Head);
        const float before = head.Position().z;
        HitFrom(side);
        EXPECT_EQ(Jolt(), state);
        float moved = 0;
        // Follows the head for 12 steps of 0.02, or 0.24 seconds, and keeps the greatest distance.
        // It swings out and back, so a single look at the end could miss the movement.
        for (int i = 0; i < 12; ++i) {
            game.Advance(0.02f);
            moved = std::max(moved, std::abs(head.Position().z - before));
        }
        EXPECT_GT(moved, 0.06f) << state;
        Live(0.8f);
        EXPECT_FALSE(reaction->m_Active);
        EXPECT_EQ(Jolt(), "");
        EXPECT_NEAR(head.Position().z, before, 0.03f);
    }
}

TEST_F(HitsTest, EachHitJoltsAnewButNothingElseRestartsIt) {
    HitFrom({0, 0, 1});
    Live(0.3f);
    HitFrom({0, 0, 1});
    // The first jolt had already run for 0.3 seconds, so a value this near 0 means that the second
    // hit began it again.
    EXPECT_LT(animator->NormalizedTime(AnimationLayer::Additive), 0.1f);
    Live(0.2f);
    // Works out the states anew without a hit. If that restarted the jolt, its time would fall
    // back to 0 instead of passing 0.3.
    hana->Get<AnimatorMonitor>()->DetermineStates();
    EXPECT_GT(animator->NormalizedTime(AnimationLayer::Additive), 0.3f);
}

TEST_F(HitsTest, FireAndToysMoveTheWholeBodyWhichStandsMeanwhile) {
    attacker.tag = "Fire";
    // The order to walk is given once, before the hit, and not repeated. She has to stand while
    // the animation plays and then follow that same order, which the distances below measure.
    controller->Move(0, 1, {});
    HitFrom({0, 0, 1});
    EXPECT_EQ(animator->State(), "Fire Damage");
    EXPECT_EQ(Jolt(), "Back Damage");
    Live(0.5f);
    const Vec3 place = hana->Position();
    Live(1);
    EXPECT_LT(Distance(hana->Position(), place), 0.05f);
    Live(1.5f);
    EXPECT_GT(Distance(hana->Position(), place), 0.5f) << "walks on";

    controller->Move(0, 0, {});
    // The attacker is still tagged "Fire", so this setting alone is what changes the state that is
    // played.
    game.world.Add("Settings").Add<SettingManager>().FunnyMode = true;
    HitFrom({0, 0, 1});
    EXPECT_EQ(animator->State(), "dance_spin_01_Damage");
    Live(2.5f);
    EXPECT_EQ(animator->State(), "idle");
}

TEST_F(HitsTest, CharmsAndSizeWeakenABlow) {
    // Gives what one blow really costs, whatever health was left before it.
    const auto taken = [&](float amount) {
        const float before = health->m_CurrentHealth;
        HitFrom({0, 0, 1}, amount);
        return before - health->m_CurrentHealth;
    };
    EXPECT_FLOAT_EQ(taken(30), 30);
    status->TimeCharmON = true;
    status->TimeCharmDamageDown = 1000;
    // The charm leaves a third: 30 becomes 10. Being big as well leaves a twentieth of that, 0.5.
    EXPECT_NEAR(taken(30), 10, 0.001f);
    health->SetBig(true);
    EXPECT_NEAR(taken(30), 0.5f, 0.001f);
    health->SetBig(false);
    status->TimeCharmBarrier = 50000;
    EXPECT_NEAR(taken(31), 0.1f, 0.001f);
    // The other charm works first: 31 becomes 10.33. The barrier then pays 200 for each whole
    // point, 10 * 200 = 2000, and lets 0.1 through.
    EXPECT_EQ(status->TimeCharmBarrier, 50000 - 10 * 200);
    status->TimeCharmBarrier = 300;
    // The 300 left could pay for one point only, yet even this enormous blow is held to 0.1. That
    // uses the barrier up, so the next blow of 30 costs 10 again.
    EXPECT_NEAR(taken(1e30f), 0.1f, 0.001f);
    EXPECT_NEAR(taken(30), 10, 0.001f) << "it is worn out";
    status->TimeCharmRecoverUp = 1000;
    health->SetHealthAmount(50);
    // This charm doubles healing: 10 counts as 20, and 50 becomes 70.
    health->Heal(10);
    EXPECT_EQ(health->m_CurrentHealth, 70);
}

TEST_F(HitsTest, FriendsAndDoublesDoNoHarm) {
    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
    // FriendlyFire decides only whether the player can hurt a friend. The other way round a
    // friend's blow counts even when it is off, and an enemy is hurt in any case. The player and a
    // "Bunshin" cannot hurt each other even when it is on, though somebody else can hurt the
    // double.
    const struct {
        const char *victim, *attacker;
        bool friendlyFire, isHurt;
    } cases[] = {{"Character 1", "Player", true, true}, {"Character 1", "Player", false, false},
                 {"Enemy", "Player", false, true},      {"Player", "Character 1", false, true},
                 {"Player", "Bunshin", true, false},    {"Bunshin", "Player", true, false},
                 {"Bunshin", "Character 1", true, true}};
    for (const auto& each : cases) {
        settings.FriendlyFire = each.friendlyFire;
        hana->tag = each.victim;
        attacker.tag = each.attacker;
        // Filled up before each blow, so that falling below 100 can only come from this one.
        health->SetHealthAmount(100);
        HitFrom({0, 0, 1});
        EXPECT_EQ(health->m_CurrentHealth < 100, each.isHurt) << each.victim << each.attacker;
    }
}

TEST_F(HitsTest, WhoIsHurtComplainsLikesTheOtherLessAndForgivesNothingOnceBackUp) {
    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
    attacker.tag = "Player";
    const int id = attacker.Add<CharacterStatus>([](auto& who) { who.ID = 3; }).ID;
    const auto& voice = hana->Add<ChatEvent>();
    for (const bool friendlyFire : {true, false}) {
        settings.FriendlyFire = friendlyFire;
        // Liking is kept by the ID of whoever strikes, here 3. A blow takes 10 from the liking and
        // 5 from the mood, even when friendly fire is off and it does no harm, so both are set
        // anew for each round.
        status->Likability[size_t(id)] = 30;
        status->isMood = 20;
        HitFrom({0, 0, 1});
        EXPECT_EQ(status->LikingOf(id), 20) << friendlyFire;
        EXPECT_EQ(status->isMood, 15) << friendlyFire;
        EXPECT_NE(voice.str_Aisatu, "") << friendlyFire;
    }
    // The attacker is tagged as the player, so without this the blow of 1000 would not kill and
    // isDied would stay false.
    settings.FriendlyFire = true;
    HitFrom({0, 0, 1}, 1000);
    EXPECT_TRUE(voice.isDied);
    hana->Get<CharacterRespawner>()->SpawnThere();
    EXPECT_FALSE(voice.isDied) << "she would never greet again";
}

TEST_F(HitsTest, CriesOfPainAreAsLoudAsThePlayerWantsVoices) {
    health->SetDamageSound({"HurtGirl1"});
    hana->Get<Die>()->m_DieSound = {"DownGirl"};
    // The light blow has to come first, since the heavy one kills. Both cries come from the same
    // child, "Pain", whose clip is exchanged.
    for (const auto& [amount, clip] : {std::pair{10.f, "HurtGirl1"}, {1000.f, "DownGirl"}}) {
        HitFrom({0, 0, 1}, amount);
        const Object* mouth = hana->Child("Pain");
        ASSERT_TRUE(mouth) << clip;
        EXPECT_EQ(mouth->Get<AudioSource>()->Clip, clip);
        EXPECT_EQ(mouth->Get<AudioSource>()->Group, AudioGroup::Voices);
    }
}

TEST_F(HitsTest, WhoSitsStandsUpWhenHurt) {
    auto* sit = hana->Get<Sit>();
    sit->SetSitObject(&game.world.Add("Stump", {6, 0, 5}).Add<SitObject>());
    sit->StartAbility();
    // Time to reach the stump, one step away, and to sit down. The check after it makes sure she
    // really sat, or the test would pass for somebody who had been standing all along.
    Live(3);
    ASSERT_TRUE(sit->SatOnFlag);
    health->m_Muteki = true;
    HitFrom({0, 0, 1});
    Live(1);
    EXPECT_FALSE(sit->m_Active);
    EXPECT_EQ(animator->State(), "idle");
}

TEST_F(HitsTest, FallsHurtFromSomeHeightOn) {
    health->m_UseFallDamage = true;
    // Reports a landing from that height without letting her fall. The losses add up from call to
    // call: 2.8 costs nothing, 10 costs between 10 and 40, and 50 takes all the rest.
    const auto fall = [&](float height) {
        EventHub::Execute(*hana, events::OnControllerLand, height);
        return health->m_CurrentHealth;
    };
    EXPECT_EQ(fall(2.8f), 100);
    const float afterTen = fall(10);
    EXPECT_LT(afterTen, 90);
    EXPECT_GT(afterTen, 60);
    EXPECT_EQ(fall(50), 0);
    EXPECT_FALSE(health->IsAlive());
}

TEST_F(HitsTest, WhoIsDownStaysDownUntilWokenUp) {
    auto* respawner = hana->Get<CharacterRespawner>();
    // Otherwise she would be brought back by herself while the test still looks at her lying
    // there.
    respawner->SetEnabled(false);
    HitFrom({0, 0, 1}, 500);
    Live(3);
    EXPECT_EQ(animator->State(), "Die.Die");
    // Neither an animation nor an order to walk may move her now; her z has to stay at 5.
    controller->TryStartGenericAnime("greet_02", "", true, true, true, false);
    controller->Move(0, 1, {});
    Live(0.5f);
    EXPECT_NEAR(hana->Position().z, 5, 0.1f);
    // Taken back before she wakes, or she would walk off at once instead of being idle.
    controller->Move(0, 0, {});
    respawner->SpawnThere();
    Live(0.5f);
    EXPECT_EQ(animator->State(), "idle");
    EXPECT_EQ(health->m_CurrentHealth, 100);
    HitFrom({0, 0, 1}, 500);
    EXPECT_TRUE(hana->Get<Die>()->m_Active) << "the second time as well";
}

TEST_F(HitsTest, AnotherBodyMayLieInItsPlace) {
    Object& other = game.world.Add("Ghost");
    other.SetActive(false);
    // The other body is inactive until she dies. Then the two change places: she is switched off,
    // and it appears where she stood.
    hana->Get<Die>()->RagdollObj = other;
    HitFrom({0, 0, 1}, 500);
    Live(0.5f);
    EXPECT_FALSE(hana->IsActive());
    EXPECT_TRUE(other.IsActive());
    EXPECT_EQ(other.Position(), hana->Position());
    // The respawner is left on in this test, so after this second she is back and the other body
    // is put away again.
    Live(1);
    EXPECT_TRUE(hana->IsActive()) << "is back";
    EXPECT_FALSE(other.IsActive());
}

TEST_F(HitsTest, HardBlowsPushThoseWhoCannotTopple) {
    hana->Add<RagdollGenerater>(); // there are no templates
    // Struck from behind with hardly any damage but a force of 7 along z, so she must slide
    // forward from 5.
    HitFrom({0, 0, -0.2f}, 1, {0, 0, 7});
    Live(0.5f);
    EXPECT_GT(hana->Position().z, 5.3f);
}

TEST_F(HitsTest, WhoLiesThereStartsNothing) {
    const RagdollGenerater& ragdoll = LetTopple();
    hana->Get<CharacterRespawner>()->SetEnabled(false);
    Object& stump = game.world.Add("Stump", {6, 0, 5});
    auto* sit = hana->Get<Sit>();
    // Tries an animation and the seat, the latter both directly and through the controller, then
    // checks after a second that she has not got up. She may sit dazed, hence a limit of 0.9 for
    // the head rather than the height of somebody lying flat.
    const auto tryAll = [&] {
        controller->TryStartGenericAnime("greet_02", "greet_02", true, true, false, false);
        sit->SetSitObject(&stump.Add<SitObject>());
        sit->StartAbility();
        EXPECT_FALSE(controller->TryStartAbility(*sit));
        Live(1);
        EXPECT_LT(ragdoll.GetHeadTrm()->Position().y, 0.9f) << "sits at most";
        EXPECT_FALSE(sit->m_Active || hana->Get<GenericAnime>()->m_Active);
    };
    // Down for 4 seconds, so she still lies there throughout the first round of tries. The 5
    // seconds after it let her get up before the deadly blow, and the second round finds her
    // dazed.
    hana->Get<RagdollGenerater>()->RagdollON(4);
    Live(2);
    tryAll();
    Live(5);
    HitFrom({0, 0, 1}, 500);
    Live(8);
    EXPECT_TRUE(hana->Get<Die>()->IsDazed());
    tryAll();
}

TEST_F(HitsTest, CopyOfSomebodySeatedStandsAndLeavesTheSeatToTheOther) {
    auto* sit = hana->Get<Sit>();
    auto& stump = game.world.Add("Stump", {6, 0, 5}).Add<SitObject>();
    sit->SetSitObject(&stump);
    sit->StartAbility();
    Live(3);
    // Copied while the original sits. The copy gets a place and a direction of its own and must
    // take over neither the pose nor the claim to the seat.
    Object& copy = game.world.Copy(*hana, {.position = Vec3{}, .rotation = Quat{}});
    Live(0.5f);
    EXPECT_EQ(copy.Get<Animator>()->State(), "idle");
    copy.Get<CharacterController>()->Move(0, 1, {});
    Live(1);
    EXPECT_GT(copy.Position().z, 2);
    // The end of the copy must not free the stump, on which the original still sits.
    copy.DestroyNow();
    EXPECT_TRUE(sit->m_Active && stump.isSitting());
}

// Of somebody who lies there, gets up, has just died or died long ago, and is safe for a moment.
TEST_F(HitsTest, CopyOfSomebodyInTroubleStandsAndWalks) {
    LetTopple();
    hana->tag = "Player";
    hana->Get<CharacterRespawner>()->SetEnabled(false);
    // The order matters, as each trouble starts from what the last one left: getting up ends the
    // fall, "long dead" only waits on after the death, and "saved" wakes her from it.
    const struct {
        const char* trouble;
        std::function<void()> begin;
        float seconds;
    } cases[] = {{"jolt",
                  [&] {
                      HitFrom({0, 0, 1});
                  },
                  0.1f},
                 {"fall", [&] { hana->Get<RagdollGenerater>()->RagdollON(60); }, 1},
                 {"getting up", [&] { hana->Get<RagdollGenerater>()->RagdollOFF(); }, 0.2f},
                 {"death", [&] { health->InstantDeath(); }, 0.5f},
                 {"long dead", [] {}, 5},
                 {"saved", [&] { hana->Get<CharacterRespawner>()->SpawnThere(); }, 0.1f}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.trouble);
        each.begin();
        Live(each.seconds);
        Object& copy = game.world.Copy(*hana, {.position = Vec3{}, .rotation = Quat{}});
        Live(0.3f);
        EXPECT_EQ(copy.Get<Animator>()->State(), "idle");
        // The head has to be above 1.2, so the copy really stands and does not lie there in the
        // state "idle".
        EXPECT_GT(copy.Below("head")->Position().y, 1.2f);
        copy.Get<CharacterController>()->Move(0, 1, {});
        Live(1);
        EXPECT_GT(copy.Position().z, 2);
        // The copy must have its full 100 and be open to harm, even if the original is dead or
        // cannot be hurt for the moment.
        copy.Get<Health>()->Damage({.amount = 10});
        EXPECT_EQ(copy.Get<Health>()->m_CurrentHealth, 90);
        copy.DestroyNow();
    }
}

TEST_F(HitsTest, HardBlowsToppleAndWhoLiesIsLeftAlone) {
    const RagdollGenerater& ragdoll = LetTopple();
    // Strikes from behind with 1 damage and tells at once whether she fell. The tag matters as
    // much as the force: 7 topples "Character 1" but not the player, and 5 topples neither.
    const auto topples = [&](const char* who, float speed) {
        hana->tag = who;
        HitFrom({0, 0, -0.2f}, 1, {0, 0, speed});
        return ragdoll.isRagDoll;
    };
    EXPECT_FALSE(topples("Player", 7));
    EXPECT_FALSE(topples("Character 1", 5));
    Live(2); // until she stands still again
    const Vec3 before = hana->Position();
    EXPECT_TRUE(topples("Character 1", 7));
    EXPECT_EQ(Jolt(), "");
    const float left = health->m_CurrentHealth;
    Live(2);
    // A far harder blow while she is down must cost no health at all.
    HitFrom({0, 0, 1}, 50, {0, 0, 20});
    EXPECT_EQ(health->m_CurrentHealth, left);
    // With the 2 seconds before, 3.5 have passed since she fell: she is up again, has been carried
    // forward, and can be hurt as before.
    Live(1.5f);
    EXPECT_FALSE(ragdoll.isRagDoll);
    EXPECT_GT(hana->Position().z, before.z + 0.4f);
    HitFrom({0, 0, 1}, 10);
    EXPECT_EQ(health->m_CurrentHealth, left - 10);
}

TEST_F(HitsTest, WhoIsOutSitsUpDazedAndGetsUpThere) {
    const RagdollGenerater& ragdoll = LetTopple();
    auto* respawner = hana->Get<CharacterRespawner>();
    respawner->SetEnabled(false);
    // Twice, because waking up has to leave everything ready for the next fall.
    for (int time = 0; time < 2; ++time) {
        HitFrom({0, 0, -0.2f}, 20, {0, 0, 7}); // down, but only for three seconds
        // She dies while already down. Getting up from the first fall, due after three seconds,
        // must not raise the dead, so after 8 she has to be dazed still.
        health->InstantDeath();
        Live(8);
        EXPECT_TRUE(hana->Get<Die>()->IsDazed());
        EXPECT_LT(ragdoll.GetHeadTrm()->Position().y, 0.9f);
        // Taken before she wakes: she has to get up where the body came to lie, not where she was
        // struck. Only x and z are compared, as the hip rises when she stands.
        const Vec3 lay = ragdoll.GetHipTrm()->Position();
        respawner->SpawnThere();
        Live(3);
        EXPECT_FALSE(ragdoll.isRagDoll);
        EXPECT_GT(ragdoll.GetHeadTrm()->Position().y, 1.2f);
        EXPECT_LT(std::hypot(hana->Position().x - lay.x, hana->Position().z - lay.z), 0.3f);
    }
}

TEST_F(HitsTest, PlayerComesBackAtTheNearestPointAndIsSafeForAMoment) {
    // The further point is added first, so that taking the first in the list would fail. From {5,
    // 0, 5} the point at x 20 is 15.8 away and the one at 40 is 35.4. The point at {6, 0, 5} is
    // nearest of all, but its tag is meant for enemies.
    for (const float x : {40.f, 20.f}) game.world.Add("Point", {x, 0, 0}).Add<SpawnPoint>();
    game.world.Add("Point", {6, 0, 5}).Add<SpawnPoint>().Tag = "Enemy";
    hana->tag = "Player";
    hana->Get<CharacterRespawner>()->m_RespawnTime = 2;
    HitFrom({0, 0, 1}, 500);
    // The respawn time is 2, so after 1.8 she is still dead and after 2.2 she is back.
    Live(1.8f);
    EXPECT_FALSE(health->IsAlive());
    Live(0.4f);
    EXPECT_NEAR(hana->Position().x, 20, 0.05f);
    // Deadly at any other time, but just after coming back it costs nothing. Two seconds later a
    // blow counts again.
    HitFrom({0, 0, 1}, 500);
    EXPECT_EQ(health->m_CurrentHealth, 100);
    Live(2);
    HitFrom({0, 0, 1});
    EXPECT_EQ(health->m_CurrentHealth, 90);
    hana->Get<CharacterRespawner>()->SpawnStartPosition();
    EXPECT_NEAR(hana->Position().x, 5, 0.01f);
    Live(2.5f);
    HitFrom({0, 0, 1}, 500);
    // Switched off only after she has died, so a return that is already due has to be called off
    // as well. The 3 seconds outlast the respawn time of 2.
    hana->Get<CharacterRespawner>()->SetEnabled(false);
    Live(3);
    EXPECT_FALSE(health->IsAlive()) << "nobody brings her back any more";
}

} // namespace

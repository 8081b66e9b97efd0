// What the town adds to the way people move: animations by name, walk mode, slides, giants.
#include "Girl.h"
#include "OpenField.h"
#include "actions/AnimeGenericPlayTest.h"
#include "actions/Generic.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/Events.h"
#include "kit/characters/Lean.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"
#include "kit/figures/Gait.h"
#include "persistence/settings/SettingManager.h"

namespace {

// Drives one girl through her controller on open ground and checks what she does by animator
// state, position and ability flags. The constructor builds her, each test starts something
// through the controller, and Live lets game time pass before anything is read. Nearly every
// expectation therefore depends on the durations given to Live.
class MovementTest : public OpenField {
protected:
    // The parts are added while she is inactive, and she is switched on only once the set is
    // complete.
    MovementTest() {
        hana = game.world.Copy(Girl());
        hana->SetActive(false);
        hana->Add<Gait>();
        hana->Add<AnimatorMonitor>();
        hana->Add<GenericAnime>();
        hana->Add<Generic>().SetStateName("Ducking");
        controller = hana->Add<RigidbodyCharacterController>();
        hana->SetActive(true);
        animator = hana->Get<Animator>();
        Live(0.2f);
    }
    void Play(const char* base, const char* upper, bool canMove, bool autoStop) {
        controller->TryStartGenericAnime(base, upper, true, canMove, autoStop, false);
    }

    Ref<Object> hana;
    Ref<RigidbodyCharacterController> controller;
    Ref<Animator> animator;
};

TEST_F(MovementTest, AGiantsJumpEndsAtItsTopAndPullsItDown) {
    Fall& fall = hana->Add<Fall>();
    Jump& jump = hana->Add<Jump>();
    // The flag is the only difference between the two jumps. The second before each one lets her
    // stand again. At 9.81 gravity a plain fall needs about 0.6 s to reach -6, so that speed after
    // 0.44 s must come from a pull.
    for (const bool isGiant : {false, true}) {
        fall.BigFlag = jump.BigFlag = isGiant;
        Live(1);
        ASSERT_TRUE(controller->TryStartAbility(jump));
        Live(0.44f);
        EXPECT_EQ(fall.m_Active, isGiant);
        EXPECT_EQ(controller->Velocity().y < -6, isGiant);
    }
}

TEST_F(MovementTest, AnimationsByNameEndByThemselvesOrWhenTold) {
    const auto* anime = hana->Get<GenericAnime>();
    Play("greet_02", "greet_02", false, true);
    Live(1);
    EXPECT_TRUE(anime->m_Active);
    EXPECT_EQ(animator->State(), "greet_02");
    // After 1 s the greeting still runs, after 3.5 s it has ended itself. Dancing, started without
    // autoStop, must outlast 4 s.
    Live(2.5f);
    EXPECT_FALSE(anime->m_Active);
    EXPECT_EQ(animator->State(), "idle");

    Play("Dancing", "Dancing", false, false);
    controller->Move(0, 1, {});
    Live(4);
    EXPECT_TRUE(anime->m_Active);
    EXPECT_LT(Length(hana->Position()), 0.05f) << "must not walk meanwhile";
    Play("greet_02", "", false, true); // replaces it
    EXPECT_EQ(animator->State(), "greet_02");
    hana->Get<GenericAnime>()->SetEnabled(false);
    EXPECT_FALSE(anime->m_Active);
    hana->Get<GenericAnime>()->SetEnabled(true);
    EXPECT_TRUE(anime->m_Active) << "goes on once it may";
    hana->Add<CharacterStatus>().PoseMode = true;
    // True is a request that the pose mode may refuse, while false below stops the animation
    // regardless.
    controller->TryStopGenericAnime(true);
    EXPECT_TRUE(anime->m_Active) << "the editor holds the pose";
    controller->TryStopGenericAnime(false);
    EXPECT_FALSE(anime->m_Active);
}

TEST_F(MovementTest, WhoIsNotAnimatedAnyMoreLeansNoFarther) {
    hana->Add<Lean>();
    animator->PosesUnseen = true;
    const Object& hips = *animator->Bone(HumanBone::Hips);
    controller->Move(0, 1, {});
    Live(1);
    controller->Move(1, 0, {});
    Live(0.2f);
    EXPECT_GT(std::abs(hips.LocalPosition().x), 0.05f) << "into the curve";
    animator->SetEnabled(false); // as of somebody who topples
    const Vec3 place = hips.LocalPosition();
    // The stick is still held to the right. A lean that kept adding to a pose nobody rewrites
    // would show up here as drift.
    Live(0.5f);
    EXPECT_LT(Distance(hips.LocalPosition(), place), 0.01f);
}

TEST_F(MovementTest, ABodyHeldForAnAnimationIsFreeAfterwards) {
    auto* body = hana->Get<RigidBody>();
    for (const bool recovers : {false, true}) {
        // Set anew in each pass, so the second does not depend on the first. Only the last
        // argument of the start decides whether the stop releases the body.
        body->SetKinematic(true);
        controller->TryStartGenericAnime("greet_02", "", true, false, false, recovers);
        controller->TryStopGenericAnime(false);
        EXPECT_EQ(body->IsKinematic(), !recovers);
    }
    EXPECT_EQ(body->Constraints(), Freeze::Rotation);
}

TEST_F(MovementTest, GesturesLeaveTheLegsAlone) {
    // The name is given for the base as well, but since she may move, the base layer must show the
    // walk.
    Play("byebye", "byebye", true, false);
    controller->Move(0, 0.4f, {});
    Live(1);
    EXPECT_EQ(animator->State(AnimationLayer::UpperBody), "byebye");
    EXPECT_EQ(animator->State(), "walk");
    EXPECT_GT(hana->Position().z, 1);
}

TEST_F(MovementTest, WhoStandsInASceneMayPlaySomethingFromTheStart) {
    auto& play = hana->Add<AnimeGenericPlayTest>([](AnimeGenericPlayTest& made) {
        made.GenericAnime = true;
        made.GenericName = "Dancing";
    });
    Live(0.1f);
    EXPECT_EQ(animator->State(), "Dancing");
    controller->TryStopGenericAnime(false);
    Live(0.1f);
    EXPECT_EQ(animator->State(), "idle");
    play.GenericAnime = false;
    play.GenericName = "Ducking";
    // Works once: the replay starts although GenericAnime is off, and the flag is cleared again.
    play.ReplayON = true;
    Live(0.1f);
    EXPECT_EQ(animator->State(), "Ducking");
    EXPECT_FALSE(play.ReplayON);
}

TEST_F(MovementTest, NamedPosesStayUntilTheirNameIsCalled) {
    EXPECT_FALSE(controller->TryStartGeneric("Nobody's pose"));
    EXPECT_TRUE(controller->TryStartGeneric("Ducking"));
    Live(3);
    EXPECT_EQ(animator->State(), "Ducking");
    // A stop event with this number must not end the pose, but the call with its name does.
    EventHub::Execute(*hana, events::OnGenericAbilityStopID, 7);
    EXPECT_TRUE(hana->Get<Generic>()->m_Active);
    hana->Call("StopGenericAbilityName", "Ducking");
    EXPECT_FALSE(hana->Get<Generic>()->m_Active);
}

TEST_F(MovementTest, WalkModeHoldsThePlayersStickBack) {
    Object& settings = game.world.Add("Settings");
    settings.Add<SettingManager>().WalkMode = true;
    // A full push is halved, a diagonal of 0.5 keeps three quarters, and a light push passes
    // unchanged. The direction stays the same.
    const struct {
        Vec3 stick, kept;
    } kCases[] = {{{1, 0, 0}, {0.5f, 0, 0}},
                  {{0.2f, 0, 0.3f}, {0.2f, 0, 0.3f}},
                  {{-0.5f, 0, 0.5f}, {-0.375f, 0, 0.375f}}};
    for (const auto& [stick, kept] : kCases) {
        hana->tag = "Player";
        controller->Move(stick.x, stick.z, {});
        EXPECT_LT(Distance(controller->m_InputVector, kept), 1e-4f);
        // Same controller, same stick: only the tag lifts the limit.
        hana->tag = "Character 1";
        controller->Move(stick.x, stick.z, {});
        EXPECT_LT(Distance(controller->m_InputVector, stick), 1e-4f);
    }
}

TEST_F(MovementTest, ASlideRunsForItsTimeWhateverOthersWant) {
    controller->SetPhysicMaterialFrictionless();
    hana->Get<RigidBody>()->SetVelocity({0, 0, 3});
    Live(1);
    // Three attempts to end the slide: a stop, full friction and a stick pulled backwards. At
    // speed 3 the first second covers about 3, so a position beyond that shows she slid on. The
    // slide is over by 2.7 s.
    controller->StopMovement();
    controller->SetPhysicMaterialMaxFriction();
    controller->Move(0, -1, {});
    Live(0.5f);
    EXPECT_TRUE(controller->Suberi);
    EXPECT_GT(hana->Position().z, 3);
    Live(1.2f);
    EXPECT_FALSE(controller->Suberi);
}

} // namespace

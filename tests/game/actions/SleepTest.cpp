// Who lies where, and gets up again.
#include "actions/Sleep.h"
#include "Girl.h"
#include "OpenField.h"
#include "actions/Blanket.h"
#include "actions/SleepObject.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/Health.h"

namespace {

class SleepTest : public OpenField {
protected:
    SleepObject& AddBed(Vec3 at, int places = 1) {
        return game.world.Add("Bed", at).Add<SleepObject>(
            [&](SleepObject& bed) { bed.HowManyBed = places; });
    }
    // The bed has to be set before the ability starts. The time that follows lets the sleeper get
    // as far as lying in its pose.
    void Lay(Sleep& sleep, SleepObject& bed) {
        sleep.SetSleepObject(&bed);
        sleep.StartAbility();
        Live(4);
    }
};

TEST_F(SleepTest, EveryNightLooksDifferentAndTheBedIsFreeInTheMorning) {
    SleepObject& bed = AddBed({0, 0.4f, 2});
    Sleep &one = AddSomebody<Sleep>({}), &late = AddSomebody<Sleep>({2, 0, 0});
    // Seven poses take turns and the eighth night begins again with bed_02, so the list also
    // proves that the order wraps round.
    for (const char* pose : {"bed_02", "bed_03", "f02_liedown_01", "f02_liedown_02",
                             "f02_liedown_03", "sleep_hospital", "bed_01", "bed_02"}) {
        Lay(one, bed);
        EXPECT_EQ(one.isAnimeName, pose);
        EXPECT_EQ(one.GetDestinationState(AnimationLayer::Base), pose) << "does not lie yet";
        EXPECT_EQ(bed.SleepHuman, &*one.object);
        // The second sleeper is offered the occupied bed each night. Asking is refused, and
        // starting without asking must leave the ability inactive as well.
        late.SetSleepObject(&bed);
        EXPECT_FALSE(late.CanStartAbility());
        late.StartAbility();
        EXPECT_FALSE(late.m_Active);
        one.StopAbility();
    }
    // After eight nights the count is back at 0, so each lying down was matched by a getting up,
    // and the refused attempts of the other sleeper left nothing behind.
    EXPECT_EQ(bed.SleepCnt, 0);
    Lay(late, bed);
    EXPECT_TRUE(late.m_Active);
}

TEST_F(SleepTest, ACarefulStickWakesNobody) {
    Sleep& player = AddSomebody<Sleep>({}, "Player");
    auto& controller = *player.object->Get<CharacterController>();
    Lay(player, AddBed({0, 0.4f, 2}));
    // Each axis counts for itself: -0.3 and 0.3 together make a push of about 0.42, yet the
    // sleeper stays. Below, 0.31 on one axis is enough, so the limit lies between 0.3 and 0.31.
    controller.Move(-0.3f, 0.3f, player.object->Rotation());
    Live(1);
    EXPECT_TRUE(player.m_Active);
    controller.Move(0, 0.31f, player.object->Rotation());
    Live(0.1f);
    // The stick is let go after a moment, so getting up has to finish without further input.
    controller.Move(0, 0, {});
    Live(1);
    EXPECT_FALSE(player.m_Active);
    EXPECT_NEAR(player.object->Position().y, 0, 0.02f) << "stands beside the bed";
    EXPECT_GT(Length(player.object->Position() - Vec3{0, 0, 2}), 0.7f);
    // Whatever held the body in bed must be undone: just the rotation stays frozen, as for
    // somebody who walks.
    EXPECT_EQ(player.object->Get<RigidBody>()->Constraints(), Freeze::Rotation);
}

TEST_F(SleepTest, SleepHealsWhoeverIsHurt) {
    Sleep& sleep = AddSomebody<Sleep>({});
    auto& health = sleep.object->Add<Health>();
    health.m_MaxShield = 50;
    health.SetShieldAmount(10);
    Lay(sleep, AddBed({0, 0.4f, 2}));
    // With health still full, sleeping must not spill over into the shield, which stays at 10
    // although 50 would fit.
    EXPECT_FLOAT_EQ(health.m_CurrentShield, 10) << "nothing is left over";
    health.SetHealthAmount(50);
    Live(1);
    EXPECT_NEAR(health.m_CurrentHealth, 51, 0.05f);
    // Skipped hours arrive as a call by name instead of as frames. At the rate seen above, about 1
    // point for Live(1), health could not fill up otherwise.
    game.world.CallEverywhere("HoursPass");
    EXPECT_FLOAT_EQ(health.m_CurrentHealth, health.m_MaxHealth) << "skipped is slept, too";
}

TEST_F(SleepTest, CompanionsSleepAndWakeTogether) {
    Sleep &player = AddSomebody<Sleep>({}, "Player"), &near = AddSomebody<Sleep>({1, 0, 0}),
          &elsewhere = AddSomebody<Sleep>({9, 0, 9});
    auto& status = player.object->Add<CharacterStatus>();
    for (Sleep* companion : {&near, &elsewhere})
        status.DefenderChara->push_back(*companion->object);
    // The bed needs a second place and SleepNearDefender, or the companion nearby could not join
    // the player.
    SleepObject& bed = AddBed({0, 0.4f, 2}, 2);
    bed.SleepNearDefender = true;
    // The distant companion already sleeps in a bed of its own. That it is awake at the end shows
    // that the player's rising wakes companions in other beds, too.
    Lay(elsewhere, AddBed({9, 0.4f, 10}));
    Lay(player, bed);
    EXPECT_EQ(near.m_SleepObject, &bed);
    EXPECT_TRUE(near.m_Active);
    player.StopAbility();
    EXPECT_FALSE(near.m_Active);
    EXPECT_FALSE(elsewhere.m_Active);
}

TEST_F(SleepTest, WhoseBedIsTakenAwayWakesUpFree) {
    Sleep& sleep = AddSomebody<Sleep>({});
    SleepObject& bed = AddBed({0, 0.4f, 2});
    Lay(sleep, bed);
    // Nobody calls StopAbility here: the sleeper has to notice by itself that its bed is gone, and
    // still get its constraints and its place on the ground back.
    bed.object->Destroy();
    Live(1);
    EXPECT_FALSE(sleep.m_Active);
    EXPECT_EQ(sleep.object->Get<RigidBody>()->Constraints(), Freeze::Rotation);
    EXPECT_NEAR(sleep.object->Position().y, 0, 0.02f);
}

TEST_F(SleepTest, TheBlanketLiesOverTheWholeBodyAndTheBagIsPutAside) {
    Object& hana = game.world.Copy(Girl("pajamas"));
    const Object& bag = *hana.AddChild("Bag").Add<Kaban>().object;
    hana.Add<AnimatorMonitor>();
    Sleep& sleep = hana.Add<Sleep>();
    hana.Add<CharacterController>();
    SleepObject& bed = AddBed({0, 0.4f, 2});
    auto& blanket = bed.object->Add<Blanket>();
    Lay(sleep, bed);
    // The bones are read below, so the pose has to be applied to them first.
    hana.Get<Animator>()->PoseNow();
    const auto* cloth = bed.object->GetBelow<MeshRenderer>();
    ASSERT_TRUE(cloth && cloth->IsEnabled());
    EXPECT_FALSE(bag.IsActive());
    // Takes the vertex nearest to the place as seen from above, ignoring height, and returns its
    // y. Nothing is interpolated between vertices, so the places are given in the bed's own space
    // and the comparisons leave some margin.
    const auto heightOver = [&](Vec3 place) {
        const auto aside = [&](const Vertex& v) {
            return std::hypot(v.pos.x - place.x, v.pos.z - place.z);
        };
        return std::ranges::min_element(cloth->Mesh()->vertices, {}, aside)->pos.y;
    };
    for (const HumanBone bone : {HumanBone::Hips, HumanBone::LeftLowerLeg, HumanBone::RightFoot}) {
        const Vec3 place = bed.object->ToLocal(hana.Get<Animator>()->Bone(bone)->Position());
        EXPECT_GT(heightOver(place), place.y + 0.05f);
    }
    // This place is 0.06 inside the left edge and 0.1 short of the end at To, away from the body,
    // so the cloth should be at its plain Height there.
    EXPECT_NEAR(heightOver({-blanket.Width / 2 + 0.06f, 0, blanket.To - 0.1f}), blanket.Height,
                0.03f)
        << "beside the body it lies on the bed";
    sleep.StopAbility();
    Live(1);
    // The same renderer is asked again: the blanket is switched off, not destroyed, when the
    // sleeper gets up.
    EXPECT_FALSE(cloth->IsEnabled());
    EXPECT_TRUE(bag.IsActive());
}

} // namespace

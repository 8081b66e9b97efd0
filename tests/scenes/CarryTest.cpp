/*
 * Plays scenes in which the player lifts somebody, carries them and sets them down, and checks
 * where both end up and that nothing still holds them. The first fixture places a girl and a boy
 * 1.2 apart in a test scene; he is lifted through the talk menu, or, once he is limp, with the
 * action button. Two more fixtures work in the town, at a hospital bed and on a quay. Tests that
 * lift without a button set m_CarryObject first and then call StartAbility, which takes no
 * argument. Frames pass after each step, so that movement has settled before it is measured.
 */
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "actions/LaidBag.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "core/controls/KeyHints.h"
#include "core/menus/Warp.h"
#include "core/population/Population.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/SchoolBag.h"
#include "scenes/Town.h"

namespace {

class CarryTest : public PlayingTest {
protected:
    CarryTest() {
        game.scenes.Load("proving-ground");
        Frames(2);
        girl = System().m_CharacterStatus;
        boy = System().ChangeCharacter[0]->Get<CharacterStatus>();
        // The index is the other person's ID, so this is what he feels for her, not the reverse.
        // With 30 the talk menu lifts him; with 0, as NobodyWhoIsNoFriendIsLifted shows, it does
        // not.
        boy->Likability[size_t(girl->ID)] = 30;
        // With this off, a test that has knocked him out chooses for itself when he rises, by
        // SpawnThere or by the doctor.
        boy->object->Get<CharacterRespawner>()->SetEnabled(false);
        carry = girl->object->Get<Carry>();
        Stand(*girl, kHere);
        Stand(*boy, kHere + Vec3{0, 0, 1.2f});
        Frames(20);
    }
    // Also clears the rotation, so whoever is placed looks along +z. The boy, 1.2 further along z,
    // is therefore in front of the girl from the start.
    static void Stand(const CharacterStatus& who, Vec3 at) {
        auto& controller = *who.object->Get<CharacterController>();
        controller.SetPosition(at);
        controller.SetRotation({});
    }
    // Checks nothing itself, because the same steps serve the test in which lifting must be
    // refused. Callers look at m_Active afterwards.
    void LiftByTalk() {
        Press("Talk");
        Click("talk.Carry");
        Frames(5);
    }
    // The 70 frames let the body come down, for StopInFrontOfHim reads where the hips lie.
    void KnockOut() {
        boy->object->Get<Health>()->InstantDeath();
        Frames(70);
    }
    // Goes by the hips, since a limp body need not lie where its object stands. She starts 1.8
    // before them, walks at half speed for 8 frames and comes to rest: with the hips at z = -15
    // she starts at z = -16.8. The height 0 is the floor of this scene.
    void StopInFrontOfHim() {
        const Vec3 hips = boy->object->Get<RagdollGenerater>()->GetHipTrm()->Position();
        Stand(*girl, {hips.x, 0, hips.z - 1.8f});
        System().cameras->m_CameraController->ImmediatePosition();
        Frames(2);
        game.input.SetAxis("Vertical", 0.5f);
        Frames(8);
        game.input.SetAxis("Vertical", 0);
        Frames(20);
    }
    float Apart() const { return Distance(boy->object->Position(), girl->object->Position()); }
    // Asks on his side, whereas m_Active tells only of the carrier. Tests check both, so that
    // neither half of the hold is left behind.
    bool IsHeld() const { return HeldBody::IsHeld(*boy->object, Hold::Physics); }

    static constexpr Vec3 kHere{40, 0, -17};
    // Built before the constructor's body runs, and so before the scene is loaded.
    Content content{game};
    Ref<CharacterStatus> girl, boy;
    Ref<Carry> carry;
};

TEST_F(CarryTest, AFriendIsCarriedAlongAndStandsInFrontAfterwards) {
    // Kept for the end of the test: being carried must not leave him below another parent.
    const Ref<Object> parent = boy->object->Parent();
    GiveSchoolBag(*boy->object->Get<CharacterAI>());
    const Object& bag = *boy->object->Get<CharacterAI>()->KabanTrm;
    const Vec3 hip = bag.LocalPosition();
    LaidBag::Begin(*boy->object, 0.5f); // as if he had lain there
    Frames(2);
    LiftByTalk();
    ASSERT_TRUE(carry->m_Active);
    EXPECT_FALSE(HasUse("Fire", *girl->object)) << "with both arms full";
    EXPECT_TRUE(IsInterrupted(*boy->object->Get<CharacterAI>()));
    const Vec3 from = girl->object->Position();
    game.input.SetAxis("Vertical", 1);
    Frames(60);
    game.input.SetAxis("Vertical", 0);
    Frames(20);
    EXPECT_GT(Distance(girl->object->Position(), from), 3);
    EXPECT_LT(Apart(), 1.5f);
    EXPECT_GT(bag.Position().y, 0.3f) << "comes along, though it stood beside him";
    // Up().y is the cosine of the tilt, so 0.8 lets the bag lean by about 37 degrees.
    EXPECT_GT(bag.Up().y, 0.8f) << "hangs down, though he is upside down";
    Press("Action");
    Frames(3);
    // Compared without a tolerance: the bag must be back at its old place, not merely close to it.
    EXPECT_EQ(bag.LocalPosition(), hip);
    EXPECT_FALSE(carry->m_Active || IsHeld());
    EXPECT_FALSE(IsInterrupted(*boy->object->Get<CharacterAI>()));
    EXPECT_EQ(boy->object->Parent(), parent.Get());
    EXPECT_NEAR(boy->object->Position().y, 0, 0.05f);
    EXPECT_NEAR(Apart(), 1.1f, 0.2f);
}

TEST_F(CarryTest, ABagHangsAtTheHipWhereTheFriendIsNot) {
    // A point in the bag's own space. ToWorld takes it along with the bag, so the test measures
    // the bag's bulk and not its origin.
    constexpr Vec3 kMiddle{0.26f, 0.14f, 0.11f}; // of the bag
    GiveSchoolBag(*girl->object->Get<CharacterAI>());
    const Object& bag = *girl->object->Get<CharacterAI>()->KabanTrm;
    const Vec3 hip = bag.LocalPosition(), size = bag.LocalScale();
    const Object& head = *boy->object->Get<Animator>()->Bone(HumanBone::Head);
    // Two ways to go side by side, each stored as a function so that one loop checks both. The
    // second has no menu entry here and sets the pose in AnimeNum before StartAbility.
    const std::pair<const char*, std::function<void()>> kBegins[] = {
        {"hand in hand", [&] { Press("Talk"), Click("talk.HoldHands"); }},
        {"on the shoulder", [&] {
             carry->m_CarryObject = *boy->object;
             carry->AnimeNum = Carry::kOverShoulder;
             carry->StartAbility();
         }}};
    // Sideways distance in her own space, whichever way she faces. His head must be beyond 0.1 and
    // the bag's middle beyond -0.1, which keeps at least 0.2 between them.
    const auto aside = [&](Vec3 at) { return girl->object->ToLocal(at).x; };
    for (const auto& [what, begin] : kBegins) {
        SCOPED_TRACE(what);
        begin();
        Frames(60);
        EXPECT_GT(aside(head.Position()), 0.1f);
        EXPECT_LT(aside(bag.ToWorld(kMiddle)), -0.1f);
        // The same button ends both ways. Position and scale must then be exactly the old ones, or
        // the second round would start from a shifted bag.
        Press("Action");
        Frames(60);
        EXPECT_EQ(bag.LocalPosition(), hip);
        EXPECT_EQ(bag.LocalScale(), size);
    }
}

TEST_F(CarryTest, WhoeverSitsGetsUpForIt) {
    Sit& sit = *girl->object->Get<Sit>();
    SitObject& seat = *game.world.FindFirst<SitObject>();
    Stand(*girl, seat.object->ToWorld(Vec3{0, 0, 1}));
    sit.SetSitObject(&seat);
    sit.StartAbility();
    Frames(90);
    // Asserted first, because the last check, that sitting is over, would also hold if she had
    // never sat down.
    ASSERT_TRUE(sit.isSat);
    carry->m_CarryObject = boy->object;
    carry->StartAbility();
    Frames(30);
    EXPECT_TRUE(carry->m_Active);
    EXPECT_FALSE(sit.m_Active);
}

TEST_F(CarryTest, WhoeverIsCarriedTravelsAlongAndToTheHospitalToo) {
    // The limp round has to come second, since nothing in the loop revives him and a conscious boy
    // is needed for the talk menu.
    for (const bool isLimp : {false, true}) {
        SCOPED_TRACE(isLimp);
        if (isLimp) {
            KnockOut();
            StopInFrontOfHim();
            Press("Action");
            Frames(5);
        } else {
            LiftByTalk();
        }
        ASSERT_TRUE(carry->m_Active);
        // From x = 40 the first journey leads to 10 and the second, which begins there, to 70.
        const Vec3 there = kHere + Vec3{isLimp ? 30.f : -30.f, 0, 0};
        Warp(game.world.Add("There", there));
        Frames(20);
        EXPECT_TRUE(carry->m_Active);
        EXPECT_LT(Distance(girl->object->Position(), there), 1);
        EXPECT_LT(Apart(), 1.5f);
        Press("Action");
        Frames(60);
        EXPECT_FALSE(carry->m_Active || IsHeld());
        EXPECT_LT(Distance(boy->object->Position(), there), 3);
    }
}

TEST_F(CarryTest, WhoeverIsHiddenMeanwhileIsInNobodysArms) {
    const Ref<Object> parent = boy->object->Parent();
    LiftByTalk();
    ASSERT_TRUE(carry->m_Active);
    // Hiding him must end the carrying, and showing him again must not resume it, so m_Active is
    // false in both rounds.
    for (const bool isHidden : {true, false}) {
        Population::Instance()->IsCrowdOff = isHidden;
        Frames(20);
        EXPECT_EQ(boy->object->IsActive(), !isHidden);
        EXPECT_FALSE(carry->m_Active);
    }
    EXPECT_FALSE(IsHeld());
    EXPECT_EQ(boy->object->Parent(), parent.Get());
    EXPECT_NEAR(boy->object->Position().y, 0, 0.05f);
    // Upright to within about 8 degrees, not still tilted as he lay in her arms.
    EXPECT_GT(boy->object->Up().y, 0.99f);
}

TEST_F(CarryTest, ACarriedHenLiesInTheHands) {
    // Moves the boy aside, so that the hen, one step ahead of her, is the one she talks to.
    Stand(*boy, kHere + Vec3{9, 0, 0});
    Object& hen = AddCharacter(game.world.Add("Hens"), "Scene/Chicken", kHere + Vec3{0, 0, 1});
    Frames(2);
    hen.Get<CharacterStatus>()->Likability[size_t(girl->ID)] = 30;
    Frames(10);
    LiftByTalk();
    Frames(60);
    ASSERT_TRUE(carry->m_Active);
    const auto& body = *girl->object->Get<Animator>();
    // Height of a hand in the hen's own space, so it does not matter how she holds it: a low value
    // is a hand near the hen's feet.
    const auto heightOf = [&](HumanBone hand) {
        return hen.ToLocal(body.Bone(hand)->Position()).y;
    };
    EXPECT_LT(heightOf(HumanBone::LeftHand), 0.25f) << "holds it from below";
    EXPECT_LT(heightOf(HumanBone::RightHand), 0.42f) << "lies on its back";
}

TEST_F(CarryTest, NobodyWhoIsNoFriendIsLifted) {
    boy->Likability[size_t(girl->ID)] = 0;
    LiftByTalk();
    EXPECT_FALSE(carry->m_Active || IsHeld());
}

TEST_F(CarryTest, WhoHasFallenIsLiftedFallsAgainAndIsRaisedInTheArms) {
    KnockOut();
    StopInFrontOfHim();
    Press("Action");
    Frames(10);
    ASSERT_TRUE(carry->m_Active);
    // The flag goes off in her arms and comes back when he is let go, though nobody has revived
    // him in between.
    EXPECT_FALSE(boy->object->Get<RagdollGenerater>()->isRagDoll);
    Press("Action");
    Frames(10);
    const auto& body = *boy->object->Get<RagdollGenerater>();
    EXPECT_TRUE(body.isRagDoll);
    for (const Object* end : {body.GetHeadTrm(), body.GetHandLTrm(), body.GetFootLTrm()})
        EXPECT_GT(end->Position().y, 0) << "hung from the shoulder, and sinks into the floor";
    Frames(60);

    StopInFrontOfHim();
    Press("Action");
    Frames(10);
    ASSERT_TRUE(carry->m_Active);
    // Raises him while she still holds him. That alone must end the carrying, as no button is
    // pressed after it.
    boy->object->Get<CharacterRespawner>()->SpawnThere();
    Frames(60);
    EXPECT_FALSE(carry->m_Active || IsHeld());
    EXPECT_NEAR(boy->object->Position().y, 0, 0.05f);
}

TEST_F(CarryTest, ADoctorTreatsWhomThePlayerBringsForAPrice) {
    constexpr int kDoctor = 130;
    Object& guests = game.world.Add("Guests");
    const auto* doctor =
        AddCharacter(guests, content.cast.At(kDoctor).objectName, {}).Get<CharacterStatus>();
    KnockOut();
    StopInFrontOfHim();
    Press("Action");
    // One short of the price, then exactly the price. The refusal comes first, because the paid
    // treatment ends the carrying and leaves nobody to be treated.
    for (const int money : {2999, 3000}) {
        girl->Money = money;
        Stand(*girl, kHere);
        Stand(*doctor, kHere + Vec3{0, 0, 1.4f});
        Frames(20);
        Press("Talk");
        Click("REVIVE ￥3000");
        Click("answer1");
        Frames(40);
        const bool canPay = money == 3000;
        EXPECT_EQ(girl->Money, canPay ? 0 : money);
        EXPECT_EQ(boy->object->Get<Health>()->IsAlive(), canPay);
        EXPECT_EQ(carry->m_Active, !canPay);
    }
}

class HospitalTest : public TownTest {
protected:
    static constexpr Vec3 kBedside{180.3f, 2.98f, -170};

    // Lifts the person from wherever they are and then moves the player, who takes them along.
    // They must be active before the rest, and their respawner is off so that they stay limp until
    // a test raises them.
    void BringLimp(const Ref<Object>& who, Vec3 to) {
        who->SetActive(true);
        who->Get<CharacterRespawner>()->SetEnabled(false);
        who->Get<Health>()->InstantDeath();
        auto& carry = *System().m_Character->Get<Carry>();
        carry.m_CarryObject = who;
        carry.StartAbility();
        EXPECT_TRUE(carry.m_Active);
        Put(to, 90);
    }
    static Vec3 HipsOf(const Object& who) {
        return who.Get<RagdollGenerater>()->GetHipTrm()->Position();
    }
};

TEST_F(HospitalTest, WhoeverIsBroughtToABedLiesInItUntilTheDoctorComes) {
    const Ref<CharacterStatus> boy = System().ChangeCharacter[0]->Get<CharacterStatus>();
    BringLimp(boy->object, kBedside);
    Press("Action");
    const Animator& body = *boy->object->Get<Animator>();
    // Looks in each of the 90 frames and not just at the end, so he may not even pass through a
    // pose with his foot more than 0.1 above his head.
    for (int i = 0; i < 90; ++i, Frames(1))
        EXPECT_LT(body.Bone(HumanBone::LeftFoot)->Position().y,
                  body.Bone(HumanBone::Head)->Position().y + 0.1f);
    const auto* sleep = boy->object->Get<Sleep>();
    // In bed he is asleep and still not alive. SpawnThere below changes both, and brings him from
    // above 3.28 down to the floor at 2.98.
    EXPECT_TRUE(sleep->m_Active && !boy->object->Get<Health>()->IsAlive());
    EXPECT_GT(boy->object->Position().y, kBedside.y + 0.3f);
    boy->object->Get<CharacterRespawner>()->SpawnThere();
    Frames(60);
    EXPECT_FALSE(sleep->m_Active);
    EXPECT_NEAR(boy->object->Position().y, kBedside.y, 0.1f);
}

TEST_F(HospitalTest, NobodyIsLaidOnWhoeverIsInThatBedAlready) {
    Object& first = *game.world.Find("MobGirl_20", Among::All);
    for (Object* patient : {&first, game.world.Find("MobBoy_17", Among::All)}) {
        BringLimp(*patient, kBedside);
        Press("Action");
        Frames(90);
        // The same steps for both; the first finds the bed free and sleeps, the second must not.
        EXPECT_EQ(patient->Get<Sleep>()->m_Active, patient == &first);
        EXPECT_GT(Distance(HipsOf(*patient), System().m_Character->Position()), 0.6f);
        if (patient == &first) continue;
        EXPECT_GT(Distance(HipsOf(*patient), HipsOf(first)), 0.9f);
        EXPECT_LT(HipsOf(*patient).y, kBedside.y + 0.4f) << "on the floor";
    }
}

TEST_F(HospitalTest, AGrownUpIsNotCarriedIntoAPupilsHome) {
    const Object& bed = *game.world.Find("home_b_girl.0");
    Object& clerk = *game.world.Find("MobMan_Pan_147", Among::All);
    const Vec3 street{82, 0, 34};
    // The place they set out from matters: refused at the home, both are expected back here, with
    // the clerk no longer carried.
    Put(street, 0);
    BringLimp(clerk, bed.Position() + Vec3{0, 0, -1.5f});
    Frames(60);
    EXPECT_FALSE(System().m_Character->Get<Carry>()->m_Active);
    EXPECT_LT(Distance(HipsOf(clerk), street), 2);
}

class HarbourTest : public TownTest {};

TEST_F(HarbourTest, NobodyIsPutDownIntoTheWater) {
    const Vec3 quay{206, 0, -261};
    Object& mate = *game.world.Find("MobGirl_20", Among::All);
    mate.SetActive(true);
    Put(quay, 180);
    auto& carry = *System().m_Character->Get<Carry>();
    // The mate is not placed beside the player first, because setting the fields directly needs no
    // reach.
    carry.m_CarryObject = mate;
    carry.StartAbility();
    Frames(20);
    ASSERT_TRUE(carry.m_Active);
    Press("Action");
    Frames(60);
    // Only the height is checked: whoever went over the edge would be below the quay's 0.
    EXPECT_NEAR(mate.Position().y, quay.y, 0.1f);
}

} // namespace

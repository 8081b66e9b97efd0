// Toppling, lying and getting up again.
#include "Girl.h"
#include "OpenField.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/RagdollGenerater.h"
#include "characters/RagdollTemplate.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/Health.h"
#include "kit/figures/Gait.h"

namespace {

using RagdollType = RagdollManager::RagdollType;

class RagdollTest : public OpenField {
protected:
    RagdollTest() {
        manager = game.world.Add("Ragdolls").Add<RagdollManager>();
        manager->RagdollBoy = AddTemplate("Boy");
        manager->RagdollGirl = AddTemplate("Girl");
    }
    Object* AddTemplate(const char* name) {
        Object& shelf = game.world.Add("Shelf");
        // The shelf is switched off before the copy is hung on it, so the template does not take
        // part in the scene as a body of its own.
        shelf.SetActive(false);
        Object& made = game.world.Copy(FigureOf({}, "Adult"), {.parent = &shelf});
        made.name = name;
        MakeRagdollTemplate(made, 60);
        return &made;
    }
    RagdollGenerater& AddPerson(Vec3 at = {}, float yaw = 0, float age = 16) {
        Object& person = game.world.Copy(Girl("blazer girl", age),
                                         {.position = at, .rotation = Turned({0, yaw, 0})});
        // The person stays switched off while the components are added, so they go live together
        // once the whole set is there.
        person.SetActive(false);
        person.SetLayer(Layer::Player);
        person.Get<Animator>()->PosesUnseen = true;
        person.Add<Gait>();
        person.Add<AnimatorMonitor>();
        person.Add<GenericAnime>();
        person.Add<RigidbodyCharacterController>();
        person.Add<Health>();
        RagdollGenerater& ragdoll = person.Add<RagdollGenerater>();
        person.SetActive(true);
        // Lets the person run for a moment, so a test that calls RagdollON next topples somebody
        // who is already standing and animated.
        Live(0.3f);
        return ragdoll;
    }

    Ref<RagdollManager> manager;
};

// The order is fixed, so two lists taken at different moments can be compared index by index.
std::vector<Object*> EndsOf(const RagdollGenerater& body) {
    return {body.GetHeadTrm(), body.GetHandLTrm(), body.GetHandRTrm(), body.GetFootLTrm(),
            body.GetFootRTrm()};
}

// Distance between a limb's bone and the bone it hangs on. A negative hangsOn marks a limb that
// hangs on nothing, and its length counts as 0.
float LengthOf(const RagdollGenerater& body, size_t limb) {
    const RagdollBones::Limb& which = RagdollBones::kLimbs[limb];
    if (which.hangsOn < 0) return 0;
    const Object& other = *(body.*RagdollBones::kLimbs[size_t(which.hangsOn)].own);
    return Distance((body.*which.own)->Position(), other.Position());
}

std::vector<float> LengthsOf(const RagdollGenerater& body) {
    std::vector<float> lengths;
    for (size_t i = 0; i < RagdollBones::kLimbs.size(); ++i) lengths.push_back(LengthOf(body, i));
    return lengths;
}

float FastestLimb(const RagdollGenerater& body) {
    float fastest = 0;
    // Empty entries are skipped; with no rigid body at all the result is 0.
    for (const Ref<RigidBody>& limb : body.m_Rigidbodies)
        if (limb) fastest = std::max(fastest, Length(limb->Velocity()));
    return fastest;
}

// How far limbs have been from where they hang on.
float WidestGap(const RagdollGenerater& body, const std::vector<float>& lengths) {
    float widest = 0;
    // The difference counts in both directions: a limb of 0.30 that measures 0.22 or 0.38 is off
    // by 0.08 either way. The lengths must come from LengthsOf, which uses the same limb order.
    for (size_t i = 0; i < lengths.size(); ++i)
        widest = std::max(widest, std::abs(LengthOf(body, i) - lengths[i]));
    return widest;
}

// A faint, pushes from behind and from ahead, a blast; an adult and a small child, too.
TEST_F(RagdollTest, BodyTumblesInOnePieceAndLiesStillSoon) {
    const struct {
        Vec3 velocity;
        float age, seconds; // until it lies still
    } falls[] = {{{}, 16, 2},
                 {{0, 0.5f, 2.5f}, 16, 2},
                 {{0, 0.5f, -2}, 40, 2},
                 {{2, 5, 5}, 16, 3},
                 {{0, 2, 3}, 5, 2}};
    for (const auto& fall : falls) {
        RagdollGenerater& body = AddPerson({}, 0, fall.age);
        body.RagdollON();
        // Measured after the switch to the ragdoll and before the throw, so the body's own
        // proportions are the yardstick, whatever its age.
        const std::vector<float> lengths = LengthsOf(body);
        body.Throw(fall.velocity);
        float widest = 0, fastest = 0, lowest = 1;
        // Looks after every step of 0.02 seconds, about 100 times in 2 seconds, so a limb that
        // comes loose for one moment at the impact is noticed too.
        for (float t = 0; t < fall.seconds; t += 0.02f) {
            game.Advance(0.02f);
            fastest = std::max(fastest, FastestLimb(body));
            widest = std::max(widest, WidestGap(body, lengths));
            for (const Object* end : EndsOf(body)) lowest = std::min(lowest, end->Position().y);
        }
        EXPECT_LT(fastest, 11);
        EXPECT_LT(widest, 0.1f) << "also where it strikes the ground";
        EXPECT_GT(lowest, -0.05f) << "nothing passes the ground";
        // Unlike fastest, which holds the peak of the whole fall, this is the speed left at the
        // end.
        EXPECT_LT(FastestLimb(body), 0.25f);
        EXPECT_LT(body.GetHipTrm()->Position().y, 0.3f) << "it lies";
        EXPECT_LT(body.GetHeadTrm()->Position().y, 0.35f);
        // The next body starts at the same place, so this one has to be gone at once and not lie
        // in its way.
        body.object->DestroyNow();
    }
}

// Onto the face and onto the back, against a wall.
TEST_F(RagdollTest, GetsUpFromWhereItLiesWithoutAJump) {
    // The wall's near face is at z = 1 - 0.1 = 0.9. The third body starts at z = 0 and is thrown
    // towards it at 5, while the others fall at x = 0, far from it.
    AddBox("Wall", {20, 1, 1}, {4, 2, 0.2f});
    const struct {
        Vec3 place, velocity;
        // Empty where either way of getting up will do, because the wall decides how the body ends
        // up.
        std::optional<std::string_view> state;
    } falls[] = {{{0, 0, 0}, {0, 0.5f, 2.5f}, "getup_A2 Front"},
                 {{0, 0, 0}, {0, 0.5f, -2}, "getup_A2"},
                 {{20, 0, 0}, {0, 1, 5}, {}}};
    for (const auto& fall : falls) {
        RagdollGenerater& body = AddPerson(fall.place);
        body.RagdollON(2);
        body.Throw(fall.velocity);
        // Stops 0.04 seconds before the 2 seconds are over, so the loop below watches the last of
        // the lying, the switch to the animation and the start of getting up.
        Live(1.96f);
        const Vec3 lay = body.GetHipTrm()->Position();
        std::vector<Vec3> places;
        float jump = 0, lowest = 1;
        for (float t = 0; t < 0.8f; t += 0.02f) {
            // Hands over the places of the previous step and leaves the list empty for the new
            // ones. In the first round there is nothing before, so nothing is compared.
            const std::vector<Vec3> before = std::exchange(places, {});
            for (const Object* end : EndsOf(body)) places.push_back(end->Position());
            for (size_t i = 0; i < before.size(); ++i)
                jump = std::max(jump, Distance(before[i], places[i]));
            for (const Vec3& place : places) lowest = std::min(lowest, place.y);
            game.Advance(0.02f);
        }
        // This is the way covered in one step of 0.02 seconds, so 0.15 allows 7.5 per second and
        // still catches a pose that snaps into place.
        EXPECT_LT(jump, 0.15f);
        EXPECT_GT(lowest, -0.05f);
        const std::string_view state = body.object->Get<Animator>()->State();
        // Without an expected state the value is compared with itself, which passes for any of
        // them.
        EXPECT_EQ(state, fall.state.value_or(state));
        Live(2.6f);
        EXPECT_FALSE(body.isRagDoll);
        EXPECT_EQ(body.object->Get<Animator>()->State(), "idle");
        // The person must stand where the hips lay, not where the throw began. Height is left out
        // by setting y to 0, as the object's own position is on the ground.
        EXPECT_LT(Distance(body.object->Position(), Vec3{lay.x, 0, lay.z}), 0.2f);
        EXPECT_GT(body.GetHeadTrm()->Position().y, 1.2f) << "it stands";
        EXPECT_TRUE(body.object->Get<CapsuleCollider>()->IsEnabled());
        // Standing in "idle" is not enough: control has to be back as well, so the person is told
        // to walk.
        body.object->Get<CharacterController>()->Move(0, -1, {});
        Live(0.5f);
        EXPECT_GT(Distance(body.object->Position(), Vec3{lay.x, 0, lay.z}), 0.5f) << "it walks";
        body.object->DestroyNow();
    }
}

TEST_F(RagdollTest, OnStairsNoLimbGetsIntoAStep) {
    constexpr float rise = 0.14f, depth = 0.3f;
    // Step i is centred at z = 0.3 * i and reaches from the ground up to 0.14 * i, so the steps
    // adjoin without a gap.
    for (int i = 1; i < 16; ++i)
        AddBox("Step", {0, rise * float(i) / 2, depth * float(i)}, {3, rise * float(i), depth});
    const auto above = [&](const Object& end) {
        const Vec3 at = end.Position();
        // Height above the step below. At z = 2.2 the index is floor(7.33 + 0.5) = 7, whose top is
        // at 0.98, so y = 1.0 gives 0.02. This holds from the ground before the first step, at z =
        // -0.15, to the end of step 15 at z = 4.65; a limb beyond that would be measured against a
        // step that is not there.
        return at.y - rise * std::floor(at.z / depth + 0.5f);
    };
    for (const Vec3 push : {Vec3{0, 1, 2}, Vec3{0, 0.5f, -1}, Vec3{1, 0, 0}}) {
        // Starts on top of the seventh step, with room to fall both up and down the stairs.
        RagdollGenerater& body = AddPerson({0, rise * 7, depth * 7});
        body.RagdollON(2);
        body.Throw(push);
        Live(2.4f); // and no longer as it lay
        float lowest = 1;
        // Two seconds of getting up, from 2.4 to 4.4 seconds after the fall.
        for (int i = 0; i < 100; ++i) {
            game.Advance(0.02f);
            for (const Object* end : EndsOf(body)) lowest = std::min(lowest, above(*end));
        }
        EXPECT_GT(lowest, -0.02f) << push.z;
        body.object->DestroyNow();
    }
}

TEST_F(RagdollTest, PlayerWhoWasDancingWalksOffAfterwards) {
    RagdollGenerater& body = AddPerson();
    body.object->tag = "Player";
    auto& player = *body.object->Get<RigidbodyCharacterController>();
    player.TryStartGenericAnime("Dancing", "", false, false, false, false);
    Live(0.5f);
    // The dance is still on when the fall begins. Whatever it leaves behind must not hold the
    // player once they stand, or the Move below would lead nowhere.
    body.RagdollON(1);
    Live(5);
    const Vec3 place = body.object->Position();
    player.Move(0, 1, {});
    Live(1);
    EXPECT_GT(Distance(body.object->Position(), place), 2);
}

TEST_F(RagdollTest, AnotherBodyTopplesToo) {
    RagdollGenerater& body = AddPerson();
    body.RagdollON(1);
    for (const float age : {16.f, 40.f}) { // while it lies, and once it stands
        Figures::ChangeBody(*body.object, Girl("sailor", age));
        body.object->Get<Animator>()->PosesUnseen = true;
        // If the change of body has ended the fall, a new one begins. Its 3 seconds outlast the
        // 2.5 after which the head is measured, and the 4 that follow leave time to stand up.
        if (!body.isRagDoll) body.RagdollON(3);
        Live(2.5f);
        EXPECT_LT(body.GetHeadTrm()->Position().y, 0.35f);
        Live(4);
        EXPECT_GT(body.GetHeadTrm()->Position().y, 1.2f);
    }
}

TEST_F(RagdollTest, EachFallHasItsOwnTimer) {
    RagdollGenerater& body = AddPerson();
    body.RagdollON(1);
    Live(0.5f);
    // Counted while the body lies, to show that a second RagdollON does not build the parts again.
    const size_t parts = body.object->GetAllBelow<Collider>().size();
    body.RagdollON(0.1f);
    EXPECT_EQ(body.object->GetAllBelow<Collider>().size(), parts) << "it lies already";
    Live(0.4f);
    // At 0.9 seconds the first fall still has 0.1 to go. The second call asked for 0.1 seconds at
    // 0.5, so it did not cut the fall short.
    EXPECT_TRUE(body.isRagDoll);
    body.RagdollOFF();
    // The physics is taken off the bones within the call, without waiting for a frame.
    EXPECT_FALSE(body.GetHeadTrm()->Get<RigidBody>());
    body.RagdollON(2);
    // The first timer would have run out 0.1 seconds into this fall. At 1.5 of 2 seconds the body
    // must still lie, and at 2.1 it must be up.
    Live(1.5f);
    EXPECT_TRUE(body.isRagDoll) << "the first timer is not this one's";
    Live(0.6f);
    EXPECT_FALSE(body.isRagDoll);
}

TEST_F(RagdollTest, TheDeadStayDownUntilTheyLiveAgain) {
    RagdollGenerater& body = AddPerson();
    body.OnDeathOnly = true;
    body.RagdollON(1);
    EXPECT_FALSE(body.isRagDoll) << "the living stay on their feet";
    Health& health = *body.object->Get<Health>();
    // The second death shows that coming back to life leaves nothing behind that would hinder
    // another fall.
    for (int death = 0; death < 2; ++death) {
        health.SetHealthAmount(0);
        body.RagdollON(0.5f);
        // Must be false in the second round too, although RagdollFreeze set it in the first.
        EXPECT_FALSE(body.isRagDollDestroy);
        // Three times as long as the 0.5 seconds asked for: with no health left the timer does not
        // bring anybody to their feet.
        Live(1.5f);
        EXPECT_TRUE(body.isRagDoll);
        const Vec3 head = body.GetHeadTrm()->Position();
        // Freezing keeps the pose, to within a centimetre at the head, and leaves one collider on
        // the Ragdoll layer.
        body.RagdollFreeze();
        Live(0.5f);
        EXPECT_LT(Distance(head, body.GetHeadTrm()->Position()), 0.01f);
        EXPECT_TRUE(body.isRagDollDestroy);
        const auto found = game.physics.OverlapSphere(body.object->Position(), 3,
                                                      {.mask = Layer::Bit(Layer::Ragdoll)});
        EXPECT_EQ(found.size(), 1) << "others find them by one collider";

        // Health comes back before RagdollOFF, so the body is no longer dead when it is told to
        // get up.
        health.SetHealthAmount(100);
        body.RagdollOFF();
        Live(0.1f);
        EXPECT_TRUE(
            game.physics
                .OverlapSphere(body.object->Position(), 3, {.mask = Layer::Bit(Layer::Ragdoll)})
                .empty());
        EXPECT_TRUE(body.object->Get<Animator>()->IsEnabled());
    }
}

TEST_F(RagdollTest, EverybodyFindsATemplateThatIsWhole) {
    manager->RagdollTeddy = AddTemplate("Teddy");
    const struct {
        RagdollType type;
        // The name of the template expected. No template of their own was made for Child and
        // RoboKyousi, so they fall back to Boy, as does the number 77. None gets nothing.
        const char* name;
    } kinds[] = {{RagdollType::None, ""},       {RagdollType::Girl, "Girl"},
                 {RagdollType::Child, "Boy"},   {RagdollType::RoboKyousi, "Boy"},
                 {RagdollType::Teddy, "Teddy"}, {RagdollType(77), "Boy"}};
    for (const auto& kind : kinds) {
        RagdollGenerater& body = AddPerson();
        body.ragdollType = kind.type;
        body.RagdollSetFromType();
        EXPECT_EQ(body.RagdollCopy ? body.RagdollCopy->name : "", kind.name);
        body.ragdollType = RagdollType::Girl;
        body.RagdollSetFromType();
        // A template once chosen stays: a second RagdollSetFromType with Girl changes nothing for
        // Boy or Teddy. The person who had None gets Girl now, as there was nothing to keep.
        EXPECT_EQ(body.RagdollCopy->name, *kind.name ? kind.name : "Girl") << "only once";
    }
    RagdollGenerater& body = AddPerson();
    // Spoils the Teddy template by taking the collider off its hips. RagdollSet still accepts it,
    // and RagdollON then turns to Boy, from which all 11 rigid bodies come.
    manager->RagdollTeddy->Get<Animator>()->Bone(HumanBone::Hips)->Get<BoxCollider>()->Destroy();
    EXPECT_TRUE(body.RagdollSet(manager->RagdollTeddy.Get()));
    body.RagdollON();
    EXPECT_EQ(body.RagdollCopy->name, "Boy");
    EXPECT_EQ(body.m_Rigidbodies.size(), 11);

    // With the manager gone, RagdollON has to leave the person standing and not fail.
    manager->object->DestroyNow();
    RagdollGenerater& other = AddPerson();
    other.RagdollON();
    EXPECT_FALSE(other.isRagDoll) << "nobody topples where there are no templates";
}

} // namespace

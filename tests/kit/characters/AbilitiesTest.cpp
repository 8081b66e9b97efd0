// Who may start beside whom, and what a body is like that others hold.
#include "OpenField.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Ability.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Events.h"
#include "kit/characters/Fall.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/Jump.h"

namespace {

// An ability that does nothing by itself. The two flags let a test decide whether it may run
// beside others and whether it agrees to stop.
struct Play : ComponentOf<Play, Ability> {
    bool isConcurrent = false, letsGo = true;
    bool IsConcurrentAbility() const override { return isConcurrent; }
    bool CanStopAbility() override { return letsGo; }
};

class CharacterTest : public OpenField {
protected:
    CharacterTest() { body = game.world.Add("Somebody"); }
    // The order of these calls matters, since an ability added earlier takes precedence. The same
    // button starts the ability and, pressed again, stops it.
    Play& AddPlay(const char* button = "") {
        return body->Add<Play>([&](Play& play) {
            play.m_InputName = button;
            play.m_StartType = AbilityStartType::ButtonDown;
            play.m_StopType = AbilityStopType::ButtonToggle;
        });
    }

    Ref<Object> body;
};

TEST_F(CharacterTest, EarlierAbilitiesGoFirstAndConcurrentOnesRunBesideOthers) {
    Play &first = AddPlay(), &second = AddPlay(), &beside = AddPlay();
    beside.isConcurrent = true;
    auto& controller = body->Add<CharacterController>();
    EXPECT_TRUE(controller.TryStartAbility(second));
    EXPECT_TRUE(controller.TryStartAbility(beside));
    // Starting an earlier ability ends the later one but spares the concurrent one, which stands
    // outside this contest.
    EXPECT_TRUE(controller.TryStartAbility(first)) << "takes the place of a later one";
    EXPECT_FALSE(second.m_Active);
    EXPECT_TRUE(beside.m_Active);
    EXPECT_FALSE(controller.TryStartAbility(second)) << "an earlier one is active";
    // With the places exchanged, second now outranks the running first and may push it aside.
    controller.SwapAbilities(first, second);
    EXPECT_TRUE(controller.TryStartAbility(second));
    first.SetEnabled(false);
    EXPECT_FALSE(controller.TryStartAbility(first));
}

TEST_F(CharacterTest, AbilitiesThatShareAButtonTakeTurns) {
    Play &first = AddPlay("Action"), &second = AddPlay("Action");
    auto& controller = body->Add<CharacterController>();
    EXPECT_TRUE(controller.PressAbilityButton("Action"));
    EXPECT_TRUE(first.m_Active && !second.m_Active);
    // One press does one thing: it stops first, and second, which listens to the same button, must
    // not start on it.
    controller.PressAbilityButton("Action");
    EXPECT_FALSE(first.m_Active || second.m_Active) << "the press that ends one starts no other";
    // A disabled ability gives up its claim to the button, so the next in line gets the press.
    first.SetEnabled(false);
    controller.PressAbilityButton("Action");
    EXPECT_TRUE(second.m_Active);
    second.letsGo = false;
    controller.PressAbilityButton("Action");
    EXPECT_TRUE(second.m_Active);
    // The forced stop does not ask CanStopAbility, which still says no here.
    second.StopAbility(true);
    EXPECT_FALSE(second.m_Active);
}

TEST_F(CharacterTest, ABlowThrowsWhomAWallOnlyStops) {
    auto& controller = body->Add<CharacterController>();
    Live(0.3f);
    // The push adds 6 units a second at once. The controller must let some of it through, not
    // cancel it as unwanted movement, and then brake it to rest.
    body->Get<RigidBody>()->AddForce({6, 0, 0}, Push::VelocityChange);
    Live(0.1f);
    EXPECT_GT(controller.Velocity().x, 2);
    Live(1.5f);
    EXPECT_NEAR(controller.Velocity().x, 0, 0.05f);
    EXPECT_GT(body->Position().x, 0.4f);

    // The near face of the wall is 1.5 ahead, within reach of two seconds' walk. Once the input
    // ends, the wall must not throw the body back.
    AddBox("Wall", body->Position() + Vec3{0, 1, 2}, {4, 2, 1});
    controller.Move(0, 1, {});
    Live(2);
    controller.Move(0, 0, {});
    const Vec3 atWall = body->Position();
    Live(0.5f);
    EXPECT_LT(Distance(body->Position(), atWall), 0.1f);
}

TEST_F(CharacterTest, WhoseControllerIsSwitchedOffStands) {
    auto& controller = body->Add<CharacterController>();
    controller.Move(0, 1, {});
    Live(1);
    // Switched off in mid-walk, the controller must not leave its last speed in the body.
    controller.SetEnabled(false);
    const Vec3 place = body->Position();
    Live(1);
    EXPECT_LT(Distance(body->Position(), place), 0.1f);
}

TEST_F(CharacterTest, TurnsSetsOffAndLandsWithoutAJerk) {
    body->Add<Fall>();
    auto& controller = body->Add<CharacterController>();
    Live(0.3f);
    controller.Move(1, 0, {});
    game.Advance(0.02f);
    // A turn of 720 degrees a second makes 5.76 degrees in a frame of 0.008, and each frame must
    // show its share even if no physics step falls in it.
    for (int frame = 0; frame < 3; ++frame) { // some of them see no step
        const float yaw = body->Angles().y;
        game.Advance(0.008f);
        EXPECT_NEAR(body->Angles().y - yaw, 720 * 0.008f, 0.05f) << frame;
    }
    Live(0.4f);
    EXPECT_NEAR(body->Angles().y, 90, 1);
    EXPECT_NEAR(controller.Velocity().x, controller.m_GroundSpeed.x, 0.1f);
    controller.Leap(4.9f);
    // Sixty steps of 0.02 cover the leap, the landing and a moment after, when the feet could dip
    // below the floor.
    for (int step = 0; step < 60; ++step) {
        game.Advance(0.02f);
        EXPECT_GT(body->Position().y, -0.01f) << "sinks in";
    }
    EXPECT_TRUE(controller.m_Grounded);
}

TEST_F(CharacterTest, AJumpThatIsAskedForTooEarlyOrTooLateByAMomentComesAllTheSame) {
    body->Add<Fall>();
    body->Add<Jump>();
    auto& controller = body->Add<CharacterController>();
    body->Add<ControllerHandler>();
    // Holds the button for a single step of 0.02, so what happens later rests on the press being
    // remembered.
    const auto press = [&] {
        game.input.Press("Jump");
        game.Advance(0.02f);
        game.input.Release("Jump");
    };
    Live(0.3f);
    controller.Leap(3);
    // Pressed 0.2 seconds into the leap, the wish has lapsed by the time of landing.
    Live(0.2f);
    press();
    Live(0.3f);
    EXPECT_TRUE(controller.m_Grounded) << "long before landing";
    controller.Leap(3);
    // The same leap with the press at 0.32 seconds: now the ground is near enough for the wish to
    // survive until landing.
    Live(0.32f);
    press();
    Live(0.12f);
    EXPECT_GT(controller.Velocity().y, 2) << "right before landing";
    Live(1);

    game.world.Find("Ground")->SetPosition({0, -4, 0}); // a step beyond an edge
    // The floor has been gone for 0.04 seconds, yet the jump is still granted.
    Live(0.04f);
    press();
    EXPECT_GT(controller.Velocity().y, 4);
}

TEST_F(CharacterTest, HoldsAddUpAndTheLastOneLetsTheBodyStand) {
    body->Add<Fall>();
    auto& controller = body->Add<CharacterController>();
    Play &seat = AddPlay(), &carrier = AddPlay();
    auto& agent = body->Add<NavAgent>();
    // Switched off beforehand, so that letting go has an earlier state to restore and not merely
    // everything to turn on.
    agent.SetEnabled(false);
    Object& chair = game.world.Add("Chair", {1, 0, 0});
    auto* rigid = body->Get<RigidBody>();

    // Both holds switch off the shape, so it may come back only when the second is released. The
    // carrier names no parent, and the chair stays the parent.
    HeldBody::Take(*body, seat, {.off = Hold::Weight | Hold::Shape, .parent = &chair});
    HeldBody::Take(*body, carrier, {.off = Hold::Physics | Hold::Shape | Hold::Navigation});
    // Tilting the chair tilts the body with it, which the last check needs: released, the body
    // must be upright again.
    chair.SetAngles({30, 90, 0});
    EXPECT_EQ(body->Parent(), &chair);
    EXPECT_TRUE(rigid->IsKinematic());
    HeldBody::LetGo(*body, seat);
    EXPECT_FALSE(controller.m_CapsuleCollider->IsEnabled()) << "the carrier still holds it";
    EXPECT_TRUE(rigid->IsKinematic());
    HeldBody::LetGo(*body, carrier);
    EXPECT_TRUE(controller.m_CapsuleCollider->IsEnabled());
    EXPECT_FALSE(agent.IsEnabled()) << "it was off before";
    EXPECT_FALSE(rigid->IsKinematic());
    EXPECT_TRUE(rigid->HasGravity());
    EXPECT_EQ(rigid->Constraints(), Freeze::Rotation);
    EXPECT_EQ(body->Parent(), nullptr);
    EXPECT_NEAR(body->Up().y, 1, 1e-4f) << "stands upright";
}

TEST_F(CharacterTest, WhoeverIsLetThroughAThingMeetsItAgainAfterwards) {
    // The wall fills z from 1.4 to 1.6, so a body beyond 2.2 has passed right through.
    Object& wall = AddBox("Wall", {0, 1, 1.5f}, {10, 2, 0.2f});
    const Ref<Object> friendly = game.world.Add("Friend", {2, 0, 0});
    for (const Ref<Object>& each : {body, friendly}) {
        each->Add<CharacterController>();
        HeldBody::Take(*each, *each->Get<CharacterController>(), {.through = &wall});
    }
    auto& controller = *body->Get<CharacterController>();
    controller.Move(0, 1, {});
    Live(1.2f);
    EXPECT_GT(body->Position().z, 2.2f);
    // Only this body's leave to pass ends. Walking back it must stop at the far face, at 1.6,
    // while the friend's own hold still lets it through.
    HeldBody::LetGo(*body, controller);
    controller.Move(0, -1, {});
    friendly->Get<CharacterController>()->Move(0, 1, {});
    Live(1.5f);
    EXPECT_GT(body->Position().z, 1.6f);
    EXPECT_GT(friendly->Position().z, 2.2f) << "is still let through";
}

struct Mourner : ComponentOf<Mourner> {
    int tears = 0;
    void Cry() {
        ++tears;
        // Takes itself off the list while that list is being called, which the hub has to bear.
        EventHub::Unregister(*object, events::OnDeath, *this, &Mourner::Cry);
    }
};

TEST_F(CharacterTest, EventsReachSleepersAndBearChangesMeanwhile) {
    EventHub::Execute(*body, events::OnDeath); // nobody listens
    // One listener is registered twice and then disabled: it must still hear the event, and just
    // once. The second call finds nobody, since both have left by then.
    Mourner &once = body->Add<Mourner>(), &other = body->Add<Mourner>();
    for (Mourner* each : {&once, &once, &other})
        EventHub::Register(*body, events::OnDeath, *each, &Mourner::Cry);
    once.SetEnabled(false);
    EventHub::Execute(*body, events::OnDeath);
    EventHub::Execute(*body, events::OnDeath);
    EXPECT_EQ(once.tears, 1);
    EXPECT_EQ(other.tears, 1);
}

} // namespace

/*
 * Puts one character with a CharacterController on an open field and checks its movement against
 * walls, steps, furniture, moving floors and gaps, as well as its falls and jumps. Each test gives
 * input through Move, Leap, a push or a button, advances the game in small steps, and then looks
 * at position, speed and the grounded flag. Where a brief slip would matter, the check runs after
 * every step or keeps the highest point reached, since the end state alone would hide it.
 */
#include "kit/characters/CharacterController.h"

#include "OpenField.h"
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"

namespace {

class CharacterControllerTest : public OpenField {
protected:
    Ref<Object> body = game.world.Add("Somebody");
};

TEST_F(CharacterControllerTest, ABlowThrowsWhomAWallOnlyStops) {
    auto& controller = body->Add<CharacterController>();
    Live(0.3f);
    body->Get<RigidBody>()->AddForce({6, 0, 0}, Push::VelocityChange);
    // A tenth of a second later much of the push must remain; by the end it has worn off, having
    // moved the body more than 0.4.
    Live(0.1f);
    EXPECT_GT(controller.Velocity().x, 2);
    Live(1.5f);
    EXPECT_NEAR(controller.Velocity().x, 0, 0.05f);
    EXPECT_GT(body->Position().x, 0.4f);

    AddBox("Wall", body->Position() + Vec3{0, 1, 2}, {4, 2, 1});
    controller.Move(0, 1, {});
    Live(2);
    controller.Move(0, 0, {});
    const Vec3 atWall = body->Position();
    Live(0.5f);
    EXPECT_LT(Distance(body->Position(), atWall), 0.1f);
}

TEST_F(CharacterControllerTest, WalksUpStepsAndRampsButNotOntoFurniture) {
    // One obstacle on the way along z. Its top lies at height unless it is tilted, aside shifts it
    // along x, and isClimbed says whether the walker should end up on it.
    struct Thing {
        const char* what;
        float height;
        Vec3 tilt;
        bool isClimbed;
        float aside = 0, width = 4;
    } constexpr kThings[] = {
        {"kerb", 0.15f, {}, true},
        {"high step", 0.33f, {}, true},
        {"steep stairs", 0, {-33, 0, 0}, true},
        {"chair", 0.45f, {}, false},
        {"low table", 0.4f, {}, false},
        {"bed, at an angle", 0.55f, {0, 30, 0}, false},
        {"cupboard", 0.8f, {}, false},
        {"stool, half in the way", 0.6f, {}, false, 0.36f, 0.35f},
    };
    auto& controller = body->Add<CharacterController>();
    for (const Thing& thing : kThings) {
        Object& box =
            AddBox(thing.what, {thing.aside, thing.height - 0.5f, 2}, {thing.width, 1, 2});
        box.SetAngles(thing.tilt);
        // Every obstacle is met from the same start, with the one before already destroyed.
        controller.SetPosition({});
        controller.Move(0, 1, {});
        float highest = 0;
        for (int step = 0; step < 100; ++step) {
            game.Advance(0.02f);
            highest = std::max(highest, body->Position().y);
        }
        // The peak counts, not the final height, as a walker might climb and come down again. Even
        // the kerb, at 0.15, clears the threshold of 0.1.
        EXPECT_EQ(highest > 0.1f, thing.isClimbed) << thing.what << " " << highest;
        box.DestroyNow();
    }
}

TEST_F(CharacterControllerTest, WhomACrowdPressesAgainstAChairStaysOnTheFloor) {
    AddBox("Chair", {0, 0.2f, 1}, {0.4f, 0.4f, 0.4f});
    AddBox("Desk", {0, 0.34f, 1.6f}, {0.7f, 0.68f, 0.5f});
    auto& controller = body->Add<CharacterController>();
    body->Add<NavMeshAgentBridge>();
    Live(0.3f);
    float highest = 0;
    for (int step = 0; step < 150; ++step) {
        // Fifteen pushes in three seconds press the body towards the chair, whose front is at 0.8
        // and whose top is at 0.4.
        if (step % 10 == 0) controller.BePushed({0, 0, 1.5f});
        game.Advance(0.02f);
        highest = std::max(highest, body->Position().y);
    }
    // Shows that the pushes did move the body; otherwise staying low would prove nothing.
    EXPECT_GT(body->Position().z, 0.4f);
    EXPECT_LT(highest, 0.25f);
}

TEST_F(CharacterControllerTest, WhoseFloorIsRaisedStandsOnItHoweverFar) {
    Object& stage = AddBox("Stage", {0, -0.3f, 0}, {4, 1, 4});
    auto& controller = body->Add<CharacterController>();
    // The feet have to rise by 0.2, 0.5 and 0.4. The last two are more than the character would
    // climb by walking, but a floor that comes up beneath it must still carry it.
    for (const float top : {0.2f, 0.7f, 1.1f}) {
        stage.SetPosition({0, top - 0.5f, 0});
        Live(0.7f);
        EXPECT_NEAR(body->Position().y, top, 0.02f);
        EXPECT_TRUE(controller.m_Grounded);
    }
}

TEST_F(CharacterControllerTest, WhoIsWedgedBetweenStoolsStandsThereAndGetsOut) {
    // The inner faces are 0.185 from the centre, which leaves a gap 0.37 wide, and the tops are at
    // 0.7.
    for (const Vec3 side : {Vec3{-0.36f, 0, 0}, {0.36f, 0, 0}, {0, 0, -0.36f}, {0, 0, 0.36f}})
        AddBox("Stool", side + Vec3{0, 0.35f, 0}, {0.35f, 0.7f, 0.35f});
    auto& controller = body->Add<CharacterController>();
    controller.SetPosition({0, 0.5f, 0});
    Live(1);
    // The body hangs between the stools without reaching the floor, yet it must count as grounded,
    // or it could not walk out.
    EXPECT_GT(body->Position().y, 0.2f);
    EXPECT_TRUE(controller.m_Grounded);
    controller.Move(0, -1, {});
    Live(1.5f);
    // Past the stool on that side and back on the floor, not left standing on top.
    EXPECT_LT(body->Position().z, -1);
    EXPECT_NEAR(body->Position().y, 0, 0.02f);
}

TEST_F(CharacterControllerTest, WhoseControllerIsSwitchedOffStands) {
    auto& controller = body->Add<CharacterController>();
    controller.Move(0, 1, {});
    Live(1);
    // The walk is still asked for here; switching off alone has to end it.
    controller.SetEnabled(false);
    const Vec3 place = body->Position();
    Live(1);
    EXPECT_LT(Distance(body->Position(), place), 0.1f);
}

TEST_F(CharacterControllerTest, WhoIsTakenDownstairsWhileSwitchedOffHasNotFallen) {
    const auto& fall = body->Add<Fall>();
    auto& controller = body->Add<CharacterController>();
    Live(0.3f);
    body->SetPosition({0, 5, 0});
    Live(0.1f); // over a stair, say
    controller.SetEnabled(false);
    // The body is set down while the controller is off, so the height it had before must not be
    // taken for a fall when it comes back on.
    body->SetPosition({});
    controller.SetEnabled(true);
    for (int step = 0; step < 20; ++step) {
        game.Advance(0.02f);
        EXPECT_FALSE(fall.m_Active) << step;
    }
}

TEST_F(CharacterControllerTest, TurnsSetsOffAndLandsWithoutAJerk) {
    body->Add<Fall>();
    auto& controller = body->Add<CharacterController>();
    Live(0.3f);
    controller.Move(1, 0, {});
    game.Advance(0.02f);
    for (int frame = 0; frame < 3; ++frame) { // some of them see no step
        const float yaw = body->Angles().y;
        // Shorter than the 0.02 used elsewhere, to show that the turn is spread over frames and
        // does not come in jumps.
        game.Advance(0.008f);
        EXPECT_NEAR(body->Angles().y - yaw, 720 * 0.008f, 0.05f) << frame;
    }
    Live(0.4f);
    // A quarter turn at 720 degrees a second takes 0.125 seconds, so it is long finished.
    EXPECT_NEAR(body->Angles().y, 90, 1);
    EXPECT_NEAR(controller.Velocity().x, controller.m_GroundSpeed.x, 0.1f);
    controller.Leap(4.9f);
    for (int step = 0; step < 60; ++step) {
        game.Advance(0.02f);
        EXPECT_GT(body->Position().y, -0.01f) << "sinks in";
    }
    EXPECT_TRUE(controller.m_Grounded);
}

TEST_F(CharacterControllerTest, AJumpThatIsAskedForTooEarlyOrTooLateByAMomentComesAllTheSame) {
    body->Add<Fall>();
    body->Add<Jump>();
    auto& controller = body->Add<CharacterController>();
    body->Add<ControllerHandler>();
    const auto press = [&] {
        game.input.Press("Jump");
        game.Advance(0.02f);
        game.input.Release("Jump");
    };
    Live(0.3f);
    controller.Leap(3);
    // A press here comes too early and is forgotten; 0.32 seconds into the next leap it is kept
    // until landing.
    Live(0.2f);
    press();
    Live(0.3f);
    EXPECT_TRUE(controller.m_Grounded) << "long before landing";
    controller.Leap(3);
    Live(0.32f);
    press();
    Live(0.12f);
    // Leaping at 3 and falling since, the body can be rising this fast only through a new jump.
    EXPECT_GT(controller.Velocity().y, 2) << "right before landing";
    Live(1);

    game.world.Find("Ground")->SetPosition({0, -4, 0}); // a step beyond an edge
    Live(0.04f);
    // There is no floor within reach now, so the jump relies on the short grace after leaving the
    // ground.
    press();
    EXPECT_GT(controller.Velocity().y, 4);
}

} // namespace

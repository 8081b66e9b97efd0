/*
 * Walks a player up to switches of several kinds, presses the action button, answers the choice if
 * there is one, and checks the lights, clock, music, scenes or objects that the switch governs.
 * The helpers place a trigger box for each switch and move the player into it, so a use is always
 * an arrival, a few frames, a press and perhaps an answer. Leaving is a step of its own, since
 * some switches behave differently until the player has gone.
 */
#include "core/choices/SentakusiCommandManager.h"
#include "core/clock/TownClock.h"
#include "core/controls/ActionPrompts.h"
#include "core/music/Music.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/Centre.h"
#include "world/switches/CurtainOpen.h"
#include "world/switches/IlumiSwitchTrigger.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

using enum ActionSwitchType;

class Switches : public CentreTest {
protected:
    Switches() {
        SentakusiCommandManager::AddTo(*system.object);
        // The player is moved by setting its position, so the body is kinematic; collider and body
        // let the trigger boxes notice it.
        player.Add<SphereCollider>();
        player.Add<RigidBody>().SetKinematic(true);
        // An empty builder is enough: the tests ask whether the lights exist, not what they look
        // like.
        game.resources.Register("Lights", [](Object&) {});
    }

    template <class T> T& AddSwitch() {
        // Switches stand at x = 10, 20, 30 and so on, so the player is at one at a time, and the
        // origin is clear of them all.
        Object& object = game.world.Add("switch", {next += 10, 0, 0});
        object.Add<BoxCollider>().SetTrigger(true);
        return object.Add<T>();
    }
    IlumiSwitchTrigger& AddLights(ActionSwitchType kind = Illumi) {
        auto& lights = AddSwitch<IlumiSwitchTrigger>();
        lights.rtype = kind;
        lights.ResourcePath = "Lights";
        return lights;
    }
    void Use(const Component& at, const char* answer = nullptr) {
        player.SetPosition(at.object->Position());
        // The trigger needs some frames to notice the player before the press can count.
        Frames(6);
        Press("Action");
        if (answer) Click(answer);
        Frames(2);
    }

    float next = 0;
};

TEST_F(Switches, LightsOfferTheNightOnlyByDay) {
    const struct {
        const char *moment, *answer;
        // No answer means that no second choice may appear. At 09:00 the first answer skips ahead
        // to 20:00, at 04:10 the second leaves the time alone, and 20:10 and 03:50 already count
        // as night.
        double then;
    } cases[] = {{"Mon 09:00", "answer1", At(20)},
                 {"Tue 04:10", "answer2", At(4, 10)},
                 {"Tue 20:10", nullptr, At(20, 10)},
                 {"Wed 03:50", nullptr, At(3, 50)}};
    const auto& lights = AddLights();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.moment);
        game.JumpTo(one.moment);
        Use(lights, "answer1");
        ASSERT_EQ(CanClick("answer1"), one.answer != nullptr);
        if (one.answer) Click(one.answer);
        // The clock runs on during the frames of a use, hence the tolerance.
        EXPECT_NEAR(system.clock->GameTime(), one.then, 30);
    }
}

TEST_F(Switches, OneIlluminationIsLitAtATimeAndItsMusicEndsWithIt) {
    game.JumpTo("Mon 21:00");
    const auto &park = AddLights(), &avenue = AddLights(), &shrine = AddLights(Syogatsu);
    Use(park, "answer1");
    // The shrine's kind lights up without a question and may burn beside the park's, but the
    // avenue then puts out both.
    Use(shrine);
    // Separate references show whether the objects themselves are gone, whatever the switches hold
    // later.
    const Ref<Object> parkLights = park.Gobj, pines = shrine.Gobj;
    EXPECT_TRUE(parkLights && pines);

    Use(avenue, "answer1");
    EXPECT_FALSE(parkLights || pines);
    // The park is already dark, so declining there must leave the avenue and its music alone.
    Use(park, "answer2");
    EXPECT_TRUE(avenue.Gobj);
    EXPECT_EQ(system.music->Sound_BGM_MainID, BGM_MainID::Xmas1);
    Use(avenue, "answer2");
    EXPECT_FALSE(avenue.Gobj);
    EXPECT_EQ(system.music->Sound_BGM_MainID, BGM_MainID::main_AfterShool);
}

TEST_F(Switches, ALaserSwitchWorksOnceAVisit) {
    auto& laser = AddSwitch<SwitchSelectTrigger>();
    Object &beams = game.world.Add("beams"), &button = game.world.Add("button"),
           &lamp = game.world.Add("lamp");
    laser.Atype = Momogumi_1F_Laser;
    laser.gobj = {beams, button, lamp};
    Use(laser);
    EXPECT_EQ(system.prompts->Label(), "");
    // A second press during the same visit must change nothing.
    Use(laser);
    EXPECT_TRUE(!beams.IsActive() && lamp.IsActive());
    EXPECT_FLOAT_EQ(button.Position().y, 0.1f);

    // Going back to the origin ends the visit and arms the switch again.
    player.SetPosition({});
    Frames(6);
    Use(laser);
    EXPECT_TRUE(beams.IsActive() && !lamp.IsActive());
    EXPECT_FLOAT_EQ(button.Position().y, 0);

    // Two blows would cancel out if a blow toggled the beams.
    for (int blow = 0; blow < 2; ++blow) laser.Strike();
    EXPECT_FALSE(beams.IsActive()) << "a scuffle beside it lights them again";
    player.SetPosition({});
    Frames(6);
    Use(laser);
    EXPECT_FALSE(beams.IsActive()) << "a shot has put them out, and nobody has noticed";
}

TEST_F(Switches, ASceneOnItsWayIsNeitherDoubledNorCalledOff) {
    game.scenes.Register("dinner", [](Scene& scene) -> SceneBuild {
        scene.Add("table").Add<BoxCollider>();
        // The yields keep the scene under construction while the second press arrives.
        for (int i = 0; i < 20; ++i) co_yield 0;
    });
    auto& bell = AddSwitch<SwitchSelectTrigger>();
    bell.Atype = PalaceDinner;
    bell.AddScenes = {"dinner"};
    const size_t before = game.world.Scenes().size();
    Use(bell);
    Press("Action");
    Frames(40);
    EXPECT_EQ(game.world.Scenes().size(), before + 1);
    Use(bell);
    EXPECT_FALSE(game.world.Find("table"));
}

TEST_F(Switches, ACurtainTurnsBackHalfwayAndGoesByTime) {
    auto& curtain = AddSwitch<::CurtainOpen>();
    Object& cloth = game.world.Add("cloth");
    curtain.ChangeTrm = {cloth};
    Use(curtain);
    // Read after the use, whose own frames may already have moved the cloth.
    const float begun = cloth.LocalScale().z;
    // 120 steps of 1/120 make one second, so the growth of 3 must not depend on the frame length.
    for (int i = 0; i < 120; ++i) game.Advance(1 / 120.f);
    EXPECT_NEAR(cloth.LocalScale().z, begun + 3, 0.05f);
    Press("Action");
    Frames(60);
    EXPECT_EQ(cloth.LocalScale(), Vec3{1});
}

} // namespace

/*
 * Checks two things that come and go by themselves: a scene that is added while the main camera is
 * in a volume, and an object that is destroyed after a set time. The scene tests move the camera
 * in and out, let frames pass and count the loaded scenes named "annex". The timer test changes
 * the time scale and switches one timer off.
 */
#include "Playing.h"
#include "core/lifetime/AdditiveSceneTrigger.h"
#include "core/lifetime/DestroyTimer.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "kit/characters/camera/Noticed.h"

namespace {

constexpr Vec3 kInside{0, 0, 0}, kOutside{20, 0, 0};

SceneBuild BuildAnnex(Scene&) {
    // Ten pauses spread the build over several frames, so that a test can leave while it still
    // loads.
    for (int stretch = 0; stretch < 10; ++stretch) co_yield 0.5f;
}

class AdditiveSceneTest : public PlayingTest {
protected:
    AdditiveSceneTest() {
        game.scenes.Register("annex", BuildAnnex);
        game.scenes.Register("town", [](Scene&) -> SceneBuild { co_return; });
        // The town is loaded before the volume and the camera are added, so that this load cannot
        // sweep them away.
        game.scenes.Load("town");
        Frames(1);
        Object& volume = game.world.Add("Volume");
        volume.Add<BoxCollider>([](BoxCollider& box) { box.SetTrigger(true); });
        trigger = volume.Add<AdditiveSceneTrigger>();
        trigger->SceneName = "annex";
        camera = game.world.Add("Camera", kOutside);
        camera->tag = "MainCamera";
        LetAreasNotice(*camera);
    }
    void Stay(Vec3 at, int frames = 20) {
        camera->SetPosition(at);
        Frames(frames);
    }
    long Annexes() const {
        return std::ranges::count(game.world.Scenes(), "annex", [](auto& s) { return s->name; });
    }

    Ref<AdditiveSceneTrigger> trigger;
    Ref<Object> camera;
};

TEST_F(AdditiveSceneTest, ComesAndGoesWithTheMainCameraAlone) {
    camera->tag = "SubCamera";
    Stay(kInside);
    EXPECT_EQ(Annexes(), 0);
    Stay(kOutside);
    // The tag changes while the camera is outside, so the next move is a fresh entry under the new
    // tag.
    camera->tag = "MainCamera";
    Stay(kInside);
    EXPECT_EQ(Annexes(), 1);
    // An object added while the annex is there must not belong to it, or it would vanish with it.
    const Ref<Object> dropped = game.world.Add("Dropped meanwhile");
    Stay(kOutside);
    EXPECT_EQ(Annexes(), 0);
    EXPECT_TRUE(dropped);
}

TEST_F(AdditiveSceneTest, WithoutExitItComesOnceAndStays) {
    trigger->Exit = false;
    // Each stay is too short for the load to finish, so repeated entries during the load must not
    // start a second one.
    for (int i = 0; i < 6; ++i) Stay(kInside, 3), Stay(kOutside, 3);
    EXPECT_EQ(Annexes(), 1);
}

TEST_F(AdditiveSceneTest, IsNotStrandedByWhoLeavesWhileItLoads) {
    Stay(kInside, 3);
    Stay(kOutside);
    EXPECT_EQ(Annexes(), 0);

    Stay(kInside, 3);
    // This time the whole scene is replaced during the load, and the annex must not turn up
    // afterwards.
    game.scenes.Load("town");
    Frames(20);
    EXPECT_EQ(Annexes(), 0);
}

using DestroyTimerTest = PlayingTest;

TEST_F(DestroyTimerTest, CountsPlayedTimeAndSparesWhenSwitchedOff) {
    const Ref<Object> litter = game.world.Add("Litter"), keepsake = game.world.Add("Keepsake");
    litter->Add<DestroyTimer>().dtime = 2;
    keepsake->Add<DestroyTimer>().dtime = 2;
    Live(1);
    keepsake->Get<DestroyTimer>()->SetEnabled(false);
    game.time.Scale = 0;
    Live(5);
    EXPECT_TRUE(litter);
    game.time.Scale = 1;
    // Before the pause 1 s was counted, and the 5 s in it add nothing; 1 + 1.1 = 2.1 s then passes
    // the limit of 2. The other timer would be over too if it still ran.
    Live(1.1f);
    EXPECT_FALSE(litter);
    EXPECT_TRUE(keepsake);
}

} // namespace

/*
 * Builds a player, a camera and the system by hand and checks which view the camera takes. The
 * state is chosen by CameraStateReset from age, size and name, so a test changes the body, resets
 * and then reads the state. Other tests switch between the following camera and the one behind a
 * seat, where a short Advance is needed before the shown view can be read.
 */
#include "Playing.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/settings/SettingManager.h"

#include <set>

namespace {

class CameraStatesTest : public PlayingTest {
protected:
    // Hana and the system are members, so they exist before this body runs; the camera is made
    // here and tied to both. The step at the end lets the new components run once before a test
    // looks at them.
    CameraStatesTest() {
        status = hana.Add<CharacterStatus>();
        Object& eye = game.world.Add("camera");
        eye.Add<Camera>();
        view = eye.Add<CameraController>();
        view->SetCharacter(&hana);
        system.m_Character = hana;
        system.m_CharacterStatus = status;
        system.cameras->m_CameraController = view;
        game.Advance(0.02f);
    }
    Object& hana = game.world.Add("Hana", {3, 0, 4}, {0, 90, 0});
    SystemManager& system = SystemManager::AddTo(game.world.Add("System"));
    Ref<CharacterStatus> status;
    Ref<CameraController> view;
};

TEST_F(CameraStatesTest, SuitsTheBody) {
    const struct {
        int age;
        float size;
        // The borders are tested from both sides: 12 is a child and 13 is not, 3 is ordinary and 4
        // a giant, 0.5 is ordinary and 0.2 small. A child of size 4 stays with the child's state,
        // and one name gets it at any age.
        const char *name, *state;
    } bodies[] = {
        {16, 1, "Hana", "Default"},           {12, 1, "Hana", "Default_Child"},
        {13, 1, "Hana", "Default"},           {12, 4, "Hana", "Default_Child"},
        {16, 3, "Hana", "Default"},           {16, 4, "Hana", "Default_Giant"},
        {16, 0.5f, "Hana", "Default"},        {16, 0.2f, "Hana", "Default Small"},
        {30, 1, "Mr nekoS", "Default_Child"},
    };
    for (const auto& body : bodies) {
        status->Age = body.age;
        hana.SetLocalScale(Vec3{body.size});
        hana.name = body.name;
        system.cameras->CameraStateReset();
        EXPECT_EQ(view->DefaultState(), body.state) << body.age << " years, " << body.size;
    }
}

TEST_F(CameraStatesTest, ComesAsNearToAShrunkenChildAsToAnybodyShrunken) {
    for (const float size : {0.2f, 4.f}) {
        // Holds the distances found for both ages; a set with one element means that they are
        // equal to the last bit.
        std::set<float> away;
        for (const int age : {5, 16}) {
            status->Age = age;
            hana.SetLocalScale(Vec3{size});
            system.cameras->CameraStateReset();
            away.insert(view->ActiveState().m_CameraOffset.z);
        }
        EXPECT_EQ(away.size(), 1) << size;
    }
    hana.SetLocalScale(Vec3{1});
    status->Age = 5;
    // Read before the reset, so this is still the distance from the last round of the loop, at
    // size 4.
    const float shrunken = view->ActiveState().m_CameraOffset.z;
    system.cameras->CameraStateReset();
    EXPECT_NE(view->ActiveState().m_CameraOffset.z, shrunken) << "has its own size again";
}

TEST_F(CameraStatesTest, ChosenSoftnessLastsAlsoInPoseMode) {
    auto& settings = game.world.Add("Settings").Add<SettingManager>();
    settings.SmoothCamera = true;
    settings.SmoothCameraMove = 0.2f;
    view->PoseModeCamera = true;
    status->Age = 5;
    system.cameras->CameraStateReset();
    // In pose mode even a child of five gets the ordinary state, and the chosen softness has to
    // reach that one too.
    EXPECT_EQ(view->DefaultState(), "Default");
    EXPECT_EQ(view->ActiveState().m_MoveSmoothing, 0.2f);
}

TEST_F(CameraStatesTest, SoftnessFollowsItsSettingAtOnce) {
    auto& settings = game.world.Add("Settings").Add<SettingManager>();
    const float ordinary = view->ActiveState().m_TurnSmoothing;
    for (const bool on : {true, false}) {
        settings.SmoothCamera = on;
        game.Advance(0.02f);
        // No reset is called here: a single step must bring the setting in and, once it is off,
        // the old value back.
        EXPECT_EQ(view->ActiveState().m_TurnSmoothing, on ? settings.SmoothCameraTurn() : ordinary);
    }
}

TEST_F(CameraStatesTest, OneViewShowsAndReturnsToTheOneThatFollows) {
    const auto shown = [&] {
        game.Advance(0.02f);
        return game.visibility.Main()->object;
    };
    const Ref<Object> following = view->object;
    system.cameras->CameraChangeBehind(true);
    const Ref<Object> behind = shown();
    EXPECT_NE(behind, following);
    EXPECT_EQ(behind->tag, "MainCamera");
    // She stands at x = 3 and is turned by 90 degrees to look along x, so a camera at x below 1 is
    // more than two units behind her.
    EXPECT_LT(behind->Position().x, 1) << "behind who looks along x";
    system.cameras->CameraReset();
    EXPECT_EQ(shown(), behind) << "menus that close leave the seat's view alone";
    system.cameras->CameraResetFromBehind();
    EXPECT_EQ(shown(), following);
    EXPECT_TRUE(view->IsRunning());

    system.ChangeCharacter = {hana, game.world.Add("Taro")};
    system.cameras->CameraChangeBehind(true);
    // Playing somebody else ends the view from behind without a call to CameraResetFromBehind.
    system.ChangeSelectCharacter(1, true);
    EXPECT_EQ(shown(), following) << "stays behind whom nobody plays any more";
    system.ChangeSelectCharacter(0, true);

    Object& counter = game.world.Add("counter", {30, 1, 0});
    system.cameras->CameraChangeLookatTarget(counter);
    // Ten seconds, for the camera glides the 27 or so units to the counter. The way back after
    // CameraReset takes a single step.
    for (int i = 0; i < 500; ++i) game.Advance(0.02f);
    EXPECT_LT(Distance(following->Position(), counter.Position()), 1.5f);
    system.cameras->CameraReset();
    game.Advance(0.02f);
    EXPECT_LT(Distance(following->Position(), hana.Position()), 6);
}

} // namespace

// Whatever the player does answers for itself: nothing in the centre knows this broom.
#include "actions/Situation.h"

#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "core/menus/Warp.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

namespace {

// An ability that is also a Situation: it names its own button layout, sets its own camera state
// and reports the player as away, so the tests need no real flying. farewells counts the calls of
// PlayerLeaves.
struct Broom : ComponentOf<Broom, Ability>, Situation {
    int farewells = 0;
    std::optional<Layout> Buttons() const override { return Layout::Dive; }
    void ShowView(Cameras& cameras) override {
        cameras.m_CameraController->ChangeState("Dive", true);
    }
    bool IsAway() const override { return true; }
    void PlayerLeaves() override { ++farewells; }
    void Fly() {
        StartAbility();
        ViewChanges(*object);
    }
};

class SituationTest : public CentreTest {
protected:
    SituationTest() {
        Object& eye = game.world.Add("Camera");
        eye.Add<Camera>();
        view = eye.Add<CameraController>();
        for (Object* each : {&player, &ken}) each->Add<CharacterController>();
        broom = player.Add<Broom>();
        // Slot 2 belongs to Ken, which is why Play(2) hands the game over to him.
        system.ChangeCharacter[2] = ken;
        Play(1);
        broom->Fly();
        Frames(1);
    }
    void Play(int who) {
        system.ChangeSelectCharacter(who, true);
        Frames(1);
    }
    // Both signs must agree: a view wider than that of a default CameraState, and the Dive layout.
    // If either is missing, Flies is false.
    bool Flies() const { // for the player's view and buttons
        return view->ActiveState().m_FieldOfView > CameraState().m_FieldOfView &&
               system.controls->CurrentLayout() == Layout::Dive;
    }

    // Members are initialised before the constructor's body runs, so Ken already stands in the
    // world when the loop there gives him his controller.
    Object& ken = game.world.Add("Ken", {3, 0, 0});
    Ref<CameraController> view;
    Ref<Broom> broom;
};

TEST_F(SituationTest, ViewAndButtonsGoWithWhoeverIsPlayed) {
    EXPECT_TRUE(Flies());
    EXPECT_FALSE(HasFreeHands(player));
    const int before = broom->farewells;
    Play(2);
    EXPECT_FALSE(Flies());
    EXPECT_EQ(broom->farewells, before + 1);
    EXPECT_TRUE(broom->m_Active) << "it may fly on by itself";
    Play(1);
    EXPECT_TRUE(Flies());
}

TEST_F(SituationTest, AWarpEndsIt) {
    Warp(game.world.Add("There", {40, 0, 0}));
    Frames(1);
    // Flies is false as soon as one of its two signs is gone, so the layout is checked once more
    // by itself below.
    EXPECT_FALSE(broom->m_Active || Flies());
    EXPECT_TRUE(HasFreeHands(player));
    EXPECT_EQ(system.controls->CurrentLayout(), Layout::Adventure);
}

} // namespace

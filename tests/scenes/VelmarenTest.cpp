/*
 * Plays through the scene "velmaren" by placing the character, feeding input, letting frames pass
 * and then reading what became of the world. The two loading tests use the plain playing fixture,
 * because they start the load themselves and follow it frame by frame. The others run in a town
 * that already stands and share two references to the played character and its controller. Order
 * matters in them: state is often read before an action as well as after it, so that a passing
 * check can be put down to the action.
 */
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "art/town/Plan.h"
#include "core/camera/Cameras.h"
#include "core/light/Lighting.h"
#include "core/menus/Menus.h"
#include "core/messages/Messages.h"
#include "core/places/Places.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/shops/Meals.h"

#include <fstream>
#include <unistd.h>

namespace {

class Velmaren : public TownTest {
protected:
    // Hides the base Walk and adds 20 frames, so that positions are read once the character has
    // come to rest and not in mid-step.
    void Walk(float seconds, float stick = 1) { // and stands again
        TownTest::Walk(seconds, stick);
        Frames(20);
    }
    bool IsIndoors() const { return game.visibility.environment.isRoofed; }

    // Both references are bound once, when the fixture is built, to whoever is played then. A test
    // that calls ChangeSelectCharacter has to read m_Character again. The controller is fetched
    // through player and so must be declared after it.
    Object& player = *System().m_Character;
    CharacterController& controller = *player.Get<CharacterController>();
};

using VelmarenLoading = PlayingTest;

} // namespace

TEST_F(VelmarenLoading, TheBarMovesOnAndNeverBack) {
    Content content{game};
    const auto loading = game.scenes.LoadSlowly("velmaren");
    int moves = 0;
    while (!loading->IsLive) {
        const float before = loading->Progress;
        Frames(1);
        // Leaves the test at once on a failed load, which might never become live and would keep
        // the loop turning.
        ASSERT_FALSE(loading->HasFailed);
        ASSERT_GE(loading->Progress, before);
        // The comparison adds 1 when the bar moved and 0 when it stood: 0.2 to 0.3 counts, 0.3 to
        // 0.3 does not.
        moves += loading->Progress > before;
    }
    // A bar that leaps from empty to full in one frame would pass the checks above but fails here.
    EXPECT_GT(moves, 5);
    EXPECT_EQ(LogTotal().warnings, 0);
}

TEST_F(VelmarenLoading, ABrokenPlanFailsTheLoad) {
    Content content{game};
    // The process id keeps test processes that run side by side from sharing, and deleting, one
    // copy.
    const std::filesystem::path data =
        testing::TempDir() + "broken-plan-" + std::to_string(getpid());
    std::filesystem::copy(DataPath(""), data, std::filesystem::copy_options::recursive);
    // Opening the stream empties the copied plan, and the temporary closes at the end of the
    // statement, so the broken text is on disk before loading begins.
    std::ofstream(data / "town/town.json") << "{ half a";
    // Stays set until the loop below has ended, since the load is spread over frames and may read
    // data in any of them.
    setenv("TSUBAME_DATA", data.c_str(), 1);
    const auto loading = game.scenes.LoadSlowly("velmaren");
    while (!loading->IsLive && !loading->HasFailed) Frames(1);
    unsetenv("TSUBAME_DATA");
    std::filesystem::remove_all(data);
    EXPECT_TRUE(loading->HasFailed);
    expectedErrors = 1;
}

TEST_F(Velmaren, ThoseWhoWaitStayNearAndLookAtWhoComes) {
    Frames(60);
    // Character i is measured from the marker of the same index, so the third is compared with
    // "player[2]".
    for (size_t i = 0; i < 5; ++i) {
        const Vec3 start = game.world.Find("player[" + std::to_string(i) + "]")->Position();
        EXPECT_LT(Distance(System().ChangeCharacter[i]->Position(), start), 8) << i;
    }
    const Object& boy = *System().ChangeCharacter[0];
    EXPECT_FALSE(boy.Get<LookAtIK>()->IsEnabled());
    // The point is two units along the boy's own z axis, so the player ends up before him
    // whichever way he faces.
    Put(boy.ToWorld(Vec3{0, 0, 2}), 180);
    EXPECT_TRUE(boy.Get<LookAtIK>()->IsEnabled());
}

TEST_F(Velmaren, WhoeverOneBeginsAsIsSeenFromHeadToFoot) {
    const auto& eye = *System().cameras->m_CameraController->object->Get<Camera>();
    for (int i = 0; i < 5; ++i) {
        System().ChangeSelectCharacter(i, true);
        const Object& point = *game.world.Find("player[" + std::to_string(i) + "]");
        Put(point.Position(), point.Angles().y);
        const Object& played = *System().m_Character;
        const Object& head = *played.GetBelow<Animator>()->Bone(HumanBone::Head);
        for (const Vec3 part : {played.Position(), head.Position()}) {
            // Pixels become fractions of the picture: 960 of 1920 across gives 0.5. Dividing z by
            // 1 leaves the depth as it was, for the check that the part lies before the camera.
            // Across, 0.25 to 0.75 passes; in height, anything from 0 to 1.
            const Vec3 shown = eye.ScreenPoint(part) / Vec3{eye.Pixels().x, eye.Pixels().y, 1};
            EXPECT_GT(shown.z, 0) << i;
            EXPECT_NEAR(shown.x, 0.5f, 0.25f) << i;
            EXPECT_NEAR(shown.y, 0.5f, 0.5f) << i;
        }
    }
}

TEST_F(Velmaren, WhatOneWasToldIsNotForWhoIsPlayedNext) {
    // The test lets no frames pass between these texts and the checks, so it is the change of
    // character that must clear them, not the time running out.
    System().messages->MessageAdd("You got lunch", 5);
    System().messages->JimakuNewText("Hello, Itsuki!", 5);
    System().ChangeSelectCharacter(1, true);
    EXPECT_EQ(System().messages->Subtitle(), "");
    EXPECT_EQ(System().messages->mesTime, 0);
}

TEST_F(Velmaren, OneWalksIntoHomeAndOutAgainAndThroughTheGateIntoSchool) {
    Put({45.5f, 0, -58}, 0);
    // Angle 0 leads towards greater z, so the walk has to get from -58 past -50. The way back
    // starts where this one ended, turned by 180.
    Walk(3.5f);
    EXPECT_GT(player.Position().z, -50);
    EXPECT_TRUE(IsIndoors());
    Put(player.Position(), 180);
    Walk(5);
    EXPECT_LT(player.Position().z, -57);
    EXPECT_FALSE(IsIndoors());

    Put({82, 0, 6}, 0);
    // Checked before the walk too, so that the place is known to change on the way.
    EXPECT_EQ(System().places->m_CharaPlace, PlaceID::Jutaku);
    Walk(26);
    EXPECT_EQ(System().places->m_CharaPlace, PlaceID::SchoolIn);
    EXPECT_TRUE(IsIndoors());
}

TEST_F(Velmaren, NewcomersHearWhereToyWeaponsAreUnlessTheyAreChildren) {
    const std::string hint =
        Localize::FindKey("武器が必要なら【ひまわり組】に行こう！  [MENU]→[場所移動]");
    for (const int who : {1, 2}) {
        // Loaded anew for each of the two, so that a hint given to the first is not counted for
        // the second.
        game.scenes.Load("velmaren");
        Frames(2);
        System().ChangeSelectCharacter(who, true);
        Frames(45);
        // The comparison serves as the expected count: exactly 1 for character 1 and 0 for
        // character 2. A hint given twice fails as well.
        EXPECT_EQ(std::ranges::count(System().messages->messtr, hint), who == 1);
    }
}

// Or the picture would dim on the way.
TEST_F(Velmaren, StairsAndTheLiftAreIndoorsFromFloorToFloor) {
    const art::town::Plan plan{ReadData("town/town.json"), ReadData("town/timetables.json")};
    const auto expectRoof = [&](const std::string& where, const art::town::Rect& rect, float from,
                                float to) {
        const Vec2 middle = rect.Middle();
        // Samples the middle of the footprint every quarter unit, beginning one unit above the
        // floor. For the lift that is 1.2, 1.45 and so on up to 69.95. The second coordinate of
        // the flat rectangle is z in the world.
        for (float chest = from + 1; chest <= to; chest += 0.25f)
            EXPECT_TRUE(System().lighting->IsInRoom({middle.x, chest, middle.y}))
                << where << ' ' << chest;
    };
    // The extra unit at the top is the chest of someone on the last step: stairs from 0 to 3 are
    // sampled from 1 to 4.
    for (const art::town::Stairs& s : plan.stairs)
        if (s.building == "school") expectRoof(s.id, s.rect, s.y0, s.y1 + 1);
    expectRoof("lift", plan.FindThing("lift").rect, 0.2f, 70);
}

TEST_F(Velmaren, OneTurnsOnAnOfficeChair) {
    constexpr Vec3 kAtHome{24.4f, 0, -106.6f};
    Sit& sit = *player.Get<Sit>();
    sit.SetSitObject(&SeatNearest(kAtHome));
    sit.StartAbility();
    // Waits for the character to be seated, but gives up after 200 frames; the check for isSat
    // below then fails.
    for (int i = 0; i < 200 && !sit.isSat; ++i) Frames(1);
    const float before = player.Angles().y;
    game.input.SetAxis("Horizontal", 1);
    Frames(10);
    game.input.SetAxis("Horizontal", 0);
    EXPECT_TRUE(sit.isSat);
    // Wrapping keeps a turn across the half circle small: from 170 to -150 is 40 degrees, not 320.
    EXPECT_GT(std::abs(WrappedAngle(player.Angles().y - before)), 30);
    Walk(0.2f, -1);
    EXPECT_FALSE(sit.m_Active);
}

TEST_F(Velmaren, OneSitsAtADeskAndLiesInBed) {
    const Object& seat = *game.world.Find("class_1_1.5")->GetBelow<SitObject>()->object;
    // A little to the right of the seat and turned 90 degrees from it to the left, which makes the
    // player face the chair.
    Put(seat.Parent()->Position() + seat.Right() * 0.8f, seat.Angles().y - 90);
    Press("Action");
    Frames(120);
    EXPECT_TRUE(player.Get<Sit>()->isSat);
    Walk(0.1f, -1);
    Frames(30);
    EXPECT_FALSE(player.Get<Sit>()->m_Active);
    // Getting up must bring the feet back to the floor and not leave them at the height of the
    // seat.
    EXPECT_NEAR(player.Position().y, seat.Parent()->Position().y, 0.1f);

    const Object* bed = nullptr;
    // There is no break, so the last bed that matches is the one used.
    for (const SleepObject* one : game.world.FindAll<SleepObject>())
        if (one->Furniture && one->Furniture->name.starts_with("home_b_girl"))
            bed = one->object.Get();
    ASSERT_TRUE(bed);
    Put(bed->Parent()->Position() - bed->Right() * 1.1f, 0);
    Press("Action");
    Frames(150);
    EXPECT_TRUE(player.Get<Sleep>()->m_Active);
    EXPECT_LT(Distance(player.Position(), bed->Position()), 0.4f);
    Walk(0.1f, -1);
    Frames(90);
    EXPECT_FALSE(player.Get<Sleep>()->m_Active);
    EXPECT_NEAR(player.Position().y, bed->Parent()->Position().y, 0.1f);
}

TEST_F(Velmaren, WhoFallsThroughTheGroundComesBack) {
    Walk(3);
    const Vec3 before = player.Position();
    controller.SetPosition(before - Vec3{0, 4, 0});
    Frames(40);
    // The height must be the old one, but the spot may be up to 6 units off.
    EXPECT_NEAR(player.Position().y, before.y, 0.1f);
    EXPECT_LT(Distance(player.Position(), before), 6);
}

TEST_F(Velmaren, WhoIsDownWakesUpAtTheNearestSpawnPoint) {
    Put({82, 0, 40}, 0);
    player.Get<CharacterRespawner>()->Spawn();
    Frames(10);
    EXPECT_LT(Distance(player.Position(), game.world.Find("respawn[2]")->Position()), 0.3f);
}

TEST_F(Velmaren, WhoIsDownHasSleptItOffWhenHoursAreSkipped) {
    Health& health = *player.Get<Health>();
    health.InstantDeath();
    Frames(60);
    ASSERT_FALSE(health.IsAlive());
    Press("Setting");
    for (int i = 0; i < 2; ++i) System().menus->NextTime(); // the first is only minutes away
    System().menus->SettingBack();
    Frames(30);
    EXPECT_TRUE(health.IsAlive());
    const Vec3 before = player.Position();
    // Being alive is not enough: the player must also obey the stick again.
    Walk(1);
    EXPECT_GT(Distance(player.Position(), before), 0.5f);
}

TEST_F(Velmaren, TreesGoWithTheirTrunks) {
    const Object& trees = *System().places->Trees.at(0);
    // The centre is copied out while the trees still stand, so the same line can be tried after
    // they are gone.
    const Vec3 trunk = trees.GetBelow<Collider>()->Bounds().Center(), aside{0.5f, 0, 0};
    EXPECT_TRUE(game.physics.Linecast(trunk + aside, trunk));
    SettingManager::Instance()->Trees = false;
    Frames(2);
    EXPECT_FALSE(trees.IsActive());
    EXPECT_FALSE(game.physics.Linecast(trunk + aside, trunk));
}

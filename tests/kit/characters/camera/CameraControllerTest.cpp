/*
 * Places a figure among boxes and doors and checks where the camera goes, how far it moves in one
 * frame and what it makes transparent. The fixture puts Camera, ClearView and CameraController on
 * one object and gives it a figure at the origin that faces +x, so the camera belongs at negative
 * x. Tests alter the world, let time pass with game.Advance or Live, and read Eye(), the angles,
 * points on the screen or the _Fade of a renderer. Those about offsets, states and anchors read
 * their results without waiting for a frame.
 */
#include "kit/characters/camera/CameraController.h"

#include "GameTest.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/ClearView.h"
#include "kit/models/Opening.h"

namespace {

class CameraControllerTest : public GameTest {
protected:
    CameraControllerTest() {
        Object& eye = game.world.Add("camera");
        eye.Add<Camera>();
        eye.Add<ClearView>();
        view = eye.Add<CameraController>();
        figure = AddFigure({}, 90);
        view->SetCharacter(figure.Get());
        game.Advance(0.02f);
    }
    // The capsule is 1.7 high with its centre at 0.85, so the position of the figure is at its
    // feet.
    Object& AddFigure(Vec3 at, float yaw) {
        Object& made = game.world.Add("figure", at, {0, yaw, 0});
        made.SetLayer(Layer::Player);
        made.Add<CapsuleCollider>([](CapsuleCollider& capsule) {
            capsule.Radius = 0.25f;
            capsule.Height = 1.7f;
            capsule.Center = {0, 0.85f, 0};
        });
        return made;
    }
    void AddBox(Vec3 middle, Vec3 size) {
        game.world.Add("box", middle).Add<BoxCollider>([&](BoxCollider& box) { box.Size = size; });
    }
    // A trigger on the Doorway layer without an Opening. A test that wants a real door adds one.
    Object& AddDoorway(Vec3 at) { // towards x
        Object& made = game.world.Add("doorway", at, {0, 90, 0});
        made.SetLayer(Layer::Doorway);
        made.Add<BoxCollider>([](BoxCollider& reach) {
            reach.Center = {0, 1, 0};
            reach.Size = {2, 2, 3};
            reach.SetTrigger(true);
        });
        return made;
    }
    // Other than AddDoorway this has an Opening and a leaf with a renderer, on which the tests
    // read the fading.
    Opening& AddDoor(Vec3 at) {
        Object& doorway = game.world.Add("door", at);
        doorway.SetLayer(Layer::Doorway);
        doorway.Add<BoxCollider>().SetTrigger(true);
        Opening& door = doorway.Add<Opening>();
        door.DoorL = doorway.AddChild("leaf");
        door.DoorL->Add<MeshRenderer>();
        door.openType = Opening::OpenType::Rotate;
        return door;
    }
    Vec3 Eye() const { return view->object->Position(); }

    Ref<CameraController> view;
    Ref<Object> figure;
};

TEST_F(CameraControllerTest, StandsBehindTheFigureAndLooksItsWay) {
    EXPECT_LT(Eye().x, -3);
    EXPECT_NEAR(Eye().z, 0, 0.5f);
    EXPECT_GT(view->object->Forward().x, 0.95f);
}

TEST_F(CameraControllerTest, FollowsThroughADoorAndStaysInTheRoom) {
    constexpr float kWall = -2.2f;
    // Each half is 6 long around z = ±3.6, so it begins at ±0.6 and leaves a gap of 1.2. At first
    // the camera must stay on the figure's side of the wall in spite of that gap.
    for (const float side : {-1.f, 1.f}) AddBox({kWall, 0, side * 3.6f}, {0.2f, 8, 6});
    for (int i = 0; i < 60; ++i) game.Advance(0.02f);
    EXPECT_GT(Eye().x, kWall);
    // Now 0.5 from the wall: the camera has to go out through the gap to beyond -3.2 and not
    // squeeze in behind the figure.
    figure->SetPosition({kWall + 0.5f, 0, 0});
    for (int i = 0; i < 60; ++i) game.Advance(0.02f);
    EXPECT_LT(Eye().x, kWall - 1) << "not in the neck of who stands in the doorway";
}

TEST_F(CameraControllerTest, KeepsItsDistanceFromWhoWalksThroughADoor) {
    for (const float side : {-1.f, 1.f}) AddBox({2, 0, side * 3.6f}, {0.2f, 8, 6});
    // A walk of 3.6 m/s, 0.06 per frame, through the gap in the wall at x = 2. The distance is
    // checked in each frame, so a short pull forward in the doorway would be noticed.
    for (float x = 0; x < 7; x += 3.6f / 60) {
        figure->SetPosition({x, 0, 0});
        game.Advance(1 / 60.f);
        ASSERT_GT(figure->Position().x - Eye().x, 3.5f) << "at " << x;
    }
}

TEST_F(CameraControllerTest, GlidesPastWhatSuddenlyStandsBehindTheFigure) {
    // Lets the camera settle at its full distance, so that the wall appears between it and the
    // figure.
    Live(1);
    AddBox({-1.5f, 1.5f, 0}, {0.2f, 3, 10});
    for (int i = 0; i < 20; ++i) {
        const Vec3 before = Eye();
        game.Advance(1 / 60.f);
        // The camera has to get from beyond -3 to before the wall in 20 frames, a third of a
        // second, but not in a single leap.
        EXPECT_LT(Distance(Eye(), before), 1.2f);
    }
    EXPECT_GT(Eye().x, -1.4f);
}

TEST_F(CameraControllerTest, StepsOfThePlayerEndAtTheirLimits) {
    const Vec3 before = view->ActiveState().m_CameraOffset;
    // A step that would cross the limit is refused, so steps of 0.5 come to rest somewhere from
    // 1.5 to just under 2.
    for (int i = 0; i < 200; ++i) view->AddCameraOffset({0, 0, 0.5f});
    EXPECT_LT(view->GetCameraDistanceZ(), 2);
    EXPECT_GE(view->GetCameraDistanceZ(), 1.5f);
    for (int i = 0; i < 200; ++i) view->AddCameraOffset({0, 0.5f, 0});
    EXPECT_NEAR(view->ActiveState().m_CameraOffset.y, 9.5f, 0.01f);
    for (int i = 0; i < 200; ++i) view->AddCameraOffset({0, -0.1f, 0});
    EXPECT_GT(view->ActiveState().m_CameraOffset.y, -0.5f);
    view->AddCameraOffset({-50, 0, 5});
    EXPECT_EQ(view->GetCameraDistanceX(), before.x) << "refused as a whole";
    // The same sideways step passes once z goes the other way, which shows that z alone was the
    // reason for the refusal.
    view->AddCameraOffset({-50, 0, -50});
    EXPECT_EQ(view->GetCameraDistanceX(), before.x - 50);

    view->SetDefaultState("Default");
    EXPECT_EQ(view->ActiveState().m_CameraOffset, before);
}

TEST_F(CameraControllerTest, SittingDownOftenLeadsNoFartherAway) {
    Object& seat = game.world.Add("seat", {5, 0, 0});
    const Vec3 before = view->ActiveState().m_CameraOffset;
    for (const bool isPosed : {false, true})
        for (int i = 0; i < 3; ++i) {
            view->PoseModeCamera = isPosed;
            view->SetAnchorObj(true, &seat);
            EXPECT_EQ(view->Anchor(), &seat);
            EXPECT_EQ(view->GetCameraDistanceZ(), before.z - 1);
            // Resets the state in the middle of a sitting. Standing up afterwards must still lead
            // to the old offset, with the extra 1 of the seat neither kept nor taken off twice.
            if (i == 1) view->SetDefaultState("Default");
            view->SetAnchorNeck(false);
            EXPECT_EQ(view->Anchor(), figure.Get());
            EXPECT_EQ(view->ActiveState().m_CameraOffset, before);
        }
}

TEST_F(CameraControllerTest, StatesChangeTheViewUnlessThePlayerHasPlacedIt) {
    view->SetDefaultState("Default_Giant");
    const CameraState giant = view->ActiveState();
    view->SetDefaultState("There is none of this name");
    EXPECT_EQ(view->DefaultState(), "Default_Giant");
    // Zoom is worked out from the giant's state and not from fixed values, hence the distance
    // beyond -5.
    view->ChangeState("Zoom", true);
    EXPECT_LT(view->ActiveState().m_FieldOfView, giant.m_FieldOfView);
    EXPECT_LT(view->GetCameraDistanceZ(), -5) << "a giant is looked at from farther away";

    // From here the player's own placing counts: the three calls below must leave the added 3
    // alone. The last checks find the giant's values again, so SetDefaultState("Default") had no
    // effect in this mode.
    view->PoseModeCamera = true;
    view->AddCameraVerticalOffset(3);
    view->ChangeState("Zoom", false);
    view->SetDefaultState("Default");
    view->SetAnchorObj(false);
    EXPECT_EQ(view->GetCameraVerticalOffset(), giant.m_VerticalOffset + 3);

    view->PoseModeCamera = false;
    view->ChangeState("Zoom", false);
    EXPECT_EQ(view->GetCameraVerticalOffset(), giant.m_VerticalOffset);
    EXPECT_EQ(view->ActiveState().m_FieldOfView, giant.m_FieldOfView);
}

TEST_F(CameraControllerTest, DoesNotJumpWhileBodiesAreExchanged) {
    const Vec3 before = Eye();
    Object& other = AddFigure({}, 200);
    // With the flag off neither the new character nor ImmediatePosition may move the view. With it
    // on, one frame is enough to stand behind the new body, which is turned by 200 degrees.
    view->CameraResetFlag = false;
    view->SetCharacter(&other);
    view->ImmediatePosition(Turned({0, 0, 0}));
    Live(1);
    EXPECT_LT(Distance(Eye(), before), 0.01f);
    view->CameraResetFlag = true;
    view->ImmediatePosition(other.Rotation());
    game.Advance(0.02f);
    EXPECT_LT(Dot(view->object->Forward(), Turned({0, 90, 0}) * Vec3{0, 0, 1}), 0)
        << "behind the new body at once";
}

TEST_F(CameraControllerTest, StaysInTheRoomAndIsNotThrownAbout) {
    for (const float side : {-1.f, 1.f}) {
        // The inner faces are at x = ±2 and z = ±6, so the limits below keep the camera at least
        // 0.05 away from them.
        AddBox({side * 2.1f, 1.5f, 0}, {0.2f, 3, 12});
        AddBox({0, 1.5f, side * 6.1f}, {4, 3, 0.2f});
    }
    AddBox({1.4f, 1, 2.4f}, {1.2f, 2, 0.6f}); // a shelf
    figure->SetPosition({0.6f, 0, 0.5f});
    Live(1);
    Vec3 before = Eye();
    // Two full turns of one degree per frame, past walls, corners and the shelf.
    for (int i = 0; i < 720; ++i) {
        view->Yaw += 1;
        game.Advance(1 / 60.f);
        EXPECT_LT(std::abs(Eye().x), 1.95f);
        EXPECT_LT(std::abs(Eye().z), 5.95f);
        EXPECT_LT(Distance(Eye(), before), 0.35f) << "in a 60th of a second, at " << view->Yaw;
        before = Eye();
    }
}

TEST_F(CameraControllerTest, WhoIsCarriedOffIsSeenAsBeforeAtOnce) {
    AddBox({-1.5f, 1.5f, 0}, {0.4f, 3, 10});
    Live(1);
    // Makes sure that the wall has pulled the camera close before the figure is moved.
    EXPECT_GT(Eye().x, -1.5f);
    figure->SetPosition({200, 0, 0});
    game.Advance(0.02f);
    // There is no wall at the new place, so the full distance of 3.5 must be back after one frame
    // instead of growing slowly.
    EXPECT_LT(Eye().x, 196.5f);
}

TEST_F(CameraControllerTest, ReturnsWhenItsSeatIsGone) {
    Object& seat = game.world.Add("seat", {3, 0, 0});
    view->SetAnchorObj(true, &seat);
    Live(0.5f);
    // Nobody calls SetAnchorObj(false) here. The camera itself has to notice that its anchor is
    // gone.
    seat.Destroy();
    Live(1);
    EXPECT_EQ(view->Anchor(), figure.Get());
    EXPECT_LT(Eye().x, -3);
}

TEST_F(CameraControllerTest, WallsAheadDoNotMatter) {
    // The near face is at x = 4 and the figure walks up to about 3.7. Only what is behind the
    // figure may shorten the distance.
    AddBox({4.2f, 1.5f, 0}, {0.4f, 3, 10});
    for (float x = 0; x < 3.7f; x += 3.6f / 60) {
        figure->SetPosition({x, 0, 0});
        game.Advance(1 / 60.f);
        EXPECT_GT(figure->Position().x - Eye().x, 3.5f) << "at " << x;
    }
}

TEST_F(CameraControllerTest, WhoHasTheirBackToAWallIsSeenFromTheSide) {
    // The front face is at x = -0.4, which leaves no room behind the figure. The camera has to
    // move aside, yet keep more than 1.5 away and the breast within the picture.
    AddBox({-0.6f, 2, 0}, {0.4f, 4, 10});
    Live(2);
    const auto* camera = view->object->Get<Camera>();
    const Vec3 breast = camera->ScreenPoint(figure->ToWorld({0, 1, 0}));
    const Vec2 pixels = Game::Instance().visibility.pixels;
    EXPECT_GT(Eye().x, -0.4f);
    EXPECT_GT(Distance(Eye(), figure->ToWorld({0, 1, 0})), 1.5f) << "too near to show";
    EXPECT_TRUE(breast.z > 0 && breast.x > 0 && breast.x < pixels.x && breast.y > 0 &&
                breast.y < pixels.y)
        << breast.x << " " << breast.y;
    EXPECT_LT(view->object->Angles().x, view->Pitch + 10) << "not the crown of the head";
    // Evading may tilt the view by up to 10 degrees, but in Zoom it must keep to Pitch, or the aim
    // would be off.
    view->ChangeState("Zoom", true);
    Live(1);
    EXPECT_NEAR(view->object->Angles().x, view->Pitch, 1) << "aims at what is ahead";
}

TEST_F(CameraControllerTest, WhoTurnsRoundInADoorwayIsNotLookedDownOn) {
    // Leaves an opening 1 wide, with the figure in the middle of it. 240 frames of 3 degrees are
    // two full turns.
    for (const float side : {-1.f, 1.f}) AddBox({0, 2, side * 2.5f}, {0.3f, 4, 4});
    for (int i = 0; i < 240; ++i) {
        view->Yaw += 3;
        game.Advance(1 / 30.f);
        ASSERT_LT(view->object->Angles().x, view->Pitch + 5) << "at " << view->Yaw;
    }
}

TEST_F(CameraControllerTest, WhoHasTheirBackToAnOpenDoorIsNotSeenFromBeyondIt) {
    constexpr float kWall = -1;
    for (const float side : {-1.f, 1.f}) AddBox({kWall, 2, side * 3.9f}, {0.2f, 4, 6});
    AddBox({kWall, 3.2f, 0}, {0.2f, 2, 2}); // above it
    // The Opening makes this gap a door, and the camera must stay on the figure's side even though
    // the way through is free.
    AddDoorway({kWall, 0, 0}).Add<Opening>();
    Live(2);
    EXPECT_GT(Eye().x, kWall);
    EXPECT_GT(Distance(Eye(), figure->ToWorld({0, 1, 0})), 1.5f) << "too near to show";
    for (float t = 0; t < 0.8f; t += 0.02f) {
        // A jump that reaches 0.8 after 0.4 seconds and lands after 0.8. Leaving the ground must
        // not send the camera through the door.
        figure->SetPosition({0, 4 * t - 5 * t * t, 0});
        Live(0.02f);
        ASSERT_GT(Eye().x, kWall) << "jumps";
    }
}

TEST_F(CameraControllerTest, WhatNoticesPeopleIsNoDoor) {
    Live(2);
    const Vec3 before = Eye();
    // The same trigger as at a door but without an Opening, so the view must not change at all.
    AddDoorway({-2, 0, 0});
    Live(2);
    EXPECT_LT(Distance(Eye(), before), 0.01f);
}

TEST_F(CameraControllerTest, PostsAreNoWalls) {
    // Touches the line behind the figure but is only 0.2 wide, so the camera stays beyond it. The
    // box added later is 4 wide and counts as a wall.
    AddBox({-2, 2, 0.1f}, {0.2f, 4, 0.2f});
    Live(2);
    EXPECT_LT(Eye().x, -3);
    AddBox({-2, 2, 0}, {0.2f, 4, 4});
    Live(0.5f);
    EXPECT_GT(Eye().x, -2);
}

// Steps of 18 cm, three and a half a second.
TEST_F(CameraControllerTest, StairsAndUnevenFramesDoNotShakeTheView) {
    Random chance(3);
    float slowest = 100, fastest = 0, nearest = 100, farthest = 0;
    for (float t = 0; t < 4;) {
        const float seconds = chance.Range(0.005f, 0.03f), before = Eye().y;
        t += seconds;
        // Goes up 0.18 seven times a second, on average 1.26 m/s. The eye has to rise evenly,
        // between 0.8 and 1.8 m/s, although the figure moves in jerks.
        figure->SetPosition({3 * t, 0.18f * std::floor(t * 7), 0});
        game.Advance(seconds);
        // The first second is left out, as the camera is still getting up to speed.
        if (t < 1) continue;
        const float speed = (Eye().y - before) / seconds, lag = figure->Position().x - Eye().x;
        slowest = std::min(slowest, speed), fastest = std::max(fastest, speed);
        nearest = std::min(nearest, lag), farthest = std::max(farthest, lag);
    }
    EXPECT_GT(slowest, 0.8f);
    EXPECT_LT(fastest, 1.8f);
    EXPECT_LT(farthest - nearest, 0.002f);
}

TEST_F(CameraControllerTest, WhoFallsFromHighUpStaysInThePicture) {
    const auto& camera = *view->object->Get<Camera>();
    for (float speed = 0, y = 100; y > 0; y -= speed / 60) {
        // Gains 15 m/s each second up to 40 m/s, so the camera has to keep up both while the fall
        // quickens and at full speed.
        speed = std::min(speed + 15 / 60.f, 40.f);
        figure->SetPosition({0, y, 0});
        game.Advance(1 / 60.f);
        const Vec3 head = camera.ScreenPoint({0, y + 1.5f, 0}),
                   feet = camera.ScreenPoint({0, y, 0});
        ASSERT_GT(std::min(head.y, feet.y), 0) << "at " << speed << " m/s";
        ASSERT_LT(std::max(head.y, feet.y), camera.Pixels().y) << "at " << speed << " m/s";
    }
}

TEST_F(CameraControllerTest, LooksDownAtTheHeadOfTheDead) {
    // 1.5 ahead of the figure, which is +x in the world as the figure is turned by 90 degrees.
    // That is why the eye is expected to move along x.
    Object& head = figure->AddChild("head", {0, 0.2f, 1.5f});
    view->DeathAnchor = head;
    Live(1);
    const Vec3 alive = Eye();
    EventHub::Execute(*figure, events::OnDeath);
    Live(4);
    EXPECT_GT(Eye().x - alive.x, 1.5f);
    EXPECT_NEAR(view->object->Angles().x, 32, 1);
    EventHub::Execute(*figure, events::OnRespawn);
    Live(4);
    EXPECT_LT(Distance(Eye(), alive), 0.05f);
}

TEST_F(CameraControllerTest, NeverLooksFromBelowTheGround) {
    // The top of this box is the ground at y = 0. The neck lies only 0.08 above it, and the offset
    // lowers the view further.
    AddBox({0, -1, 0}, {50, 2, 50});
    Object& neck = figure->AddChild("neck", {0, 0.08f, 0});
    view->SetAnchor(&neck); // of somebody who lies
    view->AddCameraVerticalOffset(-0.4f);
    for (view->Pitch = 70; view->Pitch > -30; view->Pitch -= 1) {
        Live(0.05f);
        ASSERT_GT(Eye().y, 0.1f) << "at " << view->Pitch;
    }
}

TEST_F(CameraControllerTest, WhoeverHasShrunkIsInThePictureOnASeatToo) {
    // The height is fixed at 1.1 while the figure shrinks to a fifth, which brings that point down
    // to 0.22. It must still be in the picture.
    view->SetStaticHeight(true, 1.1f);
    view->ChangeState("Default Small", true);
    for (const float size : {0.2f, 1.f}) {
        figure->SetLocalScale(Vec3{size});
        Live(2);
        const Vec3 seen = view->object->Get<Camera>()->ScreenPoint(figure->ToWorld({0, 1.1f, 0}));
        EXPECT_NEAR(seen.y, 360, 300) << size;
    }
}

TEST_F(CameraControllerTest, AChildIsAsMuchInThePictureOnAHorseAsAnAdult) {
    auto& body = figure->Add<Animator>();
    view->SetStaticHeight(true, 2);
    // The head is at 1.12 * size, about 0.97 for the adult and 0.58 for the child. On the screen
    // the two may be only 40 pixels apart.
    const auto headAt = [&](float size) {
        body.BodySize = size;
        Live(2);
        return view->object->Get<Camera>()->ScreenPoint(figure->ToWorld({0, 1.12f * size, 0})).y;
    };
    const float adults = headAt(0.87f);
    EXPECT_NEAR(headAt(0.52f), adults, 40);
}

struct Area : ComponentOf<Area> {
    int visits = 0;
    // Counts the camera alone by its tag, as the figure has a collider too and enters the same
    // area.
    void TriggerEnter(Collider& other) override { visits += other.object->tag == "MainCamera"; }
};

TEST_F(CameraControllerTest, AreasNoticeIt) {
    Object& area = game.world.Add("area", {50, 1, 0});
    const Area& counter = area.Add<Area>();
    area.Add<BoxCollider>([](BoxCollider& box) {
        box.Size = {10, 10, 10};
        box.SetTrigger(true);
    });
    figure->SetPosition({51, 0, 0});
    Live(0.2f);
    EXPECT_EQ(counter.visits, 1);
}

TEST_F(CameraControllerTest, WhoeverIsAtTheLensOrHidesTheFigureDissolves) {
    Object& other = AddFigure({-20, 0, 0}, 0);
    other.Add<Animator>();
    const auto& cloth = other.Add<MeshRenderer>();
    // 0 is whole and 1 is fully dissolved.
    const auto fade = [&] { return cloth.Override().Number("_Fade"); };
    Live(0.1f);
    EXPECT_EQ(fade(), 0);
    other.SetPosition({Eye().x, 0, Eye().z + 0.2f});
    Live(0.1f);
    EXPECT_EQ(fade(), 1);
    // Between camera and figure, where it hides the figure without being at the lens.
    other.SetPosition({-0.6f, 0, 0});
    Live(0.1f);
    EXPECT_GT(fade(), 0.5f) << "hides the figure";
    game.visibility.photo = "photo.png";
    Live(0.1f);
    EXPECT_EQ(fade(), 1) << "a photo shows what its taker saw, and no shades";
    other.SetPosition({-0.6f, 0, 0.7f});
    Live(0.1f);
    EXPECT_EQ(fade(), 0) << "stands beside it";
    // Near the lens but off to the side: it fades in the running view and is left whole in a
    // photo.
    const Vec3 closeToLens{Eye().x + 0.5f, 0, Eye().z + 0.7f};
    for (const char* photo : {"", "photo.png"}) {
        game.visibility.photo = photo;
        other.SetPosition(closeToLens);
        Live(0.1f);
        EXPECT_EQ(fade() > 0, !*photo) << "in a photo it is whole";
    }
    other.SetPosition({-20, 0, 0});
    Live(0.1f);
    // Out of the way the override must be gone, not merely set to 0.
    EXPECT_TRUE(cloth.Override().IsEmpty());
}

TEST_F(CameraControllerTest, WhoLeavesTheLensUnseenIsWholeAgainAndSoIsWhatTheyPutDown) {
    Object& other = AddFigure({Eye().x, 0, Eye().z + 0.2f}, 0);
    other.Add<Animator>();
    const auto& cloth = other.Add<MeshRenderer>();
    const auto& bag = other.AddChild("bag").Add<MeshRenderer>();
    Live(0.1f);
    EXPECT_EQ(cloth.Override().Number("_Fade"), 1);
    EXPECT_EQ(bag.Override().Number("_Fade"), 1);
    // The bag faded as part of its bearer. Once put down it no longer belongs to them, so its
    // override has to be cleared separately.
    bag.object->SetParent(nullptr);
    Live(0.1f);
    EXPECT_TRUE(bag.Override().IsEmpty());
    // Switched off while still dissolved. After it returns far from the lens, the old fading must
    // not have stuck.
    other.SetActive(false); // as those far away
    other.SetPosition({-20, 0, 0});
    Live(0.1f);
    other.SetActive(true);
    Live(0.1f);
    EXPECT_TRUE(cloth.Override().IsEmpty());
}

TEST_F(CameraControllerTest, PastWhoSitsInTheSameGondolaOneSeesOut) {
    Object& gondola = game.world.Add("gondola");
    Object& other = AddFigure({}, 0);
    const auto& cloth = other.Add<MeshRenderer>();
    Component& ride = other.Add<Animator>();
    const auto sit = [&](Object& who) {
        // Both sit on seats of their own below one gondola and are held without their Shape. The
        // passenger at the lens has to be found all the same.
        HeldBody::Take(who, ride, {.off = Hold::Shape, .parent = &gondola.AddChild("seat")});
    };
    sit(*figure);
    sit(other);
    other.SetPosition({Eye().x, 0, Eye().z + 0.2f});
    Live(0.1f);
    EXPECT_EQ(cloth.Override().Number("_Fade"), 1);
    other.SetPosition({0, 0, 0.7f});
    Live(0.1f);
    EXPECT_TRUE(cloth.Override().IsEmpty());
}

TEST_F(CameraControllerTest, AnOpenDoorAtTheLensDissolves) {
    Opening& door = AddDoor(Eye());
    const auto& wood = *door.DoorL->Get<MeshRenderer>();
    for (const float share : {1.f, 0.f}) {
        // Fading follows the door: at the same place the open leaf dissolves and the closed one
        // stays whole.
        door.SetOpen(share);
        Live(0.1f);
        EXPECT_EQ(wood.Override().Number("_Fade"), share);
    }
}

TEST_F(CameraControllerTest, AnOpenDoorDoesNotHideWhoStandsBehindIt) {
    // Halfway along the line from the eye to the breast of the figure. Moved 0.6 aside, the leaf
    // hides nothing and must lose its override.
    Opening& door = AddDoor(Blend(Eye(), figure->ToWorld({0, 1, 0}), 0.5f));
    const auto& wood = *door.DoorL->Get<MeshRenderer>();
    door.SetOpen(1);
    Live(0.2f);
    EXPECT_GT(wood.Override().Number("_Fade"), 0.5f);
    door.object->SetPosition(door.object->Position() + Vec3{0, 0, 0.6f});
    Live(0.2f);
    EXPECT_TRUE(wood.Override().IsEmpty()) << "beside the line of sight";
}

} // namespace

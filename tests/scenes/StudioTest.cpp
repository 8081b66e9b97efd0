// The studio, from its key to the photo on the player's disk.
#include "HeardSounds.h"
#include "OwnHome.h"
#include "Player.h"

#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Bubbles.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/camera/Petals.h"
#include "editor/camera/Shown.h"
#include "editor/faces/Effects.h"
#include "editor/looks/LookEditor.h"
#include "editor/photos/ScreenShotShare.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/PlacedProps.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Lists.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/SignWords.h"

#include <csignal>
#include <fstream>
#include <stdlib.h>
#include <sys/resource.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Drives the studio as a player does, by its key and its widgets. Each helper lives on for a
// moment after an action, so the next line already sees the result.
class StudioTest : public PlayerTest {
protected:
    // Asks for a widget that can really be reached, and not just one that exists, so a button
    // behind another panel or scrolled out of sight fails with its name.
    void Click(const char* name) {
        auto* widget = game.layers.Find(name);
        ASSERT_TRUE(widget && widget->IsReachable()) << name;
        widget->Press();
        Live(0.1f);
    }
    // One step in the direction of the sign of way. The widget must be there, as the name is not
    // checked.
    void Step(const char* name, int way) {
        game.layers.Find(name)->Step({float(way), 0});
        Live(0.1f);
    }
    bool IsSeen(const char* name) const {
        const auto* widget = game.layers.Find(name);
        return widget && widget->IsReachable();
    }
    // "PoseMode" closes the studio if it is open, so this may only be called while it is closed.
    void OpenCamera() {
        Press("PoseMode");
        Live(0.1f);
        Click("edit.tab.3");
    }
};

TEST_F(StudioTest, AGamepadWritesNamesToo) {
    Press("PoseMode");
    Live(0.1f);
    Click("edit.tab.0");
    // The device is set before the field is clicked, since it is with a gamepad that pressing a
    // field opens the window of letters used below.
    game.layers.device = ui::Device::Gamepad;
    Click("edit.name");
    for (const char* key : {"letterA", "blank", "letterB", "done"}) Click(key);
    // Only the end is compared, as the letters are added to the name that is already there. The
    // line further down starts empty and is compared as a whole.
    EXPECT_TRUE(Localize::GetName(*player->Get<CharacterStatus>()).ends_with("A B"));
    EXPECT_FALSE(game.layers.IsWindowOpen());
    Click("edit.tab.3");
    Click("edit.line");
    for (const char* key : {"letterH", "letteri", "letter!", "done"}) Click(key);
    EXPECT_EQ(SettingManager::Chosen().CharaEditChatStr, "Hi!");
}

TEST_F(StudioTest, NewWordsAreWrittenAtOnce) {
    constexpr float kFarDown = 1e4f;
    PlacedProps& placed = *PlacedProps::Instance();
    Press("PoseMode");
    placed.itemPropsType = PropsType::Other;
    // The list is sent far beyond its end before the tab opens, so that its last things,
    // "item10068" among them, can be reached and clicked.
    ItemMoves::Instance()->ListedFrom = kFarDown;
    Click("edit.tab.2");
    Live(0.1f);
    Click("item10068");
    auto* field = static_cast<ui::TextField*>(game.layers.Find("edit.props.text"));
    ASSERT_TRUE(field && field->IsReachable());
    field->text = "Open";
    // The text is set directly, so the field has to be told. The sign in the world must then carry
    // the words without any further button.
    field->onChange();
    ASSERT_TRUE(placed.Selected());
    EXPECT_EQ(placed.Selected()->GetBelow<SignWords>(Among::All)->Text(), "Open");

    Click("paint.done");
    // Back to the top, as "item10016" would otherwise lie out of reach above.
    ItemMoves::Instance()->ListedFrom = 0;
    Click("edit.tab.2");
    Click("item10016"); // the others need no words
    EXPECT_FALSE(IsSeen("paint.done"));
}

TEST_F(StudioTest, AColourForNothingIsRefusedAloud) {
    Press("PoseMode");
    Live(0.1f);
    Click("edit.tab.2");
    for (const bool hasThing : {false, true}) {
        // Made anew in each round, so the sound of the refusal in the first is not heard again in
        // the second.
        const HeardSounds heard(game);
        if (hasThing) Click("item10001");
        Click("edit.props.color");
        EXPECT_EQ(heard.Has("bus"), !hasThing);
        EXPECT_EQ(IsSeen("paint.done"), hasThing);
    }
}

TEST_F(StudioTest, ListsStayWhereThePlayerHasScrolledThem) {
    const auto highAt = [&](const char* name) { return game.layers.Find(name)->Area().min.y; };
    // Scrolls until the row can be seen and gives back where its upper edge then lies, for
    // comparison after the list has changed.
    const auto scrollTo = [&](const char* name) {
        ui::Widget& row = *game.layers.Find(name);
        row.Within<ui::Scroll>()->Reveal(row.Area());
        Live(0.1f);
        return highAt(name);
    };
    Press("PoseMode");
    Live(0.1f);
    Click("edit.tab.0");
    const float lastFace = scrollTo("edit.ResetFaceEffect");
    // Rebuilding the panel must not send the list back to its top.
    CanvasCharaEditManager::Instance()->Refresh(); // as when a hat is put away
    Live(0.1f);
    EXPECT_EQ(highAt("edit.ResetFaceEffect"), lastFace);

    Click("edit.tab.2");
    Click("item10001");
    Click("edit.props.color");
    Click("edit.props.material");
    EXPECT_FALSE(IsSeen("edit.texture"));
    const float lastMaterial = scrollTo("mate.Plastic");
    // Choosing a material adds the texture row to the page, yet the row just clicked has to stay
    // under the pointer. With "mate.None" the texture row goes again.
    Click("mate.Plastic");
    EXPECT_EQ(highAt("mate.Plastic"), lastMaterial);
    EXPECT_TRUE(IsSeen("edit.texture"));
    Click("mate.None");
    EXPECT_FALSE(IsSeen("edit.texture"));
}

TEST_F(StudioTest, OneWalksBesideThePanelsAndTheRestGivesWay) {
    EXPECT_TRUE(IsSeen("time"));
    Press("PoseMode");
    Live(0.1f);
    EXPECT_TRUE(IsSeen("photo"));
    EXPECT_FALSE(IsSeen("time"));
    EXPECT_FALSE(game.layers.IsWindowOpen());
    const Vec3 start = player->Position();
    // Walking is left to the player while the panels are open, but "Fire" is not, and it must come
    // back when the same key closes the studio.
    Push("Vertical", 1, 1);
    EXPECT_GT(Distance(start, player->Position()), 0.5f);
    EXPECT_FALSE(System().controls->IsAvailable("Fire"));
    Press("PoseMode");
    Live(0.1f);
    EXPECT_FALSE(IsSeen("photo"));
    EXPECT_TRUE(IsSeen("time"));
    EXPECT_TRUE(System().controls->IsAvailable("Fire"));
}

TEST_F(StudioTest, FingersWalkBesideThePanelsOfEveryTab) {
    constexpr int kFinger = 1;
    // The y axis of the screen runs downwards, so -60 drags the stick up, which is forwards.
    constexpr Vec2 kUp{0, -60};
    SettingManager::Instance()->Touch_LookJoyStickON = true;
    game.layers.device = ui::Device::Touch;
    Press("PoseMode");
    for (const char* tab : {"edit.tab.0", "edit.tab.1", "edit.tab.2", "edit.tab.3"}) {
        Click(tab);
        EXPECT_FALSE(IsSeen("Look")) << "half of it would be behind a panel";
        // Looked up for each tab, as the panels beside the stick differ and it may lie elsewhere.
        const Vec2 stick = game.layers.PixelsOf(*game.layers.Find("Horizontal")).Center();
        const Vec3 start = player->Position();
        // The first touch puts the finger on the stick and the second drags it while it is held.
        // It is lifted again further down, or it would still be down when the next tab is clicked.
        game.layers.Point(kFinger, stick, true);
        game.layers.Point(kFinger, stick + kUp, true);
        Live(1);
        game.layers.Point(kFinger, stick + kUp, false);
        EXPECT_GT(Distance(start, player->Position()), 0.5f) << tab;
    }
}

TEST_F(StudioTest, WhoeverPosesMayLeaveWhateverIsOpen) {
    CanvasCharaEditManager& studio = *CanvasCharaEditManager::Instance();
    Object& guests = game.world.Add("Guests");
    enum { Panels, Question, Nothing }; // in front as they leave
    for (const char* tab : {"edit.tab.0", "edit.tab.1", "edit.tab.2", "edit.tab.3"})
        for (const auto front : {Panels, Question, Nothing}) {
            SCOPED_TRACE(std::string(tab) + " " + std::to_string(front));
            // A new guest in each round, as the one before has been destroyed. They are placed two
            // units in front of the player.
            Object& guest =
                AddCharacter(guests, content.cast.At(1).objectName, player->ToWorld({0, 0, 2}));
            Live(0.1f);
            System().m_CharacterStatus->GiveChara = guest;
            studio.Show(false);
            Live(0.1f);
            Click(tab);
            // The question lies over the panels and belongs to the studio, so it must survive the
            // guest and still take its answer.
            if (front == Question) LookEditor::Instance()->DeleteSaveData();
            if (front == Nothing) studio.Hide(); // its panels fade
            guest.Destroy();
            Live(0.1f);
            if (front == Question) Click("answer1");
            // Whoever leaves does not close the studio: it goes on with the player. If it was
            // already being hidden, it must not open again either.
            EXPECT_EQ(studio.IsOpen(), front != Nothing);
            EXPECT_EQ(studio.IsOpen(), IsSeen(tab));
            EXPECT_TRUE(front == Nothing || studio.EditChara == player);
        }
}

TEST_F(StudioTest, FrozenTimeStandsWhileTheLensWalksAndOnlyThePlayerLetsItGo) {
    OpenCamera();
    Click("edit.freeze");
    const Vec3 feet = player->Position(), lens = camera->object->Position();
    const float aside = camera->GetCameraDistanceX();
    const double now = game.time.Now;
    // With time frozen the same input that makes the player walk moves the lens, so the feet and
    // the clock have to stay exactly where they are.
    Push("Horizontal", 1, 1);
    EXPECT_EQ(game.time.Now, now);
    EXPECT_EQ(player->Position(), feet);
    EXPECT_GT(Distance(camera->object->Position(), lens), 0.5f);

    // Lets time run for a short while and then stops it by itself: it has moved after half a
    // second, and the scale is 0 again after the next one.
    CanvasCharaEditManager::Instance()->TimePlayInstant();
    Live(0.5f);
    EXPECT_GT(game.time.Now, now) << "a change is seen for a moment";
    Live(1);
    // Giving the controls back must not start the clock, as it is frozen by the player and not by
    // a window.
    System().controls->SousaCanvasActive(true); // as a window does that closes
    Live(0.1f);
    EXPECT_EQ(game.time.Scale, 0);
    Click("close");
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_EQ(camera->GetCameraDistanceX(), aside) << "the lens comes back";
    EXPECT_FALSE(camera->PoseModeCamera);
}

TEST_F(StudioTest, WhoeverSitsDownInFrozenTimeIsSeenThere) {
    const Object& desk = *game.world.Find("SchoolDesk");
    PutPlayer(desk.Position() + Vec3{0, 0, 1.6f}, desk.Position());
    Press("PoseMode");
    Live(0.1f);
    Click("edit.freeze");
    const Object& hips = *player->Get<Animator>()->Bone(HumanBone::Hips);
    const float upright = hips.Position().y;
    sit->SetSitObject(desk.GetBelow<SitObject>());
    // Started directly, without walking up to the seat or pressing a button, since only what
    // becomes of the sitting down matters here.
    sit->StartAbility();
    Live(8);
    // The hips have sunk, so the animation runs on for the player although the scale of time is
    // still 0.
    EXPECT_LT(hips.Position().y, upright - 0.2f);
    EXPECT_EQ(game.time.Scale, 0);
}

TEST_F(StudioTest, TheLensStaysWhereItIsPutAndComesBack) {
    OpenCamera();
    const auto z = [&] { return camera->GetCameraDistanceZ(); };
    const float usual = z();
    Click("edit.camera.fine");
    // A fine step is 0.05, so five of them move the lens by 0.25.
    for (int i = 0; i < 5; ++i) Step("edit.camera.distance", 1);
    EXPECT_NEAR(z(), usual + 0.25f, 1e-4f);
    // Such a change of state has its own distance in play. In the studio the lens keeps the one
    // that was chosen.
    camera->ChangeState("Swim", true);
    EXPECT_NEAR(z(), usual + 0.25f, 1e-4f) << "whatever the character does";
    for (const bool isNews : {true, false}) {
        Click("close");
        EXPECT_EQ(IsSeen("system message"), isNews) << "the way back is told once";
        // Long enough for the message to go, so that the second round does not find the one of the
        // first still there.
        Live(6);
        OpenCamera();
    }
    Click("edit.camera.reset");
    EXPECT_EQ(z(), usual);
    // More steps down than there is room for, with the pitch turned as well: together they would
    // bring the lens to the ground if the height had no lower bound.
    for (int i = 0; i < 40; ++i) Step("edit.camera.height", -1);
    camera->Pitch = -35;
    Live(1);
    EXPECT_GT(camera->object->Position().y - player->Position().y, 0.45f) << "above the knees";
}

TEST_F(StudioTest, AViewWithoutThePlayerStaysInTheStudio) {
    const auto seen = [&] {
        // A point with z above 0 lies in front of the lens, and y must fall within the height of
        // the picture. The sideways place is left out, as neither step moves the view that way.
        const Vec3 head = camera->object->Get<Camera>()->ScreenPoint(
            System().m_CharacterStatus->Headtrm->Position());
        const Vec2 picture = camera->object->Get<Camera>()->Pixels();
        return head.z > 0 && head.y > 0 && head.y < picture.y;
    };
    for (const auto& [step, times] :
         {std::pair{"edit.camera.distance", 12}, {"edit.camera.height", 30}}) {
        SCOPED_TRACE(step);
        OpenCamera();
        // Twelve steps of distance or thirty of height are each enough to lose the head from the
        // picture. Closing the studio has to undo either one.
        for (int i = 0; i < times; ++i) Step(step, 1);
        Live(1);
        EXPECT_FALSE(seen());
        Click("close");
        Live(1);
        EXPECT_TRUE(seen()) << "nobody loses themselves";
        EXPECT_FALSE(camera->PoseModeCamera);
    }
}

TEST_F(StudioTest, TheUsualViewIsThatOfWhoeverPoses) {
    Object& guest = AddCharacter(game.world.Add("Guests"), content.cast.At(1).objectName,
                                 player->ToWorld({0, 0, 2}));
    Live(0.1f);
    System().m_CharacterStatus->GiveChara = guest;
    CanvasCharaEditManager::Instance()->Show(false);
    Live(0.1f);
    Click("edit.tab.3");
    Click("edit.camera.eyes");
    // The reset comes while the lens is in the guest's eyes. It must go back to the view of the
    // guest, and to the player only when the studio closes.
    Click("edit.camera.reset");
    EXPECT_EQ(camera->Anchor(), &guest);
    Click("close");
    EXPECT_EQ(camera->Anchor(), &*player);
}

TEST_F(StudioTest, WhoeverSeesThroughTheirEyesWalksWhereTheyLook) {
    OpenCamera();
    // This view is kept after closing, unlike a distance or height that would lose the player.
    Click("edit.camera.eyes");
    Click("close");
    for (const float yaw : {0.f, 90.f, 180.f}) {
        camera->Yaw = yaw;
        Live(1);
        const Vec3 start = player->Position();
        Push("Vertical", 1, 1);
        const Vec3 way = Level(player->Position() - start);
        // Both directions are made level first, as looking up or down does not change the way one
        // walks. A product above 0.95 means that they are less than about 18 degrees apart.
        EXPECT_GT(Dot(Normalize(way), Normalize(Level(camera->object->Forward()))), 0.95f) << yaw;
    }
}

TEST_F(StudioTest, PetalsFillTheAirAtOnceAlsoInFrozenTime) {
    OpenCamera();
    Click("edit.freeze");
    const Petals& petals = *Petals::Instance();
    // The first step leads from no petals to kind 0, and after kind 3 it starts again at 0. One
    // step back from there takes the petals away, which the end of the test checks.
    for (const int kind : {0, 1, 2, 3, 0}) {
        Step("edit.petals", 1);
        EXPECT_EQ(petals.pirelsel, kind);
        ASSERT_TRUE(petals.PirelObj);
        // Only a tenth of a second has passed and time stands still, so the air has to be filled
        // when the kind is chosen and not little by little.
        EXPECT_GT(petals.PirelObj->Get<ParticleSystem>()->Count(), 100u);
    }
    Click("edit.petals.follow");
    EXPECT_LT(Distance(petals.PirelObj->Position(), player->Position()), 4);
    Step("edit.petals", -1);
    EXPECT_FALSE(petals.PirelObj);
}

TEST_F(StudioTest, WhatIsTypedIsSaidUntilItIsCleared) {
    OpenCamera();
    Click("edit.freeze");
    Click("edit.say");
    EXPECT_TRUE(CanvasSystemMassageManager::Instance()->IsOpen()) << "there is no line yet";
    // Braces that a player types are shown as full-width ones, so the words in them stay words.
    SettingManager::Instance()->CharaEditChatStr = "Press {Jump}!";
    Click("edit.say");
    const auto* bubble = game.layers.Find<ui::Bubble>("bubble");
    EXPECT_EQ(bubble->line.text, "Press ｛Jump｝!");
    Click("edit.hush");
    EXPECT_FALSE(game.layers.Find<ui::Bubble>("bubble")->IsReachable());
    // A wide blank, as used in Japanese text, and a usual one. Both count as nothing, so the
    // bubble hidden just before must not come back.
    SettingManager::Instance()->CharaEditChatStr = "　 ";
    Click("edit.say");
    EXPECT_FALSE(game.layers.Find<ui::Bubble>("bubble")->IsReachable()) << "blanks say nothing";
}

TEST_F(StudioTest, ALineStaysOverTheHeadBetweenThePanels) {
    OpenCamera();
    const std::string line = "We all had a wonderful day at the beach!";
    SettingManager::Instance()->CharaEditChatStr = line;
    Click("edit.say");
    for (const char* tab : {"edit.tab.0", "edit.tab.1", "edit.tab.2", "edit.tab.3"}) {
        Click(tab);
        Live(1);
        const ui::Bubble* bubble = nullptr;
        // There can be several bubbles on the canvas, so the one that carries this line and can be
        // seen is looked for.
        game.layers.Find("bubble")->Within<ui::Canvas>()->ForEach<ui::Bubble>([&](ui::Bubble& it) {
            if (it.IsReachable() && it.line.text == line) bubble = &it;
        });
        ASSERT_TRUE(bubble) << tab;
        const Object& head = *player->Get<CharacterStatus>()->Headtrm;
        const Vec3 at = game.visibility.Main()->ScreenPoint(head.Position());
        // The point of the head is in pixels and the areas of widgets are in units of the
        // interface, so the former is divided by this before they are compared.
        const float scale = ui::PixelsPerUnit(game.visibility.pixels);
        EXPECT_NEAR(bubble->Area().Center().x, at.x / scale, 60) << tab;
        // The lower edge of the bubble has to lie above the head, as y grows downwards.
        EXPECT_LT(bubble->Area().max.y, at.y / scale) << tab;
    }
}

TEST_F(StudioTest, WhoIsHiddenStaysSoWhateverTheyGet) {
    OpenCamera();
    Click("edit.show");
    EXPECT_FALSE(IsCharaVisible(*player));
    // An effect adds something new to the face, which must be hidden along with the rest from the
    // start, before any frame has passed.
    SetFaceEffect(*player->Get<CharacterStatus>(), FaceEffects()[0], true);
    EXPECT_FALSE(IsCharaVisible(*player));
    Live(0.1f);
    Click("edit.show");
    EXPECT_TRUE(IsCharaVisible(*player));
    Click("edit.show");
    Click("close");
    EXPECT_TRUE(IsCharaVisible(*player)) << "nobody plays somebody unseen";
}

TEST_F(StudioTest, WhoHoldsHandsIsArrangedForAPicture) {
    Object& mate = *System().ChangeCharacter[System().m_CharaNum == 0];
    mate.Get<CharacterController>()->SetPosition(player->ToWorld({0.6f, 0, 0}));
    HoldHandsIKManager& hands = *HoldHandsIKManager::Instance();
    hands.SetHoldHands(*player, mate);
    Live(3);
    OpenCamera();
    Live(0.1f); // they line up
    Click("edit.freeze");
    // Measured in the player's own space, so it does not matter which way the two are turned.
    const auto aside = [&] { return player->ToLocal(mate.Position()).x; };
    const auto bottom = [&](const char* name) { return game.layers.Find(name)->Area().max.y; };
    EXPECT_LT(bottom("edit.handsZ") + 30, game.layers.Find("close")->Area().min.y);
    const float before = aside();
    // Four steps of 0.05 make the 0.2 expected here. Some time has to pass, as the mate moves to
    // the new place although time is frozen.
    for (int i = 0; i < 4; ++i) Step("edit.handsX", 1);
    Live(0.5f);
    EXPECT_NEAR(aside(), before + 0.2f, 0.02f);
    Step("edit.hands", 1);
    Step("edit.handsY", 1);
    EXPECT_FLOAT_EQ(hands.HandsTarget.both.y, 0.05f);
    // Taking hands anew clears what was arranged for the picture, so it does not follow the two
    // into play.
    hands.SetHoldHands(*player, mate);
    EXPECT_EQ(hands.HoldHands_MoveTarget, Vec3{}) << "the next time they do as always";
}

// Adds a home folder of its own, so that the pictures end up there, where the tests can look for
// them and count them.
class PhotoTest : public StudioTest {
protected:
    const OwnHome home;
};

TEST_F(PhotoTest, APhotoGoesToThePlayersPictures) {
    Press("PoseMode");
    Live(0.1f);
    Click("edit.freeze");
    Press("Camera");
    Live(0.3f);
    // Copied before it is cleared, as the path is both the request for a picture and the place
    // where it is expected.
    const fs::path wanted = game.visibility.photo;
    ASSERT_FALSE(wanted.empty());
    game.visibility.photo.clear(); // as whoever draws does
    std::ofstream(wanted) << "a picture";
    Live(0.1f);
    ASSERT_TRUE(fs::exists(game.layers.document));
    // The picture lies in an album inside the folder for pictures, so its folder's parent is the
    // one to compare.
    EXPECT_EQ(game.layers.document.parent_path().parent_path(), home.folder / "Pictures");
    EXPECT_TRUE(IsSeen("system message"));
    EXPECT_EQ(game.time.Scale, 0) << "the moment stays frozen";
}

TEST_F(PhotoTest, ThePlayerHearsAtOnceOfAFullDisk) {
    Press("Camera");
    Live(0.3f);
    game.visibility.photo.clear(); // as whoever draws does
    // Stands for a drawing that could not be written: the path is cleared as after a success, and
    // only this flag tells the difference.
    game.visibility.isPhotoLost = true;
    Live(0.1f);
    EXPECT_EQ(CanvasSerihuLongManager::Instance()->Schat, Localize::FindKey("photo.lost"));
    // The flag must fall after a failure too, or the game would stay in the middle of taking a
    // photo.
    EXPECT_FALSE(System().controls->isTakingPhoto);
}

TEST_F(PhotoTest, NoPieceOfAPictureStaysOnAFullDisk) {
    Press("Camera");
    Live(0.3f);
    // Takes the path and clears it in one step. The stream closes at the end of the line, so the
    // whole picture is on disk before the limit below is set.
    std::ofstream(std::exchange(game.visibility.photo, {})) << std::string(100'000, 'x');
    rlimit room{};
    getrlimit(RLIMIT_FSIZE, &room);
    // Writing beyond the limit sends this signal, which would end the process. Ignored, it leaves
    // just a write that fails, as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    // Half of the picture fits, so the copy breaks off in the middle. Only the soft limit is
    // lowered: with the hard one kept, it can be raised again.
    const rlimit full{50'000, room.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    Live(0.1f);
    // Lifted before the checks, so that nothing else the tests write runs into it.
    setrlimit(RLIMIT_FSIZE, &room);
    EXPECT_EQ(CanvasSerihuLongManager::Instance()->Schat, Localize::FindKey("photo.lost"));
    EXPECT_TRUE(fs::is_empty(home.folder / "Pictures" / "Tsubame Town"));
}

TEST_F(PhotoTest, TheLastPictureNeverPassesForANewOne) {
    Press("Camera");
    Live(0.3f);
    // The first picture succeeds and stays in the album. A second one that fails must not lead to
    // another copy of it.
    const fs::path wanted = std::exchange(game.visibility.photo, {});
    std::ofstream(wanted) << "a picture";
    Live(0.1f);
    const fs::path album = game.layers.document.parent_path(), folder = wanted.parent_path();
    // Opened to everybody, so that the album can still be reached and written after the change of
    // user below. Only the folder of the new picture is to refuse.
    for (const fs::path& open : {home.folder, album.parent_path(), album})
        fs::permissions(open, fs::perms(0777));
    fs::permissions(folder, fs::perms(0555));
    const bool isRoot = geteuid() == 0; // for whom nothing is read-only
    // Root may write in spite of the permissions, so the test goes on as user 65534 for as long as
    // the second photo takes.
    ASSERT_TRUE(!isRoot || seteuid(65534) == 0);
    Press("Camera");
    Live(0.5f);
    // Root's rights come back first, as they are needed for the permissions of the folder in the
    // next line.
    ASSERT_TRUE(!isRoot || seteuid(0) == 0);
    fs::permissions(folder, fs::perms(0755));
    EXPECT_EQ(CanvasSerihuLongManager::Instance()->Schat, Localize::FindKey("photo.lost"));
    // Still one picture in the album, the first. Two would mean that the old one had been taken
    // for the new one.
    EXPECT_EQ(std::distance(fs::directory_iterator(album), {}), 1);
}

TEST_F(PhotoTest, ThePlayerHearsOfAPictureThatFailed) {
    Press("Camera");
    // The path is left uncleared, so no answer ever comes. Within this time the game has to give
    // up, tell the player and allow the next photo.
    Live(8); // nobody draws here
    EXPECT_TRUE(game.layers.IsWindowOpen());
    EXPECT_TRUE(game.layers.document.empty());
    EXPECT_FALSE(System().controls->isTakingPhoto);
}

} // namespace

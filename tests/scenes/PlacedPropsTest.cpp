// What the player builds is a part of the world.
#include "editor/props/PlacedProps.h"

#include "CpuTime.h"
#include "Player.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/camera/Wind.h"
#include "editor/poses/Posing.h"
#include "editor/props/ItemMoves.h"
#include "editor/props/PropPhysics.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/models/Extent.h"
#include "kit/models/Opening.h"
#include "npc/CharacterAI.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "world/breaking/HouseBreak.h"

#include <thread>

namespace {

// The numbers SetItemObj takes, which RecordOf gives back as value. Most are placed in the world;
// kUmbrella, kTiara and kOmelet are given to a person and need itemParentType set to WristR, Head
// and Table first.
constexpr int kCube = 10076, kTable = 10065, kApple = 10078, kBench = 10084, kRefrigerator = 10110,
              kCottage = 10054, kHouse = 10056, kCampfire = 10058, kSilo = 10057, kSign = 10068,
              kTree = 10060, kWall = 10077, kDoor = 10092, kSteam = 10046, kSnowman = 10004,
              kSofa = 10064, kFlag = 10067, kUmbrella = 1, kFuton = 10017, kDiningSet = 10063,
              kTiara = 106, kOmelet = 1002, kBed = 10115, kTatami = 10129, kLadle = 10039,
              kCheckeredMat = 10120;

struct PlacedPropsTest : PlayerTest {
    // The two references below are bound before this body runs, although they are declared after
    // it. A test that changes itemParentType has to set it back before it calls Place for a prop
    // again.
    PlacedPropsTest() {
        placed.itemParentType = ItemParentType::Props;
        CanvasCharaEditManager::Instance()->EditChara = player;
    }
    // Only for numbers that are sure to be accepted: SetItemObj gives null when it refuses, as it
    // does with 200 props in the list, and this would follow that null.
    Object& Place(int number) { return *placed.SetItemObj(*player, number); }
    void AddMeadow(Vec3 corner, float wide); // as thin as the town's ground
    float MovesOf(const Object& part) {      // metres, in half a second
        const Vec3 before = part.Position();
        Live(0.5f);
        return Distance(before, part.Position());
    }

    PlacedProps& placed = *PlacedProps::Instance();
    ItemMoves& moves = *ItemMoves::Instance();
};

TEST_F(PlacedPropsTest, ANewOneStandsAheadOnWhatIsThereAndInNoWall) {
    Live(0.1f); // the view is behind the player
    const Object& table = Place(kTable);
    // The apple is placed from the same spot as the table, so its height tells whether it came to
    // lie on top instead of inside.
    const float top = Place(kApple).Position().y;
    EXPECT_GT(top, 0.2f) << "on the table";
    EXPECT_LT(Length(Level(table.Position() - player->Position())), 2);

    placed.RemoveAll();
    Live(0.1f);
    const Vec3 ahead = player->Forward();
    // The center is 0.9 ahead and the wall 0.2 thick, so its near face is at 0.8, the limit for
    // the fridge below. It is turned like the player, or the thickness would not lie along the
    // view.
    Object& wall = game.world.Add("Wall", player->Position() + ahead * 0.9f + Vec3{0, 1.5f, 0});
    wall.SetRotation(player->Rotation());
    wall.Add<BoxCollider>().Size = {8, 3, 0.2f};
    Live(0.1f);
    const Object& fridge = Place(kRefrigerator);
    EXPECT_LT(Dot(fridge.Position() - player->Position(), ahead), 0.8f) << "on this side";
    // Nor may it dodge the wall by standing in the player.
    EXPECT_GT(Length(Level(fridge.Position() - player->Position())), 0.4f);
}

TEST_F(PlacedPropsTest, ANewOneStandsWhereNoTrunkHidesIt) {
    Press("PoseMode");
    Live(1.5f);
    const Vec3 lens = game.visibility.Main()->object->Position();
    // The place is first learned with nothing in the way; then the trunk is set on the line to
    // just that place, six tenths of the way from the lens.
    const Vec3 usual = Place(kCube).Position();
    placed.RemoveAll();
    Live(0.1f);
    const Vec3 between = Blend(lens, usual, 0.6f);
    game.world.Add("Trunk", {between.x, 1.5f, between.z}).Add<BoxCollider>().Size = {0.4f, 3, 0.4f};
    Live(0.1f);
    const Object& cube = Place(kCube);
    // The line ends at the cube's center, so the cube itself has to be ignored or it would be in
    // its own way.
    EXPECT_FALSE(
        game.physics.Linecast(lens, cube.Position(), {.mask = Layer::kGround, .ignore = &cube}));
}

// Joins the world bounds of all renderers below the prop. The first is joined with itself, which
// changes nothing; a prop with none gives empty bounds.
Bounds ExtentOf(const Object& prop) {
    std::optional<Bounds> all;
    for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>())
        all = Joined(all.value_or(part->WorldBounds()), part->WorldBounds());
    return all.value_or(Bounds{});
}

TEST_F(PlacedPropsTest, ANewOneLeavesAFriendsPlaceFree) {
    Object* mate = nullptr;
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played && played != player) mate = played.Get();
    ASSERT_TRUE(mate);
    Live(0.1f);
    for (const int number : {kFuton, kApple, kTable}) {
        SCOPED_TRACE(number);
        // Out of the way while the usual place is learned; afterwards the friend is put right
        // there, and the same thing is placed once more.
        mate->Get<CharacterController>()->SetPosition(player->Position() + Vec3{0, 0, 8});
        Live(0.1f);
        const Vec3 usual = ExtentOf(Place(number)).Center();
        placed.RemoveAll();
        mate->Get<CharacterController>()->SetPosition({usual.x, player->Position().y, usual.z});
        Live(0.1f);
        const Bounds taken = ExtentOf(Place(number));
        const Vec3 at = mate->Position();
        // Asked at the middle height of the prop, so that only the ground it covers matters. At
        // the friend's own height something flat might be missed.
        EXPECT_FALSE(taken.Has({at.x, taken.Center().y, at.z}));
        placed.RemoveAll();
    }
}

TEST_F(PlacedPropsTest, ANewLampHangsBeforeNobody) {
    constexpr int kLamp = 10121;
    Press("PoseMode");
    Live(1.5f);
    const Vec3 lens = game.visibility.Main()->object->Position();
    const Vec3 usual = Place(kLamp).Position();
    placed.RemoveAll();
    // A fifth farther from the lens than the lamp would usually hang, so a lamp left there would
    // be seen right in front of this one.
    const Vec3 behind = lens + (usual - lens) * 1.2f;
    // A plain box on the layer of players stands in for a person, 1.6 tall with its middle 0.8
    // above the ground.
    Object& mate = game.world.Add("Mate", {behind.x, player->Position().y + 0.8f, behind.z});
    mate.SetLayer(Layer::Player);
    mate.Add<BoxCollider>().Size = {0.4f, 1.6f, 0.4f};
    Live(0.1f);
    const Vec3 lamp = Place(kLamp).Position();
    // The line runs half as far again beyond the lamp, enough to meet whoever stands behind it.
    EXPECT_FALSE(game.physics.Linecast(lens, lens + (lamp - lens) * 1.5f,
                                       {.mask = Layer::Bit(Layer::Player)}));
}

TEST_F(PlacedPropsTest, NoneHidesWhomTheViewFollowsButADoorwayFramesThem) {
    // A negative distance puts the prop behind the person, where it may stay. The fade is 1 for
    // gone, 0 for fully shown, and 0.75 for the shade outside of photos.
    struct Case {
        int number;
        float before; // metres, on the way to the lens
        bool isPhoto;
        float gone; // a shade is left in play
    };
    for (const auto& [number, before, isPhoto, gone] :
         {Case{kTree, 1, true, 1}, Case{kTree, -3, true, 0}, Case{kTree, 1, false, 0.75f},
          Case{kWall, 1, true, 1}, Case{kDoor, 1, true, 0}, Case{kDoor, 1, false, 0}}) {
        SCOPED_TRACE(number);
        Object& prop = Place(number);
        if (isPhoto) Press("PoseMode");
        Live(1.5f);
        const Vec3 here = player->Position();
        // Level, so that the prop is moved along the ground toward the lens and not up into the
        // air.
        const Vec3 way = Normalize(Level(game.visibility.Main()->object->Position() - here));
        prop.SetPosition(here + way * before);
        prop.SetRotation(Facing(way));
        Live(0.5f);
        EXPECT_EQ(prop.GetBelow<MeshRenderer>()->Override().Number("_Fade"), gone);
        // The same button that opened the studio closes it again.
        if (isPhoto) Press("PoseMode");
        prop.SetPosition(here - way * 3);
        Live(0.5f);
        // Asks whether the override is still there, since a forgotten one with the value 0 would
        // look the same but stay on the renderer.
        EXPECT_FALSE(prop.GetBelow<MeshRenderer>()->Override().Has("_Fade"));
        placed.RemoveAll();
    }
}

TEST_F(PlacedPropsTest, WhoStandsInTheWayOfWhatIsMovedEndsUpBesideIt) {
    // The comparison serves as an index: it gives 1 when number 0 is played and 0 otherwise, so
    // the friend is never the one who is played.
    Object& mate = *System().ChangeCharacter[System().m_CharaNum == 0];
    mate.SetActive(true);
    auto& body = *mate.Get<CharacterController>();
    Live(0.1f);
    const Object& fire = Place(kCampfire);
    body.SetPosition(fire.Position() + Vec3{1.5f, 0, 0});
    Live(0.1f);
    const float ground = mate.Position().y;
    moves.PropsLocalMove = true;
    game.time.Scale = 0; // or he would step aside
    // Steps are in the prop's own axes now, so a tenth of a metre along the world's x is turned
    // into them each time. Fifteen make 1.5, which brings the fire exactly to where the friend
    // stands.
    for (int i = 0; i < 15; ++i)
        moves.SetItemPosAdd(fire.ToLocal(fire.Position() + Vec3{0.1f, 0, 0}));
    game.time.Scale = 1;
    for (int i = 0; i < 30; ++i) {
        Live(0.04f);
        // Looked at in each of the 30 steps, so that a short hop onto the fire or a dip into the
        // ground is noticed too.
        EXPECT_NEAR(mate.Position().y, ground, 0.1f);
    }
}

TEST_F(PlacedPropsTest, TheViewStaysWhereItIsHoweverManyHousesCome) {
    Press("PoseMode");
    Live(1.5f);
    const Object& lens = *game.visibility.Main()->object;
    // Taken once and not renewed, so the 0.2 holds for all five houses together and small shifts
    // cannot add up.
    const Vec3 before = lens.Position();
    for (const int number : {kSilo, kCottage, kHouse, kSilo, kHouse}) {
        Place(number);
        Live(1);
        EXPECT_LT(Distance(lens.Position(), before), 0.2f) << number;
    }
}

TEST_F(PlacedPropsTest, WhatIsPlacedInARowStandsSideBySide) {
    for (const int number : {kTable, kBench, kCube}) {
        SCOPED_TRACE(number);
        for (int i = 0; i < 3; ++i) Place(number);
        for (const Ref<Object>& each : placed.PropslistObjs)
            EXPECT_LT(std::abs(each->Position().y - placed.PropslistObjs[0]->Position().y), 0.2f);
        placed.RemoveAll();
        Live(0.1f);
    }
}

TEST_F(PlacedPropsTest, ItShowsItsFrontToTheViewAndAllOfAKindAgree) {
    struct Case {
        int number;
        // 1 if the face looks along z, -1 if it looks the other way; multiplied with Forward it
        // gives the direction of the face for both kinds.
        float front; // along its z axis
    };
    for (const bool isInStudio : {false, true}) {
        if (isInStudio) Press("PoseMode"); // the player turns to the lens
        for (const float yaw : {0.f, 100.f, 215.f})
            for (const auto& [number, front] : {Case{kCottage, -1}, Case{kSnowman, -1},
                                                Case{kSign, -1}, Case{kBench, 1}, Case{kSofa, 1}}) {
                SCOPED_TRACE(std::to_string(number) + " from " + std::to_string(yaw));
                camera->Yaw = yaw;
                Live(1);
                const Object& first = Place(number);
                const Vec3 ahead = Normalize(Level(camera->object->Forward()));
                // The face looks against the view; -0.9 allows about 26 degrees to either side.
                EXPECT_LT(Dot(first.Forward() * front, ahead), -0.9f);
                // The second one is placed from a view turned by 30 degrees, yet has to stand
                // within one degree of the first: it follows its own kind and not the lens.
                camera->Yaw += 30;
                Live(0.5f);
                EXPECT_LT(std::abs(WrappedAngle(Place(number).Angles().y - first.Angles().y)), 1);
                placed.RemoveAll();
                Live(0.1f);
            }
    }
}

TEST_F(PlacedPropsTest, PeopleWalkRoundIt) {
    Object& cube = Place(kCube);
    const Vec3 at = cube.Position() - Vec3{0, 0.5f, 0};
    // True if people could walk within 0.2 of the foot of the place where the cube first stood.
    const auto isFree = [&] { return game.navigation.Nearest(at, 0.2f).has_value(); };
    // Right after the placing the way is still open; navigation learns of the cube only as time
    // runs.
    EXPECT_TRUE(isFree());
    Live(1);
    EXPECT_FALSE(isFree());
    // Forty steps of 0.1 take the cube 4 away, well clear of the spot that is asked about.
    for (int i = 0; i < 40; ++i) moves.SetItemPosAdd({0.1f, 0, 0});
    game.time.Scale = 0; // also then
    Live(1);
    EXPECT_TRUE(isFree());
}

TEST_F(PlacedPropsTest, ThePlayerSitsDownOnIt) {
    const Object& bench = Place(kBench);
    SitObject* seat = bench.GetBelow<SitObject>();
    ASSERT_TRUE(seat);
    EXPECT_TRUE(seat->SitNearDefender) << "so do friends";
    sit->SetSitObject(seat);
    sit->StartAbility();
    Live(4);
    EXPECT_TRUE(sit->isSat);
    // Removes the selected prop, here the bench that was placed last and is still being sat on.
    placed.DestroyItemProps(false);
    Live(1);
    EXPECT_FALSE(sit->m_Active) << "and gets up when it goes";
}

TEST_F(PlacedPropsTest, WhatStandsDoesSoInEverySizeAndWhatIsLiftedStaysUp) {
    for (const int number : {kCube, kBench}) {
        Object& prop = Place(number);
        const auto foot = [&] { return ExtentOf(prop).lo.y; };
        const float floor = foot();
        // Shrinks five times and then grows five times, with the foot compared to the first height
        // after each step, so errors cannot cancel out unseen.
        for (const bool grows : {false, true})
            for (int i = 0; i < 5; ++i) {
                moves.SetItemScaleXYZ(1, grows);
                EXPECT_NEAR(foot(), floor, 0.01f) << number;
            }
        moves.SetItemPosAdd({0, 0.5f, 0});
        const Vec3 place = prop.Position();
        moves.SetItemScaleXYZ(1, false);
        // Exactly equal: once it is lifted, a change of size must neither set it down nor move it
        // at all.
        EXPECT_EQ(prop.Position(), place);
        placed.RemoveAll();
    }
}

TEST_F(PlacedPropsTest, ThePictureShowsWhatOneSitsOrLiesOn) {
    auto& sleep = *Ref(player->Get<Sleep>());
    for (const int number : {kDiningSet, kBed}) {
        SCOPED_TRACE(number);
        const Object& thing = Place(number);
        sit->SetSitObject(thing.GetBelow<SitObject>());
        sleep.SetSleepObject(thing.GetBelow<SleepObject>());
        number == kBed ? sleep.StartAbility() : sit->StartAbility();
        Live(4);
        ASSERT_TRUE(sit->isSat || sleep.SatOnFlag);
        const auto gone = [&] {
            return thing.GetBelow<MeshRenderer>()->Override().Number("_Fade");
        };
        // From which side the furniture hides the person depends on its shape, so all four are
        // tried and only the strongest fade has to pass the limit.
        float most = 0;
        for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
            camera->Yaw = yaw;
            game.visibility.photo.clear();
            Live(1.5f);
            most = std::max(most, gone());
            // A name in photo tells the renderer that a picture is being taken, and then nothing
            // may be faded. The next round clears it again, or the shade of play could not be
            // measured.
            game.visibility.photo = "photo.png";
            Live(0.1f);
            EXPECT_EQ(gone(), 0) << yaw;
        }
        EXPECT_GT(most, 0.5f) << "in play it is a shade on one side";
        placed.RemoveAll();
        Live(1);
    }
}

TEST_F(PlacedPropsTest, SizesPassZero) {
    // With steps of half the first size, four of them lead from 1 past 0 and below it.
    moves.ItemScaleSpd = 0.5f;
    for (const int number : {kCube, kBench, kRefrigerator}) {
        const Object& prop = Place(number);
        for (const int axis : {1, 2})
            for (int i = 0; i < 4; ++i) {
                moves.SetItemScaleXYZ(axis, false);
                Live(0.7f);
            }
        EXPECT_LT(prop.LocalScale().y, 0);
        moves.SetItemMirror();
        // Physics gets a body that is turned inside out and mirrored as well; what follows only
        // asks that it is not flung away.
        SetItemPropsPhysics(*placed.Selected(), true);
        Live(0.5f);
        EXPECT_LT(Distance(prop.Position(), player->Position()), 10);
    }
}

TEST_F(PlacedPropsTest, TheNearestIsFoundByItsBodyHoweverLargeItIs) {
    Object& cube = Place(kCube);
    cube.SetLocalScale(Vec3{20});
    // The cube is placed by its center, so half its width is added to set its face, and not its
    // middle, 0.5 or 3 away from the player.
    const float half = OwnSpaceOf(cube).Half().x;
    Live(0.1f);
    for (const auto& [away, isFound] : {std::pair{0.5f, true}, std::pair{3.f, false}}) {
        cube.SetPose(player->Position() + Vec3{half + away, 0, 0}, {});
        // Clears the selection first, or the find of the round before would still stand when
        // nothing is near enough.
        placed.SetSelectedProps(-1);
        placed.AutoSelectProps();
        EXPECT_EQ(placed.Selected() == &cube, isFound) << away;
    }
}

TEST_F(PlacedPropsTest, ACampfireShines) { EXPECT_TRUE(Place(kCampfire).GetBelow<Light>()); }

TEST_F(PlacedPropsTest, TheSelectionOutlastsTheList) {
    for (int i = 0; i < 3; ++i) Place(kCube);
    placed.SetSelectedProps(0);
    Object* const second = placed.PropslistObjs[1].Get();
    // Remembers the selected cube for PutPropsCopy. That one is deleted next, the selection passes
    // to the cube after it, and the copy has lost its original.
    placed.DuplicatePropsItem();
    placed.DestroyItemProps(false);
    EXPECT_EQ(placed.Selected(), second);
    placed.DestroyItemProps(false);
    placed.DestroyItemProps(false);
    Live(0.1f);
    EXPECT_EQ(placed.Selected(), nullptr);
    EXPECT_EQ(placed.PutPropsCopy(), nullptr) << "it has gone";
    moves.SetItemPosAdd({1, 0, 0}); // nothing to move
    while (placed.PropslistObjs.size() < 200) Place(kApple);
    // The list is full with 200; the next one is refused with null instead of pushing out an old
    // one.
    EXPECT_EQ(placed.SetItemObj(*player, kApple), nullptr);
}

TEST_F(PlacedPropsTest, AClickInThePictureChoosesThePropThereButADragLooksAround) {
    Press("PoseMode");
    CanvasCharaEditManager::Instance()->Open(CanvasCharaEditManager::Tab::Items);
    for (const int number : {kCube, kSign}) {
        SCOPED_TRACE(number);
        Object& first = Place(number);
        // Placed second and therefore selected, so that the click has a selection to change and
        // the drag one to leave alone.
        Place(kBench);
        const Object* const words = first.Child("Words");
        // Only the sign has words, and their mesh is made outside of this thread: it waits up to
        // 500 times 10 milliseconds and runs a frame each time to take in what has arrived. Other
        // props skip the wait.
        for (int i = 0; words && !words->Get<MeshRenderer>() && i < 500; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10)); // letters are being found
            Live(0.03f);
        }
        const Object& middle = words ? *words : first;
        const Vec3 betweenPanels = player->Position() + Vec3{0, 2, 0};
        // Moves the whole prop so that its middle, and not its origin, comes to the chosen point;
        // there no panel catches the click.
        first.SetPosition(first.Position() + betweenPanels - middle.Position());
        Live(1);
        // Presses, moves by the given pixels and lets go, with a little time in between. The place
        // on the screen is worked out anew on each call, because the drag before has turned the
        // view.
        const auto press = [&](float drag) {
            const Vec3 seen =
                camera->object->Get<Camera>()->ScreenPoint(middle.Position() + Vec3{0, 0.1f, 0});
            game.layers.Point(0, {seen.x, seen.y}, true);
            game.layers.Point(0, {seen.x + drag, seen.y}, true);
            Live(0.1f);
            game.layers.Point(0, {seen.x + drag, seen.y}, false);
            Live(0.5f);
        };
        const float yaw = camera->Yaw;
        press(40);
        EXPECT_NE(placed.Selected(), &first);
        EXPECT_NE(camera->Yaw, yaw);
        press(0);
        EXPECT_EQ(placed.Selected(), &first);
        placed.RemoveAll();
    }
}

TEST_F(PlacedPropsTest, ACopyStandsBeforeThePersonHoweverLargeItIs) {
    Object& cube = Place(kCube);
    cube.SetLocalScale(Vec3{4});
    // Far off, so that a copy made in the place of its original would be noticed.
    cube.SetPosition(player->Position() + Vec3{0, 0, 50});
    Live(0.1f);
    placed.DuplicatePropsItem();
    const Object& copy = *placed.PutPropsCopy();
    EXPECT_EQ(copy.LocalScale().x, 4);
    // In the copy's own space its size drops out: the cube reaches half a unit to each side,
    // however large it is. The point is 1 above the player's feet, and only the sideways distance
    // counts.
    const Vec3 away = Abs(copy.ToLocal(player->Position() + Vec3{0, 1, 0}));
    EXPECT_GT(std::max(away.x, away.z), 0.5f) << "nobody is in it";
}

TEST_F(PlacedPropsTest, WordsAreSizedLikeEverythingElse) {
    Object& sign = Place(kSign);
    const Object& words = *sign.Child("Words");
    // The letters have size 1 in the world although the sign's own scale is a small fraction,
    // which the 0.0001 further down makes plain.
    EXPECT_NEAR(words.WorldScale().y, 1, 1e-4f);
    const float size = sign.LocalScale().y;
    const Vec3 middle = words.Position();
    moves.SetItemScaleXYZ(-1, true);
    EXPECT_LT(Distance(words.Position(), middle), 1e-3f);
    // A step is a tenth of the size its kind starts with: the sign's scale grows by 0.0001 while
    // its size goes from 1 to 1.1. SizeOf reports the latter and not the raw scale.
    EXPECT_NEAR(sign.LocalScale().y - size, 0.0001f, 1e-7f);
    EXPECT_NEAR(words.WorldScale().y, 1.1f, 1e-4f);
    EXPECT_NEAR(ItemMoves::SizeOf(sign).y, 1.1f, 1e-4f);
}

TEST_F(PlacedPropsTest, SteamGrowsWithItsSize) {
    const auto& cloud = *Place(kSteam).GetBelow<ParticleSystem>();
    const float reach = cloud.Reach();
    // A step now adds half, so the cloud has to reach 1.5 times as far.
    moves.ItemScaleSpd = 0.5f;
    moves.SetItemScaleXYZ(-1, true);
    EXPECT_NEAR(cloud.Reach(), reach * 1.5f, 0.01f);
}

TEST_F(PlacedPropsTest, AFlagWavesInTheWindUnlessItIsHeld) {
    Object& flag = Place(kFlag);
    const Object& end = *flag.Below("sway_end");
    // Gives the sway time to build up before it is measured.
    Live(1);
    EXPECT_GT(MovesOf(end), 0.005f);
    SetItemPropsPhysics(flag, false);
    Live(0.1f);
    EXPECT_LT(MovesOf(end), 1e-5f);
}

TEST_F(PlacedPropsTest, AFlagFollowsTheWindForAMomentInFrozenTime) {
    const Object& end = *Place(kFlag).Below("sway_end");
    CanvasCharaEditManager::Instance()->Show(true);
    CanvasCharaEditManager::Instance()->Freeze(true);
    Live(0.1f);
    // Exactly 0, not merely little: frozen means that nothing moves the cloth at all.
    EXPECT_EQ(MovesOf(end), 0);
    // The plus turns each lambda into a plain function pointer; without it the two would have
    // different types and could not stand in one list.
    for (const auto& change : {+[] { WindRotation(90); }, +[] { WindPowerAdd(1); }}) {
        change();
        // Moves during the half second after the change, and one second later it has to be still
        // again.
        EXPECT_GT(MovesOf(end), 0.005f);
        Live(1);
        EXPECT_EQ(MovesOf(end), 0);
    }
}

TEST_F(PlacedPropsTest, ABurstShowsWhichIsChosen) {
    Place(kCube), Place(kCube);
    const auto bursts = [&] { return game.world.FindAll<ParticleSystem>().size(); };
    // Counts all particle systems of the world, so whatever was there before the choice is in the
    // number both times.
    const size_t before = bursts();
    placed.SetSelectedProps(0);
    EXPECT_EQ(bursts(), before) << "the studio is closed";
    CanvasCharaEditManager::Instance()->Show(true);
    placed.SetSelectedProps(0);
    EXPECT_GT(bursts(), before);
    CanvasCharaEditManager::Instance()->Freeze(true);
    Live(0.1f);
    EXPECT_EQ(bursts(), before) << "none hangs in the picture";
}

TEST_F(PlacedPropsTest, TheStudioShowsTheFaceOfWhoSits) {
    sit->SetSitObject(Place(kBench).GetBelow<SitObject>());
    sit->StartAbility();
    Live(3);
    ASSERT_TRUE(sit->isSat);
    for (const float yaw : {0.f, 160.f}) { // from behind, and nearly from the front
        camera->Yaw = player->Angles().y + yaw;
        Live(0.5f);
        CanvasCharaEditManager::Instance()->Show(true);
        Live(0.3f);
        // Person and lens look against each other, to within about 45 degrees, whichever side the
        // view came from.
        EXPECT_LT(Dot(camera->object->Forward(), player->Forward()), -0.7f) << yaw;
        CanvasCharaEditManager::Instance()->Hide();
    }
}

TEST_F(PlacedPropsTest, TheStudioShowsTheFaceOfWhoLiesInBedOrSitsBeforeSomethingLarge) {
    const auto shows = [&] {
        for (const float yaw : {90.f, -90.f}) {
            camera->Yaw = player->Angles().y + yaw;
            Live(0.5f);
            CanvasCharaEditManager::Instance()->Show(true);
            Live(0.3f);
            const Object& head = *System().m_CharacterStatus->Headtrm;
            // Measured in the space of the head, where z points out of the face, so the same test
            // fits those who sit and those who lie.
            EXPECT_GT(head.ToLocal(camera->object->Position()).z, 0.2f) << yaw;
            CanvasCharaEditManager::Instance()->Hide();
        }
    };
    Object& bench = Place(kBench);
    sit->SetSitObject(bench.GetBelow<SitObject>());
    sit->StartAbility();
    Live(3);
    ASSERT_TRUE(sit->isSat);
    const Vec3 before = player->Position() + player->Forward() * 1.2f;
    // Stands 1.2 before the sitter and is 3 high, so the lens cannot simply go straight ahead of
    // the face at a distance.
    Object& piano = game.world.Add("Piano", before);
    piano.SetRotation(player->Rotation());
    piano.Add<BoxCollider>().Size = {1.6f, 3, 0.6f};
    shows();
    sit->StopAbility();
    Live(2);
    piano.DestroyNow();
    auto& sleep = *player->Get<Sleep>();
    for (const char* pose : {"bed_01", "bed_02", "bed_03"}) {
        SCOPED_TRACE(pose);
        // With a single name in the list there is no choice of pose; it has to be set before the
        // sleep begins.
        sleep.AnimeName = {pose};
        sleep.SetSleepObject(Place(kBed).GetBelow<SleepObject>());
        sleep.StartAbility();
        Live(6);
        ASSERT_TRUE(sleep.m_Active);
        shows();
        sleep.StopAbility();
        Live(3);
        placed.RemoveAll();
    }
}

TEST_F(PlacedPropsTest, WhatFallsOutOfTheWorldComesBack) {
    Object& apple = Place(kApple);
    SetItemPropsPhysics(apple, true);
    apple.SetPosition({0, -70, 0});
    Live(0.1f);
    // Back near the player, and held still, or it could fall out once more.
    EXPECT_LT(Distance(apple.Position(), player->Position()), 3);
    EXPECT_FALSE(IsMovedByPhysics(apple));
}

// Two triangles in one plane without any thickness, both wound so that they face up. The square
// starts at the corner and spans the given width along x and z.
void PlacedPropsTest::AddMeadow(Vec3 corner, float wide) {
    game.world.Add("Meadow", corner).Add<MeshCollider>([wide](MeshCollider& meadow) {
        meadow.Mesh = std::make_shared<CollisionMesh>(
            std::vector<Vec3>{{0, 0, 0}, {0, 0, wide}, {wide, 0, wide}, {wide, 0, 0}},
            std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
    });
}

// Thin ones would pass through the ground between two steps.
TEST_F(PlacedPropsTest, WhatIsLetFallLandsOnTheGround) {
    constexpr float kApart = 15, kHigh = 2;
    constexpr int kInRow = 14;
    // High above everything else, so that only the meadow can stop what falls.
    const Vec3 corner{-5, 200, -5};
    AddMeadow(corner, kApart * (kInRow + 1));
    std::vector<Ref<Object>> fallen;
    for (const int number : NumbersAt(ItemParentType::Props, PropsType::All)) {
        Object* const prop = placed.SetItemObj(*player, number);
        // Passed over are numbers that are refused, props without a body and those that cannot
        // fall, so the grid is counted by what was really let go.
        if (!prop || !prop->Get<RigidBody>() || !CanFall(*prop)) continue;
        const int place = int(fallen.size());
        // Rows of 14, each prop 15 from the next so that none touches another: number 15 comes to
        // column 2 of row 2, at 30 and 30 from the corner.
        prop->SetPosition(corner + Vec3{float(place % kInRow + 1) * kApart, kHigh,
                                        float(place / kInRow + 1) * kApart});
        SetItemPropsPhysics(*prop, true);
        fallen.emplace_back(*prop);
    }
    ASSERT_GT(fallen.size(), 50u);
    Live(5);
    std::vector<float> heights(fallen.size()), trembled(fallen.size());
    for (int frame = 0; frame < 20; ++frame, Live(0.02f))
        for (size_t i = 0; i < fallen.size(); ++i) {
            // exchange stores the new height and hands back the old one. In the first frame the
            // old one is the 0 of the fresh vector and is therefore not counted.
            const float before = std::exchange(heights[i], fallen[i]->Position().y);
            if (frame > 0) trembled[i] += std::abs(heights[i] - before);
        }
    for (size_t i = 0; i < fallen.size(); ++i) {
        const std::string& name = PlacedProps::RecordOf(*fallen[i]).Name;
        EXPECT_GT(heights[i], corner.y - 1) << name;
        // The sum of all 19 changes, so a prop that quivers up and down fails even if it ends
        // where it began.
        EXPECT_LT(trembled[i], 0.05f) << name;
    }
}

TEST_F(PlacedPropsTest, NothingPressesAThinOneThroughTheGround) {
    constexpr float kApart = 20, kSunk = -0.02f;
    constexpr Vec3 kCorner{-5, 200, -5};
    constexpr int kThin[] = {kFuton, kTatami, kLadle, kCheckeredMat},
                  kAbove[] = {kRefrigerator, kDoor, kSofa, kCube, kWall};
    AddMeadow(kCorner, 6 * kApart);
    std::vector<Ref<Object>> thin;
    for (size_t x = 0; x < std::size(kThin); ++x)
        for (size_t z = 0; z < std::size(kAbove); ++z) {
            const Vec3 at = kCorner + Vec3{float(x + 1), 0, float(z + 1)} * kApart;
            Object &lower = Place(kThin[x]), &upper = Place(kAbove[z]);
            // Four thin ones each meet five others, a pair to each spot 20 apart. The lower one
            // starts 2 centimetres inside the ground with the upper one just over it, so it is
            // pressed from above while it has to find its way out.
            lower.SetPosition(at + Vec3{0, kSunk, 0}); // as a store kept it
            upper.SetPosition(at + Vec3{0.2f, 0.02f, 0.2f});
            SetItemPropsPhysics(lower, true);
            thin.emplace_back(lower);
        }
    Live(8);
    // The pairs were made with the upper one changing fastest, so the rest of the division by five
    // names it: pair 7 is the tatami below the sofa.
    for (size_t i = 0; i < thin.size(); ++i)
        EXPECT_GT(thin[i]->Position().y, kCorner.y - 1)
            << PlacedProps::RecordOf(*thin[i]).Name << " below " << kAbove[i % std::size(kAbove)];
}

TEST_F(PlacedPropsTest, ASignThatIsLetFallComesToRestOnItsLetters) {
    Object& sign = Place(kSign);
    SetItemPropsPhysics(sign, true);
    Live(2);
    const Vec3 before = sign.Position();
    Live(1);
    EXPECT_LT(Distance(sign.Position(), before), 0.02f);
    // The middle of the letters stays above the ground, so they carry the sign and do not sink in.
    EXPECT_GT(sign.Child("Words")->Position().y, player->Position().y + 0.05f);
}

TEST_F(PlacedPropsTest, PeopleWalkThroughWhatIsNotSolid) {
    Object& cube = Place(kCube);
    const Vec3 at = cube.Position() - Vec3{0, 0.5f, 0};
    // Solid twice, so that the way is closed again after it was opened, and not only the first
    // time.
    for (const bool isSolid : {true, false, true}) {
        SetItemPropsCollision(cube, isSolid);
        Live(1);
        EXPECT_NE(game.navigation.Nearest(at, 0.2f).has_value(), isSolid);
    }
}

TEST_F(PlacedPropsTest, ADoorThatIsNotSolidStaysSoWhoeverPasses) {
    Object& door = Place(kDoor);
    auto& leaves = *door.GetBelow<Opening>();
    const auto* panel = leaves.DoorL->GetBelow<Collider>();
    for (const bool isSolid : {false, true}) {
        SetItemPropsCollision(door, isSolid);
        for (const bool isOpen : {true, false}) {
            leaves.SetOpen(isOpen);
            // Two things decide about the leaf's collider: an open door lets people through even
            // if it is solid, and one that is not solid must not get its collider back when it
            // shuts.
            EXPECT_EQ(panel->IsEnabled(), isSolid && !isOpen);
            // Being solid is therefore a state of its own and cannot be read from the collider,
            // which is off in any open door.
            EXPECT_EQ(IsSolid(door), isSolid) << "which a saved game would keep";
        }
    }
}

TEST_F(PlacedPropsTest, ABrokenHouseLeavesTheListAndNoPieces) {
    for (const bool isDeleted : {true, false}) {
        auto& house = *Place(kCottage).GetBelow<HouseBreak>();
        house.Break(player->Position());
        Live(0.5f);
        const Ref<Object> pieces = house.ObjRigidbody;
        ASSERT_TRUE(pieces);
        if (isDeleted) placed.RemoveAll();
        // Deleted with the list, the pieces must go at once; left alone, they must vanish by
        // themselves within 13 seconds. Either way the house is off the list.
        Live(isDeleted ? 0.1f : 13);
        EXPECT_FALSE(pieces);
        EXPECT_TRUE(placed.PropslistObjs.empty());
    }
}

TEST_F(PlacedPropsTest, FriendsGetTheSameAndTheOneItIsAboutKeepsIts) {
    Object* other = nullptr;
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played && played != player) other = played.Get();
    ASSERT_TRUE(other);
    for (short& liking : other->Get<CharacterStatus>()->Likability) liking = 40;
    other->Get<CharacterAI>()->MoveWithNavMesh(player->ToWorld({1.5f, 0, 1}));
    Live(0.1f);
    // The number of what somebody has at the present itemParentType, or 0 for nothing.
    const auto itemOf = [&](const Object& who) {
        const auto* item = placed.GetItemEquip(&who);
        return item ? PlacedProps::RecordOf(*item->object).value : 0;
    };
    for (const auto& [at, number] :
         {std::pair{ItemParentType::WristR, kUmbrella}, {ItemParentType::Head, kTiara}})
        for (Object* who : {player.Get(), other}) {
            placed.itemParentType = at;
            CanvasCharaEditManager::Instance()->EditChara = *who;
            placed.SetItemObj(*who, number);
            placed.SetSameItemPosemode(true);
            EXPECT_EQ(itemOf(*who), number);
            EXPECT_EQ(itemOf(*other), number);
            // Sends the friend far away before the sharing ends, so that taking the item back
            // cannot depend on who is near.
            other->Get<CharacterAI>()->MoveWithNavMesh(player->ToWorld({0, 0, 15}));
            Live(0.1f);
            placed.SetSameItemPosemode(false);
            EXPECT_EQ(itemOf(*who), number);
            // A friend who only received the item for the picture loses it; if the friend was the
            // one it was given to, it stays.
            EXPECT_EQ(itemOf(*other), who == other ? number : 0) << "wherever it is by now";
            other->Get<CharacterAI>()->MoveWithNavMesh(player->ToWorld({1.5f, 0, 1}));
            Live(0.1f);
        }
}

TEST_F(PlacedPropsTest, AHatTakesThePlaceOfTheOneThatComesWithTheClothes) {
    constexpr int kSantaHat = 103, kFaceMask = 104, kNothing = 0;
    ASSERT_TRUE(CharacterBaseManager::Instance()->ChangeCloth(*player, Cloth::Smock));
    placed.itemParentType = ItemParentType::Head;
    // The hat comes a second time after the mask, and at last nothing, so the beret has to be
    // hidden and to come back more than once.
    for (const auto& [item, isOwnShown] :
         {std::pair{kSantaHat, false}, {kFaceMask, true}, {kSantaHat, false}, {kNothing, true}}) {
        placed.SetItemObj(*player, item);
        Live(0.1f);
        const Object* beret = player->Below("HairAcce");
        // Searches among all, because a renderer that is switched off must be found as well to see
        // that it is off.
        const auto* part = beret ? beret->GetBelow<MeshRenderer>(Among::All) : nullptr;
        EXPECT_EQ(part && part->IsEnabled(), isOwnShown) << item;
    }
}

TEST_F(PlacedPropsTest, AnimalsWearAndHoldEverythingInTheirSize) {
    // Numbers below 100 are held and need hands; from 100 on they are worn on the head. The
    // expectations below divide them by this limit.
    constexpr int kHats = 100, kFood[] = {7, 8, 15, 22, 31}; // from the rice ball to the apple
    for (const char* path : {"Scene/Kitten_Sumi", "Scene/Dog", "Animal/Blitz", "Scene/Cow",
                             "Scene/Pig", "Scene/SheepBaby", "Scene/Chicken", "Nekogami_Kitten_"}) {
        Object& animal = AddCharacter(game.world.Add("Animals"), path, {3, 0, 3});
        Live(0.1f);
        const bool hasHands = !animal.Get<CharacterStatus>()->isChicken;
        const float size = animal.Below("Headtrm")->WorldScale().y; // of its head, a person's is 1
        for (const auto at : {ItemParentType::Head, ItemParentType::WristL, ItemParentType::WristR})
            for (const int number : NumbersAt(at, PropsType::All)) {
                SCOPED_TRACE(std::string(path) + ' ' + std::to_string(number));
                placed.itemParentType = at;
                // The same thing is first given to the player as a measure; on the animal it may
                // be 0.3 to 2 times that, scaled by the size of its head.
                const float persons = Length(ExtentOf(*placed.SetItemObj(*player, number)).Size());
                const Object* thing = placed.SetItemObj(animal, number);
                EXPECT_EQ(bool(thing), number >= kHats || hasHands);
                if (!thing) continue;
                const Bounds extent = ExtentOf(*thing);
                EXPECT_GT(Length(extent.Size()), 0.3f * size * persons);
                EXPECT_LT(Length(extent.Size()), 2 * size * persons);
                const Vec3 holder = thing->Parent()->Position();
                // Limiting the holder's position to the box gives the box's nearest point, so the
                // distance is 0 inside it. With a box from 1 to 2 and the holder at 0.8 it is 0.2
                // along that axis.
                EXPECT_LT(Distance(holder, Min(Max(holder, extent.lo), extent.hi)), 0.3f * size);
                EXPECT_EQ(IsHumanoid(animal), number < kHats) << "only then has it hands";
                if (std::ranges::find(kFood, number) != std::end(kFood)) {
                    const Object& paw = *thing->Parent()->Child("Paw");
                    EXPECT_GT(Distance(extent.Center(), paw.Position()), 1.4f * paw.WorldScale().y)
                        << "is inside the paw";
                }
                placed.SetItemObj(animal, 0);
                // Something held has made the animal humanoid, and this undoes it before the next
                // number is tried.
                if (number < kHats) Posing::End(animal), Live(0.04f);
            }
        animal.Parent()->DestroyNow();
    }
}

TEST_F(PlacedPropsTest, NobodyGoesOnEatingWhatIsTakenAway) {
    sit->SetSitObject(Place(kBench).GetBelow<SitObject>());
    sit->StartAbility();
    Live(4);
    placed.itemParentType = ItemParentType::Table;
    ASSERT_TRUE(placed.SetItemObj(*player, kOmelet));
    controller->TryStartGenericAnime("", "eat_standL", "", true, true, false, false);
    Live(0.1f);
    ASSERT_TRUE(player->Get<GenericAnime>()->m_Active);
    // Number 0 takes the thing away. It has to end the eating but not the sitting, which is a
    // separate ability.
    placed.SetItemObj(*player, 0);
    EXPECT_FALSE(placed.GetItemEquip(player.Get()));
    EXPECT_FALSE(player->Get<GenericAnime>()->m_Active);
    EXPECT_TRUE(sit->isSat);
}

// Processor time of one frame, in milliseconds. The best of 16 rounds with 50 frames each is
// taken, since other work on the machine can only make a round slower.
double FrameOf(Game& game) {
    constexpr int kFrames = 50;
    double best = 1e9;
    for (int round = 0; round < 16; ++round) {
        const double start = CpuMilliseconds();
        for (int i = 0; i < kFrames; ++i) game.Advance(1 / 60.f);
        best = std::min(best, (CpuMilliseconds() - start) / kFrames);
    }
    return best;
}

// One lies on a step, and rocks there.
TEST_F(PlacedPropsTest, ABedOfFlowersCostsNextToNothing) {
    const double without = FrameOf(game);
    const auto flowers = ItemManager::Instance()->Find("HanatabaPink");
    const Vec3 bed = player->Position() + Vec3{2, 0.05f, 2};
    game.world.Add("Step", bed).Add<BoxCollider>().Size = {0.3f, 0.1f, 0.3f};
    // Twenty to a row and fifteen rows, 0.3 apart: flower 45 lies in column 5 of row 2, at 1.5 and
    // 0.6. Each is turned 37 degrees further than the last.
    for (int i = 0; i < 300; ++i)
        PickupItemActiveManager::Instance()->PutDown(
            *flowers, bed + Vec3{0.3f * float(i % 20), 0, 0.3f * float(i / 20)},
            Turned({0, float(i * 37), 0}));
    // Time for the flowers to come to rest; it is the cost of those that lie there which is
    // measured.
    Live(10);
    const double with = FrameOf(game);
    RecordProperty("microseconds", int(1000 * (with - without)));
    EXPECT_LT(with - without, 0.4 * kSlack);
}

TEST_F(PlacedPropsTest, TwoHundredCostLessThanAMillisecondAndNoPressHoldsUpTheGame) {
    const std::vector<int> numbers = NumbersAt(ItemParentType::Props, PropsType::All);
    const double without = FrameOf(game);
    // Counts by the list and not by the calls, so a number that is refused is simply followed by
    // the next until 200 stand there.
    for (size_t i = 0; placed.PropslistObjs.size() < 200; ++i) {
        placed.SetItemObj(*player, numbers[i % numbers.size()]);
        Live(0.03f);
    }
    double with = FrameOf(game);
    for (int again = 0; again < 2 && with - without > kSlack; ++again) // was busy elsewhere
        with = std::min(with, FrameOf(game));
    RecordProperty("microseconds", int(1000 * (with - without)));
    EXPECT_LT(with - without, 1 * kSlack);
    // The worst press of a round is what a player would feel, and the lowest of these over the
    // rounds leaves out chance delays. The rounds stop as soon as one stays below the limit.
    double slowest = 1e9; // of the best round: a machine may be busy now and then
    for (int round = 0; round < 12 && slowest >= 4 * kSlack; ++round) {
        double longest = 0;
        // Times the action together with the frame after it, where work that was put off would
        // show, and takes off what a usual frame costs.
        const auto press = [&](auto act) {
            const double start = CpuMilliseconds();
            act();
            game.Advance(1 / 60.f);
            longest = std::max(longest, CpuMilliseconds() - start - with);
        };
        for (int i = 0; i < 20; ++i) press([&] { moves.SetItemPosAdd({0, 0, 0.05f}); });
        // One is removed before one is added, so the full list always has room for the new one.
        // The numbers go in steps of seven up to index 63, so at least 64 are needed.
        for (size_t i = 0; i < 10; ++i) {
            press([&] { placed.DestroyItemProps(false); });
            press([&] { placed.SetItemObj(*player, numbers[i * 7]); });
        }
        slowest = std::min(slowest, longest);
    }
    EXPECT_LT(slowest, 4 * kSlack);
}

} // namespace

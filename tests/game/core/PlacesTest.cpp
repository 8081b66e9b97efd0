/*
 * Puts the player or a point somewhere in the town and checks what depends on it: the name of the
 * place, how far the camera draws, which people are active and which things of an area are shown.
 * NowPlace and IsIn answer at once. The camera, the people and the areas follow over frames, some
 * of them gradually, so the number of frames between two checks is part of what is tested.
 */
#include "core/places/Places.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "game/InTown.h"
#include "persistence/settings/SettingManager.h"

namespace {

class PlacesTest : public InTownTest {
protected:
    // Frames have to pass after the move, since the camera is adjusted only as they run.
    void Stand(Vec3 at, int frames = 1) {
        player.SetPosition(at);
        Frames(frames);
    }

    Places& places = *system.places;
    Camera& camera = game.world.Add("Camera").Add<Camera>();
};

} // namespace

TEST_F(PlacesTest, SmallPlacesAreCutOutOfLargeOnes) {
    const struct {
        float x, z;
        PlaceID place;
    } kCases[] = {{100, 95, PlaceID::SchoolIn},      {20.03f, 95, PlaceID::SchoolOut},
                  {100, 150, PlaceID::SchoolOut},    {200, 150, PlaceID::SchoolBaseBall},
                  {200, 208, PlaceID::SchoolGround}, {40, 150, PlaceID::SchoolGym},
                  {-10, -20, PlaceID::Jutaku},       {-270, -100, PlaceID::Yuenchi},
                  {700, 600, PlaceID::Mizuumi},      {500, 600, PlaceID::None}};
    for (const auto& one : kCases)
        EXPECT_EQ(NowPlace({one.x, 0, one.z}), one.place) << one.x << ' ' << one.z;
    // The same point as in the table lies in a shop within the housing area. Only with the second
    // argument is the smaller place given.
    EXPECT_EQ(NowPlace({-10, 0, -20}, true), PlaceID::Convenience);
    EXPECT_TRUE(IsIn("Convenience", {-10, 0, -20}));
    EXPECT_FALSE(IsIn("SchoolOut", {100, 0, 95})) << "is in the building";
}

TEST_F(PlacesTest, ThePlanIsAskedByName) {
    Stand({96, 1, -25});
    EXPECT_TRUE(IsPlayerIn("Susiya"));
    // Height counts as well: at y 1 this point is the side room, at y 4 it is above the shop.
    Stand({106, 1, -25});
    EXPECT_TRUE(IsPlayerIn("Susiya")) << "the side room";
    Stand({106, 4, -25});
    EXPECT_FALSE(IsPlayerIn("Susiya")) << "the roof";
    Object& refuge = game.world.Add("Refuge", {1, 2, 3});
    TownMap::Instance()->AddPoint(refuge);
    EXPECT_EQ(&PointNamed("Refuge"), &refuge);
    // An unknown name throws, so callers get a reference and never have to ask for null.
    EXPECT_THROW(PointNamed("Nowhere"), std::runtime_error);
}

TEST_F(PlacesTest, TheNearClipGrowsFarFromTheMiddle) {
    // The straight distance from the middle does not decide: (415, 415) is about 587 away and
    // keeps 0.07, while (416, 0) already has 0.16.
    for (const auto& [at, near] :
         {std::pair{Vec3{415, 0, 415}, 0.07f}, {{416, 0, 0}, 0.16f}, {{500, 0, 400}, 0.2f}}) {
        Stand(at);
        EXPECT_EQ(camera.Near, near);
    }
}

TEST_F(PlacesTest, LessIsDrawnInSchoolButTheLandIsNeverCutOff) {
    Stand({});
    EXPECT_EQ(camera.DetailDistance, 140);
    // The distance shrinks over frames: ten of them bring 140 down to 120, and it takes more to
    // reach 70. Ten frames on a higher floor leave it at 120.
    Stand({100, 1, 95}, 10);
    EXPECT_EQ(camera.DetailDistance, 120);
    Stand({100, 10.7f, 95}, 10);
    EXPECT_EQ(camera.DetailDistance, 120);
    Stand({100, 1, 95}, 40);
    EXPECT_EQ(camera.DetailDistance, 70);
    Stand({}, 40);
    EXPECT_EQ(camera.DetailDistance, 140);

    // A setting below the school's 70 wins. It shortens only the detail, as the far clip stays
    // beyond 2000.
    SettingManager::Instance()->DisplayDistance = 50;
    Stand({100, 1, 95});
    EXPECT_EQ(camera.DetailDistance, 50);
    EXPECT_GT(camera.Far, 2000);
}

TEST_F(PlacesTest, PeopleHideFromAfarUnlessTheyHaveBeenMoved) {
    Object& clerk = game.world.Add("Clerk");
    auto& record = clerk.Add<CharacterStatus>([](CharacterStatus& it) { it.HideDistance = true; });
    const auto isShownAt = [&](float metres) {
        clerk.SetPosition({metres, 0, 0});
        // One frame more than a full round of slots, so that the clerk has had a turn since the
        // move.
        Frames(SystemManager::kFrameSlots + 1);
        return clerk.IsActive();
    };
    EXPECT_TRUE(isShownAt(44));
    // Hiding and showing have different limits, which keeps somebody at the border from
    // flickering. Hidden at 45, the clerk stays hidden at 44 and returns at 43, so the order of
    // these lines matters.
    EXPECT_FALSE(isShownAt(45));
    EXPECT_FALSE(isShownAt(44));
    EXPECT_TRUE(isShownAt(43));
    record.MovedFlag = true;
    EXPECT_TRUE(isShownAt(100));
}

TEST_F(PlacesTest, AnAreaShowsItsThingsAndLoosensAllItsGoods) {
    Object& steam = game.world.Add("Steam");
    Places::Area& shop = places.Areas["Shop"];
    shop.shown = {steam};
    // The box is 1 high around y -0.5, so its top is at 0 and a crate at rest has its middle at
    // 0.5.
    game.world.Add("Floor", {0, -0.5f, 0}).Add<BoxCollider>([](BoxCollider& floor) {
        floor.Size = {20, 1, 20};
    });
    for (const float x : {0.f, 2.f, 4.f}) {
        shop.goods.push_back(game.world.Add("Crate", {x, 2, 0}));
        shop.goods.back()->Add<BoxCollider>();
    }
    const auto loose = [&] {
        return std::ranges::count_if(
            shop.goods, [](const Ref<Object>& tin) { return tin->Get<RigidBody>() != nullptr; });
    };
    // Another area comes first because the steam starts out active; otherwise its being shown
    // later would prove nothing.
    places.VisibleArea("Elsewhere", true);
    Frames(1);
    EXPECT_FALSE(steam.IsActive());

    places.VisibleArea("Shop", true);
    Frames(1);
    EXPECT_TRUE(steam.IsActive());
    // Goods get their bodies one per frame, not all at once: one after the first frame, all three
    // a few frames later.
    EXPECT_EQ(loose(), 1);
    Frames(5);
    EXPECT_EQ(loose(), 3);

    places.VisibleArea("Shop", false);
    Frames(60);
    EXPECT_FALSE(steam.IsActive());
    EXPECT_EQ(loose(), 0);
    // Though the area was left, the crates have fallen from 2 to the floor. Losing the bodies
    // earlier would leave them hanging in the air.
    for (const Ref<Object>& crate : shop.goods) EXPECT_NEAR(crate->Position().y, 0.5f, 0.05f);
}

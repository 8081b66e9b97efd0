/*
 * Moves a camera into and out of volumes and counts the things that are loaded and removed on the
 * way. The constructor registers makers that tag what they build, Stream ties a list of paths to a
 * volume, and Count finds the tagged roots again. Stay moves the camera and lets frames pass,
 * which matters because things come one a frame.
 */
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "kit/characters/Health.h"
#include "scenes/Visiting.h"
#include "world/areas/DontDestroyFlag.h"
#include "world/areas/EnterTriggerResources.h"

namespace {

using Type = ResoucesManager::typeID;

class StreamingTest : public VisitingTest {
protected:
    StreamingTest() {
        system.object->Add<ResoucesManager>();
        for (const char* path : {"Obj/Bench", "Obj/BenchLong"})
            game.resources.Register(path, [](Object& root) {
                root.tag = "Streamed";
                // This turn is added to the one in the list: the first bench has 80 there and is
                // expected at 90.
                root.SetLocalAngles({0, 10, 0});
            });
        game.resources.Register("Cow", [](Object& root) {
            root.tag = "Streamed";
            root.Add<Health>();
            root.Add<CharacterStatus>();
        });
    }
    int Count() const {
        int count = 0;
        // Only roots are counted; each comparison adds 1 or 0.
        game.world.ForEachRoot([&](const Object& root) { count += root.tag == "Streamed"; });
        return count;
    }

    const std::vector<Streamed> benches{
        {"Obj/Bench", {1, 0, 0}, 80}, {"Obj/BenchLong", {2, 0, 0}}, {"Obj/Bench", {3, 0, 0}}};
};

TEST_F(StreamingTest, ThingsComeOneAFrameBehindTheBusyMarkAndGoWithTheCamera) {
    const EnterTriggerResources& area = Stream(volume, benches);
    // After the first, second and third frame there may be at most one, two and three things, and
    // the busy mark has to be up all the while.
    for (int count = 1; count <= 3; ++count) {
        Stay(kInside, 1);
        EXPECT_LE(Count(), count);
        EXPECT_GT(system.messages->mesProcessTime, 0);
    }
    Frames(10);
    ASSERT_EQ(Count(), 3) << "alike names, and one path twice";
    EXPECT_LE(system.messages->mesProcessTime, 0);
    EXPECT_EQ(area.objs[2]->Position(), (Vec3{3, 0, 0}));
    EXPECT_NEAR(area.objs[0]->Angles().y, 90, 0.01f);
    Stay(kOutside);
    EXPECT_EQ(Count(), 0);
}

TEST_F(StreamingTest, AMarkInTheSceneCountsMoreThanNumbers) {
    EnterTriggerResources& area = Stream(volume, benches);
    Object& mark = game.world.Add("Mark", {7, 1, 7}, {0, 45, 0});
    mark.SetLocalScale(Vec3{2});
    // One mark for three benches: it goes with the first by its index, and the second keeps its
    // own scale of 1.
    area.Trms = {mark};
    area.ObjSizeFitTrm = true;
    Stay(kInside);
    EXPECT_EQ(area.objs[0]->Position(), mark.Position());
    // The mark's 45 stands alone here; neither the 80 from the list nor the maker's 10 is added.
    EXPECT_NEAR(area.objs[0]->Angles().y, 45, 0.01f);
    EXPECT_EQ(area.objs[0]->LocalScale(), Vec3{2});
    EXPECT_EQ(area.objs[1]->LocalScale(), Vec3{1});
}

TEST_F(StreamingTest, WhoDithersAtTheEdgeGetsEachThingOnce) {
    Stream(volume, benches);
    for (int frames : {1, 2, 1, 3, 1, 1}) Stay(kInside, frames), Stay(kOutside, 1);
    Stay(kInside);
    EXPECT_EQ(Count(), 3);
    Stay(kOutside);
    // Two frames are too few for three things at one a frame, so the camera leaves in the middle
    // of loading.
    Stay(kInside, 2);
    Stay(kOutside);
    EXPECT_EQ(Count(), 0) << "left while it loaded";
}

TEST_F(StreamingTest, WhoIsBackAtOnceFindsTheSameThings) {
    EnterTriggerResources& area = Stream(volume, benches);
    Stay(kInside);
    const Ref<Object> first = area.objs[0];
    // Exit and enter are called directly, with no frame between them, so the first bench must
    // outlast an exit that is taken back at once.
    area.TriggerExit(*camera.Get<Collider>());
    area.TriggerEnter(*camera.Get<Collider>());
    Frames(10);
    EXPECT_TRUE(first);
}

TEST_F(StreamingTest, OtherCamerasAndUnknownPathsChangeNothing) {
    // The unknown path comes first, to show that it doesn't keep the bench after it from loading.
    Stream(volume, {{"Obj/Unheard", {}}, {"Obj/Bench", {}}});
    camera.tag = "SubCamera";
    Stay(kInside);
    EXPECT_EQ(Count(), 0);
    Stay(kOutside);
    camera.tag = "MainCamera";
    Stay(kInside);
    EXPECT_EQ(Count(), 1);
}

TEST_F(StreamingTest, PeopleAndMarkedThingsStay) {
    const auto& area = Stream(volume, {{"Obj/Bench", {}}, {"Cow", {}}, {"Obj/Bench", {}}});
    Stay(kInside);
    area.objs[2]->Add<DontDestroyFlag>();
    Stay(kOutside);
    // Of three things only the plain bench goes. The cow stays, and so does the last bench because
    // of its flag.
    EXPECT_FALSE(area.objs[0]);
    EXPECT_EQ(Count(), 2);
}

TEST_F(StreamingTest, OfAHerdThoseStayThatHaveMovedOrFallenAndTheOthersComeAgain) {
    EnterTriggerResources& area = Stream(volume, {{"Cow", {}}, {"Cow", {}}, {"Cow", {}}});
    // With this set, being a character is no longer enough to stay: the cow that neither moved nor
    // fell is removed.
    area.Character = true;
    Stay(kInside);
    const Ref<Object> strayed = area.objs[1], fallen = area.objs[2];
    EXPECT_EQ(strayed->name, "Cow");
    strayed->Get<CharacterStatus>()->MovedFlag = true;
    fallen->Get<Health>()->InstantDeath();
    Stay(kOutside);
    EXPECT_TRUE(strayed && fallen);
    EXPECT_EQ(Count(), 2);
    Stay(kInside);
    // Two stayed and only the missing one is loaded: 2 + 1 = 3, and not 2 + 3 = 5.
    EXPECT_EQ(Count(), 3);
}

TEST_F(StreamingTest, TriggersOfOneTypeShareTheirThings) {
    const Vec3 beside{3, 0, 0}, between{1.5f, 0, 0};
    Stream(volume, benches).mType = Type::YakuzaNaka;
    Stream(VolumeAround(beside), benches).mType = Type::YakuzaNaka;
    Stay(between);
    // Both triggers list the same three benches, yet there are 3 and not 6.
    EXPECT_EQ(Count(), 3);
    Stay(kOutside);
    EXPECT_EQ(Count(), 0);
    Stay(kInside);
    Stay(between, 1);
    EXPECT_LE(system.messages->mesProcessTime, 0) << "nothing is missing";
}

TEST_F(StreamingTest, TheCastleStaysFurnishedUntilThePlayerHasLeftItsHill) {
    constexpr Vec3 hill{-370, 28, 520};
    // A box reaching 50 to each side of the hill, so x runs from -420 to -320 and the origin,
    // where the player goes later, lies outside.
    TownMap::Instance()->Add({"Shiro", hill - 50.f, hill + 50.f, art::town::Volume::Place});
    Stream(volume, benches).mType = Type::Shiro;
    player.SetPosition(hill);
    Stay(kInside);
    // The camera has left but the player is still on the hill, and 60 frames must not clear
    // anything.
    Stay(kOutside, 60);
    EXPECT_EQ(Count(), 3);
    player.SetPosition({});
    Frames(60);
    EXPECT_EQ(Count(), 0);
}

} // namespace

/*
 * Moves a player, a camera or a passer-by about and checks when one shared object, thing, is
 * switched on, off, moved or destroyed. The triggers sit on a common volume, and Visit takes a
 * visitor out, in and out again, noting the state of thing at each stop. Other tests put a
 * component on thing itself and let time, distance or the view act on it. Frames have to run
 * between a change and the look at its result, since the components act as the game goes on.
 */
#include "engine/render/Camera.h"
#include "scenes/Visiting.h"
#include "world/areas/CullingGroupSample.h"
#include "world/areas/EnterTriggerObjWarp.h"
#include "world/areas/EnterVisibleTrigger.h"
#include "world/areas/UnActive.h"

namespace {

class AreaTriggers : public VisitingTest {
protected:
    // Whether the thing is there: at first, with the visitor inside, and after the visit.
    template <class T>
    std::string Visit(
        Object& visitor, const char* tag, void (*setUp)(T&) = [](T&) {}) {
        T& trigger = volume.Add<T>(setUp);
        trigger.Objs = {thing};
        // Thing starts switched on, so a leading '-' proves that the trigger itself has hidden it
        // with nobody inside.
        thing.SetActive(true);
        visitor.tag = tag;
        std::string seen;
        // Three stops give three signs: "-+-" reads as hidden before, shown during and hidden
        // after the visit.
        for (const Vec3 at : {kOutside, kInside, kOutside}) {
            visitor.SetPosition(at);
            Frames(3);
            seen += thing.IsActive() ? '+' : '-';
        }
        // Several visits in one test share the volume. A trigger left behind would go on switching
        // thing during the next one.
        trigger.Destroy();
        return seen;
    }

    Object& thing = game.world.Add("Thing");
};

TEST_F(AreaTriggers, ThingsShowToTheRightVisitorAlone) {
    player.SetPosition(kOutside);
    EXPECT_EQ(Visit<EnterVisibleTrigger>(player, "Player"), "-+-");
    EXPECT_EQ(Visit<EnterVisibleTrigger>(camera, "MainCamera"), "---");
    EXPECT_EQ(Visit<EnterVisibleTriggerS>(camera, "MainCamera"), "-+-");
    // The car's trigger does not hide thing again on the way out, unlike the two above.
    EXPECT_EQ(Visit<EnterVisibleTriggerCar>(camera, "Car"), "-++");
    // This one changes nothing until the visitor has been inside and left. With UnVisible the
    // visit hides thing and leaving shows it.
    EXPECT_EQ(Visit<EnterTriggerObjActive>(player, "Player"), "++-");
    EXPECT_EQ(Visit<EnterTriggerObjActive>(player, "Player", [](auto& t) { t.UnVisible = true; }),
              "+-+");
}

TEST_F(AreaTriggers, FetchedThingsGoBackWithTheCameraAndWithNobodyElse) {
    Object &other = game.world.Add("Other"), &passer = game.world.Add("Passer-by");
    LetAreasNotice(passer);
    Object& mark = game.world.Add("Mark", {1, 2, 3});
    mark.SetLocalScale(Vec3{2});
    auto& warp = volume.Add<EnterTriggerObjWarp>();
    warp.Obj = {thing, other};
    warp.MoveTrm = {mark};
    // Entries pair up by index. Thing has both a mark and a zero position, and the mark wins;
    // other has no mark and takes {4, 5, 6}.
    warp.MovePos = {{}, {4, 5, 6}};
    warp.ReturnOnExit = true;
    warp.ReturnTrm = {game.world.Add("Shelf", {9, 0, 0})};
    Stay(kInside);
    // Somebody else leaves while the things are fetched; they must not go back for that.
    passer.SetPosition(kOutside);
    Frames(3);
    EXPECT_EQ(thing.Position(), mark.Position());
    EXPECT_EQ(thing.LocalScale(), Vec3{2});
    EXPECT_EQ(other.Position(), (Vec3{4, 5, 6}));
    Stay(kOutside);
    EXPECT_EQ(thing.Position(), (Vec3{9, 0, 0}));
}

TEST_F(AreaTriggers, ATimedThingHasItsFullTimeWheneverItIsSwitchedOn) {
    auto& timer = thing.Add<UnActive>([](UnActive& made) { made.second = 2; });
    Live(1.5f);
    thing.SetActive(false);
    thing.SetActive(true);
    // That makes 3 seconds in all, over the limit of 2, but only 1.5 since thing was last switched
    // on. One more makes 2.5, and it goes off.
    Live(1.5f);
    EXPECT_TRUE(thing.IsActive());
    Live(1);
    EXPECT_FALSE(thing.IsActive());
    timer.DestroyON = true;
    const Ref<Object> remains = thing;
    thing.SetActive(true);
    Live(2.5f);
    EXPECT_FALSE(remains);
}

TEST_F(AreaTriggers, AThingGoesOffBehindThePlayerAndStaysOff) {
    thing.Add<DistanceCheckUnvisible>();
    // The last step brings the player right back to thing, which must stay off: the switch works
    // one way.
    for (const auto& [distance, isOn] : {std::pair{22.f, true}, {23.f, false}, {0.f, false}}) {
        player.SetPosition({distance, 0, 0});
        Frames(SystemManager::kFrameSlots + 1);
        EXPECT_EQ(thing.IsActive(), isOn) << distance;
    }
}

TEST_F(AreaTriggers, WhoIsPutAwayAtTheStartStaysOnceCalled) {
    thing.Add<CharacterUnActiveOnStart>();
    Frames(1);
    EXPECT_FALSE(thing.IsActive());
    thing.SetActive(true);
    // Further frames show that putting away happens once and does not undo a later SetActive.
    Frames(2);
    EXPECT_TRUE(thing.IsActive());
}

TEST_F(AreaTriggers, TinyThingsAreThereOnlyNearAndInView) {
    camera.Add<Camera>();
    camera.SetPose({}, Turned({0, 90, 0}));
    volumes.Add<CullingGroupSample>().targets = {thing};
    // The camera looks along x. 8 metres ahead is near enough and 12 is not. {4, 0, 6} is only 7.2
    // away but 56 degrees to the side, while 41 degrees still passes; 45 degrees upwards is out,
    // so the view is lower than it is wide.
    const std::pair<Vec3, bool> cases[] = {{{8, 0, 0}, true},    {{12, 0, 0}, false},
                                           {{4, 0, 3.5f}, true}, {{4, 0, 6}, false},
                                           {{4, 4, 0}, false},   {{-3, 0, 0}, false}};
    for (const auto& [at, isOn] : cases) {
        thing.SetPosition(at);
        Frames(1);
        EXPECT_EQ(thing.IsActive(), isOn) << at.x << " " << at.y << " " << at.z;
    }
}

} // namespace

// The four who drive through the town all day, and what the player has of them.
#include "SaidBy.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "core/controls/Controls.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/traffic/USR_AICar.h"
#include "vehicles/traffic/USR_AICarObstacleSensor.h"
#include "vehicles/traffic/USR_TrafficLightGroup.h"
#include "vehicles/traffic/USR_Waypoint.h"
#include "vehicles/traffic/USR_WaypointTracker.h"

#include <set>

namespace {

// Places near a car are given in its own frame, with z ahead and x to the side: ToWorld({0, 0,
// 30}) is 30 m in front of it. Time is counted in frames, 30 to the second.
class TrafficTest : public TownTest {
protected:
    // Returns the first car whose name contains the text, so the part has to be distinctive. A
    // missing car throws and ends the test with its name instead of handing out null.
    USR_AICar& Car(std::string_view name) {
        for (USR_AICar* car : game.world.FindAll<USR_AICar>())
            if (car->object->name.find(name) != std::string::npos) return *car;
        throw std::runtime_error("no " + std::string(name));
    }
    Object& DriverOf(const USR_AICar& car) { return *car.object->Get<CarAttack>()->GetAttacker(); }
    // Reaches all the crossings at once. A huge delay freezes them in their present phase until a
    // test sets a short one again.
    void SwitchSignalsEvery(float seconds) {
        for (USR_TrafficLightGroup* each : game.world.FindAll<USR_TrafficLightGroup>())
            each->switchDelay = seconds;
    }
    void StopAtTheCrossing() { // "MiniBanCar1", for good
        SwitchSignalsEvery(1e9f);
        Frames(30 * 15);
    }
    // Asks before each frame and once more at the end, so something already true costs no frame
    // and the last frame still counts. The condition is asked again after it has come true and
    // must therefore not change anything. Soon(8, ...) runs 240 frames at most.
    template <class F> bool Soon(float seconds, F happens) {
        for (int i = 0; i < int(seconds * 30) && !happens(); ++i) Frames(1);
        return happens();
    }
};

TEST_F(TrafficTest, StopsForThePlayerWhoTakesTheCarAndLeavesItBehind) {
    USR_AICar& car = Car("SedanCar1");
    const VehicleController& controller = *car.vehicleController;
    // The car has to be fast before the player steps in its way, or its standing still would not
    // show that it brakes.
    ASSERT_TRUE(Soon(10, [&] { return controller.Speed() > 8; }));
    Put(car.object->ToWorld({0, 0, 30}), 0);
    ASSERT_TRUE(Soon(8, [&] { return std::abs(controller.Speed()) < 0.1f; }));
    EXPECT_GT(car.object->ToLocal(System().m_Character->Position()).z, 3) << "touched the player";

    // Remembered while the driver is still at the wheel, because the checks below are about them
    // after they have lost the car.
    const Ref<Object> driver = DriverOf(car);
    Put(car.object->ToWorld({1.6f, 0, 0.3f}), 0);
    Press("Action");
    Frames(15);
    ASSERT_TRUE(System().m_Character->Get<DriveVehicle>()->m_Active);
    EXPECT_FALSE(driver->IsBelow(*car.object));
    EXPECT_EQ(SaidBy(*driver), "Hey! Somebody took my car!");
    Frames(60);
    // The first press takes the car and this one leaves it. Ten seconds later it must still stand
    // where nobody drives it.
    Press("Action");
    Frames(30 * 10);
    EXPECT_FALSE(car.IsEnabled());
    EXPECT_LT(std::abs(controller.Speed()), 0.1f) << "drives on without anybody";
}

// Both cars are taken in one run. The second press puts the player back on foot, which the next
// round needs.
TEST_F(TrafficTest, EachDriverWhoseCarIsTakenSaysSo) {
    for (const char* name : {"SedanCar1", "MiniBanCar1"}) {
        SCOPED_TRACE(name);
        USR_AICar& car = Car(name);
        const VehicleController& controller = *car.vehicleController;
        ASSERT_TRUE(Soon(30, [&] { return controller.Speed() > 6; }));
        Put(car.object->ToWorld({0, 0, 20}), 0);
        ASSERT_TRUE(Soon(8, [&] { return std::abs(controller.Speed()) < 0.1f; }));
        const Ref<Object> driver = DriverOf(car);
        Put(car.object->ToWorld({1.6f, 0, 0.3f}), 0);
        Press("Action");
        Frames(30);
        EXPECT_EQ(SaidBy(*driver), "Hey! Somebody took my car!");
        Press("Action");
        Frames(60);
    }
}

TEST_F(TrafficTest, DriversTalkThroughTheWindowAndGoWithTheirCars) {
    USR_AICar& car = Car("MiniBanCar1");
    StopAtTheCrossing();
    // The player stands on the +x side, so a yaw of 90 less than the car's turns them towards its
    // window.
    Put(car.object->ToWorld({1.5f, 0, 0.3f}), car.object->Angles().y - 90);
    ASSERT_TRUE(System().controls->IsAvailable("Talk"));
    EXPECT_EQ(System().m_CharacterStatus->GiveChara.Get(), car.Driver.Get());

    // Switching the cars off has to take the driver along, and switching them on has to bring back
    // a car that drives.
    SettingManager::Instance()->CarON = false;
    Frames(5);
    EXPECT_FALSE(car.Driver->IsActive()) << "is left on the street";
    SettingManager::Instance()->CarON = true;
    SwitchSignalsEvery(10);
    // Steps aside so that only the signal can hold the car. The 14 seconds leave room for one
    // change after 10 and for getting under way.
    Put(car.object->ToWorld({8, 0, 0}), 0);
    EXPECT_TRUE(Soon(14, [&] { return car.vehicleController->Speed() > 3; }));
}

TEST_F(TrafficTest, WhoeverIsAskedAtTheWheelGetsOutForItAndDrivesOnAfterwards) {
    StopAtTheCrossing();
    USR_AICar& car = Car("MiniBanCar1");
    Object& driver = *car.Driver;
    auto& mind = *driver.Get<CharacterAI>();
    // The list is indexed by the other's ID, so this entry is what the driver thinks of the
    // player.
    mind.m_CharacterStatus->Likability[size_t(System().m_CharacterStatus->ID)] = 70;
    // The same driver is asked four times. The wait at the end of each round is also the
    // precondition of the next: they must be back at the wheel and the car driving itself.
    for (const char* tile : {"talk.Comeon", "talk.Wait", "talk.HighFive", "phone"}) {
        SCOPED_TRACE(tile);
        Put(car.object->ToWorld({1.5f, 0, 0.3f}), car.object->Angles().y - 90);
        Frames(5);
        // This one has no tile to click: the player goes 40 m away and calls, and the driver has
        // to come from there to within 8 m.
        if (tile == std::string_view("phone")) {
            Put(car.object->ToWorld({40, 0, 0}), 0);
            Frames(30);
            ASSERT_TRUE(StudentManager::Instance()->CallFriend(*mind.m_CharacterStatus));
        } else {
            Press("Talk");
            Click(tile);
        }
        Frames(30);
        EXPECT_FALSE(driver.IsBelow(*car.object));
        EXPECT_LT(Distance(driver.Position(), System().m_Character->Position()), 8);
        // The high five is over at once, while after the other three the driver stays with the
        // player until DefendEnd.
        EXPECT_EQ(IsFollowing(mind), tile != std::string_view("talk.HighFive"));
        DefendEnd(mind);
        // Getting back may mean a walk of up to 40 m, hence the long limit.
        EXPECT_TRUE(Soon(90, [&] { return driver.IsBelow(*car.object) && car.IsEnabled(); }));
    }
}

// The driver is fetched out as a companion and let go again before the car is taken, so they lose
// it while on foot and bound to nobody.
TEST_F(TrafficTest, WhoeverLosesTheirCarWhileTheyAreOutSaysSoAndClearsTheRoad) {
    StopAtTheCrossing();
    USR_AICar& car = Car("MiniBanCar1");
    Object& driver = *car.Driver;
    Put(car.object->ToWorld({1.5f, 0, 0.3f}), car.object->Angles().y - 90);
    DefendStart(*driver.Get<CharacterAI>(), *System().m_Character, true);
    Frames(20);
    ASSERT_FALSE(driver.IsBelow(*car.object));
    DefendEnd(*driver.Get<CharacterAI>());
    // Taken where they stand when the car is lost. Only getting more than 15 m away from here
    // counts as clearing the road.
    const Vec3 road = driver.Position();
    Press("Action");
    Frames(15);
    ASSERT_TRUE(System().m_Character->Get<DriveVehicle>()->m_Active);
    EXPECT_EQ(SaidBy(driver), "Hey! Somebody took my car!");
    EXPECT_TRUE(Soon(20, [&] { return Distance(driver.Position(), road) > 15; }));
}

TEST_F(TrafficTest, NobodyJamsTheStreetWhileADriverWaitsForThePlayerBeforeABend) {
    StopAtTheCrossing();
    const USR_AICar &car = Car("MiniBanCar1"), &next = Car("Compact");
    Put(car.object->ToWorld({-5, 0, 0.3f}), 0);
    auto& mind = *car.Driver->Get<CharacterAI>();
    DefendStart(mind, *System().m_Character, false);
    mind.Wait();
    Frames(30); // gets out
    // The second car starts 60 m behind the first and faces the same way, so it has to come up on
    // the standing one.
    PutVehicle(*next.object, car.object->ToWorld({0, 0, -60}), car.object->Angles().y);
    // It has been moved by hand, so it must aim for the same waypoint as the car in front;
    // otherwise it would still make for the one of its old place. Set comes after the new target.
    next.tracker->waypointTarget = car.tracker->waypointTarget;
    next.tracker->Set();
    SwitchSignalsEvery(10);
    const Vec3 stood = car.object->Position();
    // Passed means 8 m ahead as the standing car sees it, whichever way the street runs.
    EXPECT_TRUE(Soon(60, [&] { return car.object->ToLocal(next.object->Position()).z > 8; }));
    EXPECT_LT(Distance(car.object->Position(), stood), 0.3f) << "has been pushed";
    EXPECT_EQ(mind.m_Health->m_CurrentHealth, mind.m_Health->m_MaxHealth) << "has been run over";
}

TEST_F(TrafficTest, CarsWaitBeforeARedSignal) {
    const USR_AICar& car = Car("SedanCar1"); // westwards, towards a crossing
    const std::vector<USR_TrafficLightGroup*> crossings =
        game.world.FindAll<USR_TrafficLightGroup>();
    ASSERT_EQ(crossings.size(), 4u);
    for (USR_TrafficLightGroup* each : crossings) each->switchDelay = 1e9f; // green northwards
    Frames(30 * 15);
    EXPECT_LT(std::abs(car.vehicleController->Speed()), 0.1f);
    // The car drives towards smaller x, so 248 is the far limit before the stripes and 255 shows
    // that it has come up close.
    EXPECT_GT(car.object->Position().x, 248) << "is on the stripes";
    EXPECT_LT(car.object->Position().x, 255);
    for (USR_TrafficLightGroup* each : crossings) each->switchDelay = 10;
    EXPECT_TRUE(Soon(5, [&] { return car.vehicleController->Speed() > 5; })) << "waits for ever";
}

TEST_F(TrafficTest, WhatIsLeftOnTheRoadIsPassed) {
    const USR_AICar& car = Car("SedanCar1");
    Object& left = *CarManager::Instance()->object->Below("CompactCar (White");
    PutVehicle(left, {180, 0, 4.5f}, -90);
    // The parked car is on the lane at z = 4.5 and must not drive off by itself, or there would be
    // nothing to pass.
    left.Get<VehicleController>()->SetDriven(false);
    Put({170, 0, 1}, 90);
    const Vec3 stood = left.Position();
    // By x = 150 the car is 30 m past the obstacle, which gives it room to return to its lane
    // before z is checked.
    ASSERT_TRUE(Soon(90, [&] { return car.object->Position().x < 150; }));
    EXPECT_NEAR(car.object->Position().z, 4.5f, 0.6f) << "stays on the wrong side";
    EXPECT_LT(Distance(left.Position(), stood), 0.3f) << "has been pushed";
}

// Two troubles in one town: one car is taken and left, and another is shut in. The first must stay
// parked while the second is tried, and its owner comes back to it only at the end.
TEST_F(TrafficTest, WhoeverLostTheirCarOrGotStuckDrivesAgainUnseen) {
    const USR_AICar& taken = Car("SedanCar1");
    const Ref<Object> owner = DriverOf(taken);
    Put(taken.object->ToWorld({1.6f, 0, 0.3f}), 0);
    Press("Action");
    Frames(30);
    Press("Action");
    Frames(30);
    ASSERT_FALSE(taken.IsEnabled());

    const USR_AICar& stuck = Car("Compact");
    // The two stand crosswise 40 m ahead, one a metre to the left and the other two metres to the
    // right, so together they close the street.
    for (const auto& [name, side] :
         {std::pair("CompactCar (White", -1.f), std::pair("Car_SUV", 2.f)}) {
        Object& left = *CarManager::Instance()->object->Below(name);
        PutVehicle(left, stuck.object->ToWorld({side, 0, 40}), stuck.object->Angles().y + 90);
        left.Get<VehicleController>()->SetDriven(false);
    }
    Put({45, 0, -60}, 0);
    Frames(30 * 15);
    // It has to be stuck first, or the recovery below would show nothing.
    ASSERT_LT(std::abs(stuck.vehicleController->Speed()), 0.1f);
    EXPECT_TRUE(Soon(70, [&] { return stuck.vehicleController->Speed() > 3; }))
        << "stands for ever";

    auto& mind = *owner->Get<CharacterAI>();
    // While the owner accompanies the player, even a new morning must not put them back into the
    // car. Only after DefendEnd, and with the player far off, may it drive again.
    DefendStart(mind, *System().m_Character, true);
    game.JumpTo("Tue 07:00");
    EXPECT_FALSE(Soon(15, [&] { return owner->IsBelow(*taken.object); })) << "leaves a friend";
    DefendEnd(mind);
    Put({-150, 0, -120}, 0);
    EXPECT_TRUE(Soon(20, [&] { return taken.vehicleController->Speed() > 3; }));
    EXPECT_TRUE(owner->IsBelow(*taken.object));
}

TEST_F(TrafficTest, WalkersWaitForGreen) {
    const auto crossings = game.world.FindAll<USR_TrafficLightGroup>();
    for (USR_TrafficLightGroup* each : crossings) {
        each->switchDelay = 1e9f; // cars go east and west
        // Set after the delay, so that the phase chosen here lasts and the walker meets red.
        each->group1IsGreen = false;
    }
    Put({-3, 0, 1}, 45); // before the school's western corner
    Frames(90);
    Object& who =
        AddCharacter(game.world.Add("Guests"), content.cast.At(70).objectName, {2, 0, -1});
    auto& mind = *who.Get<CharacterAI>();
    // The route leads from z = -1 to z = 12 across the road. Waiting at the kerb means a z between
    // 0.5 and 3, and beyond 9 the crossing is done.
    mind.SetRoute(game.world.Add("Across", {2, 0, 12}));
    mind.isPatrolMode = PatrolMode::NavMesh;
    mind.Patrol = true;
    Frames(30 * 8);
    EXPECT_GT(who.Position().z, 0.5f) << "has not come to the kerb";
    EXPECT_LT(who.Position().z, 3) << "is on the road";
    for (USR_TrafficLightGroup* each : crossings) each->switchDelay = 10;
    EXPECT_TRUE(Soon(14, [&] { return who.Position().z > 9; })) << "waits for ever";
}

using TrafficSlow = TrafficTest;

// What one of the cars has done wrong in a whole day, on which the player stays at home.
class Inspector {
public:
    // Follows the first exit of each waypoint until it is back at the start, so these have to form
    // a ring that includes the car's present target. The start of moved_ comes from game_, which
    // must therefore stay declared before it.
    Inspector(Game& game, const USR_AICar& car) : game_(game), car_(car), moved_(Now()) {
        const USR_Waypoint* first = car.tracker->waypointTarget.Get();
        const USR_Waypoint* each = first;
        do {
            route_.push_back(each->object->Position());
            each = each->NextWaypoints[0].Get();
        } while (each != first);
    }
    // The order matters: the time of the last movement is renewed before the standstill is judged,
    // so a car is blamed only after more than 60 seconds without moving. Below 0.5 m/s it returns
    // before looking at walkers, since one who brushes past a standing car is not its fault.
    void Look() {
        const float speed = std::abs(car_.vehicleController->Speed());
        if (speed > 0.3f) moved_ = Now();
        longest_ = std::max(longest_, Now() - moved_);
        if (Now() - moved_ > 60) Note("stands");
        if (FromRoute() > 0.9f) Note("leaves its lane");
        if (speed < 0.5f) return;
        // The 4 m circle is a first choice that covers the whole box, whose corners are about 2.2
        // m away. The box is then tested in the car's own frame, and whoever sits in the car is
        // left out.
        for (const NavAgent* who : game_.navigation.WalkersNear(car_.object->Position(), 4)) {
            const Vec3 at = car_.object->ToLocal(who->object->Position());
            if (!who->object->IsBelow(*car_.object) && std::abs(at.x) < 0.85f && std::abs(at.z) < 2)
                Note("touches " + who->object->name);
        }
    }
    std::string faults;
    double longest_ = 0;

private:
    double Now() const { return game_.time.Now; }
    // Measures the distance to the nearest leg of the ring, the last leg leading back to the first
    // point. For a leg from x = 0 to 10 and a car at x = 4, half a metre aside, along is 0.4 and
    // the result 0.5. Neighbouring points must differ, because the squared length of the leg is
    // the divisor.
    float FromRoute() const {
        const Vec3 at = Level(car_.object->Position());
        float least = 1e9f;
        for (size_t i = 0; i < route_.size(); ++i) {
            const Vec3 from = route_[i], leg = route_[(i + 1) % route_.size()] - from;
            const float along = std::clamp(Dot(at - from, leg) / Dot(leg, leg), 0.f, 1.f);
            least = std::min(least, Distance(at, from + leg * along));
        }
        return least;
    }
    void Note(const std::string& fault) {
        // The same fault is written down only the first time, with its place and hour, so a car
        // that stands for long does not fill the report.
        if (!noted_.insert(fault).second) return;
        const Vec3 at = car_.object->Position();
        faults += car_.object->name + ' ' + fault + " at " + TextOf(std::round(at.x)) + ", " +
                  TextOf(std::round(at.z)) + ", " + game_.clock.Text() + '\n';
    }

    Game& game_;
    const USR_AICar& car_;
    std::vector<Vec3> route_;
    std::set<std::string> noted_;
    double moved_;
};

TEST_F(TrafficSlow, ADayWithoutAStandstillOrAScratch) {
    game.JumpTo("Mon 06:00");
    Frames(30 * 20); // those who have stood across each other's way are gone
    std::vector<Inspector> inspectors;
    for (const USR_AICar* car : game.world.FindAll<USR_AICar>())
        inspectors.emplace_back(game, *car);
    ASSERT_EQ(inspectors.size(), 4u);
    // The loop ends only on this exact text, so the steps have to be short enough for the clock
    // not to skip the minute.
    while (game.clock.Text() != "Tue 06:00") {
        game.Advance(0.1f);
        for (Inspector& each : inspectors) each.Look();
    }
    for (const Inspector& each : inspectors) EXPECT_EQ(each.faults, "");
}

} // namespace

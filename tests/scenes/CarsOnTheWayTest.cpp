// Cars that are left across the pupils' way keep nobody from the first lesson.
#include "Town.h"
#include "actions/Sit.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "vehicles/CarHealth.h"
#include "vehicles/fleet/CarManager.h"

namespace {

using CarsOnTheWaySlow = TownTest;

TEST_F(CarsOnTheWaySlow, EveryPupilIsInClassAtTheFirstBell) {
    game.JumpTo("Tue 07:10");
    Frames(5);
    const std::vector<Object*> pupils = StudentManager::Instance()->Pupils();
    const std::vector<CarHealth*> cars = game.world.FindAll<CarHealth>();
    const Vec3 school = game.world.Find("Points")->Child("Room_1_1")->Position();
    std::vector<Vec3> blocked;
    for (size_t i = 0; i < cars.size(); ++i) {
        // Spreads the cars evenly over the pupils and keeps the index in range: 10 cars and 25
        // pupils give the pupils 0, 2, 5, 7, 10 and so on.
        const Vec3 home = pupils[i * pupils.size() / cars.size()]->Position();
        const std::vector<Vec3> corners = game.navigation.PathBetween(home, school).corners;
        if (corners.size() < 3) continue;
        // The middle leg of the way: with 5 corners it runs from corner 1 to corner 2. Paths with
        // fewer than 3 corners were skipped above. The car stands halfway along it, turned 90
        // degrees from its direction.
        const Vec3 from = corners[corners.size() / 2 - 1], to = corners[corners.size() / 2];
        blocked.push_back((from + to) * 0.5f);
        PutVehicle(*cars[i]->object, blocked.back(),
                   std::atan2(to.x - from.x, to.z - from.z) * 180 / kPi + 90);
    }
    ASSERT_GT(blocked.size(), 5u);
    const Vec3 beside = blocked.back() + Vec3{4, 0, 4}; // who is seen has a body
    Put(game.navigation.Nearest(beside, 8).value_or(beside), -135);
    // The number of steps is bounded, so the test ends even if the clock never shows this very
    // minute.
    for (int i = 0; i < 6000 && game.clock.Text() != "Tue 08:48"; ++i) game.Advance(0.1f);
    std::string missing;
    for (const Object* pupil : pupils) {
        const auto& mind = *pupil->Get<CharacterAI>();
        // Counts only those whose current plan names a seat and who are not on it.
        if (mind.AItitle.find("Seat") != std::string::npos && !mind.m_Sit->isSat)
            missing += ' ' + pupil->name + " (" + mind.AItitle + ")";
    }
    EXPECT_EQ(missing, "");
}

} // namespace

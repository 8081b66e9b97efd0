// Everything that drives, on all roads of the town at once.
#include "art/town/Town.h"
#include "engine/Data.h"
#include "kit/models/TownPieces.h"
#include "kit/vehicles/Motorist.h"
#include "kit/vehicles/Yard.h"

namespace {

constexpr const char* kCars[] = {
    "Car/CompactCar (White",   "Car/Car_SportsCar1",    "Car/Car_SUV",
    "Car/KeitoraCar1(Patrol)", "Car/SedanCar1(Patrol)", "Car/MiniBanCar1(Patrol)",
    "Car/KyukyuSyaNew1Car",    "Car/SyoubouCar (1)",    "Car/PatoCar(Compact)1",
    "Scene/RaceCar0",          "Scene/PatoCar(AI)"};
constexpr float kStep = 0.02f;

class TownDrivingSlow : public testing::Test, public Garage {
protected:
    TownDrivingSlow() {
        const std::string plan = ReadData("town/town.json"),
                          days = ReadData("town/timetables.json");
        // The map copies the points it needs, so the plan may be a temporary. It is optional
        // because the texts are only read here.
        roads.emplace(art::town::Plan(plan, days));
        AddTown(game.world.Add("Town"), art::town::Build({plan, days, ReadData("props.txt"), ""}));
    }
    std::optional<RoadMap> roads;
};

// One car's tally over the whole drive. The distance is summed step by step along its path, so
// driving to and fro counts in full.
struct Journey {
    Motorist driver;
    Vec3 at;
    float metres = 0, tilted = 0, longestTilted = 0, farthest = 0;

    void Go() {
        driver.Drive(kStep);
        const Object& car = *driver.Car().object;
        metres += Distance(car.Position(), at);
        at = car.Position();
        // Counts the time spent leaning by 60 degrees or more, and begins again as soon as the car
        // is upright.
        tilted = car.Up().y > 0.5f ? 0 : tilted + kStep;
        longestTilted = std::max(longestTilted, tilted);
        farthest = std::max(farthest, driver.Astray());
    }
};

} // namespace

// For an hour of it: MINUTES=60
TEST_F(TownDrivingSlow, NobodyIsLostOrLiesOnTheRoof) {
    const char* set = std::getenv("MINUTES");
    const float minutes = set ? float(std::atof(set)) : 3;
    std::vector<Journey> all;
    for (const char* path : kCars) {
        // Spreads the cars over the roads, beginning again at the first if there are more cars
        // than roads.
        Motorist driver(AddCar(path), *roads, all.size() % roads->Size(), game.random);
        all.push_back({std::move(driver), driver.Car().object->Position()});
    }
    for (float t = 0; t < minutes * 60; t += kStep) {
        // All drivers decide first, then the world moves once for all of them.
        for (Journey& one : all) one.Go();
        Live(kStep);
    }
    for (const Journey& one : all) {
        const std::string& name = one.driver.Car().object->name;
        // 400 m a minute is an average of 24 km/h, so a car that hangs somewhere for long fails.
        // Lying tilted is forgiven for less than five seconds at a stretch.
        EXPECT_GT(one.metres, 400 * minutes) << name;
        EXPECT_LT(one.longestTilted, 5) << name;
        EXPECT_LT(one.farthest, 40) << name;
        // Lower than this it has fallen through the ground.
        EXPECT_GT(one.at.y, -1) << name;
        if (set) std::printf("%-24s %.1f km\n", name.c_str(), one.metres / 1000);
    }
}

// How beginners fare in each car: on the way to school, away from a wall, away from whatever stands
// about in town, and in races.
//   build/release/tests/BeginnerTimes school 30 | about 100 | race 3
#include "Beginner.h"
#include "RacePlayer.h"
#include "core/SystemManager.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "vehicles/CarHealth.h"

#include <cstdio>
#include <random>

namespace {

// Measures how well clumsy drivers cope with the cars and prints a line for each car or race. main
// picks one of three runs: DriveToSchool and Race let a Beginner work the inputs along a Way,
// while DriveAbout sets throttle and steer on the car's controller itself. The runs move the game
// on in steps of 1 / kRate and add up the same steps, so the seconds they print are game time.
// Their generators start from a fixed seed, so the same arguments draw the same learners.
constexpr float kRate = 30; // frames a second
constexpr const char* kCars[] = {"Car/CompactCar (White", "Car/Car_SportsCar1",
                                 "Car/Car_SUV",           "Car/KeitoraCar1(Patrol)",
                                 "Car/SedanCar (2)",      "Car/MiniBanCar1(Patrol)",
                                 "Car/KyukyuSyaNew1Car"};

// Each trait comes out between 0.8 and 1.25 times the value given: fast 36 becomes something from
// 28.8 to 45. The order of the draws matters, since one more or one less changes all learners that
// follow from the same generator.
Beginner SomeBeginner(std::mt19937& random, float fast, float inCorners) {
    const auto about = [&](float value) {
        return value * std::uniform_real_distribution<float>(0.8f, 1.25f)(random);
    };
    Beginner one;
    one.late = about(0.3f);
    one.fast = about(fast);
    one.inCorners = about(inCorners);
    one.phase = int(random() % 6);
    return one;
}

// Speed is taken without its sign, so slow rolling backwards counts as held too, and so do the
// first moments of a start.
bool IsHeld(const Object& car, const Input& input) {
    return input.Axis("Gas") > 0 && std::abs(car.Get<VehicleController>()->Speed()) < 1;
}

// Goes whole frames only, rounding up. Callers that want exactly one frame ask for half of one,
// 0.5f / kRate, which stays clear of rounding errors in the sum.
void Run(Game& game, float seconds) {
    for (float t = 0; t < seconds; t += 1 / kRate) game.Advance(1 / kRate);
}

// Takes moving obstacles out of the way, so that times depend on the car and the learner. A group
// that is not found is passed over.
void EmptyStreets(Game& game) {
    Run(game, 0.2f);
    for (const char* empty : {"Townspeople", "Traffic", "Crowd"})
        if (Object* group = game.world.Find(empty)) group->SetActive(false);
}

// For each car, lets the learners drive to school from the same spot, then times how long the car
// needs to get off a wall it has run into.
void DriveToSchool(int tries) {
    Game game;
    Content content{game, "/tmp"};
    game.scenes.Load("velmaren");
    const auto run = [&](float seconds) { Run(game, seconds); };
    EmptyStreets(game);
    const auto pressAction = [&] {
        game.input.Press("Action");
        run(0.05f);
        game.input.Release("Action");
        run(1);
    };
    for (const char* name : kCars) {
        // Seeded anew for each car, so that all cars get the same learners and their times can be
        // compared.
        std::mt19937 random(7);
        Object& car = *AddProp(game.world.Add("Cars"), name, {100, 0.1f, 80});
        auto& controller = *car.Get<VehicleController>();
        // Bumps of one try must not wear the car down for the next.
        car.Get<CarHealth>()->m_Invincible = true;
        // The learner works the game's inputs and not the controller, so the player has to be
        // beside the car and press Action before the first try.
        System().m_Character->Get<CharacterController>()->SetPosition(car.ToWorld({1.6f, 0, 0}));
        run(0.3f);
        pressAction();
        float seconds = 0, held = 0;
        int arrived = 0;
        for (int i = 0; i < tries; ++i) {
            controller.PutAt({30.35f, 0.1f, -80.39f}, {});
            Beginner learner = SomeBeginner(random, 36, 18);
            Way way = WayToSchool();
            // A try ends after 90 seconds at the latest. One that fails still adds its full time
            // to the average.
            for (int frame = 0; frame < kRate * 90 && !way.IsOver(); ++frame) {
                learner.Drive(game.input, car, way.AngleFrom(car));
                run(0.5f / kRate);
                seconds += 1 / kRate;
                held += float(IsHeld(car, game.input)) / kRate;
            }
            arrived += way.IsOver();
        }
        // Gas and steering stay pressed until it is off.
        Object& wall = game.world.Add("Wall", {100, 2, 84.5f});
        // The near face of the wall is at z = 84, as it is 1 m thick around 84.5. The car starts
        // at z = 78 and has 6 m to its middle.
        wall.Add<BoxCollider>().Size = {30, 5, 1};
        controller.PutAt({100, 0.1f, 78}, {});
        // The axes still hold what the last learner pressed, so brake and steering are cleared
        // before the gas goes down.
        game.input.SetAxis("Brake", 0);
        game.input.SetAxis("Steer", 0);
        game.input.SetAxis("Gas", 1);
        run(2);
        const Vec3 nose = car.Position();
        game.input.SetAxis("Steer", 1);
        float away = 0;
        // Off means 3 m from where the car stood against the wall. A printed time of about 20 s
        // means that it did not get off.
        for (; away < 20 && Distance(car.Position(), nose) < 3; away += 1 / kRate)
            run(0.5f / kRate);
        std::printf("%-28s %d of %d, %.1f s, %.1f s held; %.1f s off a wall\n", name, arrived,
                    tries, seconds / float(tries), held / float(tries), away);
        std::fflush(stdout);
        game.input.SetAxis("Gas", 0);
        game.input.SetAxis("Steer", 0);
        pressAction();
        car.DestroyNow();
        wall.DestroyNow();
    }
}

// Somewhere with room for a car, and straight on until something holds it; false: nothing does.
bool RunsIntoSomething(Game& game, VehicleController& car, std::mt19937& random) {
    const auto drawn = [&](float from, float to) {
        return std::uniform_real_distribution<float>(from, to)(random);
    };
    // Draws places until one fits: the ray from 30 m above must meet ground within 0.2 m of height
    // zero, which rules out roofs, and the box around the car must be empty.
    for (;;) {
        const Vec3 at{drawn(0, 240), 0.3f, drawn(-110, 340)};
        const Quat way = Turned({0, drawn(0, 360), 0});
        const auto ground = game.physics.Raycast(at + Vec3{0, 30, 0}, {0, -1, 0}, 40);
        if (!ground || std::abs(ground->point.y) > 0.2f ||
            !game.physics.OverlapBox(at + Vec3{0, 1.2f, 0}, {3, 1.6f, 6}, way).empty())
            continue;
        car.PutAt(at, way);
        break;
    }
    car.steer = 0;
    car.throttle = 0.6f;
    // Half a second to get going, or the standing start would count as being held.
    Run(game, 0.5f);
    int still = 0;
    // Held means 9 slow frames in a row, 0.3 s; one faster frame starts the count again. After 6 s
    // without that the try is given up.
    for (int frame = 0; frame < kRate * 6 && still < 9; ++frame) {
        Run(game, 0.5f / kRate);
        still = std::abs(car.Speed()) < 0.5f ? still + 1 : 0;
    }
    return still == 9;
}

// Gas and steering stay pressed until it is off.
void DriveAbout(int tries) {
    constexpr float kGivesUp = 10; // seconds
    Game game;
    Content content{game, "/tmp"};
    game.scenes.Load("velmaren");
    EmptyStreets(game);
    for (const char* name : kCars) {
        std::mt19937 random(7);
        Object& car = *AddProp(game.world.Add("Cars"), name, {100, 0.1f, 80});
        auto& controller = *car.Get<VehicleController>();
        car.Get<CarHealth>()->m_Invincible = true;
        // Nobody sits in the car here; throttle and steer are set directly on the controller.
        controller.SetDriven(true);
        int held = 0, never = 0;
        float seconds = 0;
        for (int i = 0; i < tries; ++i) {
            // Tries in which nothing stops the car are left out, so the number held can be lower
            // than tries.
            if (!RunsIntoSomething(game, controller, random)) continue;
            const Vec3 nose = car.Position();
            controller.throttle = 1;
            // Takes turns between the two sides, as an obstacle may leave only one of them free.
            controller.steer = i % 2 ? 1.f : -1.f;
            float away = 0;
            for (; away < kGivesUp && Distance(car.Position(), nose) < 3; away += 1 / kRate)
                Run(game, 0.5f / kRate);
            ++held;
            // Those that never get off also add their 10 s to the average.
            never += away >= kGivesUp;
            seconds += away;
        }
        std::printf("%-28s held %d times, %.1f s each, %d never got off\n", name, held,
                    seconds / float(held), never);
        std::fflush(stdout);
        car.DestroyNow();
    }
}

// In the middle of the road.
Way WayRound(int laps) {
    // Each corner is three points: 7 m before it, 2 m in from both streets, and 7 m after it.
    // Without the middle one the way would cut across 3.5 m in from both.
    constexpr float kWest = 7.5f, kEast = 240.4f, kSouth = 6, kNorth = 341.6f, kCut = 7, kRound = 2;
    constexpr Vec3 kLap[] = {
        {kWest + kCut, 0, kSouth}, {kWest + kRound, 0, kSouth + kRound}, {kWest, 0, kSouth + kCut},
        {kWest, 0, kNorth - kCut}, {kWest + kRound, 0, kNorth - kRound}, {kWest + kCut, 0, kNorth},
        {kEast - kCut, 0, kNorth}, {kEast - kRound, 0, kNorth - kRound}, {kEast, 0, kNorth - kCut},
        {kEast, 0, kSouth + kCut}, {kEast - kRound, 0, kSouth + kRound}, {kEast - kCut, 0, kSouth}};
    std::vector<Vec3> way{{170, 0, kSouth}};
    // Goes round once more than asked, so that the way does not run out before the finish: 2 laps
    // make 1 + 3 * 12 = 37 points.
    for (int i = 0; i <= laps; ++i) way.insert(way.end(), std::begin(kLap), std::end(kLap));
    return Way(way);
}

bool TouchesBarrier(const Game& game, const Object& car) {
    return std::ranges::any_of(game.physics.OverlapBox(car.Position() + Vec3{0, 0.8f, 0},
                                                       {2.2f, 0.4f, 4.8f}, car.Rotation(),
                                                       {.ignore = &car}),
                               [](const Collider* it) { return it->object->name == "Barrier"; });
}

// Each race has a new game but draws on from one generator, so the learners differ from race to
// race.
void Race(int tries) {
    std::mt19937 random(7);
    for (int i = 0; i < tries; ++i) {
        Game game;
        Content content{game, "/tmp"};
        game.scenes.Load("race");
        Beginner learner = SomeBeginner(random, 124, 50);
        Way way = WayRound(2);
        float seconds = 0, held = 0;
        int bumps = 0, place = 0, corners = 0, clean = 0;
        bool touched = false, isInCorner = false, isClean = true;
        for (int frame = 0; frame < kRate * 240; ++frame) {
            game.Advance(1 / kRate);
            const auto* race = AgentRaceManager::Instance();
            // Frames before the start count neither as time nor towards the limit on driving; they
            // do use up the 240 s of the loop.
            if (!race || !race->IsRaceInitiated()) continue;
            if (race->HasPlayerFinished()) break;
            seconds += 1 / kRate;
            place = race->PlayersPlace();
            const auto& racers = race->object->Get<AgentPathCreator>()->agents;
            const Object& car = *racers[size_t(race->HumanID())]->object;
            const auto& driver = *car.Get<AICarDriver>();
            // Set in each frame, because the limit can change on the way: a limit of 100 lets the
            // learner go 110, no limit 124.
            learner.fast = driver.limitSpeed ? driver.limitedSpeed * 1.1f : 124;
            learner.Drive(game.input, car, way.AngleFrom(car));
            held += float(IsHeld(car, game.input)) / kRate;
            const bool touches = TouchesBarrier(game, car);
            const Vec3 at = car.Position();
            // Counts only the frame in which a touch begins. The exchange is skipped when nothing
            // touches, so the next line is needed to clear touched.
            bumps += touches && !std::exchange(touched, touches);
            touched = touches;
            constexpr float kNear = 40; // metres from a corner, along both streets
            // Near in both directions means a corner: at x = 40, z = 6 the distances are 32.5 and
            // 0, at x = 120 they are 112.5 and 0, which is just a street.
            const bool wasInCorner =
                std::exchange(isInCorner, std::min(at.x - 7.5f, 240.4f - at.x) < kNear &&
                                              std::min(at.z - 6, 341.6f - at.z) < kNear);
            // Forgets touches on the street before, and has to come before the touch of this frame
            // is taken in. A corner is counted on leaving it.
            if (isInCorner && !wasInCorner) isClean = true;
            isClean &= !touches;
            corners += wasInCorner && !isInCorner;
            clean += wasInCorner && !isInCorner && isClean;
        }
        std::printf("race %d: %.0f s, place %d, %d of %d corners clean, %d times at a barrier, "
                    "%.1f s held\n",
                    i, seconds, place, clean, corners, bumps, held);
        std::fflush(stdout);
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 3) return std::puts("BeginnerTimes school|about|race TRIES"), 1;
    const int tries = std::atoi(words[2]);
    // Any word other than race and about means the way to school.
    const std::string_view where = words[1];
    (where == "race" ? Race : where == "about" ? DriveAbout : DriveToSchool)(tries);
}

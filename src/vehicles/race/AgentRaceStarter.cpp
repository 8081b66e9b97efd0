/*
 * Sets up a race from a wish, counts it down and looks after its cars. Started takes the wish that
 * RaceAgain sent through the scene change, or the defaults if initiateAtStart is set. The cars are
 * spawned and entered with the AgentPathCreator before the last word of the countdown starts the
 * race. Frame sets speeds by the AgentRaceManager's order, takes finished cars away and notices
 * when the player gets in or out. Both of those components have to be on the same object as this
 * one.
 */
#include "vehicles/race/AgentRaceStarter.h"

#include "characters/People.h"
#include "core/SystemManager.h"
#include "core/start/FadeManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "kit/characters/Glide.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/vehicles/VehicleController.h"
#include "props/Props.h"
#include "vehicles/CarHealth.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/race/AgentPathCreator.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/CameraScript.h"

namespace {

constexpr float kLooksAhead = 1.2f, kKeepsApart = 0.6f; // they rather bump than give way
constexpr float kDares = 25;                            // metres a second squared, in curves
constexpr float kPatience = 0.8f;                       // seconds in a jam
// Kilometres an hour: the leader, more for each place behind, and the player, who is the fastest.
constexpr float kFront = 105, kEach = 2, kPlayer = 124;

// At once: nobody sees them get in.
void SitDown(Object& driver, Object& car) {
    DriveVehicle::SitAtWheel(driver, car);
    if (auto* glide = driver.Get<Glide>()) glide->SetEnabled(false);
    auto& animator = *driver.Get<Animator>();
    animator.Play(std::string(animator.State())); // without a blend: heads would be above roofs
}

} // namespace

AgentController& AgentRaceStarter::AddRacer(Object& car) {
    car.Get<CarHealth>()->m_Invincible = true;               // dents are enough
    AICarDriver::AddTo(car).steerStabilityThreshold = 0.03f; // else it would lean on barriers
    auto& agent = *car.Get<AgentController>();
    agent.whatIsaWall = agent.useSensorsOn = 0; // the path keeps it off the barriers
    agent.reverseControl.canReverse = true;
    agent.reverseControl.reverseTimeOutIn = kPatience;
    agent.limitersAndInfluencers.sidewaysPull = kDares;
    agent.strengths.pridictPath = kLooksAhead;
    agent.weights.seperation = kKeepsApart;
    return agent;
}

void AgentRaceStarter::Started() {
    auto* wanted = Game::Instance().world.FindFirst<AgentRaceStarterInitiater>();
    if (wanted) {
        // StartCountdown takes the lap count by value, so the wish can be destroyed while the
        // countdown still waits.
        InitiateTheRaceStarter(*wanted);
        wanted->object->Destroy();
    } else if (initiateAtStart) {
        InitiateTheRaceStarter({});
    }
}

void AgentRaceStarter::RaceAgain(int aiType) {
    World& world = Game::Instance().world;
    // A wish already on its way wins: asking twice loads the scene once.
    if (world.FindFirst<AgentRaceStarterInitiater>()) return;
    Object& wish = world.Add("Race");
    // Only aiType is passed on. The rest are the defaults, such as 6 cars and 2 laps, whatever
    // this race had.
    wish.Add<AgentRaceStarterInitiater>().aiType = aiType;
    world.KeepThroughScenes(wish);
    FadeManager::Instance()->LoadScene(world.ActiveScene().name, 0.5f);
}

void AgentRaceStarter::InitiateTheRaceStarter(const AgentRaceStarterInitiater& wanted) {
    if (policeHolder) policeHolder->SetActive(wanted.includedPolice);
    // Agents have to be entered before the start, so the cars come before the countdown.
    SpawnCars(wanted.aiType, wanted.aiCount, wanted.playerType);
    Start(StartCountdown(wanted.lap));
}

void AgentRaceStarter::SpawnCars(int AICarType, int MaxAI, int playerCarType) {
    cars_ = Game::Instance().world.Add("Agents_Racing");
    auto& route = *object->Get<AgentPathCreator>();
    for (size_t i = 0; i < std::min(spawnPoints.size(), size_t(MaxAI)); ++i) {
        Object* car = spawnPoints[i] ? SpawnCar(AICarType, *spawnPoints[i]) : nullptr;
        if (!car) continue;
        // i counts places on the grid: with 3 paints the fifth place gets index 4 % 3 = 1. A place
        // without a car skips its paint and its driver too.
        if (!paints.empty()) Dye(*car, paints[i % paints.size()]);
        if (i < drivers.size()) SitDown(AddCharacter(*cars_, drivers[i], car->Position()), *car);
        route.AddNewAgent(*car->Get<AgentController>());
    }
    playersCar_ = playerSpawnPoint ? SpawnCar(playerCarType, *playerSpawnPoint) : nullptr;
    if (!playersCar_) return;
    // Taken before the player's car is added, the number of agents is the index meant for it: 6
    // behind six others.
    route.PlayerSpawned(int(route.agents.size()));
    route.AddNewAgent(*playersCar_->Get<AgentController>());
    auto& driver = *playersCar_->Get<AICarDriver>();
    driver.controlledByPlayer = true;
    driver.maxSpeed = kPlayer;
    SitDown(*System().m_Character, *playersCar_);
    if (cameraToBeAssigned) cameraToBeAssigned->target = playersCar_;
}

Object* AgentRaceStarter::SpawnCar(int type, const Object& at) {
    // An unknown type is drawn anew at each call, so kAnyType gives a mixed grid.
    const bool isKnown = type >= 0 && type < int(carTypes.size());
    const std::string& path =
        isKnown ? carTypes[size_t(type)] : Game::Instance().random.OneOf(carTypes);
    const Ref<Object> car =
        AddProp(*cars_, path, at.Position() + Vec3{0, spawnAbove, 0}, at.Angles().y);
    if (!car) return nullptr;
    // Done before the car is handed out, because SpawnCars uses its AgentController and
    // AICarDriver without checking them.
    AddRacer(*car);
    return car.Get();
}

// With the default words and delay, "3" shows after 1 second, the race begins with "race.go" after
// 4, and the text is blank after 5. An empty list never reaches Begin. The list must not change
// meanwhile, because the loop stays in it across the waits.
Routine AgentRaceStarter::StartCountdown(int lapCount) {
    co_await Seconds(delay);
    for (const std::string& count : startCountElements) {
        count_ = count;
        // Compared by address, so a word that occurs twice does not start the race early.
        const bool isLast = &count == &startCountElements.back();
        if (audioPlayer) {
            if (isLast) audioPlayer->Pitch = 2;
            audioPlayer->PlayOnce("RaceCount");
        }
        if (isLast) Begin(lapCount);
        co_await Seconds(delay);
    }
    count_.clear();
}

void AgentRaceStarter::Begin(int lapCount) {
    auto& route = *object->Get<AgentPathCreator>();
    route.StartTheRace(lapCount);
    for (const Ref<AgentController>& police : route.policeAgents)
        if (police && police->object->IsActive()) police->object->Call("SireONOFF");
}

// The farther behind, the faster: nobody drives alone for long.
void AgentRaceStarter::KeepTogether() const {
    // The leader may drive 105 and the third 109. The player's place raises the speed for those
    // behind as well, but the player keeps 124, above the 117 of a seventh place. This is written
    // every frame, so other changes to a computer car's maxSpeed do not last.
    const auto& race = *object->Get<AgentRaceManager>();
    float speed = kFront;
    for (const auto& racer : race.AgentsInOrder()) {
        if (racer.agentID != race.HumanID() && racer.myAgentController)
            racer.myAgentController->object->Get<AICarDriver>()->maxSpeed = speed;
        speed += kEach;
    }
}

// It belongs to those who still race: the others leave where nobody looks.
void AgentRaceStarter::ClearTheTrack() const {
    // The player's car stays even after its finish, and the police stay until the last racer is
    // through.
    const auto& race = *object->Get<AgentRaceManager>();
    const auto leave = [](const Ref<AgentController>& car) {
        if (car && !car->object->Get<VehicleController>()->IsSeen()) car->object->SetActive(false);
    };
    for (const auto& racer : race.AgentsInOrder())
        if (racer.finished && racer.agentID != race.HumanID()) leave(racer.myAgentController);
    if (race.IsRaceConcluded())
        std::ranges::for_each(object->Get<AgentPathCreator>()->policeAgents, leave);
}

void AgentRaceStarter::GoOnDriving() {
    // Takes back what FinishTheLap does to the player's car on a circuit.
    if (playersCar_) playersCar_->Get<AICarDriver>()->controlledByPlayer = true;
}

// Whoever gets out leaves the race, and may go on with it.
void AgentRaceStarter::Frame() {
    KeepTogether();
    ClearTheTrack();
    if (!playersCar_) return;
    auto& driver = *playersCar_->Get<AICarDriver>();
    const bool isAboard = VehicleOf(*System().m_Character) == playersCar_;
    // Goes on only when the player has just got in or out. Setting controlledByPlayer every frame
    // would undo the handover to the computer at the finish.
    if (isAboard == driver.IsEnabled()) return;
    driver.controlledByPlayer = true;
    driver.SetEnabled(isAboard);
}

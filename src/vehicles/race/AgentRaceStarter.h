// Puts the cars on the grid, the player into one of them, and counts down. The race itself belongs
// to the AgentPathCreator and the AgentRaceManager beside it.
#pragma once

#include "core/Manager.h"
#include "engine/time/Routine.h"
#include "math/Color.h"

class AgentController;
class AudioSource;
class CameraScript;

// A race that the player wants. It waits until a scene has a starter for it.
class AgentRaceStarterInitiater : public ComponentOf<AgentRaceStarterInitiater> {
public:
    int aiType = 3, aiCount = 6, playerType = 4, lap = 2; // a type that does not exist: any
    bool includedPolice = true;
};

class AgentRaceStarter : public ManagerOf<AgentRaceStarter> {
public:
    static constexpr int kAnyType = -1;

    bool initiateAtStart = false; // else only for whom an initiater has sent
    std::vector<std::string> startCountElements = {"3", "2", "1", "race.go"};
    float delay = 1; // seconds from one to the next
    Ref<AudioSource> audioPlayer;
    std::vector<std::string> carTypes;    // paths
    std::vector<std::string> drivers;     // of the computer's cars, by their names in the cast
    std::vector<Color> paints;            // of theirs, in turn
    std::vector<Ref<Object>> spawnPoints; // the grid
    Ref<Object> playerSpawnPoint;
    float spawnAbove = 5; // metres
    Ref<CameraScript> cameraToBeAssigned;
    Ref<Object> policeHolder;

    // Gives a car a mind for races, and a driver who obeys it.
    static AgentController& AddRacer(Object& car);

    void InitiateTheRaceStarter(const AgentRaceStarterInitiater& wanted);
    void RaceAgain(int aiType = AgentRaceStarterInitiater().aiType); // from the beginning
    void GoOnDriving();                                              // after the last lap
    const std::string& Count() const { return count_; }              // what shows now

    void Started() override;
    void Frame() override;

private:
    void SpawnCars(int AICarType, int MaxAI, int playerCarType);
    Object* SpawnCar(int type, const Object& at);
    Routine StartCountdown(int lapCount);
    void Begin(int lapCount);
    void KeepTogether() const;
    void ClearTheTrack() const;

    Ref<Object> cars_, playersCar_;
    std::string count_;
};

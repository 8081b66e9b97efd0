// What an invader does from one wave to the next, and whom it brings along.
#pragma once

#include "math/Vec.h"

#include <span>

// See Invaders.cpp for each.
enum class EnemyType {
    Hokou2A,
    Hokou2B,
    Hokou2C,
    UFOminiA,
    UFOminiB,
    UFOhage,
    UFOgold,
    Robo_Kabocha,
    Robo_KabochaMini,
    Robo_Tire,
    UFO_ToriGreen,
    UFO_BlackSphere,
    TakoZako,
    TakoSpeed,
    TakoBoss,
    TakoMake,
    YellowShecker,
    UFO_BlackSphere2,
    UFO_BlackSphere3,
    UFO_BlackSphere4,
    TakoMake2,
    ToriSpeed1,
    Robo_TireAttackEnemy,
    ToriSpeed2,
    NightUFO,
    TakoMakeSphere
};

enum class FlightMode {
    Stop,
    Chase,    // the player
    MoveLoop, // round the points of the wave
    Roam,     // among them as it likes, with a rest at each
    Goto      // to the last of them
};

enum class WaveEndType {
    None,
    TimeCount,         // after TimeLimit
    DefeatEnemiesAll,  // all whom it has brought
    DefeatEnemiesHalf, // one of them may be left of two, two of five
    AttackMe,          // by the first hit, even if that does no harm
    GotoTarget,        // at the last point
    HasSpawn           // everybody is there
};

struct Waves {
    WaveEndType ends = WaveEndType::None;
    FlightMode mode = FlightMode::Stop;
    float speed = 1;                      // metres a second
    std::span<const Vec3> MovePoint = {}; // from where the invader began
    std::span<const EnemyType> enemyTypes = {};
    float SpawnInterval = 2;     // seconds
    float TimeLimit = 0;         // seconds
    int SpawnLimit = 8;          // of them around, before more come
    bool SpawnLoop = false;      // they begin anew
    bool SpawnObjRandom = false; // in any order, and some of them twice
    bool Muteki = false;         // hits are felt, but take nothing
    bool BossBGMStart = false;
    bool SpeedsUp = false; // the more it has been hit
};

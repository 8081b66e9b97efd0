// What vehicles the town has, and where each of them stands.
#pragma once

#include "math/Vec.h"

#include <span>
#include <string_view>

struct Settings;

enum class CarType { None, MyCar, MobCar, MobBike, PatrolCar };

struct ParkedVehicle {
    const char* path;
    const char* title; // key of the words that the player reads
    bool Settings::*isWanted;
    CarType kind;
    Vec3 at; // in the beginning
    float yaw;
    Vec3 home; // after a repair
    float homeYaw;

    std::string_view Name() const; // of its object, also in a save
};
std::span<const ParkedVehicle> ParkedVehicles();
const ParkedVehicle* FindParked(std::string_view objectName);

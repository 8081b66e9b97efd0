/*
 * Switches the saving of memory on, off or to another level by changing textures, students and
 * vehicles together. The player's own choice of the first two is remembered on the way in and
 * given back on the way out.
 */
#include "persistence/settings/MemorySave.h"

#include "persistence/settings/Settings.h"

namespace {

using S = Settings;
constexpr int kEverything = 3;

constexpr struct {
    bool S::*isLoaded;
    int fromLevel;
} kVehicles[] = {{&S::LoadCar_CompactMyCar, 0},  {&S::LoadCar_PatoCar, 1},
                 {&S::LoadCar_SedanPatrol, 1},   {&S::LoadCar_BikeEV, 1},
                 {&S::LoadCar_BikePolice, 1},    {&S::LoadCar_SportsMyCar, 2},
                 {&S::LoadCar_SUVMyCar, 2},      {&S::LoadCar_SedanSchool, 2},
                 {&S::LoadCar_SedanHimawari, 2}, {&S::LoadCar_Kyukyusya, 2},
                 {&S::LoadCar_Syoubousya, 2},    {&S::LoadCar_CompactPatrol, 2},
                 {&S::LoadCar_KeitoraPatrol, 2}, {&S::LoadCar_MinivanPatrol, kEverything}};

} // namespace

void MemorySaveSet(Settings& settings, int level) {
    using enum S::HowMany;
    const bool saves = level >= 0;
    // Only the first switch to saving remembers these: going from level 2 to 0 would otherwise
    // store the reduced values as the player's own.
    if (saves && !settings.MemorySave) {
        settings.StudentsBefore = settings.NumberOfStudents;
        settings.TextureHalfBefore = settings.TextureHalf;
    }
    settings.MemorySave = saves;
    settings.TextureHalf = saves || settings.TextureHalfBefore;
    settings.NumberOfStudents = !saves ? settings.StudentsBefore : level == 2 ? Normal : VeryLittle;
    // At level 1, vehicles from 0 and 1 are loaded; kEverything is above the highest level, 2, so
    // its vehicle needs saving to be off.
    for (const auto& vehicle : kVehicles)
        settings.*vehicle.isLoaded = !saves || level >= vehicle.fromLevel;
}

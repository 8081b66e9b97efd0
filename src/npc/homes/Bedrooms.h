// Girls and boys have rooms of their own: at home always, and elsewhere at night. By day everybody
// may lie beside everybody, on the beach or in the infirmary.
#pragma once

#include "math/Vec.h"

#include <optional>
#include <vector>

class Object;

bool IsInAHome(Vec3 place); // of those one can play
std::optional<Vec3> LivingRoomOf(Vec3 home);

bool IsBedtime(const Object& who);           // until its morning
bool SleepsTonight(const Object& who);       // in a bed, and until then
bool LeaderSleepsTonight(const Object& who); // whom it follows does, unless it is played

using Sleepers = std::vector<const Object*>;
Sleepers WhoSleeps();
Vec3 Bedside(const Object& who); // whoever goes to bed counts as there
bool AreInOneRoom(Vec3 one, Vec3 other);
bool AreGirlAndBoy(const Object& one, const Object& other);
bool MaySleepAt(Vec3 place, const Object& who, const Sleepers& others);
bool HasOwnRoom(const Object& sleeper); // unless it has to look for another bed

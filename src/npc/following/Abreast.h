// Where people walk who go along with somebody: to both sides, where the player sees them.
#pragma once

#include <optional>

class Object;
struct Vec3;

// The way the leader goes or, if it stands, the way the player looks.
Vec3 AheadOf(const Object& leader);

// At that distance; none where it is narrow, and one walks behind.
std::optional<Vec3> PlaceBeside(const Object& leader, const Object& companion, float distance);

// Where people walk who go along with somebody: to both sides, where the player sees them.
#pragma once

#include <optional>

class Object;
struct Vec3;

// In the studio all are to be seen: they stand beside and behind the leader, and look into the
// lens.
bool IsBeforeTheLens();

bool Stands(const Object& leader); // or takes but a small step

// The way the leader goes or, if it stands, the way the player looks; in the studio, to the lens.
Vec3 AheadOf(const Object& leader);

// Where ways lead to the leader: the bed of the water, for whoever swims.
Vec3 GroundOf(const Object& leader);

// By somebody who stands there and does not belong to them, such as a dancer.
bool IsTaken(Vec3 place, const Object& leader);

// At that distance; none where it is narrow, and one walks behind.
std::optional<Vec3> PlaceBeside(const Object& leader, const Object& companion, float distance);

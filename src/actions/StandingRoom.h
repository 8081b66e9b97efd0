// Where somebody can stand who wants to take a seat or go to bed, or has just got up.
#pragma once

#include "engine/objects/Object.h"

#include <optional>
#include <span>

// Of the places, seen from the point, that have ground and room, the one nearest to somebody.
// People in the way give way.
std::optional<Vec3> StandingRoom(const Object& point, std::span<const Vec3> places, float size,
                                 Vec3 somebody);

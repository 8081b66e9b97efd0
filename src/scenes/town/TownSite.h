// The town while it is being fitted: what its art has made, by the names of the plan.
#pragma once

#include "art/town/Contents.h"
#include "engine/objects/Object.h"

class CharacterAI_Set;
class Content;
class Scene;
class SitObject;
class SleepObject;
class SystemManager;

struct TownSite {
    Scene& scene;
    Content& content;
    SystemManager& system;
    Object &town, &points, &volumes, &places, &homes, &seats;
    const art::town::Contents& contents;

    // From the corner of a room or a building: see art/town/rooms/In.h.
    Vec3 In(std::string_view place, Vec3 at = {}) const;
    const Vec3* FindCorner(std::string_view place) const; // null if the town has none

    // They throw when the town has none of that name.
    Object& Point(std::string_view name) const;
    Object& Volume(std::string_view name) const; // as a trigger
    Object& Place(std::string_view name) const;  // of a ride or another body
    Object& Mover(std::string_view id) const;
    Object& Home(std::string_view building) const; // its doorstep
    SitObject& Seat(std::string_view id) const;    // "class_1_1.5"
    SleepObject& Bed(std::string_view room) const; // the first in it
    CharacterAI_Set& Day(const std::string& name) const;
    Object& Days() const;                       // each by its name
    Object& Thing(std::string_view name) const; // any other

    // "row[0]" and those after it.
    std::vector<Ref<Object>> Points(const std::string& row) const;
    std::vector<Ref<Object>> Places(const std::string& row) const;
};

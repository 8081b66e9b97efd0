/*
 * Finds the things of the town by name for the code that fits it out. A single thing that is
 * missing mostly ends in Found, which throws with its name, so a misspelt name stops the building
 * of the town; FindCorner gives null instead, and a row may be empty. Volume also makes what it
 * does not find. Beds and days are looked up below roots of the scene, which must have been added
 * by then.
 */
#include "scenes/town/TownSite.h"

#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "core/places/TownMap.h"
#include "engine/objects/Scene.h"
#include "kit/models/Opening.h"
#include "kit/services/Volumes.h"
#include "npc/timetable/CharacterAI_Set.h"

#include <stdexcept>

namespace {

template <class T> T& Found(T* thing, std::string_view name) {
    if (!thing) throw std::runtime_error("the town has no " + std::string(name));
    return *thing;
}

Object& RootNamed(const Scene& scene, std::string_view name) {
    const auto root = std::ranges::find(scene.Roots(), name, [](auto& one) { return one->name; });
    return Found(root == scene.Roots().end() ? nullptr : &**root, name);
}

// Counts from 0 and stops at the first gap: with row[0], row[1] and row[3] it gives two.
std::vector<Ref<Object>> RowIn(const Object& list, const std::string& row) {
    std::vector<Ref<Object>> found;
    while (Object* next = list.Child(row + "[" + std::to_string(found.size()) + "]"))
        found.emplace_back(next);
    return found;
}

} // namespace

Vec3 TownSite::In(std::string_view place, Vec3 at) const {
    return Found(FindCorner(place), place) + at;
}

const Vec3* TownSite::FindCorner(std::string_view place) const {
    const auto corner = contents.corners.find(place);
    return corner == contents.corners.end() ? nullptr : &corner->second;
}

Object& TownSite::Point(std::string_view name) const { return PointNamed(name); }

std::vector<Ref<Object>> TownSite::Points(const std::string& row) const {
    return RowIn(points, row);
}

std::vector<Ref<Object>> TownSite::Places(const std::string& row) const {
    return RowIn(places, row);
}

// Most of the plan's volumes are only asked about: those that notice somebody get a body.
Object& TownSite::Volume(std::string_view name) const {
    // Asking twice gives the same object, so several fittings can put their components on one
    // volume.
    if (Object* known = volumes.Child(name)) return *known;
    return AddVolume(volumes, std::string(name), TownMap::Instance()->BoundsOf(name));
}

Object& TownSite::Place(std::string_view name) const { return Found(places.Child(name), name); }

Object& TownSite::Mover(std::string_view id) const {
    const std::vector<Opening*> all = town.GetAllBelow<Opening>(Among::All);
    const auto found = std::ranges::find(all, id, &Opening::Id);
    return Found(found == all.end() ? nullptr : (*found)->object.Get(), id);
}

Object& TownSite::Home(std::string_view building) const {
    // AddHomes makes the doorstep the building's first child; something put before it would be
    // taken for it.
    return *Found(homes.Child(building), building).Children()[0];
}

SitObject& TownSite::Seat(std::string_view id) const {
    return *Found(seats.Child(id), id).GetBelow<SitObject>(Among::All);
}

SleepObject& TownSite::Bed(std::string_view room) const {
    // The dot keeps "room1" from matching a bed of "room10".
    const std::string first = std::string(room) + ".";
    Object* found = nullptr;
    for (const auto& bed : RootNamed(scene, "Beds").Children())
        if (!found && bed->name.starts_with(first)) found = &*bed;
    return *Found(found, "bed in " + first).GetBelow<SleepObject>(Among::All);
}

Object& TownSite::Thing(std::string_view name) const {
    // The first root with such a name below it wins, so a name used twice gives the one in the
    // earlier root.
    Object* found = nullptr;
    for (const auto& root : scene.Roots())
        if (!found) found = root->Below(name);
    return Found(found, name);
}

// Throws until FitTimetables has added that root, so whoever asks for a day must be fitted later.
Object& TownSite::Days() const { return RootNamed(scene, "Timetables"); }

CharacterAI_Set& TownSite::Day(const std::string& name) const {
    return *Found(Days().Child(name), "day " + name).Get<CharacterAI_Set>();
}

#include "scenes/town/TownSite.h"

#include "kit/models/Opening.h"

#include <stdexcept>

namespace {

Object& Found(Object* object, std::string_view name) {
    if (!object) throw std::runtime_error("the town has no " + std::string(name));
    return *object;
}

} // namespace

Object& TownSite::Point(std::string_view name) const { return Found(points.Child(name), name); }
Object& TownSite::Volume(std::string_view name) const { return Found(volumes.Child(name), name); }
Object& TownSite::Place(std::string_view name) const { return Found(places.Child(name), name); }

Object& TownSite::Mover(std::string_view id) const {
    const std::vector<Opening*> all = town.GetAllBelow<Opening>(Among::All);
    const auto found = std::ranges::find(all, id, &Opening::Id);
    return Found(found == all.end() ? nullptr : (*found)->object.Get(), id);
}

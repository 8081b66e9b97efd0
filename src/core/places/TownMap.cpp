/*
 * Answers where a point lies in the town, from boxes gathered beforehand. Add, AddRoom and
 * AddPoint fill the lists, and the free functions search them through TownMap::Instance(). Without
 * a map IsIn answers false, NowPlace None and FloorAbove nothing. Where boxes overlap, the order
 * of adding counts: NowPlace and FloorAbove take the first one that fits.
 */
#include "core/places/TownMap.h"

#include "core/SystemManager.h"
#include "engine/Log.h"
#include "math/Kinds.h"

#include <algorithm>
#include <stdexcept>

namespace {

// Must keep the order of PlaceID, because PlaceNamed turns an index into the value: "SchoolIn" is
// at 2, as is PlaceID::SchoolIn. The assertion notices a missing name, but not two that are
// swapped.
constexpr std::string_view kPlaces[] = {"None",       "SchoolOut",    "SchoolIn",       "SchoolGym",
                                        "SchoolClub", "SchoolGround", "SchoolBaseBall", "Yuhodo",
                                        "Jutaku",     "Yuenchi",      "Shiro",          "Hospital",
                                        "Mizuumi",    "Convenience",  "Farm",           "Palace"};
static_assert(std::size(kPlaces) == size_t(CountOf<PlaceID>()));

PlaceID PlaceNamed(std::string_view name) {
    const auto* const found = std::ranges::find(kPlaces, name);
    if (found == std::end(kPlaces))
        throw std::runtime_error("no place is called " + std::string(name));
    return PlaceID(found - kPlaces);
}

// Who stands on its edge is outside.
bool Has(const Bounds& box, Vec3 p) {
    return box.lo.x < p.x && p.x < box.hi.x && box.lo.z < p.z && p.z < box.hi.z && box.lo.y < p.y &&
           p.y < box.hi.y;
}

template <class Map> const auto& Found(const Map& map, std::string_view name) {
    const auto found = map.find(name);
    if (found == map.end()) throw std::runtime_error("the town has no " + std::string(name));
    return found->second;
}

} // namespace

// One id may come several times: its boxes then gather under one entry. The id of a Place or a
// Detail must be in kPlaces, or PlaceNamed throws, by which time the box is already stored.
void TownMap::Add(const art::town::Volume& volume) {
    using art::town::Volume;
    const Bounds box{volume.lo, volume.hi};
    Named& named = volumes_[volume.id];
    named.boxes.push_back(box);
    if (volume.use == Volume::Ground) grounds_.push_back({box, volume.floor});
    if (volume.use != Volume::Place && volume.use != Volume::Detail) return;
    named.place = PlaceNamed(volume.id);
    named.isDetail = volume.use == Volume::Detail;
    places_.push_back({box, named.place, named.isDetail});
}

void TownMap::AddRoom(const std::string& id, const Bounds& room) {
    Add({id, room.lo, room.hi});
    rooms_.push_back(room);
}

void TownMap::AddPoint(Object& point) { points_[point.name] = point; }

// Of a volume with several boxes this is the one added first, not a box around them all.
Bounds TownMap::BoundsOf(std::string_view volume) const {
    return Found(volumes_, volume).boxes.front();
}

bool IsIn(std::string_view volume, Vec3 point) {
    const auto* map = TownMap::Instance();
    // A plan without volumes answers quietly; only a filled one warns about an unknown name.
    if (!map || map->volumes_.empty()) return false;
    const auto found = map->volumes_.find(volume);
    if (found == map->volumes_.end()) {
        LogWarningOnce("volume " + std::string(volume), "the town has no " + std::string(volume));
        return false;
    }
    const TownMap::Named& named = found->second;
    // A place is asked for through NowPlace and not by its own boxes, so that a point where two
    // places overlap belongs to just one of them, the same one that NowPlace tells everybody else.
    if (named.place != PlaceID::None) return NowPlace(point, named.isDetail) == named.place;
    return std::ranges::any_of(named.boxes, [&](const Bounds& box) { return Has(box, point); });
}

bool IsPlayerIn(std::string_view volume) { return IsIn(volume, System().cPos); }

Object& PointNamed(std::string_view name) {
    return *Found(Ref<TownMap>(TownMap::Instance())->points_, name);
}

PlaceID NowPlace(Vec3 pos, bool detail) {
    if (const auto* map = TownMap::Instance())
        for (const auto& place : map->places_)
            if ((detail || !place.isDetail) && Has(place.box, pos)) return place.id;
    return PlaceID::None;
}

// Rests on the order of PlaceID: the school's places must stay together, from SchoolOut to
// SchoolBaseBall.
bool IsAtSchool(Vec3 at) {
    const PlaceID place = NowPlace(at);
    return place >= PlaceID::SchoolOut && place <= PlaceID::SchoolBaseBall;
}

// A single room has to hold both points; two points in neighbouring rooms fail.
bool IsSameRoom(Vec3 one, Vec3 other) {
    const auto* map = TownMap::Instance();
    return map && std::ranges::any_of(map->rooms_, [&](const Bounds& room) {
               return Has(room, one) && Has(room, other);
           });
}

// Two points out of doors share a space however far apart they are. Without a map nothing is
// indoors, so the answer is true.
bool IsSameSpace(Vec3 one, Vec3 other) {
    return IsSameRoom(one, other) || !(IsIndoors(one) || IsIndoors(other));
}

std::optional<float> FloorAbove(Vec3 at) {
    constexpr float kSinksIn = 0.25f; // whoever walks up some steps is not below them
    // With a box whose top is at 0, feet at -0.3 are tested at -0.05 and found in it, while feet
    // at -0.2 are tested at 0.05 and are not. The first box that holds the point ends the search,
    // even if it has no floor to give.
    if (const auto* map = TownMap::Instance())
        for (const auto& ground : map->grounds_)
            if (Has(ground.box, at + Vec3{0, kSinksIn, 0})) return ground.floor;
    return {};
}

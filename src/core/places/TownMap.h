// The town's plan, to be asked by name at any time. It is cheap enough for every frame.
//   if (IsIn("Susiya", guest.Position())) ...
//   const Vec3 refuge = PointNamed("RunawayPoint[0]").Position();
#pragma once

#include "art/town/Volume.h"
#include "core/Manager.h"
#include "math/Bounds.h"

#include <map>

enum class PlaceID {
    None,
    SchoolOut,
    SchoolIn,
    SchoolGym,
    SchoolClub,
    SchoolGround,
    SchoolBaseBall,
    Yuhodo,
    Jutaku,
    Yuenchi,
    Shiro,
    Hospital,
    Mizuumi,
    Convenience,
    Farm,
    Palace
};

bool IsIn(std::string_view volume, Vec3 point);
bool IsPlayerIn(std::string_view volume);
Object& PointNamed(std::string_view name); // throws when the town has none

// In detail the convenience store is a place of its own.
PlaceID NowPlace(Vec3 pos, bool detail = false);
bool IsAtSchool(Vec3 at);
bool IsSameRoom(Vec3 one, Vec3 other); // with walls around it, however large it is
inline bool IsIndoors(Vec3 at) { return IsSameRoom(at, at); }
bool IsSameSpace(Vec3 one, Vec3 other); // a room, or all that is out of doors

// The height to come back to from a spot that is below all ground.
std::optional<float> FloorAbove(Vec3 at);

// What the questions are about. A small scene gives what it needs:
//   TownMap::Instance()->Add({"Shop", {0, 0, 0}, {4, 3, 4}});
class TownMap : public ManagerOf<TownMap> {
public:
    void Add(const art::town::Volume& volume);
    void AddRoom(const std::string& id, const Bounds& room);
    void AddPoint(Object& point); // by its name
    bool Has(std::string_view volume) const { return volumes_.contains(volume); }
    Bounds BoundsOf(std::string_view volume) const; // throws when the town has none

private:
    friend bool IsIn(std::string_view, Vec3);
    friend Object& PointNamed(std::string_view);
    friend PlaceID NowPlace(Vec3, bool);
    friend bool IsSameRoom(Vec3, Vec3);
    friend std::optional<float> FloorAbove(Vec3);

    struct Named {
        std::vector<Bounds> boxes;
        PlaceID place = PlaceID::None;
        bool isDetail = false;
    };
    struct Place {
        Bounds box;
        PlaceID id;
        bool isDetail;
    };
    struct Ground {
        Bounds box;
        std::optional<float> floor;
    };
    std::map<std::string, Named, std::less<>> volumes_;
    std::map<std::string, Ref<Object>, std::less<>> points_;
    std::vector<Place> places_;
    std::vector<Ground> grounds_;
    std::vector<Bounds> rooms_;
};

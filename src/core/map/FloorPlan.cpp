#include "core/map/FloorPlan.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/map/EyeAbove.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "kit/Layers.h"

namespace {

constexpr float kHead = 1.6f, kRoof = 20;  // metres: above the feet, and up to a roof over them
constexpr float kInRooms = 2.7f;           // metres above the feet: what is higher hides a floor
constexpr float kSlab = 0.3f;              // metres: of the next floor, within a room's height
constexpr float kWall = 0.6f, kStairs = 3; // metres: between rooms, and from the middle to rooms

float CeilingOver(Vec3 feet) {
    constexpr uint32_t kHouses =
        Layer::kGround & ~(Bit(Layer::Vehicle) | Bit(Layer::LooseProp) | Bit(Layer::Landmark));
    const auto roof = Game::Instance().physics.Raycast(feet + Vec3{0, kHead, 0}, {0, 1, 0}, kRoof,
                                                       {.mask = kHouses});
    const float high = feet.y + kInRooms; // above stairs, too
    return roof ? std::min(roof->point.y - 0.1f, high) : high;
}

// Also in a doorway, which lies between two rooms and in neither.
bool IsInHouse(Vec3 head) {
    constexpr Vec3 kDoorway{0.25f, 0, 0.25f};
    return IsIn("SchoolBelowRoof", head) ||
           std::ranges::any_of(System().lighting->Rooms, [&](const Bounds& room) {
               return Bounds{room.lo - kDoorway, room.hi + kDoorway}.Has(head);
           });
}

// With all rooms that lie wall to wall.
Bounds HouseAround(Vec3 feet, float ceiling) {
    const Vec3 wall{kWall, 0, kWall}, stairs{kStairs, 0, kStairs};
    Bounds house{feet - stairs, Vec3{feet.x, ceiling, feet.z} + stairs};
    for (bool grows = true; std::exchange(grows, false);)
        for (Bounds room : System().lighting->Rooms) {
            if (!Bounds{house.lo - wall, house.hi + wall}.Meets(room)) continue;
            room.lo.y = house.lo.y, room.hi.y = house.hi.y;
            const Bounds both = Joined(house, room);
            grows |= both.Size() != house.Size();
            house = both;
        }
    return {house.lo - wall, house.hi + wall};
}

} // namespace

void FloorPlan::Open(Vec3 feet) {
    isOpen_ = IsInHouse(feet + Vec3{0, kHead, 0});
    if (!isOpen_) return;
    house_ = HouseAround(feet, CeilingOver(feet));
    // Halfway up the stairs of the school it is the floor whose rooms have their names.
    for (const Bounds& room : System().lighting->SchoolRooms)
        if (const float top = room.hi.y - kSlab; HasFloor(room) && top > feet.y)
            house_.hi.y = std::min(house_.hi.y, top);
}

bool FloorPlan::HasFloor(const Bounds& room) const {
    const Vec3 middle = room.Center();
    return isOpen_ && house_.Has({middle.x, house_.lo.y, middle.z}) && room.lo.y <= house_.lo.y &&
           house_.lo.y < room.hi.y;
}

int FloorPlan::StoreysTo(Vec3 place) const {
    if (!isOpen_ || !house_.Has({place.x, house_.lo.y, place.z})) return 0;
    return int(place.y > house_.hi.y) - int(place.y < house_.lo.y - kHead);
}

void FloorPlan::Show(const MapView& view, bool on) {
    view_ = view;
    isShown_ = on && isOpen_;
    if (isShown_ && !eye_) {
        picture_ = MapPicture();
        eye_ = AddEyeAbove("FloorPlan", picture_, kAboveTown);
    }
    if (!eye_) return;
    eye_->SetActive(isShown_);
    eye_->SetPosition(view.middle + Vec3{0, kAboveTown, 0});
    auto& camera = *eye_->Get<Camera>();
    camera.OrthographicSize = view.high;
    camera.Near = kAboveTown - house_.hi.y;
}

void FloorPlan::Draw(ui::Painter& p, const ui::Rect& map) const {
    if (!isShown_) return;
    const auto corner = [&](Vec3 at) {
        const Vec2 share = view_.ShareOf(at);
        return map.min + Vec2{share.x, 1 - share.y} * map.Size();
    };
    const Vec2 southWest = corner(house_.lo), northEast = corner(house_.hi);
    p.Clip({{southWest.x, northEast.y}, {northEast.x, southWest.y}});
    p.Picture(picture_.get(), map, 16);
    p.Unclip();
}

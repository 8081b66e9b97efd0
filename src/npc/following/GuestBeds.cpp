#include "npc/following/GuestBeds.h"

#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "core/places/TownMap.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/actions/Seats.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kBedsIn[] = {5, 22};
constexpr Vec3 kFuton{1.1f, 0.5f, 2.2f}; // and the gap to the next one
constexpr float kOverRugs = 0.06f, kOverBeds = 0.9f;
constexpr float kFarthest = 5, kStep = 0.4f;
constexpr float kFloor = 0.15f; // that it may be uneven

// Put away as soon as nobody lies there.
class GuestFuton : public ComponentOf<GuestFuton> {
public:
    void Frame() override {
        if (object->GetBelow<SleepObject>()->SleepCnt == 0) object->Destroy();
    }
};

SleepObject* FreeBedNear(const Object& host) {
    for (const float radius : kBedsIn)
        if (SleepObject* bed = SleepSearchCol(host, radius)) return bed;
    return nullptr;
}

bool IsFloor(Vec3 place) {
    const auto ground = Game::Instance().navigation.Nearest(place, kFloor);
    return ground && std::abs(ground->y - place.y) < kFloor;
}

bool HasRoom(Vec3 place, Vec3 host) {
    const Vec3 toPillow{0, 0, kFuton.z / 2}, middle{0, kOverRugs + kFuton.y / 2, 0};
    return IsFloor(place) && IsFloor(place + toPillow) && IsFloor(place - toPillow) &&
           Game::Instance()
               .physics.OverlapBox(place + middle, kFuton, {}, {.mask = Layer::kGround})
               .empty() &&
           !IsWallBetween(host, {place.x, host.y, place.z});
}

// As near to the host as that gets. All homes stand square to the world.
std::optional<Vec3> PlaceForFuton(const Object& host) {
    if (!IsInAHome(host.Position())) return {};
    const auto floor = Game::Instance().navigation.Nearest(host.Position(), 1.5f);
    if (!floor) return {};
    std::vector<Vec3> places;
    for (float x = -kFarthest; x <= kFarthest; x += kStep)
        for (float z = -kFarthest; z <= kFarthest; z += kStep) places.push_back({x, 0, z});
    std::ranges::sort(places, {}, [](Vec3 way) { return Dot(way, way); });
    const Vec3 middle = {host.Position().x, floor->y, host.Position().z};
    for (const Vec3 way : places)
        if (HasRoom(middle + way, middle + Vec3{0, kOverBeds, 0})) return middle + way;
    return {};
}

// To where they point in the host's bed.
Vec3 FeetOf(const Object& host) {
    const auto* sleep = host.Get<Sleep>();
    return sleep && sleep->m_SleepObject ? sleep->m_SleepObject->object->Forward() : Vec3{};
}

} // namespace

bool IsInAHome(Vec3 place) {
    constexpr const char* kHomes[] = {"Home_A", "Home_B", "Home_C"};
    return std::ranges::any_of(kHomes, [&](const char* home) { return IsIn(home, place); });
}

bool HasGuestBed(const Object& host) { return FreeBedNear(host) || PlaceForFuton(host); }

SleepObject* MakeGuestBed(const Object& host) {
    if (SleepObject* bed = FreeBedNear(host)) return bed;
    const auto place = PlaceForFuton(host);
    const Object* futon = Game::Instance().resources.Find("Obj/Obj_Futon2");
    if (!place || !futon) return nullptr;
    const float yaw = FeetOf(host).z < 0 ? 180 : 0; // the pillows on one side
    Object& made =
        Game::Instance().world.Copy(*futon, {.position = *place, .rotation = Turned({0, yaw, 0})});
    made.Add<GuestFuton>();
    return made.GetBelow<SleepObject>();
}

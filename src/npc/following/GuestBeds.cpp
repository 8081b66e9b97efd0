#include "npc/following/GuestBeds.h"

#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/ModelKinds.h"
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
constexpr float kHouse = 22, kRoom = 8;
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

bool AreGirlAndBoy(const Object& one, const Object& other) {
    return (isGirl(one) && isBoy(other)) || (isBoy(one) && isGirl(other));
}

// Whoever goes to bed counts as there.
Vec3 Bedside(const Object& who) {
    const auto* sleep = who.Get<Sleep>();
    const bool lies = sleep && sleep->m_Active && sleep->m_SleepObject;
    return lies ? sleep->m_SleepObject->object->Position() : who.Position();
}

bool AreInOneRoom(Vec3 one, Vec3 other) {
    constexpr Vec3 kOver{0, kOverBeds, 0};
    return Distance(one, other) < kRoom && !IsWallBetween(one + kOver, other + kOver);
}

std::vector<const Object*> Sleepers() {
    std::vector<const Object*> found;
    for (const Sleep* sleep : Game::Instance().world.FindAll<Sleep>())
        if (sleep->m_Active) found.push_back(&*sleep->object);
    return found;
}

// By day, on the beach or in the infirmary, everybody lies beside everybody.
SleepObject* FreeBed(const Object& host, const Object& guest) {
    if (!IsInAHome(host.Position()))
        return SleepSearchCol(host, kHouse, [](auto&) { return true; });
    std::vector<const Object*> others = Sleepers();
    others.push_back(&host);
    std::erase_if(others, [&](const Object* who) { return !AreGirlAndBoy(*who, guest); });
    return SleepSearchCol(host, kHouse, [&](const SleepObject& bed) {
        return std::ranges::none_of(others, [&](const Object* who) {
            return AreInOneRoom(bed.object->Position(), Bedside(*who));
        });
    });
}

// Beside whom a futon is laid out: the host, or a friend who has found a bed in another room.
const Object* Neighbour(const Object& host, const Object& guest) {
    if (!AreGirlAndBoy(host, guest)) return &host;
    for (const Object* who : Sleepers())
        if (isGirl(*who) == isGirl(guest) && isBoy(*who) == isBoy(guest) &&
            !KeepDistance(*who, guest) && Distance(Bedside(*who), host.Position()) < kHouse)
            return who;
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

// As near as that gets. All homes stand square to the world.
std::optional<Vec3> PlaceForFuton(Vec3 beside) {
    if (!IsInAHome(beside)) return {};
    const auto floor = Game::Instance().navigation.Nearest(beside, 1.5f);
    if (!floor) return {};
    std::vector<Vec3> places;
    for (float x = -kFarthest; x <= kFarthest; x += kStep)
        for (float z = -kFarthest; z <= kFarthest; z += kStep) places.push_back({x, 0, z});
    std::ranges::sort(places, {}, [](Vec3 way) { return Dot(way, way); });
    const Vec3 middle = {beside.x, floor->y, beside.z};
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

bool HasGuestBed(const Object& host, const Object& guest) {
    const Object* neighbour = Neighbour(host, guest);
    return FreeBed(host, guest) || (neighbour && PlaceForFuton(Bedside(*neighbour)));
}

SleepObject* MakeGuestBed(const Object& host, const Object& guest) {
    SleepObject* bed = FreeBed(host, guest);
    const Object* neighbour = Neighbour(host, guest);
    // A bed in another room is left to those who can't have one here.
    if (bed && (neighbour != &host || AreInOneRoom(bed->object->Position(), Bedside(host))))
        return bed;
    const auto place = neighbour ? PlaceForFuton(Bedside(*neighbour)) : std::nullopt;
    const Object* futon = Game::Instance().resources.Find("Obj/Obj_Futon2");
    if (!place || !futon) return bed;
    const float yaw = FeetOf(*neighbour).z < 0 ? 180 : 0; // the pillows on one side
    Object& made =
        Game::Instance().world.Copy(*futon, {.position = *place, .rotation = Turned({0, yaw, 0})});
    made.Add<GuestFuton>();
    return made.GetBelow<SleepObject>();
}

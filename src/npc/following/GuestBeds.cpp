/*
 * Finds a guest a place to sleep near a host: a free bed if there is one, otherwise a futon copied
 * into the world on open floor. HasGuestBed and MakeGuestBed both gather the other sleepers, look
 * for a bed, pick a corner and search the floor around it, but only the second lays anything out.
 * A futon lasts as long as its SleepObject counts a sleeper, so whoever asks for a bed has to put
 * somebody into it at once.
 */
#include "npc/following/GuestBeds.h"

#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "core/places/Walls.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Seats.h"
#include "npc/homes/Bedrooms.h"
#include "npc/school/StudentManager.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kHouse = 22;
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

// The host counts even while awake. The guest is taken out last, so that nobody is in their own
// way, also when host and guest are the same, as in ChangeRooms.
Sleepers OthersThan(const Object& guest, const Object& host) {
    Sleepers others = WhoSleeps();
    others.push_back(&host);
    std::erase(others, &guest);
    return others;
}

SleepObject* FreeBed(const Object& host, const Object& guest, const Sleepers& others) {
    return SleepSearchCol(host, kHouse, [&](const SleepObject& bed) {
        return MaySleepAt(bed.object->Position(), guest, others);
    });
}

bool CanBePlayed(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    return status && PlayedNumber(status->ID);
}

// Where a futon is laid out, and to where the feet point.
struct Corner {
    Vec3 at, feet;
};

// To where they point in somebody's bed.
Vec3 FeetOf(const Object& who) {
    const auto* sleep = who.Get<Sleep>();
    return sleep && sleep->m_SleepObject ? sleep->m_SleepObject->object->Forward() : Vec3{};
}

Corner Beside(const Object& who) { return {Bedside(who), FeetOf(who)}; }

// The host's, that of a friend who has found a bed in another room, or the living room for those
// who belong together.
std::optional<Corner> CornerFor(const Object& guest, const Object& host, const Sleepers& others) {
    const auto suits = [&](const Corner& corner) { return MaySleepAt(corner.at, guest, others); };
    if (const Corner hosts = Beside(host); !AreGirlAndBoy(host, guest) && suits(hosts))
        return hosts;
    for (const Object* who : others) {
        const Corner theirs = Beside(*who);
        const bool isNear = Distance(theirs.at, Bedside(host)) < kHouse;
        // If the host is reached here, it fails again for the reason it failed above.
        if (isNear && !AreGirlAndBoy(*who, guest) && !KeepDistance(*who, guest) && suits(theirs))
            return theirs;
    }
    const auto living = LivingRoomOf(Bedside(host));
    const bool isFamily = CanBePlayed(host) && CanBePlayed(guest);
    return living && isFamily && suits({*living}) ? std::optional(Corner{*living}) : std::nullopt;
}

bool IsFloor(Vec3 place) {
    const auto ground = Game::Instance().navigation.Nearest(place, kFloor);
    return ground && std::abs(ground->y - place.y) < kFloor;
}

bool HasRoom(Vec3 place, Vec3 host) {
    // The futon lies along z, so floor is needed at its middle and 1.1 m to either side. Turning
    // it by 180 degrees covers the same ground, so no rotation has to be tested.
    const Vec3 toPillow{0, 0, kFuton.z / 2}, middle{0, kOverRugs + kFuton.y / 2, 0};
    return IsFloor(place) && IsFloor(place + toPillow) && IsFloor(place - toPillow) &&
           Game::Instance()
               .physics.OverlapBox(place + middle, kFuton, {}, {.mask = Layer::kGround})
               .empty() &&
           !IsWallBetween(host, {place.x, host.y, place.z});
}

// As near as that gets. All homes stand square to the world.
std::optional<Vec3> PlaceForFuton(Vec3 beside, const Object& guest, const Sleepers& others) {
    if (!IsInAHome(beside)) return {};
    const auto floor = Game::Instance().navigation.Nearest(beside, 1.5f);
    if (!floor) return {};
    std::vector<Vec3> places;
    // A grid of 0.4 m around the middle, which it misses: the nearest places are 0.2 m off in x
    // and in z. Once sorted by distance, the first that fits is the nearest, and the search can
    // stop there.
    for (float x = -kFarthest; x <= kFarthest; x += kStep)
        for (float z = -kFarthest; z <= kFarthest; z += kStep) places.push_back({x, 0, z});
    std::ranges::sort(places, {}, [](Vec3 way) { return Dot(way, way); });
    const Vec3 middle = {beside.x, floor->y, beside.z};
    for (const Vec3 way : places)
        if (HasRoom(middle + way, middle + Vec3{0, kOverBeds, 0}) &&
            MaySleepAt(middle + way, guest, others))
            return middle + way;
    return {};
}

SleepObject* LayOutFuton(Vec3 place, Vec3 feet) {
    const Object* futon = Game::Instance().resources.Find("Obj/Obj_Futon2");
    if (!futon) return nullptr;
    // Feet along (0, 0, -1) give 180 degrees; along x, or with nobody's bed to go by, it stays 0.
    // Other angles would not match the ground that HasRoom has tested.
    const float yaw = feet.z < 0 ? 180 : 0; // the pillows on one side
    Object& made =
        Game::Instance().world.Copy(*futon, {.position = place, .rotation = Turned({0, yaw, 0})});
    made.Add<GuestFuton>();
    return made.GetBelow<SleepObject>();
}

} // namespace

bool HasGuestBed(const Object& host, const Object& guest) {
    const Sleepers others = OthersThan(guest, host);
    if (FreeBed(host, guest, others)) return true;
    const auto corner = CornerFor(guest, host, others);
    return corner && PlaceForFuton(corner->at, guest, others);
}

SleepObject* MakeGuestBed(const Object& host, const Object& guest) {
    const Sleepers others = OthersThan(guest, host);
    SleepObject* bed = FreeBed(host, guest, others);
    const auto corner = CornerFor(guest, host, others);
    // A bed in another room is left to those who can't have one here.
    const bool isWithHost = corner && corner->at == Bedside(host);
    // Where the guest can't lie beside the host, any free bed will do. Otherwise one in the same
    // room wins at once, while one elsewhere is only the fallback if no futon can be laid out.
    if (bed && (!isWithHost || AreInOneRoom(bed->object->Position(), Bedside(host)))) return bed;
    const auto place = corner ? PlaceForFuton(corner->at, guest, others) : std::nullopt;
    SleepObject* futon = place ? LayOutFuton(*place, corner->feet) : nullptr;
    return futon ? futon : bed;
}

SleepObject* MakeBedInLivingRoom(const Object& who, Vec3 home) {
    const auto living = LivingRoomOf(home + Vec3{0, 1, 0}); // a doorstep is at its very edge
    const auto place = living ? PlaceForFuton(*living, who, WhoSleeps()) : std::nullopt;
    return place ? LayOutFuton(*place, {}) : nullptr;
}

// The sleeper is host and guest at once, so the search starts from their own bedside and minds
// only the others. Without a bed, the StudentManager, if there is one, goes on with their day.
void ChangeRooms(CharacterAI& sleeper) {
    Sleep& sleep = *sleeper.m_Sleep;
    sleep.StopAbility();
    if (SleepObject* bed = MakeGuestBed(*sleeper.object, *sleeper.object)) {
        sleep.SetSleepObject(bed);
        sleep.StartAbility();
    } else if (auto* school = StudentManager::Instance()) {
        school->GoOnWithDay(sleeper);
    }
}

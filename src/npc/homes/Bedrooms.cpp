/*
 * Answers who may sleep where. Sleepers are gathered once by WhoSleeps and handed to MaySleepAt,
 * so that several places can be tried against the same list. It compares each sleeper's Bedside
 * with the place asked for, and refuses if a girl and a boy would share a room. HasOwnRoom asks
 * the same of the bed somebody already has.
 */
#include "npc/homes/Bedrooms.h"

#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/abilities/Does.h"
#include "npc/CharacterAI.h"

#include <algorithm>

namespace {

constexpr float kRoom = 8, kOverBeds = 0.9f; // metres

// Of those one can play: who finds no bed there sleeps in the living room.
constexpr struct {
    const char *home, *living;
} kHomes[] = {
    {"Home_A", "home_a_living"}, {"Home_B", "home_b_living"}, {"Home_C", "home_c_living"}};

const auto* HomeAt(Vec3 place) {
    const auto* const home =
        std::ranges::find_if(kHomes, [&](const auto& each) { return IsIn(each.home, place); });
    // Null instead of the end of the array, so that callers can test it like a truth value.
    return home == std::end(kHomes) ? nullptr : home;
}

bool IsPerson(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    return status && !status->isAnimal && !isCatButler(who) && !isKitten(who) && !isTeddy(who);
}

} // namespace

bool IsInAHome(Vec3 place) { return HomeAt(place); }

std::optional<Vec3> LivingRoomOf(Vec3 home) {
    const auto* its = HomeAt(home);
    if (!its) return {};
    const Bounds room = TownMap::Instance()->BoundsOf(its->living);
    // The middle of the room, but at the height of its floor.
    return Vec3{room.Center().x, room.lo.y, room.Center().z};
}

bool IsBedtime(const Object& who) {
    const TownClock& clock = *System().clock;
    const auto* mind = who.Get<CharacterAI>();
    // Each mind has its own WakeupTime; who has none gets up at kMorning.
    return clock.isMidnight() || clock.GameTime() < (mind ? mind->WakeupTime : TownClock::kMorning);
}

bool SleepsTonight(const Object& who) { return Does<Sleep>(who) && IsBedtime(who); }

bool LeaderSleepsTonight(const Object& who) {
    const auto* mind = who.Get<CharacterAI>();
    return mind && !mind->IsPlayed() && mind->DefendCharacter &&
           SleepsTonight(*mind->DefendCharacter);
}

Sleepers WhoSleeps() {
    Sleepers found;
    for (const Sleep* sleep : Game::Instance().world.FindAll<Sleep>())
        if (sleep->m_Active) found.push_back(&*sleep->object);
    return found;
}

Vec3 Bedside(const Object& who) {
    const auto* sleep = who.Get<Sleep>();
    // The bed counts rather than the body, which may still be on its way there.
    const bool lies = sleep && sleep->m_Active && sleep->m_SleepObject;
    return lies ? sleep->m_SleepObject->object->Position() : who.Position();
}

// Through an open door one sees into the next; outdoors it is as far as one whispers.
bool AreInOneRoom(Vec3 one, Vec3 other) {
    constexpr Vec3 kOver{0, kOverBeds, 0};
    // Both points are raised by 0.9 m, so that beds don't count as walls. Two places 5 m apart
    // with no wall between them are one room even if IsSameRoom denies it; at 9 m only IsSameRoom
    // counts.
    return IsSameRoom(one + kOver, other + kOver) ||
           (Distance(one, other) < kRoom && !IsWallBetween(one + kOver, other + kOver));
}

bool AreGirlAndBoy(const Object& one, const Object& other) {
    // IsPerson comes first, as it also makes sure that there is a status to read Sex from.
    return IsPerson(one) && IsPerson(other) &&
           one.Get<CharacterStatus>()->Sex != other.Get<CharacterStatus>()->Sex;
}

bool MaySleepAt(Vec3 place, const Object& who, const Sleepers& others) {
    if (!IsInAHome(place) && !IsBedtime(who)) return true;
    // The list may contain who itself: its own sex never differs, so it is not in its own way.
    // With nobody asleep each place will do.
    return std::ranges::none_of(others, [&](const Object* other) {
        return AreGirlAndBoy(who, *other) && AreInOneRoom(place, Bedside(*other));
    });
}

bool HasOwnRoom(const Object& sleeper) {
    return MaySleepAt(Bedside(sleeper), sleeper, WhoSleeps());
}

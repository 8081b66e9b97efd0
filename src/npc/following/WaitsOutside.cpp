/*
 * Decides where somebody stays behind while their leader goes on, from the place, who each of them
 * is, and KeepDistance. WaitsOutside asks for homes first, then for rooms reserved for some, then
 * for rooms used by turns, and last compares ages.
 */
#include "npc/following/WaitsOutside.h"

#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/ReservedRoom.h"
#include "core/places/TownMap.h"
#include "kit/characters/abilities/Does.h"
#include "npc/homes/Bedrooms.h"

namespace {

bool AreAlike(const Object& one, const Object& other) {
    const auto *its = one.Get<CharacterStatus>(), *theirs = other.Get<CharacterStatus>();
    // Without a status on both sides nobody is kept apart.
    return !its || !theirs || its->Sex == theirs->Sex;
}

} // namespace

bool KeepsOutOfHome(const Object& who, const Object& leader, Vec3 place) {
    return KeepDistance(who, leader) && IsInAHome(place + Vec3{0, 1, 0});
}

bool LetsSleep(const Object& who, const Object& leader) {
    return Does<Sleep>(leader) && KeepDistance(who, leader);
}

// Grown-ups keep out wherever pupils change, and pupils where they do.
bool WaitsOutside(const Object& who, const Object& leader, Vec3 place) {
    const Vec3 breast = place + Vec3{0, 1, 0}; // feet and ways are a hair below the floor
    if (KeepsOutOfHome(who, leader, place)) return true;
    const RoomForSome* room = FindRoomForSome(place, true);
    // Clearing room here also spares them the comparison of ages at the end, which takes a room as
    // a reason.
    if (room && IsOnDoorstep(place) && !IsFor(*room, leader)) room = nullptr; // they only pass by
    if (room && !IsFor(*room, who)) return true;
    const bool isByTurns = IsIn("ChangingRoom_Pool", breast) || IsIn("Bathroom_Home", breast);
    if (isByTurns && !AreAlike(who, leader)) return true;
    // A room that is still set by now is one that who may use.
    return (room || isByTurns || IsIn("ChangingRoom_Bath", breast)) && !AreOfAge(who, leader);
}

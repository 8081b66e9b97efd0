/*
 * Tells which rooms are kept for one sex and sends the player back to the door of one that is not
 * theirs, with a message. The places come from the table in the header and are looked up by name
 * in the town's plan.
 */
#include "characters/clothes/ReservedRoom.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

const RoomForSome* FindRoomForSome(Vec3 place, bool withDoorstep) {
    const Vec3 breast = place + Vec3{0, 1, 0}; // feet and ways are a hair below the floor
    const auto* const found = std::ranges::find_if(kRoomsForSome, [&](const RoomForSome& room) {
        return IsIn(room.name, breast) || (withDoorstep && IsIn(room.doorstep, breast));
    });
    return found == std::end(kRoomsForSome) ? nullptr : found;
}

// Inside a room the second search succeeds as well, so a spot that is both room and doorstep
// counts as room.
bool IsOnDoorstep(Vec3 place) { return FindRoomForSome(place, true) && !FindRoomForSome(place); }

bool IsFor(const RoomForSome& room, const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    // Whoever has no status fits everywhere.
    return !status || status->Sex == room.sex;
}

void ReservedRoom::Entered(Object& player) {
    constexpr float kToldFor = 3.5f; // seconds
    if (IsFor(Room, player)) return;
    Warp(*Door);
    System().messages->JimakuNewText(Localize::FindKey(Room.words), kToldFor);
}

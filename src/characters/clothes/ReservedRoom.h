// Rooms for girls or for boys alone: those to change in at school, and the baths. The player is
// shown out of the others' in a friendly way, and nobody is brought there: see `WaitsOutside`.
#pragma once

#include "core/places/PlayerTrigger.h"

struct RoomForSome {
    const char* name;     // in the town's plan, also of the point before its door
    const char* doorstep; // whoever is brought along comes no further
    int sex;              // as the sign says
    const char* words;
};
inline constexpr RoomForSome kRoomsForSome[] = {
    {"ReservedRoom_Boys", "Doorstep_Boys", 0, "changingRoom.boys"},
    {"ReservedRoom_Girls", "Doorstep_Girls", 1, "changingRoom.girls"},
    {"ReservedRoom_Pine", "Doorstep_Pine", 0, "bath.men"},
    {"ReservedRoom_Plum", "Doorstep_Plum", 1, "bath.women"},
};

const RoomForSome* FindRoomForSome(Vec3 place, bool withDoorstep = false); // none: for everybody
bool IsOnDoorstep(Vec3 place);                                             // of one of them
bool IsFor(const RoomForSome& room, const Object& who);

class ReservedRoom : public ComponentOf<ReservedRoom, PlayerTrigger> {
public:
    RoomForSome Room;
    Ref<Object> Door; // in front of it

    void Entered(Object& player) override;
};

/*
 * Calls the car to a landing once the player has confirmed, and finds an upper landing close to a
 * given place. The landing only sets the car's goal; the car works both doors.
 */
#include "world/lift/EVdoor.h"

#include "core/choices/SentakuManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "world/doors/DoorOpen.h"
#include "world/lift/EV.h"

void EVdoor::Created() {
    DoorOutside = object->Get<DoorOpen>();
    DoorOutside->SetEnabled(false);
}

void EVdoor::EVcall() {
    ev->GotoStart(*this);
    // These arrows go by the floor, up at floor 1 and down elsewhere, while the car's own show
    // where it is heading.
    RefreshUpDownLight(Floor == 1, Floor != 1);
}

// Not while the car is on its way here, or stands open.
bool EVdoor::CanAct(const Object&) const {
    return ev->evDoorOutside != this && !(DoorOutside->Open && ev->doorOpen->Open);
}

void EVdoor::Act(Object&) {
    ShowSentakusi(*this, "エレベーターに乗る", {{"确认", &EVdoor::EVcall}, {"取消"}});
}

EVdoor* LandingUpstairs(Vec3 place) {
    constexpr float kStorey = 1.5f, kTower = 40; // metres
    const EV* lift = Game::Instance().world.FindFirst<EV>();
    if (!lift) return nullptr;
    for (const Ref<EVdoor>& door : lift->evDoors) {
        const Vec3 way = door->object->Position() - place;
        // The first match in the list wins, not the nearest. From a height of 3, a landing at 4
        // will do, but one at 5 is too far up.
        if (door->Floor > 1 && std::abs(way.y) < kStorey && Length(way) < kTower) return door.Get();
    }
    return nullptr;
}

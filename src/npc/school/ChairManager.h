// Whose chair is whose, in every room where there are lessons.
#pragma once

#include "characters/CharacterRecord.h"
#include "core/Manager.h"
#include "npc/Modes.h"

#include <map>

class SitObject;

class ChairManager : public ManagerOf<ChairManager> {
public:
    using List = std::vector<Ref<SitObject>>;
    std::map<Room, List> Chairs; // classrooms one after the other
    std::map<CharacterRecord::Club, List> ClubChairs;

    SitObject* IDCheck(int IDnum, Room room) const; // none in rooms without chairs of one's own
    // The same, or where the player sits there, another one of the class that nobody comes to.
    // `sitting`: where the pupil sits already, if anywhere.
    SitObject* ChairFor(int IDnum, Room room, const SitObject* sitting = nullptr) const;
    Room RoomOf(const SitObject& chair) const; // none: no chair of a lesson
};

// The chair of somebody who sits in a club.
class ChairSelect : public ComponentOf<ChairSelect> {
public:
    Ref<SitObject> ClubChair;
};

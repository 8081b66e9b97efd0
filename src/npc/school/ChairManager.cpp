/*
 * Turns a pupil's number into a chair: the number gives class and seat, and these the index in the
 * room's list. If the player sits on that chair, a classmate's that nobody needs is sought
 * instead.
 */
#include "npc/school/ChairManager.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "npc/school/StudentManager.h"

#include <algorithm>

namespace {

bool IsPlayerOn(const SitObject* seat) {
    const auto* system = SystemManager::Instance();
    const auto* sit = system && system->m_Character ? system->m_Character->Get<Sit>() : nullptr;
    return seat && sit && sit->m_Active && sit->m_SitObject == seat;
}

// The player comes back to their own desk, but has no other that they know.
bool IsFreeToday(int IDnum, Room room) {
    // In the classroom the player's chair is kept for them; in other rooms it may be given away.
    if (IDnum == System().m_CharacterStatus->ID) return room != Room::Classroom;
    const auto* school = StudentManager::Instance();
    return school && school->IsOnLeave(IDnum);
}

} // namespace

SitObject* ChairManager::IDCheck(int IDnum, Room room) const {
    const auto chairs = Chairs.find(room);
    const auto place = StudentManager::PlaceOf(IDnum);
    if (chairs == Chairs.end() || !place) return nullptr;
    // Only the classroom list holds every class in turn: were kPupils 20, class 2 and seat 3 would
    // give chair 43. Elsewhere the classes share the chairs by seat.
    const size_t before =
        room == Room::Classroom ? place->schoolClass * StudentManager::kPupils : 0;
    const size_t chair = before + place->seat;
    return chair < chairs->second.size() ? chairs->second[chair].Get() : nullptr;
}

SitObject* ChairManager::ChairFor(int IDnum, Room room, const SitObject* sitting) const {
    SitObject* own = IDCheck(IDnum, room);
    const bool isOther = IDnum != System().m_CharacterStatus->ID; // whoever is left has their own
    // Also returns when there is no own chair, so further down the number surely has a place.
    if (!(isOther && IsPlayerOn(own))) return own;
    constexpr int seats = StudentManager::kPupils;
    const int seat = int(StudentManager::PlaceOf(IDnum)->seat), first = IDnum - seat;
    // Goes once round the class without the own seat: with 20 pupils and seat 18, next come 19, 0
    // and 1.
    for (int i = 1; i < seats; ++i) {
        const int next = first + (seat + i) % seats;
        SitObject* chair = IsFreeToday(next, room) ? IDCheck(next, room) : nullptr;
        // The chair the pupil is on already need not pass CanSit, so they can keep it.
        if (chair && (chair == sitting || chair->CanSit())) return chair;
    }
    return own;
}

Room ChairManager::RoomOf(const SitObject& chair) const {
    for (const auto& [room, chairs] : Chairs)
        if (std::ranges::count(chairs, &chair, &Ref<SitObject>::Get)) return room;
    return Room::None;
}

#include "npc/school/ChairManager.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "npc/school/StudentManager.h"

#include <algorithm>

namespace {

constexpr int kLastPupil = 96;

bool IsPlayerOn(const SitObject* seat) {
    const auto* system = SystemManager::Instance();
    const auto* sit = system && system->m_Character ? system->m_Character->Get<Sit>() : nullptr;
    return seat && sit && sit->m_Active && sit->m_SitObject == seat;
}

// The player comes back to their own desk, but has no other that they know.
bool IsFreeToday(int IDnum, Room room) {
    if (IDnum == System().m_CharacterStatus->ID) return room != Room::Classroom;
    const auto* school = StudentManager::Instance();
    return school && school->IsOnLeave(IDnum);
}

} // namespace

int ChairManager::GetID(int IDnum) {
    return IDnum >= 1 && IDnum <= kLastPupil ? (IDnum - 1) % kSeats : IDnum;
}

SitObject* ChairManager::IDCheck(int IDnum, Room room) const {
    const auto chairs = Chairs.find(room);
    if (chairs == Chairs.end()) return nullptr;
    const auto chair = size_t(room == Room::Classroom ? IDnum - 1 : GetID(IDnum));
    return chair < chairs->second.size() ? chairs->second[chair].Get() : nullptr;
}

SitObject* ChairManager::ChairFor(int IDnum, Room room, const SitObject* sitting) const {
    SitObject* own = IDCheck(IDnum, room);
    const int place = GetID(IDnum), first = IDnum - place;
    const bool isOther = IDnum != System().m_CharacterStatus->ID; // whoever is left has their own
    if (!(isOther && IsPlayerOn(own)) || place >= kSeats) return own;
    for (int i = 1; i < kSeats; ++i) {
        const int next = first + (place + i) % kSeats;
        SitObject* chair = IsFreeToday(next, room) ? IDCheck(next, room) : nullptr;
        if (chair && (chair == sitting || chair->CanSit())) return chair;
    }
    return own;
}

Room ChairManager::RoomOf(const SitObject& chair) const {
    for (const auto& [room, chairs] : Chairs)
        if (std::ranges::count(chairs, &chair, &Ref<SitObject>::Get)) return room;
    return Room::None;
}

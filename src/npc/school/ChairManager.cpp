#include "npc/school/ChairManager.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"

namespace {

constexpr int kLastPupil = 96;

bool IsPlayerOn(const SitObject* seat) {
    const auto* system = SystemManager::Instance();
    const auto* sit = system && system->m_Character ? system->m_Character->Get<Sit>() : nullptr;
    return seat && sit && sit->m_Active && sit->m_SitObject == seat;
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
    if (!IsPlayerOn(own)) return own;
    const int place = GetID(IDnum), first = IDnum - place;
    if (place >= kSeats) return own;
    // First the player's, which nobody else is on the way to.
    const int player = System().m_CharacterStatus->ID - first;
    std::vector<int> places;
    if (player >= 0 && player < kSeats) places.push_back(player);
    for (int i = 0; i < kSeats; ++i) places.push_back((place + i) % kSeats);
    for (const int next : places) {
        SitObject* chair = IDCheck(first + next, room);
        if (chair && (chair == sitting || chair->CanSit())) return chair;
    }
    return own;
}

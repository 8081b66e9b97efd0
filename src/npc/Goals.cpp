// Modes that lead somewhere: home, or to a seat.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Seats.h"
#include "npc/school/ChairManager.h"

namespace {

struct RoomWord {
    std::string_view word; // of a job's title
    Room room;
};

// The last one that the title holds counts.
constexpr RoomWord kRoomWords[] = {
    {"Kateika", Room::Kateika}, {"Rika", Room::Rika},           {"Bijut", Room::Bijutsu},
    {"PC", Room::PC},           {"Ongaku", Room::Ongaku},       {"Tosyo", Room::Tosyo},
    {"Seitokai", Room::Tosyo},  {"Classroom", Room::Classroom}, {"Kyoshitsu", Room::Classroom},
};

} // namespace

Room RoomIn(std::string_view title, Room otherwise) {
    for (const auto& [word, room] : kRoomWords)
        if (title.find(word) != title.npos) otherwise = room;
    return otherwise;
}

void CharacterAI::GetRoomFromAITitle(std::string_view str) { isRoom = RoomIn(str, isRoom); }

void CharacterAI::GoSit(SitObject* seat) {
    if (!seat) return;
    SetRoute(*seat->object);
    ChangeMoveMode(MoveMode::Goto);
    SitEventObj = seat;
    nextActionMode = ActionMode::Sit;
    isPatrolMode = PatrolMode::NavMesh;
    Patrol = true;
}

void CharacterAI::SitMySeat() {
    if (!m_MySeat && m_CharacterStatus) m_MySeat = m_CharacterStatus->MySeat;
    GoSit(m_MySeat.Get());
}

void CharacterAI::SitClubSeat() {
    if (const auto* chair = object->Get<ChairSelect>()) GoSit(chair->ClubChair.Get());
}

// An entry whose title names no room is done in that of the one before.
void CharacterAI::SitSeatAuto(bool Instant) {
    GetRoomFromAITitle(AItitle);
    const auto* chairs = ChairManager::Instance();
    if (!chairs || !m_CharacterStatus) return;
    SitObject* seat = chairs->IDCheck(m_CharacterStatus->ID, isRoom);
    if (!seat) return;
    if (isRoom == Room::Classroom) m_MySeat = seat;
    const SitObject* sitting = m_Sit && m_Sit->m_Active ? m_Sit->m_SitObject.Get() : nullptr;
    seat = chairs->ChairFor(m_CharacterStatus->ID, isRoom, sitting);
    if (!Instant) return GoSit(seat);
    MoveWithNavMesh(seat->object->Position());
    TakeSeat(*this, seat);
}

void CharacterAI::GotoHome() {
    Object* home = m_CharacterStatus ? m_CharacterStatus->HomePoint.Get() : nullptr;
    if (!home) return;
    SetRoute(*home);
    ChangeMoveMode(MoveMode::Goto);
    isPatrolMode = PatrolMode::NavMesh;
    Patrol = true;
}

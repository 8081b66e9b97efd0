// Modes that lead somewhere: home, or to a seat.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Seats.h"
#include "npc/actions/Steps.h"
#include "npc/school/ChairManager.h"
#include "world/lift/EVdoor.h"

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

// Scans all seats and keeps the closest free one with ObakeKanokePose. Of two equally far the
// first found stays, and null comes back if none is free.
SitObject* NearestCoffin(Vec3 from) {
    SitObject* nearest = nullptr;
    const auto away = [&](const SitObject& seat) {
        return Distance(seat.object->Position(), from);
    };
    for (SitObject* seat : Game::Instance().world.FindAll<SitObject>())
        if (seat->ObakeKanokePose && seat->CanSit() && (!nearest || away(*seat) < away(*nearest)))
            nearest = seat;
    return nearest;
}

} // namespace

// Goes through the whole table without stopping, so later rows win: "PC_Kyoshitsu" first gives PC,
// then Classroom. The search minds upper and lower case.
Room RoomIn(std::string_view title, Room otherwise) {
    for (const auto& [word, room] : kRoomWords)
        if (title.find(word) != title.npos) otherwise = room;
    return otherwise;
}

void CharacterAI::GetRoomFromAITitle(std::string_view str) { isRoom = RoomIn(str, isRoom); }

// Without a seat the present way stays untouched.
void CharacterAI::GoSit(SitObject* seat) {
    if (!seat) return;
    SetRoute(*seat->object);
    ChangeMoveMode(MoveMode::Goto);
    // RememberSeat reads this together with nextActionMode to find a seat that was not reached
    // yet, so the two belong together.
    SitEventObj = seat;
    nextActionMode = ActionMode::Sit;
    isPatrolMode = PatrolMode::NavMesh;
    Patrol = true;
}

// An entry whose title names no room is done in that of the one before.
SitObject* CharacterAI::SeatInRoom() {
    // Has to come first: both lookups below go by isRoom.
    GetRoomFromAITitle(AItitle);
    const auto* chairs = ChairManager::Instance();
    if (!chairs || !m_CharacterStatus) return nullptr;
    SitObject* seat = chairs->IDCheck(m_CharacterStatus->ID, isRoom);
    // Kept for SitMySeat, which SeatOf answers from m_MySeat. Seats in other rooms are not kept.
    if (seat && isRoom == Room::Classroom) m_MySeat = seat;
    const SitObject* sitting = m_Sit && m_Sit->m_Active ? m_Sit->m_SitObject.Get() : nullptr;
    // The seat from IDCheck decides whether there is one at all; the chair to use comes from
    // ChairFor, which is also told where somebody sits now.
    return seat ? chairs->ChairFor(m_CharacterStatus->ID, isRoom, sitting) : nullptr;
}

// Null for a mode that leads to no seat, as well as for a seat that cannot be found.
SitObject* CharacterAI::SeatOf(MoveMode mode) {
    if (mode == MoveMode::GotoSeatAuto) return SeatInRoom();
    if (mode == MoveMode::Obake_Kanoke) return NearestCoffin(object->Position());
    if (mode == MoveMode::SitClubSeat) {
        const auto* chair = object->Get<ChairSelect>();
        return chair ? chair->ClubChair.Get() : nullptr;
    }
    if (mode != MoveMode::SitMySeat) return nullptr;
    // Fetched from the status just while none is known, so a classroom seat found by SeatInRoom
    // goes first.
    if (!m_MySeat && m_CharacterStatus) m_MySeat = m_CharacterStatus->MySeat;
    return m_MySeat.Get();
}

void CharacterAI::SitSeatAuto(bool Instant) {
    SitObject* seat = SeatInRoom();
    // Both take null and then do nothing, so a room without a seat needs no check here.
    Instant ? SitAtOnce(seat) : GoSit(seat);
}

void CharacterAI::SitAtOnce(SitObject* seat) {
    if (!seat) return;
    // True also for somebody who stands but whose Sit still names another seat. It is false
    // without a Sit.
    const bool isOther = m_Sit && m_Sit->m_SitObject != seat;
    if (isOther) m_Sit->StopAbility(true); // of the last lesson
    // Whoever sits there already stays in place: nothing else would put them back out of sight.
    if (isOther || !m_Sit || !m_Sit->SatOnFlag) MoveWithNavMesh(seat->object->Position());
    TakeSeat(*this, seat);
}

void CharacterAI::GotoHome() {
    Object* home = m_CharacterStatus ? m_CharacterStatus->HomePoint.Get() : nullptr;
    if (!home) return;
    EVdoor* lift = LandingUpstairs(object->Position());
    // If LandingUpstairs gives a lift door, the route ends there instead of at home.
    SetRoute(lift ? *lift->object : *home);
    ChangeMoveMode(MoveMode::Goto);
    isPatrolMode = PatrolMode::NavMesh;
    Patrol = true;
    GreetAfterSchool(*this);
}

// Trophies of who takes a seat in the right place.
#include "actions/GenericAction.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/school/InClass.h"
#include "npc/school/StudentManager.h"

#include <algorithm>

namespace {

using enum Trophy::ID;

constexpr float kBeside = 4.5f; // metres

// Teachers, by their numbers.
constexpr int kHomeEconomics = 116, kComputers = 118;
constexpr std::pair<int, Trophy::ID> kLessons[] = {{112, Jugyou_Kokugo}, {113, Jugyou_Eigo}};

// Won by a seat in the volume of the trophy's name.
constexpr Trophy::ID kRides[] = {Yuenchi_CoffeeCup, Yuenchi_Kanransya, Yuenchi_SwanBoat,
                                 Yuenchi_FreeFall, Yuenchi_Teddy};
// Won by a seat whose object bears exactly the trophy's name, wherever it stands.
constexpr Trophy::ID kHaunted[] = {ObakeIsu, ObakeKagami, ObakeKanoke, ObakeMokuba};

// None while that teacher does not teach.
const Object* Teaching(int id) {
    const auto* school = StudentManager::Instance();
    if (!school) return nullptr;
    // The first teacher with this number decides: if that one does not teach now, the answer is
    // null and the search ends.
    for (const Ref<Object>& teacher : school->Teachers)
        if (teacher && teacher->Get<CharacterStatus>()->ID == id)
            return Teaches(*teacher) ? teacher.Get() : nullptr;
    return nullptr;
}

bool IsSeen(const Object& who) {
    const Ref<IsRendered>& body = who.Get<CharacterAI>()->m_IsRendered;
    // Somebody without a body counts as unseen.
    return body && body->_isRendered;
}

bool IsAtComputer(const Object& player) {
    const auto* action = player.Get<GenericAction>();
    return action && action->m_Active && action->type == ActionType::PC;
}

} // namespace

void TrophyManager::CheckSeat() {
    const Ref<Object>& player = System().m_Character;
    const auto* sit = player ? player->Get<Sit>() : nullptr;
    // The schedule calls this again while the player stays seated, so the same trophy is reported
    // many times; MissionClear lets only the first report count.
    if (sit && sit->SatOnFlag && sit->isPlayersChoice && sit->m_SitObject &&
        sit->m_SitObject->TrophySitCheck)
        SitAreaCheckAll(*sit->m_SitObject);
}

void TrophyManager::SitAreaCheckAll(const SitObject& obj) {
    const Vec3 seat = obj.object->Position();
    // Lessons are looked at only inside the school; the rides and haunted seats below are tested
    // at every place.
    if (System().places->m_CharaPlace == PlaceID::SchoolIn) CheckLessons(seat);
    for (const Trophy::ID ride : kRides)
        if (IsIn(NameOf(ride), seat)) MissionClear(ride);
    // Part of the name is enough here, so "coaster2" counts as well, unlike the haunted seats,
    // whose names have to match in full.
    if (obj.object->name.find("coaster") != std::string::npos) MissionClear(Yuenchi_JetCoaster);
    for (const Trophy::ID haunted : kHaunted)
        if (obj.object->name == NameOf(haunted)) MissionClear(haunted);
}

// Each kind of lesson has its own test. Those in kLessons need a teacher who is seen and a seat in
// their class. Cooking needs teacher and seat in the same volume, seen or not. Computers need the
// player to be busy at a PC, with the teacher either seen or nearer than 4.5 metres.
void TrophyManager::CheckLessons(Vec3 seat) {
    for (const auto& [id, trophy] : kLessons)
        if (const Object* teacher = Teaching(id);
            teacher && IsSeen(*teacher) && IsInClassOf(*teacher, seat))
            MissionClear(trophy);
    const Object* cook = Teaching(kHomeEconomics);
    const auto isInKitchen = [](Vec3 at) { return IsIn(NameOf(Jugyou_Kateika_Ankou), at); };
    if (cook && isInKitchen(cook->Position()) && isInKitchen(seat))
        MissionClear(Jugyou_Kateika_Ankou);
    const Object* guide = Teaching(kComputers);
    // CheckSeat has already found a player here, so m_Character can be dereferenced.
    if (guide && IsAtComputer(*System().m_Character) &&
        (IsSeen(*guide) || Distance(guide->Position(), seat) < kBeside))
        MissionClear(Jugyou_PC);
}

/*
 * Finds chairs and beds for characters and seats them. Both searches run through one helper, which
 * offers each collider in a sphere to a filter and keeps the accepted place nearest to the player.
 * The search for a chair first gathers those that other pupils need, so that its filter can refuse
 * them. TakeSeat remembers the seat it was given, and SeatOfJob falls back on that memory when it
 * finds no chair of one's own.
 */
#include "npc/actions/Seats.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "actions/SleepTrigger.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"
#include "npc/school/ChairManager.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"

namespace {

constexpr float kSameFloor = 1.5f; // metres up or down

// The filter gets the object that was hit and returns the place it stands for, or null to refuse
// it. Distance counts from the player, not from the middle of the sphere. Of places 4, 2 and 2
// metres away the second wins, since an equal one does not replace it. Null if none is accepted.
template <class T, class F>
T* NearestToPlayer(Vec3 middle, float radius, const Query& query, F offer) {
    T* nearest = nullptr;
    float distance = 0;
    for (const Collider* hit : Game::Instance().physics.OverlapSphere(middle, radius, query)) {
        T* place = offer(*hit->object);
        const float its = place ? System().GetDistancePlayer(place->object->Position()) : 0;
        if (!place || (nearest && its >= distance)) continue;
        nearest = place;
        distance = its;
    }
    return nearest;
}

// Null for nobody, and for someone whose ability to sit is not active, whatever seat it still
// refers to.
const SitObject* SeatOf(const Object* who) {
    const auto* sit = who ? who->Get<Sit>() : nullptr;
    return sit && sit->m_Active ? sit->m_SitObject.Get() : nullptr;
}

// Who goes along has a chair where their leader sits in class, whatever their own day is at. Once
// they sit on another one there, theirs is free.
const SitObject* ChairNeededBy(const CharacterAI& ai) {
    // Needs a ChairManager; ChairsOfOthers returns before it gets here if there is none.
    const ChairManager& chairs = *ChairManager::Instance();
    const SitObject *leaders = SeatOf(ai.DefendCharacter.Get()), *seat = SeatOf(ai.object.Get());
    const Room lesson = leaders ? chairs.RoomOf(*leaders) : Room::None;
    const Room room = lesson == Room::None ? RoomIn(ai.AItitle, Room::None) : lesson;
    const bool hasAnother = seat && lesson != Room::None && chairs.RoomOf(*seat) == lesson;
    return hasAnother ? seat : chairs.ChairFor(ai.m_CharacterStatus->ID, room);
}

} // namespace

void TakeSeat(CharacterAI& ai, SitObject* seat) {
    // Stored before the test, so a call with null makes the character forget its last seat.
    ai.m_SittingSeat = seat;
    if (!seat) return;
    ai.m_Sit->SetSitObject(seat);
    ai.m_Sit->StartAbility();
    if (!DressesByTheHour(ai)) return; // the player looks after the bag
    if (seat == ai.m_CharacterStatus->MySeat)
        KabanOku(ai);
    else if (ai.isMoveMode != MoveMode::Defend) // companions soon go on
        PutBagBeside(ai, *seat);
}

bool SitsOnSpareChair(const CharacterAI& ai) {
    const auto* chairs = ChairManager::Instance();
    const SitObject* seat = ai.m_Sit->m_Active ? ai.m_Sit->m_SitObject.Get() : nullptr;
    if (!chairs || !seat) return false;
    const SitObject* own = chairs->ChairFor(ai.m_CharacterStatus->ID, ai.isRoom, seat);
    // Sitting in another room than that of the job does not count, nor does having no chair of
    // one's own.
    return own && own != seat && chairs->RoomOf(*seat) == ai.isRoom;
}

SitObject* SeatOfJob(const CharacterAI& ai) {
    const auto* chairs = ChairManager::Instance();
    // m_MySeat is asked only where there is no ChairManager. With one, a missing chair leads
    // straight to the seat last taken.
    SitObject* own =
        chairs ? chairs->ChairFor(ai.m_CharacterStatus->ID, ai.isRoom) : ai.m_MySeat.Get();
    return own ? own : ai.m_SittingSeat.Get();
}

std::vector<const SitObject*> ChairsOfOthers(const CharacterAI& ai) {
    std::vector<const SitObject*> theirs;
    const auto* school = StudentManager::Instance();
    const auto* chairs = ChairManager::Instance();
    if (!school || !chairs) return theirs;
    std::vector<Object*> pupils = school->Pupils();
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played) pupils.push_back(played.Get());
    // This may be null, as may the chairs added below. That does no harm, because SitSearchCol
    // looks up only seats that exist; duplicates do not matter either.
    theirs.push_back(System().m_CharacterStatus->MySeat.Get()); // at any hour
    for (const Object* pupil : pupils) {
        const auto* mind = pupil->Get<CharacterAI>();
        // The one who is searching is left out, or their own chair would count as taken.
        if (!mind || mind == &ai || !pupil->IsActive()) continue;
        theirs.push_back(ChairNeededBy(*mind));
        if (const auto* club = pupil->Get<ChairSelect>()) theirs.push_back(club->ClubChair.Get());
    }
    return theirs;
}

SitObject* SitSearchCol(const CharacterAI& ai, const Object& trm, float radius) {
    const float height = ai.object->Position().y;
    // Gathered once for the whole search, not anew for each collider.
    const std::vector<const SitObject*> taken = ChairsOfOthers(ai);
    return NearestToPlayer<SitObject>(
        trm.Position() + Vec3{0, 1, 0}, radius, {.mask = Layer::Bit(Layer::Sit)},
        [&](const Object& found) -> SitObject* {
            auto* seat = found.Get<SitObject>();
            // The sphere can reach into another storey. Height is compared with the searcher's
            // own, not with that of trm: from y = 4, seats between 2.5 and 5.5 will do.
            const bool isNear = std::abs(found.Position().y - height) <= kSameFloor;
            if (!seat || !seat->WelcomesGuests() || !isNear || std::ranges::count(taken, seat))
                return nullptr;
            // The room is that of trm, around which the search runs, and not that of the searcher.
            return seat->IsInRoomWith(trm.Position()) ? seat : nullptr;
        });
}

// One finds a bed by the ground beside it. An ambulance's is for whoever is brought there.
SleepObject* SleepSearchCol(const Object& trm, float radius,
                            const std::function<bool(const SleepObject&)>& suits) {
    return NearestToPlayer<SleepObject>(
        trm.Position(), radius, {.triggers = true}, [&](const Object& found) -> SleepObject* {
            // The collider belongs to the ground beside the bed, which only refers to it. Distance
            // to the player is then measured from the bed itself.
            const auto* bedside = found.Get<SleepTrigger>();
            const bool isBed = bedside && !bedside->IsStretcher;
            SleepObject* bed = isBed ? bedside->m_SleepObject.Get() : nullptr;
            // suits comes last, so it is asked only about beds that exist and have nobody in them.
            return bed && bed->SleepCnt == 0 && suits(*bed) ? bed : nullptr;
        });
}

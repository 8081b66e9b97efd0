#include "npc/school/OwnClothes.h"

#include "actions/Unplayed.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/Leisure.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"
#include "npc/following/Duties.h"

#include <algorithm>

namespace {

// All others do for the whole school.
constexpr struct {
    Cloth cloth;
    std::string_view place;
} kPlaces[] = {{Cloth::Swim, "Clothes_Pool"},
               {Cloth::Ballet, "Clothes_Gym"},
               {Cloth::Yukata, "ChangingRoom_Bath"}};

const auto* PlaceOf(Cloth cloth) {
    return std::ranges::find(kPlaces, cloth, [](const auto& row) { return row.cloth; });
}

bool BelongsTo(Vec3 place, Cloth cloth) {
    const auto* const its = PlaceOf(cloth);
    return its == std::end(kPlaces) ? IsAtSchool(place) : IsIn(its->place, place);
}

// What the player has put on somebody stays on for days, but nobody sits in class in swimwear.
void LeaveSwimwear(CharacterAI& who) {
    const bool isChanged = who.isClothChanged && !who.IsPlayed();
    if (isChanged && PlaceOf(who.isClothType) != std::end(kPlaces)) who.ResetCloth(false);
}

// Or there, since the bell; not while it still does what the player has left it to.
bool IsOnWayToClass(const CharacterAI& who) {
    return !who.IsPlayed() && !who.object->Get<Unplayed>() && HasToBeElsewhere(who) &&
           IsAtSchool(who.object->Position());
}

} // namespace

bool DressesByTheHour(const CharacterAI& who) { return !PlayedNumber(who.m_CharacterStatus->ID); }

void GetReadyForSchool(CharacterAI& pupil) {
    if (!DressesByTheHour(pupil)) return LeaveSwimwear(pupil);
    GiveSchoolBag(pupil);
    WearOwnClothes(pupil);
}

void WearOwnClothes(CharacterAI& who) {
    if (!DressesByTheHour(who)) return void(who.isClothOfPlace && who.ResetCloth(false));
    constexpr int sunday = 0;
    const CharacterStatus& status = *who.m_CharacterStatus;
    if (status.ClassRoom > 0 && System().clock->week() == sunday)
        who.ChangeCloth(LeisureClothOf(status), false);
    else
        who.ResetCloth(false);
}

void TakeOff(CharacterAI& who) {
    DressesByTheHour(who) ? WearOwnClothes(who) : void(who.ResetCloth(false));
}

void WearHere(CharacterAI& who, Cloth cloth) {
    if (TownMap::Instance() && !BelongsTo(who.object->Position(), cloth)) return;
    who.isClothOfPlace |= who.ChangeCloth(cloth, false);
}

void LeaveClothesThere(CharacterAI& who) {
    const bool hasToLeave = who.isClothOfPlace || (who.isClothChanged && IsOnWayToClass(who));
    if (hasToLeave && !BelongsTo(who.object->Position(), who.isClothType)) TakeOff(who);
}

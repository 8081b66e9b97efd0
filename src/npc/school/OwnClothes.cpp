/*
 * Settles what characters wear once no place dictates it, and changes them back after one has. Two
 * fields of the character carry the state: the cloth picked for it, and whether what it wears was
 * put on by a place. For those whom one can play the choice is also kept in the live looks, and
 * read back from there.
 */
#include "npc/school/OwnClothes.h"

#include "characters/CharacterStatus.h"
#include "characters/clothes/Leisure.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"
#include "npc/homes/Bedrooms.h"
#include "world/water/Water.h"

#include <algorithm>
#include <utility>

namespace {

// All others do for the whole school.
constexpr struct {
    Cloth cloth;
    std::string_view place;
} kPlaces[] = {{Cloth::Swim, "Clothes_Swim"},
               {Cloth::Ballet, "Clothes_Gym"},
               {Cloth::Yukata, "ChangingRoom_Bath"}};

// The end of the table stands for a cloth without a row, so compare before using the result.
const auto* PlaceOf(Cloth cloth) {
    return std::ranges::find(kPlaces, cloth, [](const auto& row) { return row.cloth; });
}

bool BelongsTo(Vec3 place, Cloth cloth) {
    const auto* const its = PlaceOf(cloth);
    return its == std::end(kPlaces) ? IsAtSchool(place) : IsIn(its->place, place);
}

bool IsInWater(const Object& who) {
    constexpr Vec3 kKnees{0, 0.4f, 0};
    // Water is looked for 0.4 metres up, so standing in shallower water does not count.
    return Water::At(who.Position() + kKnees);
}

} // namespace

// What counts is having a number among the playable ones, not being played at the moment.
bool DressesByTheHour(const CharacterAI& who) { return !PlayedNumber(who.m_CharacterStatus->ID); }

std::optional<Cloth> UsualClothes(const CharacterAI& who) {
    constexpr int sunday = 0;
    const auto* town = SystemManager::Instance();
    const CharacterStatus& status = *who.m_CharacterStatus;
    const bool isFree =
        DressesByTheHour(who) && status.ClassRoom > 0 && town && town->clock->week() == sunday;
    return isFree ? std::optional(LeisureClothOf(status)) : std::nullopt;
}

// Just notes the choice and puts nothing on. In the looks, kOwn stands for no choice;
// WearOwnClothes translates it back.
void PickClothes(CharacterAI& who, std::optional<Cloth> cloth) {
    who.PickedCloth = cloth;
    who.isClothOfPlace = false;
    if (const auto chara = PlayedNumber(who.m_CharacterStatus->ID))
        CharaLooks::Live()[size_t(*chara)].Worn = cloth ? int(*cloth) : CharaLook::kOwn;
}

bool WearOwnClothes(CharacterAI& who) {
    const auto chara = PlayedNumber(who.m_CharacterStatus->ID);
    const int picked = chara ? CharaLooks::Live()[size_t(*chara)].Worn : CharaLook::kOwn;
    // For those who dress by the hour a pick ends here; a playable one's lives on in the looks.
    who.PickedCloth = {};
    who.isClothOfPlace = false;
    return who.Wear(picked == CharaLook::kOwn ? UsualClothes(who) : std::optional(Cloth(picked)));
}

bool KeepsPickedClothes(const CharacterAI& who) {
    return DressesByTheHour(who) && who.PickedCloth && !who.isClothOfPlace;
}

void GetReadyForSchool(CharacterAI& pupil) {
    // The played one changes only out of a place's clothes, and not in the water.
    if (pupil.IsPlayed() && (!pupil.isClothOfPlace || IsInWater(*pupil.object))) return;
    if (DressesByTheHour(pupil)) GiveSchoolBag(pupil);
    WearOwnClothes(pupil);
}

void DressForToday(CharacterAI& who) {
    const bool isOwn = DressesByTheHour(who) && !who.PickedCloth && !who.isClothOfPlace;
    if (isOwn && who.m_CharacterAI_Time && !IsBedtime(*who.object)) WearOwnClothes(who);
}

void WearHere(CharacterAI& who, Cloth cloth) {
    if (TownMap::Instance() && !BelongsTo(who.object->Position(), cloth)) return;
    // With |= an earlier mark stays even if Wear returns false.
    who.isClothOfPlace |= who.Wear(cloth);
}

void LeaveClothesHere(CharacterAI& who) {
    // The mark has to be cleared first: KeepsPickedClothes is false while it is set, and the pick
    // would be lost to WearOwnClothes.
    if (!std::exchange(who.isClothOfPlace, false)) return;
    KeepsPickedClothes(who) ? who.Wear(who.PickedCloth) : WearOwnClothes(who);
}

void LeaveClothesThere(CharacterAI& who) {
    if (!BelongsTo(who.object->Position(), who.isClothType)) LeaveClothesHere(who);
}

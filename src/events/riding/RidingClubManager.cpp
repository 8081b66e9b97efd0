/*
 * Brings the club's horses to the school grounds for the afternoon and takes them away again,
 * though not from under a rider. SearchHorse offers one that is free, from the same list that
 * CharacterShow fills and CharacterHide empties.
 */
#include "events/riding/RidingClubManager.h"

#include "characters/People.h"
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/time/Routines.h"
#include "events/riding/CarriesPupils.h"
#include "vehicles/horses/RideableObject.h"

namespace {

constexpr TimedEvent::Plan kClub{.slot = FrameSchedule::Slot::RidingClub,
                                 .hours = {At(15), At(17, 30)}};

bool IsRidden(const Ref<Object>& horse) { return horse && horse->Get<RideableObject>()->isRiding; }

} // namespace

const TimedEvent::Plan& RidingClubManager::ItsPlan() const { return kClub; }

// They come while nobody is on the grounds to see it.
bool RidingClubManager::IsPlayerThere() const {
    return System().places->m_CharaPlace != PlaceID::SchoolOut;
}

// Passes over horses that have vanished; null when none is free.
RideableObject* RidingClubManager::SearchHorse() const {
    const auto free = std::ranges::find_if(
        HorseS, [](const Ref<Object>& horse) { return horse && !IsRidden(horse); });
    return free == HorseS.end() ? nullptr : (*free)->Get<RideableObject>();
}

Routine RidingClubManager::CharacterShow() {
    for (int i = 0; i < MaxHorse; ++i) {
        // Point_Horse needs at least MaxHorse places, as the index is not checked.
        const Object& place = *Point_Horse[size_t(i)];
        Object& horse = AddCharacter(*object, HorseFilePath, place.Position(), place.Angles().y);
        horse.Add<CarriesPupils>().Rounds = Rounds;
        HorseS.emplace_back(horse);
        co_await Seconds(1);
    }
}

bool RidingClubManager::CharacterHide() {
    // Of three horses with one ridden, two go and the answer is false; the third stays listed
    // until a later call finds it without a rider.
    std::erase_if(HorseS, [](const Ref<Object>& horse) {
        if (IsRidden(horse)) return false;
        if (horse) horse->Destroy();
        return true;
    });
    return HorseS.empty() || IsDueAgain();
}

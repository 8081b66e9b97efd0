/*
 * Finds what a character is doing by cross-casting its active abilities to Situation, then puts
 * the question to those. Yes-or-no questions need one that agrees, while companions get the first
 * seats that anybody names.
 */
#include "actions/Situation.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "kit/characters/abilities/Ability.h"

#include <algorithm>

void Situation::ViewChanges(const Object& character) {
    const auto* system = SystemManager::Instance();
    if (system && system->m_Character == &character) system->cameras->CameraStateReset();
}

std::vector<Situation*> SituationsOf(const Object& character) {
    std::vector<Situation*> found;
    for (const auto& component : character.Components()) {
        auto* ability = As<Ability>(*component);
        if (!ability || !ability->m_Active) continue; // hardly any is
        if (auto* situation = dynamic_cast<Situation*>(ability)) found.push_back(situation);
    }
    return found;
}

bool IsAway(const Object& character) {
    return std::ranges::any_of(SituationsOf(character), &Situation::IsAway);
}

bool IsAtRest(const Object& character) {
    return std::ranges::any_of(SituationsOf(character), &Situation::IsAtRest);
}

void GetUp(const Object& character) {
    // The list is complete before the first one stops, so abilities that turn inactive on the way
    // do not disturb the loop.
    for (Situation* each : SituationsOf(character))
        if (each->IsAtRest() || each->IsAway()) dynamic_cast<Ability&>(*each).StopAbility(true);
}

SitObject* SeatsForCompanions(const Object& character) {
    for (const Situation* each : SituationsOf(character))
        if (SitObject* seats = each->SeatsForCompanions()) return seats;
    return nullptr;
}

void TellPlayerLeaves(const Object& character) {
    // Goes past SituationsOf, so that inactive abilities hear it as well: Sleep, for one, drops an
    // offered bed just while it is not active.
    for (Ability* ability : character.GetAll<Ability>())
        if (auto* situation = dynamic_cast<Situation*>(ability)) situation->PlayerLeaves();
}

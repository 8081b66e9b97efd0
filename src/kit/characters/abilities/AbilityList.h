// What a character can do, and who may start beside whom. The earlier ones go first.
#pragma once

#include "engine/objects/Object.h"

#include <functional>

class Ability;
class Fall;

class AbilityList {
public:
    std::vector<Ref<Ability>> m_Abilities;
    Ref<Fall> m_Fall;

    // Abilities on the object are listed by themselves.
    void List(Ability& ability);
    void SwapAbilities(Ability& a, Ability& b); // their places
    // Whether every active one agrees: AllLet(&Ability::CanUseItem).
    bool AllLet(const std::function<bool(Ability&)>& answer) const;

    // False if the rules are against it: an active ability that goes first, or says no.
    bool CanStart(Ability& ability) const;
    bool TryStartAbility(Ability& ability);
    void TryStopAbility(Ability& ability);
    void TryStopAllAbilities(bool force = false);
    void MakeWayFor(const Ability& ability); // ends all that cannot run beside it

    // A button went down or up. Abilities that share one take turns: the press ends the active one,
    // else it starts the first that can. True if somebody took it.
    bool PressAbilityButton(std::string_view button, bool isDouble = false);
    void ReleaseAbilityButton(std::string_view button);
    void HidePrompts();                                 // until an ability can start again
    bool HasPromptBefore(const Ability& ability) const; // for the same button

protected:
    bool UpdateAbilities(); // each step. False if one of them replaces all other movement

private:
    template <class F> void ForEach(F use) const;
    static bool GoesFirst(const Ability& active, const Ability& other);
};

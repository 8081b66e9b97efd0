/*
 * Keeps a character's abilities in order and decides which of them may run together. Each step
 * UpdateAbilities updates them all, ends or moves the active ones and tries the automatic ones;
 * presses come in through PressAbilityButton. Both ways lead to TryStartAbility, which asks
 * CanStart, then warns and stops the others before the new one starts. The order counts: m_Index
 * must stay equal to the place in m_Abilities, since priority and swapping go by it.
 */
#include "kit/characters/abilities/AbilityList.h"

#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/abilities/Fall.h"

#include <algorithm>

namespace {

// A press of the button does that before all else.
Ability* EndedBy(std::string_view button, const std::vector<Ref<Ability>>& abilities) {
    const auto active = std::ranges::find_if(abilities, [&](const Ref<Ability>& one) {
        return one && one->m_Active && one->m_InputName == button &&
               one->m_StopType == AbilityStopType::ButtonToggle;
    });
    return active == abilities.end() ? nullptr : active->Get();
}

} // namespace

// Meanwhile they may change the list.
template <class F> void AbilityList::ForEach(F use) const {
    // An ability listed during the loop waits for the next call, and a Ref that is empty when its
    // turn comes is skipped.
    const std::vector<Ref<Ability>> abilities = m_Abilities;
    for (const Ref<Ability>& ability : abilities)
        if (ability) use(*ability);
}

void AbilityList::List(Ability& ability) {
    // A second entry for the same ability would be updated twice a step, and m_Index could match
    // only one of them.
    if (std::ranges::find(m_Abilities, &ability, &Ref<Ability>::Get) != m_Abilities.end()) return;
    // Set before the push, when the size is still the place it will get: after three others it
    // gets 3.
    ability.m_Index = int(m_Abilities.size());
    ability.FindBody();
    m_Abilities.push_back(ability);
    if (auto* fall = As<Fall>(ability)) m_Fall = fall;
}

void AbilityList::SwapAbilities(Ability& a, Ability& b) {
    // Both must be in this list, as their indices are used unchecked. Places and indices change
    // together, or GoesFirst would compare stale numbers.
    std::swap(m_Abilities[size_t(a.m_Index)], m_Abilities[size_t(b.m_Index)]);
    std::swap(a.m_Index, b.m_Index);
}

bool AbilityList::AllLet(const std::function<bool(Ability&)>& answer) const {
    // Those that are not active have no say, so with none active the answer is true.
    return std::ranges::all_of(m_Abilities, [&](const Ref<Ability>& ability) {
        return !ability || !ability->m_Active || answer(*ability);
    });
}

bool AbilityList::GoesFirst(const Ability& active, const Ability& other) {
    // An active 2 keeps out a 5, unless one of them is concurrent or the 5 ignores priority. An
    // active 5 does not keep out a 2, which then ends it in TryStartAbility.
    return !active.IsConcurrentAbility() && !other.IsConcurrentAbility() &&
           active.m_Index < other.m_Index && !other.ShouldIgnorePriority();
}

bool AbilityList::CanStart(Ability& ability) const {
    // Asking can leave traces: ReachFor and ShortClimb remember here what they have found, and use
    // it when they start.
    if (!ability.IsEnabled() || ability.m_Active || !ability.CanStartAbility()) return false;
    if (!ability.IsConcurrentAbility() && HeldBody::IsHeld(*ability.object, Hold::Whims))
        return false;
    return Ability::CanAct(*ability.object) && AllLet([&](Ability& active) {
               return active.CanStartAbility(ability) && !GoesFirst(active, ability);
           });
}

bool AbilityList::TryStartAbility(Ability& ability) {
    if (!CanStart(ability)) return false;
    // Concurrent ones are warned too, though not stopped here: a Fall that has landed counts as
    // concurrent and ends itself in AbilityWillStart.
    ForEach([&](Ability& other) {
        if (!other.m_Active) return;
        other.AbilityWillStart(ability);
        if (!other.IsConcurrentAbility() && !ability.IsConcurrentAbility()) other.StopAbility();
    });
    ability.StartAbility();
    return true;
}

void AbilityList::TryStopAbility(Ability& ability) { ability.StopAbility(); }

void AbilityList::TryStopAllAbilities(bool force) {
    ForEach([&](Ability& ability) { ability.StopAbility(force); });
}

void AbilityList::MakeWayFor(const Ability& ability) {
    ForEach([&](Ability& other) {
        if (&other != &ability && !other.IsConcurrentAbility()) other.StopAbility(true);
    });
}

bool AbilityList::PressAbilityButton(std::string_view button, bool isDouble) {
    // The press is used up by this, so it cannot also start another ability on the same button.
    if (Ability* active = EndedBy(button, m_Abilities)) {
        active->StopAbility();
        return true;
    }
    const auto type = isDouble ? AbilityStartType::DoublePress : AbilityStartType::ButtonDown;
    // A copy, because it is filtered and reordered below while the places in m_Abilities must
    // stay.
    std::vector<Ref<Ability>> abilities = m_Abilities;
    std::erase_if(abilities, [&](const auto& one) { return !one || one->m_InputName != button; });
    // Stable, so that the list's order holds within both groups: of 1, 3 and 6, with a prompt on
    // 6, the order becomes 6, 1, 3.
    std::ranges::stable_partition( // what the prompt says goes first
        abilities, [](const Ref<Ability>& one) { return one->m_ShowIndicator; });
    // Ends at the first that starts; one that is refused lets the next one try.
    return std::ranges::any_of(abilities, [&](const Ref<Ability>& one) {
        return one && one->m_StartType == type && TryStartAbility(*one);
    });
}

void AbilityList::ReleaseAbilityButton(std::string_view button) {
    ForEach([&](Ability& ability) {
        if (ability.m_InputName == button && ability.m_StopType == AbilityStopType::ButtonUp)
            ability.StopAbility();
    });
}

void AbilityList::HidePrompts() {
    ForEach([](Ability& ability) { ability.ShowIndicator(false); });
}

bool AbilityList::HasPromptBefore(const Ability& ability) const {
    // The next press would end that one instead of starting anything, so no other prompt for the
    // button would be true.
    if (EndedBy(ability.m_InputName, m_Abilities)) return true;
    return std::ranges::any_of(m_Abilities, [&](const Ref<Ability>& other) {
        return other && other->m_ShowIndicator && other->m_Index < ability.m_Index &&
               other->m_InputName == ability.m_InputName;
    });
}

bool AbilityList::UpdateAbilities() {
    bool isFree = true;
    ForEach([&](Ability& ability) {
        ability.UpdateAbility();
        // One branch for each ability and step: one that starts or stops here gets no Move from
        // this pass, while an automatic one that cannot stop yet does. A single false from Move
        // settles the result, but the rest still have their turn.
        if (!ability.m_Active) {
            if (ability.m_StartType == AbilityStartType::Automatic) TryStartAbility(ability);
        } else if (ability.m_StopType == AbilityStopType::Automatic && ability.CanStopAbility()) {
            ability.StopAbility();
        } else if (!ability.Move()) {
            isFree = false;
        }
    });
    return isFree;
}

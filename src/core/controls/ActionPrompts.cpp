#include "core/controls/ActionPrompts.h"

#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"

namespace {

std::string LabelOfAbility(const Object& player) {
    if (const auto* controller = player.Get<CharacterController>())
        for (const Ref<Ability>& ability : controller->m_Abilities)
            if (ability && ability->m_ShowIndicator && ability->m_InputName == "Action")
                return ability->m_Indicator;
    return {};
}

// To a seat or a car: whoever puts something down beside a bench can still sit down there.
bool GivesWay(const ActionSpot& spot, const Object& player) {
    constexpr float kAtFeet = 0.85f; // metres
    return spot.GetRank() == ActionSpot::Rank::GetItem &&
           Length(Level(spot.object->Position() - player.Position())) > kAtFeet &&
           !LabelOfAbility(player).empty();
}

const Object* ReadyPlayer() {
    const Object* player = System().m_Character.Get();
    const bool isReady = player && Ability::CanAct(*player);
    return isReady && System().controls->IsAvailable("Action") ? player : nullptr;
}

} // namespace

void ActionPrompts::Offer(ActionSpot& spot) {
    if (std::ranges::find(spots_, &spot, &Ref<ActionSpot>::Get) == spots_.end())
        spots_.push_back(spot);
}

// At a wheel or in a saddle the button is for getting off.
ActionSpot* ActionPrompts::ChosenSpot() const {
    const Object* player = ReadyPlayer();
    if (player && IsAway(*player)) return nullptr;
    ActionSpot* chosen = nullptr;
    for (const Ref<ActionSpot>& spot : spots_)
        if (player && spot && spot->CanAct(*player) && !GivesWay(*spot, *player) &&
            (!chosen || spot->GetRank() <= chosen->GetRank()))
            chosen = spot.Get();
    return chosen;
}

std::string ActionPrompts::Label() const {
    if (const ActionSpot* spot = ChosenSpot()) return spot->Label();
    const Object* player = ReadyPlayer();
    return player ? LabelOfAbility(*player) : std::string();
}

void ActionPrompts::Advance() {
    for (const Ref<Object>& mark : HideUIsList)
        if (mark) mark->SetActive(!System().controls->IsViewFree());
    std::erase_if(spots_, [](const Ref<ActionSpot>& spot) { return !spot || !spot->IsInReach(); });
    ActionSpot* spot = ChosenSpot();
    if (spot && Game::Instance().input.TakePress("Action")) spot->Act(*System().m_Character);
}

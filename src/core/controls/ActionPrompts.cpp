#include "core/controls/ActionPrompts.h"

#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/CharacterAI.h"

namespace {

const Ability* OfferedTo(const Object& player) {
    if (const auto* controller = player.Get<CharacterController>())
        for (const Ref<Ability>& ability : controller->m_Abilities)
            if (ability && ability->m_ShowIndicator && ability->m_InputName == "Action")
                return ability.Get();
    return nullptr;
}

// Degrees from where the player looks. What lies at their feet is ahead, too.
float Aside(const Object& player, const Object* thing) {
    constexpr float kBehind = 0.5f; // metres, from there one sees the own feet
    constexpr float kAllAround = 45;
    if (!thing) return kAllAround;
    const Vec3 way = player.ToLocal(thing->Position()) + Vec3{0, 0, kBehind};
    return std::abs(std::atan2(way.x, way.z)) * 180 / kPi;
}

// Such as a horse: it is let go before anybody gets on.
bool IsLedByTheHand(const Object* thing) {
    const auto* mind = thing ? thing->Get<CharacterAI>() : nullptr;
    return mind && mind->isHoldHands;
}

// Between a chair and a bag one gets what one looks at, and the chair if both are ahead: the bag
// can be taken from its other side.
bool LooksAt(const Object& player, const Object* chair, const Object& bag) {
    constexpr float kClearly = 10; // degrees
    return Aside(player, chair) < Aside(player, &bag) + kClearly;
}

// To the ability that is offered, if there is one.
bool GivesWay(const ActionSpot& spot, const Object& player) {
    const Ability* other = OfferedTo(player);
    if (!other) return false;
    if (spot.GetRank() == ActionSpot::Rank::LetGo) return !IsLedByTheHand(other->Aim());
    return spot.GetRank() == ActionSpot::Rank::GetItem &&
           (other->m_Active || LooksAt(player, other->Aim(), *spot.object));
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
    const Ability* ability = player ? OfferedTo(*player) : nullptr;
    return ability ? ability->m_Indicator : std::string();
}

void ActionPrompts::Advance() {
    for (const Ref<Object>& mark : HideUIsList)
        if (mark) mark->SetActive(!System().controls->IsViewFree());
    std::erase_if(spots_, [](const Ref<ActionSpot>& spot) { return !spot || !spot->IsInReach(); });
    ActionSpot* spot = ChosenSpot();
    if (spot && Game::Instance().input.TakePress("Action")) spot->Act(*System().m_Character);
}

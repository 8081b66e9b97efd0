/*
 * Links a held thing to whoever carries it. The Inventory above it is looked up once in Created;
 * the animation states, the second hand's grip, the aiming point and the end of a state are then
 * reached through that wielder. Shoulder, TurnToAim and IsOver need a wielder, while ShowState and
 * LookAhead do nothing without one.
 */
#include "kit/characters/items/Item.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr Vec3 kShoulder{0.1f, 1.25f, 0}; // of an adult
// Seconds.
constexpr float kGrips = 0.12f;
constexpr float kBeginning = 0.1f; // in which a state may still be about to begin
constexpr float kWithoutState = 0.5f;

} // namespace

void Item::Created() {
    owner_ = object->GetAbove<Inventory>(Among::All);
    // Comes after owner_ is set, as it goes by the wielder's tag.
    if (IsBareHands()) SetFistZoomONOFF();
}

std::string_view Item::ItemName() const {
    return m_ItemType ? std::string_view(m_ItemType->name) : std::string_view();
}

void Item::SetFistZoomONOFF() {
    const Object* wielder = Wielder();
    if (IsBareHands() && wielder) m_CanAim = wielder->tag != "Player";
}

Inventory* Item::Owner() const { return owner_.Get(); }

void Item::SetActive(bool active) { object->SetActive(active); }

Object* Item::Wielder() const { return owner_ ? owner_->object.Get() : nullptr; }

std::string_view Item::StateFor(AnimationLayer layer) {
    return layer == AnimationLayer::RightArm ? std::string_view(HoldState) : std::string_view();
}

void Item::ShowState() {
    Object* wielder = Wielder();
    if (!wielder) return;
    if (auto* monitor = wielder->Get<AnimatorMonitor>()) monitor->DetermineStates();
    // The child has this name whichever hand holds the thing: it marks where the other hand grips,
    // so for a left-handed thing the right hand reaches for it.
    Object* place = object->Below("LeftHand");
    auto* ik = wielder->Get<CharacterIK>();
    if (!place || !ik) return;
    const Limb other = IsLeftHanded ? Limb::RightHand : Limb::LeftHand;
    if (NeedsBothHands())
        ik->Reach(other, {.Target = place}, kGrips);
    else
        ik->Release(other, kGrips);
}

Vec3 Item::Shoulder() const { return Wielder()->ToWorld(kShoulder); }

void Item::TurnToAim() const {
    const auto* handler = Wielder()->Get<ItemHandler>();
    auto* controller = Wielder()->Get<CharacterController>();
    if (handler && controller) controller->m_AimAt = handler->AimPoint(Shoulder());
}

void Item::LookAhead() const {
    auto* controller = Wielder() ? Wielder()->Get<CharacterController>() : nullptr;
    if (controller) controller->m_AimAt.reset();
}

void Item::PlayOneOf(const std::vector<std::string>& sounds) const {
    Game& game = Game::Instance();
    if (!sounds.empty()) game.audio.PlayAt(game.random.OneOf(sounds), object->Position());
}

// While the state plays on the base layer or the upper body, the animation decides: it is over at
// a normalized time of 1, and the base layer is asked first. A state found on neither counts as
// not yet begun for 0.1 s and as over after that. Without a name or an animator, half a second has
// to do.
bool Item::IsOver(std::string_view state, double begun) const {
    const double since = Game::Instance().time.Now - begun;
    const auto* animator = Wielder()->GetBelow<Animator>(Among::All);
    if (state.empty() || !animator) return since > kWithoutState;
    for (const AnimationLayer layer : {AnimationLayer::Base, AnimationLayer::UpperBody})
        if (animator->IsIn(state, layer)) return animator->NormalizedTime(layer) >= 1;
    return since > kBeginning;
}

/*
 * Shows on the body that somebody was hurt: a jolt from the front or back, or a dance when they
 * burn. Word of damage reaches TookDamage, which settles the type, lets the victim speak, clears
 * other animations away and starts the ability; GetDestinationState then names the clips from that
 * type. While it runs, the victim's mind is interrupted, unless it is a boss. It ends by the
 * clip's own event, when Move finds the clip gone, or through a repeated check for animators that
 * are switched off.
 */
#include "actions/DamageVisualization.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Comrades.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/FaceEffects.h"
#include "world/effects/HeadMarks.h"

namespace {

constexpr float kGlances = 0.1f; // seconds

// Either the attacker is itself tagged as fire, or the item it holds now has "Fire" in its name;
// upper and lower case count.
bool SetsOnFire(const Object& attacker) {
    const auto* inventory = attacker.Get<Inventory>();
    const Item* item = inventory ? inventory->GetCurrentItem() : nullptr;
    return attacker.tag == "Fire" || (item && item->ItemName().find("Fire") != std::string::npos);
}

// No rain of blows keeps a boss from striking back.
bool IsBoss(const Object& who) {
    const auto* comrades = who.Get<Comrades>();
    return comrades && comrades->IsBoss;
}

} // namespace

void DamageVisualization::Enabled() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this,
                       &DamageVisualization::TookDamage);
    EventHub::Register(*object, kOnFire, *this, &DamageVisualization::CatchFire);
    EventHub::Register(*object, events::OnAnimatorDamageVisualizationComplete, *this,
                       &DamageVisualization::End);
}

void DamageVisualization::Disabled() {
    // Ends a running reaction, so that the mind goes on and the repeated check is cancelled.
    StopAbility();
    EventHub::Unregister(*object, events::OnHealthDamageDetails, *this,
                         &DamageVisualization::TookDamage);
    EventHub::Unregister(*object, kOnFire, *this, &DamageVisualization::CatchFire);
    EventHub::Unregister(*object, events::OnAnimatorDamageVisualizationComplete, *this,
                         &DamageVisualization::End);
}

DamageVisualization::DamageType DamageVisualization::TypeOf(Vec3 position,
                                                            const Object& attacker) const {
    // The two times can be compared exactly because both are read from the same clock. It works
    // only if CatchFire was called at the same moment and before this.
    if (SetsOnFire(attacker) || litAt_ == Game::Instance().time.Now) return DamageType::Fire;
    // In the victim's own space z points ahead; a blow at exactly 0 counts as one from behind.
    return object->ToLocal(position).z > 0 ? DamageType::Front : DamageType::Back;
}

void DamageVisualization::CatchFire(float, Vec3, Vec3, Object*) {
    litAt_ = Game::Instance().time.Now;
}

void DamageVisualization::TookDamage(float amount, Vec3 position, Vec3, Object* attacker) {
    // Falls have no attacker and so show nothing here.
    if (!attacker || attacker->tag == "Car") return;
    const auto* health = object->Get<Health>();
    const auto* ragdoll = object->Get<RagdollGenerater>();
    // The dead and those lying as ragdolls play no clips for a blow.
    if ((health && !health->IsAlive()) || (ragdoll && ragdoll->isRagDoll)) return;
    // Must be set before StartAbility, since the choice of clips depends on it.
    m_DamageType = TypeOf(position, *attacker);
    auto* voice = object->Get<ChatEvent>();
    if (voice && health && health->m_CurrentHealth > amount)
        voice->OnDamage(attacker, amount, m_DamageType);
    auto* controller = object->Get<RigidbodyCharacterController>();
    if (controller) controller->TryStopGenericAnime(false);
    // A jolt goes on top of what the body is doing, but the fire clip takes the whole body, so all
    // else has to stop.
    if (controller && m_DamageType == DamageType::Fire) controller->TryStopAllAbilities();
    StartAbility();
}

void DamageVisualization::AbilityStarted() {
    auto* mind = object->Get<CharacterAI>();
    if (mind && !IsBoss(*object)) Interrupt(*mind, MoveMode::Stop, this);
    isNew_ = true;
    Ability::AbilityStarted();
    isNew_ = false;
    if (m_DamageType == DamageType::Fire) ShowFire();
    // The ability may start again while it still runs; without this test a second timer would be
    // added.
    if (!IsWaiting(&DamageVisualization::EndUnseen))
        Every(kGlances, kGlances, &DamageVisualization::EndUnseen);
}

// Needs a head to hold the smoke. The smoke becomes a child of the head and so moves along with
// it.
void DamageVisualization::ShowFire() {
    auto* who = object->Get<CharacterStatus>();
    Object* head = who ? HeadOf(*who) : nullptr;
    if (!head || !ParticleManager::Instance()) return;
    MakeSoot(*who);
    if (Object* smoke = ShowEffect("Effect/Singed", head->Position(), {0, 1, 0}))
        smoke->SetParent(head);
}

void DamageVisualization::AbilityStopped() {
    Cancel(&DamageVisualization::EndUnseen);
    Ability::AbilityStopped();
    // Names the same owner as Interrupt did, so that the mind is released from this interruption.
    if (auto* mind = object->Get<CharacterAI>()) GoOn(*mind, this);
}

// One layer is enough: a plain jolt has no state on the base layer, and the toy dance none on the
// additive one.
bool DamageVisualization::IsShown() {
    const auto plays = [&](AnimationLayer layer) {
        const std::string_view state = GetDestinationState(layer);
        return !state.empty() && m_Animator->IsIn(state, layer);
    };
    return m_Animator && (plays(AnimationLayer::Base) || plays(AnimationLayer::Additive));
}

// The jolt is over long before the dance of somebody on fire.
void DamageVisualization::End() {
    // For a plain jolt the base state is empty, so the event ends it at once. For a dance, an
    // event at 0.3 of the clip is passed over and one after 0.9 ends it.
    const bool isDancing = !GetDestinationState(AnimationLayer::Base).empty();
    if (!isDancing || !m_Animator || m_Animator->NormalizedTime() > 0.9f) StopAbility();
}

// The clip tells when it is over, unless something else has taken its place.
bool DamageVisualization::Move() {
    if (!IsShown()) StopAbility();
    return GetDestinationState(AnimationLayer::Base).empty();
}

// Clips stand still where nobody looks.
void DamageVisualization::EndUnseen() {
    // With the animator off, the clip would neither reach its end nor give way to another, and the
    // mind would stay interrupted.
    if (m_Animator && !m_Animator->IsEnabled()) StopAbility(true);
}

// The toy dance replaces every other clip, whatever the type. An empty answer means that the layer
// is left alone.
std::string_view DamageVisualization::GetDestinationState(AnimationLayer layer) {
    const auto* settings = SettingManager::Instance();
    const bool isToy = settings && settings->FunnyMode;
    if (layer == AnimationLayer::Base) {
        if (isToy) return "dance_spin_01_Damage";
        return m_DamageType == DamageType::Fire ? "Fire Damage" : "";
    }
    if (layer != AnimationLayer::Additive || isToy || m_DamageType == DamageType::None) return {};
    // Fire comes through here too: besides its dance it gets the jolt from behind.
    return m_DamageType == DamageType::Front ? "Front Damage" : "Back Damage";
}

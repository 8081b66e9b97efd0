/*
 * Casts at a limited rate and keeps the casting pose up between casts. TryUse starts a use or
 * repeats a cast, Frame repeats it while the button is held or ends it after a pause, and EndUse
 * lowers the arm and tells the wielder.
 */
#include "kit/characters/items/MagicItem.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr float kLowers = 0.6f; // seconds after the last cast

} // namespace

bool MagicItem::TryUse() {
    const double now = Game::Instance().time.Now;
    // At 2 casts a second, the next must come at least 0.5 seconds after the last.
    if (!Wielder() || now - castAt_ < 1 / m_CastRate) return false;
    const bool begins = !isInUse_;
    isInUse_ = isHeld_ = true;
    castAt_ = now;
    // Only the first cast changes the state; repeated ones leave the pose as it is.
    if (begins) ShowState();
    PlaySound();
    DoCast();
    EventHub::Execute(*Wielder(), events::OnItemUse);
    return true;
}

void MagicItem::Frame() {
    if (!isInUse_) return;
    TurnToAim();
    const double since = Game::Instance().time.Now - castAt_;
    // A continuous use goes on for as long as it is held. Any other ends 0.6 seconds after its
    // last cast, even with the button still down.
    if (isHeld_ && m_IsContinuous)
        TryUse();
    else if (since > kLowers)
        EndUse();
}

void MagicItem::EndUse() {
    if (!isInUse_) return;
    // Cleared before ShowState, because StateFor reads it.
    isInUse_ = isHeld_ = false;
    LookAhead();
    ShowState();
    if (Object* wielder = Wielder()) EventHub::Execute(*wielder, events::OnItemStopUse);
}

void MagicItem::PlaySound() {
    if (!m_CastSound.empty()) Game::Instance().audio.PlayAt(m_CastSound, object->Position());
}

void MagicItem::DoCast() {
    const Object* tip = object->Below("m_FirePoint");
    const Vec3 shoulder = Shoulder();
    const auto* handler = Wielder()->Get<ItemHandler>();
    const Vec3 aim = handler ? handler->AimPoint(shoulder) - shoulder : Wielder()->Forward();
    ShowEffect(m_CastEffect, tip ? tip->Position() : object->Position(), aim);
    // The ray starts at the shoulder, from which the aim was taken; only the effect starts at the
    // tip.
    const auto hit = FirstInWay(shoulder, aim, m_CastRange, {.ignore = Wielder()});
    auto* health = hit ? hit->collider->object->GetAbove<Health>() : nullptr;
    if (health) Affect(*health, hit->point);
}

void MagicItem::Affect(Health& health, Vec3 point) {
    health.Damage({.amount = m_DamageAmount, .position = point, .attacker = Wielder()});
}

std::string_view MagicItem::StateFor(AnimationLayer layer) {
    if (!isInUse_) return Item::StateFor(layer);
    return layer == AnimationLayer::UpperBody ? std::string_view(m_CastState) : std::string_view();
}

/*
 * Makes a bystander flinch when the player hurts them. Feel starts the timer, cries out and shows
 * the angry mark and the line; Frame then squashes the body until the timer runs out.
 */
#include "world/background/Startled.h"

#include "conversation/Murmur.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/EventHub.h"
#include "kit/characters/Events.h"
#include "kit/characters/items/Impact.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kStart = 0.4f, kReads = 2.5f; // seconds
constexpr float kCringes = 0.12f;             // share of the height

} // namespace

void Startled::Created() {
    size_ = object->LocalScale();
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Startled::Feel);
}

void Startled::Feel(float, Vec3, Vec3, Object* attacker) {
    // A blow during a start is ignored, so cries and texts do not pile up.
    if (left_ > 0 || !attacker || attacker->tag != "Player") return;
    left_ = kStart;
    const Object& head = *object->Get<Animator>()->Bone(HumanBone::Head);
    CryInPain(*object, IsMan ? "HurtMan1" : "HurtWoman1");
    ShowEffect("Effect/MarkFaceAngry", head.Position(), {0, 0, 1});
    System().messages->JimakuNewText(
        Localize::FindDamage(IsMan ? "おい、危ないだろ！やめろよ！" : "ちょっと、危ないでしょ！"),
        kReads);
}

void Startled::Frame() {
    if (left_ <= 0) return;
    left_ = std::max(left_ - Game::Instance().time.Delta, 0.f);
    // Half a sine wave: at 0.2 seconds left the height is 0.88 and the width 1.06 of size_; at 0
    // it is exactly size_ again.
    const float low = kCringes * std::sin(kPi * left_ / kStart);
    object->SetLocalScale(size_ * Vec3{1 + low / 2, 1 - low, 1 + low / 2});
}

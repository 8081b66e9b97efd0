/*
 * Three ways of being touched, by collision, by trigger and by a foot from above, all end in
 * GoOff. That asks IsSetOffBy first, then plays the sound, deals the impact through Collide and,
 * with DisableOnHit, takes the bomb away.
 */
#include "world/breaking/BombEnterTrigger.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "kit/characters/Events.h"

namespace {

constexpr float kLingers = 8; // seconds

} // namespace

void BombEnterTrigger::Created() {
    EventHub::Register(*object, events::OnSteppedOn, *this, &BombEnterTrigger::FeelFoot);
}

void BombEnterTrigger::AttackSwitch(bool m_on, bool col_on) {
    ON = m_on;
    for (Collider* collider : object->GetAllBelow<Collider>(Among::All))
        collider->SetEnabled(col_on);
}

bool BombEnterTrigger::IsSetOffBy(const Object& other) const {
    // The shift comes before the &, so this tests the one bit of m_AttackLayer that belongs to the
    // other's layer.
    return ON && IsEnabled() && (AttackPlayer || other.tag != "Player") &&
           m_AttackLayer >> other.Layer() & 1;
}

void BombEnterTrigger::CollisionEnter(const Collision& collision) {
    GoOff(*collision.other.object, collision.point, collision.normal);
}

void BombEnterTrigger::TriggerEnter(Collider& other) {
    if (!other.IsTrigger()) GoOff(*other.object, object->Position(), {0, 1, 0});
}

// Whoever lands on it touches it with the feet alone.
void BombEnterTrigger::FeelFoot(Object* whose) { GoOff(*whose, whose->Position(), {0, 1, 0}); }

void BombEnterTrigger::GoOff(Object& other, Vec3 point, Vec3 normal) {
    if (!IsSetOffBy(other)) return;
    if (!m_DefaultImpactSound.empty())
        Game::Instance().audio.PlayAt(m_DefaultImpactSound, other.Position());
    Collide(m_Originator.Get(), &other, point, normal, false);
    if (!DisableOnHit) return;
    // IsSetOffBy refuses a disabled bomb, so a second touch does nothing while the hidden object
    // waits out its 8 seconds.
    SetEnabled(false);
    object->SetActive(false);
    After(kLingers, &BombEnterTrigger::ActiveFalse);
}

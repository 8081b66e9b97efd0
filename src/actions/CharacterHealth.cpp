/*
 * Decides what a blow, a fall or a cure does to somebody before and after the general Health deals
 * with it. Damage first turns away blows that must not count, then weakens the rest through charms
 * and size, passes them to Health::Damage and tells the victim's mind. Falls take the same path
 * from Land, but without an attacker, so nobody is blamed and the checks for friends are skipped.
 * PushBack chooses between a shove and a fall as a ragdoll. Charms and the barrier live in
 * CharacterStatus, and Weakened uses up the barrier, so it should run once for each blow.
 */
#include "actions/CharacterHealth.h"

#include "actions/Companions.h"
#include "actions/DamageVisualization.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/combat/Tumble.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "conversation/Murmur.h"
#include "core/choices/SentakuManager.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Alarm.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Comrades.h"
#include "npc/fights/Sides.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <limits>

namespace {

constexpr float kGiant = 20, kCharmed = 3; // times weaker
constexpr float kThroughBarrier = 0.1f;
constexpr float kBarrierSeconds = 200; // of the town's clock, that each point takes from a barrier
constexpr float kLongBarrier = 1e6f;   // more than any lasts
// Compared with the force times itself, which saves a root: the player falls above a force of
// about 7.7, others above about 5.5.
constexpr float kPlayerStands = 60, kOthersStand = 30; // squares of the force that they withstand
constexpr float kDownSeconds = 3;
constexpr float kBlowThrows = 0.5f; // of its force: two or three metres
constexpr float kBlowLifts = 2.2f;  // metres a second
constexpr float kBlastLifts = 0.5f; // of its force, off the ground

// From behind, where many who go along with the player fight at once. The player means every blow.
bool IsStrayShot(const Object& victim, const Object& attacker) {
    // The first test asks whether the attacker defends the victim, not the other way round.
    const bool isFriend = IsCompanionOf(victim, attacker) || GoAlongTogether(victim, attacker);
    return isFriend && attacker.tag != "Player" && !IsFoeOf(attacker, victim);
}

} // namespace

void CharacterHealth::Created() {
    const auto* settings = SettingManager::Instance();
    if (settings && settings->MemorySave) m_DeactivateOnDeathDelay /= 2;
    Health::Created();
}

void CharacterHealth::Enabled() {
    EventHub::Register(*object, events::OnControllerLand, *this, &CharacterHealth::Land);
}

void CharacterHealth::Disabled() {
    EventHub::Unregister(*object, events::OnControllerLand, *this, &CharacterHealth::Land);
}

// A fall of 17 metres with the default heights gives a share of (17 - 4) / (30 - 4) = 0.5, halfway
// from the least damage to the greatest. From 30 metres on the amount is infinite, and dividing it
// for a giant or a charm leaves it so.
void CharacterHealth::Land(float height) {
    if (!m_UseFallDamage || height < m_MinFallDamageHeight) return;
    const float share = (height - m_MinFallDamageHeight) / (m_DeathHeight - m_MinFallDamageHeight);
    Damage({.amount = share < 1 ? Blend(m_MinFallDamage, m_MaxFallDamage, share)
                                : std::numeric_limits<float>::infinity(),
            .position = object->Position()});
}

void CharacterHealth::SetMaxHealth(float value) {
    m_MaxHealth = value;
    Remember(&CharacterRecord::HPMax, value);
}

void CharacterHealth::SetMaxShield(float value) {
    m_MaxShield = value;
    Remember(&CharacterRecord::SieldMax, value);
}

// The record keeps whole numbers, so a maximum of 99.5 is written as 99 while the component goes
// on with 99.5. Somebody without a CharacterStatus has nothing to write to.
void CharacterHealth::Remember(int CharacterRecord::*what, float value) {
    auto* status = object->Get<CharacterStatus>();
    if (!status) return;
    status->*what = int(value);
    if (auto* save = SaveGameManager::Instance()) save->AddWaitSaveStatus(*status, false);
}

bool CharacterHealth::IsFriendOf(const Object& attacker) const {
    const auto is = [&](std::string_view me, std::string_view other) {
        return object->tag == me && attacker.tag == other;
    };
    if (is("Bunshin", "Player") || is("Player", "Bunshin")) return true; // one's own double
    if (IsStrayShot(*object, attacker)) return true;
    // Holds in one direction only: the setting spares "Character 1" from the player, not the
    // player from them.
    return !SettingManager::Chosen().FriendlyFire && is("Character 1", "Player");
}

// Answers without striking: unlike Damage, it neither makes anyone speak nor wears down a barrier.
bool CharacterHealth::IsSparedBy(const Object& attacker) const {
    return m_Invincible || IsSpared(*object) || IsFriendOf(attacker);
}

// Nobody likes to be struck at, even if it does no harm.
void CharacterHealth::Complain(const Hit& hit) const {
    const auto* status = object->Get<CharacterStatus>();
    auto* voice = object->Get<ChatEvent>();
    if (!status || !voice || object->tag != "Character 1") return;
    // The full amount counts here, not the weakened one. A blow that would have killed gets only
    // the spoken line below, without the reaction to damage.
    if (m_CurrentHealth > hit.amount) {
        TellMind(hit.attacker, false);
        voice->OnDamage(hit.attacker, hit.amount, DamageVisualization::DamageType::None);
    }
    voice->Chat(Localize::FindDamage(status->Sex == 0 ? "おい、危ないだろ！やめろよ！"
                                                      : "ちょっと、危ないでしょ！"),
                10);
}

// Whoever is hit for the first time and cannot hit back would wonder why.
void CharacterHealth::AskToHitBack(const Object& attacker) {
    auto* saves = SaveGameManager::Instance();
    if (SettingManager::Chosen().FriendlyFire || object->tag != "Player" ||
        attacker.tag != "Character 1" || !saves || saves->hasFriendlyFireMesView)
        return;
    // Set before the answer is known, so that further blows do not ask again while the question is
    // open, nor after a "no".
    saves->hasFriendlyFireMesView = true;
    ShowSentakusi(*this, "set.FriendlyFire.ask",
                  {{"はい", &CharacterHealth::SwitchFriendlyFireOn}, {"いいえ"}});
}

void CharacterHealth::SwitchFriendlyFireOn() {
    SettingManager& settings = *Ref(SettingManager::Instance());
    settings.FriendlyFire = true;
    settings.SaveSystem();
}

void CharacterHealth::TellMind(Object* attacker, bool isHurt) const {
    if (auto* mind = object->Get<CharacterAI>()) OnDamage(*mind, attacker, isHurt);
}

// Each step works on what the last one left. A blow of 60 on a giant becomes 3, and 1 with the
// charm against damage; a barrier then loses 1 * 200 seconds and lets 0.1 through. Weakening first
// thus spares the barrier.
float CharacterHealth::Weakened(float amount) const {
    if (BigFlag) amount /= kGiant;
    auto* status = object->Get<CharacterStatus>();
    if (!status || !status->TimeCharmON) return amount;
    if (status->TimeCharmDamageDown > 0) amount /= kCharmed;
    if (status->TimeCharmBarrier < 1) return amount;
    // One that is worn out ends as if its time had come, which is why it may go below zero.
    status->TimeCharmBarrier -= int(std::min(std::trunc(amount) * kBarrierSeconds, kLongBarrier));
    return kThroughBarrier;
}

// The order of the checks matters. Whoever is spared only protests, and friends are sorted out
// before anything is worn down, woken or interrupted.
void CharacterHealth::Damage(const Hit& hit) {
    if (hit.attacker && IsSpared(*object)) return SayStop(*object, *hit.attacker);
    // Has to come before CanBeHit, which may end the call: even somebody invincible should notice
    // who struck at them.
    if (hit.attacker && m_Invincible && IsAlive()) TellMind(hit.attacker, false);
    if (!CanBeHit()) return;
    if (hit.attacker && IsFriendOf(*hit.attacker)) return Complain(hit);
    if (hit.attacker) AskToHitBack(*hit.attacker);
    Hit felt = hit;
    // Only now, when the blow is sure to count, because this takes time from the barrier.
    felt.amount = Weakened(hit.amount);
    auto* status = object->Get<CharacterStatus>();
    if (status && status->AutoRecoverON) {
        status->isAutoRecover = true;
        status->SetEnabled(true);
    }
    if (auto* sit = object->Get<Sit>()) sit->StopAbility();
    // Must come before Health::Damage, while the health is still that from before the blow. A
    // deadly blow makes no sound here.
    if (m_CurrentHealth > felt.amount) SoundPlay();
    Health::Damage(felt);
    if (hit.attacker) TellMind(hit.attacker, true);
}

// The charm doubles every cure, also one that comes through HealWithSound: 10 points become 20.
void CharacterHealth::Heal(float amount) {
    const auto* status = object->Get<CharacterStatus>();
    const bool isCharmed = status && status->TimeCharmON && status->TimeCharmRecoverUp > 0;
    Health::Heal(isCharmed ? 2 * amount : amount);
}

void CharacterHealth::HealWithSound(float amount) {
    // Asked before healing, since afterwards the health may be full and the sound would be left
    // out. Others are healed in silence.
    if (object->tag == "Player" && m_CurrentHealth < m_MaxHealth)
        Game::Instance().audio.PlayAt("se_heal", object->Position());
    Heal(amount);
}

void CharacterHealth::SoundPlay() {
    // There must be at least one sound to choose from.
    if (m_DamageSound.empty()) return;
    Game& game = Game::Instance();
    const std::string& sound = game.random.OneOf(m_DamageSound);
    if (object->Get<CharacterStatus>())
        CryInPain(*object, sound);
    else
        game.audio.PlayAt(sound, object->Position());
}

bool CharacterHealth::IsOutOfReach() const {
    const auto* ragdoll = object->Get<RagdollGenerater>();
    return ragdoll && ragdoll->isRagDoll;
}

// A weak force, comrades who forbid a fall, or a ragdoll that does not start all lead back to an
// ordinary push.
void CharacterHealth::PushBack(const Hit& hit, RigidBody& body) {
    auto* ragdoll = object->Get<RagdollGenerater>();
    auto* controller = object->Get<RigidbodyCharacterController>();
    const auto push = [&] {
        // Only a blow without a radius goes to the controller; a blast is left to the general
        // Health.
        if (controller && hit.radius <= 0)
            controller->BePushed(hit.force);
        else
            Health::PushBack(hit, body);
    };
    // A force of 7 has the square 49: the player withstands it, others go down.
    const float withstood = object->tag == "Player" ? kPlayerStands : kOthersStand;
    if (!ragdoll || Dot(hit.force, hit.force) <= withstood) return push();
    if (auto* comrades = object->Get<Comrades>(); comrades && !comrades->MayFall()) return push();
    // The reaction to the blow ends first, so that its clip and its hold on the mind do not go on
    // during the fall.
    if (auto* reaction = object->Get<DamageVisualization>()) reaction->StopAbility();
    ragdoll->RagdollON(kDownSeconds);
    if (!ragdoll->isRagDoll) return push(); // this one stays on its feet
    Tumble::Show(*ragdoll);
    // A blast of force 10 keeps it whole and gains 5 upwards; a blow of force 10 is halved to 5
    // and gets a fixed lift of 2.2.
    if (hit.radius > 0)
        ragdoll->Throw(hit.force + Vec3{0, kBlastLifts * Length(hit.force), 0});
    else
        ragdoll->BowlOver(hit.force * kBlowThrows + Vec3{0, kBlowLifts, 0});
}

/*
 * Stages two waves of suited fighters. CharacterShow first sets out a leader and up to four reds,
 * while Rehearse, called every quarter of a second, looks after their light, their onlookers and
 * their steps. Once the cast has fallen, it is cleared away and a second wave drops from the sky
 * and attacks the player at once. Won sends the fighters off in smoke, and CharacterHide puts the
 * light back.
 */
#include "events/suits/BlackSheckersManager.h"

#include "actions/RigidbodyCharacterController.h"
#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "engine/animation/Animator.h"
#include "engine/time/Routines.h"
#include "events/kit/Onlookers.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"
#include "world/breaking/AttackStartAlertOnDamage.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr const char *kBlack = "BlackTaitsu", *kRed = "RedTaitsu";
constexpr const char* kDance = "dance_shecker";
constexpr uint32_t kFirstNumber = 60;  // of the people in the suits
constexpr size_t kTroupe = 4;          // reds around their leader
constexpr float kSky = 10, kSeen = 18; // metres
constexpr Vec3 kKnee{0, 0.5f, 0};
constexpr Vec3 kMiddle{0, 0, -2};                              // of the dancers, from their leader
constexpr float kBeat = 0.25f, kMoment = 0.1f, kNewsLasts = 3; // seconds
constexpr float kOffBeat = 0.03f;                              // of a cycle
constexpr float kShaken = 20;                                  // of health: they fell from high up
constexpr Color kDusk = 0x4a4a66, kDay = 0xffffff;

// The first of those who dance just now leads.
void KeepTime(const std::vector<Ref<Object>>& fighters) {
    const Animator* leader = nullptr;
    for (const Ref<Object>& fighter : fighters) {
        auto* body = fighter ? fighter->Get<Animator>() : nullptr;
        // Whoever is fighting or doing something else is neither leader nor corrected, so a fight
        // is not broken off by the dance.
        if (!body || body->State() != kDance) continue;
        if (!leader) leader = body;
        const float beats = leader->NormalizedTime(), late = beats - body->NormalizedTime();
        // Whole cycles do not matter, just the place within one. With the leader at 5.20 and
        // another at 3.15 the difference is 2.05, which is 0.05 off a whole number and above the
        // limit, so the other is set to 0.20.
        if (std::abs(late - std::round(late)) > kOffBeat)
            body->Play(kDance, beats - std::floor(beats));
    }
}

} // namespace

const TimedEvent::Plan& BlackSheckersManager::ItsPlan() const {
    static constexpr Plan kRehearsal{.slot = FrameSchedule::Slot::SuitedFighters,
                                     .trophy = Trophy::ID::BlackSheckerLV1,
                                     .isOfEnemies = true};
    return kRehearsal;
}

bool BlackSheckersManager::IsPlayerThere() const { return IsPlayerIn("BlackSheckersManager"); }

Object& BlackSheckersManager::Enter(const char* who, const Ref<Object>& at) {
    Object& fighter = cast.Enter(*object, who, *at);
    cast.MustFall(fighter, true);
    Troupe::LookDifferent(fighter, kFirstNumber + uint32_t(cast.members.size()));
    return fighter;
}

Routine BlackSheckersManager::CharacterShow() {
    WaveCnt = 0;
    Enter(kBlack, BlackTrm[0]);
    for (size_t i = 0; i < std::min(kTroupe, RedTrm.size()); ++i) {
        co_await Seconds(kMoment);
        Enter(kRed, RedTrm[i]);
    }
    // Done after all have entered, so that the list handed to each fighter is complete. Inside the
    // loop above, the earlier ones would get a shorter one.
    for (const Ref<Object>& fighter : cast.members)
        fighter->Add<AttackStartAlertOnDamage>().Objs = cast.members;
    Every(kBeat, kBeat, &BlackSheckersManager::Rehearse);
    while (!cast.HasFallen()) co_await Seconds(kBeat);

    WaveCnt = 1;
    System().messages->MessageAdd(Localize::FindKey("敵の増援が来た！"), kNewsLasts);
    SoundManager::PlaySe("paan");
    // The first cast has to go before the second wave enters, since the new fighters use the same
    // places.
    cast.Leave();
    co_await Seconds(kMoment);
    // This time every place is filled, while the dancers used the first black one and at most four
    // red ones.
    for (const auto& [who, places] : {std::pair(kBlack, &BlackTrm), std::pair(kRed, &RedTrm)})
        for (const Ref<Object>& place : *places) {
            Drop(Enter(who, place));
            co_await Seconds(kMoment);
        }
}

// The light is theirs while they dance and somebody watches. After a fight they dance on.
void BlackSheckersManager::Rehearse() {
    // Asked again on each beat, so the light goes out by itself when a fight starts or the player
    // leaves, and comes back afterwards.
    Light(IsPlayerThere() && !cast.IsFighting());
    if (isLit_) LookOn(*BlackTrm[0], kSeen);
    cast.KeepBusy({&kDance, 1});
    KeepTime(cast.members);
}

void BlackSheckersManager::Light(bool isShow) {
    // Rehearse calls this on every beat, so nothing happens unless the state changes. Otherwise
    // the fade would be started anew each time.
    if (std::exchange(isLit_, isShow) == isShow) return;
    Lighting& lighting = *System().lighting;
    lighting.LightUpDown(isShow ? kDusk : kDay, 1);
    // Worked out from the leader's place and not from the leader, so the spot stays put when he
    // moves.
    isShow ? lighting.SpotLightVisible(BlackTrm[0]->ToWorld(kMiddle))
           : lighting.SpotLightUnVisible();
}

// Expects a fighter that Enter has just put on its place, lifts it ten metres above that and sends
// it straight at the player.
void BlackSheckersManager::Drop(Object& fighter) {
    auto& mind = *fighter.Get<CharacterAI>();
    mind.m_RigidbodyCC->SetPosition(fighter.Position() + Vec3{0, kSky, 0});
    mind.isPurposeMode = PurposeMode::Attacker;
    Troupe::Weaken(fighter, kShaken);
    ParticleManager::Instance()->MakeParticle(fighter, ParticleManager::Ptype::SphereRe3, true,
                                              false);
    AttackStart(mind, *System().m_Character);
}

void BlackSheckersManager::Won() {
    // The smoke needs the fighters' positions, so it comes before they are hidden.
    for (const Ref<Object>& fighter : cast.members)
        ParticleManager::Instance()->MakeParticle(fighter->Position() + kKnee, {},
                                                  ParticleManager::Ptype::SparkSmoke1);
    // Stopped before the light is put out, or the next beat could turn it on again.
    Cancel(&BlackSheckersManager::Rehearse);
    CharacterHide();
}

bool BlackSheckersManager::CharacterHide() {
    Light(false);
    return TimedEvent::CharacterHide();
}

/*
 * Lets a group share a fight through its members' wait counters and shout times. A blow from
 * outside calls in one more friend, as long as fewer than the limit are fighting. Each strike then
 * pushes back the others' next one, and each threat queues behind those already promised.
 */
#include "npc/fights/Comrades.h"

#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "kit/characters/Events.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"

#include <utility>

namespace {

constexpr float kBetweenTurns = 2;             // seconds from one blow to the next, whoever strikes
constexpr float kBetweenShots = 3.5f;          // the same from afar: one can run on
constexpr float kShouts = 1.7f, kQuarrels = 6; // seconds, of each and of all
constexpr float kReads = 3.5f;                 // seconds: it may come from behind
constexpr float kProvoked = 5;                 // seconds
constexpr float kHeard = 50;                   // metres
constexpr float kAside = 3, kRoom = 0.5f;      // metres, and for each who is nearer

} // namespace

void Comrades::Enabled() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Comrades::TookDamage);
}

void Comrades::Disabled() {
    EventHub::Unregister(*object, events::OnHealthDamageDetails, *this, &Comrades::TookDamage);
}

void Comrades::TookDamage(float, Vec3, Vec3, Object* attacker) {
    // A stray blow from another who has comrades provokes nobody here.
    if (!attacker || attacker->Get<Comrades>()) return;
    KnowsPlayer |= attacker->tag == "Player";
    provokedUntil_ = Game::Instance().time.Now + kProvoked;
    int fighting = 1; // the one who was struck
    CharacterAI* nearest = nullptr;
    const auto away = [&](const CharacterAI& one) {
        return Distance(one.object->Position(), object->Position());
    };
    for (const Ref<Object>& each : Friends) {
        auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr;
        if (!mind || !mind->IsAlive() || mind->IsPlayed() || !each->IsActive()) continue;
        if (mind->isAttacker())
            ++fighting;
        else if (!nearest || away(*mind) < away(*nearest))
            nearest = mind;
    }
    // With a limit of 2, the one struck and one angry friend already make 2, so nobody else is
    // called.
    if (nearest && fighting < AtOnce) AttackStart(*nearest, *attacker);
}

void Comrades::Threaten(const std::string& words) {
    const double now = Game::Instance().time.Now;
    double turn = now;
    // The queue starts after the latest shout in the group. Four threats at one moment come after
    // 0, 1.7, 3.4 and 5.1 seconds; a fifth would wait 6.8, more than 6, and is dropped.
    for (const Ref<Object>& each : Friends)
        if (const auto* other = each ? each->Get<Comrades>() : nullptr)
            turn = std::max(turn, other->shoutsUntil_);
    if (turn > now + kQuarrels) return;
    threat_ = words;
    shoutsUntil_ = turn + kShouts;
    After(float(turn - now), &Comrades::Shout);
}

void Comrades::Shout() {
    const auto* mind = object->Get<CharacterAI>();
    // Asked only now, as the speaker may have died while waiting for the turn.
    if (mind && mind->m_chatEvent && mind->IsAlive())
        mind->m_chatEvent->Chat(threat_, kHeard, kReads);
}

bool Comrades::IsProvoked() const { return Game::Instance().time.Now < provokedUntil_; }

// For a boss, asking uses up the permission, and his next strike renews it. Ask once for each
// fall.
bool Comrades::MayFall() { return !IsBoss || std::exchange(mayFall_, false); }

void Comrades::HasStruck() {
    mayFall_ = true;
    const auto* own = object->Get<CharacterAI>();
    const float turn = own && own->isSniper ? kBetweenShots : kBetweenTurns;
    for (const Ref<Object>& each : Friends)
        if (auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr)
            mind->waitcnt = std::min(mind->waitcnt, mind->AttackWait - turn);
}

bool Comrades::StandsBy(const Object& foe) const {
    const auto away = [&](const Object& one) { return Distance(one.Position(), foe.Position()); };
    const float own = away(*object);
    const auto nearer = std::ranges::count_if(Friends, [&](const Ref<Object>& each) {
        const auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr;
        return mind && mind->IsAlive() && mind->GetAttacker() == &foe && away(*each) < own;
    });
    // With 2 friends nearer the ring is 4 m wide, with 4 it is 5 m; from farther out one still
    // closes in.
    return nearer >= AtOnce && own < kAside + kRoom * float(nearer);
}

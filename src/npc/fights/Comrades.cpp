#include "npc/fights/Comrades.h"

#include "kit/characters/Events.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"

namespace {

constexpr float kBetweenTurns = 2;           // seconds from one blow to the next, whoever strikes
constexpr float kAside = 1.2f, kRoom = 0.7f; // metres, and for each who is nearer

} // namespace

void Comrades::Enabled() {
    EventHub::Register(*object, events::OnHealthDamageDetails, *this, &Comrades::TookDamage);
}

void Comrades::Disabled() {
    EventHub::Unregister(*object, events::OnHealthDamageDetails, *this, &Comrades::TookDamage);
}

void Comrades::TookDamage(float, Vec3, Vec3, Object* attacker) {
    if (!attacker || attacker->Get<Comrades>()) return;
    int fighting = 1; // the one who was struck
    CharacterAI* nearest = nullptr;
    const auto away = [&](const CharacterAI& one) {
        return Distance(one.object->Position(), object->Position());
    };
    for (const Ref<Object>& each : Friends) {
        auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr;
        if (!mind || !mind->IsAlive() || !each->IsActive()) continue;
        if (mind->isAttacker())
            ++fighting;
        else if (!nearest || away(*mind) < away(*nearest))
            nearest = mind;
    }
    if (nearest && fighting < AtOnce) AttackStart(*nearest, *attacker);
}

void Comrades::HasStruck() {
    for (const Ref<Object>& each : Friends)
        if (auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr)
            mind->waitcnt = std::min(mind->waitcnt, mind->AttackWait - kBetweenTurns);
}

bool Comrades::StandsBy(const Object& foe) const {
    const auto away = [&](const Object& one) { return Distance(one.Position(), foe.Position()); };
    const float own = away(*object);
    const auto nearer = std::ranges::count_if(Friends, [&](const Ref<Object>& each) {
        const auto* mind = each && each != object ? each->Get<CharacterAI>() : nullptr;
        return mind && mind->IsAlive() && mind->GetAttacker() == &foe && away(*each) < own;
    });
    return nearer >= AtOnce && own < kAside + kRoom * float(nearer);
}

/*
 * Its enabled state is its memory: the first blow from somebody with a CharacterStatus switches it
 * off and sets the clerks on them, and WeekdayChanged switches it on again.
 */
#include "world/breaking/ShopDestroyTrigger.h"

#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"

namespace {

constexpr int kAnger = -100;

} // namespace

const std::vector<NamedCall> ShopDestroyTrigger::kCalls = {
    {"WeekdayChanged", &ShopDestroyTrigger::MindAgain}};

void ShopDestroyTrigger::Damage(const Hit& hit) {
    if (!IsEnabled() || !hit.attacker) return;
    const auto* vandal = hit.attacker->Get<CharacterStatus>();
    if (!vandal) return;
    SetEnabled(false);
    for (const Ref<Object>& clerk : Clerk) {
        if (!clerk) continue;
        // The two are independent: a clerk without a mind still likes the vandal 100 less.
        if (auto* mind = clerk->Get<CharacterAI>()) mind->AttackerAdd(hit.attacker);
        if (auto* status = clerk->Get<CharacterStatus>()) status->AddLike(vandal->ID, kAnger);
    }
}

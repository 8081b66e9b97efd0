/*
 * Lets a character who flees from the player report it on reaching the police box, with a pause of
 * three seconds between reports.
 */
#include "npc/fights/PoliceRunawayKobanTrigger.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Flight.h"
#include "npc/fights/PoliceManager.h"

namespace {

constexpr double kBetweenReports = 3; // seconds

} // namespace

void PoliceRunawayKobanTrigger::TriggerEnter(Collider& other) {
    if (other.IsTrigger() || other.object->tag != "Character 1") return;
    const auto* mind = other.object->Get<CharacterAI>();
    const double now = Game::Instance().time.Now;
    if (!mind || mind->isMoveMode != MoveMode::Runaway || now - cnttime <= kBetweenReports) return;
    // Asked before the time is noted, so that somebody with nothing to report does not hold up the
    // next.
    if (!HasToReport(*mind)) return;
    cnttime = now;
    PoliceManager& police = *PoliceManager::Instance();
    // Before the report, so that PoliceDie can send help even if the day's count was used up.
    police.ResetPoliceMaxCnt();
    police.TakeReport(*mind, true);
}

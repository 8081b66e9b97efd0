#include "npc/fights/PoliceRunawayKobanTrigger.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr double kBetweenReports = 3; // seconds

} // namespace

void PoliceRunawayKobanTrigger::TriggerEnter(Collider& other) {
    if (other.IsTrigger() || other.object->tag != "Character 1") return;
    const auto* mind = other.object->Get<CharacterAI>();
    const double now = Game::Instance().time.Now;
    if (!mind || mind->isMoveMode != MoveMode::Runaway || now - cnttime <= kBetweenReports) return;
    Object* attacker = mind->GetAttacker();
    if (!attacker || attacker->tag != "Player") return;
    cnttime = now;
    PoliceManager& police = *PoliceManager::Instance();
    police.ResetPoliceMaxCnt();
    if (police.KeikanChase(true, attacker))
        System().messages->MessageAdd(Localize::FindKey("警察に通報された！注意！"), 3);
    else
        police.PoliceDie(attacker);
}

/*
 * Puts a walker straight at the point they are heading for, or at the first of their route.
 */
#include "npc/SkippedWay.h"

#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

void ArriveMeanwhile(CharacterAI& mind) {
    const bool isOnWay = mind.Patrol && !mind.PatrolPoint.empty() && mind.IsAlive() &&
                         !mind.IsPlayed() && !mind.DefendHuman && !IsInterrupted(mind);
    if (!isOnWay) return;
    // Until PatrolStart isPatroled is -1, and Agent_Target need not belong to the route yet.
    const bool hasSetOut = mind.isPatroled >= 0;
    const Ref<Object> goal = hasSetOut ? mind.Agent_Target : mind.PatrolPoint.front();
    if (goal) mind.MoveWithNavMesh(goal->Position());
}

#include "npc/fights/Fighting.h"

#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

void AttackStart(CharacterAI& ai, Object& gobj) {
    if (!ai.IsAlive()) return;
    ai.AttackerAdd(&gobj);
    Interrupt(ai, MoveMode::Attack);
}

void AttackerStart(CharacterAI&) {}
void HasWeaponCheck(CharacterAI&) {}

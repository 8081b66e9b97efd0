#include "npc/fights/Alarm.h"

#include "npc/CharacterAI.h"

void OnDamage(CharacterAI&, Object*, bool) {}
bool RevengeCheck(const CharacterAI& ai) { return ai.HasWeapon; }
void AlertCol(CharacterAI&, float) {}
void AlertReceive(CharacterAI&, Object*, const Object*) {}

#include "npc/fights/PoliceManager.h"

bool PoliceManager::KeikanChase(bool, Object*) { return false; }
void PoliceManager::PoliceDie(Object*) {}

#pragma once

#include "characters/clothes/Cloth.h"

class CharacterAI;

// Clothes and bag of those whom one can play are the player's affair.
bool DressesByTheHour(const CharacterAI& who);
// What people wear unless their timetable says otherwise. On Sundays, pupils leave their uniform at
// home.
void WearOwnClothes(CharacterAI& who);
void GetReadyForSchool(CharacterAI& pupil); // with its bag

// What belongs to a place, such as swimwear to the pool: nobody wears it elsewhere, whoever leads
// them away.
void WearHere(CharacterAI& who, Cloth cloth);
void TakeOff(CharacterAI& who); // into what they wear elsewhere
void LeaveClothesThere(CharacterAI& who);

#pragma once

class CharacterAI;

// Clothes and bag of those whom one can play are the player's affair.
bool DressesByTheHour(const CharacterAI& who);
// What people wear unless their timetable says otherwise. On Sundays, pupils leave their uniform at
// home.
void WearOwnClothes(CharacterAI& who);
void GetReadyForSchool(CharacterAI& pupil); // with its bag

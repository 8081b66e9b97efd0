// What people wear, and what they return to. A pool, a lesson or a club puts its own clothes on
// them for a while; only what the player picks for those whom one can play is remembered.
#pragma once

#include "characters/clothes/Cloth.h"

class CharacterAI;

// Clothes and bag of those whom one can play are the player's affair.
bool DressesByTheHour(const CharacterAI& who);

// None: as they came. On Sundays, pupils leave their uniform at home.
std::optional<Cloth> UsualClothes(const CharacterAI& who);
void PickClothes(CharacterAI& who, std::optional<Cloth> cloth); // none: the usual ones
bool WearOwnClothes(CharacterAI& who);                          // the picked ones, else the usual
void GetReadyForSchool(CharacterAI& pupil);                     // with its bag

// As they get up in the morning, also at the player's, or once the night has been skipped.
void DressForToday(CharacterAI& who);

// Until a lesson, whoever dresses by the hour.
bool KeepsPickedClothes(const CharacterAI& who);

// What belongs to a place, such as swimwear to the pool: nobody wears it elsewhere, whoever leads
// them away. The player does until the next journey or morning: nobody changes on a walk, nor while
// swimming. What the player has picked for anybody is put on again afterwards.
void WearHere(CharacterAI& who, Cloth cloth);
void LeaveClothesHere(CharacterAI& who);  // if they wear any
void LeaveClothesThere(CharacterAI& who); // the same, once they are away

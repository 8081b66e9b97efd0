// Where people sit down and lie.
#pragma once

#include <functional>
#include <vector>

class CharacterAI;
class Object;
class SitObject;
class SleepObject;

void TakeSeat(CharacterAI& ai, SitObject* seat); // walks there, if somebody sees it
SitObject* SeatOfJob(const CharacterAI& ai);     // its own one in the room where it works
bool SitsOnSpareChair(const CharacterAI& ai);    // there, though the player has left its own

// For who goes along with somebody: a free one near them and, of several, the one that is nearest
// to the player. Everybody has a bed of their own.
// None that other pupils need at this hour, and none in another room.
SitObject* SitSearchCol(const CharacterAI& ai, const Object& trm, float radius);
SleepObject* SleepSearchCol(const Object& trm, float radius,
                            const std::function<bool(const SleepObject&)>& suits);

// The chairs of their lessons and clubs, whether they sit there already or not.
std::vector<const SitObject*> ChairsOfOthers(const CharacterAI& ai);

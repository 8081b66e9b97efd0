// Going along with somebody, as a rule with the player: through doors, up stairs, onto the bench
// beside them, and to a bed of one's own.
//   DefendStart(mind, *System().m_Character, true);
#pragma once

class CharacterAI;
class Object;

// Small children go with nobody, best friends or not. Those whom one can play belong together.
bool MayGoAlong(const Object& who);
// Whoever is asked along stays until DefendEnd. SitCancel: gets up for it.
void DefendStart(CharacterAI& ai, Object& whom, bool SitCancel);
void TagAlong(CharacterAI& ai, Object& whom); // unasked: leaves when its day calls
void DefendEnd(CharacterAI& ai);              // goes back to its day
bool IsFollowing(const CharacterAI& ai);
bool Defend(CharacterAI& ai);             // a step of it; false: has to walk
void StandTogether(const Object& leader); // each looks for a place beside the leader anew
// The same for a picture: who is near is there at once, as none could pass the others on foot.
void LineUp(const Object& leader);
bool ComeBehind(CharacterAI& ai); // is there at once, where the player does not look

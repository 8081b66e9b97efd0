// What somebody makes of a blow, and of a cry for help.
#pragma once

class CharacterAI;
class Object;

// Where blows are a game, whoever is liked less takes them ill.
inline constexpr int AngryLikeFunny = -11;

// FriendlyF false: the blow did no harm.
void OnDamage(CharacterAI& ai, Object* Attacker, bool FriendlyF);
bool RevengeCheck(
    const CharacterAI& ai); // it can and will hit back: bare hands are enough for the aggressive
void ClearOut(Object& danger, const Object& foe); // whoever is near its foe, and free, runs from it
void AlertCol(CharacterAI& ai, float radius);     // tells those around who it is angry with
void AlertReceive(CharacterAI& ai, Object* Attacker, const Object* Sender);

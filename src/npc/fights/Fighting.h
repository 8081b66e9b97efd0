// Standing up to somebody, running after them, and making peace.
//   AttackStart(officer, *troublemaker);
//   officer.ResetAim(); // all is forgiven
// Anger passes: a while after the last offence, or when the other has got away.
#pragma once

class CharacterAI;
class Object;

void AttackStart(CharacterAI& ai, Object& gobj); // somebody sends it into a fight
void AttackerStart(CharacterAI& ai);             // fights whom it is angry with; anew after a blow

bool CanFight(const Object& who); // is there, can be hurt, and neither a small child nor among them
bool IsSafeFrom(const Object& foe, const Object& who); // is where that one has no business

// A step of each.
void Attack(CharacterAI& ai);
bool Chase(CharacterAI& ai);      // true: need not run
void LowerFists(CharacterAI& ai); // looks ahead again

// Standing up to somebody, running after them, and making peace.
//   AttackStart(officer, *troublemaker);
//   officer.ResetAim(); // all is forgiven
#pragma once

class CharacterAI;
class Object;

void AttackStart(CharacterAI& ai, Object& gobj); // somebody sends it into a fight
void AttackerStart(CharacterAI& ai);             // has got over a blow, and begins in earnest
void HasWeaponCheck(CharacterAI& ai);            // what it can fight with

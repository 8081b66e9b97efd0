// What of somebody is in the picture: the person, what they fly with, and what they say.
#pragma once

class Object;

bool IsCharaVisible(const Object& chara);
void VisibleChara(const Object& chara, bool visible);
bool HasJetpack(const Object& chara);
bool IsJetpackVisible(const Object& chara);
void JetpackVisibleONOFF(const Object& chara, bool bl);
void ShowAgain(const Object& chara); // with the jet pack, if either was hidden

// The line that the player has typed, until it is cleared; read from so many metres, or from where
// one reads all that they say.
void SetCharaEditChat(Object& chara, float distance = -1);
void ResetCharaEdit(const Object& chara);
void AskForLine(); // if there is none yet

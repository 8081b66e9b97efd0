// What of somebody is in the picture: the person, and what they say.
#pragma once

class Object;

bool IsCharaVisible(const Object& chara);
void VisibleChara(Object& chara, bool visible);

// The line that the player has typed, until it is cleared.
void SetCharaEditChat(Object& chara);
void ResetCharaEdit(const Object& chara);

// What somebody's face shows beyond its expression. Nobody gets the same twice.
#pragma once

class CharacterStatus;

void MakeBlush(CharacterStatus& who, bool kyosei); // kyosei: also if the player wants no blushes
void MakeShadowFace(CharacterStatus& who);
void MakeSweat(CharacterStatus& who);
void MakeTears(CharacterStatus& who);
void MakeTongue(CharacterStatus& who);

void RemoveBlushFace(CharacterStatus& who);
void RemoveSweat(CharacterStatus& who);

// Marks over somebody's head.
#pragma once

class CharacterStatus;
class Object;

Object* HeadOf(CharacterStatus& who);                // none without a running body
void ShowLikingMark(CharacterStatus& who, int like); // an arrow up or down, for two seconds

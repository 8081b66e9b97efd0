// Several are put in one place when the clock jumps. All but one of them step aside.
#pragma once

class CharacterAI;

void MakeRoom(CharacterAI& mind);

// A mind takes up what the hour asks for, of the new day in the morning. Who is kept from that goes
// on later.
#pragma once

class CharacterAI;

void FollowDay(CharacterAI& ai);

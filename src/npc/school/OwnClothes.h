#pragma once

class CharacterAI;

// What people wear unless their timetable says otherwise. On Sundays, pupils leave their uniform at
// home.
void WearOwnClothes(CharacterAI& who);

// What the game does without on a computer with little memory.
#pragma once

struct Settings;

// -1: nothing. 2, 1, 0: more and more students and vehicles, and always the full-size textures.
void MemorySaveSet(Settings& settings, int level);

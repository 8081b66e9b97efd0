// What both ways to run begin with.
#pragma once

#include <string>

class Game;
struct Options;

// The game's data, the scene, and the moment that are asked for. Throws WrongOption for a scene
// that does not exist.
void Start(Game& game, const Options& options);

std::string LettersOfTexts(); // that the picture would not have by itself

// What both ways to run begin with.
#pragma once

class Game;
struct Options;

// The game's data, the scene, and the moment that are asked for. Throws WrongOption for a scene
// that does not exist.
void Start(Game& game, const Options& options);

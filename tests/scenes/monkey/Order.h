// What must hold in every scene at any time.
#pragma once

#include <string>
#include <vector>

class Game;

// One sentence for each fault. The world lies between the two heights.
std::vector<std::string> FaultsIn(const Game& game, float lowest = -0.2f, float highest = 200);

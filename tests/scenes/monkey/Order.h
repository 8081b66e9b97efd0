// What must hold in every scene at any time.
#pragma once

#include <string>
#include <vector>

class Game;

// One sentence for each fault.
std::vector<std::string> FaultsIn(const Game& game);

// Asks for what Filament takes for granted: without a display it ends the program.
#pragma once

#include <string>

std::string WhatDisplayLacks(); // nothing, or a sentence for the player

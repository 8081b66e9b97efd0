// What is crossed with what: a situation of the player, something that changes it, and what the
// player does then. Whoever adds a row has it crossed with all rows of the other tables.
#pragma once

#include <span>

class PlayedTown;

struct Turn {
    const char* name; // as one tells it
    void (*happen)(PlayedTown& town);
    bool (*isSo)(const PlayedTown& town) = nullptr; // afterwards: each situation has to come about
};

std::span<const Turn> Situations();
std::span<const Turn> Changes();
std::span<const Turn> Doings();

// What somebody's body can be in the middle of. Whoever adds a row has it crossed with all others,
// both as what comes first and as what begins then.
#pragma once

#include <span>
#include <string>

class Object;
class PlayedTown;

struct BodyDoing {
    const char* name;                                            // as one tells it
    void (*begin)(PlayedTown& town, const std::string& partner); // as a player does
    bool (*isSo)(const PlayedTown& town, const Object& who);     // it has come about
};

std::span<const BodyDoing> BodyDoings();

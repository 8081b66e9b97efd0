// One body, one doing: whatever begins, nobody goes on with what the same body cannot do as well.
// Each scene of the living town is looked at for every sequel: at once, a little later, at night
// and in the morning.
#pragma once

#include "BodyFaults.h"

#include <functional>

struct Sequel {
    std::string name;
    std::function<bool(PlayedTown& town)> happen; // false: it cannot, just now
};
struct BodyScene {
    std::string name;
    std::function<Company(PlayedTown& town)> begin; // nobody: it does not come about
    std::vector<Sequel> sequels;
};
using BodyScenes = std::vector<BodyScene>;

// Prints a table of those whose name has these words; "": of all; "some": of a few for every day.
// 0: nobody has a fault.
int RunBodies(const std::string& words);

BodyScenes DoingsThatMeet(); // each with each, for people of all kinds
BodyScenes WaysIn();         // to places that are not for everybody, or not for two

// What anybody would notice about people who do two things at once. It goes by where their bones
// are, not by what the game believes that they do.
#pragma once

#include "engine/objects/Ref.h"

#include <set>
#include <string>
#include <vector>

class Object;
class PlayedTown;

using Company = std::vector<Ref<Object>>; // those that a case is about

// Those that last for a moment: whoever changes from one to the other may pass through much.
std::set<std::string> BodyFaults(PlayedTown& town, const Company& company);

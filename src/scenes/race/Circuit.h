// The four streets round the school as a race track: barriers, the line, the racing line and the
// grid.
#pragma once

#include "art/town/Rect.h"

#include <vector>

class AgentRaceManager;
class Content;
class Scene;

std::vector<art::town::Rect> CornersOfCircuit();              // wider than the streets
AgentRaceManager& AddCircuit(Scene& scene, Content& content); // with its starter

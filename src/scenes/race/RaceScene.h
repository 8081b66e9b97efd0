// A race round the school, on closed streets, and a paddock beside it.
#pragma once

#include "engine/objects/Scenes.h"

class Content;

SceneBuild BuildRace(Scene& scene, Content& content);

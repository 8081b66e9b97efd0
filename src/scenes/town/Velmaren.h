// The whole town, and those who can be played in it.
#pragma once

#include "engine/objects/Scenes.h"

class Content;

SceneBuild BuildVelmaren(Scene& scene, Content& content);

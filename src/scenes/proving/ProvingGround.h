// The scene in which everything is tried out first: a street corner of the town with a plaza full
// of things to climb, ride and push.
#pragma once

#include "engine/objects/Scenes.h"

class Content;

SceneBuild BuildProvingGround(Scene& scene, Content& content);

// The whole town, and those who can be played in it.
#pragma once

#include "engine/objects/Scenes.h"
#include "kit/models/TownPieces.h"

#include <future>

class Content;

// Whoever needs it often can have the town itself made ahead.
SceneBuild BuildVelmaren(Scene& scene, Content& content, std::future<ReadyTown> making = {});

// The town, or a piece of it, under its sky: with doors that open, and lamps and trees that obey
// the hour and the options.
#pragma once

#include "kit/models/TownPieces.h"

class Scene;
class SystemManager;

art::town::Texts TownTexts(); // throws when they cannot be read
Object& AddTownscape(Scene& scene, SystemManager& system, ReadyTown town);

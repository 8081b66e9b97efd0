// The town, or a piece of it, as objects: what one sees, bumps into and opens. Where people sit or
// sleep is for the scene to read from the town.
//   AddTown(scene.Add("Town"), art::town::BuildPiece(texts, area));
#pragma once

#include "art/town/Town.h"

class Object;

void AddTown(Object& parent, art::town::Town town);

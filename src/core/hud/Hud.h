// All that the player reads while walking through the town.
#pragma once

class Object;

void AddHud(Object& canvases);

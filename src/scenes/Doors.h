// Lets the doors of houses open for whoever comes.
#pragma once

class Object;

// To all doors below the object. Gates stand open.
void FitDoors(Object& town);

// A trigger on the object that notices visitors and nothing else: so wide, and so deep to each
// side.
void AddDoorway(Object& door, float width, float reach);

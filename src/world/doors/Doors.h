// Lets the doors of houses open for whoever comes.
#pragma once

class Object;
class Opening;

// To all doors below the object. Gates stand open.
void FitDoors(Object& town);
void FitDoor(Opening& leaves); // to one, with its sounds

// A trigger on the object that notices visitors and nothing else: so wide, and so deep to each
// side.
void AddDoorway(Object& door, float width, float reach);

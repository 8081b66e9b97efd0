// Puts ornaments into a room. Nothing comes before a door, a window, stairs, a named point or what
// stands there already: it is left out instead.
#pragma once
#include "art/town/Interior.h"

namespace art::town {

std::vector<Rect> TakenFloor(const In& in, float besideDoors = 1.1f);

void Put(In& in, const Mesh& thing, float x, float z, float yaw, float up = 0); // in any case
bool Stand(In& in, const Mesh& thing, float x, float z, float yaw = 0); // answers whether it does
bool StandAt(In& in, const Mesh& thing, Side side, float u);            // its back at that wall
void Hang(In& in, const Mesh& thing, Side side, float u, float up);
void HangAlong(In& in, const Mesh& thing, Side side, float up, float pitch);
void Beams(In& in, float pitch, Color color, bool crossed = false); // under the ceiling
void Band(In& in, float y0, float y1, Color color);                 // round all walls

void Decorate(In& in); // after the room has its furniture

} // namespace art::town

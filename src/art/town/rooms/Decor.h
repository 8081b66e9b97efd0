// Puts ornaments into a room. Nothing comes before a door, a window, stairs, a named point or what
// stands there already: it is left out instead.
#pragma once
#include "art/town/rooms/In.h"

namespace art::town {

std::vector<Rect> TakenFloor(const In& in, float besideDoors = 1.1f);
bool IsFloorFree(const In& in, const Rect& ground, float besideDoors = 0.5f);

void Put(In& in, const Mesh& thing, float x, float z, float yaw, float up = 0); // in any case
bool Stand(In& in, const Mesh& thing, float x, float z, float yaw = 0); // answers whether it does
bool StandAt(In& in, const Mesh& thing, Side side, float u);            // its back at that wall
void Hang(In& in, const Mesh& thing, Side side, float u, float up);
void HangAlong(In& in, const Mesh& thing, Side side, float up, float pitch);
// Above heads, on a cord from the ceiling; its shade is twice as tall as `high`.
void HangingLamp(In& in, float x, float z, float high, Color light, Color cord);
void InCorners(In& in, const Mesh& thing, float inset = 0.7f);
// Sofas round a table on a rug, where there is room for them.
void SitTogether(In& in, float x, float z, float yaw, Color cloth, Color rug);
Mesh Borrowed(In& in, const char* path); // a prop as an ornament: its front is at +z

// Two rows of boxes, each as high as chance has it.
struct Boxes {
    int inRow;
    float wide, gap;
    float least, most; // high
    Color odd;         // of every second one
};
void StoreBoxes(In& in, float x, float z, const Boxes& boxes); // from that corner

void Beams(In& in, float pitch, Color color, bool crossed = false); // under the ceiling
void Band(In& in, float y0, float y1, Color color);                 // round all walls

constexpr Color kTimber = 0x6a4a34;
void Timbered(In& in); // as in old houses

// Fills what is still bare: walls get cabinets, shelves, plants and pictures, and wide floors
// tables to sit round, if asked for.
struct Dressing {
    Color wood, cloth;
    float gap = 2.4f; // between two things, at most
    bool hasLamps = true, hasTables = false;
};
void Dress(In& in, const Dressing& with);

} // namespace art::town

// What a building is put together from: a file each.
#pragma once
#include "art/town/frame/Frame.h"

namespace art::town {

// What there is, by the plan.
void FindSpaces(Frame& frame);
void FindDoors(Frame& frame);
void FindWindows(Frame& frame);

// Outside. Windows of storeys without rooms are painted on the wall, like doors of closed houses.
void DrawShell(const Frame& frame);
void DrawPainted(const Frame& frame);
void DrawRoofs(const Frame& frame);

void DrawRoom(const Frame& frame, const Frame::Space& room);
void DrawFlooring(const Frame& frame, const Frame::Space& room, const std::vector<Rect>& parts);
void HangLamps(const Frame& frame, const Frame::Space& room);
void DrawWindow(const Frame& frame, const Frame::Hole& window);
void DrawCurtains(const Frame& frame, const Frame::Hole& window);
void DrawDoor(const Frame& frame, const Frame::Hole& door);
void DrawStairs(const Frame& frame, const Stairs& stairs);

void LayFloors(const Frame& frame);   // what one stands on
void FillStoreys(const Frame& frame); // where a storey has no room there is nothing but wall

bool IsWood(Color floor);

} // namespace art::town

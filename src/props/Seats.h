// Makes furniture usable. Props have places already, made of the nodes "Sit", "Bath" and "Sleep" of
// their recipes:
//   AddProp(park, "Obj/ChairBenchPark")->GetBelow<SitObject>()->SitNearDefender = true;
#pragma once

#include "math/Vec.h"

#include <string>
#include <vector>

class Object;
class SitObject;
class SleepObject;

// Those that stand in one row, looking the same way, are places of one seat.
std::vector<SitObject*> AddSeats(Object& furniture);
std::vector<SleepObject*> AddBeds(Object& furniture);

// The middle of what one sits on, in the furniture, and how high that is above the floor.
SitObject& AddSeat(Object& furniture, Vec3 surface, float yaw, float height);
SitObject& MakeBath(SitObject& seat); // one lies on the ground of a tub or pool
// Where the hips lie, facing the feet. The blanket's colour is written as in recipes; "": it has
// none.
SleepObject& AddBed(Object& furniture, Vec3 surface, float yaw, const std::string& blanket = "");

// It holds its sitter fast however it moves, and has no shape: a `Boarding` offers it. Without an
// exit one gets off beside it.
SitObject& MakeRideSeat(SitObject& seat, Object* exit);
// On a machine's nodes "SitPoints[i]", or else "SitPosition".
std::vector<SitObject*> AddRideSeats(Object& ride, Object* exit);

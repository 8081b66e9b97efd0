// Where friends of the player sleep: in a free bed near, and at home also on a futon, which is laid
// out beside the player for the night. Girls and boys have rooms of their own.
#pragma once

struct Vec3;
class Object;
class SleepObject;

bool IsInAHome(Vec3 place); // of those one can play

bool HasGuestBed(const Object& host, const Object& guest);          // or the room for one
SleepObject* MakeGuestBed(const Object& host, const Object& guest); // none: no room is left

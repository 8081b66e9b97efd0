// Where friends of the player sleep: in a free bed near, and at home also on a futon, which is laid
// out beside the player for the night. Girls and boys have rooms of their own: see Bedrooms.h.
#pragma once

class CharacterAI;
class Object;
class SleepObject;
struct Vec3;

bool HasGuestBed(const Object& host, const Object& guest);          // or the room for one
SleepObject* MakeGuestBed(const Object& host, const Object& guest); // none: no room is left
SleepObject* MakeBedInLivingRoom(const Object& who, Vec3 home);     // for the night, too

void ChangeRooms(CharacterAI& sleeper); // or go home, as another one has come into theirs

// People for a scene: led by the player, or walking by themselves.
#pragma once

#include "math/Vec.h"

#include <string>

class Content;
class Object;
struct CastMember;
namespace art {
struct Person;
}

// From now on these looks are to be had by the path, with hair that sways.
void RegisterPerson(Content& content, std::string path, const art::Person& looks);
// Looks alone.
Object& AddFigure(Object& to, Content& content, const CastMember& who, Vec3 at, float yaw = 0);
// With all abilities; it goes where its navigation agent leads it.
Object& AddCharacter(Object& to, Content& content, const CastMember& who, Vec3 at, float yaw = 0);
// Led by the player, with a camera behind.
Object& AddPlayer(Object& to, Content& content, const CastMember& who, Vec3 at, float yaw = 0);
// Gives a character all that the action button does, each with the words of its prompt.
void MakePlayable(Object& character);

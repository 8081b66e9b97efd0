// People for a scene: led by the player, or walking by themselves.
#pragma once

#include "math/Vec.h"

#include <string>

class Content;
class Object;

struct Looks {
    unsigned number = 1; // the same is always the same person
    bool female = false;
    float age = 15;
    std::string outfit = "blazer girl";
    std::string name = {};
};

// Looks alone.
Object& AddFigure(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw = 0);
// With all abilities; it goes where its navigation agent leads it.
Object& AddCharacter(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw = 0);
// Led by the player, with a camera behind.
Object& AddPlayer(Object& to, Content& content, const Looks& looks, Vec3 at, float yaw = 0);

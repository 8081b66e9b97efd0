// What a blow, a shot or a blast does to whatever it meets, and what one sees and hears of it.
#pragma once

#include "engine/physics/Physics.h"
#include "kit/characters/items/ItemTypes.h"
#include "math/Vec.h"

class Object;
class RigidBody;

struct Impact {
    Object& on;         // with the collider that is hit
    Vec3 point, normal; // the normal points away from it
    float damage = 0;
    Vec3 force; // newton seconds
    Object* attacker = nullptr;
};

// The first that is in a shot's way. Whoever sits there out cold is low: it passes over them.
std::optional<RayHit> FirstInWay(const std::vector<RayHit>& hits);
// What a shot meets first. A foe may be so near that it begins in them.
std::optional<RayHit> FirstInWay(Vec3 from, Vec3 way, float length, const Query& query);

// Hurts who lives, and pushes everything else. The event, if any, is told to what is hit.
void Hurt(const Impact& impact, const std::string& event = {});

void Tell(const Impact& impact, const std::string& event); // the event alone

// Newton seconds that a thing takes from one blow, or light ones would fly off like bullets.
float MostForceOn(const RigidBody& body);

// By the surface and by what hits it; what the surface leaves open comes from the hitter.
void ShowImpact(const Impact& impact, const ItemType* hitter, const SurfaceEffects& otherwise = {},
                bool leavesDust = true); // and marks
// One of them: a resource that looks along z.
Object* ShowEffect(const std::string& path, Vec3 point, Vec3 along);

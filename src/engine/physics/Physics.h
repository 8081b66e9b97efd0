// Everything that bumps into something: what runs it, and questions about what is where.
#pragma once

#include "math/Rotation.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

class Collider;
class Object;
class RigidBody;
class Space;

struct Query {
    uint32_t mask = ~0u; // a bit a layer
    bool triggers = false, solids = true;
    const Object* ignore = nullptr; // this object and all below it
};

struct RayHit {
    Collider* collider = nullptr;
    Vec3 point, normal;
    float distance = 0; // of a sphere cast: how far the sphere gets
};

class Physics {
public:
    Physics();
    ~Physics();

    // Questions; none names a collider that it starts in. Directions may have any length.
    std::optional<RayHit> Raycast(Vec3 from, Vec3 direction, float length,
                                  const Query& query = {}) const;
    std::optional<RayHit> Linecast(Vec3 from, Vec3 to, const Query& query = {}) const;
    std::optional<RayHit> SphereCast(Vec3 from, float radius, Vec3 direction, float length,
                                     const Query& query = {}) const;
    // The first hit of each collider, nearest first.
    std::vector<RayHit> RaycastAll(Vec3 from, Vec3 direction, float length,
                                   const Query& query = {}) const;
    std::vector<RayHit> SphereCastAll(Vec3 from, float radius, Vec3 direction, float length,
                                      const Query& query = {}) const;
    std::vector<Collider*> OverlapSphere(Vec3 center, float radius, const Query& query = {}) const;
    std::vector<Collider*> OverlapBox(Vec3 center, Vec3 size, Quat rotation = {},
                                      const Query& query = {}) const;
    // Upright, from end to end as high.
    std::vector<Collider*> OverlapCapsule(Vec3 center, float radius, float height,
                                          const Query& query = {}) const;

    // Who passes through whom.
    void IgnoreLayers(int a, int b, bool ignore = true);
    bool Ignores(int a, int b) const;
    void IgnorePair(Collider& a, Collider& b, bool ignore = true);
    bool Ignores(const Collider& a, const Collider& b) const;

    Vec3 Gravity() const;
    void SetGravity(Vec3 gravity);

    // Called by the game.
    void ShowExact();         // before a step: objects stand where their bodies do
    void Step(float seconds); // one step, then its events
    void Blend(float share);  // shows bodies between their last two poses
    void TakeIn();            // who is new: a scene's things while it still loads

private:
    friend class Collider;
    friend class Joint;
    friend class RigidBody;
    const std::unique_ptr<Space> space_;
};

// Spheres that chains of bones keep out of: a thigh below a cape, the back behind a scarf.
//   auto& thigh = leg.Add<SmoothColliderObj>([](SmoothColliderObj& it) { it.Radius = {0.08f}; });
#pragma once

#include "engine/objects/Object.h"

// One sphere, around a child of the set's object.
class SmoothColliderClass : public ComponentOf<SmoothColliderClass> {
public:
    bool ThisEnabled = true;
    int ThisNumber = 0; // in its set
    float ThisRadius = 0.1f;
    Ref<Object> ThisTransform;
    Vec3 ThisCNormal; // of the last joint that was tested against it
    Vec3 ThisHitVec;  // how far that was pushed
};

class SmoothColliderObj : public ComponentOf<SmoothColliderObj> {
public:
    // An entry a sphere; a missing centre lies on the way to the object's first child.
    std::vector<float> Radius{0.1f};
    std::vector<Vec3> Center;
    // What touches the spheres moves and turns the object, this much.
    bool CollisionAction = false;
    float AddImpact = 0.5f;

    const std::vector<Ref<SmoothColliderClass>>& SJCObject(); // made when they are first wanted

    void Frame() override;

private:
    void colliderAddSet();
    void CollisionActionSet(SmoothColliderClass& sphere);

    std::vector<Ref<SmoothColliderClass>> SCCObjList;
    std::optional<Vec3> oldPos;
};

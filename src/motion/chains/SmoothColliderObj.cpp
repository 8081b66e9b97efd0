/*
 * Makes spheres from a list of radii when they are first asked for, and hands out the same list
 * from then on. In each frame with CollisionAction, the pushes gathered in the spheres' ThisHitVec
 * move and turn the object.
 */
#include "motion/chains/SmoothColliderObj.h"

#include "motion/chains/Measures.h"

using namespace chains;

const std::vector<Ref<SmoothColliderClass>>& SmoothColliderObj::SJCObject() {
    if (SCCObjList.empty()) colliderAddSet();
    return SCCObjList;
}

void SmoothColliderObj::colliderAddSet() {
    // Read before AddChild: for a childless object, the first sphere's own child would otherwise
    // be taken for the next bone.
    const Vec3 way =
        object->Children().empty() ? Vec3{} : object->Children().front()->LocalPosition();
    for (size_t i = 0; i < Radius.size(); ++i) {
        // Two radii put their spheres at the start and halfway, never on the child itself.
        if (Center.size() <= i) Center.push_back(way * (float(i) / float(Radius.size())));
        Object& middle =
            object->AddChild(object->name + "_SJCollider_" + std::to_string(i), Center[i]);
        SCCObjList.emplace_back(object->Add<SmoothColliderClass>([&](SmoothColliderClass& made) {
            made.ThisNumber = int(i);
            made.ThisRadius = Radius[i];
            made.ThisTransform = middle;
        }));
    }
}

void SmoothColliderObj::Frame() {
    if (!CollisionAction) return;
    for (const Ref<SmoothColliderClass>& sphere : SCCObjList)
        if (sphere) CollisionActionSet(*sphere);
    oldPos = object->Position();
}

void SmoothColliderObj::CollisionActionSet(SmoothColliderClass& sphere) {
    // Emptied as it is read, so that a push counts once.
    const Vec3 push = std::exchange(sphere.ThisHitVec, {});
    if (IsZero(push)) return;
    object->SetPosition(object->Position() - push * AddImpact);
    const Vec3 way = Unit(object->Position() - oldPos.value_or(object->Position()));
    if (!IsZero(way)) object->SetRotation(object->Rotation() * ShortestTurn(way, -Unit(push)));
}

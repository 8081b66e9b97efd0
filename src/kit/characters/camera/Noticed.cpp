/*
 * Gives a view a kinematic body and a small trigger sphere, which overlaps things without pushing
 * them. IsMainCamera also needs the tag, which LetAreasNotice does not set.
 */
#include "kit/characters/camera/Noticed.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

void LetAreasNotice(Object& view) {
    view.SetLayer(Layer::IgnoreRaycast);
    view.Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    view.Add<SphereCollider>([](SphereCollider& sphere) {
        sphere.Radius = 0.1f;
        sphere.SetTrigger(true);
    });
}

bool IsMainCamera(const Collider& collider) {
    return collider.IsTrigger() && collider.object->tag == "MainCamera";
}

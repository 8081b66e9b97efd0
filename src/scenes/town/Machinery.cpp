/*
 * Puts up props and fits their parts with lights or with a body for movement, so that the places
 * of the town share one way of doing it.
 */
#include "scenes/town/Machinery.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "props/Props.h"

Object& PutUp(Object& parent, const std::string& path, Vec3 at, float yaw) {
    Object& thing = *AddProp(parent, path, at, yaw);
    thing.name = path;
    // Just the renderers on the root are marked, not those below it, so child parts can still be
    // moved.
    for (MeshRenderer* renderer : thing.GetAll<MeshRenderer>()) renderer->IsStatic = true;
    return thing;
}

Light& Shine(Object& lamp, Color tint, float strength, float reach) {
    return lamp.Add<Light>([&](Light& light) {
        light.Tint = tint;
        light.Strength = strength;
        light.Reach = reach;
    });
}

Object& MakeMoving(Object& part) {
    part.Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    return part;
}

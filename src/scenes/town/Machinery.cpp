#include "scenes/town/Machinery.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "scenes/Props.h"
#include "scenes/Streaming.h"

Object& PutUp(Object& parent, const std::string& path, Vec3 at, float yaw) {
    Object& thing = *Ref<Object>(AddProp(parent, path, at, yaw));
    thing.name = path;
    for (MeshRenderer* renderer : thing.GetAll<MeshRenderer>()) renderer->IsStatic = true;
    return thing;
}

Object& AddZone(Object& parent, std::string name, Vec3 middle, Vec3 size) {
    middle = parent.ToWorld(middle);
    return AddVolume(parent, std::move(name), {middle - size / 2, middle + size / 2});
}

Object& MakeMoving(Object& part) {
    part.Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    return part;
}

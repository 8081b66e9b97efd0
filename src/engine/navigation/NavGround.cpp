/*
 * Turns the colliders of a tree of objects into plain geometry for the navigation mesh. GatherArea
 * goes down the tree through GatherGround and hands the area on, so that a NavSurface counts for
 * what is below it until another one takes over. Solid colliders become boxes or triangles,
 * trigger boxes become regions, and doors doorways. NavDoor::Let changes a door on the finished
 * mesh without gathering again.
 */
#include "engine/navigation/NavGround.h"

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/RigidBody.h"

namespace {

NavBox Placed(const Object& object, Vec3 centre, Vec3 size, NavArea area) {
    return {object.ToWorld(centre), Abs(object.WorldScale() * size) / 2, object.Rotation(), area};
}

void Add(const BoxCollider& box, NavArea area, NavGeometry& into) {
    into.boxes.push_back(Placed(*box.object, box.Center, box.Size, area));
}

void Add(const SphereCollider& ball, NavArea, NavGeometry& into) {
    into.boxes.push_back(Placed(*ball.object, ball.Center, ball.Radius * 2, kNavBlocked));
}

void Add(const CapsuleCollider& capsule, NavArea, NavGeometry& into) {
    // A radius of 0.3 and a height of 1.8 along axis 1 give a box of 0.6, 1.8 and 0.6. It is
    // blocked like that of a ball, as its flat top is not there in the real shape.
    Vec3 size = capsule.Radius * 2;
    size[size_t(capsule.Axis)] = capsule.Height;
    into.boxes.push_back(Placed(*capsule.object, capsule.Center, size, kNavBlocked));
}

void Add(const MeshCollider& collider, NavArea area, NavGeometry& into) {
    if (!collider.Mesh) return;
    const Vec3 scale = collider.object->WorldScale();
    // An odd number of negative scales turns the triangles inside out; exchanging two corners lets
    // their cross product point out of the ground again. Scales of -1, 1 and -1 multiply to 1 and
    // need no exchange.
    const bool isMirrored = scale.x * scale.y * scale.z < 0;
    const std::vector<uint32_t>& corners = collider.Mesh->Corners();
    const auto point = [&](size_t i) {
        return collider.object->ToWorld(collider.Mesh->Points()[corners[i]]);
    };
    for (size_t i = 0; i + 2 < corners.size(); i += 3)
        into.triangles.push_back(
            {point(i), point(i + (isMirrored ? 2 : 1)), point(i + (isMirrored ? 1 : 2)), area});
}

template <class T> bool AddIf(const Collider& collider, NavArea area, NavGeometry& into) {
    const T* shape = dynamic_cast<const T*>(&collider);
    if (shape) Add(*shape, area, into);
    return shape;
}

void AddAny(const Collider& collider, NavArea area, NavGeometry& into) {
    // Stops at the first type that fits, so that a collider goes in once.
    AddIf<BoxCollider>(collider, area, into) || AddIf<MeshCollider>(collider, area, into) ||
        AddIf<SphereCollider>(collider, area, into) || AddIf<CapsuleCollider>(collider, area, into);
}

void AddRegion(const Collider& trigger, NavArea area, NavGeometry& into) {
    const auto* box = dynamic_cast<const BoxCollider*>(&trigger);
    if (box && area > kNavGround)
        into.regions.push_back(Placed(*box->object, box->Center, box->Size, area));
}

// An area that can be pushed counts while it stands still.
bool Moves(const Object& object) {
    const auto* body = object.Get<RigidBody>();
    const bool stands = body && body->IsKinematic() && object.Get<NavigationArea>();
    return (body && !stands) || object.Get<NavAgent>();
}

} // namespace

void GatherGround(const Object& object, uint32_t layers, NavGeometry& into, NavArea area) {
    // Children come through here, so an area further down is left out with all below it, while the
    // object given to GatherArea itself is not tested.
    if (!object.Get<NavigationArea>()) GatherArea(object, layers, into, area);
}

void GatherArea(const Object& object, uint32_t layers, NavGeometry& into, NavArea area) {
    // What hangs below such an object goes with it, so the whole branch is left out.
    if (!object.IsOwnActive() || Moves(object)) return;
    if (const NavSurface* surface = object.Get<NavSurface>()) area = surface->Area;
    for (const auto& component : object.Components())
        if (const auto* collider = dynamic_cast<const Collider*>(component.get())) {
            if (!collider->IsEnabled() || area == NavSurface::kLeftOut) continue;
            if (collider->IsTrigger())
                AddRegion(*collider, area, into);
            else if (layers >> object.Layer() & 1)
                AddAny(*collider, area, into);
        } else if (const auto* door = dynamic_cast<const NavDoor*>(component.get())) {
            // Doors count whatever the layer and the area, even where the colliders are left out.
            into.doorways.push_back({door->id().Number(),
                                     Placed(object, door->Centre, door->Size, kNavThreshold),
                                     door->MayPass});
        }
    for (const auto& child : object.Children()) GatherGround(*child, layers, into, area);
}

void NavDoor::Let(NavKinds mayPass) {
    // The field serves the next gathering, SetDoor the mesh that is in use now.
    MayPass = mayPass;
    if (NavMesh* mesh = Game::Instance().navigation.Mesh()) mesh->SetDoor(id().Number(), mayPass);
}
